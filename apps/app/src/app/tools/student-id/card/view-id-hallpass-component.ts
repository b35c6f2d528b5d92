/*
 * Shows one hall pass with its remaining time and, for those who may, a button to end it. The pass
 * and a ticking clock give the status, from which the visibility, the countdown and the overdue
 * colours follow. Ending the pass here hides it through a local flag, while the spoken
 * announcement waits for the service's event.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  hallPassTimeFormat,
  isPassRunning,
  passStatusOf,
} from '#domain/hall-pass/hall-pass-status.ts';
import { passEndingRules } from '#domain/hall-pass/hall-pass-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import type { HallPass } from '#generated/hall_pass';
import { Announcer } from '#ui/announce/announcer.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { HpmActionMessages } from '#app/school/hall-pass/hall-pass-messages.ts';
import { HallPassService } from '#app/school/hall-pass/hall-pass-service.ts';
import { injectPassTime } from '#app/school/hall-pass/inject-pass-time.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { isLight } from './card-rules.ts';
import { ViewIdMessages } from './view-id-messages.ts';

const OVERDUE_COLORS = { color: '#d02a2a', background: '#fbebeb' };
/**
 * The background of a pass whose type has no colour of its own.
 */
const DEFAULT_PASS_COLOR = '#003366';

/** The holder's running pass with its countdown. It disappears when the pass is over. */
@Component({
  selector: 'sl-view-id-hallpass',
  imports: [SlBtnComponent, SlIconComponent],
  template: `
    @let pass = activePass();
    <sl-icon [iconName]="pass.typeInfo?.bannerHash || 'sl-hallpass-menu'" />
    <div>
      <b class="lines lines-1">{{ pass.typeInfo?.name }}</b>
      @if (approver(); as name) {
        <small class="lines lines-1">{{ messages.APPROVED_BY + name }}</small>
      }
      @if (pass.note) {
        <small class="lines lines-1"
          ><i>{{ messages.NOTE + pass.note }}</i></small
        >
      }
    </div>
    <span role="timer">{{ time() }}</span>
    @if (canEndPass()) {
      <sl-btn
        variant="outlined"
        size="small"
        [class.not-on-phones]="!rules().canEndOnMobile"
        [canGrow]="false"
        [loading]="isEnding()"
        (pressed)="endPass()"
      >
        {{ messages.END }}
      </sl-btn>
    }
  `,
  styles: `
    :host {
      --sl-icon-size: 1.75rem;
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.75rem;
      padding: 0.75rem 0.75rem 0.75rem 1rem;
      border-radius: var(--sl-radius-xlarge);
    }
    :host([hidden]) {
      display: none;
    }
    div {
      flex: 1 1 6rem;
      min-width: 0;
    }
    b {
      font: var(--sl-type-header-xs);
    }
    small {
      font: var(--sl-type-body-xs);
    }
    span {
      font: 700 1.5rem/1.75rem var(--sl-font);
      font-variant-numeric: tabular-nums;
    }
    sl-btn {
      margin-left: auto;
    }
    @media (orientation: portrait) and (max-width: 600px),
      (orientation: landscape) and (max-width: 1023px) {
      .not-on-phones {
        display: none;
      }
    }
  `,
  host: { '[hidden]': '!showPass()', '[style]': 'colors()' },
})
export class ViewIdHallpassComponent {
  private readonly hallPasses = inject(HallPassService);
  private readonly now = injectPassTime();
  private readonly permissions = inject(PermissionsService);
  private readonly root = inject(RootService);
  private readonly sorla = inject(SorlaFacade);

  /** The hash of the ID's holder. */
  readonly hash = input.required<string>();
  readonly activePass = input.required<HallPass>();

  protected readonly messages = ViewIdMessages;
  protected readonly isEnding = signal(false);
  /**
   * Hides the pass as soon as the request has succeeded, without waiting for the parent to pass in
   * new data.
   */
  private readonly isEnded = signal(false);
  /**
   * Depends on the clock as well as on the pass, so a pass can stop running without any new input.
   */
  private readonly status = computed(() => passStatusOf(this.activePass(), this.now()));
  protected readonly showPass = computed(() => !this.isEnded() && isPassRunning(this.status()));

  /**
   * Counts in whole seconds, is negative once the pass is overdue and undefined for a pass without
   * an expiry.
   */
  private readonly remainingTime = computed(() => {
    const { expire } = this.status();
    // Each time is cut to full seconds before the subtraction, so the countdown changes together
    // with the clock's seconds. With an expiry at 600,000 ms and the clock at 540,500 ms, it is
    // 600 − 540 = 60, where rounding down the difference would give 59.
    return expire && Math.floor(+expire / 1000) - Math.floor(+this.now() / 1000);
  });
  protected readonly time = computed(() => {
    // Compared with undefined below, because 0 seconds left is a time to display and not a missing
    // one.
    const seconds = this.remainingTime();
    return seconds === undefined ? '' : hallPassTimeFormat(seconds);
  });
  protected readonly colors = computed(() => {
    // A pass without an expiry counts as 0 here and so is never overdue. The colours change at −1,
    // one second after the countdown has reached 0.
    if ((this.remainingTime() ?? 0) < 0) return OVERDUE_COLORS;
    const { color = '' } = this.activePass().typeInfo ?? {};
    // The text must stay readable on a colour that comes from the pass type. On '#fc0', with a
    // brightness of about 196, it is dark blue, and on a colour below 128 it is white.
    return {
      background: color || DEFAULT_PASS_COLOR,
      color: isLight(color) ? '#003366' : '#ffffff',
    };
  });

  /**
   * Empty if the holder is the author of the pass, since nobody else approved it, or if the author
   * has no hash to compare.
   */
  protected readonly approver = computed(() => {
    const author = this.activePass().authorPersonView;
    const isOther = author?.personHash && author.personHash !== this.hash();
    return isOther ? `${author.firstName} ${author.lastName}` : '';
  });
  /**
   * The two rules work differently: `studentCanEnd` helps decide whether the button is rendered,
   * while `canEndOnMobile` only sets a class that hides it on small screens.
   */
  protected readonly rules = computed(() =>
    passEndingRules(this.activePass().typeInfo, key => this.sorla.getSetting(key)),
  );
  /**
   * The permission replaces `studentCanEnd` but not `canEndOnMobile`, so the button can be hidden
   * on phones for managers too.
   */
  protected readonly canEndPass = computed(
    () => this.permissions.hasPermission(Permission.HALL_PASS_MANAGE) || this.rules().studentCanEnd,
  );

  constructor() {
    const announcer = inject(Announcer);
    // Listens to the service instead of announcing in `endPass`, so an end that the service
    // reports for another reason is announced too. Events for other passes are ignored.
    // `takeUntilDestroyed` without an argument needs an injection context, so this must stay in
    // the constructor.
    this.hallPasses.hallPassDidEnd$.pipe(takeUntilDestroyed()).subscribe(id => {
      if (id === this.activePass().id) announcer.say(HpmActionMessages.END_SUCCESS);
    });
  }

  protected async endPass(): Promise<void> {
    this.isEnding.set(true);
    const ending = this.hallPasses.expireHallPass(this.activePass().id);
    // True hides the pass. False leaves it on screen, and the button can be pressed again once
    // `isEnding` is reset.
    this.isEnded.set(await this.root.addLoadingPromise(ending));
    this.isEnding.set(false);
  }
}
