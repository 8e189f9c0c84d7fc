/** A picture of one colour, drawn in the colour of the text around it. */
export const IconWidget = ({ src, size = 24 }: { src: string; size?: number }) => (
  <span
    aria-hidden
    style={{
      flex: 'none',
      display: 'inline-block',
      width: size,
      height: size,
      background: 'currentcolor',
      WebkitMask: `url("${src}") no-repeat center / contain`,
    }}
  />
);
