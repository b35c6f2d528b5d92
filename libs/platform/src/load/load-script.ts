interface Policy {
  createScriptURL(url: string): string;
}

const { trustedTypes } = globalThis as {
  trustedTypes?: { createPolicy(name: string, rules: Policy): Policy };
};
let policy: Policy | undefined;

/**
 * Runs a vendor's script. Fails if a blocker is active, or if the security policy of the deployment
 * doesn't name the script's host and allow "vendor-scripts" as a Trusted Types policy.
 */
export function loadScript(url: string): Promise<unknown> {
  return new Promise((resolve, reject) => {
    policy ??= trustedTypes?.createPolicy('vendor-scripts', { createScriptURL: url => url });
    const script = document.createElement('script');
    script.onload = resolve;
    script.onerror = () => reject(new Error(`No script from ${new URL(url).host}`));
    script.src = policy?.createScriptURL(url) ?? url;
    document.head.append(script);
  });
}
