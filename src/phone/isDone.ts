/** Whether a call of native code did its job. One that doesn't exist, or fails, did not. */
export const isDone = (call: Promise<unknown>) =>
  call.then(
    () => true,
    () => false,
  );
