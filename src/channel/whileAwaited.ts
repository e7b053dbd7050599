import { answered, awaitAnswer } from './instructions';

/**
 * Waits for the answer to what goes by a service of its own, such as a withdrawal. Its screen tells that answer; only
 * a session that ends before is told here, with the book in which the client sees what became of it.
 */
export async function whileAwaited<Reply>(
  name: string,
  book: string,
  answer: Promise<Reply>,
): Promise<Reply> {
  const instruction = { name, book, code: '', clientOrderNumber: '', isFollowed: true };
  awaitAnswer(instruction);
  try {
    return await answer;
  } finally {
    answered(instruction, { ResponseStatus: true });
  }
}
