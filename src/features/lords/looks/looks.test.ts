import { expect, test, vi } from 'vitest';
import { TplFeature } from '#gen/tables';
import { AttrUtils, FeatureUtils, GlobalData, RoleHeadBox, rows } from '#kit';
import { HEROES, heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import '../../heroes/skins/skins.stand.ts';
import '../../social/profile/index.ts';
import { profile } from '../../social/profile/profile.stand.ts';
import './index.ts';
import { borders } from './looks.stand.ts';
import { headIsOpen, SKIN } from './looks.ts';
import { MgrChangeHeadIcon } from './MgrChangeHeadIcon.ts';
import { MgrHeadBorder } from './MgrHeadBorder.ts';
import { MgrSetModel } from './MgrSetModel.ts';

const [GUAN, ZHANG] = HEROES.filter(({ born }) => born === 3).map(({ sign }) => sign) as [number, number];
const HEALTH = 1;
const headOf = (sign: number) => 10_000 + sign;

test('the head of a hero comes with him, and is worn at once; so does his figure', () => {
  const p = play(MgrChangeHeadIcon.getMe, profile);
  const list = p.mgr;
  p.player.recruit(heroId(GUAN, 3));
  p.sync();
  p.settle();
  p.open();
  const at = (id: number) => list.ui.listHead.array.findIndex(({ tpl }) => tpl.id === id);
  const pick = (id: number) => {
    list.ui.listHead.scrollTo(at(id));
    p.settle();
    p.tap(list.ui.listHead.cell(at(id)));
  };
  expect(list.ui.listHead.array[0]?.tpl.id).toBe(1006);
  pick(headOf(ZHANG));
  p.tap(p.ui.btnChange);
  expect([p.lines.length, p.lines.at(-1)]).toEqual([2, '该头像尚未解锁']);
  pick(headOf(GUAN));
  expect(p.lines.length).toBe(2); // nothing lacks
  p.cut(() => p.tap(p.ui.btnChange));
  p.step(2000);
  expect([GlobalData.role.feature?.HeadId, list.isOpen, p.lines.at(-1)]).toEqual([headOf(GUAN), false, '断线前的操作已经完成']);
  const figures = MgrSetModel.getMe();
  p.step(600);
  p.open(() => figures.TurnOn());
  // Undefined for a row that is not listed, so the expected false also proves that the locked
  // figure is in the list. The id is that of the head, as one row holds both looks.
  const isOpen = (sign: number) => figures.ui.listModel.array.find(({ tpl }) => tpl.id === headOf(sign))?.open;
  expect([isOpen(GUAN), isOpen(ZHANG)]).toEqual([true, false]);
});

test('a skin brings its head', () => {
  const p = play(MgrChangeHeadIcon.getMe, profile);
  const all = rows(TplFeature, { type: SKIN });
  const first = all[0]!;
  expect(all.filter(headIsOpen)).toEqual([]);
  // The push names the skins by the row's reqFashion, one of the two ways in which headIsOpen
  // matches them; the heads of the other skins must stay shut.
  p.push('2.62', { acedfashions: first.reqFashion });
  expect(all.filter(headIsOpen)).toEqual([first]);
});

test('the headers show the frame that was chosen last', () => {
  const p = play(MgrHeadBorder.getMe, profile);
  // The mock notes the frame id at the moment of each header update, so a last result of 1 proves
  // that an update came after the choice took effect.
  const worn = vi.spyOn(RoleHeadBox, 'UpdateInfo').mockImplementation(() => FeatureUtils.getMyCosBorderID());
  p.player.me.of(borders).set(1, 0);
  p.sync();
  p.settle();
  p.open();
  p.tap(p.ui.listBorder.cell(1));
  p.tap(p.ui.btnChange);
  p.settle();
  expect(worn.mock.results.at(-1)?.value).toBe(1);
});

test('frames make heroes stronger until they run out', () => {
  const p = play(MgrHeadBorder.getMe, borders);
  const health = () => AttrUtils.getExtAttr('hero', 1).find(({ type }) => type === HEALTH)?.value ?? 0;
  const time = (n: number) => {
    p.tap(p.ui.listBorder.cell(n));
    return p.ui.labRestT.text;
  };
  p.state.set(1, 0).set(2, GlobalData.SvrSecs + 3600);
  p.sync();
  p.settle();
  p.open();
  expect([health(), time(0), time(1), time(2), time(3)]).toEqual([300, '永久', '永久', expect.stringContaining('小时'), '未获得']);
  // 3,700 seconds pass, 100 more than the second frame had left. Its share of 200 goes from the
  // 300, and the 100 that came with the endless first frame stays.
  p.step(3_700_000);
  expect([health(), p.mgr.isActive(2)]).toEqual([100, false]);
});
