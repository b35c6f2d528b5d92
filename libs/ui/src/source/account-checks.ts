/** Asks the backend whether a value is still available. The application provides it. */
export abstract class AccountChecks {
  /** Whether no account in any region has this e-mail address. */
  abstract isEmailUnique(email: string): Promise<boolean>;
  /** Whether nobody in the current school has the PIN. */
  abstract isPinUnique(pin: number): Promise<boolean>;
}
