import { tip } from './tip'

/** Waits for a part of the app that a tap asks for; when it does not come, the user is told. */
export async function loadPart<Part>(part: Promise<Part>): Promise<Part | undefined> {
  try {
    return await part
  } catch {
    tip.toast('请求失败，请重试')
    return undefined
  }
}
