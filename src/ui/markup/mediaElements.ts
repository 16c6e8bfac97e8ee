import type { IconName } from '../pictures/icons'
import { withPlainMathNames } from './mathElements'
import { type Media, pictureAddress, withHtmlNames } from './mediaPaths'
import { escapeTextBrackets } from './textBrackets'

const SELF_CLOSED = /<(audio|video|matvideo|mataudio)\b((?:"[^"]*"|'[^']*'|[^"'<>])*)\/>/gi

/**
 * Rewrites the pictures, sounds and films of a question into elements that the sanitiser keeps. Each names its file in
 * `FileLocation` and `FileExtension`: a picture is an `img`, a sound or film a `span` that holds its label.
 */
export function withKnownElements(markup: string, media: Pick<Media, 'addressOf'>): string {
  // A template's content is inert: nothing in it loads or runs.
  const template = document.createElement('template')
  // HTML ignores the slash of these tags, so the text behind them would become their content.
  const html = withHtmlNames(escapeTextBrackets(withPlainMathNames(markup))).replace(SELF_CLOSED, '<$1$2></$1>')
  template.innerHTML = html
  // Otherwise a text could pass any of its elements off as a button.
  for (const element of template.content.querySelectorAll('[FileLocation]')) element.removeAttribute('FileLocation')
  for (const picture of template.content.querySelectorAll('img[src]')) {
    const path = picture.getAttribute('src') ?? ''
    picture.setAttribute('src', pictureAddress(path, media))
    nameFile(picture, path)
  }
  for (const element of template.content.querySelectorAll('embed, audio, video, matvideo, mataudio')) {
    // Between <video> and </video> stands a text for old browsers. Any other content belongs to the question.
    const holdsFallback = element.matches('audio, video') && html.toLowerCase().includes(`</${element.localName}`)
    element.replaceWith(placeholderFor(element), ...(holdsFallback ? [] : element.childNodes))
  }
  return template.innerHTML
}

function placeholderFor(element: Element): Element {
  const placeholder = element.ownerDocument.createElement('span')
  const path = element.getAttribute('src') ?? element.querySelector('[src]')?.getAttribute('src')
  if (path) {
    placeholder.textContent = element.localName === 'mataudio' ? 'Click to Listen' : 'Click to Play'
    nameFile(placeholder, path)
  }
  return placeholder
}

function nameFile(element: Element, path: string): void {
  element.setAttribute('FileLocation', path)
  element.setAttribute('FileExtension', /\.[^./]*$/.exec(path)?.[0].toLowerCase() ?? '')
}

export function getVideoAudioFormatIcon(extension: string): IconName {
  if (/^\.(mp4|mov|m4v|avi|mpg|mpeg)$/i.test(extension)) return 'film'
  return /^\.(wav|mp3)$/i.test(extension) ? 'music' : 'screen'
}
