import { ref } from 'lit-html/directives/ref.js'

/** A directive for an element: calls back when the element comes into sight, and after every drawing that leaves it in sight. */
export function whenInSight(callback: () => unknown) {
  const observer = new IntersectionObserver(entries => entries.some(({ isIntersecting }) => isIntersecting) && callback(), {
    root: document,
    rootMargin: '200px',
  })
  return ref(element => (element ? observer.observe(element) : observer.disconnect()))
}
