// Small programs on social platforms, of the firm that brings its own SDK for them.
import { GlobalRef } from '#refs';
import { GameArguments } from '../../frame/GameArguments.ts';
import { ClipBoard } from '../../utils/ClipBoard.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { priceOrClaim, submitChat } from './firstFirm.ts';
import { type BootPicture, copyInShell, enterShell, hearShell, loadPart, type MiniShell } from './miniShell.ts';
import type { Order } from './orders.ts';
import { PlatformInterface, type RoleEvent, type Verdict } from './PlatformInterface.ts';
import { type RoleFacts, roleFacts } from './roleFacts.ts';
import { confirmLogin } from './signIn.ts';

export interface MiniSdk extends Record<'CreateRole' | 'EnterGame' | 'Report', (role: object) => void> {
  Login(): Promise<{ player_uid: string | number; session: string; ext: unknown }>;
  Pay(order: Order): Promise<unknown>;
  MsgSecCheck(what: { content: string }): Promise<string>;
  ShareAppMessage(what: object): void;
  OpenCustomerService(): void;
}
const REPORTS = { create: 'CreateRole', enter: 'EnterGame', level: 'Report' } as const;

/** What all small programs have, whoever publishes them. */
export abstract class MiniProgram extends PlatformInterface {
  protected override hasReserves = true;
  override m_loadFont = true;
  override m_Kefu = true;
  override m_CanFenXiang = true;
  override m_SupportRecharge = GameArguments.args.recharge === 'true';

  constructor(
    protected readonly shell: MiniShell,
    readonly boot?: BootPicture,
  ) {
    super();
    enterShell(shell, this);
    hearShell(shell, this);
    this.QueryParse(shell.getLaunchOptionsSync().query ?? {});
  }
  /** Asks the channel who plays, and gives what the platform host is to confirm. */
  protected abstract signIn(): Promise<{ account: string; proof: object }>;
  protected abstract isClean(content: string): Promise<boolean>;
  protected abstract share(): void;

  override async SdkLogin(_query: string, done: () => void) {
    const { account, proof } = await this.signIn().catch(() => ({ account: '', proof: {} }));
    if (!(await confirmLogin(proof, (answer) => account !== '' && answer.trim() === '0'))) return;
    LoginDefine.s_Qid = account;
    done();
  }
  /** What could not be checked is refused. */
  override async CheckForbidStr(text: string, then: Verdict) {
    then(!(await this.isClean(text).catch(() => false)), text);
  }
  /** What the SDK was given counts as shared: it tells no result. */
  override shareGame(_title = '', _content = '', then?: (result: { retCode: number }) => void) {
    this.share();
    then?.({ retCode: 0 });
  }
  protected override orderExtras() {
    const { guild: party, vip } = roleFacts();
    return { party, vip };
  }
  override checkLive() {
    this.isLive = Boolean(this.shell.getGameLiveState?.()?.isLive);
  }
  override LiveStart() {
    this.shell.startGameLive?.({ success() {}, fail() {} });
  }
  override RmbDesc(money: number) {
    return priceOrClaim(super.RmbDesc(money));
  }
  override ClipCopy(text: string) {
    copyInShell(this.shell, text);
  }
  override loadSubpack(name: string, done: () => void, failed: (why: unknown) => void) {
    loadPart(this.shell, name, done, failed);
  }
  /** The shell's letters serve. */
  override loadFont(_path: string, done: () => void) {
    if (GameArguments.args.minigame) this.#playMeanwhile();
    this.closeBoot();
    done();
  }
  /** The shell's own small game takes the place of the loading screen. */
  #playMeanwhile() {
    const layer = GlobalRef.display?.getUIPoint('preloader');
    if (layer) layer.visible = false;
    loadPart(this.shell, 'minigame');
  }
  protected closeBoot() {
    this.boot?.close();
  }
}

export class PlatformWX extends MiniProgram {
  override submitChat = submitChat;
  constructor(
    shell: MiniShell,
    private readonly sdk: MiniSdk,
    boot?: BootPicture,
  ) {
    super(shell, boot);
  }
  protected override async signIn() {
    const { player_uid, session, ext } = await this.sdk.Login();
    return { account: String(player_uid), proof: { player_uid, session, ext } };
  }
  protected override async isClean(content: string) {
    return (await this.sdk.MsgSecCheck({ content })) === 'success';
  }
  protected override pay(order: Order) {
    this.sdk.Pay({ ...order, ext: order.extstr }).catch(() => {}); // the game server tells what was paid
  }
  protected override share() {
    this.sdk.ShareAppMessage(this.ShareParms);
  }
  override N2PlatService() {
    this.sdk.OpenCustomerService();
  }
  protected override tell(event: RoleEvent, { id, name, sid, server, vip, level, guild }: RoleFacts) {
    this.sdk[REPORTS[event]]({ role_id: id, role_name: name, server_id: sid, server_name: server, vip, role_level: level, party: guild });
  }
}
/** The same on another platform, whose pages can write to the clipboard. */
export class PlatformZVDY extends PlatformWX {
  override m_loadProto = true;
  override ClipCopy(text: string) {
    ClipBoard.copy(text);
  }
}
