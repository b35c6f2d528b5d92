import { CoreMessages } from '../core/core-messages.ts';

/** Replaces the splash screen's logo with a message when Angular itself could not start. */
export function showStartFailure(error: unknown): void {
  console.error(error);
  const message = document.createElement('p');
  message.textContent = CoreMessages.START_FAILED;
  const retry = document.createElement('button');
  retry.textContent = CoreMessages.TRY_AGAIN;
  retry.onclick = () => location.reload();

  const splash = document.getElementById('splashscreen');
  splash?.classList.add('failed');
  splash?.setAttribute('role', 'alert');
  splash?.append(message, retry);
}
