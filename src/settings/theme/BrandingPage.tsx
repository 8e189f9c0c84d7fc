/*
 * Edits a single switch of the store's theme. An `EditorBloc` loads the theme, turns it into the
 * form's value and saves that through `ThemeRepo`, while `EditorTab` shows the form around the
 * switch.
 */
import { EditorBloc } from '../../base/EditorBloc.ts';
import { useBloc } from '../../base/useBloc.ts';
import { storeVariables, type StoreData } from '../../store/Store.ts';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { ThemeRepo } from './ThemeRepo.ts';

/** Whether the store shows with what it is made. */
export function BrandingPage({ storeData }: { storeData: StoreData }) {
  const bloc = useBloc((login) => {
    // Loading and saving share these variables, so both concern the same store.
    const store = storeVariables(storeData);
    const { getStoreThemeBranding, setBrandingSetting } = login.get(ThemeRepo);
    return new EditorBloc(login, {
      load: () => getStoreThemeBranding(store),
      // A store without a theme, or with null for the branding, starts with the switch off.
      values: (theme) => ({ castovaBranding: !!theme?.castovaBranding }),
      save: (input) => setBrandingSetting({ ...store, input }),
      event: 'THEME_BRANDING_CONFIGURED',
      // An event property can't be left null here: an unknown state is reported as an empty text.
      properties: ({ id, castovaBranding }) => ({ 'Branding Id': id, 'Branding Enabled': castovaBranding ?? '' }),
    });
  });
  return (
    <EditorTab
      bloc={bloc}
      title="castova_branding"
      hint="branding_text_remove_castova"
      saved="successfully_updated_details"
      failure="common_text_generic_error"
    >
      <CommonStatusWidget form={bloc} name="castovaBranding" />
    </EditorTab>
  );
}
