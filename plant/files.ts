import { extname } from 'node:path'
import type { Context } from 'hono'
import { storeFile } from '../src/shell/requests.ts'
import { ok, refuse, type Call, type Plant } from './plant.ts'

const largestImage = 10 * 1024 * 1024

const contentTypes: Record<string, string> = {
  '.jpg': 'image/jpeg',
  '.png': 'image/png',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.svg': 'image/svg+xml',
  '.pdf': 'application/pdf',
  '.mp4': 'video/mp4',
  '.webm': 'video/webm',
  '.pptx': 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
}

/** Uploaded pictures, and every stored file under the path that records keep. */
export function files(plant: Plant): void {
  plant.post(storeFile, async ({ context }) => {
    const form = await context.req.parseBody().catch(() => refuse('上传内容格式错误'))
    const file = form.file
    if (!(file instanceof File)) refuse('请选择要上传的文件')
    if (file.size > largestImage) refuse('图片不能超过10MB')
    const bytes = new Uint8Array(await file.arrayBuffer())
    const ending = imageEnding(bytes) ?? refuse('只能上传图片')
    return ok(null, store(plant, file.name, ending, bytes))
  })

  plant.app.get('/sys/common/static/*', (context) => {
    const path = context.req.path.slice('/sys/common/static/'.length)
    const bytes = plant.files.get(decoded(path))
    if (!bytes) return context.json({ status: 404, message: '文件不存在' }, 404)
    const drawn = Buffer.from(bytes.subarray(0, 4)).toString() === '<svg'
    return stored(context, bytes, contentTypes[drawn ? '.svg' : extname(path).toLowerCase()])
  })
}

/** A path that a form has sent: of a stored file, or '' for none. */
export function storedPath(plant: Plant, path: string): string {
  return !path || plant.files.has(path) ? path : refuse('图片不存在，请重新上传')
}

/** The filled ones of three photo slots, joined as records keep them. */
export function storedPhotos(plant: Plant, call: Call, prefix: string): string {
  return ['aa', 'bb', 'cc']
    .map((slot) => storedPath(plant, call.optional(prefix + slot)))
    .filter(Boolean)
    .join()
}

function decoded(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    return path
  }
}

/** Keeps the file under "upload/2024/5/name_1714953600000.jpg" and gives that path. */
function store(plant: Plant, name: string, ending: string, bytes: Uint8Array): string {
  const now = new Date()
  // Records join several paths with commas.
  const stem = name
    .replace(/\.[^.]*$/, '')
    .replace(/[,/]/g, '')
    .slice(0, 60)
  const path = (time: number) =>
    `upload/${now.getFullYear()}/${now.getMonth() + 1}/${stem || 'image'}_${time}${ending}`
  let time = now.getTime()
  while (plant.files.has(path(time))) time++
  plant.files.set(path(time), bytes)
  return path(time)
}

/** Told by the first bytes, never by the name that the phone gives. */
function imageEnding(bytes: Uint8Array): string | undefined {
  const start = Buffer.from(bytes.subarray(0, 12)).toString('latin1')
  if (start.startsWith('\xff\xd8\xff')) return '.jpg'
  if (start.startsWith('\x89PNG\r\n\x1a\n')) return '.png'
  if (start.startsWith('GIF8')) return '.gif'
  if (start.startsWith('RIFF') && start.endsWith('WEBP')) return '.webp'
  return undefined
}

/** Answers the whole file, or the part that a video player asks for. */
function stored(context: Context, bytes: Uint8Array, type = 'application/octet-stream'): Response {
  const headers: Record<string, string> = {
    'Content-Type': type,
    'Accept-Ranges': 'bytes',
    'Cache-Control': 'private, max-age=86400',
    // Whatever somebody has stored, nothing in it runs under the app's address.
    'Content-Security-Policy': 'sandbox',
    'X-Content-Type-Options': 'nosniff',
  }
  const range = /^bytes=(\d+)-(\d*)$/.exec(context.req.header('Range') ?? '')
  const from = Number(range?.[1])
  if (!range || from >= bytes.length) return context.body(new Uint8Array(bytes), 200, headers)
  const to = Math.min(range[2] ? Number(range[2]) : Infinity, bytes.length - 1)
  headers['Content-Range'] = `bytes ${from}-${to}/${bytes.length}`
  return context.body(bytes.slice(from, to + 1), 206, headers)
}
