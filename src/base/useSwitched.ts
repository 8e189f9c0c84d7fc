import { useStream } from '../toolkit/streams.ts';
import type { Identified } from './ListRequest.ts';
import type { Switches } from './SharedSwitches.ts';

/** An item as it is to be drawn. */
export const useSwitched = <Item extends Identified>(switches: Switches<Item>, item: Item): Item => ({
  ...item,
  ...useStream(switches.wanted, (wanted) => wanted.get(item.id)),
});
