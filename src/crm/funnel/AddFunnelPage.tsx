/*
 * Sets up the editor of funnels: AddFunnelBloc tells the general EditorBloc how to fill, check,
 * save and move a funnel, and AddFunnelPage shows it with the name and colour fields. Whether a
 * funnel was given decides between editing and adding, both for the title and for the request.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { coloredChecks, ColoredFields, coloredValues, type Colored } from '../../widget/BadgeColor.tsx';
import { archivable, EditorView } from '../../widget/EditorView.tsx';
import type { Funnel } from './Funnel.ts';
import { FunnelRepo } from './FunnelRepo.ts';

class AddFunnelBloc extends EditorBloc<Funnel, Colored> {
  constructor(login: LoginModule, funnel?: Funnel) {
    const funnels = login.get(FunnelRepo);
    super(login, {
      item: funnel,
      values: coloredValues,
      checks: coloredChecks,
      // A new funnel has no edited item, so its id is undefined and the service gets only the
      // input. With an id, the same operation changes that funnel.
      save: (values, edited) => funnels.addFunnel({ id: edited?.id, input: values }),
      move: ({ id }, action) => funnels.moveFunnel({ id, action }),
      kind: 'FUNNEL',
      // The colour is added only when isSaved is true. Otherwise false is spread, which adds no
      // key at all.
      properties: ({ id, name, color }, isSaved) => ({
        'Funnel Id': id,
        'Funnel Name': name,
        ...(isSaved && { 'Funnel Color': color }),
      }),
    });
  }
}

/** Adds a funnel, or edits the given one. Closes with what was done. */
export function AddFunnelPage({ funnel, close }: { funnel?: Funnel; close: Close<Funnel> }) {
  useBaseState(ScreenConstants.ADD_FUNNEL_PAGE);
  const bloc = useBloc((login) => new AddFunnelBloc(login, funnel));
  return (
    <EditorView bloc={bloc} title={funnel ? 'edit_funnel' : 'add_funnel'} actions={archivable('funnel')} close={close}>
      <ColoredFields form={bloc} />
    </EditorView>
  );
}
