import { BaseBloc } from '../base/BaseBloc.ts';

/** The steps that are left to set up the store and the customer relations. */
export class CheckListBloc extends BaseBloc {
  /** Loads the steps anew. */
  getCheckList = () => {};

  /** Whether one of the steps mentions a word. */
  mentions = (_word: string) => false;
}
