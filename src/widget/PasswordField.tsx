import VisibilityOff from '@mui/icons-material/VisibilityOffOutlined';
import Visibility from '@mui/icons-material/VisibilityOutlined';
import { IconButton } from '@mui/material';
import { useState } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { FieldProps } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { CustomFormTextField } from './CustomFormTextField.tsx';
import { useUnrecorded } from './useUnrecorded.ts';

type Props<Values extends object> = FieldProps<Values, string> & { label: TextKey; isNew?: boolean };

/** A password, hidden until its eye is tapped. No recorded session shows it. */
export function PasswordField<Values extends object>({ form, name, label, isNew = false }: Props<Values>) {
  const translate = useTranslate();
  const [isVisible, setVisible] = useState(false);
  useUnrecorded();
  return (
    <CustomFormTextField
      form={form}
      name={name}
      label={label}
      type={isVisible ? 'text' : 'password'}
      input={{
        autoComplete: isNew ? 'new-password' : 'current-password',
        // While it is visible, the keyboard must neither change it nor send it to a spelling service.
        autoCapitalize: 'none',
        spellCheck: false,
      }}
      suffix={
        <IconButton
          edge="end"
          aria-label={`${translate('display')} ${translate(label).toLowerCase()}`}
          aria-pressed={isVisible}
          onClick={() => setVisible(!isVisible)}
        >
          {isVisible ? <Visibility sx={{ fontSize: 20 }} /> : <VisibilityOff sx={{ fontSize: 20 }} />}
        </IconButton>
      }
    />
  );
}
