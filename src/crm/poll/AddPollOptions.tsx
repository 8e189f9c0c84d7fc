/*
 * Edits the list of options of a new poll. The texts belong to the form, while this component
 * keeps a second list with a key for each row. Both lists must have the same length and order, so
 * adding and removing change them together.
 */
import Add from '@mui/icons-material/Add';
import Close from '@mui/icons-material/Close';
import { Box, Button, IconButton, Stack } from '@mui/material';
import { useId, useState } from 'react';
import { useField } from '../../base/useField.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { CustomTextField, ErrorText } from '../../widget/fields.tsx';
import { isMissing, type AddPollBloc } from './AddPollBloc.ts';

/** What can be answered to a new poll: two options or more. */
export function AddPollOptions({ form }: { form: AddPollBloc }) {
  const translate = useTranslate();
  const { value: options, error, onChanged } = useField(form, 'options');
  const id = useId();
  /** Each row keeps its own: two quick taps on a cross are for one row. */
  const [keys, setKeys] = useState(() => options.map(() => crypto.randomUUID()));
  // Both lists lose the same position. From keys a, b, c and texts x, y, z, removing index 1
  // leaves a, c and x, z, so React drops the middle row and the field of z stays the one it was.
  const remove = (index: number) => {
    setKeys(keys.toSpliced(index, 1));
    onChanged(options.toSpliced(index, 1));
  };
  // The new option is null and not an empty text, so isMissing doesn't mark it before the user has
  // typed. Saving turns null into an empty text, and then it is marked.
  const add = () => {
    setKeys([...keys, crypto.randomUUID()]);
    onChanged([...options, null]);
  };
  // A row marks its own missing text, and the error of the whole field is shown only when no row
  // does, so the same fault isn't told twice. The cross is left out at two options, which keeps
  // the list from getting shorter than that.
  return (
    <div role="group" aria-labelledby={id}>
      <FieldLabel id={id}>{translate('options')}</FieldLabel>
      <Stack spacing={1}>
        {options.map((option, index) => {
          // Counts from 1 and is used for the label, the error and the remove button, so that each
          // can be told apart by screen readers.
          const name = `${translate('option')} ${index + 1}`;
          return (
            <Box key={keys[index]} sx={{ display: 'flex', gap: 1 }}>
              <Box sx={{ width: 20, lineHeight: '44px', color: 'text.secondary' }}>{index + 1}</Box>
              <CustomTextField
                label={name}
                value={option ?? ''}
                errorText={isMissing(option) ? `${name} ${translate('required')}` : undefined}
                onChanged={(text) => onChanged(options.with(index, text))}
              />
              {options.length > 2 && (
                <IconButton
                  aria-label={`${translate('remove')} ${name}`}
                  onClick={() => remove(index)}
                  sx={{ flex: 'none', width: 44, height: 44, color: 'error.main' }}
                >
                  <Close />
                </IconButton>
              )}
            </Box>
          );
        })}
      </Stack>
      <ErrorText error={options.some(isMissing) ? undefined : error} />
      <Button startIcon={<Add />} onClick={add} sx={{ mt: 1 }}>
        {translate('add_option')}
      </Button>
    </div>
  );
}
