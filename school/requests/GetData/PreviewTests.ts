/*
 * Previews a test as a zip of its settings, questions and the files those questions use. The
 * handler finds the test by id, packedQuestions supplies the elements and files, and testMeta
 * wraps the elements.
 */
import { handler } from '../../handler'
import { packedQuestions } from '../../questions/questionElements'
import { attributes, child } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { id, padded, wholeNumberOrNothing } from '../../soap/values'
import { type Xml, xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'
import { allowsHints, testsOf } from '../../world/testCatalogue'
import type { Test } from '../../world/types/testTypes'

const reads = child(
  'PreviewTest',
  attributes({
    userid: padded(id),
    ClassSectionId: wholeNumberOrNothing,
    SubjectId: wholeNumberOrNothing,
    TopicId: padded(wholeNumberOrNothing),
    TestId: padded(id),
  }),
)

export default handler({ reads }, (asked, { world }) => {
  teacherOf(world, asked.userid)
  const test = testsOf(world).find(each => each.id === asked.TestId)
  if (!test) return status('E001', 'There is no such test')
  // Elements and files are taken from one call so that they belong together: the elements go
  // inside the metadata and the files beside it in the zip.
  const { elements, files } = packedQuestions(test)
  return zip(testMeta(test, asked, elements), files)
})

/**
 * Only the id, title, hint setting, duration and questions come from the test. The subject and
 * topic are echoed from the request, and the other settings are fixed, such as one attempt and
 * skipping allowed. Schedule ids are 0 as no schedule is involved.
 */
const testMeta = (test: Test, { SubjectId, TopicId }: ReturnType<typeof reads>, questions: Xml) => xml`
  <testMeta assetid="${test.id}" assetname="${test.title}" assetdescription="" assettypeid="21" assettypename="Test"
    assetsubtypeid="51" AssetSubTypeName="StandardTest" startdate="" enddate="" starttime="" endtime="" scheduledetailid="0"
    scheduleuserid="0" scheduleid="0" assetpath="" folderpath="" planclasid="0" subjectid="${SubjectId}" topicid="${TopicId}"
    subthemeid="0" classid="0" allowhints="${allowsHints(test) ? 'True' : 'False'}" allowquestionskip="True"
    isanswerallquestion="False" displayresponse="True" showscore="" autocorrectanswers="True"
    allowparticipanttoviewprogressreport="True" noofattempts="1" assessmentduration="${test.minutes}" enforcetimeat="1">
    <QuestionsAndChoices>${questions}</QuestionsAndChoices>
  </testMeta>`
