/*
 * Shows a product's attributes in two lists, those assigned to it and those that are not, and lets
 * the user move one between them. One load asks for both sets: the assigned ones become the list's
 * state, and what remains goes into `rest` along with whether the product has variants. The
 * component draws from both streams and shows no row until `rest` is there. A change goes through
 * `assign`, which deals with the repository first and then moves the attribute locally. News of a
 * variant empties `rest` and loads again, since the variants decide how an attribute may be
 * assigned or removed.
 */
import Add from '@mui/icons-material/Add';
import Delete from '@mui/icons-material/Delete';
import PlaylistAdd from '@mui/icons-material/PlaylistAdd';
import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import { BehaviorSubject, finalize, forkJoin, map, tap } from 'rxjs';
import type { LoginModule } from '../../../base/AppModule.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { useUiState } from '../../../base/useUiState.ts';
import { PullToRefresh } from '../../../toolkit/PullToRefresh.tsx';
import { SortableListView } from '../../../toolkit/SortableListView.tsx';
import { useStream } from '../../../toolkit/streams.ts';
import { CustomButton } from '../../../widget/buttons.tsx';
import { ListRow, RowButton } from '../../../widget/ListRow.tsx';
import { useLoadingDialog } from '../../../widget/LoadingDialog.tsx';
import { CardShimmerWidget, ErrorPage, ErrorRowWidget } from '../../../widget/states.tsx';
import { useRolePermission } from '../../../widget/useRolePermission.ts';
import { AddProductAttributeOptionPage } from '../../attributes/AddProductAttributeOptionPage.tsx';
import { AddStoreProductAttributesListDialog } from '../../attributes/AddStoreProductAttributesListDialog.tsx';
import type { Attribute } from '../../attributes/Attribute.ts';
import { ProductAttributesRepo } from '../../attributes/ProductAttributesRepo.ts';
import { storeVariables } from '../../Store.ts';
import type { ProductTabProps } from './ProductTabProps.ts';
import { ProductRepo } from '../ProductRepo.ts';
import { DisplayProductAttributeDialog, type Rest } from './DisplayProductAttributeDialog.tsx';
import { switchTo } from './switchTo.ts';

/** The attributes that the product has, in its own order, and what else there is. */
class ProductAttributeBloc extends ListBloc<Attribute, object> {
  /**
   * Null stands for "not known": before the first load has succeeded, and again from the moment a
   * variant changes until the reload succeeds. Both the page and `#move` check for it.
   */
  readonly rest: BehaviorSubject<Rest | null>;
  /** Gives the product an attribute, or takes it away. One that is new to variants comes with the option of them all. */
  readonly assign: (attribute: Attribute, isAssigned: boolean, optionId?: string) => ReturnType<typeof switchTo>;

  constructor(login: LoginModule, { product: { id: productId }, storeData, main }: ProductTabProps) {
    const product = { ...storeVariables(storeData), productId };
    // This is a local constant first because `load` closes over it and is handed to `super`,
    // before which `this` may not be touched. The field is set to the same subject afterwards.
    const rest = new BehaviorSubject<Rest | null>(null);
    const { getProductAttribute } = login.get(ProductAttributesRepo);
    const { getProductAssignedAttributes, toggleProductAttribute, reorderProductAssignedAttribute } =
      login.get(ProductRepo);
    // Compares by id, since the two requests give separate objects for the same attribute.
    const isAssigned = (id: string, assigned: readonly Attribute[]) => assigned.some((other) => other.id === id);
    // `forkJoin` emits once, when both requests have completed, and fails if either fails. So the
    // two lists are always split from one pair of answers, and a failed load leaves `rest` as it
    // was.
    const load = () =>
      forkJoin([getProductAttribute({ ...product, page: 1, perPage: -1 }), getProductAssignedAttributes(product)]).pipe(
        map(([{ items }, { attributes, variantCount }]) => {
          // With A, B and C in the store and B assigned to the product, `others` becomes A and C,
          // in the store's order.
          const others = items.filter(({ id }) => !isAssigned(id, attributes));
          // `rest` is filled before the items are returned, so it is already up to date when the
          // list receives the new rows.
          rest.next({ others, hasVariants: variantCount !== 0 });
          // The assigned attributes arrive in a single answer, so the list has no further page to
          // ask for.
          return { items: attributes, isEndReached: true };
        }),
      );
    super(login, {
      main,
      kind: 'ATTRIBUTE',
      load,
      // The order is spread last, so its keys would win over the product's if any had the same
      // name.
      reorder: (order) => reorderProductAssignedAttribute({ ...product, ...order }),
    });
    this.rest = rest;
    // The attribute moves on the page only when `switchTo` emits, so a failure before that leaves
    // both lists alone. `finalize` runs on completion, on failure and on unsubscribing, so the
    // other lists are told about this id in each of these cases.
    this.assign = (attribute, isWanted, optionId) => {
      const { id } = attribute;
      // The toggle request carries no wanted state, only ids, so sending it twice could undo the
      // change. The first function therefore tells whether the product already stands as wanted:
      // if the attribute is to be removed and is no longer among the assigned ones, it gives false
      // === false, which is true.
      return switchTo(
        () =>
          getProductAssignedAttributes(product).pipe(map(({ attributes }) => isAssigned(id, attributes) === isWanted)),
        () => toggleProductAttribute({ ...product, attributeId: id, optionId }),
      ).pipe(
        tap(() => this.#move(attribute, isWanted)),
        finalize(() => this.tell({ kind: 'ATTRIBUTE', ids: [id], done: 'saved' })),
      );
    };
    // After the first variant, an attribute needs the option that all of them have.
    this.hears('PRODUCT_VARIANT', () => {
      // Dropping the old value first keeps an outdated `hasVariants` from being used while the
      // reload runs. The page shows its placeholder meanwhile.
      rest.next(null);
      this.reload();
    });
  }

  /** Shows an attribute at once among those that the product has now, or among the others. */
  #move(attribute: Attribute, isAssigned: boolean) {
    // Both values are read before either subject is changed, so the two updates start from the
    // same moment.
    const [list, rest] = [this.state.value, this.rest.value];
    if (!rest) return; // they are being loaded
    // The attribute is filtered out before it is appended, so a repeated move makes no duplicate.
    // With items A, B and others C, assigning C gives A, B, C and an empty list of others;
    // removing A instead gives B and C, A.
    const put = (attributes: readonly Attribute[], isIn: boolean) => [
      ...attributes.filter(({ id }) => id !== attribute.id),
      ...(isIn ? [attribute] : []),
    ];
    this.state.next({ ...list, items: put(list.items, isAssigned) });
    this.rest.next({ ...rest, others: put(rest.others, !isAssigned) });
  }
}

/** What a product comes in several kinds of: its variants are made from these attributes. */
export function ProductAttributes(props: ProductTabProps) {
  const { storeData, main } = props;
  const { translate, navigate, showDialog, showSnackBar } = useBaseState();
  const ifAllowed = useRolePermission();
  const showLoading = useLoadingDialog();
  const bloc = useBloc((login) => new ProductAttributeBloc(login, props));
  const { state, error, items } = useStream(bloc.state);
  const rest = useStream(bloc.rest);
  const isSorting = useStream(main.reorderMode);
  useUiState(bloc.reorderState);

  // Resolves after the whole exchange with the user. A falsy result from the dialog or the loading
  // overlay ends it without the success message.
  const change = async (attribute: Attribute, isAssigned: boolean) => {
    // Only an assignment to a product with variants needs an option for them, so only that case
    // opens the dialog. It gets the stream `bloc.rest` rather than the value read here, so it can
    // follow later changes, and it is handed `assign` to do the work itself.
    if (isAssigned && rest?.hasVariants) {
      if (!(await showDialog(DisplayProductAttributeDialog, { attribute, rest: bloc.rest, assign: bloc.assign })))
        return;
    } else if (!(await showLoading(() => bloc.assign(attribute, isAssigned)))) return;
    showSnackBar('Success!!');
  };

  // Without `rest` there is nothing to draw, so an error takes the whole page. Once `rest` is
  // known, a failed reload shows as a row above the lists, which stay in view.
  if (!rest) return state === 'error' ? <ErrorPage error={error} onRetry={bloc.reload} /> : <CardShimmerWidget />;
  // Both lists use this row and differ only in the last button. For a product with variants the
  // assigned list passes false as the action, which React renders as nothing, so those attributes
  // cannot be deleted here.
  const row = (attribute: Attribute, action: ReactNode) => (
    <ListRow
      title={attribute.name}
      subtitle={`${attribute.options.length} ${translate('options')}`}
      trailing={
        <>
          <RowButton
            label={`${translate('add_option')}: ${attribute.name}`}
            onTap={ifAllowed('upsert', () => void navigate(AddProductAttributeOptionPage, { storeData, attribute }))}
          >
            <PlaylistAdd />
          </RowButton>
          {action}
        </>
      }
    />
  );
  // In lower case because it is set into the middle and the end of a sentence below.
  const missing = translate('attribute').toLowerCase();
  return (
    <PullToRefresh onRefresh={bloc.reload} isRefreshing={state === 'loading'}>
      {state === 'error' && <ErrorRowWidget error={error} onRetry={bloc.reload} />}
      <Heading>{translate('assigned_attributes')}</Heading>
      {!items.length && <ErrorPage error={translate('product_text_no_assigned_attribute')} />}
      <SortableListView
        items={items}
        row={(attribute) =>
          row(
            attribute,
            !rest.hasVariants && (
              <RowButton
                label={`${translate('delete')} ${attribute.name}`}
                onTap={ifAllowed('upsert', () => void change(attribute, false))}
              >
                <Delete sx={{ color: 'error.main' }} />
              </RowButton>
            ),
          )
        }
        handle={isSorting ? translate('move') : undefined}
        onMove={bloc.move}
        onDone={bloc.sendOrder}
      />
      <Heading>{translate('other_attributes')}</Heading>
      {rest.others.map((attribute) => (
        <div key={attribute.id}>
          {row(
            attribute,
            <RowButton
              label={`${translate('add')} ${attribute.name}`}
              onTap={ifAllowed('upsert', () => void change(attribute, true))}
              isDisabled={!attribute.options.length}
            >
              <Add color={attribute.options.length ? 'primary' : undefined} />
            </RowButton>,
          )}
        </div>
      ))}
      {!rest.others.length && (
        <Box sx={{ p: 2 }}>
          {!items.length && (
            <ErrorPage
              error={`${translate('common_text_have_not_added_data')} ${missing}.\n${translate('common_text_to_add_data')} ${missing}.`}
            />
          )}
          <CustomButton
            onPressed={ifAllowed('upsert', () => void showDialog(AddStoreProductAttributesListDialog, { storeData }))}
          >
            {`+ ${translate('add_attribute')}`}
          </CustomButton>
        </Box>
      )}
      <Box sx={{ p: 2, fontSize: 12, color: 'text.secondary' }}>{translate('product_hint_attribute_tab')}</Box>
    </PullToRefresh>
  );
}

const Heading = ({ children }: { children: ReactNode }) => (
  <Box component="h2" sx={{ m: 0, px: 2, pt: '20px', pb: 1, fontSize: 16, fontWeight: 600 }}>
    {children}
  </Box>
);
