import type { ComponentProps } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import { passes } from '../../base/FormBloc.ts';
import { isValidUrl } from '../../common/Validator.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';

/** The check for the address of a web page; blanks around it are not sent. */
export const isWebAddress = passes((text) => isValidUrl(text.trim()), 'common_validation_url');

/** For an address that may be missing, and that is saved also when it can't be right. */
export const looksWrong = (message: TextKey) => passes((text) => !text.trim() || !isWebAddress(text), message);

/** Opens the keyboard for addresses. */
export const addressInput = { inputMode: 'url', autoCapitalize: 'none' } as const;

type Props<Values extends object> = ComponentProps<typeof CustomFormTextField<Values>> & { example?: string };

/** The address of a web page in a form. */
export const UrlField = <Values extends object>({ example, ...field }: Props<Values>) => (
  <CustomFormTextField {...field} input={{ ...addressInput, placeholder: example }} />
);
