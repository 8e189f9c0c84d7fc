import { Box } from '@mui/material';
import { Fragment, useId, type ReactNode } from 'react';
import { useInput, type FieldProps } from '../base/useField.ts';
import { carouselStyle } from './carouselStyle.ts';
import { idOf, showChosen, type Choice, type ChoiceProps } from './choices.ts';
import { FieldLabel, useLabel, type LabelProps } from './CustomFormTextField.tsx';
import { ErrorText } from './fields.tsx';
import type { ToggleProps } from './toggles.tsx';

type Look<Item> = Partial<Pick<LabelProps, 'label' | 'isOptional'>> & {
  /** So many chips stand side by side, all as wide, or fewer in large text. Otherwise each is as wide as its text. */
  columns?: number;
  /** They stand in one row that is scrolled sideways, about three to the screen's width. */
  isRow?: boolean;
  /** Stands between the label and the chips. */
  hint?: ReactNode;
  /** Draws an item as one of the toggles, such as `CustomToggleButton`, which gets the second argument. */
  children: (item: Item, chip: Pick<ToggleProps<Item>, 'value' | 'isSelected' | 'onChanged'>) => ReactNode;
};

type Props<Values extends object, Item extends Choice> = ChoiceProps<Values, Item> &
  Look<Item> & {
    /** Whether a second tap takes the choice back. */
    isClearable?: boolean;
  };

/** One of several items in a form, each on a chip. */
export function ChipsField<Values extends object, Item extends Choice>(props: Props<Values, Item>) {
  const { form, name, isClearable = false, ...look } = props;
  const { value, error, onChanged } = useInput<Choice | null>(form, name);
  const choose = (item: Item, isChosen: boolean) => {
    if (isChosen) onChanged(item);
    else if (isClearable) onChanged(typeof item === 'string' ? '' : null);
  };
  return <Chips {...look} error={error} chosenIds={[idOf(value)]} onTap={choose} />;
}

type ManyProps<Values extends object, Item extends Choice> = FieldProps<Values, readonly Item[]> &
  Look<Item> & { items: readonly Item[] };

/** Any number of them. */
export function ManyChipsField<Values extends object, Item extends Choice>(props: ManyProps<Values, Item>) {
  const { form, name, ...look } = props;
  const { value, error, onChanged } = useInput<readonly Item[]>(form, name);
  const toggle = (item: Item, isChosen: boolean) =>
    onChanged(isChosen ? [...value, item] : value.filter((other) => idOf(other) !== idOf(item)));
  return <Chips {...look} error={error} chosenIds={value.map(idOf)} onTap={toggle} />;
}

type ChipsProps<Item> = Look<Item> & {
  items: readonly Item[];
  chosenIds: readonly string[];
  error?: string;
  onTap: (item: Item, isChosen: boolean) => void;
};

function Chips<Item extends Choice>(props: ChipsProps<Item>) {
  const { label, isOptional, columns, isRow, hint, items, chosenIds, error, onTap, children } = props;
  const labelId = useId();
  return (
    <div role="group" aria-labelledby={labelId}>
      {label && <ChipsLabel id={labelId} label={label} isOptional={isOptional} />}
      {hint && <Box sx={{ mb: 1 }}>{hint}</Box>}
      <Box
        ref={isRow ? showChosen : undefined}
        sx={{ gap: 1, ...(isRow ? rowStyle : columns ? gridOf(columns) : { display: 'flex', flexWrap: 'wrap' }) }}
      >
        {items.map((item) => (
          <Fragment key={idOf(item)}>
            {children(item, {
              value: item,
              isSelected: chosenIds.includes(idOf(item)),
              onChanged: (chosen) => onTap(item, chosen !== undefined),
            })}
          </Fragment>
        ))}
      </Box>
      <ErrorText error={error} />
    </div>
  );
}

const ChipsLabel = ({ id, ...label }: LabelProps & { id: string }) => (
  <FieldLabel id={id}>{useLabel(label)}</FieldLabel>
);

const rowStyle = {
  ...carouselStyle,
  '& > *': { flex: 'none', width: 'max(9ch, 30%)' },
};

const gridOf = (columns: number) => ({
  display: 'grid',
  gridTemplateColumns: `repeat(auto-fill, minmax(max(9ch, ${100 / (columns + 1)}%), 1fr))`,
});
