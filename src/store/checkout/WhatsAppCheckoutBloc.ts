/*
 * Holds the form that turns WhatsApp ordering on or off and picks the number for it. Two loads
 * meet here: the stored checkout data and the business's numbers. Whenever either changes, the
 * chosen number is compared with those on offer, so a number that is gone does not stay selected.
 * Saving sends the form back through CheckoutRepo.
 */
import { BehaviorSubject, combineLatest } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import type { Loaded } from '../../base/Loaded.ts';
import type { Paged } from '../../base/records.ts';
import type { Mobile } from '../../business/Mobile.ts';
import { MobileRepo } from '../../business/numbers/MobileRepo.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { CheckoutRepo, type WhatsAppCheckoutData } from './CheckoutRepo.ts';

/**
 * Its result also defines the type of the form's values. Without data the switch is off and both
 * texts are empty.
 */
const channelValues = (data?: WhatsAppCheckoutData) => ({
  status: !!data?.status,
  channel: data?.channel ?? '',
  whatsappCustomerNumber: data?.whatsappCustomerNumber ?? '',
});

/** Decides who receives the orders. */
export class WhatsAppCheckoutBloc extends EditorBloc<WhatsAppCheckoutData, ReturnType<typeof channelValues>> {
  /** The numbers of the business, as they were loaded last. */
  readonly mobiles = new BehaviorSubject<Paged<Mobile>>({ items: [], isEndReached: false });
  /**
   * The state of the load, from which a view can tell loading and errors; the numbers themselves
   * are read from mobiles.
   */
  readonly numbers: Loaded<Paged<Mobile>>;

  constructor(login: LoginModule, storeData: StoreData) {
    const store = storeVariables(storeData);
    const { getWhatsAppCheckoutData, updateWhatsAppCheckoutData } = login.get(CheckoutRepo);
    const { getMobiles } = login.get(MobileRepo);
    super(login, {
      load: () => getWhatsAppCheckoutData(store),
      values: channelValues,
      together: [['channel', 'whatsappCustomerNumber']],
      checks: {
        // An empty number passes only with the channel 'dravik'. With 'customer', or with no
        // channel chosen yet, it gives the error text.
        whatsappCustomerNumber: (number, { channel }) =>
          number || channel === 'dravik' ? undefined : 'common_validation_number',
      },
      // An empty number in the form is sent as null.
      save: ({ whatsappCustomerNumber: number, ...values }) =>
        updateWhatsAppCheckoutData({ input: { ...store, ...values, whatsappCustomerNumber: number || null } }),
      event: 'CHECKOUT_WHATSAPP_CONFIGURED',
      properties: ({ id, status, channel, whatsappCustomerNumber }) => ({
        'WhatsApp Checkout Id': id,
        'WhatsApp Checkout Enabled': status,
        'WhatsApp Checkout Channel': channel,
        'WhatsApp Checkout Mobile': whatsappCustomerNumber,
      }),
    });
    // Asks for one page of at most 100 numbers. If the business has more, isEndReached tells
    // offered that the list may be incomplete.
    this.numbers = this.keepsFresh(() => getMobiles({ page: 1, perPage: 100 }), {
      onCompleted: (mobiles) => this.mobiles.next(mobiles),
      invalidatedBy: login.get(MobileRepo).changes.includes,
    });
    // Mobiles has a value from the start, so the check can run before any numbers have arrived. It
    // does no harm then: isEndReached is still false, which keeps the stored number on offer.
    this.listen(combineLatest([this.details.state, this.mobiles]), () => this.#dropDeleted());
  }

  /** The numbers to choose from. As long as there may be others than were loaded, the stored one is among them. */
  offered = () => {
    // With "3" loaded and "5" stored, the result is "3" and "5" while isEndReached is false, but
    // only "3" once it is true. The Set keeps a stored number that was also loaded from appearing
    // twice.
    const { items, isEndReached } = this.mobiles.value;
    const stored = this.item?.whatsappCustomerNumber;
    return [...new Set([...items.map(({ mobile }) => mobile), ...(stored && !isEndReached ? [stored] : [])])];
  };

  /** A number that the business no longer has gives way to the stored one, or to none. */
  #dropDeleted() {
    const offered = this.offered();
    // The order is the priority: the number in the form stays if it is on offer, then the stored
    // one is tried, and an empty text is the last resort.
    const wanted = [this.values.value.whatsappCustomerNumber, this.item?.whatsappCustomerNumber];
    const whatsappCustomerNumber = wanted.find((number) => number && offered.includes(number)) ?? '';
    this.fill({ whatsappCustomerNumber });
    // The form is read again after fill, and set is called only if its number still differs.
    if (this.values.value.whatsappCustomerNumber !== whatsappCustomerNumber)
      this.set('whatsappCustomerNumber', whatsappCustomerNumber);
  }
}
