// The box that tells what comes back when something is reset, taken apart or given up.
import { yingxiongshendian2UI } from '#gen/ui';
import { ActionID } from '../../define/ActionID.ts';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { html, type Words } from '../../engine/markup.ts';
import { once } from '../../frame/once.ts';
import { LT, richText } from '../../utils/StrUtils.ts';
import { type Cost, lacks } from '../deals/CostHtml.ts';
import { showSpoils } from '../endings/spoils.ts';
import { type IconRecord, infoOf } from '../icons/icon.ts';
import { GameAction } from '../windows/entries.ts';
import { ActionTip } from './ActionTip.ts';
import { TipBox } from './TipBox.ts';

interface Returns {
  /** What happens to the thing, above the items. */
  words: Words;
  items: readonly IconRecord[];
  title?: string;
  /** Any number of parts. */
  cost?: Cost | readonly Cost[];
  /** Words of the button. */
  ok?: string;
}
interface Asked extends Returns {
  yes: (() => void) | undefined;
}
const GOLD = ResTypeEm.RTE_JINBI;
const PER_ROW = 4;

export class LayReturns extends ActionTip<yingxiongshendian2UI, Asked> {
  static getMe = once(() => new LayReturns(yingxiongshendian2UI));
  override endsWithDay = true;
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnDone: this.lastAction(goOn) });

  override Draw({ words, items, title, cost, ok, yes }: Asked) {
    const { ui } = this;
    ui.labTitle.text = title ?? '返还';
    ui.labDesc.html = html`${words}`;
    showSpoils(ui.listItems, items, PER_ROW);
    ui.boxCost.dataSource = cost;
    ui.btnCancel.label = LT(yes ? '取消#100376' : '确定#100287');
    ui.btnDone.visible = yes !== undefined;
    ui.btnDone.label = ok ?? LT('确定#100287');
  }
}
function goOn({ items, cost, yes }: Asked) {
  if (lacks(...[cost ?? []].flat())) return;
  const returned = items.map(infoOf).filter(({ dwBaseId }) => dwBaseId === ResTypeEm.GetResItemID(GOLD));
  takeGold(
    returned.reduce((sum, { dwCount = 0 }) => sum + dwCount, 0),
    yes,
  );
}
/** Goes on if the player can hold that much more gold: what is beyond would be lost. */
export function takeGold(more: number, yes?: () => void) {
  if (ResTypeEm.GetOwnResNum(GOLD) + more <= ResTypeEm.Max_JINBI) yes?.();
  else
    TipBox.STip(richText('返还后铜钱将超出上限，请先前往消耗铜钱'), () => GameAction.doAction(ActionID.FID_Shangdian), {
      ok: LT('前往#100265'),
    });
}
/** Shows what would come back, and asks whether to go on; without `yes` it only shows it. */
export const askReturns = (returns: Returns, yes?: () => void) => LayReturns.getMe().open({ ...returns, yes });
