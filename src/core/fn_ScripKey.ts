/** Who a scrip is: its segment, in both numberings, and its token there. */
export class fn_ScripKey {
  /** "0" a normal scrip, "1" a global one. */
  IsGlobal = '0';
  MktSegId: number | string = '';
  Token: number | string = '';
  MapMktSegId: number | string = '';
}
