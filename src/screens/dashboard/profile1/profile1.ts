// The page `Dashboard` under an earlier name. No control opens it.
import '../Dashboard/Dashboard'
