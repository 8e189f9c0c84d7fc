/** What was to be sent couldn't be written to the phone first, which is probably full. */
export class UnwrittenException extends Error {}
