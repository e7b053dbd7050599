/** A product that can be chosen: its code, and what the broker calls it. */
export class fn_GetProductType {
  constructor(
    readonly ProductTypeID: string,
    readonly ProductTypeName: string,
  ) {}
}
