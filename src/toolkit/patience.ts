/** How long, in milliseconds, anybody is kept waiting for an answer of the service. The request itself goes on for longer. */
export const PATIENCE = 10_000;
