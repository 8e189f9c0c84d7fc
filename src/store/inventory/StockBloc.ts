import { BehaviorSubject, catchError, map, of, switchMap, tap, throwError, type Observable } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { uiStates, type BaseUiState } from '../../base/BaseUiState.ts';
import { ProductRepo } from '../product/ProductRepo.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { InventoryRepo } from './InventoryRepo.ts';

/** A simple product or a variant, which is counted by itself. */
export type Counted = { readonly id: string; readonly stock: number | null };
type Stock = number | null;

/**
 * What the user adds to the stock of one product, or takes from it. A change whose answer was lost is never booked
 * twice: before another try, the stock is read.
 */
export class StockBloc<Product extends Counted> extends BaseBloc {
  readonly typed: BehaviorSubject<string>;
  /** How far the last change has come. */
  readonly state = new BehaviorSubject<BaseUiState<Stock> | null>(null);
  /** Sends what is typed, if it is a number. */
  readonly save: (product: Product) => void;

  constructor(
    login: LoginModule,
    storeData: StoreData,
    isVariant: boolean,
    onSaved: (product: Product, stock: number) => void,
    typed = '0',
  ) {
    super();
    this.typed = new BehaviorSubject(typed);
    const store = storeVariables(storeData);
    const { getSimpleProductStock, getProductVariantDetails } = login.get(ProductRepo);
    const { updateStock } = login.get(InventoryRepo);
    let isKnown = true;

    /** Goes on with `next` when the stock is still the one that the user sees. */
    const ifUnchanged = ({ id, stock }: Counted, next: () => Observable<Stock>) => {
      const product = isVariant
        ? getProductVariantDetails({ ...store, variantId: id })
        : getSimpleProductStock({ ...store, id });
      return product.pipe(
        tap(() => (isKnown = true)),
        switchMap((now) => (now.stock === stock ? next() : of(now.stock))),
      );
    };
    const change = ({ product, amount }: { product: Product; amount: number }) => {
      const send = () =>
        updateStock({ ...store, productId: product.id, input: { stock: amount } }).pipe(
          map((now) => now ?? product.stock),
          catchError((error: unknown) => {
            isKnown = false;
            const refusal = () => throwError(() => error);
            return ifUnchanged(product, refusal).pipe(catchError(refusal));
          }),
        );
      return isKnown ? send() : ifUnchanged(product, send);
    };
    const saving = this.does(uiStates(change), (now, { product }) => {
      this.typed.next('0');
      onSaved(product, now ?? 0);
    });
    this.listen(saving.states, (state) => this.state.next(state));
    this.save = (product) => {
      const text = this.typed.value;
      if (/^-?\d+$/.test(text)) saving.start({ product, amount: Number(text) });
    };
  }
}

/** One for each row of a list: what is typed in a row outlasts scrolling, further pages and a refresh. */
export class StockBlocs<Product extends Counted> extends BaseBloc {
  readonly #blocs = new Map<string, StockBloc<Product>>();
  readonly #make: (product: Product) => StockBloc<Product>;

  constructor(make: (product: Product) => StockBloc<Product>) {
    super();
    this.#make = make;
  }

  of(product: Product) {
    const known = this.#blocs.get(product.id);
    if (known) return known;
    const bloc = this.#make(product);
    bloc.begin();
    this.#blocs.set(product.id, bloc);
    return bloc;
  }

  override dispose() {
    for (const bloc of this.#blocs.values()) bloc.dispose();
    super.dispose();
  }
}
