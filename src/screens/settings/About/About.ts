/*
 * Registers the About page, a static sheet with the logo, the app's name and its version. The
 * content needs no database, so the page has no event handlers and only resets the navigation
 * state once it is ready.
 */
import { html } from 'lit-html'
import { appVersion } from '../../../base/settings/identity'
import { resetNavigationState } from '../../../flows/account/resetNavigationState'
import { page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { logo } from '../../../ui/pictures/logo'
import { sheet } from '../sheet'
import './About.css'

const view = () =>
  sheet({
    title: 'About',
    close: () => returnTo('Version'),
    content: html`
      <section class="card about">
        ${logo}
        <h2>Morning Bell</h2>
        <p>${appVersion}</p>
        <p>Lessons, homework and marks in one place, with or without a network.</p>
      </section>`,
  })

page('About', { view, ready: resetNavigationState })
