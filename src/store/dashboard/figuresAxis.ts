/** The axis at the left of a chart. Its figures are short, and have room in large type, too. */
export const figuresAxis = (language: string) => ({
  width: 50,
  tickMinStep: 1,
  valueFormatter: (amount: number) => amount.toLocaleString(language, { notation: 'compact' }),
});
