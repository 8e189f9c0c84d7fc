import { Subject, type Observable } from 'rxjs';
import type { BaseUiState } from './BaseUiState.ts';

/**
 * For what a single tap changes, such as a switch in a row: `change` shows the item as it will be and saves it at once.
 * Changes of one item are saved one after the other, also when the page is left meanwhile. What is refused is taken back,
 * and nothing else: when nobody knows, the page is loaded again by itself.
 */
export function changes<Item extends { readonly id: string }>(
  save: (item: Item) => Observable<BaseUiState<unknown>>,
  show: (item: Item) => void,
) {
  const states = new Subject<BaseUiState<unknown>>();
  /** What is being saved: as the service has it, and as the user wants it. */
  const running = new Map<string, { saved: Item; wanted: Item }>();

  const run = (item: { saved: Item; wanted: Item }) => {
    const sent = item.wanted;
    save(sent).subscribe((next) => {
      states.next(next);
      if (next.state === 'loading') return;
      if (next.state === 'completed' || next.isUnknown) item.saved = sent;
      const later = differences(sent, item.wanted);
      item.wanted = { ...item.saved, ...later };
      show(item.wanted);
      if (Object.keys(later).length) run(item);
      else running.delete(sent.id);
    });
  };
  const change = (from: Item, to: Item) => {
    show(to);
    const item = running.get(to.id);
    if (item) item.wanted = to;
    else {
      const started = { saved: from, wanted: to };
      running.set(to.id, started);
      run(started);
    }
  };
  return { states, change };
}

const differences = <Item extends object>(from: Item, to: Item) =>
  Object.fromEntries(Object.entries(to).filter(([name, value]) => value !== from[name as keyof Item]));
