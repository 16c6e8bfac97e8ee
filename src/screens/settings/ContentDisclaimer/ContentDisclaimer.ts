/*
 * Lists the stored content disclaimers, one card per row, and reads them again when a
 * synchronisation completes. The sheet first appears without content, so the notice about missing
 * disclaimers shows only after the query has really returned no rows.
 */
import { html } from 'lit-html'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { draw, page } from '../../../frame/lifecycle/page'
import { goBackInHistory } from '../../../frame/navigation/navigation'
import { plainMarkup } from '../../../ui/markup/markup'
import { emptyState } from '../../../ui/notices/notice'
import { sheet } from '../sheet'

type Disclaimer = Pick<Row<'ContentDesclaimer'>, 'ClassName' | 'SubjectName' | 'Description'>

// The arrow puts off reading `view`, a const declared further down; passing `view` itself would
// throw while the module loads.
page('ContentDisclaimer', { view: () => view(), ready: showDisclaimers, on: { syncCompleted: showDisclaimers } })

async function showDisclaimers(): Promise<void> {
  draw(view(list(await selectRecords(sql`select ClassName, SubjectName, Description from ContentDesclaimer order by Id`))))
}

const view = (content?: unknown) => sheet({ title: 'Content Disclaimer', close: goBackInHistory, content })

const list = (disclaimers: readonly Disclaimer[]) =>
  disclaimers.length ? html`<ul class="cards">${disclaimers.map(item)}</ul>` : emptyState({ title: 'No disclaimers yet' })

/**
 * `Description` may be null and then becomes an empty text, which leaves a card with its heading
 * only.
 */
const item = ({ ClassName, SubjectName, Description }: Disclaimer) => html`
  <li class="card">
    <h2>${ASCIIToString(SubjectName)} ${ASCIIToString(ClassName)}</h2>
    ${plainMarkup(Description ?? '')}
  </li>`
