import { beforeEach, expect, onTestFinished, vi } from 'vitest';

// An error in the console fails the test, unless that expects it (`expectErrors`).
beforeEach(() => {
  const log = vi.spyOn(console, 'error');
  onTestFinished(() => {
    const { calls } = log.mock;
    log.mockRestore();
    expect(calls.map(String), 'errors in the console').toEqual([]);
  });
});
