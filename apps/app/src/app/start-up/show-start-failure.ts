import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { CoreMessages } from '../core/core-messages.ts';

/** Replaces the splash screen's logo with a message when Angular itself could not start. */
export function showStartFailure(error: unknown): void {
  // eslint-disable-next-line no-console -- monitoring has not started
  console.error(error);
  const message = document.createElement('p');
  message.textContent = CoreMessages.START_FAILED;
  const retry = document.createElement('button');
  retry.textContent = FailureMessages.TRY_AGAIN;
  const reload = () => location.reload();
  retry.onclick = reload;
  addEventListener('online', reload);

  const splash = document.getElementById('splashscreen');
  splash?.classList.add('failed');
  splash?.setAttribute('role', 'alert');
  splash?.append(message, retry);
}
