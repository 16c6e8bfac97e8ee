// The page `Dashboard` under an earlier name. Not used by the app.
import '../Dashboard/Dashboard'
