// Starts a quiz in each element with a data-questions attribute; window.playQuiz must exist by
// then.
for (const area of document.querySelectorAll('[data-questions]')) window.playQuiz(area, JSON.parse(area.dataset.questions))
