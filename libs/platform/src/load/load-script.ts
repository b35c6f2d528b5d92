interface Policy {
  createScriptURL(url: string): string;
}

const { trustedTypes } = globalThis as {
  trustedTypes?: { createPolicy(name: string, rules: Policy): Policy };
};
let policy: Policy | undefined;

/**
 * Runs a vendor's script. The security policy of a deployment that wants it names its host, and
 * "vendor-scripts" among the Trusted Types; without that, or with a blocker, this fails.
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
