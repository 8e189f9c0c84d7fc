/*
 * Edits which of three views a store's product list starts with. The bloc loads the stored key and
 * saves the chosen one through `ThemeRepo`, and the drop-down translates keys into names for
 * display only.
 */
import { EditorBloc } from '../../base/EditorBloc.ts';
import { useBloc } from '../../base/useBloc.ts';
import { storeVariables, type StoreData } from '../../store/Store.ts';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { ThemeRepo } from './ThemeRepo.ts';

/** The ways to list products, as the service knows them, each with its name. */
const views: Readonly<Record<string, string>> = { list: 'List View', compact: 'Compact View', grid: 'Grid View' };

/** How the store lists its products at first. */
export function ProductViewPage({ storeData }: { storeData: StoreData }) {
  const bloc = useBloc((login) => {
    // Both requests take the store from here, so a choice is saved to the store it was loaded
    // from.
    const store = storeVariables(storeData);
    const { getStoreThemeProductView, setProductViewSetting } = login.get(ThemeRepo);
    return new EditorBloc(login, {
      load: () => getStoreThemeProductView(store),
      // An empty text stands for no choice, when the store has no theme or its theme names no
      // view.
      values: (theme) => ({ defaultProductsView: theme?.defaultProductsView ?? '' }),
      save: (input) => setProductViewSetting({ ...store, input }),
      event: 'THEME_PRODUCT_VIEW_CONFIGURED',
      properties: ({ defaultProductsView }) => ({ 'Product View': defaultProductsView }),
    });
  });
  // The items are the keys of `views`: choosing "Grid View" puts 'grid' into the form, and that is
  // what gets saved.
  return (
    <EditorTab
      bloc={bloc}
      title="product_view"
      hint="theme_text_select_default_view"
      saved="successfully_updated_details"
      failure="common_text_generic_error"
    >
      <DropDownField form={bloc} name="defaultProductsView" label="view" items={Object.keys(views)}>
        {(view) => views[view]}
      </DropDownField>
    </EditorTab>
  );
}
