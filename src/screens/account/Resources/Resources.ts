// The page `Profile` under another name. Not used by the app.
import '../Profile/Profile'
