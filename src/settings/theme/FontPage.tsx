/*
 * Lets the user choose a heading font and a text font from a list that is loaded apart from the
 * store's own choice. `ThemeFontBloc` holds both loads; the page waits for the list before it
 * shows the form. The form may hide a stored text font, so checking and saving have to fall back
 * to the stored one.
 */
import { Box, Link } from '@mui/material';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import type { Loaded } from '../../base/Loaded.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { storeVariables, type StoreData } from '../../store/Store.ts';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { FormWidgetShimmer } from '../../widget/states.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { WebViewPage } from '../../widget/WebViewPage.tsx';
import { ThemeRepo, type StoreThemeSetting } from './ThemeRepo.ts';

type Fonts = Pick<StoreThemeSetting, 'displayFont' | 'bodyFont'>;

/** The two fonts of a store. A stored one that isn't shown as chosen stays until another one is. */
class ThemeFontBloc extends EditorBloc<Fonts, Fonts, StoreThemeSetting> {
  readonly fonts: Loaded<readonly string[]>;

  /**
   * The callbacks given to `super` may use `this` only because they are arrow functions that run
   * later; reading it before `super` returns would throw.
   */
  constructor(login: LoginModule, storeData: StoreData) {
    const store = storeVariables(storeData);
    const { getStoreThemeFont, addStoreThemeFont, getGoogleFont } = login.get(ThemeRepo);
    super(login, {
      load: () => getStoreThemeFont(store),
      // Without a font for the headings, none is shown as chosen.
      values: ({ displayFont, bodyFont } = { displayFont: '', bodyFont: '' }) => ({
        displayFont,
        bodyFont: displayFont && bodyFont,
      }),
      checks: {
        displayFont: required('common_text_select_option'),
        // An empty field passes when a text font is stored. With '' and 'Lato' stored, the form
        // shows neither; choosing 'Roboto' for the headings is then enough.
        bodyFont: (font) => (font || this.item?.bodyFont ? undefined : 'common_text_select_option'),
      },
      // The check above lets an empty text font through only when one is stored, which is what the
      // `!` relies on. In that example 'Roboto' and 'Lato' are sent, so the hidden font isn't
      // overwritten with an empty one.
      save: ({ displayFont, bodyFont }, stored) =>
        addStoreThemeFont({ ...store, input: { displayFont, bodyFont: bodyFont || stored!.bodyFont } }),
      event: 'THEME_FONTS_CONFIGURED',
      properties: ({ id, displayFont, bodyFont }) => ({
        'Font Id': id,
        'Font Body Font': bodyFont,
        'Font Display Font': displayFont,
      }),
    });
    // `loads` is inherited, so it can be called only after `super`.
    this.fonts = this.loads(getGoogleFont);
  }
}

const GOOGLE_FONTS = 'https://fonts.google.com/';

/** The fonts of a store's headings and texts. */
export function FontPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate } = useBaseState();
  const bloc = useBloc((login) => new ThemeFontBloc(login, storeData));
  const website = translate('google_fonts_official_website');
  return (
    <UiStateWidget loaded={bloc.fonts} placeholder={<FormWidgetShimmer />}>
      {(fonts) => (
        <EditorTab
          bloc={bloc}
          title="fonts"
          hint="theme_text_font_text"
          saved="successfully_updated_details"
          failure="common_text_generic_error"
        >
          <Box>
            <Link component="button" onClick={() => void navigate(WebViewPage, { title: website, url: GOOGLE_FONTS })}>
              {website}
            </Link>
          </Box>
          {(['displayFont', 'bodyFont'] as const).map((name) => (
            <DropDownField
              key={name}
              form={bloc}
              name={name}
              label={name === 'displayFont' ? 'display_font' : 'body_font'}
              items={fonts}
            >
              {(font) => font}
            </DropDownField>
          ))}
        </EditorTab>
      )}
    </UiStateWidget>
  );
}
