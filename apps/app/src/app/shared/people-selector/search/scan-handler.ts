/*
 * Looks up the person behind a typed, scanned or photographed ID and submits them if exactly one
 * selectable person has it. `submitBarcode` and `openCamera` both pass through `enqueue`, which
 * runs one scan at a time and waits for the submitter first. `actOn` then submits, or shows why it
 * can't, and may put the camera back in the queue.
 */
import { DestroyRef, InjectionToken, Service, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { BarcodeScanner } from '#app/core/barcode-scanner/barcode-scanner.ts';
import { readScannedId } from '#app/shared/qr-code/qr-code-payload.ts';
import type { ScanSource } from '../people-selector-form.ts';
import { PeopleSelectorSearchMessages as messages } from '../people-selector-messages.ts';
import { PeopleSelectorService } from '../people-selector-service.ts';
import { OpenForm } from '../state/open-form.ts';
import { Submitter } from '../state/submitter.ts';

/**
 * Shorter barcode input is dropped without a message. IDs from the camera are not held to this.
 */
const SHORTEST_TYPED_ID = 3;
/** A phone held above a card would read it again and again. In milliseconds. */
const RESCAN_LOCKOUT = 10_000;
/**
 * Milliseconds a message gets before the camera may cover it.
 */
const RESCAN_PAUSE = 2000;

const pauseToRead = () => new Promise(resolve => setTimeout(resolve, RESCAN_PAUSE));

/** The last scan of the camera, which is remembered after the selector closes. */
const LAST_CAMERA_SCAN = new InjectionToken('last camera scan', {
  // One object for the whole app. `accept` writes into it, so the next `ScanHandler` still knows
  // the last ID.
  factory: () => ({ value: '', timestamp: 0 }),
});

/** Submits the people with scanned IDs, one after the other. It doesn't change the selection. */
@Service({ autoProvided: false })
export class ScanHandler {
  private readonly destroyRef = inject(DestroyRef);
  private readonly form = inject(OpenForm);
  private readonly lastScan = inject(LAST_CAMERA_SCAN);
  private readonly runtime = inject(AppRuntimeService);
  private readonly scanner = inject(BarcodeScanner);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly submitter = inject(Submitter);
  private readonly failures = inject(FailureService);
  /**
   * Counts the running scan as well as those behind it.
   */
  private readonly waiting = signal(0);
  private queue = Promise.resolve();

  readonly isBusy = computed(() => this.waiting() > 0);

  constructor() {
    inject(PeopleSelectorService)
      .eventWhen('open-camera')
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.openCamera());
  }

  async submitBarcode(text: string): Promise<void> {
    // Input without a readable ID is looked up as it stands, whereas `readCamera` reports it as an
    // error.
    const id = readScannedId(text) ?? text.trim();
    if (id.length >= SHORTEST_TYPED_ID) await this.enqueue(() => this.actOn(id, 'barcode'));
  }

  openCamera(): Promise<void> {
    return this.enqueue(async () => {
      const id = await this.readCamera();
      if (!id) return;
      // The lockout concerns native apps only; elsewhere `accept` isn't called and nothing is
      // remembered.
      if (!this.runtime.isNativeApp() || this.accept(id)) return this.actOn(id, 'camera');

      await this.complainAndReopen(messages.SAME_ID);
    });
  }

  private async complainAndReopen(message: string): Promise<void> {
    const complaint = this.snackBar.error(message);
    await pauseToRead();
    complaint.dismiss();
    // Must not be awaited. This runs inside a queued scan, and the new one starts only after that
    // has ended, so each would wait for the other.
    void this.openCamera();
  }

  private enqueue(scan: () => Promise<void>): Promise<void> {
    this.waiting.update(count => count + 1);
    // The queue is replaced at once, so calls made in quick succession keep their order. Scans
    // still waiting when the selector closes are skipped but counted down. A scan has to handle
    // its own errors, since a rejection would hold up those behind it.
    return (this.queue = this.queue.then(async () => {
      await this.submitter.whenIdle();
      if (!this.destroyRef.destroyed) await scan();
      this.waiting.update(count => count - 1);
    }));
  }

  private async readCamera(): Promise<string | undefined> {
    try {
      const { cancelled, text } = await this.scanner.scan(['barcode', 'qrcode'], this.form.title);
      if (cancelled) return undefined;
      const id = readScannedId(text);
      // Caught just below, where its message is shown, except in the iOS app, which shows none.
      if (id === undefined) throw new Error(messages.QR_ERROR);
      return id;
    } catch (error) {
      if (!this.runtime.isNativeApp('ios')) {
        this.snackBar.error((error instanceof Error && error.message) || messages.CAMERA_ERROR);
      }
      return undefined;
    }
  }

  private accept(value: string): boolean {
    const timestamp = Date.now();
    const last = this.lastScan;
    // An ID accepted at 0 ms is refused at 8000 and at exactly 10,000, but accepted at 10,001,
    // because a refusal doesn't renew the timestamp. Another ID in between replaces it and ends
    // the lockout.
    if (last.value === value && timestamp - last.timestamp <= RESCAN_LOCKOUT) return false;
    Object.assign(last, { value, timestamp });
    return true;
  }

  private async actOn(id: string, source: ScanSource): Promise<void> {
    try {
      const holders = await this.form.findByStudentId(id, source);
      // The selector may have closed during the lookup, and then nothing may be submitted.
      if (!holders || this.destroyRef.destroyed) return;
      // If two people hold the ID and one is disabled, the other is submitted. `holder` is only
      // needed to name somebody when all of them are disabled.
      const people = holders.filter(({ disabled }) => !disabled);
      const [holder] = holders;
      if (people.length === 1) {
        const isDone = await this.submitter.submit(people, { source });
        // The page may already have asked for the camera, which would cover the message.
        if (!isDone && source === 'camera') await pauseToRead();
      } else if (people.length) this.snackBar.error(messages.SEVERAL(id));
      else if (holder)
        this.snackBar.error(messages.NOT_SELECTABLE(holder.displayName, holder.status));
      else if (source === 'camera' && this.form.activePage().scansBeyondList) {
        // Somebody who scans a queue of students continues with the next one.
        await this.complainAndReopen(messages.NOBODY(id));
      } else this.snackBar.error(messages.NOBODY(id));
    } catch (error) {
      this.failures.show(messages.LOOKUP_ERROR(id), error);
      // A failed barcode lookup ends with the message, as there is no camera to reopen.
      if (source !== 'camera') return;
      await pauseToRead();
      if (this.form.activePage().scansBeyondList) void this.openCamera();
    }
  }
}
