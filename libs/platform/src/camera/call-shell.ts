/**
 * Calls a plugin and settles in a later task. A plugin calls back while its native view is still
 * closing, and opening another view at that moment fails.
 */
export function callShell<T>(
  call: (onResult: (result: T) => void, onError: (error: unknown) => void) => void,
): Promise<T> {
  return new Promise<T>(call).finally(() => new Promise(resolve => setTimeout(resolve)));
}
