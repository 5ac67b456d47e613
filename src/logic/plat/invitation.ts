// Who has invited the player: `masterId:123_newPlayer:1`.
import type { Id } from '#gen/net';
import { idOf } from '../../net/kinds.ts';

/**
 * The query is rewritten to `masterId=123&newPlayer=1` for URLSearchParams; without a newPlayer
 * the parse gives NaN, so isNew is false.
 */
export function invitation(query: string): { master: Id | undefined; isNew: boolean } {
  const items = new URLSearchParams(query.replaceAll('_', '&').replaceAll(':', '='));
  return { master: idOf(items.get('masterId') ?? '') || undefined, isNew: Number.parseInt(items.get('newPlayer') ?? '', 10) === 1 };
}
