/*
 * Shows the editor for the store's address: two cards choose the kind of domain, and below them
 * stand the fields of that kind. One DomainsBloc is made for the page and handed down as the form,
 * so cards and fields work on the same values. Tapping a card changes only the owner value, and
 * the fields beneath follow from it.
 */
import Warning from '@mui/icons-material/WarningAmber';
import { Box, Stack } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useField } from '../../base/useField.ts';
import { BaseWhatsAppCheckoutWidget, ProCardWidget } from '../../widget/cards.tsx';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { statusColors, StatusWidget } from '../../widget/StatusWidget.tsx';
import { addressInput } from '../links/UrlField.tsx';
import { DomainsBloc } from './DomainsBloc.ts';

/** At which address customers find the store. */
export function DomainsPage() {
  const { translate } = useBaseState({ name: 'my-biz-domain-page', className: 'MyBizDomainPage', module: 'DOMAIN' });
  const bloc = useBloc((login) => new DomainsBloc(login));
  return (
    <>
      <DravikAppBar title={translate('domain')} />
      <EditorTab bloc={bloc} title="domain" hint="domain_hint">
        <DomainFields form={bloc} />
      </EditorTab>
    </>
  );
}

type FormProps = { form: DomainsBloc };

function DomainFields({ form }: FormProps) {
  const { config, translate } = useBaseState();
  const { value: owner, onChanged } = useField(form, 'owner');
  // Any owner other than 'user' counts as a name on the service's host, just as in the bloc's
  // checks and save, so exactly one of the two cards is selected.
  const isOwn = owner === 'user';
  // Only the fields of the chosen kind are rendered. The two subdomains are separate values, so
  // text typed for one kind can't end up in the other when the owner switches cards.
  return (
    <>
      <Stack spacing="12px" sx={{ fontSize: 14 }}>
        <FieldLabel>{translate('domain_type')}</FieldLabel>
        <BaseWhatsAppCheckoutWidget
          title={translate('domain_title_your_own')}
          isSelected={isOwn}
          onTap={() => onChanged('user')}
        >
          <Box sx={{ my: 0.5 }}>
            <StatusWidget color={statusColors.good}>{translate('recommended')}</StatusWidget>
          </Box>
          <Box sx={{ color: 'text.secondary' }}>{translate('domain_hint_your_own')}</Box>
        </BaseWhatsAppCheckoutWidget>
        <BaseWhatsAppCheckoutWidget
          title={config.storeHostUrl + translate('your_name')}
          isSelected={!isOwn}
          onTap={() => onChanged('dravik')}
        >
          <Box sx={{ color: 'text.secondary' }}>{translate('domain_hint_no_domain')}</Box>
        </BaseWhatsAppCheckoutWidget>
      </Stack>
      {isOwn ? <UserDomainFieldsWidget form={form} /> : <DravikDomainFieldsWidget form={form} />}
    </>
  );
}

/**
 * Here the value called name is the domain itself and needs a dot that isn't its last character:
 * "example.com" passes, "example" and "example." don't. The subdomain may stay empty and is then
 * sent as null.
 */
function UserDomainFieldsWidget({ form }: FormProps) {
  const { translate } = useBaseState();
  // The settings the owner has to enter for the domain, one list line for each. The translated
  // names serve as object keys and React keys, so they must differ from each other, or the later
  // value would replace the earlier one. The A record is read from the bloc's item because it is
  // shown but not edited; while it is missing, its line ends after the colon.
  const entries = {
    [translate('host')]: 'example.com',
    [translate('answer_points_to')]: form.item?.aRecord,
    TTL: '600',
  };
  return (
    <>
      <ProCardWidget title={`${translate('please_note')}:`} icon={<Warning />}>
        {translate('domain_title_note')}
        <Box component="ul" sx={{ pl: '20px' }}>
          {Object.entries(entries).map(([name, value]) => (
            <li key={name}>
              {name}: {value}
            </li>
          ))}
        </Box>
        {translate('domain_text_note')}
      </ProCardWidget>
      <CustomFormTextField
        form={form}
        name="userSubdomain"
        label="subdomain"
        isOptional
        note="domain_hint_sub_domain_status"
        input={addressInput}
      />
      <CustomFormTextField form={form} name="name" label="domain" note="domain_hint_status" input={addressInput} />
    </>
  );
}

function DravikDomainFieldsWidget({ form }: FormProps) {
  const { config } = useBaseState();
  // The host stands before the input as a prefix and isn't part of the value: for a typed "shop"
  // the form holds "shop", and that alone is sent as the subdomain.
  return (
    <CustomFormTextField
      form={form}
      name="dravikSubdomain"
      label="subdomain"
      prefix={<Box sx={{ fontSize: 12, color: 'grey.600', overflowWrap: 'anywhere' }}>{config.storeHostUrl}</Box>}
      input={addressInput}
    />
  );
}
