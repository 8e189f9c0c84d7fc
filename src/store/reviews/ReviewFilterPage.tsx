/*
 * Builds the sheet that narrows a review list by rating, product and customer. `FilterSheet` owns
 * the form and passes it to the child function; each field binds itself to one key of that form,
 * so the fields share state through the form alone. The product and customer pickers open another
 * page, wait for its result and write an id together with a name. They are left out when the list
 * is already tied to one product or customer.
 */
import Star from '@mui/icons-material/Star';
import { Box, ButtonBase } from '@mui/material';
import { useId } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import type { FormBloc } from '../../base/FormBloc.ts';
import { isInForce } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useField } from '../../base/useField.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { EmptyField } from '../../business/LookupField.tsx';
import { getUserName } from '../../common/CSContact.ts';
import { FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { ChoiceBox } from '../../widget/fields.tsx';
import { FilterSheet, type FilterProps } from '../../widget/FilterBottomSheet.tsx';
import { CustomersPage } from '../customer/CustomersPage.tsx';
import type { StoreData } from '../Store.ts';
import type { AppliedReviewFilter } from './Review.ts';

/**
 * `storeData` is split off from the sheet's own props, as only the two pickers need it.
 */
type Props = FilterProps<AppliedReviewFilter> & { storeData: StoreData };

/** Narrows a list of reviews. Those of one product or customer stay with that one. */
export const ReviewFilterPage = ({ storeData, ...sheet }: Props) => (
  <FilterSheet {...sheet}>
    {(form) => (
      <>
        <RatingField form={form} />
        {!isInForce(sheet.noFilter) && (
          <>
            <ProductField form={form} storeData={storeData} />
            <CustomerField form={form} storeData={storeData} />
          </>
        )}
      </>
    )}
  </FilterSheet>
);

type FieldProps = { form: FormBloc<AppliedReviewFilter> };

function RatingField({ form }: FieldProps) {
  const translate = useTranslate();
  // The form holds a single number, so choosing 4 after 5 replaces the 5. Exactly the button that
  // equals the value is shown as pressed; before a choice none is.
  const { value, onChanged } = useField(form, 'rating');
  // Ties the group to its visible label, so that a screen reader announces what the bare numbers 5
  // to 1 are about.
  const labelId = useId();
  return (
    <div role="group" aria-labelledby={labelId}>
      <FieldLabel id={labelId}>{translate('rating')}</FieldLabel>
      <Box sx={{ display: 'flex', gap: 1 }}>
        {[5, 4, 3, 2, 1].map((rating) => (
          <ReviewRatingToggleButton
            key={rating}
            label={String(rating)}
            isSelected={value === rating}
            onTap={() => onChanged(rating)}
          />
        ))}
      </Box>
    </div>
  );
}

type ButtonProps = { label: string; isSelected: boolean; onTap: () => void };

/**
 * Draws one number with a star. It keeps no state: the field above decides what is selected, and
 * `aria-pressed` tells assistive technology what the colours tell the eye.
 */
const ReviewRatingToggleButton = ({ label, isSelected, onTap }: ButtonProps) => (
  <ButtonBase
    aria-pressed={isSelected}
    onClick={onTap}
    sx={{
      flex: 1,
      height: 40,
      gap: '4px',
      borderRadius: 1,
      border: `1px solid ${isSelected ? 'var(--warning)' : 'var(--grey-300)'}`,
      bgcolor: isSelected ? 'warning.main' : undefined,
      color: isSelected ? 'white' : 'text.secondary',
    }}
  >
    {label}
    <Star sx={{ fontSize: 18, color: isSelected ? 'white' : 'grey.300' }} />
  </ButtonBase>
);

/**
 * What a field needs when its value is chosen on another page, which must know the store.
 */
type PickerProps = FieldProps & { storeData: StoreData };

function ProductField({ form, storeData }: PickerProps) {
  const { navigateNamed } = useBaseState();
  // Bound to the name, because that is what the field displays. The id has no field of its own and
  // is set through the form.
  const { value, onChanged } = useField(form, 'productName');
  const choose = async () => {
    const product = await navigateNamed('/selectProduct', { storeData });
    // Leaving the page without a choice keeps the earlier product.
    if (!product) return;
    // The id narrows the list and the name is only for display, so both have to change together.
    // Setting just one would show one product while the list is narrowed to another.
    form.set('productId', product.id);
    onChanged(product.name);
  };
  return <PickedField label="product_name" value={value} hint="select_products" onTap={() => void choose()} />;
}

function CustomerField({ form, storeData }: PickerProps) {
  const { navigate } = useBaseState();
  const { value, onChanged } = useField(form, 'contactName');
  // Works like the product picker, but opens the customers page as a component instead of by route
  // name.
  const choose = async () => {
    const customer = await navigate(CustomersPage, { storeData });
    if (!customer) return;
    form.set('contactId', customer.id);
    // Customers may lack a plain name, so the text comes from `getUserName` and not from a field
    // of the customer.
    onChanged(getUserName(customer));
  };
  return <PickedField label="customer_name" value={value} hint="select_customer" onTap={() => void choose()} />;
}

/**
 * `value` is the name chosen so far; undefined or an empty text brings up the hint instead.
 */
type PickedProps = { label: TextKey; value: string | undefined; hint: TextKey; onTap: () => void };

/** Shows what was chosen on another page. */
function PickedField({ label, value, hint, onTap }: PickedProps) {
  const translate = useTranslate();
  const labelId = useId();
  return (
    <div>
      <FieldLabel id={labelId}>{translate(label)}</FieldLabel>
      <ChoiceBox labelledBy={labelId} onTap={onTap}>
        {value || <EmptyField hint={hint} />}
      </ChoiceBox>
    </div>
  );
}
