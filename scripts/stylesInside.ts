import type { Plugin } from 'vite'

/**
 * The first styles stand inside the document: style sheets of their own would hold back the first paint.
 * Their names stay, so that no part of the app fetches them again.
 */
export function stylesInside(): Plugin {
  return {
    name: 'styles-inside',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler: (html, { bundle = {} }) =>
        html.replace(/<link rel="stylesheet"[^>]* href="([^"]+)">/g, (link, href: string) => {
          const sheet = bundle[href.replace(/^(\.\.?\/)+/, '')]
          if (sheet?.type !== 'asset') return link
          return `<style data-href="${href}">${String(sheet.source).trim()}</style>`
        }),
    },
  }
}
