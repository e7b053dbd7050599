/** Asks for the values of indices. */
export class fn_IndexSubscriptionRequest {
  /** What the request carries after its template. */
  Data?: string;
}
