import { FailureMessages } from '#ui/failure';
import { CoreMessages } from '../core/core-messages.ts';

/** Where not even the application's frame could start: in place of the logo that waits for it. */
export function tellStartFailure(error: unknown): void {
  // eslint-disable-next-line no-console -- monitoring has not started
  console.error(error);
  const message = document.createElement('p');
  message.textContent = CoreMessages.START_FAILED;
  const retry = document.createElement('button');
  retry.textContent = FailureMessages.TRY_AGAIN;
  retry.onclick = () => location.reload();

  const splash = document.getElementById('splashscreen');
  splash?.classList.add('failed');
  splash?.setAttribute('role', 'alert');
  splash?.append(message, retry);
}
