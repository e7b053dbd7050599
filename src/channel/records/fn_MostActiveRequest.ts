import { fn_TopGainerRequest } from './fn_TopGainerRequest';

/** Asks for the scrips of a segment that traded most. */
export class fn_MostActiveRequest extends fn_TopGainerRequest {}
