interface TrustedTypes {
  readonly defaultPolicy: unknown;
  createPolicy(name: string, rules: { createScriptURL(url: string): string | null }): unknown;
}

/** The paths of our own scripts that are started from a plain URL. */
const OWN_SCRIPTS = [/^\/sorla-sw\.js$/, /^\/worker-[\w-]+\.js$/];
/** The identity SDK loads this script to finish a sign-in with Google or Microsoft. */
const SIGN_IN_SCRIPT = /^https:\/\/apis\.google\.com\/js\/api\.js\?onload=\w+$/;

export function isAllowedScript(url: string): boolean {
  const { href, origin, pathname } = new URL(url, location.href);
  const isOwn = origin === location.origin && OWN_SCRIPTS.some(path => path.test(pathname));
  return isOwn || SIGN_IN_SCRIPT.test(href);
}

/** Creates the default Trusted Types policy, which decides on every script that is loaded by a plain URL. */
export function installScriptPolicy(): void {
  const { trustedTypes } = globalThis as { trustedTypes?: TrustedTypes };
  if (!trustedTypes || trustedTypes.defaultPolicy) return;
  trustedTypes.createPolicy('default', {
    createScriptURL: url => (isAllowedScript(url) ? url : null),
  });
}
