import { expect, test } from 'vitest';
import { TblMonster, TplArenaRobot } from '#gen/tables';
import { send } from '#kit';
import { sample } from '#stand/pack';
import { people } from '#stand/people';
import '#stand/rows/index';
import { play } from '#test/play';
import './index.ts';
import { LayObserv } from './LayObserv.ts';
import { MgrCardInfo } from './MgrCardInfo.ts';

const shownButtons = ({ ui }: LayObserv) =>
  (['btnAdd', 'btnPriChat', 'btnBlock', 'btnCha', 'btnCopy'] as const).filter((name) => ui[name].visible);

test('whoever is asked about shows his line-up; a tap on a hero tells all about him', () => {
  const p = play(LayObserv.getMe, people);
  const [first] = p.state.neighbours;
  p.open(() => send('2.16', { onlyId: first!.onlyId }));
  const { ui } = p;
  expect([ui.labName.text, ui.labID.text, ui.listCard.array.length]).toEqual([first!.name.slice(3), String(first!.onlyId), 6]);
  expect(shownButtons(p.mgr)).toEqual(['btnAdd', 'btnBlock', 'btnCha', 'btnCopy']);
  p.tap(ui.listCard.cell(0));
  expect([MgrCardInfo.getMe().isOpen, Number(MgrCardInfo.getMe().ui.labCP.text) > 0]).toEqual([true, true]);
});

test('a robot is known by his row: nobody is asked about him, and nothing can be done to him', () => {
  sample(TplArenaRobot, { id: 7, name: '黄巾兵', lev: 12, fightscore: 800, card: '1000007_4|1000007_1' });
  sample(TblMonster, { id: 1000007, name: '黄巾力士', cp: 321, attrs: '1_10|2_5', superSkill: '0', rune: '0', fate: '0', equip: '0' });
  const p = play(LayObserv.getMe, people);
  p.open(() => p.mgr.OpenLay({ botid: 7, name: '黄巾兵' }));
  expect([p.sent(), p.ui.labName.text, p.ui.labCP.text, shownButtons(p.mgr)]).toEqual([[], '黄巾兵', '800', []]);
  p.tap(p.ui.btnReport);
  expect(p.lines.at(-1)).toBe('无法举报该玩家');
  p.tap(p.ui.listCard.cell(1));
  expect(MgrCardInfo.getMe().ui.labCP.text).toBe('321');
});
