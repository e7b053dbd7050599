/** Writes a line for whoever looks into the device's console; it never holds a request or a reply. */
export function SocketConsoleLogs(text: string): void {
  // eslint-disable-next-line no-console
  console.debug(`***************** ${new Date().toTimeString()} Socket ${text}`);
}

/** What a close or error event tells about its connection. */
export function describeEvent(client: WebSocket, event: Event & Partial<CloseEvent>): string {
  const { code, reason, wasClean, type } = event;
  return (
    `URL : ${client.url}, State : ${client.readyState}, code : ${code}, reason : ${reason}, ` +
    `wasClean : ${wasClean}, type : ${type}`
  );
}
