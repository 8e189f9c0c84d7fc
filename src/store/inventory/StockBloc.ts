import { BehaviorSubject, catchError, map, of, switchMap, throwError, type Observable } from 'rxjs';
import { AppException, NoAnswerException } from '../../base/AppException.ts';
import { AppLocalizations } from '../../base/AppLocalizations.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { News } from '../../base/News.ts';
import { isNoNumber } from '../../toolkit/numbers.ts';
import { ProductRepo } from '../product/ProductRepo.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { InventoryRepo } from './InventoryRepo.ts';

/** A simple product or a variant, which is counted by itself. */
export type Counted = { readonly id: string; readonly stock: number | null };
/** It is undefined when only the service knows it. */
type Stock = number | null | undefined;

type Options<Product> = {
  /** What is typed at first. */
  typed?: string;
  onSaved?: (product: Product, stock: number) => void;
};

/** A change of which nobody knows whether it was booked, and the product as it was just before. */
type Lost<Product> = { readonly product: Product; readonly amount: number; readonly error: unknown };

/**
 * What the user adds to the stock of one product, or takes from it. A change whose answer was lost is never booked twice:
 * the stock tells what became of it, at once and before the next try.
 */
export class StockBloc<Product extends Counted> extends BaseBloc {
  readonly typed: BehaviorSubject<string>;
  readonly saving;
  /** Sends what is typed; if there is no digit, it starts again. */
  readonly save: (product: Product) => void;

  constructor(
    login: LoginModule,
    storeData: StoreData,
    isVariant: boolean,
    { typed = '0', onSaved }: Options<Product> = {},
  ) {
    super(login);
    this.typed = new BehaviorSubject(typed);
    const store = storeVariables(storeData);
    const { getSimpleProductStock, getProductVariantDetails } = login.get(ProductRepo);
    const { updateStock } = login.get(InventoryRepo);
    let lost: Lost<Product> | null = null;
    const { updates, follow } = login.get(News);
    /** Shows how much there is now, wherever the product stands. */
    const show = ({ id }: Product, stock: Stock) =>
      updates.next({ kind: 'INVENTORY', ids: [id], done: 'saved', now: stock === undefined ? undefined : { stock } });

    const finish = (product: Product, amount: number, stock: Stock) => {
      lost = null;
      show(product, stock);
      onSaved?.(product, (product.stock ?? 0) + amount);
      if (Number(this.typed.value) === amount) this.typed.next('0');
    };
    /** The product with the stock that it has now: customers buy, whatever its row says. */
    const read = (product: Product): Observable<Product> => {
      const { id } = product;
      const counted: Observable<Counted> = isVariant
        ? getProductVariantDetails({ ...store, variantId: id })
        : getSimpleProductStock({ ...store, id });
      return counted.pipe(map(({ stock }) => ({ ...product, stock })));
    };
    /** Reads what became of a lost change. Goes on with `next` when the stock is still the same. */
    const look = ({ product, amount, error }: Lost<Product>, next: (now: Product) => Observable<unknown>) =>
      read(product).pipe(
        catchError(() => throwError(() => error)),
        switchMap((now) => {
          if (now.stock === (product.stock ?? 0) + amount) return of(finish(product, amount, now.stock));
          if (now.stock === product.stock) return next(now);
          lost = null;
          show(product, now.stock);
          return throwError(() => new AppException(login.app.get(AppLocalizations).translate('stock_text_changed')));
        }),
      );
    const send = (product: Product, amount: number): Observable<unknown> =>
      updateStock({ ...store, productId: product.id, input: { stock: amount } }).pipe(
        map((now) => finish(product, amount, now === null ? product.stock : now)),
        catchError((error: unknown) => {
          const fail = () => throwError(() => error);
          if (!(error instanceof NoAnswerException)) return fail();
          lost = { product, amount, error };
          return look(lost, fail);
        }),
      );
    this.saving = this.does(({ product, amount }: { product: Product; amount: number }) => {
      const book = (now: Product) => send(now, amount);
      return follow(lost ? look(lost, book) : read(product).pipe(switchMap(book)));
    });
    this.save = (product) => {
      const text = this.typed.value;
      if (/^-?\d+$/.test(text)) this.saving.start({ product, amount: Number(text) });
      else if (!isNoNumber(text)) this.typed.next(typed);
    };
  }
}

/** One for each row of a list: what is typed in a row outlasts scrolling, further pages and a refresh. */
export class StockBlocs<Product extends Counted> extends BaseBloc {
  readonly #blocs = new Map<string, StockBloc<Product>>();
  readonly #make: (product: Product) => StockBloc<Product>;

  constructor(login: LoginModule, make: (product: Product) => StockBloc<Product>) {
    super(login);
    this.#make = make;
  }

  of(product: Product) {
    const known = this.#blocs.get(product.id);
    if (known) return known;
    const bloc = this.#make(product);
    bloc.begin(this.sight);
    this.#blocs.set(product.id, bloc);
    return bloc;
  }

  override dispose() {
    for (const bloc of this.#blocs.values()) bloc.dispose();
    super.dispose();
  }
}
