/** HTML from the server, without scripts and fields. Its links open beside the app. */
export async function cleanHtml(html: string): Promise<string> {
  if (!/[<&]/.test(html)) return html
  const { default: purify } = await import('dompurify')
  const forbidden = ['style', 'form', 'input', 'textarea', 'select', 'button']
  const clean = purify.sanitize(html, { FORBID_TAGS: forbidden, RETURN_DOM_FRAGMENT: true })
  const body = document.createElement('div')
  if (clean) body.append(clean)
  // Drawings and image maps lead away too.
  for (const link of body.querySelectorAll('a, area')) {
    link.setAttribute('target', '_blank')
    link.setAttribute('rel', 'noopener noreferrer')
  }
  return body.innerHTML
}
