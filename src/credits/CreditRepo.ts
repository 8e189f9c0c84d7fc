import { done, list, mapper, number, numberText, record, text } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';

const CreditGraphQlEntity = record({ id: numberText, name: text, productId: text, price: number, credit: number });

/** A pack of message credits, with the id by which the phone's store sells it. */
export type Credit = ReturnType<typeof CreditGraphQlEntity.fromJson>;

export class CreditRepo extends GraphQlSource {
  /** The first 15; nobody is offered more. */
  getCredits = this.asks(
    'creditProducts',
    { type: '= "google"', page: '= 1', perPage: 'Int' },
    mapper(record({ data: list(CreditGraphQlEntity) }), ({ data }) => data),
  );
  /** Reports what was paid in the phone's store. The service checks that, and then adds the credits. */
  verifyCreditReceiptAndroid = this.sends(
    'initialAndroidInAppPurchaseCredit',
    { purchaseToken: 'String', productId: 'String', orderId: 'String' },
    done,
  );
}
