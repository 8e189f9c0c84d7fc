/*
 * Shows the address of a store's sitemap, lets the owner copy it and explains its use. The address
 * and whether there is a custom domain are loaded together through SitemapRepo, and UiStateWidget
 * shows a placeholder or the content according to that load. Without a custom domain a warning
 * appears and copying is disabled. Help is apart from all this: it tracks the tap and opens a web
 * page.
 */
import Help from '@mui/icons-material/HelpOutlineOutlined';
import { Box, Stack, Typography } from '@mui/material';
import icWeb from '../../../assets/images/ic_web.svg';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLoaded } from '../../base/useBloc.ts';
import { useLogin, useShared } from '../../base/useLogin.ts';
import { DocumentLinks } from '../../common/DocumentLinks.ts';
import { CustomButton } from '../../widget/buttons.tsx';
import { ProCardWidget } from '../../widget/cards.tsx';
import { FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { CustomTextField } from '../../widget/fields.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { FormWidgetShimmer } from '../../widget/states.tsx';
import { ToolbarButton } from '../../widget/ToolbarButton.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { useCopy } from '../../widget/useCopy.ts';
import { WebViewPage } from '../../widget/WebViewPage.tsx';
import type { StoreData } from '../Store.ts';
import { SitemapRepo } from './SitemapRepo.ts';

/**
 * These are keys of translations, shown in this order. "as const" keeps each one as its literal
 * type instead of a plain string, and each also serves as the React key, so none may occur twice.
 */
const HINTS = [
  'sitemap_hint_usage_1',
  'sitemap_hint_usage_2',
  'sitemap_hint_usage_3',
  'sitemap_hint_usage_4',
  'sitemap_hint_usage_5',
] as const;

/** The address that tells search engines what the store has. It counts only under a domain of the owner's own. */
export function SitemapPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate } = useBaseState({ name: 'sitemap', className: 'Sitemap' });
  const copy = useCopy();
  // Analytics belongs to the application and not to the login, hence the way over "app".
  const analytics = useLogin().app.get(AnalyticsHelper);
  const documentLinks = useShared(DocumentLinks);
  // Both facts come in one answer, so the warning and the button can't contradict each other while
  // one of them is still loading.
  const loaded = useLoaded((login) => login.get(SitemapRepo).getSitemapData(storeData));

  const openHelp = () => {
    // The address is read once at the tap, so that the one tracked is the one opened.
    const url = documentLinks.addressOf('sitemap');
    analytics.track('CLICKED_HELP_WIDGET', { 'Help Clicked': 'Sitemap Help', 'Page URL': url });
    // Nothing here waits for the help page to close; "void" marks the promise as left alone on
    // purpose.
    void navigate(WebViewPage, { title: translate('help'), url });
  };
  // The bar stands outside UiStateWidget, so help can be reached whatever the state of the load.
  // The address is in a disabled field, which is why its onChanged does nothing. Copying needs
  // both a custom domain and an address that isn't empty: with a domain but no address there is no
  // warning, yet the button stays disabled.
  return (
    <>
      <DravikAppBar
        title={translate('sitemap')}
        actions={<ToolbarButton label={translate('help')} icon={<Help />} onTap={openHelp} />}
      />
      <UiStateWidget loaded={loaded} placeholder={<FormWidgetShimmer />}>
        {({ sitemapUrl, customDomainExists }) => (
          <Stack spacing={2} sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
            {!customDomainExists && (
              <ProCardWidget title={translate('custom_domain_setup_required')} icon={<IconWidget src={icWeb} />}>
                {translate('sitemap_text_custom_domain_warning')}
              </ProCardWidget>
            )}
            <div>
              <FieldLabel>{translate('sitemap_url')}</FieldLabel>
              <CustomTextField
                label={translate('sitemap_url')}
                value={sitemapUrl}
                onChanged={() => {}}
                isEnabled={false}
              />
            </div>
            <Box sx={{ alignSelf: 'end' }}>
              <CustomButton
                isDisabled={!customDomainExists || !sitemapUrl}
                onPressed={() => void copy(sitemapUrl, 'URL copied')}
              >
                {translate('copy_url')}
              </CustomButton>
            </Box>
            <Typography sx={{ fontWeight: 600 }}>{translate('how_to_use')}</Typography>
            {HINTS.map((hint) => (
              <Typography key={hint} sx={{ fontSize: 14, color: 'text.secondary' }}>
                {translate(hint)}
              </Typography>
            ))}
          </Stack>
        )}
      </UiStateWidget>
    </>
  );
}
