/*
 * Draws one row of the stock list, along with smaller parts that show the coming stock, the save
 * button and a variant's options. The typed number lives in the bloc's `typed` stream, which is
 * handed to the number input and read by AfterStock and SaveStockButton, so the row itself doesn't
 * subscribe to it. Saving goes through the permission check to the bloc, whose progress comes back
 * through useStockState as a loading flag or an error under the controls.
 */
import type { CSSProperties, ReactNode } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { useUiState } from '../../base/useUiState.ts';
import type { Media } from '../../common/Media.ts';
import { useStream } from '../../toolkit/streams.ts';
import { CustomButton } from '../../widget/buttons.tsx';
import { CustomTitleDescWidget } from '../../widget/cards.tsx';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { RefusalText } from '../../widget/fields.tsx';
import { lines } from '../../widget/lines.ts';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import { OptionColor } from '../attributes/OptionColor.tsx';
import type { Variants } from '../product/Product.ts';
import { CustomNumberInputWithIncrementDecrement } from './CustomNumberInputWithIncrementDecrement.tsx';
import type { Counted, StockBloc } from './StockBloc.ts';

/** The least that can be added to a stock. */
const LEAST = -10_000;

/**
 * StockBloc needs only an id and a stock; the row also shows the sku, with N/A for an empty one.
 */
type Product = Counted & { readonly sku: string };

/**
 * The type parameter hides the imported type Counted: here and in StockRow, Counted is the
 * caller's own product type, which has at least a sku. It ties `bloc` to the same type as
 * `product`.
 */
type Props<Counted extends Product> = {
  product: Counted;
  /**
   * Has to be the bloc kept for this very product. Saving passes the product to it, but the typed
   * number and any change whose answer was lost stay in the bloc, and would otherwise be applied
   * to another product.
   */
  bloc: StockBloc<Counted>;
  name?: string;
  picture?: Media | null;
  /**
   * An empty list, as for a product without options, leaves the line of options out.
   */
  attributes: Variants['attributes'];
  /** Whether the row is being put into order; its number can't be changed then. */
  isSorting?: boolean;
};

/** A product or variant whose stock is changed in place. It is plain HTML, since rows are made while a list is scrolled. */
export function StockRow<Counted extends Product>(props: Props<Counted>) {
  const { product, bloc, name, picture, attributes, isSorting = false } = props;
  const translate = useTranslate();
  const ifAllowed = useRolePermission();
  // While isSaving is true the controls below are inert, so the number can't be edited here during
  // a booking. That matters because StockBloc puts the number back to 0 only if it still equals
  // the amount booked.
  const { isSaving, error } = useStockState(bloc);
  // The row's product may be out of date by now; the bloc reads the current stock before it books,
  // so the row needn't be refreshed first.
  const save = ifAllowed('upsert', () => bloc.save(product), 'INVENTORY');
  return (
    <div style={rowStyle}>
      <div style={{ display: 'flex', gap: 12 }}>
        <CustomImage media={picture} width={85} size="size100x100" />
        <div style={{ flex: 1, minWidth: 0 }}>
          {name && <div style={{ ...lines(2), marginBottom: 8, fontSize: 14, fontWeight: 500 }}>{name}</div>}
          <div style={{ display: 'flex', alignItems: 'end', gap: 8 }}>
            <CustomTitleDescWidget title={translate('sku')} description={product.sku || 'N/A'} />
            <CustomTitleDescWidget
              title={translate('stock')}
              description={product.stock === null || product.stock < 0 ? 'N/A' : String(product.stock)}
            />
            <AfterStock bloc={bloc} stock={product.stock} />
          </div>
        </div>
      </div>
      {attributes.length > 0 && <VariantOptions attributes={attributes} />}
      <div inert={isSaving || isSorting} style={{ ...controlsStyle, opacity: isSorting ? 0.5 : 1 }}>
        <div style={{ flex: '0 1 200px', minWidth: 0 }}>
          <CustomNumberInputWithIncrementDecrement
            controller={bloc.typed}
            min={LEAST}
            label={[translate('stock'), name].join(' ')}
          />
        </div>
        <div style={{ minWidth: 90 }}>
          <SaveStockButton bloc={bloc} isSaving={isSaving} onPressed={save} />
        </div>
      </div>
      <RefusalText error={error} />
    </div>
  );
}

const controlsStyle: CSSProperties = { display: 'flex', gap: 8, justifyContent: 'space-between' };
const rowStyle: CSSProperties = {
  display: 'flex',
  flexDirection: 'column',
  gap: 12,
  padding: '12px 16px',
  borderBottom: '1px solid var(--grey-100)',
};

/** How far the last change of a stock has come. */
export function useStockState(bloc: StockBloc<any>) {
  const translate = useTranslate();
  useUiState(bloc.saving.states, undefined, () => {}); // an error stands in the row, but is said when that is left
  // There is no state before the first save, so the row then shows neither progress nor an error.
  // An error state that carries no error of its own gets the generic text.
  const state = useStream(bloc.saving.latest);
  return {
    isSaving: state?.state === 'loading',
    error: state?.state === 'error' ? (state.error ?? translate('common_text_generic_error')) : undefined,
  };
}

/**
 * The bloc is typed with `any` because `save` takes a product: a bloc for a narrower product type
 * wouldn't fit one fixed type. The parts that accept such a bloc read only `typed` and `saving`,
 * and saving reaches the button as `onPressed`.
 */
type SaveProps = { bloc: StockBloc<any>; isSaving: boolean; onPressed: () => void };

/** It stands back until there is something to save. */
export function SaveStockButton({ bloc, isSaving, onPressed }: SaveProps) {
  const translate = useTranslate();
  // Empty text, '0' and a lone '-' count as unchanged, since Number gives 0 or NaN for them; '5'
  // and '-5' count as changed. This sets only the colour: the button can still be pressed, and
  // StockBloc.save decides what to do with the text.
  const isChanged = useStream(bloc.typed, (typed) => !!Number(typed));
  return (
    <CustomButton color={isChanged ? 'primary' : 'secondary'} isLoading={isSaving} onPressed={onPressed}>
      {translate('save')}
    </CustomButton>
  );
}

type AfterProps = { bloc: StockBloc<any>; stock: number | null; title?: TextKey };

/** What the stock will be. Only this is drawn again while the number changes. */
export function AfterStock({ bloc, stock, title = 'after_stock' }: AfterProps) {
  const translate = useTranslate();
  // An unknown stock and a half-typed number both count as 0. With 12 in stock, '-5' gives 7 and a
  // lone '-' gives 12; with a stock of null, '3' gives 3.
  const after = useStream(bloc.typed, (typed) => (stock ?? 0) + (Number(typed) || 0));
  return <CustomTitleDescWidget title={translate(title)} description={String(after)} />;
}

/** The options by which a variant is told from the others. */
export const VariantOptions = ({ attributes }: Pick<Props<Product>, 'attributes'>) => (
  <div style={{ flex: 'none', display: 'flex', gap: 16, overflowX: 'auto' }}>
    {attributes.map(({ attribute, option }) => (
      <div key={attribute.id || attribute.name} style={{ flex: 'none', fontSize: 12, color: 'var(--text-secondary)' }}>
        {attribute.name}
        <OptionText>
          {attribute.uiElement === 'color-palette' ? (
            <>
              <OptionColor value={option.value} size={15} />
              {option.label}
            </>
          ) : (
            option.value
          )}
        </OptionText>
      </div>
    ))}
  </div>
);

const OptionText = ({ children }: { children: ReactNode }) => (
  <div style={{ display: 'flex', alignItems: 'center', gap: 8, fontSize: 14, fontWeight: 600, color: 'var(--text)' }}>
    {children}
  </div>
);
