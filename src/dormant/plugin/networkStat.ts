/** Whether the browser has a network, without asking the device. Pages use `networkCheck`. */
export const NetworkStat = () => navigator.onLine
