// Runes that the player no longer needs are taken apart: he chooses them, and sees what comes back before they go.
import {
  askReturns,
  Cmd,
  FlowTextUtils,
  GlobalID,
  html,
  ItemPicker,
  noted,
  raisedOf,
  richText,
  type SkyBook,
  sendOnce,
  sorted,
  summed,
} from '#kit';
import { MgrBook } from './MgrBook.ts';
import { GROWTH_LOST } from './runes.ts';

/** The global value with the most that go at once. */
const MOST = 389;
const gainsOf = ({ tpl }: SkyBook) => tpl?.resolveEquips ?? [];
const offer = () =>
  sorted(
    MgrBook.getMe().allRune.filter((rune) => gainsOf(rune).length),
    ({ tpl }) => tpl?.quality ?? 0,
    ({ tpl }) => tpl?.star ?? 0,
  );

export function resolveRunes(first?: SkyBook) {
  if (!offer().length) return FlowTextUtils.messageLocal('没有可分解的符文');
  ItemPicker.getMe().open({
    title: '符文分解',
    offer,
    chosen: first ? [first] : [],
    most: GlobalID.getVal(MOST),
    byHand: true,
    stays: true,
    done: (chosen) => {
      const gone = offer().filter((rune) => chosen.includes(rune));
      if (!gone.length) return FlowTextUtils.messageLocal('请选择要分解的符文');
      const raised = raisedOf(gone);
      const words = html`${richText('分解后可获得：')}${noted(raised, raised.length ? GROWTH_LOST : '')}`;
      askReturns({ title: '符文分解', words, items: summed(gone.flatMap(gainsOf)), ok: '分解' }, () => {
        ItemPicker.getMe().TurnOff();
        const ids = gone.map(({ onlyid }) => onlyid);
        const delamuletid = ids.filter((id) => offer().some(({ onlyid }) => onlyid === id)); // some may have gone since he was asked
        if (delamuletid.length) sendOnce(Cmd.resolveRunes, { errcode: 0, delamuletid });
      });
    },
  });
}
