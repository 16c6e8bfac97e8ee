/*
 * Question drafts for two chapters, built with the helpers from `drafts` and grouped under the
 * chapter's title.
 */
import { blanks, caseBased, longAnswer, match, oneChoice, sequence, trueFalse, withHints } from './drafts'

/**
 * The drafts carry no ids of their own. Their order is part of the content, as is the order of the
 * layers in `sequence`, which runs from the surface inwards. In `oneChoice` the asterisk stands
 * before the option that is true.
 */
export const socialStudiesQuestions = {
  'Inside Our Earth': [
    sequence('Order the layers of the earth from the surface to the centre.', 'Crust', 'Mantle', 'Outer core', 'Inner core'),
    match('Match each rock with its kind.', ['Basalt', 'Igneous'], ['Sandstone', 'Sedimentary'], ['Marble', 'Metamorphic']),
    withHints(blanks('The core is made mainly of nickel and ___.', 'iron'), 'It is also called "nife".'),
    longAnswer('Describe the rock cycle.', 'Names the three kinds of rock, and how each turns into the next.'),
  ],
  'Markets Around Us': [
    oneChoice('Who buys goods in large quantities and sells them to shopkeepers?', 'A consumer', 'A hawker', '*A wholesaler'),
    trueFalse('Traders at a weekly market have permanent shops.', false),
    caseBased(
      'A farmer gets ₹8 for a kilo of tomatoes that costs ₹30 in town. Who earns the rest, and for what?',
      'Follows the chain of markets: transport, wholesaler, retailer.',
    ),
  ],
}
