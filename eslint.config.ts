import { readdirSync } from 'node:fs'
import { globalIgnores } from 'eslint/config'
import { defineConfigWithVueTs, vueTsConfigs } from '@vue/eslint-config-typescript'
import pluginVue from 'eslint-plugin-vue'
import skipFormatting from 'eslint-config-prettier/flat'

/** An import from another folder of `src`, also one that goes there by a way up. */
const from = '^(@|(\\.\\./)*\\.\\.)/'
const features = readdirSync('src', { withFileTypes: true }).flatMap((entry) =>
  entry.isDirectory() && !['platform', 'shell', 'ui'].includes(entry.name) ? [entry.name] : [],
)
const feature = `${from}(${features.join('|')})`

/** The folders in their order: the phone, what every page stands on, what features draw with, the features. */
const folders = [
  { files: 'src/**', closed: `${feature}/`, why: 'A feature offers others its index.ts alone.' },
  { files: 'src/ui/**', closed: `${feature}(/|$)`, why: 'ui knows no feature.' },
  {
    files: 'src/shell/**',
    closed: `${feature}(/|$)|${from}ui/`,
    why: 'shell knows neither ui nor features.',
  },
  { files: 'src/platform/**', closed: from, why: 'platform knows nothing above it.' },
]

export default defineConfigWithVueTs(
  { name: 'files-to-lint', files: ['**/*.{vue,ts}'] },
  globalIgnores(['dist', 'public', 'test-results', 'playwright-report']),
  ...pluginVue.configs['flat/recommended'],
  vueTsConfigs.recommended,
  {
    rules: {
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
    },
  },
  ...folders.map(({ files, closed, why }) => ({
    files: [files],
    rules: {
      'no-restricted-imports': ['error', { patterns: [{ regex: closed, message: why }] }] as never,
    },
  })),
  skipFormatting,
)
