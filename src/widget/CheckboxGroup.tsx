import { Box, Checkbox } from '@mui/material';
import { Fragment, useState, type ReactNode } from 'react';

type Props<Value> = {
  /** One row each. The other lists go with it, place by place. */
  values: readonly Value[];
  labels: readonly ReactNode[];
  secondaryValues: readonly ReactNode[];
  secondaryPrefix?: string;
  /** The selected values, when the owner keeps them. Otherwise the group does. */
  checked?: readonly Value[];
  onChange?: (isChecked: boolean, value: Value, index: number) => void;
  onSelected?: (selection: readonly Value[]) => void;
  /** What is drawn around each row. */
  itemBuilder?: (row: ReactNode, index: number) => ReactNode;
};

/** Check boxes of which any number can be selected, each with a title and something beside it, such as a price. */
export function CheckboxGroup<Value extends string | number>(props: Props<Value>) {
  const { values, labels, secondaryValues, secondaryPrefix = '', itemBuilder = (row) => row } = props;
  const [kept, setKept] = useState<readonly Value[]>([]);
  const selection = props.checked ?? kept;

  const toggle = (isChecked: boolean, value: Value, index: number) => {
    const others = selection.filter((other) => other !== value);
    const changed = isChecked ? [...others, value] : others;
    setKept(changed);
    props.onChange?.(isChecked, value, index);
    props.onSelected?.(changed);
  };

  return values.map((value, index) => {
    const row = (
      <Box component="label" sx={{ display: 'flex', alignItems: 'center', pr: '10px', fontSize: 14, fontWeight: 500 }}>
        <Checkbox
          size="small"
          checked={selection.includes(value)}
          onChange={(_, isChecked) => toggle(isChecked, value, index)}
        />
        <Box sx={{ flex: 1 }}>{labels[index]}</Box>
        {secondaryPrefix}
        {secondaryValues[index]}
      </Box>
    );
    return <Fragment key={value}>{itemBuilder(row, index)}</Fragment>;
  });
}
