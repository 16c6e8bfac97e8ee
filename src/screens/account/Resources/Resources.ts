// The page `Profile` under another name. No control opens it.
import '../Profile/Profile'
