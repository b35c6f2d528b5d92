// Prints the content security policy for a deployment: `npm run -s policy -- path/to/config.json`.
import { readFileSync } from 'node:fs';
import {
  type PolicyConfig,
  contentSecurityPolicy,
} from '#domain/content-policy/content-security-policy.ts';

const [file = 'docs/config.sample.json'] = process.argv.slice(2);
const config = JSON.parse(readFileSync(file, 'utf8')) as PolicyConfig;
console.log(contentSecurityPolicy(config, 'CSP_NONCE'));
