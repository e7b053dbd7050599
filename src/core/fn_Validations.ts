import { fn_HashTable } from './fn_HashTable';

/** Gathers the errors of one validation run, field by field, and gives them as one text for a popup. */
export class fn_Validations {
  errorList = new fn_HashTable<string>();
  HasErrors = false;
  ErrorMessage = '';

  AddError(field: string, message: string | undefined): void {
    const known = this.errorList.getItem(field);
    const before = known ?? '';
    const separator = known !== undefined || this.errorList.length > 0 ? '\n' : '';
    this.errorList.setItem(field, before + separator + (message ?? ''));
    this.HasErrors = true;
    this.ErrorMessage = this.errorList.values().join('');
  }

  RemoveAllErrors(): void {
    this.errorList.clear();
    this.HasErrors = false;
    this.ErrorMessage = '';
  }

  GetErrorMessage(): string {
    return this.ErrorMessage;
  }
}
