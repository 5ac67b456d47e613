/*
 * Runs figures through motions, model changes, titles, statuses, death and disposal, on sampled
 * table rows and a test device. Before each test the clock is reset, the device gets its files
 * anew, and a new stage receives a panel figure of model 31. Time moves only when pass steps the
 * clock, so the moments at which a motion ends can be checked exactly. The small readers below
 * turn the figure's children into plain lists, whose order shows what lies behind what.
 */
import { beforeEach, expect, test } from 'vitest';
import { TblEffectConfig, TblModelConfig, TblStatus, TblTitle } from '#gen/tables';
import { sample } from '#stand/pack';
import { TestDevice } from '#test/device';
import { clock, combatTimer } from '../../engine/clock.ts';
import { device } from '../../engine/device.ts';
import { Stage } from '../../engine/node.ts';
import type { Armature } from '../../engine/pose.ts';
import { RecordCret } from '../../logic/role/RecordCret.ts';
import { row } from '../../tables/rows.ts';
import { AniSK } from '../effects/AniSK.ts';
import { AniRoleUnit } from './AniRoleUnit.ts';
import { figures } from './looks.ts';
import { MotionConfig } from './MotionConfig.ts';
import type { RoleBase } from './RoleBase.ts';
import { RoleProxy } from './RoleProxy.ts';

const { IDLE, RUN, CAST, ATTACK, DIE, BEATEN } = MotionConfig;
/**
 * Every model and effect shares this skeleton. Its motions last 10 frames at 10 a second, so 1000
 * ms unless the model's row gives them another time.
 */
const armature: Armature = {
  frameRate: 10,
  bone: [{ name: 'root' }],
  slot: [{ name: 'all', parent: 'root' }],
  skin: [{ slot: [{ name: 'all', display: [{ name: 'p0' }] }] }],
  animation: [IDLE, RUN, CAST, ATTACK, DIE, BEATEN, 'texiao'].map((name) => ({ name, duration: 10 })),
};
/**
 * The three files that one id needs: skeleton, atlas and picture, all named after the id in a
 * folder of that id.
 */
const files = (path: string, id: number) => ({
  [`${path}/${id}/${id}.sk`]: { armature: [armature] },
  [`${path}/${id}/${id}.json`]: { frames: { p0: { frame: { x: 0, y: 0, w: 40, h: 20 } } }, meta: { image: `${id}.png` } },
  [`${path}/${id}/${id}.png`]: {},
});
// Model 32 has files but gets no row here; a test below changes to it and expects the body height
// to stay 90.
sample(TblModelConfig, {
  id: 31,
  pivotX: 5,
  pivotY: 40,
  beatenAnchorY: 10,
  bodyHeight: 90,
  daiji: 1000,
  xiaozhao: 600,
  siwang: 500,
  shouji: 300,
});
sample(TblTitle, { id: 12, titleRes: '12' });
sample(TblEffectConfig, { id: 3001, motion: 'texiao', pivotX: 7, cycleTime: 300 });
const common = { changeAlpha: -1 };
// Status 1 lies behind the figure and hides on death. Status 2 covers him, and its second ply adds
// effect 9 to effect 8.
sample(
  TblStatus,
  { id: 1, level: 1, effID: '8_0', hideByDeath: 1, ...common },
  { id: 2, level: 1, stackableEff: '8_texiao,8_texiao|9_texiao', coverRole: 1, ...common },
);
let stage: Stage;
let figure: RoleBase;
beforeEach(() => {
  clock.reset();
  const all = [...[31, 32, 3001, 3002].map((id) => files('avatar', id)), ...[8, 9].map((id) => files('effect', id))];
  // The properties are copied onto the one shared device, because modules that imported it hold
  // that very object.
  Object.assign(device, new TestDevice(Object.assign({}, ...all)));
  stage = new Stage();
  figure = stage.add(RoleProxy.GetPlayerUIRole({ szModel: '31-3' }));
  // pass is declared further down, which works because this hook runs only after the whole module
  // has been evaluated.
  pass(200);
});
/**
 * Goes in steps of 50 ms and rounds up: pass(120) makes three steps, 150 ms.
 */
const pass = (ms: number) => {
  for (let at = 0; at < ms; at += 50) clock.step(50);
};
const motion = () => figure.m_RoleAni.motion;
const parts = () => figure.m_RoleAni.children.flatMap((c) => (c instanceof AniRoleUnit ? [c.resID] : []));
/**
 * 'body' marks the figure himself, so ['8', 'body', '8'] means one effect behind him and one in
 * front. Other children are left out.
 */
const effects = () => figure.children.flatMap((c) => (c instanceof AniSK ? [c.resID] : c === figure.m_RoleAni ? ['body'] : []));

test('whoever turns round stays as large as he was', () => {
  figure.m_RoleAni.scaleX = figure.m_RoleAni.scaleY = 0.5;
  figure.changeDir(1);
  expect([figure.m_RoleAni.scaleX, figure.m_RoleAni.scaleY]).toEqual([-0.5, 0.5]);
});
test('a skill is not broken off, and whoever ends one stands or walks on', () => {
  expect(figure.MoveAPlay(false, CAST)).toBe(true);
  expect([figure.MoveAPlay(true, IDLE), motion()]).toEqual([false, CAST]);
  pass(700);
  expect(motion()).toBe(IDLE);
  // With an end point set, the end of the skill leads to RUN instead of IDLE.
  figure.myEndPoint = [9, 9];
  figure.MoveAPlay(false, CAST);
  pass(700);
  expect([motion(), figure.isMoving]).toEqual([RUN, true]);
});
test('death and whoever says "now" break off everything, unless the figure is locked', () => {
  figure.MoveAPlay(false, CAST);
  expect([figure.MoveAPlay(false, BEATEN, true, true), motion()]).toEqual([true, BEATEN]);
  figure.MoveAPlay(false, CAST);
  expect([figure.MoveAPlay(false, DIE), motion()]).toEqual([true, DIE]);
  // The lock refuses even a call whose third argument is true, which broke off the skill above.
  figure.m_Locking = true;
  expect([figure.MoveAPlay(false, CAST, true), motion()]).toEqual([false, DIE]);
});
test('motions take the time that the model has for them, at the speed of the battle', () => {
  // The 600 ms of the cast shrink to 300 at double speed: still running after 250, over after 400.
  combatTimer.scale = 2;
  figure.MoveAPlay(false, CAST);
  pass(250);
  expect(motion()).toBe(CAST);
  pass(150);
  expect(motion()).toBe(IDLE);
});
test('its size comes with the body, and an effect in two parts with one id', () => {
  // The -30 fits beatenAnchorY less pivotY, 10 - 40, and the head lies at the body height, counted
  // upwards as -90.
  expect([figure.bodyHeight, figure.beatenAnchorY, figure.m_OnHead.y, figure.m_RoleAni.pivotY]).toEqual([90, -30, -90, 40]);
  // The one id 3001 brings 3002 along as its second part; model 0 then empties the slot and takes
  // both away.
  figure.changeModel({ type: 2, model: 3001 });
  expect([parts(), figure.m_RoleAni.children[1]?.pivotX]).toEqual([['31', '3001', '3002'], 7]);
  figure.changeModel({ type: 2, model: 0 });
  figure.changeModel({ type: 0, model: '32-3' });
  expect([parts(), figure.bodyHeight]).toEqual([['32'], 90]);
});
test('a figure bears his title, but in a panel only where he is to', () => {
  const titled = (panel: boolean, shown = false) => figures.getCosUIModel(1006, panel, 12, shown).m_OnHead.titleIcon !== undefined;
  expect([titled(false), titled(true), titled(true, true)]).toEqual([true, false, true]);
});
test('statuses show as often as they lie on somebody, behind him unless they cover him', () => {
  const [one, many] = [1, 2].map((id) => row(TblStatus, id)![1]!) as [TblStatus, TblStatus];
  figure.AddState_Eff(one);
  figure.AddState_Eff(many);
  expect(effects()).toEqual(['8', 'body', '8']);
  // The second ply replaces what the first one showed, so effect 8 is there once for this status,
  // not twice.
  figure.AddState_Eff(many, 2);
  expect(effects()).toEqual(['8', 'body', '8', '9']);
  figure.dead = true;
  expect(figure.children[0]?.visible).toBe(false);
  figure.dead = false;
  figure.DelState_Eff(2);
  expect([effects(), figure.children[0]?.visible]).toEqual([['8', 'body'], true]);
  // In the text for stars 0 lies behind and 1 in front, the other way round from the layers in
  // effID.
  figure.AddEff_Star('8_0|9_1');
  expect([effects(), figure.children.at(-1)?.y]).toEqual([['8', '8', 'body', '9'], 30]);
});
test('the dead fade, and some stay half seen', () => {
  figure.dead = true;
  pass(500);
  // Fading ends at 0.01, not at 0; AlphaStay takes the place of that end value below.
  expect(figure.alpha).toBeCloseTo(0.01);
  figure.dead = false;
  expect(figure.alpha).toBe(1);
  figure.AlphaStay = 0.5;
  figure.dead = true;
  pass(500);
  expect(figure.alpha).toBe(0.5);
});
test('a figure shows what happens to its unit, and leaves nothing behind', () => {
  const unit = new RecordCret();
  unit.arModels[0] = 31;
  // The shared variable is set as well, so that effects() reads this figure and not the one from
  // beforeEach.
  unit.model = figure = stage.add(RoleProxy.GetPlayerRole({ cret: unit, arModels: unit.arModels }));
  unit.attachState({ dwStatusId: 1, dwLevel: 1, changetype: 1 });
  expect(effects()).toEqual(['8', 'body']);
  figure.changeModel({ type: 0, model: 32 });
  // Unit and figure hold the same array, so a change made through the figure shows in the unit.
  expect(unit.arModels[0]).toBe(32);
  figure.dispose();
  // The one child left on the stage is the figure from beforeEach.
  expect([figure.children.length, stage.children.length]).toEqual([0, 1]);
});
