import { render } from 'lit-html'
import { progressOverlay } from '../../ui/progress/progressOverlay'
import { busy } from './busy'

/** Lets the teacher see the bar arrive at its end. */
const HIDE_DELAY_MS = 500

/** Absorbs rounding errors: six steps of 100 / 6 must reach 100. */
const TOLERANCE = 1e-6

/** An overlay with a percentage bar. While it shows, it counts as one piece of the page's `busy` work, which can be left. */
export class progressBar {
  /** The progress in percent, with fractions; the overlay shows its whole part. */
  counter: number
  private shown?: { overlay: HTMLElement; percent: number; endWork(): void }
  private hideTimer?: ReturnType<typeof setTimeout>

  constructor(
    readonly minVal: number,
    readonly maxVal: number,
    public message: string,
  ) {
    this.counter = minVal
  }

  /** Shows the overlay, counting from the minimum, for as long as the work runs. It is hidden however the work ends. */
  async showDuring<Result>(work: () => Promise<Result>): Promise<Result> {
    this.counter = this.minVal
    this.showProgressBar()
    try {
      return await busy(work)
    } finally {
      this.hideProgressBar()
    }
  }

  /** Blocks the page and shows 0 %, whatever the counter holds. */
  showProgressBar(): void {
    clearTimeout(this.hideTimer)
    this.hideTimer = undefined
    if (this.shown) this.draw(0)
    else void busy(() => new Promise<void>(endWork => this.open(endWork)))
  }

  updateProgressBar(step: number): void {
    this.setProgressBar(this.counter + step)
  }

  /** Sets the counter, to at most 100. Reaching the maximum hides the overlay. */
  setProgressBar(value: number): void {
    if (Number.isNaN(value)) return
    this.counter = Math.max(0, Math.min(value, 100))
    const percent = Math.trunc(this.counter + TOLERANCE)
    this.draw(percent)
    if (percent >= this.maxVal) this.hideProgressBar()
  }

  setMessage(text: string): void {
    this.message = text
    if (this.shown) this.draw(this.shown.percent)
  }

  /** Hides the overlay after a short delay. The page stays busy while other work holds it. */
  hideProgressBar(): void {
    if (this.shown) this.hideTimer ??= setTimeout(() => this.close(), HIDE_DELAY_MS)
  }

  private open(endWork: () => void): void {
    // Not modal, so that it blocks no way out.
    const overlay = Object.assign(document.createElement('div'), { className: 'popup progress-overlay', popover: 'manual' })
    this.shown = { overlay, percent: 0, endWork }
    this.draw(0)
    document.body.append(overlay)
    overlay.showPopover()
  }

  private draw(percent: number): void {
    if (!this.shown) return
    this.shown.percent = percent
    render(progressOverlay(percent, this.message), this.shown.overlay)
  }

  private close(): void {
    this.shown?.overlay.remove()
    this.shown?.endWork()
    this.shown = undefined
  }
}

/** The page's shared overlay, for loads to which several modules report. Not used by the app. */
export const objProgressBar = new progressBar(0, 100, '')
