// The lords' window with its first page: who the lords are, and how they grow.
import { ActionID, GameAction, homeEntries, provide } from '#kit';
import { LayLordChooseSkill } from './LayLordChooseSkill.ts';
import { MgrLord } from './MgrLord.ts';
import { PanelAttr } from './PanelAttr.ts';
import { RelicFrameManager } from './RelicFrameManager.ts';
import { TipLordActed } from './TipLordActed.ts';
import { TipLordStory } from './TipLordStory.ts';
import { TipsRelicObs } from './TipsRelicObs.ts';

// The string is the key under which others look a window up, so it has to change there too. What
// is handed over is the getMe function, not its result.
provide('s_LordFrame', RelicFrameManager.getMe);
provide('s_Lord', MgrLord.getMe);
provide('s_LordStory', TipLordStory.getMe);
provide('TipsRelicObs', TipsRelicObs.getMe);
provide('PanelAttr', PanelAttr.getMe);
provide('TipLordActed', TipLordActed.getMe);
provide('LayLordChooseSkill', LayLordChooseSkill.getMe);
// An action asks for the window to be on, whereas the home button below switches between on and
// off.
GameAction.add({ [ActionID.FID_Lord]: () => MgrLord.getMe().TurnOn() });
homeEntries({ btnRelic: () => MgrLord.getMe().SwitchOnOff() });
