import Bold from '@mui/icons-material/FormatBold';
import Italic from '@mui/icons-material/FormatItalic';
import BulletedList from '@mui/icons-material/FormatListBulleted';
import NumberedList from '@mui/icons-material/FormatListNumbered';
import Underline from '@mui/icons-material/FormatUnderlined';
import HideKeyboard from '@mui/icons-material/KeyboardHide';
import Redo from '@mui/icons-material/Redo';
import Undo from '@mui/icons-material/Undo';
import { Box } from '@mui/material';
import type { EditorProps } from '@tiptap/pm/view';
import { EditorContent, useEditor, useEditorState, type Editor } from '@tiptap/react';
import StarterKit from '@tiptap/starter-kit';
import { useEffect, useRef, useState } from 'react';
import type { FormBloc } from '../base/FormBloc.ts';
import { useField } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { hideKeyboard } from '../toolkit/keyboard.ts';
import { box, ErrorText } from '../widget/fields.tsx';
import { ToolbarButton } from '../widget/ToolbarButton.tsx';
import type { NoteParts } from './NoteParts.ts';
import { toPlainText } from './noteText.ts';

type Props = {
  form: FormBloc<{ readonly note: string }>;
  /** Has what the editor doesn't know. To what was typed it has to be put back before that is saved. */
  parts: NoteParts;
};

/** A text with formatting, which the form has as HTML. */
export function NoteField({ form, parts }: Props) {
  const translate = useTranslate();
  const { value, error, onChanged } = useField(form, 'note');
  /** The note as it stands in the editor. */
  const shown = useRef(value);
  const [options] = useState(() => ({
    injectCSS: false, // a built page has only the styles that it was built with
    extensions: [
      StarterKit.configure({ link: { openOnClick: false }, trailingNode: false }),
      ...parts.extensions(translate('note_text_fixed_part')),
    ],
    enableInputRules: ['bulletList', 'orderedList'],
    enablePasteRules: ['link'],
    ...read(value, parts),
    editorProps: {
      ...clipboard,
      attributes: { role: 'textbox', 'aria-multiline': 'true', 'aria-label': translate('notes') },
    },
  }));
  const editor = useEditor({
    ...options,
    onUpdate: (update) => {
      shown.current = update.editor.getHTML();
      onChanged(shown.current);
    },
  });
  useEffect(() => {
    if (value === shown.current) return;
    shown.current = value; // it was saved elsewhere
    const { content, parseOptions } = read(value, parts);
    editor.chain().setMeta('addToHistory', false).setContent(content, { parseOptions, emitUpdate: false }).run();
  }, [value, editor, parts]);
  return (
    <div>
      <Toolbar editor={editor} />
      <div>
        <Box sx={textStyle}>
          <EditorContent editor={editor} />
        </Box>
        <ErrorText error={error} />
      </div>
    </div>
  );
}

/** The note as the editor gets it. Its spaces stay, unless line breaks show that they only lay out the HTML. */
function read(note: string, parts: NoteParts) {
  const content = parts.takeOut(note);
  return { content, parseOptions: { preserveWhitespace: !content.includes('\n') } };
}

/** As HTML, cells would run together, and line breaks and emojis be lost that only a style or a picture makes. */
const UNFIT = /<(table|pre|img)\b|white-space[\w-]*: *(pre|break)/i;

/** Text is pasted and copied line by line, with the empty ones. So is what is unfit as HTML. */
const clipboard: EditorProps = {
  handlePaste: (view, { clipboardData }) => {
    const html = clipboardData?.getData('text/html') ?? '';
    if (html && !UNFIT.test(html)) return false;
    const text = clipboardData?.getData('text/plain') || toPlainText(html);
    return !!text && view.pasteText(text); // without the event, from which the editor would make numbered lists
  },
  clipboardTextParser: (text, place, _isPlain, { state: { schema } }) => {
    const toParagraph = (line: string) => schema.node('paragraph', null, line ? schema.text(line, place.marks()) : []);
    return schema.node('doc', null, text.split(/\r\n?|\n/).map(toParagraph)).slice(0);
  },
  clipboardTextSerializer: ({ content }) => content.textBetween(0, content.size, '\n', '\n'),
};

const textStyle = {
  ...box,
  px: 0,
  height: 400,
  overflowY: 'auto',
  '&:focus-within': { outline: '1px solid var(--primary)' },
  '& > div, & .tiptap': { minHeight: '100%' },
  '& .tiptap': { p: '16px 12px', outline: 'none', whiteSpace: 'break-spaces', overflowWrap: 'anywhere' },
  '& :is(p, ul, ol)': { m: 0 },
  '& [data-box]': { display: 'inline-block', width: 80, height: 60, borderRadius: 1, bgcolor: 'grey.300' },
  '& div[data-box]': { display: 'block', width: 'auto', my: 2 },
};

/** Each with what it is called where it is in force, and the command that it runs. */
const TOOLS = [
  ['bold', Bold, 'bold', 'toggleBold'],
  ['italic', Italic, 'italic', 'toggleItalic'],
  ['underline', Underline, 'underline', 'toggleUnderline'],
  ['bulleted_list', BulletedList, 'bulletList', 'toggleBulletList'],
  ['numbered_list', NumberedList, 'orderedList', 'toggleOrderedList'],
  ['undo', Undo, '', 'undo'],
  ['redo', Redo, '', 'redo'],
] as const;

function Toolbar({ editor }: { editor: Editor }) {
  const translate = useTranslate();
  const inForce = useEditorState({
    editor,
    selector: () => TOOLS.map(([, , name]) => !!name && editor.isActive(name)),
  });
  return (
    <Box
      role="toolbar"
      onMouseDown={(event) => event.preventDefault()} // the text keeps the focus, and the keyboard open
      sx={{ display: 'flex', overflowX: 'auto', '& [aria-pressed=true]': { color: 'primary.main' } }}
    >
      {TOOLS.map(([label, Icon, name, command], place) => (
        <ToolbarButton
          key={label}
          label={translate(label)}
          icon={<Icon />}
          isActive={name ? inForce[place] : undefined}
          hasDot={false}
          onTap={() => editor.chain().focus()[command]().run()}
        />
      ))}
      <ToolbarButton label={translate('hide_keyboard')} icon={<HideKeyboard />} onTap={hideKeyboard} />
    </Box>
  );
}
