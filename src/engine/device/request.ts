// Questions to web servers, with their data properly written.
import type { WebRequest } from '../device.ts';

/** Address and settings for `fetch`. */
export function written(address: string, { data = '', post = false, json = false }: WebRequest): [string, RequestInit] {
  const fields = typeof data === 'string' ? [] : Object.entries(data).flatMap(([k, v]) => (v === undefined ? [] : [[k, String(v)]]));
  const body = typeof data === 'string' ? data : new URLSearchParams(fields);
  if (post) return [address, { method: 'POST', body, ...(json && { headers: { 'content-type': 'application/json' } }) }];
  const query = String(body);
  return [query ? address + (address.includes('?') ? '&' : '?') + query : address, { cache: 'no-store' }]; // some hosts have all answers kept
}
/** Milliseconds after which a host that says nothing counts as failed. */
const PATIENCE = 20_000;

export async function request(address: string, how: WebRequest = {}) {
  const [url, settings] = written(address, how);
  const answered = await fetch(url, { ...settings, signal: AbortSignal.timeout(PATIENCE) });
  if (!answered.ok) throw new Error(`${address.split('?')[0]} answered ${answered.status}`); // a query may hold secrets
  return answered.text();
}
