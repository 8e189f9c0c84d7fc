/**
 * Cards side by side, pulled over the whole width of a page whose sides are 16 pixels wide. Where nothing in them takes the
 * focus, their box needs a `tabIndex`, so that keys can scroll it, too.
 */
export const carouselStyle = {
  display: 'flex',
  mx: -2,
  px: 2,
  overflowX: 'auto',
  scrollSnapType: 'x mandatory',
  scrollPaddingInline: 16,
  '&::-webkit-scrollbar-track': { mx: 2 },
  '@media (pointer: coarse)': { scrollbarWidth: 'none' },
  '&:focus-visible': { outline: '2px solid var(--primary)', outlineOffset: '-2px' },
} as const;
