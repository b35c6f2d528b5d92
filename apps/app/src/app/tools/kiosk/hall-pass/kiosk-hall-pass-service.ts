/*
 * Translates hall pass types and passes into the offers, summaries and outcomes of the kiosk flow.
 * For a scanned student, existingPassOf may return a card whose button ends the running pass, and
 * pressing an offer creates a new one. Both actions answer with a KioskOutcome: a summary for
 * success, refusals for a denial, or undefined, which the flow treats as an error. Each callback
 * holds its own type, pass or person, so the service keeps nothing between students.
 */
import { Service, inject } from '@angular/core';
import { HallPassService } from '#app/school/hall-pass/hall-pass-service.ts';
import { reasonForStudent } from '#app/school/hall-pass/refusal-messages.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { isPassRunning, passStatusOf } from '#domain/hall-pass/hall-pass-status.ts';
import { passEndingRules, selfGrantedDuration } from '#domain/hall-pass/hall-pass-rules.ts';
import type { HallPass, HallPassType } from '#generated/hall_pass';
import type {
  KioskOutcome,
  KioskPass,
  KioskPerson,
  KioskSummary,
  KioskType,
} from '../flow/kiosk-flow-config.ts';
import { KioskHallPassMessages as Messages } from './kiosk-hall-pass-messages.ts';

/** Creates, finds and ends the passes of the student at the kiosk. */
@Service()
export class KioskHallPassService {
  private readonly hallPasses = inject(HallPassService);
  private readonly sorla = inject(SorlaFacade);

  /** A kiosk cannot ask a teacher, so types that need approval are left out. */
  async loadOffers(): Promise<KioskType[]> {
    // The filter returns a new array, so sorting in place leaves the fetched list as it was. Lower
    // numbers come first: priority 1 stands before priority 5.
    return (await this.hallPasses.getHallPassTypes(true, true, true))
      .filter(({ requireTeacherApproval }) => !requireTeacherApproval)
      .sort((a, b) => a.priority - b.priority)
      .map(type => ({
        key: `pass:${type.id}`,
        name: type.name,
        icon: type.bannerHash,
        color: type.color,
        act: person => this.createPass(type, person),
      }));
  }

  /** Returns the card for a student who is already out, with the button that ends the pass. */
  async existingPassOf(person: KioskPerson): Promise<KioskSummary | undefined> {
    const pass = await this.currentPassOf(person);
    if (!pass) return undefined;
    // The button keeps this very pass, so a press ends the one on the card without searching for
    // it again.
    const action = { label: Messages.BUTTON_END_PASS, run: () => this.endPass(pass, person) };
    return { ...this.toSummary(Messages.TITLE_ACTIVE_PASS, pass, person), action };
  }

  /** Returns an active or overdue pass, but not one that is scheduled for later. */
  async currentPassOf({ personHash }: KioskPerson): Promise<HallPass | undefined> {
    const passes = await this.hallPasses.getHallPassesForRecipient(personHash);
    // The status depends on the time, so it is worked out at the moment of the call. If several
    // passes are running, the first in the list wins.
    return passes.find(pass => isPassRunning(passStatusOf(pass, correctedTime())));
  }

  /**
   * Without an end time, expire stays undefined and nothing is converted.
   */
  timingOf({ expiredDateTime, typeInfo }: HallPass): KioskPass {
    const expire = expiredDateTime && fromDateTime(expiredDateTime);
    return { expire, endsManually: this.endsManually(typeInfo) };
  }

  /**
   * Accepts undefined because a pass may come without its type info.
   */
  endsManually(type: HallPassType | undefined): boolean {
    return passEndingRules(type, key => this.sorla.getSetting(key)).endsManually;
  }

  /**
   * Has three results. No answer gives undefined, a created pass gives a summary, and anything
   * else becomes a denial with the reasons worded for the student.
   */
  private async createPass(type: HallPassType, person: KioskPerson): Promise<KioskOutcome> {
    const result = await this.hallPasses.createHallPass(
      type.id,
      [person.personHash],
      selfGrantedDuration(type.defaultHallPassTime, key => this.sorla.getSetting(key)),
      { createdViaKiosk: true },
    );
    if (!result) return undefined;
    // The request names a single recipient, so the first entry is the pass of this student.
    const pass = result.passes[0]?.hallPass;
    // The type at hand replaces the type info of the response, so the card has its name, icon and
    // colour whatever the server sends back.
    if (pass)
      return this.toSummary(Messages.TITLE_PASS_CREATED, { ...pass, typeInfo: type }, person);
    // If the answer holds no errors either, the list is empty and the heading alone tells the
    // student about the denial.
    const refusals = result.errors.map(({ error }) => reasonForStudent(error));
    return { heading: Messages.DENIED, refusals };
  }

  private async endPass(pass: HallPass, person: KioskPerson): Promise<KioskOutcome> {
    const isEnded = await this.hallPasses.expireHallPass(
      pass.id,
      correctedTime(),
      person.personHash,
    );
    const summary = this.toSummary(Messages.TITLE_PASS_ENDED, pass, person);
    // Clearing the timing after the spread keeps the old end time off the card of a pass that is
    // over. The order matters, since a later property wins.
    return isEnded ? { ...summary, pass: undefined, staysOpen: true } : undefined;
  }

  private toSummary(title: string, pass: HallPass, person: KioskPerson): KioskSummary {
    // The defaults stand in only for undefined. Without type info the card gets an empty name and
    // the 'hallpass' icon, but an empty string in the type is kept.
    const { name = '', bannerHash: iconName = 'hallpass', color = '' } = pass.typeInfo ?? {};
    return { title, name, iconName, iconColor: color, person, pass: this.timingOf(pass) };
  }
}
