import CheckBox from '@mui/icons-material/CheckBoxOutlined';
import { Box } from '@mui/material';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { useBloc } from '../base/useBloc.ts';
import { useTranslate } from '../base/useTranslate.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useStream } from '../toolkit/streams.ts';
import { BaseBottomSheet } from '../widget/BaseBottomSheet.tsx';
import { SearchField } from '../widget/SearchField.tsx';
import { CardShimmerWidget, ErrorPage } from '../widget/states.tsx';
import { UiStateWidget } from '../widget/UiStateWidget.tsx';
import { BusinessRepo } from './BusinessRepo.ts';
import { LookupBloc, type Find } from './LookupBloc.ts';
import { countryText, currencyText, type Currency } from './places.ts';

/** Makes the sheet in which the user searches for an item of one kind and chooses it. */
const lookupSheet = <Item extends { id: string }>(
  title: TextKey,
  findOf: (login: LoginModule) => Find<Item>,
  textOf: (item: Item) => string,
) =>
  function LookupBottomSheet({ selected, close }: { selected?: Item; close: Close<Item> }) {
    const translate = useTranslate();
    const bloc = useBloc((login) => new LookupBloc(login, findOf(login)));
    const searchQuery = useStream(bloc.searchQuery);
    const selectedText = selected && textOf(selected); // its id isn't always known
    return (
      <BaseBottomSheet isTall title={translate(title)} close={close}>
        <SearchField text={searchQuery} onSearch={(text) => bloc.searchQuery.next(text)} />
        <Box sx={foundStyle}>
          <UiStateWidget loaded={bloc.found} placeholder={<CardShimmerWidget />}>
            {(items) =>
              items.length ? (
                items.map((item) => (
                  <button key={item.id} aria-pressed={textOf(item) === selectedText} onClick={() => close(item)}>
                    {textOf(item)}
                    {textOf(item) === selectedText && <CheckBox color="success" />}
                  </button>
                ))
              ) : (
                <ErrorPage error={translate('common_text_no_data_found_filter')} />
              )
            }
          </UiStateWidget>
        </Box>
      </BaseBottomSheet>
    );
  };

export const CountryBottomSheet = lookupSheet('country', (login) => login.get(BusinessRepo).getCountries, countryText);
export const CurrencyBottomSheet = lookupSheet<Currency>(
  'currency',
  (login) => login.get(BusinessRepo).getCurrency,
  currencyText,
);
export const TimezoneBottomSheet = lookupSheet(
  'timezone',
  (login) => login.get(BusinessRepo).getTimezones,
  ({ name }) => name,
);

/** Rows are plain elements, and those out of sight are not laid out, so that hundreds of them are there at once. */
const foundStyle = {
  flex: 1,
  display: 'flex',
  flexDirection: 'column',
  overflowY: 'auto',
  mx: -2,
  mt: 1,
  mb: -2,
  '& > [aria-busy]': { px: 2 },
  '& > button': {
    all: 'unset',
    boxSizing: 'border-box',
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'space-between',
    flex: 'none',
    minHeight: 48,
    px: 2,
    py: 1,
    fontSize: 14,
    borderBottom: '1px solid var(--grey-200)',
    contentVisibility: 'auto',
    containIntrinsicHeight: 'auto 48px',
    '&:focus-visible': { bgcolor: 'grey.100' },
  },
};
