/*
 * Lists the store's categories with a checkbox each and writes each tick straight into the
 * product's form, so closing the sheet neither confirms nor discards anything. One categories bloc
 * serves the search field, the list and the create button, so all three follow the same search.
 * The ticks and the chips below are both drawn from the form's `categories` value. When a search
 * finds nothing, the button creates a category of that name. A new category is only brought into
 * view by resetting the search; the user still has to tick it.
 */
import { Box, ButtonBase } from '@mui/material';
import { useState } from 'react';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useUiState } from '../../base/useUiState.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useListen, useStream } from '../../toolkit/streams.ts';
import { BaseBottomSheet } from '../../widget/BaseBottomSheet.tsx';
import { CustomButton } from '../../widget/buttons.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { SearchField } from '../../widget/SearchField.tsx';
import { CustomCheckboxListTile, CustomChipWidget } from '../../widget/toggles.tsx';
import { AddProductCategoryBloc } from '../category/AddProductCategoryPage.tsx';
import { ProductCategoriesBloc } from '../category/ProductCategoriesBloc.ts';
import type { StoreData } from '../Store.ts';
import type { AddProductBloc } from './AddProductBloc.ts';

type Props = { bloc: AddProductBloc; storeData: StoreData; close: Close<never> };

/** Lets the user put a product into categories. Each tick counts at once. */
export function CategoryBottomSheet({ bloc, storeData, close }: Props) {
  const { translate } = useBaseState();
  const categories = useBloc((login) => new ProductCategoriesBloc(login, storeData));
  // Drives what is drawn. The handlers read the form's current value through `without` instead, so
  // two quick ticks can't overwrite each other through a list from an earlier render.
  const chosen = useStream(bloc.values, (values) => values.categories);
  const [text, setText] = useState('');
  // The field's text and the list's search are kept in two places. Change them only together, or
  // the field would show one thing while the list seeks another.
  const search = (typed: string) => {
    setText(typed);
    categories.main.search(typed);
  };
  /** Shows the new category among all others, unless something else is sought by now. */
  const show = (created: string) => text.trim() === created && search('');
  // Compares by id, as the form and the loaded list may hold different objects for one category.
  // With a and b chosen, switching b on again gives [a, b] and not b twice; switching a off gives
  // [b].
  const without = (category: { id: string }) => bloc.values.value.categories.filter(({ id }) => id !== category.id);
  return (
    <BaseBottomSheet isTall title={translate('category')} close={() => close()}>
      <SearchField text={text} onSearch={search} />
      <CreateCategory categories={categories} storeData={storeData} onCreated={show} />
      <Box sx={{ flex: '1 0 180px', display: 'flex', flexDirection: 'column', mx: -2, mt: 1, mb: -2 }}>
        <ListView
          bloc={categories}
          row={(category) => (
            <CustomCheckboxListTile
              title={category.name}
              value={chosen.some(({ id }) => id === category.id)}
              onChanged={(isOn) => bloc.set('categories', isOn ? [...without(category), category] : without(category))}
            />
          )}
          empty={`${translate('common_text_have_not_added_data')} ${translate('categories').toLowerCase()}.`}
        />
      </Box>
      {/* Above the list they would move its rows away from under the finger. */}
      {chosen.length > 0 && (
        <Box sx={{ flex: 'none', display: 'flex', flexWrap: 'wrap', gap: '4px', mt: 3 }}>
          {chosen.map((category) => (
            // One that somebody has deleted has no row any more in which it could be taken off.
            <ButtonBase
              key={category.id}
              aria-label={`${translate('remove')} ${category.name}`}
              onClick={() => bloc.set('categories', without(category))}
            >
              <CustomChipWidget label={category.name} />
            </ButtonBase>
          ))}
        </Box>
      )}
    </BaseBottomSheet>
  );
}

type CreateProps = { categories: ProductCategoriesBloc; storeData: StoreData; onCreated: (name: string) => void };

/** Offers to make the category that was searched for, when there is none. */
function CreateCategory({ categories, storeData, onCreated }: CreateProps) {
  const { translate } = useBaseState();
  const category = useBloc((login) => new AddProductCategoryBloc(login, storeData));
  // The sought text is taken from the list's state, not from the field, and only once the list has
  // completed without items.
  const missing = useStream(categories.state, ({ state, items, sought }) =>
    state === 'completed' && !items.length ? sought.search : '',
  );
  const isSaving = useUiState(category.saving.states);
  // The name comes from the saved item and is compared with the trimmed field. After " Shoes " was
  // typed, a saved "Shoes" resets the search; if the field says "Hats" by then, that search stays.
  useListen(category.outcomes, ({ item }) => onCreated(item.name));
  const create = () => {
    // Has to come before `save()`, which is given no name and works on what the form holds.
    category.set('name', missing);
    category.save();
  };
  return (
    missing && (
      <Box sx={{ flex: 'none', mt: 2 }}>
        <CustomButton isLoading={isSaving} onPressed={create}>
          {`${translate('create_category')} '${missing}'`}
        </CustomButton>
      </Box>
    )
  );
}
