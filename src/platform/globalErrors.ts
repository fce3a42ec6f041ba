type Handler = (error: unknown, fatal: boolean) => void;

interface ErrorUtils {
  setGlobalHandler(handler: (error: unknown, isFatal?: boolean) => void): void;
}

/** Replaces the runtime's handler for uncaught script errors; false when the runtime has none. */
export function replaceGlobalErrorHandler(handler: Handler): boolean {
  const utils = (globalThis as { ErrorUtils?: ErrorUtils }).ErrorUtils;
  if (typeof utils?.setGlobalHandler !== 'function') return false;
  utils.setGlobalHandler((error, isFatal) => handler(error, isFatal === true));
  return true;
}
