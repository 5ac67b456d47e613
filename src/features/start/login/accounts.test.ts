/*
 * Plays two dialogs by typing and tapping: the registration of an account and the payment from
 * credit. The channel's calls and the device's requests are replaced by mocks, so the tests can
 * check both what the player reads and what would have been sent. Where timing matters, a test
 * holds the answer back and gives it when it chooses.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { TplReCharge } from '#gen/tables';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { device, LT, PlatformInter, PlatformInterface } from '#kit';
import { stand } from '#stand/feature';
import { TestDevice } from '#test/device';
import { fake, play } from '#test/play';
import type { View } from '../../../engine/scene.ts';
import { stageMgr } from '../../../render/windows/UIStage.ts';
import { ManagerRegID } from './accounts.ts';
import { LayRechargeZV } from './LayRechargeZV.ts';

const nothing = stand(() => ({ state: {} }));
const answer = vi.fn(async () => '{"body":"支付成功"}');
// The mock is shared by the module, so its recorded calls are dropped before each test; its answer
// stays.
beforeEach(() => void answer.mockClear());

// Each of the first three rows breaks one rule, the third by the case of a single letter. Only the
// last may reach BindGuest.
test.each([
  ['1234567', '', '', '账号不能少于8位'],
  ['12345678', '1234567', '1234567', '密码不能少于8位'],
  ['12345678', 'abcdefgh', 'abcdefgH', '两次输入的密码不一致'],
  ['12345678', 'abcdefgh', 'abcdefgh', '注册成功'],
] as const)('who registers as %s with %s and %s reads why, or that it is done', async (id, password, again, told) => {
  const p = play(ManagerRegID.getMe, nothing);
  const channel = new PlatformInter();
  const bind = vi.spyOn(channel, 'BindGuest').mockImplementation(async (_, _pwd, then) => then({ errCode: 0, errMsg: '' }));
  vi.spyOn(PlatformInterface, 'getMe').mockReturnValue(channel);
  p.open();
  p.ui.inID.type(id);
  p.ui.inPwd.type(password);
  p.ui.inPwdAgain.type(again);
  p.tap(p.ui.btnRegNBind);
  const box = stageMgr.GetOpenedLay('tongyongquerenkuang1') as View<tongyongquerenkuang1UI>;
  expect([String(box.ui.labDesc.html), bind.mock.calls.length]).toEqual([LT(told), told === '注册成功' ? 1 : 0]);
  p.tap(box.ui.btnConfirm);
  // Confirming the box closes the dialog only after success, because only that message carries a
  // callback.
  expect(p.mgr.isOpen).toBe(told !== '注册成功');
  vi.restoreAllMocks();
});

test('credit pays once; who would rather top up can do so', async () => {
  const p = play(LayRechargeZV.getIns, nothing);
  const topUp = vi.spyOn(PlatformInterface.getMe(), 'SdkRecharge').mockImplementation(() => {});
  const order = [{ orderid: 1 }, { goodsname: '礼包', amount: 30, surplus: 30 }];
  Object.assign(device, new TestDevice(), { request: answer });
  p.open(() => p.mgr.open(order) ?? true);
  expect([p.ui.labName, p.ui.labPrice, p.ui.labRemain].map((l) => l.text)).toEqual(['礼包', '￥30', '￥30']);
  p.tap(p.ui.btnClose);
  // The close button passes the whole order to SdkRecharge and leaves the dialog open.
  expect([p.mgr.isOpen, topUp.mock.calls]).toEqual([true, [[JSON.stringify(order)]]]);
  p.tap(p.ui.btnConfirm);
  // The second tap must fail, so that the request below is counted once.
  expect(() => p.tap(p.ui.btnConfirm)).toThrow();
  await vi.waitFor(() => expect(p.lines).toEqual(['支付成功']));
  expect(answer.mock.calls).toEqual([[expect.stringContaining('payCallBack_'), { data: JSON.stringify(order[1]), post: true }]]);
});

test('nothing else is ordered while the player is asked, or his payment is unanswered', async () => {
  const p = play(LayRechargeZV.getIns, nothing);
  fake('LayRechargeZV', LayRechargeZV.getIns());
  // Keeps the resolvers, so the payment stays unanswered until the test calls one.
  const answers: ((text: string) => void)[] = [];
  const request = vi.fn(() => new Promise<string>((done) => answers.push(done)));
  Object.assign(device, new TestDevice(), { request });
  const order = () => PlatformInterface.getMe().QueryDoRecharge({ id: 1 } as TplReCharge, '');
  p.open(() => p.mgr.open([{}, { goodsname: '礼包', amount: 6, surplus: 30 }]) ?? true);
  order();
  p.tap(p.ui.btnConfirm);
  order();
  // One order is refused before the confirmation and one after it; the single request is the
  // payment itself. splice empties the lines for the next check.
  expect([p.lines.splice(0), request.mock.calls.length]).toEqual([['正在下单，请稍候', '正在下单，请稍候'], 1]);
  answers[0]?.('{"body":"支付成功"}');
  await vi.waitFor(() => expect(p.lines).toEqual(['支付成功']));
  order();
  expect(request).toHaveBeenCalledTimes(2);
});
