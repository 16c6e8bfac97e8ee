const output = document.createElement('output')
output.className = 'busy-reason'

/** Blocks input in one element and shows a message until `hideMyPageLoadingMessage`. */
export function showMyPageLoadingMessage(message: string, elementId: string): void {
  document.getElementById(elementId)?.setAttribute('inert', '')
  output.value = message
  document.body.append(output)
}

export function hideMyPageLoadingMessage(elementId: string): void {
  document.getElementById(elementId)?.removeAttribute('inert')
  output.remove()
}
