// What a web service says, each field by its type: scripts on a database write numbers as texts, and nothing in many ways.
import { device, type WebRequest } from '../engine/device.ts';
import { logger } from './log/Logger.ts';

/** Makes of what has come what the field is to be. */
export type As<T> = (value: unknown) => T;
type Told<F> = { -readonly [K in keyof F]: F[K] extends As<infer T> ? T : never };

export const asText: As<string> = (value) => (['string', 'number'].includes(typeof value) ? String(value) : '');
export const asNumber: As<number> = (value) => Number(value) || 0;
/** A code, by which somebody says yes or no: what is none is never a yes. */
export const asCode: As<number> = (value) => Number.parseInt(String(value), 10);
/** Also a list whose entries have keys, as one has from which some were taken out. */
export const listOf =
  <T>(as: As<T>): As<T[]> =>
  (value) =>
    (typeof value === 'object' && value !== null ? Object.values(value) : []).map(as);
/** Without one of the fields that it `needs` this is another answer: a refusal, or none at all. */
export const answerOf =
  <F extends Record<string, As<unknown>>>(fields: F, ...needs: (keyof F & string)[]): As<Told<F>> =>
  (value) => {
    const its = Object(value) as Record<string, unknown>;
    const lacks = needs.find((key) => its[key] === undefined);
    if (lacks) throw new TypeError(`an answer without ${lacks}`);
    return Object.fromEntries(Object.entries(fields).map(([key, as]) => [key, as(its[key])])) as Told<F>;
  };
/** Fails on no answer, on one that is no JSON, and on one that lacks what it needs; the log says why. */
export async function askService<T>(address: string, how: WebRequest, as: As<T>) {
  try {
    return as(JSON.parse(await device.request(address, how)));
  } catch (e) {
    logger.error(`${address.split('?')[0]} gives nothing: ${e}`);
    throw e;
  }
}
