/*
 * Starts the practice plant from the command line and prints what somebody needs to sign in: the
 * people with their duties, the password and the address of the risk point codes. A port that is
 * taken ends in a hint; other errors are thrown on.
 */
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { codesPath } from './patrol.ts'
import { dutyNames, practicePassword } from './people.ts'
import { startPlant } from './start.ts'

const port = Number(process.env.PORT || 9999)
const host = process.env.HOST || '127.0.0.1'
/** None beside the live app, which has an address of its own. */
const dist = process.env.DIST ?? 'dist'

/** Chinese characters take two columns of a terminal. */
function column(text: string, width: number): string {
  // A Chinese name of two characters takes 4 columns, so a width of 21 adds 17 spaces. Text that
  // is too wide still gets one.
  const taken = [...text].reduce((sum, letter) => sum + (letter > '\u2e80' ? 2 : 1), 0)
  return text + ' '.repeat(Math.max(1, width - taken))
}

try {
  const { plant, url } = await startPlant({ port, host, dist })
  const rows = plant.people.map((person) =>
    [
      column(person.username, 15),
      column(person.realname, 21),
      column(plant.positionOf(person), 14),
      person.duties.map((duty) => dutyNames[duty]).join('、'),
    ].join(''),
  )
  if (dist) console.log(`\n岚泽智慧安全  ${url}`)
  console.log(`\n练习用户（密码都是 ${practicePassword}）\n${rows.join('\n')}\n`)
  console.log(`风险点二维码（练习扫一扫）  ${url}${codesPath}\n`)
  if (dist && !existsSync(join(dist, 'index.html')))
    console.log(`No app in ${dist}/ yet: npm run build makes it.\n`)
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error
  console.error(`Port ${port} is taken. Choose another one: PORT=${port + 1} npm start`)
  // Sets the exit code without cutting off output that is still being written.
  process.exitCode = 1
}
