/** Draws the page, unless the marks field is empty because the teacher has just tapped it: that would fill it again. */
export function redrawAfterTap(redraw: () => void): void {
  const field = document.activeElement
  if (field instanceof HTMLInputElement && field.value === '') field.addEventListener('blur', redraw, { once: true })
  else redraw()
}
