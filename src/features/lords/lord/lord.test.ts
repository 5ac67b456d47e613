/*
 * Plays the lords' window against the server of lord.stand.ts. Each test starts with begin, which
 * fills the player's account, brings the client up to date and opens the window. Taps then send
 * real commands, and the tests compare what the window shows with what the client's records and
 * the player's account hold. Where a test changes the server's player directly, it calls tell, or
 * pushes a message itself, before it looks at the client.
 */
import { expect, test, vi } from 'vitest';
import { TblChar } from '#gen/tables';
import { AttrUtils, CRedDot, EntityLeadroleMgr, GlobalRef, type RoleBase } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { sample } from '#stand/pack';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../gear/worn/index.ts';
import './index.ts';
import { LayLordChooseSkill } from './LayLordChooseSkill.ts';
import { lordServer } from './lord.stand.ts';
import { MgrLord } from './MgrLord.ts';
import { TipLordActed } from './TipLordActed.ts';
import { TipLordStory } from './TipLordStory.ts';

const [FIRST, SECOND, THIRD] = [10001, 20001, 30001];
const EXP = 16;
const SEAL = 400120;
const lord = (id = FIRST!) => EntityLeadroleMgr.getMe().findEntity(id)!;
function begin(exp = 0) {
  const p = play(MgrLord.getMe, lordServer);
  // Given before the first tell, so the window opens with the experience already known.
  if (exp) p.player.give({ res: EXP, cnt: exp });
  const tell = () => {
    p.sync();
    p.settle();
  };
  tell();
  p.open();
  return { ...p, tell };
}
/** All tasks are done that anybody asks about. */
const achieved = () => fake('s_DayTask', { GetCJInfo: (nIndex: number) => ({ nIndex, nVal: 1e9, nLog: 0 }) });

test('experience brings levels up to the rank, and the next rank a tech of the player’s choice', () => {
  // The prices of the first three levels, and 50 that do not reach for a fourth: hence the label
  // for three levels, level 4 afterwards and 50 left.
  const p = begin(100 + 200 + 300 + 50);
  const attack = () => AttrUtils.getFinalAttr('lord', FIRST!).find(({ type }) => type === 2)?.value ?? 0;
  const weak = attack();
  expect([p.ui.btnLev.label, p.ui.imgTipLev.visible]).toEqual(['升3级', true]);
  const shines = vi.spyOn(p.mgr.untilClosed, 'grown');
  p.tap(p.ui.btnLev);
  expect([lord().lev, lord().exp, p.ui.btnLev.label, p.ui.imgTipLev.visible, attack() > weak]).toEqual([4, 50, '升级', false, true]);
  expect(shines).toHaveBeenCalledOnce();

  // Enough for everything that follows: one press goes from 4 to 9, the next stops at 10, the cap
  // of the first rank, where the level button gives way to the rank.
  p.player.give({ res: EXP, cnt: 1e5 }, { res: 1, cnt: 1e6 }, { id: SEAL, cnt: 5 });
  p.tell();
  p.tap(p.ui.btnLev);
  p.tap(p.ui.btnLev);
  expect([lord().lev, p.ui.btnLev.visible, p.ui.imgTipUpgrade.visible]).toEqual([10, false, true]);
  p.tap(p.ui.btnUpgrade);
  const choice = LayLordChooseSkill.getMe();
  p.tap(choice.ui.listSkill.cell(2));
  // The answer is held back here, so that the second tap on the upgrade button falls between
  // request and reply.
  p.slowly(() => {
    p.tap(choice.ui.btnConfirm);
    p.step(300);
    p.tap(p.ui.btnUpgrade); // as nothing has happened yet
    expect(choice.isOpen).toBe(true);
  });
  p.settle();
  expect(choice.isOpen).toBe(false);
  expect([lord().gradelev, lord().m_ChoseSkillArr[1], p.ui.btnLev.visible]).toEqual([2, 10203, true]);
  // One entry for each rank, with a bit for each tech: the third cell has place 2, so the second
  // rank holds 1 << 2 = 4, while the first keeps its 1.
  expect([lord().subgradestatus, lord().m_SkillOrder]).toEqual([
    [1, 4],
    [10101, 10203],
  ]);
});

test('the window acts on the lord whom it shows, also when another one leads the line-up meanwhile', () => {
  const p = begin(100);
  p.player.lords.push({ index: SECOND!, onlyid: 5, task: 15, lev: 1, gradelev: 1 });
  p.tell();
  // Takes away what opening the window has sent, so that the list below holds the tap's command
  // alone.
  p.sent();
  fake('s_FormationMgr', { GetLord: () => SECOND! });
  p.tap(p.ui.btnLev);
  expect(p.sent()).toMatchObject([['2.132', { lordindex: FIRST }]]);
});

test('a lord with a weapon holds it', () => {
  const p = begin();
  const [body, weapon] = [60001, 777];
  // A rank made up for this test, so that the figure's body and weapon do not hang on the real
  // rows.
  sample(TblChar, { id: 999, relicID: FIRST, grade: 99, uiModelC: body, uiModelW: weapon });
  lord().gradelev = 99;
  p.mgr.Redraw();
  p.settle();
  const [figure] = p.ui.boxDJ.children as RoleBase[];
  expect(figure?.data.arModels).toEqual([String(body), 0, 0, weapon, 0]);
});

test('lords come one after the other, each by his four tasks', () => {
  achieved();
  const p = begin();
  // 7 stands for the first three tasks; the fourth is left for the tap further down.
  p.player.lords.push({ index: SECOND!, onlyid: 5, task: 7, lev: 1, gradelev: 1 });
  // The fake above answers the client only. The server checks a claim against its own count of
  // deeds, so that has to be filled as well.
  p.player.me.of(deeds).did(Deed.Arena, 10);
  p.tell();
  expect([p.mgr.Acting, CRedDot.tipType('RedEm_XQ1'), p.ui.imgTipNext.visible]).toEqual([{ index: SECOND, val: 3 }, true, true]);
  p.open(() => p.mgr.choose(2));
  p.tap(p.ui.listTask.cell(0)?.ui.done);
  // The third lord's tasks are done too, but the second is not active yet: the tap brings words
  // instead of a claim, and no dot invites to it.
  expect([p.lines.at(-1), p.mgr.currIndex, p.ui.listTask.cell(0)?.ui.tip.visible]).toEqual(['请先激活上一位主公', THIRD, false]);
  p.tap(p.ui.btnPrev);
  p.tap(p.ui.listTask.cell(3)?.ui.done);
  expect([p.mgr.GetLockedCnt(), TipLordActed.getMe().isOpen, p.ui.boxAttr.visible]).toEqual([2, true, true]);
  p.step(600);
  p.finger.down(30, 30);
  p.finger.up();
  p.step(600);
  expect(TipLordActed.getMe().isOpen).toBe(false);
});

test('a lord who is told without a rank stands at the first one', () => {
  const p = begin();
  p.push('3.27', { infos: [{ index: SECOND! }] });
  p.settle();
  expect(lord(SECOND).tblChar?.grade).toBe(1);
});

test('the story pays for a rank when he has reached it, once', () => {
  const p = begin();
  const story = TipLordStory.getMe();
  const ask = () => p.tap(story.ui.btnGet);
  p.tap(p.ui.btnLegend);
  ask();
  expect([p.lines.at(-1), p.ui.imTipLegend.visible]).toEqual(['主公达到2阶后可领取', false]);
  // Changed on the server's side, so the client learns of the rank only through tell.
  p.player.lords[0]!.gradelev = 2;
  p.tell();
  expect(CRedDot.tipType('RedEm_XQ1')).toBe(true);
  ask();
  p.step();
  expect([p.player.amount(5), p.ui.imTipLegend.visible]).toEqual([100, false]);
  p.push('3.27', { infos: [{ index: SECOND! }] }); // which says nothing of what the first has had
  p.settle();
  expect(CRedDot.tipType('RedEm_XQ1')).toBe(false);
});

test('he wears the best that nobody else claims', () => {
  const p = begin();
  const SWORD = 150001;
  const best = () => p.mgr.getMaxEquip(0)?.dwBaseId;
  p.player.give({ id: SWORD, cnt: 1 }, { id: SWORD + 10, cnt: 1 });
  p.tell();
  expect([best(), p.mgr.getMaxEquip(0, undefined, 99)]).toEqual([SWORD + 10, undefined]);
  p.tap(p.ui.btnEquipAll);
  // Once the better sword is worn, the weaker one in the bag does not beat it, so there is no best
  // piece and no dot.
  expect([GlobalRef.s_CEquipMgr?.getEquip(lord().onlyid, 0)?.dwBaseId, best(), p.ui.imgTipEquip.visible]).toEqual([
    SWORD + 10,
    undefined,
    false,
  ]);
  // With the slot empty again, the sword is back in the bag and wins once more.
  p.tap(p.ui.btnDrop);
  expect(best()).toBe(SWORD + 10);
});
