import { beforeEach, expect, onTestFinished } from 'vitest';

// An error in the console fails the test, unless that expects it (`expectErrors`).
beforeEach(() => {
  const { error } = console;
  const errors: string[] = [];
  console.error = (...told: unknown[]) => {
    errors.push(String(told));
    error(...told);
  };
  onTestFinished(() => {
    console.error = error;
    expect(errors, 'errors in the console').toEqual([]);
  });
});
