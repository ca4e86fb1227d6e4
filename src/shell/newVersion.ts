/** Whether the server hands out another build of the app than the one that runs here. */
export async function hasNewVersion(): Promise<boolean> {
  const running = document.querySelector<HTMLScriptElement>('script[type="module"][src]')
  const script = running?.getAttribute('src')
  if (!script) return false
  const answer = await fetch(location.pathname, { cache: 'no-store' })
  if (!answer.ok) throw new Error(`HTTP ${answer.status}`)
  return !(await answer.text()).includes(script)
}
