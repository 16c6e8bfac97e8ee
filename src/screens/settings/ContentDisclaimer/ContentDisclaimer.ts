import { html } from 'lit-html'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql'
import { ASCIIToString } from '../../../base/text'
import { selectRecords } from '../../../database/access'
import { draw, page } from '../../../frame/page'
import { goBackInHistory } from '../../../plugin/app'
import { plainMarkup } from '../../../ui/markup'
import { sheet } from '../sheet'
import './ContentDisclaimer.css'

type Disclaimer = Pick<Row<'ContentDesclaimer'>, 'ClassName' | 'SubjectName' | 'Description'>

page('ContentDisclaimer', {
  view: () => view([]),
  async ready() {
    draw(view(await selectRecords<Disclaimer>(sql`select ClassName, SubjectName, Description from ContentDesclaimer order by Id`)))
  },
})

const view = (disclaimers: readonly Disclaimer[]) =>
  sheet({ title: 'Content Disclaimer', close: goBackInHistory, content: html`<ul class="disclaimers">${disclaimers.map(item)}</ul>` })

const item = ({ ClassName, SubjectName, Description }: Disclaimer) => html`
  <li class="card">
    <h2>${ASCIIToString(SubjectName)} ${ClassName}</h2>
    ${plainMarkup(Description ?? '')}
  </li>`
