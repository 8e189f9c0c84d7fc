/** How long, in milliseconds, anybody is kept waiting for an answer of the service. */
export const PATIENCE = 10_000;
