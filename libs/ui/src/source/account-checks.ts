/** Asks the backend whether an account may have a value. The app provides it. */
export abstract class AccountChecks {
  /** Whether no account of any region has the address. */
  abstract isEmailUnique(email: string): Promise<boolean>;
  /** Whether nobody in the current school has the PIN. */
  abstract isPinUnique(pin: number): Promise<boolean>;
}
