import { bootstrapApplication } from '@angular/platform-browser';
import '#platform/opened-urls/opened-urls.ts';
import { createIdentity } from '#platform/identity/create-identity.ts';
import { installScriptPolicy } from '#platform/load/install-script-policy.ts';
import { AppComponent } from './app/app-component.ts';
import { appConfig } from './app/app-config.ts';
import { loadConfigJson } from './app/core/config/environment-config.ts';
import { showStartFailure } from './app/start-up/show-start-failure.ts';

// A function, because an `await` at the top level would split the start-up code into many files.
async function start(): Promise<void> {
  installScriptPolicy();
  const environment = await loadConfigJson();
  const identity = await createIdentity(environment.firebaseConfig);
  await bootstrapApplication(AppComponent, appConfig(environment, identity));
}

start().catch(showStartFailure);
