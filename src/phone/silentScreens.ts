/**
 * Accepts screens and traces but records nothing; ending a trace does nothing either.
 */
export const setCurrentScreen = async (_name: string, _className: string) => {};

export const startTrace = async (_name: string) => () => {};
