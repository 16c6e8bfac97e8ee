/*
 * Assembles a sample lesson from a chapter: a list of entries to show and the files behind them.
 * Media come from plainPackages, while the question cards and the PDF handout are both made from
 * the questions of the lesson's stages. The hrefs in the entries are written out by hand, so they
 * must agree with the keys in files, including the media names that plainPackages takes from
 * resourceKinds.
 */
import { xml } from '../soap/xml'
import type { PlacedResource } from '../world/resourceFiles'
import type { Lesson } from '../world/types/lessonTypes'
import type { ZipContent } from '../zips'
import { pdfDocument } from './pdfDocument'
import { plainPackages } from './plainPackages'

export interface LessonEntry {
  title: string
  /**
   * A path within the lesson's files or, when isLink is set, a full web address that has no file
   * in the package.
   */
  href: string
  extension: string
  isLink?: boolean
}

/**
 * Makes the chapter mandatory, because the lesson takes its media, title and link from it.
 */
type Place = Required<Pick<PlacedResource, 'schoolClass' | 'plan' | 'chapter'>>

/** Builds a lesson package: one file of each common kind, a link, and a file of a kind that the app does not know. */
export async function previewedLesson(place: Place, lesson: Lesson): Promise<{ entries: LessonEntry[]; files: ZipContent }> {
  const { schoolClass, plan, chapter } = place
  const questions = lesson.stages.flatMap(stage => stage.questions)
  // Takes the chapter's first resource of the kind, or else a substitute with the given title. Its
  // empty id does no harm here, since the media builders read just the kind and the title.
  const media = (kind: 'picture' | 'sound' | 'video', title: string) => ({
    ...place,
    resource: chapter.resources.find(resource => resource.kind === kind) ?? { id: '', title, kind },
  })
  const picture = media('picture', 'A picture to talk about')
  const sound = media('sound', 'A poem to listen to')
  const film = media('video', 'A film to begin with')
  // Encoding keeps a title in one piece: "Crust, mantle, core" becomes
  // "Crust%2C%20mantle%2C%20core".
  const link = `https://en.wikipedia.org/w/index.php?search=${encodeURIComponent(chapter.title)}`
  return {
    entries: [
      { title: film.resource.title, href: 'film.mp4', extension: 'mp4' },
      { title: picture.resource.title, href: 'picture.png', extension: 'png' },
      { title: sound.resource.title, href: 'sound.mp3', extension: 'mp3' },
      { title: 'Questions for the class', href: 'cards/index.html', extension: 'html' },
      // The platform's extensions are not always clean.
      { title: 'Handout', href: 'Lesson handout.pdf', extension: 'PDF\n ' },
      { title: 'Notes of the author', href: 'notes.rst', extension: 'rst' },
      { title: 'Further reading', href: link, extension: 'html', isLink: true },
    ],
    files: {
      ...(await plainPackages.video(film)),
      ...(await plainPackages.picture(picture)),
      ...(await plainPackages.sound(sound)),
      'cards/index.html': questionCards(chapter.title, questions).text,
      'cards/cards.js': CARDS_SCRIPT,
      'Lesson handout.pdf': pdfDocument({
        heading: lesson.title,
        subheading: `Class ${schoolClass.name} · ${plan.name}`,
        colour: plan.colour,
        paragraphs: questions.map((question, index) => `${index + 1}. ${question}`),
        answerLines: 3,
      }),
      'notes.rst': lesson.outcomes.join('\n'),
    },
  }
}

/**
 * The questions travel to cards.js as JSON in a double-quoted attribute, so this relies on the xml
 * tag to escape the quotes within it.
 */
const questionCards = (topic: string, questions: readonly string[]) => xml`<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${topic}</title>
<style>
  body { font: 1.25rem/1.5 system-ui; max-width: 36rem; margin: auto; padding: 2rem; background: white; text-align: center }
  button { font: inherit; padding: 0.6em 1.4em }
</style>
<script defer src="cards.js"></script>
<h1>${topic}</h1>
<h2 data-questions="${JSON.stringify(questions)}"></h2>
<p></p>
<button>Next question</button>
</html>`

/**
 * Starting at −1 lets the first call show question 0. The remainder then wraps around: three
 * questions appear as 0, 1, 2, 0.
 */
const CARDS_SCRIPT = `const card = document.querySelector('h2')
const questions = JSON.parse(card.dataset.questions)
let shown = -1
function showNext() {
  shown = (shown + 1) % questions.length
  card.textContent = questions[shown]
  document.querySelector('p').textContent = 'Question ' + (shown + 1) + ' of ' + questions.length
}
document.querySelector('button').onclick = showNext
showNext()
`
