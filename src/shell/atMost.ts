/** What `work` brings; nothing when it fails or takes longer than `patience`. */
export function atMost<Result>(patience: number, work: Promise<Result>) {
  const late = new Promise<undefined>((resolve) => setTimeout(resolve, patience))
  return Promise.race([work, late]).catch(() => undefined)
}
