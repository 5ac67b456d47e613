// Codes that the stand-in server knows, each once for a player.
import { TblOperTip } from '#gen/tables';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

/**
 * Kept in capitals, because what the player types is raised to capitals before it is compared.
 */
const CODES = ['VIP666', 'VIP888', 'SANGUO2024'];
const Refused = { unknown: 1, used: 2 };
sample(
  TblOperTip,
  ...[
    [0, '兑换成功，请查收奖励'],
    [1, '兑换码无效'],
    [2, '兑换码已被使用'],
    [6, '等级不足'],
    [7, '兑换失败，请稍后再试'],
    [8, '已使用过同类兑换码'],
  ].map(([code, desc]) => ({ id: `23.2.${code}`, desc: desc ?? '' })),
);
/**
 * The set holds the codes this player has used. An unknown code is refused before use is checked,
 * and the answer 0 means success; only then is the code marked and the reward given.
 */
export const codes = stand(() => ({
  state: new Set<string>(),
  on: {
    '23.1': ({ m_ucCode }, used, push, me) => {
      const code = m_ucCode.toUpperCase();
      const m_ucResult = !CODES.includes(code) ? Refused.unknown : used.has(code) ? Refused.used : 0;
      push('23.2', { m_ucResult });
      if (m_ucResult) return;
      used.add(code);
      me.of(player).win({ id: 701002, cnt: 200 });
    },
  },
}));
