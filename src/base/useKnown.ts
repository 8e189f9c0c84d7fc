import { useState } from 'react';
import { useListen } from '../toolkit/streams.ts';
import { News, type Kind } from './News.ts';
import { useShared } from './useLogin.ts';

/** An item that was given, with what has become known of it since. */
export function useKnown<Item extends { readonly id: string }>(kind: Kind, given: Item): Item {
  const [known, setKnown] = useState({ given, item: given });
  const item = known.given === given ? known.item : given;
  const news = useShared(News);
  useListen(news.updates, (fact) => {
    if (fact.kind === kind && fact.ids.includes(item.id)) setKnown({ given, item: news.patched(item, fact.now) });
  });
  return item;
}
