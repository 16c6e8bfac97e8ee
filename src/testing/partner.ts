/** What a partner's app hands over for a teacher of the demo school. The token is new each time, since it works once only. */
export const partnerHandOver = (loginName = 'teacher') => `token-of-${loginName}.${crypto.randomUUID()}~DEMO`
