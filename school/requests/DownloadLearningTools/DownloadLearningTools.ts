/*
 * Tells a teacher where the package of a learning tool lies and how large it is. A tool without a
 * package gets a status reply in place of a path.
 */
import { handler } from '../../handler'
import { toolPackageOf } from '../../packages/toolPackages'
import { attributes, child } from '../../soap/readers'
import { prePackaged, status } from '../../soap/replies'
import { anything, exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'
import { zipOf } from '../../zips'

const tool = attributes({ userID: id, assetID: id, isPreloaded: exactly('1'), lastSyncTime: exactly(''), assetPath: anything })

export default handler({ reads: child('DownloadLearningTool', tool), isZipRequired: 0 }, async ({ userID, assetID }, { world }) => {
  teacherOf(world, userID)
  const files = toolPackageOf(world.learningTools, assetID)
  // The files are zipped here just to measure them: the reply is given the path and the length,
  // not the content.
  return files ? prePackaged(xml`LearningToolsResources/${assetID}.zip`, (await zipOf(files)).length) : status('S002', 'No package found')
})
