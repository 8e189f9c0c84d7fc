/*
 * Shows the stock of a product that has no variants and lets the user correct it by an amount.
 * ProductSimpleStockBloc loads the count and merges in inventory news, while a StockBloc, taken
 * from StockBlocs for the loaded product, holds the typed text and saves it. StockPanel joins the
 * two: typing and the step buttons write to the same `typed` stream, and saving starts only if
 * that text holds a digit.
 */
import { Box, Stack } from '@mui/material';
import { useState } from 'react';
import type { LoginModule } from '../../../base/AppModule.ts';
import { BaseBloc } from '../../../base/BaseBloc.ts';
import type { Loaded } from '../../../base/Loaded.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { isNoNumber } from '../../../toolkit/numbers.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { CustomTitleDescWidget } from '../../../widget/cards.tsx';
import { FieldLabel } from '../../../widget/CustomFormTextField.tsx';
import { CustomTextFieldAdjustStock, RefusalText } from '../../../widget/fields.tsx';
import { UiStateWidget } from '../../../widget/UiStateWidget.tsx';
import { useRolePermission } from '../../../widget/useRolePermission.ts';
import { StockBloc, StockBlocs } from '../../inventory/StockBloc.ts';
import { AfterStock, SaveStockButton, useStockState } from '../../inventory/StockRow.tsx';
import { storeVariables } from '../../Store.ts';
import type { ProductTabProps } from './ProductTabProps.ts';
import { ProductRepo } from '../ProductRepo.ts';

/**
 * The part of a product that the stock panel needs. `stock` may be null, which the panel shows as
 * "N/A".
 */
type Counted = { readonly id: string; readonly stock: number | null; readonly sku: string };

class ProductSimpleStockBloc extends BaseBloc {
  readonly product: Loaded<Counted>;

  constructor(login: LoginModule, { product: { id }, storeData }: ProductTabProps) {
    super(login);
    const { getSimpleProductStock } = login.get(ProductRepo);
    this.product = this.keepsFresh(() => getSimpleProductStock({ ...storeVariables(storeData), id }));
    // News about other products is ignored. For this one the new fields are laid over the old: {
    // stock: 4, sku: 'A' } with news of { stock: 7 } becomes { stock: 7, sku: 'A' }, without
    // another request.
    this.hears('INVENTORY', ({ ids, now }) => ids.includes(id) && this.product.change((old) => ({ ...old, ...now })));
  }
}

/** The stock of a product without variants. */
export function ProductSimpleStockWidget(props: ProductTabProps) {
  const bloc = useBloc((login) => new ProductSimpleStockBloc(login, props));
  // The typed text lives in these blocs, apart from the loaded product, so new stock figures do
  // not have to touch what the user is typing.
  const stocks = useBloc(
    (login) => new StockBlocs<Counted>(login, () => new StockBloc(login, props.storeData, false, { typed: '' })),
  );
  return (
    <UiStateWidget loaded={bloc.product}>
      {(product) => <StockPanel product={product} bloc={stocks.of(product)} />}
    </UiStateWidget>
  );
}

function StockPanel({ product, bloc }: { product: Counted; bloc: StockBloc<Counted> }) {
  const { translate } = useBaseState();
  const ifAllowed = useRolePermission();
  const typed = useStream(bloc.typed);
  const { isSaving, error } = useStockState(bloc);
  // Keeps the panel from complaining about an empty field before the user has done anything. The
  // first edit or the first press of the save button sets it, and it stays set.
  const [isJudged, setJudged] = useState(false);
  // Looks for a single digit, so an empty field and a lone minus sign both count as missing.
  const isMissing = isJudged && !/\d/.test(typed);
  // This message goes before the one for a missing amount, because `??` falls back only when it is
  // undefined.
  const noNumber = isNoNumber(typed) ? translate('please_provide_valid_number') : undefined;
  const change = (text: string) => {
    setJudged(true);
    bloc.typed.next(text);
  };
  // Text that is no number counts as 0, since `Number` gives NaN for it. So "abc" steps up to "1",
  // "4" steps down to "3", and an empty field steps down to "-1", which is allowed because a
  // negative amount lowers the stock.
  const step = (by: number) => change(String((Number(typed) || 0) + by));
  const save = ifAllowed('upsert', () => bloc.save(product), 'INVENTORY');
  return (
    <Stack spacing={2} sx={{ flex: 1, p: 2, overflowY: 'auto' }}>
      <Box sx={{ display: 'flex' }}>
        <CustomTitleDescWidget title={translate('sku')} description={product.sku || 'N/A'} />
        <CustomTitleDescWidget
          title={translate('current_stock')}
          description={product.stock && product.stock > 0 ? product.stock : 'N/A'}
        />
      </Box>
      <Box inert={isSaving}>
        <FieldLabel>{translate('adjust_stock')}</FieldLabel>
        <CustomTextFieldAdjustStock
          label={translate('adjust_stock')}
          value={typed}
          onChanged={change}
          onIncrease={() => step(1)}
          onDecrease={() => step(-1)}
          errorText={noNumber ?? (isMissing ? translate('product_validation_adjust_stock') : undefined)}
          note={translate('stock_text_use_negative_value')}
        />
        <RefusalText error={error} />
      </Box>
      <Box sx={{ display: 'flex' }}>
        <AfterStock bloc={bloc} stock={product.stock} title="stock_after_adjustment" />
      </Box>
      <SaveStockButton
        bloc={bloc}
        isSaving={isSaving}
        onPressed={() => {
          // Set before the check, so that pressing the button with no amount shows the message
          // instead of doing nothing visible.
          setJudged(true);
          if (/\d/.test(typed)) save();
        }}
      />
    </Stack>
  );
}
