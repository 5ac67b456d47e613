// A bar of camps above a list of heroes.
import { GlobalRef } from '#refs';
import { FunctionID } from '../../define/FunctionID.ts';
import type { Tab } from '../../engine/controls.ts';
import { CardCampType as Camps } from '../../utils/CardCampType.ts';

/** Its tabs: all heroes, then each camp. */
const TABS = [Camps.CardCampType_ALL, ...Camps.CardCampType_CAMPARRAY];

/** Shows the chaos camp only once it has a part in the game; the function returned tells the camp that is chosen. */
export function campTabs(bar: Tab, chosen: () => void) {
  const chaos = bar.items[TABS.indexOf(Camps.CardCampType_HUNDUN)];
  if (chaos) chaos.visible = GlobalRef.s_FOpen?.FunOK(FunctionID.FID_ZhuZhan) ?? true;
  bar.selectHandler = (index) => index >= 0 && chosen();
  return () => TABS[bar.selectedIndex] ?? Camps.CardCampType_ALL;
}
