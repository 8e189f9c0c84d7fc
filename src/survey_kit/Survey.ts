import { list, mapper, needed, numberText, readableList, record, text } from '../base/records.ts';

const FieldsGraphqlEntity = record({
  hash: numberText,
  name: text,
  type: text,
  note: text,
  options: list(record({ hash: numberText, text: numberText })),
  validations: list(record({ hash: numberText, value: text })),
});

/** Only a question without any rules can be skipped. */
const FieldsGraphQlResponseMapper = mapper(FieldsGraphqlEntity, ({ hash, options, validations, ...field }) => ({
  ...field,
  id: hash,
  options: options.filter((option) => option.hash && option.text),
  isRequired: validations.some(({ value }) => value.toLowerCase() === 'required'),
  canBeSkipped: !validations.length,
}));

/** One question of the survey. */
export type Fields = ReturnType<typeof FieldsGraphQlResponseMapper.map>;
export type Option = Fields['options'][number];

const SurveyGraphQlEntity = record({ description: text, fields: list(FieldsGraphQlResponseMapper) });

/** What can't be asked is left out: a question without an id or a text. */
export const SurveyResponseMapper = mapper(SurveyGraphQlEntity, ({ description, fields }) => ({
  description,
  fields: fields.filter(({ id, name }) => id && name),
}));

export type Survey = ReturnType<typeof SurveyResponseMapper.map>;

/** What the service has understood: each chosen option with its question. */
export const SubmittedSurveyGraphQlEntity = needed(
  record({
    name: text,
    fields: readableList(
      record({ field: needed(record({ name: text })), option: needed(record({ text: numberText })) }),
    ),
  }),
);

export type SubmittedSurvey = ReturnType<typeof SubmittedSurveyGraphQlEntity.fromJson>;
