import { BehaviorSubject, catchError, map, of, switchMap, tap, throwError, type Observable } from 'rxjs';
import { RefusalException } from '../../base/AppException.ts';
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
  /** Sends what is typed; if that is no number, it starts again. */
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
    /** The product as it was before a change of which nobody knows yet whether it was booked. */
    let unsure: Counted | null = null;

    /** Goes on with `next` when the stock is still the same. */
    const ifUnchanged = ({ id, stock }: Counted, next: () => Observable<Stock>) => {
      const product = isVariant
        ? getProductVariantDetails({ ...store, variantId: id })
        : getSimpleProductStock({ ...store, id });
      return product.pipe(
        tap(() => (unsure = null)),
        switchMap((now) => (now.stock === stock ? next() : of(now.stock))),
      );
    };
    const change = ({ product, amount }: { product: Product; amount: number }) => {
      const send = () =>
        updateStock({ ...store, productId: product.id, input: { stock: amount } }).pipe(
          map((now) => now ?? product.stock),
          catchError((error: unknown) => {
            const fail = () => throwError(() => error);
            if (error instanceof RefusalException) return fail();
            unsure = product;
            return ifUnchanged(product, fail).pipe(catchError(fail));
          }),
        );
      return unsure ? ifUnchanged(unsure, send) : send();
    };
    const saving = this.does(uiStates(change), (now, { product }) => {
      this.typed.next('0');
      onSaved(product, now ?? 0);
    });
    this.listen(saving.states, (state) => this.state.next(state));
    this.save = (product) => {
      const text = this.typed.value;
      if (/^-?\d+$/.test(text)) saving.start({ product, amount: Number(text) });
      else this.typed.next(typed);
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
