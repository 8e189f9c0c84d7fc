/*
 * Loads each module under src whose name ends in Bloc or Repo, so one that throws on import fails.
 */
import { expect, test } from 'vitest';

test('blocs and repositories need no page', async () => {
  const files = Object.values(import.meta.glob('../src/**/*{Bloc,Repo}.ts'));
  // An empty match would resolve as well, so the count guards the pattern.
  expect(files.length).toBeGreaterThan(80);
  await expect(Promise.all(files.map((load) => load()))).resolves.toBeTruthy();
});
