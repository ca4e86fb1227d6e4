import { defineConfig, mergeConfig } from 'vitest/config'
import viteConfig from './vite.config.ts'

// The plant's time, whatever the machine's.
process.env.TZ = 'Asia/Shanghai'

export default mergeConfig(
  viteConfig,
  defineConfig({
    test: {
      environment: 'happy-dom',
      // A busy machine is slow, not wrong.
      testTimeout: 60_000,
      include: ['{src,plant}/**/*.test.ts'],
      server: { deps: { inline: ['vant'] } }, // its controls bring style sheets
    },
  }),
)
