import { BehaviorSubject } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import type { Loaded } from '../../base/BaseBloc.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import type { Paged } from '../../base/records.ts';
import type { Mobile } from '../../business/Mobile.ts';
import { MobileUiStateManager } from '../../business/numbers/MobileRepo.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { CheckoutUiStateManager, type WhatsAppCheckoutData } from './CheckoutRepo.ts';

const channelValues = (data?: WhatsAppCheckoutData) => ({
  status: !!data?.status,
  channel: data?.channel ?? '',
  /** The stored number counts as chosen until another one is, whether the business still has it or not. */
  whatsappCustomerNumber: data?.whatsappCustomerNumber ?? '',
});

/** Decides who receives the orders. */
export class WhatsAppCheckoutBloc extends EditorBloc<WhatsAppCheckoutData, ReturnType<typeof channelValues>> {
  /** The numbers of the business, as they were loaded last. */
  readonly mobiles = new BehaviorSubject<readonly Mobile[]>([]);
  readonly numbers: Loaded<Paged<Mobile>>;

  constructor(login: LoginModule, storeData: StoreData) {
    const store = storeVariables(storeData);
    const { getWhatsAppCheckoutData, updateWhatsAppCheckoutData } = login.get(CheckoutUiStateManager);
    const { getMobiles } = login.get(MobileUiStateManager);
    super(login.app, {
      settings: () => getWhatsAppCheckoutData(store),
      values: channelValues,
      checks: {
        whatsappCustomerNumber: (number, { channel }) =>
          number || channel === 'dravik' ? undefined : 'common_validation_number',
      },
      save: (values) => updateWhatsAppCheckoutData({ input: { ...store, ...values } }),
      event: 'CHECKOUT_WHATSAPP_CONFIGURED',
      properties: ({ id, status, channel, whatsappCustomerNumber }) => ({
        'WhatsApp Checkout Id': id,
        'WhatsApp Checkout Enabled': status,
        'WhatsApp Checkout Channel': channel,
        'WhatsApp Checkout Mobile': whatsappCustomerNumber,
      }),
    });
    this.numbers = this.loads(
      () => getMobiles({ page: 1, perPage: 100, search: null }),
      ({ items }) => {
        this.mobiles.next(items);
        this.#dropDeleted();
      },
    );
  }

  /** A number that was chosen here and deleted afterwards gives way to the stored one. */
  #dropDeleted() {
    const stored = this.item?.whatsappCustomerNumber ?? '';
    const { whatsappCustomerNumber: chosen } = this.values.value;
    if (chosen !== stored && !this.mobiles.value.some(({ mobile }) => mobile === chosen))
      this.set('whatsappCustomerNumber', stored);
  }
}
