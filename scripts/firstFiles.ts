import type { Plugin, Rolldown } from 'vite'

/**
 * What a start needs beside the shell: a pattern for the address, or for "signed out" where somebody has to
 * sign in first, and modules of the parts that come then.
 */
const starts = {
  '^signed out$': ['account/SignInPage.vue'],
  '^(#/(pages/index/.*)?)?$': ['home/TabBarPage.vue'],
  '^#.*/zypdb..fqr': ['permits/CreatePage.vue'],
  '^#.*/zypdb(?!..fqr|list)': ['permits/TaskPage.vue'],
  '^#.*/zypsqinfo': ['permits/ApplicationPage.vue'],
  '^#.*/zypsqlook': ['permits/ViewPage.vue'],
  '^#.*/zypyibinfo': ['permits/DonePage.vue'],
  '^#/(?!pages/index/).': ['ui/PagedList.vue'],
}

/** Names the files of the first page in the document, where a script asks for them before the shell runs. */
export function firstFiles(): Plugin {
  return {
    name: 'first-files',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')

        /** The imports of a file come first, since they are larger: a browser may ask for six at a time only. */
        function filesOf({ fileName, viteMetadata, imports }: Rolldown.OutputChunk): string[] {
          const needed = chunks.filter((chunk) => imports.includes(chunk.fileName))
          return [...needed.flatMap(filesOf), ...viteMetadata!.importedCss, fileName]
        }
        function filesWith(module: string) {
          const chunk =
            chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(module)) ??
            chunks.find(({ moduleIds }) => moduleIds.some((id) => id.endsWith(module)))
          if (!chunk) throw new Error(`No part of the app holds ${module}`)
          return filesOf(chunk).filter((file) => !html.includes(file))
        }

        const files = Object.entries(starts).map(([pattern, modules]) => [
          pattern,
          [...new Set(modules.flatMap(filesWith))].map((file) => `./${file}`),
        ])
        return html.replace(/(id="starts">)[^<]*/, `$1${JSON.stringify(Object.fromEntries(files))}`)
      },
    },
  }
}
