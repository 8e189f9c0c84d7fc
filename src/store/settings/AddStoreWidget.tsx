/*
 * Edits the one store of a business, or makes it if there is none. Loading fetches the store and
 * the currencies on offer together, and the form values depend on both. Saving looks the store up
 * again if none was known, then sends its id along, or none for a new store. The status steers the
 * rest: an inactive store has looser checks and fewer fields.
 */
import { catchError, forkJoin, map, of, switchMap } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import type { Business } from '../../business/Business.ts';
import { BusinessRepo } from '../../business/BusinessRepo.ts';
import { CurrencyField, FirstCurrencyField } from '../../business/LookupField.tsx';
import type { Currency } from '../../business/places.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useStream } from '../../toolkit/streams.ts';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import type { Store } from '../Store.ts';
import { StoreRepo } from '../StoreRepo.ts';

/** The currencies that a store can have now. When they can't be loaded, the service decides. */
type Offered = readonly Currency[] | null;

/**
 * Compares by abbreviation, since the store's currency and the offered one are different objects.
 * If a store has USD and only EUR is offered, the result is null and the user has to choose again.
 * With null for `offered` any currency passes, whereas an empty list lets none through.
 */
const ifOffered = (currency: Currency, offered: Offered) =>
  !offered || offered.some(({ abbreviation }) => abbreviation === currency.abbreviation) ? currency : null;

/**
 * Serves both cases: without a store it gives an active one with empty fields. Only a due time
 * above 0 is shown, so 15 becomes "15", while 0 and a missing value leave the field empty.
 */
const storeValues = (offered: Offered, store?: Store) => ({
  status: store?.status || 'active',
  name: store?.name ?? '',
  currency: store?.currency.abbreviation ? ifOffered(store.currency, offered) : null,
  invoiceDueAfter: Number(store?.invoiceDueAfter) > 0 ? String(store!.invoiceDueAfter) : '',
  invoiceNotes: store?.invoiceNotes ?? '',
});
type Values = ReturnType<typeof storeValues>;

type Given = {
  business: Business;
  /** Whether the business may have no store yet. */
  isNew?: boolean;
};

class AddStoreBloc extends EditorBloc<Store, Values> {
  constructor(login: LoginModule, { business: { id: campaignId }, isNew }: Given) {
    const stores = login.get(StoreRepo);
    // Takes the first store of the answer. An empty list gives undefined, which stands for "no
    // store yet".
    const getStore = () =>
      stores.getStores({ campaignId }).pipe(
        map(([store]) => {
          // Thrown inside `map`, this becomes an error of the stream. So the settings fail to load
          // instead of offering an empty form that would make a store.
          if (!store && !isNew) throw new TypeError('Expected a store');
          return store;
        }),
      );
    const { getCurrency } = login.get(BusinessRepo);
    // Written by `load` and read by `values`. It is a local variable because both functions are
    // made before `super` returns, when `this` can't be used yet.
    let offered: Offered = null;
    // `forkJoin` waits for both answers. A failed currency lookup is turned into null, so it
    // doesn't stop the store from loading; a failed store lookup does.
    const load = () =>
      forkJoin([getStore(), getCurrency({ search: '' }).pipe(catchError(() => of(null)))]).pipe(
        map(([store, currencies]) => {
          // Has to be set before the store is passed on, as the form values made from that store
          // consult it.
          offered = currencies;
          return store;
        }),
      );
    super(login, {
      load,
      values: (store) => storeValues(offered, store),
      checks: {
        // Two characters are needed after trimming, and only while the store is active: " A "
        // fails, "AB" passes.
        name: (name, { status }) =>
          status === 'active' && name.trim().length < 2 ? 'please_provide_valid_name' : undefined,
        // An inactive store may go without a choice if it already has a currency, because saving
        // then falls back to that one. `this` is reached only with no currency and an inactive
        // status, so the values of a new form never touch it.
        currency: (currency, { status }) =>
          currency || (status !== 'active' && this.item?.currency.abbreviation)
            ? undefined
            : 'payment_validation_merchant_currency_code',
      },
      // An earlier attempt may have made the store, though its answer was lost. A second one would be seen nowhere.
      save: ({ currency, ...values }: Values, known?: Store) =>
        (known ? of(known) : getStore()).pipe(
          switchMap((store) => {
            // `currency` is null here only if the check above found one on the loaded store, which
            // is what the `!` relies on.
            const { abbreviation } = currency ?? store!.currency;
            return stores.addStore({ ...values, campaignId, id: store?.id, currency: abbreviation });
          }),
        ),
      kind: 'STORE_SETTINGS',
      event: 'STORE_SETTINGS_UPDATED',
      properties: ({ status, name, currency, invoiceDueAfter, invoiceNotes }) => ({
        'Store Status': status,
        'Store Name': name,
        'Store Currency': currency.currency,
        'Store Invoice Due After': invoiceDueAfter ?? 0,
        'Store Invoice Notes': invoiceNotes,
      }),
    });
  }
}

type Props = Given & { close: Close<Store> };

/** The store of a business. Without one, it is made here. */
export function AddStoreWidget({ close, ...given }: Props) {
  useBaseState({ name: 'add-store-widget', className: 'AddStoreWidget' });
  // The bloc takes the business and `isNew` from the props, so the two pages differ only in what
  // they hand over.
  const bloc = useBloc((login) => new AddStoreBloc(login, given));
  return (
    <EditorView
      bloc={bloc}
      title={given.isNew ? 'add_store' : 'settings'}
      isIncomplete={!useStream(bloc.values, bloc.isValid)}
      close={close}
    >
      <StoreFields form={bloc} />
    </EditorView>
  );
}

/** An inactive store needs only a currency. */
function StoreFields({ form }: { form: AddStoreBloc }) {
  const translate = useTranslate();
  // Follows the form, so switching the status shows or hides fields at once. Hiding clears nothing
  // here: saving still sends the name, due time and notes that the form holds.
  const isActive = useStream(form.values, ({ status }) => status === 'active');
  // The loaded store picks the currency field: the usual one if there is a store, the one for a
  // first currency if not. An inactive store that has a currency shows neither.
  const { item } = form;
  return (
    <>
      <StatusField form={form} name="status" note="store_hint_status" />
      {isActive && <CustomFormTextField form={form} name="name" label="store_name" />}
      {(isActive || !item?.currency.abbreviation) &&
        (item ? <CurrencyField form={form} name="currency" /> : <FirstCurrencyField form={form} />)}
      {isActive && (
        <>
          <CustomFormTextField
            form={form}
            name="invoiceDueAfter"
            label="invoice_due_after"
            isOptional
            decimals={0}
            suffix={translate('days')}
          />
          <CustomFormTextField form={form} name="invoiceNotes" label="invoice_notes" isOptional lines={5} />
        </>
      )}
    </>
  );
}
