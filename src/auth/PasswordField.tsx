import Visibility from '@mui/icons-material/VisibilityOutlined';
import VisibilityOff from '@mui/icons-material/VisibilityOffOutlined';
import { IconButton } from '@mui/material';
import { useState } from 'react';
import { useTranslate, type TextKey } from '../base/AppLocalizations.ts';
import type { FieldProps } from '../base/useField.ts';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';

type Props<Values extends object> = FieldProps<Values, string> & { label: TextKey; isNew?: boolean };

/** A password, hidden until its eye is tapped. */
export function PasswordField<Values extends object>({ form, name, label, isNew = false }: Props<Values>) {
  const translate = useTranslate();
  const [isVisible, setVisible] = useState(false);
  return (
    <CustomFormTextField
      form={form}
      name={name}
      label={label}
      type={isVisible ? 'text' : 'password'}
      input={{ autoComplete: isNew ? 'new-password' : 'current-password' }}
      suffix={
        <IconButton
          edge="end"
          aria-label={translate(isVisible ? 'hide_password' : 'show_password')}
          onClick={() => setVisible(!isVisible)}
        >
          {isVisible ? <Visibility sx={{ fontSize: 20 }} /> : <VisibilityOff sx={{ fontSize: 20 }} />}
        </IconButton>
      }
    />
  );
}
