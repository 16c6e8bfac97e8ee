/** Goes on at once: the list of students who were marked offline that once stood before this step is gone. */
export const displayOffEvalListToUsr = (displayedOffEvalListToUsr: () => void) => displayedOffEvalListToUsr()
