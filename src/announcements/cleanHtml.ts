import purify from 'dompurify'

// Links open in another tab, also those in drawings and image maps.
purify.addHook('afterSanitizeAttributes', (element) => {
  if (element.matches('a, area')) element.setAttribute('target', '_blank')
})

/** HTML from the server, without scripts and fields. */
export const cleanHtml = (html: string) =>
  purify.sanitize(html, {
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button'],
  })
