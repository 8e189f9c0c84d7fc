/*
 * Builds the form by which a list of orders is narrowed. FilterSheet gets the props unchanged and
 * lends its form to the chips inside, and each ChipsField ties one key of that form to a list of
 * items. Duration comes first, in a row, then payment status and order status in three columns.
 * The keys are the ones that OrdersBloc reads from the applied filter.
 */
import { useLogin } from '../../base/useLogin.ts';
import { useLanguage } from '../../base/useTranslate.ts';
import { getDateToDisplay } from '../../common/FilterHelper.ts';
import { ChipsField } from '../../widget/ChipsField.tsx';
import { FilterSheet, type FilterProps } from '../../widget/FilterBottomSheet.tsx';
import { CustomToggleButton } from '../../widget/toggles.tsx';
import { orderDurations, type AppliedFilter } from './Order.ts';
import { orderStatuses, paymentStatuses } from './OrderStatus.ts';

/** Narrows a list of orders to a period and to how far they have come. */
export function OrderFilterPage(props: FilterProps<AppliedFilter>) {
  const language = useLanguage();
  // Read once per render, so the dates under all durations are worked out from the same moment.
  const now = useLogin().app.config.now();
  // Payment stands above order status. With `as const` each name stays a literal instead of
  // widening to string, so it can still serve as a key of the form.
  const statuses = [
    ['paymentStatus', 'payment_status', paymentStatuses],
    ['orderStatus', 'order_status', orderStatuses],
  ] as const;
  return (
    <FilterSheet {...props}>
      {(form) => (
        <>
          <ChipsField form={form} name="duration" items={orderDurations} isRow isClearable>
            {(duration, chip) => (
              <CustomToggleButton
                {...chip}
                title={duration.name}
                subtitle={getDateToDisplay(duration.id, now, language)}
                selectedColor="var(--primary)"
              />
            )}
          </ChipsField>
          {statuses.map(([name, label, items]) => (
            <ChipsField key={name} form={form} name={name} label={label} items={items} columns={3} isClearable>
              {({ emoji, name: title, color }, chip) => (
                <CustomToggleButton {...chip} title={`${emoji} ${title}`} selectedColor={color} />
              )}
            </ChipsField>
          ))}
        </>
      )}
    </FilterSheet>
  );
}
