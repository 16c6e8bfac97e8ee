// Two functions that pdf.js uses, and that Safari has only from 17.4 on. Import this before pdf.js, in its worker too.
const promises = Promise as { withResolvers?: unknown }
const buffers = ArrayBuffer.prototype as { transferToFixedLength?: unknown }

promises.withResolvers ??= () => {
  let settle: unknown[] = []
  const promise = new Promise((...both) => {
    settle = both
  })
  const [resolve, reject] = settle
  return { promise, resolve, reject }
}

buffers.transferToFixedLength ??= function (this: ArrayBuffer, length?: number) {
  return this.slice(0, length)
}
