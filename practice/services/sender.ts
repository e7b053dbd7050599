/** Requests that go by position begin with who sends them. */
export const byPosition = ({ text }: { text: string }) => ({ userId: text.split('|')[0] });
