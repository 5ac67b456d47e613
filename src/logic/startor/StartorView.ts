// The loading screen, the first thing that a player sees. Its layout comes with the program.

import { first } from '#gen/first';
import type { denglu4UI } from '#gen/ui';
import type { Notices } from '#refs';
import { CommonColor } from '../../define/CommonColor.ts';
import { device } from '../../engine/device.ts';
import { html, type Words } from '../../engine/markup.ts';
import { View } from '../../engine/scene.ts';
import { set } from '../../engine/set.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { notify } from '../../frame/hub.ts';
import { GResPath } from '../loader/ResKind.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { BootStartorDefine } from './BootStartorDefine.ts';

const EDGE = html`strokecolor='${CommonColor.STROKE_HEI}' stroke='2'`;
/** An address may be longer than a line. */
const FAULT = { height: 140, lines: 5, leading: 8 };

export class StartorView extends View<denglu4UI> {
  /** What went wrong stays to be read, whatever progress is still on its way. */
  #failed = false;
  /** Ink on our own paper; light words with an edge keep readable on any other background. */
  #light = false;
  readonly #advice = [this.ui.imgYBTip, this.ui.imgHealthTip].map((line) => [line, line.html] as const);

  constructor() {
    super(first.scenes.denglu4!);
    const { ui } = this;
    for (const line of [ui.imgYBTip, ui.labDesc, ui.imgHealthTip, ui.labQQ]) line.font = { ...line.font, align: 'center' };
    ui.labVer.text = `ver:${BootStartorDefine.s_CVer}`;
    ui.imgRights.visible = ui.imgYBTip.visible = false;
    ui.btnLogin.look = 'main';
    ui.btnLogin.tap = () => notify('goStart');
    ui.labDesc.on('link', () => device.reload());
    ui.labDesc.html = this.#wayOut;
    this.#advise();
  }
  /** Settings and versions are known by now: it looks as the publisher wants it to. */
  dress() {
    const { showRights, rights, loginBg, serviceQQ = '' } = GameArguments.args;
    const { ui } = this;
    ui.labQQ.text = serviceQQ;
    ui.imgRights.visible = !!showRights;
    if (rights) ui.imgRights.skin = GResPath('uiClip', 'denglu', rights);
    if (loginBg) ui.imgBg.skin = GResPath('uiCommon', loginBg);
    ui.imgHealthTip.visible = LoginDefine.s_TheSubChannel !== 'MW_HW';
    this.#light = !!loginBg;
    this.#advise();
  }
  #advise() {
    for (const [line, words] of this.#advice) line.html = this.#words(words);
  }
  #words(text: Words, link = '') {
    const [ink, linked, edge] = this.#light ? [CommonColor.CC_Bai, CommonColor.CC_Huang, EDGE] : ['#5c463a', '#b03a2e', ''];
    return html`<span color='${link ? linked : ink}' ${edge} href='${link}'>${text}</span>`;
  }
  get #wayOut() {
    return html`${this.#words('如果无法进入游戏，')}${this.#words('可点击这里刷新', 'reload')}`;
  }
  showProgress({ desc, progress, curDoor, maxDoor }: Notices['BCShowProGress']) {
    if (this.#failed) return;
    this.ui.labDesc.html = html`${this.#wayOut}${this.#words(desc)}`;
    this.ui.imgProg.value = (progress + curDoor - 1) / maxDoor;
    this.ui.imgYBTip.visible = LoginDefine.s_NewPlayer;
  }
  clearProgress() {
    this.ui.labDesc.html = '';
    this.ui.imgProg.value = 0;
  }
  /** Nothing goes on: in the place of the bar it says why, and how to begin anew; further lines are for the publisher. */
  showFault(text: string) {
    const [why = '', ...more] = text.split('\n');
    const { boxLoad, labDesc } = this.ui;
    const { height, ...font } = FAULT;
    this.#failed = true;
    boxLoad.visible = false;
    set(labDesc, { y: boxLoad.y, height, font: { ...labDesc.font, ...font } });
    labDesc.html = html`${this.#words(why)}<br/>${this.#words('点击这里刷新', 'reload')}<br/>${this.#words(more.join())}`;
  }
  /** All is there. Some channels have the player tap before the sign-in. */
  checkShowLoginBtn() {
    if (this.#failed) return;
    const { boxLoad, boxStart, labDesc } = this.ui;
    labDesc.html = this.#wayOut;
    boxStart.visible = PlatformInterface.getMe().m_ShowLogin;
    boxLoad.visible = !boxStart.visible;
  }
}
