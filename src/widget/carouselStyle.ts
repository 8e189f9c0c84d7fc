/** Cards side by side, pulled over the whole width of a page whose sides are 16 pixels wide. */
export const carouselStyle = {
  display: 'flex',
  mx: -2,
  px: 2,
  overflowX: 'auto',
  scrollbarWidth: 'none',
  scrollSnapType: 'x mandatory',
  scrollPaddingInline: 16,
} as const;
