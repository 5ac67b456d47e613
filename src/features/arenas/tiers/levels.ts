// The tiers, and how somebody's points stand in them.
import { TplKRLev } from '#gen/tables';
import { type Image, type Node, type Progress, ResUtils, row, rows, set } from '#kit';

/** Without a word in the log where there is none: below the lowest, and above the highest. */
export const tierOf = (id: number) => (id > 0 ? rows(TplKRLev).find((tier) => tier.id === id) : undefined);
/** The highest tier that points reach, or the lowest of all. */
export const tierByPoints = (points: number) => rows(TplKRLev).findLast(({ totalPoints }) => points >= totalPoints) ?? row(TplKRLev, 1);

/** How far points have come in a tier, and what stands between them and the one below. */
export function progressIn(id: number, points: number, buffer: number) {
  const { reqPoints = 0, downPoints = 0 } = tierOf(id) ?? {};
  return { now: points - (tierOf(id - 1)?.totalPoints ?? 0), need: reqPoints, buffer, most: downPoints };
}
type TierProgress = ReturnType<typeof progressIn>;
export function showProgress(
  bars: { up: Progress; upText: { text: string }; down: Progress; downText: { text: string } },
  p: TierProgress,
) {
  bars.up.value = Math.min(1, p.now / (p.need || 1));
  bars.upText.text = `${p.now}/${p.need}`;
  bars.down.value = Math.min(1, p.buffer / (p.most || 1));
  bars.downText.text = `${p.buffer}/${p.most}`;
}
/** Its picture, or a seal with the first character of its name. */
export function showTier(image: Image, tier: TplKRLev | undefined, small = false) {
  set(image, { text: tier?.name.slice(0, 1) ?? '', skin: (small ? tier?.SmallIcon : tier?.icon) ?? '' });
}
/** What burns around it goes on until another tier is shown. */
export function lightTier(box: Node, ...effects: readonly (string | undefined)[]) {
  box.destroyAll();
  for (const effect of effects) if (Number(effect)) ResUtils.playSkEffect(box, effect, 'texiao', true);
}
