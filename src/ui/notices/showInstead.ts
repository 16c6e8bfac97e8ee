// Not used by the app. Its views draw their own empty states.

/** Shows a notice and hides the content that it stands for, or the reverse. Both are selectors; missing elements are skipped. */
export function showInstead(notice: string, content: string, isNoticeShown: boolean): void {
  for (const element of document.querySelectorAll<HTMLElement>(notice)) element.hidden = !isNoticeShown
  for (const element of document.querySelectorAll<HTMLElement>(content)) element.hidden = isNoticeShown
}

export const hideContentShowNoData = () => showInstead('#noTimeTableData', '.testcontent', true)
