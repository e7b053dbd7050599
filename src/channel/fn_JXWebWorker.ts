/** The bridge between request topics and the streaming channel. */
export class fn_JXWebWorker {
  private subscriptions: string[] = [];

  DoRequestUnRegister(): void {
    this.subscriptions = [];
  }
}
