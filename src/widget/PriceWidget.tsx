import type { CSSProperties } from 'react';

type Props = {
  price: number | null;
  currencySymbol?: string;
  textStyle?: CSSProperties;
  decimalTextStyle?: CSSProperties;
};

/** An amount of money with small decimals. */
export function PriceWidget({ price, currencySymbol, textStyle, decimalTextStyle }: Props) {
  const [whole, decimals] = (price ?? 0).toFixed(2).split('.');
  return (
    <span style={{ ...mainStyle, ...textStyle }}>
      {currencySymbol}
      {whole}
      <span style={{ ...decimalStyle, ...decimalTextStyle }}>.{decimals}</span>
    </span>
  );
}

const mainStyle = { display: 'inline-flex', alignItems: 'flex-end', fontSize: 22, fontWeight: 700, color: 'black' };
const decimalStyle = { fontSize: 12, fontWeight: 400 };
