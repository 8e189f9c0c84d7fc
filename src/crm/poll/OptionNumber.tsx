/** Stands in front of an option. */
export const OptionNumber = ({ index }: { index: number }) => (
  <span
    style={{
      flex: 'none',
      display: 'flex',
      alignItems: 'center',
      justifyContent: 'center',
      width: 24,
      height: 24,
      borderRadius: '50%',
      background: '#E5E7EB',
      color: '#4B5563',
      fontSize: 12,
    }}
  >
    {index + 1}
  </span>
);
