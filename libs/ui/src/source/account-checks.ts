/** Checks with the backend that a value is not taken yet. The app provides it. */
export abstract class AccountChecks {
  /** Whether no account of any region has this e-mail address. */
  abstract isEmailUnique(email: string): Promise<boolean>;
  /** Whether nobody in the current school has the PIN. */
  abstract isPinUnique(pin: number): Promise<boolean>;
}
