/** The page of a test stays open. */
export const usePageWork = () => ({
  isLeft: () => false,
  outlive: (work: Promise<unknown>) => work,
})
