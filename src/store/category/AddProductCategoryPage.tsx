/*
 * Edits one product category: its name, optional picture and status. The bloc maps the category to
 * form values and back to requests, and remembers the picture that the category had, because both
 * preparing a new picture and saving need it. EditorView offers archiving and unarchiving instead
 * of deletion, and the action picked is passed on to the repo.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useKnown } from '../../base/useKnown.ts';
import type { Media } from '../../common/Media.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { PictureField } from '../../widget/PictureField.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { ProductCategoriesRepo } from './ProductCategoriesRepo.ts';
import type { ProductCategory } from './ProductCategory.ts';

type Values = { name: string; media: Media | null; status: string };

export class AddProductCategoryBloc extends EditorBloc<ProductCategory, Values> {
  constructor(login: LoginModule, storeData: StoreData, category?: ProductCategory) {
    const store = storeVariables(storeData);
    const { addProductCategory, moveProductCategory, preparePicture } = login.get(ProductCategoriesRepo);
    // Shared by prepares, which sets it, and save, which sends it. It stays undefined for a new
    // category. As a local variable it can be used by the functions given to super, before this
    // exists.
    let old: Media | null | undefined;
    super(login, {
      item: category,
      // A new category starts as active, and so does one with an empty status. The empty name is
      // meant for the field alone, since the check below requires one.
      values: (edited) => ({
        name: edited?.name ?? '',
        media: edited?.media ?? null,
        status: edited?.status || 'active',
      }),
      checks: { name: required('please_enter_name') },
      prepares: ({ media }, edited) => {
        // If the category came with picture A and later comes with null, old is still A, so the
        // repo goes on being told which picture is replaced. Plain assignment would lose it.
        old = edited?.media ?? old; // once that is deleted, the category comes without it
        return preparePicture(media, old);
      },
      // Runs after prepares has had its chance to set old. The values already bear the names that
      // the request uses, so they are spread as they are.
      save: (values, edited) => addProductCategory({ ...store, ...values, id: edited?.id, old }),
      // The action is one of the keys under actions in the page below, so one request serves both
      // archive and unarchive.
      move: ({ id }, action) => moveProductCategory({ ...store, id, action }),
      kind: 'CATEGORY',
      properties: ({ id, name, status }) => ({ 'Category Id': id, 'Category Name': name, 'Category Status': status }),
    });
  }
}

type Props = { storeData: StoreData; category?: ProductCategory; close: Close<ProductCategory> };

/** Adds a category, or edits the given one. Closes with what was done. */
export function AddProductCategoryPage({ storeData, category, close }: Props) {
  useBaseState(ScreenConstants.ADD_PRODUCT_CATEGORY_WIDGET);
  const bloc = useBloc((login) => new AddProductCategoryBloc(login, storeData, category));
  return (
    <EditorView
      bloc={bloc}
      title={category ? <CategoryName category={category} /> : 'add_category'}
      actions={{
        archive: ['archive_product_category', 'category_text_confirm_archive', 'archive'],
        unarchive: ['unarchive_product_category', 'category_text_confirm_unarchive', 'unarchive'],
      }}
      close={close}
    >
      <CustomFormTextField form={bloc} name="name" label="name" />
      <PictureField form={bloc} name="media" label="image" isOptional />
      <StatusField form={bloc} name="status" note="category_hint_status" />
    </EditorView>
  );
}

/**
 * A component of its own because useKnown is a hook and needs a category. Called in the page
 * itself, it would run only when there is one, and hooks must not be called conditionally.
 */
const CategoryName = ({ category }: { category: ProductCategory }) => useKnown('CATEGORY', category).name;
