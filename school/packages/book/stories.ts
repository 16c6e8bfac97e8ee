/*
 * Holds the written picture stories and picks or composes the one that belongs to a book resource.
 * Pages pair a heading and text with an SVG, drawn by scenery functions at the coordinates passed
 * to them. storyOf compares the resource's title with the cover heading of the written stories; if
 * none matches, guide composes pages from the plan and its chapters. The written stories are built
 * once, when the module loads, and a guide on each call that needs one. bookPackage.ts turns the
 * result into HTML sections and picture files.
 */
import type { PlacedResource } from '../../world/resourceFiles'
import {
  bus,
  child,
  cloud,
  cow,
  duck,
  graph,
  hen,
  house,
  kite,
  milestone,
  rain,
  river,
  road,
  scene,
  smile,
  sun,
  thread,
  tree,
} from './scenery'

/**
 * A page's position in its story counts: bookPackage.ts names the picture after the index, so the
 * page at index 2 shows pictures/2.svg, and it sets the heading of page 0 as h1 and later ones as
 * h2.
 */
export interface StoryPage {
  /**
   * On the first page this is also the story's key, since storyOf compares it with the resource's
   * title. Rewording a cover without renaming its resource turns that book into a guide.
   */
  heading: string
  text: string
  /** An SVG document. */
  picture: string
  /**
   * The question becomes the summary of a details element and the answer its body, so readers see
   * the answer once they open it. A page without a question gets no such element.
   */
  question?: readonly [question: string, answer: string]
  /** Links to the chapter's film, if it has one. */
  showsFilm?: boolean
}

export interface Story {
  /**
   * A language tag such as "en" or "hi". It becomes the lang attribute of the whole book, while
   * the buttons and dialogs around the pages stay marked as English.
   */
  language: string
  /** The first is the cover. */
  pages: readonly StoryPage[]
}

/**
 * The figures depend on each other across the pages. Six milestones, one every five minutes, make
 * 6 km in half an hour, or 12 km/h. Ten minutes of waiting follow, then 6 km in 20 minutes, or 18
 * km/h. Together that is 12 km in 30 + 10 + 20 = 60 minutes, which gives the average of 12 km/h
 * that the graph page asks for.
 */
const slowestBus: StoryPage[] = [
  {
    heading: 'Meera and the Slowest Bus',
    text: 'A story about distance, speed, and getting to school on time',
    picture: scene('morning', sun(325, 70), cloud(90, 62), house(55, 222), tree(355, 232), road, bus(200, 262, 1.25)),
  },
  {
    heading: 'Late again',
    text: 'Everybody in Hosahalli says that Number 7 is the slowest bus in the district. "Slow?" says Raju, its driver. "Prove it!" So on Monday Meera gets on with a notebook and her grandfather\'s watch.',
    picture: scene('morning', sun(70, 95), house(335, 225), tree(272, 225, 0.8), road, bus(95, 262), child(235, 246, 1.2)),
  },
  {
    heading: 'Who is moving?',
    text: 'The mango trees slide backwards past her window, while the basket on the next seat stays just where it is. But to a cow by the road, basket, bus and Meera are all rushing by. Motion depends on who is looking.',
    question: ['Is Meera at rest or in motion?', 'Both: at rest relative to the bus, in motion relative to the road.'],
    picture: scene('day', cloud(300, 55), cloud(110, 80, 0.6), tree(45, 228), tree(130, 215, 0.7), cow(345, 232, 0.8), road, bus(190, 264)),
  },
  {
    heading: 'Counting milestones',
    text: 'One milestone every five minutes, as regular as a clock. After half an hour Meera has counted six. Equal distances in equal times: the bus is in uniform motion.',
    question: ['How fast is the bus?', '6 km in half an hour: 12 km/h.'],
    picture: scene('day', sun(330, 55), cloud(120, 60), road, bus(150, 258), ...[50, 150, 250, 350].map(x => milestone(x, 296))),
  },
  {
    heading: 'The cow',
    text: 'Then the cow decides to cross. Halfway over, she decides not to. For ten minutes the watch goes on and the distance does not. When the road is free at last, Raju drives the other six kilometres in twenty minutes.',
    showsFilm: true,
    picture: scene('day', cloud(210, 55, 1.1), tree(360, 228), road, bus(100, 264), cow(270, 268, 1.2), hen(190, 294, 0.7)),
  },
  {
    heading: 'The journey in one line',
    text: 'At school Meera draws distance against time. The steeper the line, the faster the bus. The flat piece in the middle is the cow.',
    question: ['What was the average speed?', '12 km in 60 minutes: 12 km/h, although the last part was driven at 18 km/h.'],
    picture: scene('day', graph, child(45, 280, 1.5), cow(225, 270, 0.7)),
  },
  {
    heading: 'Proved',
    text: 'Raju studies the graph for a long time. "Twelve kilometres an hour," he says. "A bicycle is faster!" Then he smiles, and pins it above his seat. Tomorrow, measure your own way to school.',
    picture: scene(
      'evening',
      sun(200, 120, 0.8),
      house(60, 225),
      house(125, 215, 0.7),
      tree(360, 230),
      road,
      bus(265, 264),
      child(150, 290),
    ),
  },
]

/**
 * The answer on the hen's page counts the drawing: the x positions 70, 120 and 170 give three
 * small ducks that stand for the chicks, so a fourth position needs a new answer. On the cover,
 * smile repeats the sun's 80, 75 to put the face on it.
 */
const farm: StoryPage[] = [
  {
    heading: 'Good Morning, Farm!',
    text: 'A book to read aloud, with all the noises',
    picture: scene('morning', sun(80, 75, 1.2), smile(80, 75), house(300, 222, 1.3), cow(160, 268, 1.3), hen(290, 280, 1.2)),
  },
  {
    heading: 'Cluck, cluck!',
    text: 'Who is up before the sun? The hen is up. Good morning, hen!',
    question: ['How many chicks can you count?', 'One, two, three!'],
    picture: scene('morning', house(70, 220), hen(280, 270, 3), ...[70, 120, 170].map(x => duck(x, 278, 0.9))),
  },
  {
    heading: 'Moo, moo!',
    text: 'Who is munching the green, green grass? The cow is munching. Good morning, cow!',
    showsFilm: true,
    picture: scene('day', cloud(90, 60), tree(345, 230, 1.3), cow(190, 275, 2.2)),
  },
  {
    heading: 'Quack, quack!',
    text: 'Who is splashing in the pond? The ducks are splashing. Good morning, ducks!',
    picture: scene('day', sun(320, 65), tree(60, 225), river, duck(250, 288, 2.2), duck(140, 284, 1.3)),
  },
  {
    heading: 'Shh!',
    text: 'The sun goes down, and everybody yawns. Good night, farm!',
    picture: scene('evening', sun(90, 120, 0.8), house(300, 225, 1.3), cow(170, 265), hen(250, 275), duck(80, 275)),
  },
]

/**
 * A thread's path has to end where its kite is: "138 214Q220 190 280 90" ends at 280 90, the
 * position of kite(280, 90). It starts 23 to the right of the child's x, here 115 + 23 = 138.
 * Whoever moves a kite or a child must therefore change the path too.
 */
const kiteMaker: StoryPage[] = [
  {
    heading: "The Kite-Maker's Secret",
    text: 'A story for a windy day',
    picture: scene('day', cloud(80, 70), thread('138 214Q220 190 280 90'), kite(280, 90, 1.6), child(115, 272, 1.3), tree(355, 250)),
  },
  {
    heading: 'The last shop in the lane',
    text: 'Old Yusuf\'s kites flew higher than any others. "He whispers to them," said the children. Tara did not believe in whispers, so she offered to sweep his shop, and kept her eyes open.',
    picture: scene('morning', house(250, 260, 2.2), kite(90, 80, 0.7), kite(150, 50, 0.5), child(110, 272, 1.3)),
  },
  {
    heading: 'Eleven kites',
    text: 'She used his paper, his bamboo and his glue. Her first kite spun like a top. Her second dived into the mango tree. By the eleventh, she was ready to cry.',
    question: ['Which words show how the kites moved?', '"Spun like a top" and "dived".'],
    picture: scene('rain', cloud(90, 55), tree(280, 265, 2), kite(255, 115, 0.8), thread('118 214Q190 220 255 115'), child(95, 272, 1.3)),
  },
  {
    heading: 'Under the stairs',
    text: 'Yusuf opened a cupboard. It was full to the top with torn and crooked kites. "Four hundred," he said. "Each of them told me one thing. That is all the whispering there is." Tara went back, and began her twelfth.',
    question: ['What is the secret?', 'He learned something from every kite that failed.'],
    picture: scene('evening', sun(70, 125, 0.7), thread('178 214Q260 170 310 55'), kite(310, 55), child(155, 272, 1.3), house(330, 240)),
  },
]

/**
 * The faces are separate drawings, so smile repeats the coordinates of the cloud or sun that wears
 * it, as in cloud(270, 100) and smile(270, 100). No page sets showsFilm, so this book never links
 * to a film.
 */
const cloudsJourney: StoryPage[] = [
  {
    heading: 'बादल का सफ़र',
    text: 'सागर से खेत तक, और फिर वापस',
    picture: scene('day', sun(335, 55), cloud(170, 95, 2.2), smile(170, 95, 2), house(80, 235), tree(330, 240)),
  },
  {
    heading: 'जन्म',
    text: 'सूरज ने सागर को गरमाया। नन्ही बूँदें भाप बनकर ऊपर उठीं और ठंडी हवा में एक-दूसरे से जा मिलीं। इस तरह एक छोटे-से बादल का जन्म हुआ।',
    picture: scene('morning', sun(90, 75, 1.3), cloud(270, 100), smile(270, 100), river),
  },
  {
    heading: 'बारिश',
    text: 'हवा उसे दूर एक प्यासे गाँव तक ले गई। सूखे खेत देखकर बादल का मन भर आया, और वह झमाझम बरस पड़ा।',
    question: ['"मन भर आना" का क्या अर्थ है?', 'भावुक हो जाना।'],
    picture: scene('rain', rain(200, 125, 1.8), cloud(200, 80, 2), smile(200, 80, 1.8), house(70, 240), child(215, 280, 1.2)),
  },
  {
    heading: 'घर वापसी',
    text: 'बूँदें नाले में मिलीं, नाला नदी में, और नदी सागर में। "कल फिर चलेंगे?" सूरज ने पूछा। बूँदें हँस पड़ीं।',
    picture: scene('evening', sun(300, 110), smile(300, 110), tree(70, 230), river, duck(190, 285)),
  },
]

/**
 * The first three stories are tagged as English in one go; a story in another language needs an
 * entry of its own, like the Hindi one. storyOf takes the first match, so cover headings should
 * differ.
 */
const stories: Story[] = [
  ...[slowestBus, farm, kiteMaker].map(pages => ({ language: 'en', pages })),
  { language: 'hi', pages: cloudsJourney },
]

/** Returns the story with the book's title. Any other book is a guide to its chapter, or to the whole year. */
export const storyOf = (placed: PlacedResource): Story =>
  stories.find(({ pages }) => pages[0]?.heading === placed.resource.title) ?? { language: 'en', pages: guide(placed) }

/**
 * A book with a chapter gets a cover and one page; a book for the whole year gets a cover and a
 * page for each chapter of the plan. The remainder of index by 3 varies the pictures: the kite
 * stands at x 200, 260, 320 and then at 200 again, the child at 80, 150, 220 and then at 80. In a
 * book for the whole year showsFilm has no effect, because the link needs the resource's own
 * chapter.
 */
const guide = ({ schoolClass, plan, chapter, resource }: PlacedResource): StoryPage[] => [
  {
    heading: resource.title,
    text: `${plan.name} for Class ${schoolClass.name}`,
    picture: scene('morning', sun(320, 70), house(250, 240, 1.6), tree(70, 245, 1.2), child(150, 275, 1.2)),
  },
  ...(chapter ? [chapter] : plan.chapters).map(({ title, concepts }, index) => ({
    heading: title,
    text: `We begin with what you know already. Then we look at ${concepts.map(concept => `"${concept.title}"`).join(' and ')}.`,
    showsFilm: true,
    picture: scene('day', cloud(100, 70), kite(200 + (index % 3) * 60, 80), tree(340, 245), child(80 + (index % 3) * 70, 275, 1.2)),
  })),
]
