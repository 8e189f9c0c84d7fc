/*
 * Offers the suggested attributes as cards, with a button for one made from scratch. Either way
 * leads to the attribute page, opened with or without a preset, and what that page returns decides
 * whether this dialog closes. The suggestions are loaded when the dialog is shown, with grey
 * blocks in their place until they arrive.
 */
import { Box, Skeleton, Stack } from '@mui/material';
import icAttribute from '../../../assets/images/ic_attribute.svg';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLoaded } from '../../base/useBloc.ts';
import { useLogin } from '../../base/useLogin.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { AppDialog } from '../../widget/AppDialog.tsx';
import { CustomButton } from '../../widget/buttons.tsx';
import { ExplainedChoice } from '../../widget/cards.tsx';
import { ErrorPage } from '../../widget/states.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import type { StoreData } from '../Store.ts';
import { AddAttributePage } from './AddAttributePage.tsx';
import type { AttributeDetails, ProductAttributePresets } from './Attribute.ts';
import { ProductAttributesRepo } from './ProductAttributesRepo.ts';

type Props = { storeData: StoreData; close: Close<AttributeDetails> };

/** Lets the user begin a new attribute with one that the service suggests. Closes with it once it is made. */
export function AddStoreProductAttributesListDialog({ storeData, close }: Props) {
  const { translate, navigate } = useBaseState({
    name: 'add-store-product-attributes',
    className: 'AddStoreProductAttributes',
  });
  const { app } = useLogin();
  const presets = useLoaded((login) => login.get(ProductAttributesRepo).getProductAttributePresets());
  // Waits for the attribute page. If the user leaves it without making an attribute, nothing comes
  // back and the dialog stays open for another choice.
  const add = async (preset?: ProductAttributePresets) => {
    const added = await navigate(AddAttributePage, { storeData, preset });
    if (added) close(added);
  };
  // Tracked at the tap, whether or not an attribute is made in the end. Without a preset the form
  // begins empty.
  const addOwn = () => {
    app.get(AnalyticsHelper).track('CUSTOM_ATTRIBUTE_BUTTON_CLICKED');
    void add();
  };
  // The button for an own attribute stands below the list even when there are no suggestions, so
  // the user can still go on from there.
  return (
    <AppDialog title={translate('add_product_attributes')} close={() => close()}>
      <UiStateWidget loaded={presets} placeholder={<PresetsShimmer />}>
        {(all) => (
          <Stack spacing={2}>
            <Box sx={{ fontSize: 14 }}>{translate('attributes_hint')}</Box>
            {all.map((preset) => (
              <PresetCard key={preset.name} preset={preset} onTap={() => void add(preset)} />
            ))}
            {!all.length && <ErrorPage error={translate('attributes_text_no_found')} />}
            <Box sx={{ color: 'text.secondary', textAlign: 'center' }}>{translate('no_listed_here')}</Box>
            <CustomButton onPressed={addOwn}>{translate('customize_attributes')}</CustomButton>
          </Stack>
        )}
      </UiStateWidget>
    </AppDialog>
  );
}

/**
 * Percent-encoding keeps the SVG text whole inside the data URL, where a bare "#" would begin a
 * fragment. A preset without `media` gets the icon that comes with the app.
 */
function PresetCard({ preset, onTap }: { preset: ProductAttributePresets; onTap: () => void }) {
  // The facts depend on the order of `descList`: the first entry tells what the attribute is
  // useful for, the second its possible values. If the list is shorter, the value is undefined.
  const { name, media, descList } = preset;
  // As a picture, the text of an icon can do nothing but be seen.
  const icon = media ? `data:image/svg+xml,${encodeURIComponent(media)}` : icAttribute;
  return (
    <ExplainedChoice
      icon={<img src={icon} width={30} height={30} alt="" />}
      title={name}
      facts={{ useful: descList[0]?.value, possible_values: descList[1]?.value }}
      onTap={onTap}
    />
  );
}

/**
 * The place is the key because the height 150 occurs twice.
 */
const PresetsShimmer = () => (
  <Stack spacing={2} aria-busy="true">
    {[80, 150, 150].map((height, place) => (
      <Skeleton key={place} variant="rounded" height={height} sx={{ borderRadius: '10px' }} />
    ))}
  </Stack>
);
