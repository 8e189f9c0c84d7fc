/*
 * Shows the form for one variant, new or existing, on top of AddProductVariantsBloc. A new variant
 * needs an option for each attribute, which are picked here from the attributes loaded by the
 * caller; an existing one shows its options as fixed text. The picture has its own path: it can be
 * chosen among the product's pictures, and removing a stored one goes through the bloc before the
 * form lets go of it.
 */
import { Box, Stack } from '@mui/material';
import icCheckCircle from '../../../assets/images/ic_check_circle.svg';
import type { Identified } from '../../base/ListRequest.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useField } from '../../base/useField.ts';
import { useShared } from '../../base/useLogin.ts';
import { RolePermissions } from '../../role_permission/RolePermissions.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useStream } from '../../toolkit/streams.ts';
import { useConfirmationDialog } from '../../widget/AppDialog.tsx';
import { CommonStatusWidget, StatusField } from '../../widget/CommonStatusWidget.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { ErrorText } from '../../widget/fields.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { useLoadingDialog } from '../../widget/LoadingDialog.tsx';
import { IconAction, PictureField } from '../../widget/PictureField.tsx';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import type { Attribute } from '../attributes/Attribute.ts';
import { OptionDropDown } from '../attributes/OptionDropDown.tsx';
import { VariantOptions } from '../inventory/StockRow.tsx';
import { AddProductVariantsBloc, type Given } from './AddProductVariantsBloc.ts';
import { PriceFields, SkuField } from './DetailFields.tsx';
import { SelectProductImages } from './SelectProductImages.tsx';

type Props = Given & { close: Close<Identified> };

/** Adds a variant to a product, or edits the given one. Closes with what was done. */
export function AddProductVariantsWidget({ close, ...given }: Props) {
  const { variant, storeData, attributes: loaded } = given;
  const { translate } = useBaseState(ScreenConstants.ADD_PRODUCT_VARIANTS_PAGE);
  const roles = useShared(RolePermissions);
  // The stream only says when to look again; the answer comes from asking the roles.
  const mayChange = useStream(roles.permissions, () => roles.isAllowed('upsert', 'PRODUCT_VARIANT'));
  const bloc = useBloc((login) => new AddProductVariantsBloc(login, given));
  // Null until loading is completed. The option fields then get an empty list, and a new variant
  // counts as incomplete.
  const attributes = useStream(loaded.state, (state) => (state.state === 'completed' ? state.data.attributes : null));
  // The length is checked first because every() is true for an empty list. With attributes c
  // (options 1 and 2) and s (option 7), choosing c: 1 alone isn't enough, and adding s: 7
  // completes it. If option 1 disappears from the loaded attributes, the form is incomplete again.
  const isComplete = useStream(
    bloc.values,
    ({ attributeInput }) =>
      !!attributes?.length &&
      attributes.every(({ id, options }) => options.some((option) => option.id === attributeInput[id])),
  );
  // Completeness matters only for a new variant, as the options of an existing one can't be
  // changed. Likewise the missing right makes only an existing variant read-only.
  return (
    <EditorView
      bloc={bloc}
      title={variant ? 'edit_variants' : 'add_variants'}
      actions={{ delete: ['remove_variant', 'product_text_confirm_delete_variant', 'remove'] }}
      isIncomplete={!variant && !isComplete}
      isReadOnly={!!variant && !mayChange}
      close={close}
    >
      <Box component="h2" sx={{ m: 0, fontSize: 16, fontWeight: 600 }}>
        {translate('attributes')}
      </Box>
      {variant ? (
        <VariantOptions attributes={variant.attributes} />
      ) : (
        <OptionFields bloc={bloc} attributes={attributes ?? []} />
      )}
      <VariantPicture bloc={bloc} {...given} />
      <PriceFields form={bloc} store={storeData.store} />
      <SkuField form={bloc} />
      <CommonStatusWidget form={bloc} name="isOutOfStock" label="out_of_stock" note="product_hint_out_of_stock" />
      <CommonStatusWidget
        form={bloc}
        name="manageInventory"
        label="manage_inventory"
        note="product_hint_manage_inventory"
      />
      <StatusField form={bloc} name="status" note="product_hint_inactive_status" />
    </EditorView>
  );
}

/** One option of each attribute, by which the variant is told from the others. */
function OptionFields({ bloc, attributes }: { bloc: AddProductVariantsBloc; attributes: readonly Attribute[] }) {
  // All choices are one form field, so each change passes on a copy of the whole record: with c: 1
  // chosen, picking 7 for s gives both. Without the spread the earlier choice would be lost.
  const { value, error, onChanged } = useField(bloc, 'attributeInput');
  return (
    <div>
      <Stack spacing={2}>
        {attributes.map((attribute) => (
          <OptionDropDown
            key={attribute.id}
            attribute={attribute}
            options={attribute.options}
            chosenId={value[attribute.id]}
            onChosen={(id) => onChanged({ ...value, [attribute.id]: id })}
          />
        ))}
      </Stack>
      <ErrorText error={error} />
    </div>
  );
}

/** The variant's own picture, or one of its product's. */
function VariantPicture({ bloc, product, storeData, variant }: Given & { bloc: AddProductVariantsBloc }) {
  const { translate, navigate } = useBaseState();
  const confirm = useConfirmationDialog();
  const ifAllowed = useRolePermission();
  const showLoading = useLoadingDialog();
  const select = async () => {
    const picture = await navigate(SelectProductImages, { product, storeData });
    // Closing the selection without a picture leaves the present one as it is.
    if (picture) bloc.set('media', picture);
  };
  // Offered only for an existing variant, whose id the bloc needs to report the removal.
  const remove = async () => {
    const { media } = bloc.values.value;
    // A picture with a file was picked here and isn't stored yet, so it is dropped without a
    // question or a request.
    const isKept = media && !media.file;
    if (isKept && !(await confirm('remove_picture', 'common_text_confirm_remove_picture', 'remove'))) return;
    // A stored picture leaves the form only if the removal gives a truthy result. For one that the
    // product also uses, the bloc answers true without deleting it, so just the variant's link to
    // it is cleared.
    if (!isKept || (await showLoading(() => bloc.removePicture(media)))) bloc.set('media', null);
  };
  return (
    <PictureField
      form={bloc}
      name="media"
      label="variant_image"
      isOptional
      onRemove={variant ? ifAllowed('delete', () => void remove()) : null}
    >
      <IconAction label={translate('select')} onTap={() => void select()}>
        <IconWidget src={icCheckCircle} />
      </IconAction>
    </PictureField>
  );
}
