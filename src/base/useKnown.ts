import { useState } from 'react';
import { useListen } from '../toolkit/streams.ts';
import { useShared } from './AppModule.ts';
import { News, type Kind } from './News.ts';

/** An item that was given, with what has become known of it since. */
export function useKnown<Item extends { readonly id: string }>(kind: Kind, given: Item): Item {
  const [item, setItem] = useState(given);
  const news = useShared(News);
  useListen(news.known, (fact) => {
    if (fact.kind === kind && fact.ids.includes(item.id)) setItem(news.renewed(item, fact.now));
  });
  return item;
}
