/**
 * Draws a rating as one SVG of five stars. Stars whose place is below the rating are coloured: 3
 * colours places 0, 1 and 2, and null colours none.
 */
const YELLOW = 'var(--warning)';
const GREY = 'var(--grey-300)';
/**
 * Drawn in a box of 24 by 24 units, which is why each star is shifted by 24 and the last one
 * starts at 96 of 120.
 */
const STAR = 'm12 17.3 6.2 3.7-1.6-7L22 9.2l-7.2-.6L12 2 9.2 8.6 2 9.2 7.5 14l-1.7 7z';

/** How many of five stars somebody gave. */
export const StarRating = ({ rating, size = 20 }: { rating: number | null; size?: number }) => (
  <svg viewBox="0 0 120 24" height={size} role="img" aria-label={`${rating ?? 0}/5`}>
    {[0, 1, 2, 3, 4].map((place) => (
      <path key={place} d={STAR} transform={`translate(${place * 24})`} fill={place < (rating ?? 0) ? YELLOW : GREY} />
    ))}
  </svg>
);
