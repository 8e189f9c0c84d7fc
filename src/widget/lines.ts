import type { CSSProperties } from 'react';

/** Cuts a text off after so many lines. */
export const lines = (count: number): CSSProperties => ({
  display: '-webkit-box',
  WebkitBoxOrient: 'vertical',
  WebkitLineClamp: count,
  overflow: 'hidden',
});
