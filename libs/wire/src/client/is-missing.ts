import { Code } from '@connectrpc/connect';

/** Whether a call failed because there is no such record, or none that the user may see. */
export const isMissing = (error: unknown): boolean =>
  (error as { code?: Code } | undefined)?.code === Code.NotFound;
