// What a draw has brought whose answer was lost with the link.
import type { CmdOut } from '#gen/net';
import { TplCoin } from '#gen/tables';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import type { Draft } from '../../net/net.ts';
import { type IdCount, rows } from '../../tables/rows.ts';
import { owned } from '../logic/CostHtml.ts';
import { sendOnce } from '../logic/sendOnce.ts';

/** How much the player has of each thing, each currency and each hero, by items. */
function holdings() {
  const held = new Map<number, number>();
  const add = (id: number, cnt: number) => held.set(id, cnt + (held.get(id) ?? 0));
  for (const { dwBaseId, dwCount } of GlobalData.GetBag.items.values()) add(dwBaseId, dwCount);
  for (const { id: coinType, item } of rows(TplCoin)) add(item, owned({ coinType, cost: 0 }));
  for (const { Tpl } of EntityCardMgr.getMe().Cards) if (Tpl) add(Number(Tpl.actID), 1);
  return held;
}
/** Tells later what has come in since. */
export function watchGains(): () => IdCount[] {
  const before = holdings();
  return () => [...holdings()].map(([id, held]) => ({ id, cnt: held - (before.get(id) ?? 0) })).filter(({ cnt }) => cnt > 0);
}
/** Sends a draw, and shows later what it has brought if its answer is lost with the link. */
export function sendDraw<C extends keyof CmdOut>(cmd: C, body: Draft<CmdOut[C]>, show: (won: readonly IdCount[]) => void) {
  const gains = watchGains();
  sendOnce(cmd, body, body, () => {
    const won = gains();
    if (won.length) show(won);
  });
}
