interface Guest {
  email: string;
  mobile: string;
}

/** People who look around without an account. */
export class Guests {
  readonly all: Guest[] = [];
  /** Mobiles whose owner has given the code; each lets one guest in. */
  readonly confirmed = new Set<string>();

  knows({ email, mobile }: Guest): boolean {
    return this.all.some((guest) => guest.email === email && guest.mobile === mobile);
  }

  add(guest: Guest): void {
    if (!this.knows(guest)) this.all.push(guest);
  }
}
