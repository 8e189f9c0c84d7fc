/*
 * Serves one fixed survey form and collects its entries in the data of the service. The operations
 * first pass the form's hash to checkForm, so an unknown form is refused before anything else
 * happens. submitSurvey matches an entry with the fields of the form and then adds it to
 * surveyEntries, the list in which formEntryExist looks for an email.
 */
import { GraphQLError } from 'graphql';
import type { Context } from '../feature.ts';

/** The survey service is a service of its own, with an endpoint for everybody. */
export const typeDefs = /* GraphQL */ `
  type SurveyOption {
    hash: String
    text: String
  }
  type SurveyValidation {
    hash: String
    value: String
  }
  type SurveyField {
    hash: String
    name: String
    type: String
    note: String
    options: [SurveyOption]
    validations: [SurveyValidation]
  }
  type SurveyForm {
    description: String
    fields: [SurveyField]
  }
  type SurveyAnswer {
    field: SurveyField
    option: SurveyOption
  }
  type SurveyEntry {
    name: String
    fields: [SurveyAnswer]
  }
  input SubmitterInput {
    email: String
  }
  input EntryDataInput {
    fieldHash: String
    value: [String]
  }
  "For everybody, at /graphql/open of the survey service."
  type OpenSurveyQuery {
    formEntryExist(hash: String!, submitterEmail: String!): Boolean
    form(hash: String): SurveyForm
  }
  type OpenSurveyMutation {
    submitSurvey(submitter: SubmitterInput, formHash: String, data: [EntryDataInput]): SurveyEntry
  }
`;

type Answer = { fieldHash: string; value?: string[] | null };
type Entry = { submitter: { email: string }; formHash: string; data: Answer[] };

/**
 * The hash of an option is the hash of its field plus its place counted from 1, so the second
 * option of 'wh' is 'wh2'. Moving options therefore changes what a hash means. A required field
 * gets one validation, and submitSurvey takes a list that isn't empty as the sign that an answer
 * is needed.
 */
const fieldOf = (hash: string, type: string, isRequired: boolean, name: string, note: string, options: string[]) => ({
  hash,
  name,
  type,
  note,
  options: options.map((text, index) => ({ hash: `${hash}${index + 1}`, text })),
  validations: isRequired ? [{ hash: `${hash}v`, value: 'required' }] : [],
});

const form = {
  description: 'Help us to help your business',
  fields: [
    fieldOf('wh', 'radio', true, 'Where do most of your customers find you?', '', [
      'On WhatsApp',
      'On social media',
      'In my shop',
      'Through friends',
    ]),
    fieldOf('ti', 'checkbox', true, 'What takes most of your time?', 'Choose all that fit.', [
      'Answering messages',
      'Keeping the catalogue up to date',
      'Collecting payments',
      'Packing and delivery',
      'Finding new customers',
    ]),
    fieldOf('or', 'radio', false, 'How many orders do you get in a week?', 'A rough number will do.', [
      'Up to 10',
      '11 to 50',
      'More than 50',
    ]),
    fieldOf('st', 'radio', true, 'How long have you been selling online?', '', [
      'I am just starting',
      'Less than a year',
      'Longer than that',
    ]),
  ],
};

/**
 * The schema lets form be called without a hash; null and undefined are refused here like a wrong
 * one.
 */
function checkForm(hash: string) {
  if (hash !== 'jR') throw new GraphQLError('There is no such form');
}

/** The team of the demo business has taken part already. */
export const createData = () => ({
  surveyEntries: ['maya', 'sam', 'omar'].map((name): Entry => ({
    submitter: { email: `${name}@castova.example` },
    formHash: 'jR',
    data: [],
  })),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

type SurveyContext = Context;

export const operations = {
  formEntryExist: ({ hash, submitterEmail }: { hash: string; submitterEmail: string }, { data }: SurveyContext) => {
    checkForm(hash);
    // The comparison is exact, so another spelling in capitals counts as another submitter.
    return data.surveyEntries.some(({ submitter }) => submitter.email === submitterEmail);
  },
  form: ({ hash }: { hash: string }) => {
    checkForm(hash);
    return form;
  },
  /** Gives back each chosen option with its question. */
  submitSurvey: (entry: Entry, { data }: SurveyContext) => {
    checkForm(entry.formHash);
    // The loop goes over the form and not over the entry, so answers come out in the order of the
    // questions.
    const answers = form.fields.flatMap((field) => {
      // A field that is left out and one whose value is null both count as unanswered.
      const chosen = entry.data.find(({ fieldHash }) => fieldHash === field.hash)?.value ?? [];
      if (field.validations.length && !chosen.length) throw new GraphQLError(`Please answer: ${field.name}`);
      // One answer arises per chosen option: 'ti1' and 'ti3' give two with the same field. An
      // unknown hash gives an undefined option.
      return chosen.map((hash) => ({ field, option: field.options.find((option) => option.hash === hash) }));
    });
    // This must stand before the push, or a refused entry would be kept.
    if (answers.some(({ option }) => !option)) throw new GraphQLError('There is no such answer');
    data.surveyEntries.push(entry);
    return { name: form.description, fields: answers };
  },
};
