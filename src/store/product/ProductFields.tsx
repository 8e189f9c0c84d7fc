/*
 * Draws the fields for editing a product, all bound to one form bloc that is handed in; nothing is
 * loaded or saved here. The type is shown as plain text and decides which fields follow.
 * Categories are the exception among the fields: tapping the box opens a sheet that gets the same
 * bloc and writes to it directly, so the box has no result to wait for and simply redraws from the
 * form.
 */
import { useId } from 'react';
import { useBaseState } from '../../base/useBaseState.ts';
import { useField } from '../../base/useField.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { looksWrong, UrlField } from '../../business/links/UrlField.tsx';
import { firstCapital } from '../../toolkit/formats.ts';
import { CommonStatusWidget, StatusField } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { ChoiceBox, ErrorText } from '../../widget/fields.tsx';
import { HelpButton } from '../../widget/HelpButton.tsx';
import { CustomChipWidget } from '../../widget/toggles.tsx';
import type { StoreData } from '../Store.ts';
import type { AddProductBloc } from './AddProductBloc.ts';
import { CategoryBottomSheet } from './CategoryBottomSheet.tsx';
import { PriceFields, SkuField } from './DetailFields.tsx';

type Props = { bloc: AddProductBloc; storeData: StoreData };

/** The form of a product. What it asks depends on the product's type, which stays as it is. */
export function ProductFields({ bloc, storeData }: Props) {
  const translate = useTranslate();
  // A simple product is asked for everything. A digital one goes without quantity option,
  // measurement and sku but keeps the inventory switch, and a variable one goes without that
  // switch as well. A hidden field still keeps its value in the form.
  const isSimple = bloc.type === 'simple';
  return (
    <>
      <div>
        <FieldLabel>{translate('product_type')}</FieldLabel>
        <b>{firstCapital(bloc.type)}</b>
      </div>
      <CustomFormTextField form={bloc} name="name" label="name" />
      <CategoriesField bloc={bloc} storeData={storeData} />
      <PriceFields form={bloc} store={storeData.store} />
      {isSimple && (
        <>
          <CommonStatusWidget
            form={bloc}
            name="allowQty"
            label="product_title_quantity_option"
            note="product_text_quantity_option"
          />
          <CustomFormTextField
            form={bloc}
            name="measurementWithUnit"
            label="measurement"
            isOptional
            beside={<HelpButton title="measurement" text="product_hint_measurement" />}
          />
        </>
      )}
      <CustomFormTextField form={bloc} name="desc" label="description" isOptional lines={5} />
      {isSimple && <SkuField form={bloc} />}
      <UrlField
        form={bloc}
        name="moreUrl"
        label="link_for_more_details"
        isOptional
        doubt={looksWrong('product_validation_more_url')}
        beside={<HelpButton title="link_for_more_details" text="product_hint_url" />}
      />
      <CommonStatusWidget form={bloc} name="isOutOfStock" label="out_of_stock" note="product_hint_out_of_stock" />
      {bloc.type !== 'variable' && (
        <CommonStatusWidget
          form={bloc}
          name="manageInventory"
          label="manage_inventory"
          note="product_hint_manage_inventory"
        />
      )}
      <StatusField form={bloc} name="status" />
    </>
  );
}

/** So many of the chosen categories stand in the field. */
const SHOWN = 5;

/**
 * Shows the chosen categories in short. With seven chosen, the first five stand as chips, followed
 * by one that says "view all"; with exactly five there is no such extra chip. That chip has no
 * handler of its own, as a tap anywhere in the box opens the sheet.
 */
function CategoriesField({ bloc, storeData }: Props) {
  const { translate, showBottomSheet } = useBaseState();
  // The same field the sheet sets, so the chips change behind it with each tick.
  const { value, error } = useField(bloc, 'categories');
  // Ties the label to the box for screen readers, and stays unique if the form is on the page
  // twice.
  const id = useId();
  return (
    <div>
      <FieldLabel id={id}>{translate('category')}</FieldLabel>
      <ChoiceBox labelledBy={id} onTap={() => void showBottomSheet(CategoryBottomSheet, { bloc, storeData })}>
        <span style={{ display: 'flex', flexWrap: 'wrap', gap: 4, padding: '6px 0' }}>
          {value.slice(0, SHOWN).map((category) => (
            <CustomChipWidget key={category.id} label={category.name} />
          ))}
          {value.length > SHOWN && <CustomChipWidget label={translate('view_all')} />}
        </span>
      </ChoiceBox>
      <ErrorText error={error} />
    </div>
  );
}
