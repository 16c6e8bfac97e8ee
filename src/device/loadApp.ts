/** Needs no other file of the app, since any may be missing. With the app's style sheet it looks like the other notices. */
const FAILURE = `
  <section class="notice">
    <h1>The app could not be loaded</h1>
    <p>Please check your connection.</p>
    <button class="main">Try again</button>
  </section>`

// On a bad network a script or style sheet may not arrive, which would leave the teacher with an empty or broken page.
import('./main').catch(error => {
  console.error('The app could not be loaded:', error)
  document.body.innerHTML = FAILURE
  document.querySelector('button')?.addEventListener('click', () => location.reload())
})
