import Search from '@mui/icons-material/SearchOutlined';
import { useTranslate } from '../base/useTranslate.ts';
import { searchInput } from '../toolkit/keyboard.ts';
import { CustomTextField } from './fields.tsx';

/** The search field above a list that a sheet offers. */
export function SearchField({ text, onSearch }: { text: string; onSearch: (text: string) => void }) {
  const translate = useTranslate();
  return (
    <CustomTextField
      type="search"
      value={text}
      label={translate('search')}
      hint={translate('search')}
      prefix={<Search sx={{ fontSize: 22 }} />}
      onChanged={onSearch}
      input={searchInput}
    />
  );
}
