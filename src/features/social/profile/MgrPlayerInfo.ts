// The player's own panel: who he is, and what the server keeps of his settings.
import type { CmdIn } from '#gen/net';
import { TblCityChat, TblExp, TblTitle } from '#gen/tables';
import { gerenxinxiUI } from '#gen/ui';
import {
  ClipBoard,
  FeatureUtils,
  GetNumObj,
  GlobalData,
  GlobalRef,
  getSrvName,
  LoginDefine,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  richText,
  row,
  SexKind,
  send,
  showFigure,
  showPicture,
  showVip,
  TipBox,
  ToLev,
} from '#kit';
import { AreaTip } from './AreaTip.ts';
import { LayRename } from './LayRename.ts';

/** A set bit says no to effects. */
const SILENT = 0x10;
/** A set bit says no to music. */
const NO_MUSIC = 0x20;
/** A set bit hides from others how honoured a guest he is. */
const HIDES_VIP = 0x100;
const OWN = SILENT | NO_MUSIC | HIDES_VIP;
type Settings = Omit<CmdIn['2.27'], 'appearanceids'>;

export class MgrPlayerInfo extends MgrCmn<gerenxinxiUI> {
  static getMe = once(() => new MgrPlayerInfo(gerenxinxiUI));
  m_Data: Settings = { autosellconfig: 0, headId: 0, headframeid: 0, bodyId: 0, dwUserConfig: 0, dwTalkConfig: 0 };
  #area = 0;
  #fights = { mywintime: 0, mylosetime: 0 };
  TitleUsed = 0;
  /** Those that he is known to have: the server tells of one when he bears it. */
  readonly GotedTitle: Record<number, boolean> = {};

  override on = this.msgs({
    '2.27': ({ appearanceids: _, ...settings }) => {
      this.m_Data = settings;
      this.#area = settings.dwTalkConfig;
      this.Redraw();
    },
    '29.23': (fights) => {
      this.#fights = fights;
      this.Redraw();
    },
    '13.2': ({ titleId }) => {
      this.TitleUsed = titleId;
      this.GotedTitle[titleId] = true;
      FeatureUtils.updateMyUIModel();
      this.Redraw();
    },
    '2.56': (answer) => LayRename.getMe().answered(answer),
    '16.7': () => this.Redraw(),
    UIE_UName: () => this.Redraw(),
    UIE_MainPLev: () => this.Redraw(),
  });
  override tap = this.taps({
    btnCopy: () => ClipBoard.copy(this.ui.labID.text),
    btnRename: () => LayRename.getMe().TurnOn(),
    btnChange: () => this.#changeHead(),
    imgIcon: () => this.#changeHead(),
    btnUp: () => this.QueryLvUp(),
    btnCode: () => GlobalRef.s_FuLi_Sign?.openTag('code'),
    btnSet: () => PlatformInterface.getMe().PlatSwitchAccount(),
    btnArea: () =>
      AreaTip.getMe().choose((area) => {
        this.#area = area;
        this.Redraw();
      }),
  });
  #changeHead() {
    return GlobalRef.s_HeadShowMgr?.TurnOn();
  }

  get borderID() {
    return this.m_Data.headframeid;
  }
  getSetting(key: string) {
    return this.m_Data[key as keyof Settings] ?? 0;
  }
  /** All settings go out together: whatever is left out would be lost. */
  changeSetting(key: string, value: number) {
    send('2.27', { ...this.m_Data, [key]: value });
  }

  override InitLay() {
    const { btnSet, btnCode } = this.ui;
    const channel = PlatformInterface.getMe();
    btnSet.visible = channel.m_SwitchAccount;
    btnCode.visible = channel.canPay();
  }
  override BeforeTurnOn() {
    const { checkEffect, checkMusic, HideVip } = this.ui;
    const { dwUserConfig: word, dwTalkConfig } = this.m_Data;
    checkEffect.selected = !(word & SILENT);
    checkMusic.selected = !(word & NO_MUSIC);
    HideVip.selected = Boolean(word & HIDES_VIP);
    this.#area = dwTalkConfig;
  }
  override Opened() {
    GlobalRef.s_RaceMgr?.askState();
    showFigure(this.ui.boxModel, FeatureUtils.getMyUIModel(true, true));
  }
  override Closed() {
    const { checkEffect, checkMusic, HideVip } = this.ui;
    const { dwUserConfig: before, dwTalkConfig } = this.m_Data;
    const chosen = (checkEffect.selected ? 0 : SILENT) | (checkMusic.selected ? 0 : NO_MUSIC) | (HideVip.selected ? HIDES_VIP : 0);
    const dwUserConfig = (before & ~OWN) | chosen;
    if (dwUserConfig !== before || this.#area !== dwTalkConfig) send('2.27', { ...this.m_Data, dwUserConfig, dwTalkConfig: this.#area });
  }
  override DrawUI() {
    const { ui } = this;
    const { unSrvName } = PlatformInterface.getMe();
    const area = this.#area ? row(TblCityChat, this.#area) : undefined;
    const rank = GlobalRef.s_RaceMgr?.RaceInfo?.rankindex ?? -1;
    const title = this.TitleUsed ? row(TblTitle, this.TitleUsed)?.smallRes : undefined;
    ui.labName.text = unSrvName(GlobalData.name);
    ui.labLev.text = ToLev(GlobalData.MyLev());
    ui.labID.text = String(GlobalData.Only64ID);
    showVip(ui.imgVip, GlobalData.VipLev);
    SexKind.SetIconByHead(ui.imgIcon);
    FeatureUtils.setMyPortBorder(ui.imgPortBorder);
    ui.labGuild.text = unSrvName(GlobalData.MyClanName) || LT('无#100398');
    ui.labSrv.text = LoginDefine.srvCfg ? getSrvName(LoginDefine.srvCfg) : '';
    ui.labArenaRank.text = rank >= 0 ? String(rank) : LT('无#100398');
    ui.labWin.text = this.#fights.mywintime + LT('胜');
    ui.labLose.text = this.#fights.mylosetime + LT('负');
    ui.labProvince.text = area?.province ?? LT('暂无#100817');
    ui.labCity.text = area?.city ?? '';
    showPicture(ui.imgTitle, title, 'icon');
    ui.labTitleCap.visible = title !== undefined;
    ui.btnUp.visible = this.#mayRise;
  }
  get #mayRise() {
    const tpl = row(TblExp, { level: GlobalData.MyLev() });
    return Boolean(tpl?.hand && tpl.lvlUpExp <= GlobalData.CoinRes.NowExp);
  }
  QueryLvUp() {
    const lev = GlobalData.MyLev();
    if (this.#mayRise)
      TipBox.STip(
        richText('您当前为&0&，是否确认升级？', GetNumObj(LT('60_初出茅庐|80_小有名气|100_威震一方|120_名动天下'))[lev] ?? ToLev(lev)),
        () => GlobalRef.s_SomeMgr?.QueryHandUpLv(),
      );
  }
}
