/** Stands in front of an option. */
export const OptionNumber = ({ index }: { index: number }) => (
  <span
    style={{
      flex: 'none',
      width: 24,
      lineHeight: '24px',
      borderRadius: 12,
      background: '#E5E7EB',
      color: '#6B7280',
      fontSize: 12,
      textAlign: 'center',
    }}
  >
    {index + 1}
  </span>
);
