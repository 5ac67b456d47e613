// The loading screen, the first thing that a player sees. Its layout comes with the program.
import { first } from '#gen/first';
import type { denglu4UI } from '#gen/ui';
import type { Notices } from '#refs';
import { device } from '../../engine/device.ts';
import { html, Markup, type Words } from '../../engine/markup.ts';
import { View } from '../../engine/scene.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { notify } from '../../frame/hub.ts';
import { GResPath } from '../loader/ResKind.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { BootStartorDefine } from './BootStartorDefine.ts';

const EDGE = new Markup("strokecolor='#1d1921' stroke='2'");
/** Ink on our own paper; light words with an edge keep readable on any other background. */
function words(text: Words, link = '') {
  const [ink, linked, edge] = GameArguments.args.loginBg ? ['#ffffff', '#ffe59e', EDGE] : ['#5c463a', '#b03a2e', ''];
  return html`<span color='${link ? linked : ink}' ${edge} href='${link}'>${text}</span>`;
}
const wayOut = () => html`${words('如果无法进入游戏，')}${words('可点击这里刷新', 'reload')}`;

export class StartorView extends View<denglu4UI> {
  /** What went wrong stays to be read, whatever progress is still on its way. */
  #failed = false;

  constructor() {
    super(first.scenes.denglu4!);
    const { showRights, rights, loginBg, serviceQQ = '' } = GameArguments.args;
    const { ui } = this;
    for (const line of [ui.imgYBTip, ui.labDesc, ui.imgHealthTip, ui.labQQ]) line.font = { ...line.font, align: 'center' };
    for (const line of [ui.imgYBTip, ui.imgHealthTip]) line.html = words(line.html);
    ui.labVer.text = `ver:${BootStartorDefine.s_CVer}`;
    ui.labQQ.text = serviceQQ;
    ui.imgRights.visible = !!showRights;
    if (rights) ui.imgRights.skin = GResPath('uiClip', 'denglu', rights);
    if (loginBg) ui.imgBg.skin = GResPath('uiCommon', loginBg);
    ui.imgHealthTip.visible = LoginDefine.s_TheSubChannel !== 'MW_HW';
    ui.imgYBTip.visible = false;
    ui.btnLogin.look = 'main';
    ui.btnLogin.tap = () => notify('goStart');
    ui.labDesc.on('link', () => device.reload());
  }
  showProgress({ desc, progress, curDoor, maxDoor }: Notices['BCShowProGress']) {
    if (this.#failed) return;
    this.ui.labDesc.html = html`${wayOut()}${words(desc)}`;
    this.ui.imgProg.value = (progress + curDoor - 1) / maxDoor;
    this.ui.imgYBTip.visible = LoginDefine.s_NewPlayer;
  }
  clearProgress() {
    this.ui.labDesc.html = '';
    this.ui.imgProg.value = 0;
  }
  /** Nothing goes on: says why, and how to begin anew. */
  showFault(text: string) {
    this.#failed = true;
    this.ui.labDesc.html = html`${words(text)} ${words('点击这里刷新', 'reload')}`;
  }
  /** All is there. Some channels have the player tap before the sign-in. */
  checkShowLoginBtn() {
    if (this.#failed) return;
    const { boxLoad, boxStart, labDesc } = this.ui;
    labDesc.html = wayOut();
    boxStart.visible = PlatformInterface.getMe().m_ShowLogin;
    boxLoad.visible = !boxStart.visible;
  }
}
