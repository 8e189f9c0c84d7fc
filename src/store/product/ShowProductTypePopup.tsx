/*
 * Shows the product types as explained choices and closes with the one that is tapped. Everything
 * drawn comes from one table, whose first entry in each row serves three ends: as the key, as the
 * title to translate and as the result.
 */
import { Stack } from '@mui/material';
import icVariants from '../../../assets/images/ic_variants.svg';
import simpleType from '../../../assets/images/simple_type.svg';
import { useBaseState } from '../../base/useBaseState.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { AppDialog } from '../../widget/AppDialog.tsx';
import { ExplainedChoice } from '../../widget/cards.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import type { ProductType } from './Product.ts';

/** Each type with its icon, when to choose it, and examples. */
const types = [
  ['simple', simpleType, 'product_hint_simple_type', 'product_text_simple_types'],
  ['variable', icVariants, 'product_hint_variable_types', 'product_text_variable_types'],
  ['digital', icVariants, 'product_hint_digital_type', 'product_text_digital_types'],
] as const;

/** Asks what kind of product is to be made: that can't be changed later. */
export function ShowProductTypePopup({ close }: { close: Close<ProductType> }) {
  // Closing the dialog itself gives no type, and callers must take that as giving up. A tap on the
  // second choice closes with 'variable', for instance, and the caller goes on with that.
  const { translate } = useBaseState();
  return (
    <AppDialog title={translate('select_product_type')} close={() => close()}>
      <Stack spacing={2}>
        {types.map(([type, icon, hint, example]) => (
          <ExplainedChoice
            key={type}
            icon={<IconWidget src={icon} size={30} />}
            title={translate(type)}
            facts={{ recommended_when: translate(hint), example: translate(example) }}
            onTap={() => close(type)}
          />
        ))}
      </Stack>
    </AppDialog>
  );
}
