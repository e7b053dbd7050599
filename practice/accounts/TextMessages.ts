interface TextMessage {
  mobile: string;
  text: string;
}

/** What the broker sends to mobiles. One-time passwords count until they are used. */
export class TextMessages {
  readonly sent: TextMessage[] = [];
  onSend: (message: TextMessage) => void = () => undefined;
  private codes = new Map<string, string>();

  sendCode(mobile: string): void {
    const code = String(100000 + Math.floor(Math.random() * 900000));
    this.codes.set(mobile, code);
    this.send(mobile, `Dear customer, your one-time password is: ${code} .`);
  }

  /** The code that a mobile was sent last. */
  codeFor(mobile: string): string | undefined {
    return this.codes.get(mobile);
  }

  useCode(mobile: string, code: string): boolean {
    return this.codes.get(mobile) === code && this.codes.delete(mobile);
  }

  send(mobile: string, text: string): void {
    this.sent.push({ mobile, text });
    this.onSend({ mobile, text });
  }
}
