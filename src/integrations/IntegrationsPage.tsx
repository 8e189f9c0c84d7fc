import { Box } from '@mui/material';
import { useBaseState } from '../base/useBaseState.ts';
import { useQuery } from '../base/useBloc.ts';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { CardShimmerWidget } from '../widget/states.tsx';
import { UiStateWidget } from '../widget/UiStateWidget.tsx';
import { useRolePermission } from '../widget/useRolePermission.ts';
import { IntegrationsItemWidget } from './IntegrationsItemWidget.tsx';
import { OtherRepo, isTracker, type Integrations } from './OtherRepo.ts';
import { UpdateIntegrationsPage } from './UpdateIntegrationsPage.tsx';
import { WebFeatureScreen } from './WebFeatureScreen.tsx';

/** The outside services that the store can work with. Some are set up here, the others in the web application. */
export function IntegrationsPage() {
  const { config, translate, navigate } = useBaseState({ name: 'integration-page', className: 'IntegrationsPage' });
  const loaded = useQuery((login) => login.get(OtherRepo).getIntegrationsList({}));
  const ifAllowed = useRolePermission();

  const open = async (integration: Integrations) => {
    const { name, route, isConfigurationAvailableOnMobile, documentation } = integration;
    if (!isConfigurationAvailableOnMobile || !isTracker(route))
      return navigate(WebFeatureScreen, { title: name, url: documentation || `${config.webSiteUrl}help/` });
    const saved = await navigate(UpdateIntegrationsPage, { route, name });
    if (!saved) return;
    const changed = { ...integration, isConfigured: !!saved[route] };
    loaded.change((all) => all.map((one) => (one.id === changed.id ? changed : one)));
  };
  return (
    <>
      <DravikAppBar title={translate('integrations')} />
      <UiStateWidget loaded={loaded} placeholder={<CardShimmerWidget height={180} />}>
        {(integrations) => (
          <Box sx={{ flex: 1, overflowY: 'auto', p: 2, bgcolor: 'grey.100' }}>
            {integrations
              .filter(({ route }) => route !== 'salesforce')
              .map((integration) => (
                <IntegrationsItemWidget
                  key={integration.id}
                  integration={integration}
                  onTap={ifAllowed('upsert', () => void open(integration), integration.feature)}
                />
              ))}
          </Box>
        )}
      </UiStateWidget>
    </>
  );
}
