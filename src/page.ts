import './ui/base.css'
import { html } from 'lit-html'
import { accountHandlers } from './flows/account/session'
import { tellWhileBusy } from './frame/busy'
import { refreshHeader } from './frame/header'
import { draw, shareHandlers } from './frame/page'
import { goBackInHistory } from './plugin/app'

shareHandlers({
  ...accountHandlers,
  syncCompleted: refreshHeader,
  updateLessonPlanProgress: percent => tellWhileBusy(`Please wait while downloading lesson images\n${percent}%`),
})

/** Every page's module lies in the folder of its name. The build for the benchmark has pages of its own. */
const modules = {
  ...import.meta.glob('./screens/*/*/*.ts'),
  ...(import.meta.env.MODE === 'benchmark' ? import.meta.glob('../bench/screens/*/*.ts') : {}),
}

const name = new URLSearchParams(location.search).get('page') ?? ''
const path = Object.keys(modules).find(file => file.endsWith(`/${name}/${name}.ts`))

if (path) void modules[path]?.()
else showMissingPage()

/** No link may end on an empty screen. */
function showMissingPage(): void {
  draw(html`
    <div class="notice">
      <h1>Not here yet</h1>
      <p>This part of the app comes with one of the next versions.</p>
      <button class="main" @click=${goBackInHistory}>Back</button>
    </div>`)
}
