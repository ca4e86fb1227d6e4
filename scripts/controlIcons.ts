import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

interface IconSet {
  icons: Record<string, { body: string }>
}

/** The icons that Vant's controls in use ask for, and what the app's own set calls them. */
const drawn = {
  arrow: 'chevron-right',
  'arrow-left': 'chevron-left',
  'arrow-double-left': 'chevrons-left',
  'arrow-double-right': 'chevrons-right',
  clear: 'circle-x-filled',
  cross: 'x',
  search: 'search',
  success: 'check',
  checked: 'circle-check-filled',
  photo: 'photo',
  'photo-fail': 'photo-off',
  'home-o': 'home',
  scan: 'scan',
  photograph: 'camera',
  'user-o': 'user',
  bell: 'bell',
  'setting-o': 'settings',
  edit: 'edit',
  fail: 'x',
  minus: 'minus',
}

function styles() {
  const file = new URL(import.meta.resolve('@iconify-json/tabler/icons.json'))
  const { icons } = JSON.parse(readFileSync(file, 'utf8')) as IconSet
  const rules = Object.entries(drawn).map(([name, own]) => {
    const body = icons[own]!.body.replaceAll('currentColor', '#000')
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">${body}</svg>`
    return `.van-icon-${name}{--drawing:url("data:image/svg+xml,${encodeURIComponent(svg)}")}`
  })
  return `.van-icon{position:relative;display:inline-block;font-size:inherit;line-height:1}
.van-icon::before{display:inline-block;width:1em;height:1em;content:'';vertical-align:-0.125em;background:currentColor;mask:var(--drawing,linear-gradient(transparent,transparent)) center/contain no-repeat}
.van-icon__image{display:block;width:1em;height:1em;object-fit:contain}
${rules.join('\n')}`
}

/** The icons that a module names for Vant's icon: `name: "cross"`, `clearIcon: makeStringProp("clear")`. */
function asked(code: string) {
  const places = code.match(/(?:\bname\d*|[iI]con\w*)"?\s*[:=](?!=).*/g) ?? []
  return places.flatMap((place) => [...place.matchAll(/"([a-z-]+)"/g)].map(([, name]) => name!))
}

/** Vant's icon font weighs 29 KB on every first form; its controls need these few drawings. */
export function controlIcons(): Plugin {
  const font = '/vant/es/icon/index.css'
  const known = new Set<string>()
  return {
    name: 'control-icons',
    enforce: 'pre',
    load(id) {
      if (!id.endsWith(font)) return
      for (const [, name] of readFileSync(id, 'utf8').matchAll(/van-icon-([a-z-]+):/g))
        known.add(name!)
      return styles()
    },
    /** An icon without a drawing would show nothing, without a word. */
    generateBundle(_, bundle) {
      for (const part of Object.values(bundle)) {
        if (part.type !== 'chunk') continue
        for (const [id, { renderedLength }] of Object.entries(part.modules)) {
          if (!renderedLength || !/vant.es|\.vue/.test(id)) continue
          const names = asked(this.getModuleInfo(id)?.code ?? '')
          const lacking = names.find((name) => known.has(name) && !(name in drawn))
          if (lacking)
            this.error(`Draw the icon "${lacking}" in controlIcons.ts: ${id} asks for it`)
        }
      }
    },
  }
}
