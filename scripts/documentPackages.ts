import type { Plugin } from 'vite'

/**
 * What the packages that show documents do otherwise than the plant needs, and what they do instead. After
 * an update that no longer fits, the build says so: see whether the new version still needs the change.
 */
const changes = {
  // A page of a large scan would wait for a request for every page before it, and the first for the last.
  'pdfjs-dist': {
    'for (let last = kids.length - 1': `if (kids.length === count) {
        nodesToVisit.push(kids[pageIndex - currentPageIndex]);
        currentPageIndex = pageIndex;
        continue;
      }
      for (let last = kids.length - 1`,
    'await this.getPage(numPages - 1)':
      'if (this.stream.isDataLoaded) await this.getPage(numPages - 1)',
  },
  '@silurus/ooxml': {
    // Other ways of working, which the app does not take, and their large files.
    'await import("./presentation-model-source-DhSU3GnD.js")': '{}',
    'await import("./render-worker-host-DznCpFun.js")': '{}',
    // The rows of a table grow with their words, whatever height is stored.
    'h = t.height > m;': 'h = true;',
    // The value above the highest column may reach out of the grid.
    'clip: s,': 'clip: u ? { x: -1e6, y: -1e6, w: 2e6, h: 2e6 } : s,',
  },
}

export function changedPackage(name: keyof typeof changes): Plugin {
  const open = new Map(Object.entries(changes[name]))
  let used = false
  return {
    name: `changed-${name}`,
    apply: 'build',
    transform(code, id) {
      if (!id.includes(`/node_modules/${name}/`)) return
      used = true
      let changed = code
      for (const [stands, becomes] of open) {
        if (!code.includes(stands)) continue
        changed = changed.replace(stands, becomes)
        open.delete(stands)
      }
      return changed === code ? undefined : changed
    },
    buildEnd(error) {
      const [missing] = open.keys()
      if (!error && used && missing) this.error(`${name} no longer holds: ${missing}`)
    },
  }
}

/**
 * The parser of slides is a text in its package, started from memory. The app's policy lets no such code
 * run, and under any policy an iPhone before iOS 16 runs no WebAssembly: here it becomes a file of its own.
 */
export function slideParser() {
  let file = ''
  const plugin: Plugin = {
    name: 'slide-parser',
    apply: 'build',
    transform(code, id) {
      if (!/ooxml.dist.presentation-/.test(id)) return
      const [text] = /"var e=(?:[^"\\]|\\.)*"/.exec(code) ?? []
      const address = /\(self\.URL \|\| self\.webkitURL\)\.createObjectURL\(\w+\)/
      if (!text || !address.test(code)) return
      const source = JSON.parse(text) as string
      const reference = this.emitFile({ type: 'asset', name: 'slideParser.js', source })
      file = this.getFileName(reference)
      return code.replace(text, '""').replace(address, `import.meta.ROLLUP_FILE_URL_${reference}`)
    },
    buildEnd(error) {
      if (!error && !file) this.error('The slides no longer start their parser from a text')
    },
  }
  return { plugin, file: () => file }
}
