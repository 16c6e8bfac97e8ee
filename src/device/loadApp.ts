// On a bad network a script or style sheet may not arrive, which would leave the teacher with an empty or broken page.
import('./main').catch(error => {
  console.error('The app could not be loaded:', error)
  document.getElementById('start-delayed')?.style.setProperty('animation-delay', '0s')
})
