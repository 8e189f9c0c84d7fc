/** One may be set back, the other stands still while the phone sleeps. */
export const readClocks = () => [Date.now(), performance.now()] as const;

/** How many milliseconds have passed between two looks at the clocks. */
export const timeBetween = (first: ReturnType<typeof readClocks>, second = readClocks()) =>
  Math.max(second[0] - first[0], second[1] - first[1]);
