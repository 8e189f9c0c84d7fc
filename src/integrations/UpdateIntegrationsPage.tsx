import { EditorBloc } from '../base/EditorBloc.ts';
import type { PermissionModule } from '../base/PermissionModule.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';
import { EditorView } from '../widget/EditorView.tsx';
import { OtherRepo, type Tracker, type TrackingIds } from './OtherRepo.ts';

const MODULES: Readonly<Record<Tracker, PermissionModule>> = {
  'facebook-pixel': 'INTEGRATION_FACEBOOK_PIXEL',
  'google-analytics': 'INTEGRATION_GOOGLE_ANALYTICS',
  'google-analytics-4': 'INTEGRATION_GOOGLE_ANALYTICS_4',
};

type Props = { route: Tracker; name: string; close: Close<TrackingIds> };

/** Connects the store with a service that counts its visitors. Closes with what was saved. */
export function UpdateIntegrationsPage({ route, name, close }: Props) {
  useBaseState({
    name: 'configured-integrations-page',
    className: 'UpdateIntegrationsPage',
    module: MODULES[route],
  });
  const bloc = useBloc((login) => {
    const { getIntegrationsDetails, updateIntegration } = login.get(OtherRepo);
    return new EditorBloc(login, {
      load: () => getIntegrationsDetails({}),
      values: (ids) => ({ id: ids?.[route] ?? '' }),
      save: ({ id }) => updateIntegration(route, id),
      event: 'INTEGRATION_CONFIGURED',
      properties: (ids) => ({ 'Integration Provider': route, 'Integration Configured': !!ids[route] }),
    });
  });
  return (
    <EditorView bloc={bloc} title={<>{name}</>} close={close}>
      <CustomFormTextField form={bloc} name="id" label={route === 'facebook-pixel' ? 'pixel_id' : 'tracking_id'} />
    </EditorView>
  );
}
