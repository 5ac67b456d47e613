// What the codex says of a hero.
import { TblCard, TplCardLibra } from '#gen/tables';
import { row, rows } from '#kit';

/** His own row, or that of the highest star below his. */
export function legendOf(card: number) {
  const told = (id: number) => row(TplCardLibra, { id });
  const tpl = row(TblCard, { id: card });
  const forms = tpl ? rows(TblCard, { sign: tpl.sign }).filter(({ star }) => star <= tpl.star) : [];
  return told(card) ?? told(forms.findLast(({ id }) => told(id))?.id ?? 0);
}
