/*
 * Runs one query for funnels and tags and uses its result twice: a listener hands the offered ids
 * to the form, and the render function draws both fields from the same lists. The form holds
 * nothing but ids, so a name and a colour are looked up again in the loaded lists whenever a
 * choice is drawn.
 */
import { Skeleton } from '@mui/material';
import type { FormOf } from '../base/FormBloc.ts';
import { idsOf } from '../base/ListRequest.ts';
import { useQuery } from '../base/useBloc.ts';
import { useListen } from '../toolkit/streams.ts';
import { ManyChipsField } from '../widget/ChipsField.tsx';
import { getColorFromCode } from '../widget/ColorPickerWidget.tsx';
import { DropDownField } from '../widget/DropDownField.tsx';
import { CustomToggleButton } from '../widget/toggles.tsx';
import { UiStateWidget } from '../widget/UiStateWidget.tsx';
import { ContactsRepo } from './ContactsRepo.ts';

type Values = { readonly funnelId: string; readonly tagIds: readonly string[] };
type Colored = { readonly id: string; readonly name: string; readonly color: string };

/**
 * The id has to be among the items: for an unknown one, find gives undefined and taking it apart
 * throws. The property names count too, since a tag's toggle gets the result spread into its
 * props.
 */
const textOf = (items: readonly Colored[], id: string) => {
  const { name, color } = items.find((item) => item.id === id)!;
  return { title: name, selectedColor: getColorFromCode(color, 'var(--text)') };
};

/** One of the funnels and any of the tags that the business has for its contacts. */
export function FunnelTagFields({ form }: { form: FormOf<Values> }) {
  const loaded = useQuery((login) => login.get(ContactsRepo).getFunnelsTags());
  useListen(loaded.state, (next) => {
    // In the other states the form's choice stays untouched, so a query that is still loading
    // can't be taken for one that offers nothing.
    if (next.state !== 'completed') return;
    form.keepOffered('funnelId', idsOf(next.data.funnels));
    form.keepOffered('tagIds', idsOf(next.data.tags));
  });
  return (
    <UiStateWidget loaded={loaded} placeholder={<FieldShimmer lines={6} />}>
      {({ funnels, tags }) => (
        <>
          <DropDownField form={form} name="funnelId" label="funnel" items={idsOf(funnels)}>
            {(id) => {
              const { title, selectedColor } = textOf(funnels, id);
              return <span style={{ color: selectedColor }}>{title}</span>;
            }}
          </DropDownField>
          <ManyChipsField form={form} name="tagIds" label="tags" items={idsOf(tags)}>
            {(id, chip) => <CustomToggleButton {...chip} {...textOf(tags, id)} />}
          </ManyChipsField>
        </>
      )}
    </UiStateWidget>
  );
}

/** Stands for a field whose choices are loading, with so many lines of them. */
export const FieldShimmer = ({ lines = 1 }) => (
  <div>
    <Skeleton variant="rounded" width={80} height={20} sx={{ mb: '6px' }} />
    <Skeleton variant="rounded" height={lines * 45} />
  </div>
);
