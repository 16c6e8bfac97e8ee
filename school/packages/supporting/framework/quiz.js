/** Asks the questions one after the other. Each is a list: the question, its answer, and wrong answers. */
window.playQuiz = (area, questions) => {
  const element = (name, properties) => Object.assign(document.createElement(name), properties)

  function ask(index) {
    // Past the last index there is no question left, so an empty list goes straight to the praise.
    if (index === questions.length) return finish()
    const [question, answer, ...wrongAnswers] = questions[index]
    const feedback = element('output')
    const choose =
      choice =>
      ({ target }) => {
        // The right answer replaces the whole area with the next question. A wrong one disables
        // just its own button, so the others can still be tried.
        if (choice === answer) return ask(index + 1)
        target.disabled = true
        feedback.value = 'Not quite. Try again.'
      }
    // Sorting keeps the answer from always coming first: Red, Blue, Green appears as Blue, Green,
    // Red.
    const choices = [answer, ...wrongAnswers].sort().map(choice => element('button', { textContent: choice, onclick: choose(choice) }))
    const progress = element('progress', { max: questions.length, value: index })
    area.replaceChildren(progress, element('h2', { textContent: question }), ...choices, feedback)
  }

  function finish() {
    const again = element('button', { textContent: 'Play again', onclick: () => ask(0) })
    area.replaceChildren(element('h2', { className: 'praise', textContent: 'Well done!' }), again)
  }

  ask(0)
}
