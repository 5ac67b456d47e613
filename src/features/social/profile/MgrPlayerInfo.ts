// The player's own panel: who he is, and what the server keeps of his settings.
import type { CmdIn } from '#gen/net';
import { TblCityChat, TblExp, TblTitle } from '#gen/tables';
import { gerenxinxiUI } from '#gen/ui';
import {
  Cmd,
  countStanding,
  FeatureUtils,
  GetNumArr,
  GetNumObj,
  GlobalData,
  GlobalRef,
  getSrvName,
  LoginDefine,
  LT,
  leadTo,
  MgrCmn,
  once,
  PlatformInterface,
  playerFlag,
  playerValue,
  RoleHeadBox,
  raise,
  richText,
  row,
  SexKind,
  send,
  sendOnce,
  showFigure,
  showPicture,
  showVip,
  TipBox,
  ToLev,
} from '#kit';
import { AreaTip } from './AreaTip.ts';
import { LayRename } from './LayRename.ts';
import { Titles } from './Titles.ts';

/** Bits of the settings that the server keeps, set where their boxes are ticked; the last hides his VIP level from others. */
const EFFECTS = 0x10; // ~ `dwUserConfig` of "2.27": 0x10 and 0x20 are set while effects and music can be heard
const MUSIC = 0x20;
const HIDES_VIP = 0x100;
const OWN = EFFECTS | MUSIC | HIDES_VIP;
/** What he does not want to hear, as whoever plays it is told. */
const NO_MUSIC = 1;
const NO_EFFECTS = 2;
type Settings = Omit<CmdIn['2.27'], 'appearanceids'>;

export class MgrPlayerInfo extends MgrCmn<gerenxinxiUI> {
  static getMe = once(() => new MgrPlayerInfo(gerenxinxiUI));
  m_Data: Settings = { autosellconfig: 0, headId: 0, headframeid: 0, bodyId: 0, dwUserConfig: 0, dwTalkConfig: 0 };
  /** Whether he has ever chosen: until then nothing is set, and he hears all. */
  #chose = playerFlag('soundChosen');
  #changes = 0;
  #fights = { mywintime: 0, mylosetime: 0 };
  TitleUsed = 0;
  /** Those that he has, as others see him; and each that he bears. */
  readonly #titles = playerValue<string>('titles', '');

  override on = this.msgs({
    '2.27': ({ appearanceids: _, ...settings }) => {
      this.m_Data = settings;
      raise('Spe_SoundSeting', { nSetting: (this.#word & MUSIC ? 0 : NO_MUSIC) | (this.#word & EFFECTS ? 0 : NO_EFFECTS) });
      RoleHeadBox.UpdateInfo();
      this.Redraw();
    },
    '29.23': (fights) => {
      this.#fights = fights;
      this.Redraw();
    },
    '13.2': ({ titleId }) => {
      this.TitleUsed = titleId;
      if (titleId && !this.GotedTitle[titleId]) this.#titles.val = [...GetNumArr(this.#titles.val, '|'), titleId].join('|');
      FeatureUtils.updateMyUIModel();
      this.Redraw();
      Titles.getMe().Redraw();
    },
    '2.17': ({ displayInfo }) => {
      if (!displayInfo?.titles.length || displayInfo.simpleinfo?.onlyId !== GlobalData.Only64ID) return;
      this.#titles.val = displayInfo.titles.join('|'); // ~ `titles` of "2.17" are all that somebody has, also for the player himself
      Titles.getMe().Redraw();
    },
    '2.56': (answer) => LayRename.getMe().answered(answer),
    '16.7': () => this.Redraw(),
    UIE_UName: () => this.Redraw(),
    UIE_MainPLev: () => this.Redraw(),
  });
  override tap = this.taps({
    btnCopy: () => PlatformInterface.getMe().ClipCopy(this.ui.labID.text),
    btnRename: () => LayRename.getMe().TurnOn(),
    btnChange: () => this.#changeHead(),
    imgIcon: () => this.#changeHead(),
    btnUp: () => this.QueryLvUp(),
    btnCode: () => leadTo(() => GlobalRef.s_FuLi_Sign.openTag('code')),
    btnTitle: () => Titles.getMe().TurnOn(),
    btnSet: () => PlatformInterface.getMe().PlatSwitchAccount(),
    btnArea: () =>
      AreaTip.getMe().choose((area) => {
        this.changeSetting('dwTalkConfig', area);
        this.Redraw();
      }),
  });
  get GotedTitle(): Readonly<Record<number, boolean>> {
    return Object.fromEntries(GetNumArr(this.#titles.val, '|').map((id) => [id, true]));
  }
  #changeHead() {
    return GlobalRef.s_HeadShowMgr.TurnOn();
  }

  get #word() {
    return this.m_Data.dwUserConfig || (this.#chose.val ? 0 : EFFECTS | MUSIC); // ~ `dwUserConfig` of a new player is 0, like that of one who wants silence
  }
  get borderID() {
    return this.m_Data.headframeid;
  }
  getSetting(key: string) {
    return this.m_Data[key as keyof Settings] ?? 0;
  }
  /** All settings go out together, with those that were chosen a moment ago: whatever is left out would be lost. Each change does: he may go back. */
  changeSetting(key: string, value: number) {
    const settings = { ...this.m_Data, [key]: value };
    const sent = sendOnce(Cmd.saveSettings, settings, `change ${++this.#changes} of settings`);
    this.m_Data = settings;
    return sent;
  }

  override MgrInit() {
    countStanding(() => [GlobalData.ReNameTime, this.TitleUsed, ...Object.values(this.m_Data)].join());
  }
  override InitLay() {
    const { btnSet, btnCode } = this.ui;
    const channel = PlatformInterface.getMe();
    btnSet.visible = channel.m_SwitchAccount;
    btnCode.visible = channel.canPay();
  }
  override BeforeTurnOn() {
    const { checkEffect, checkMusic, HideVip } = this.ui;
    const word = this.#word;
    checkEffect.selected = Boolean(word & EFFECTS);
    checkMusic.selected = Boolean(word & MUSIC);
    HideVip.selected = Boolean(word & HIDES_VIP);
  }
  override Opened() {
    GlobalRef.s_RaceMgr.askState();
    send(Cmd.viewPlayer, { onlyId: GlobalData.Only64ID }); // his titles
    showFigure(this.ui.boxModel, FeatureUtils.getMyUIModel(true, true));
  }
  override Closed() {
    const { checkEffect, checkMusic, HideVip } = this.ui;
    const before = this.#word;
    const chosen = (checkEffect.selected ? EFFECTS : 0) | (checkMusic.selected ? MUSIC : 0) | (HideVip.selected ? HIDES_VIP : 0);
    const dwUserConfig = (before & ~OWN) | chosen;
    if (dwUserConfig === before) return;
    this.#chose.val = 1;
    this.changeSetting('dwUserConfig', dwUserConfig);
  }
  override DrawUI() {
    const { ui } = this;
    const { unSrvName } = PlatformInterface.getMe();
    const area = this.m_Data.dwTalkConfig ? row(TblCityChat, this.m_Data.dwTalkConfig) : undefined;
    const rank = GlobalRef.s_RaceMgr.RaceInfo?.rankindex ?? -1;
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
    showPicture(ui.imgTitle, title);
    ui.labNoTitle.visible = !title;
    ui.btnUp.visible = this.#mayRise;
  }
  get #mayRise() {
    const level = GlobalData.MyLev();
    const tpl = row(TblExp, { level });
    return Boolean(tpl?.hand && tpl.lvlUpExp <= GlobalData.CoinRes.NowExp && row(TblExp, { level: level + 1 }));
  }
  QueryLvUp() {
    const lev = GlobalData.MyLev();
    if (this.#mayRise)
      TipBox.STip(
        richText('您当前为&0&，是否确认升级？', GetNumObj(LT('60_初出茅庐|80_小有名气|100_威震一方|120_名动天下'))[lev] ?? ToLev(lev)),
        () => GlobalRef.s_SomeMgr.QueryHandUpLv(),
      );
  }
}
