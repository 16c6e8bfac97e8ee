import { emptyState } from '../notices/notice'
import { icon } from '../pictures/icons'

/** Stands in for a list from the server that could not be loaded. */
export const unavailableList = (retry: () => unknown) =>
  emptyState({
    picture: icon('offline'),
    title: 'This list could not be loaded',
    text: 'It needs a connection to your school.',
    actions: { 'Try again': retry },
  })
