/*
 * Checks that only the latest question decides what is shown, whether it is answered or fails.
 */
import { expect, test } from 'vitest'
import { useFetched } from './useFetched'

/**
 * A timer runs after all promise callbacks that are already waiting.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve))

test('an answer that comes after that to a later question is dropped, a failure too', async () => {
  const asked: { resolve: (data: string) => void; reject: (error: Error) => void }[] = []
  const fetched = useFetched(
    () => new Promise<string>((resolve, reject) => asked.push({ resolve, reject })),
  )
  // `useFetched` has asked once by itself, so these two are `asked[1]` and `asked[2]`.
  void fetched.load()
  void fetched.load()
  asked[1]!.resolve('new')
  asked[2]!.reject(new Error())
  await settle()
  expect(fetched).toMatchObject({ data: undefined, failed: true })
  void fetched.load()
  expect(fetched.failed).toBe(false)
  asked[3]!.resolve('newest')
  await settle()
  // The very first question fails last of all and changes nothing.
  asked[0]!.reject(new Error())
  await settle()
  expect(fetched).toMatchObject({ data: 'newest', failed: false })
})
