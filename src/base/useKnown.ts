import { useState } from 'react';
import { useListen } from '../toolkit/streams.ts';
import { News, type Kind } from './News.ts';
import { useShared } from './useLogin.ts';

/** An item that was given, with what has become known of it since. */
export function useKnown<Item extends { readonly id: string }>(kind: Kind, given: Item): Item {
  const [known, setKnown] = useState({ given, item: given });
  const itemOf = (latest: typeof known) => (latest.given === given ? latest.item : given);
  const news = useShared(News);
  useListen(news.updates, ({ kind: updated, ids, now }) => {
    if (updated !== kind || !ids.includes(given.id)) return;
    setKnown((latest) => ({ given, item: news.patched(itemOf(latest), now) }));
  });
  return itemOf(known);
}
