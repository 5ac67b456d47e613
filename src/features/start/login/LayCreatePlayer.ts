import { denglu1UI } from '#gen/ui';
import {
  CommonColor,
  cStr,
  FlowTextUtils,
  GetRandRoleName2,
  GlobalRef,
  html,
  LogonMsgHandler,
  LT,
  MgrCmn,
  notify,
  once,
  PlatformInterface,
  SpiriteHttpValue,
  TextKind,
} from '#kit';

const FEMALE = 0;
const MALE = 1;
const utf8 = new TextEncoder();

/** Where a new player names the role and picks its sex. */
export class LayCreatePlayer extends MgrCmn<denglu1UI> {
  static getMe = once(() => new LayCreatePlayer(denglu1UI));
  override cfg = { strict4Close: true, hideSheildTip: true, noTween: true }; // a city that is not his yet would shine through
  readonly s_MaxBytes = 30;
  /** Widest name in pixels. */
  m_MaxWid = 0;
  m_Sex = -1;
  /** The player typed since the last name that was drawn. */
  m_bTyped = false;
  override tap = this.taps({
    btnFemale: () => this.SelSex(FEMALE),
    btnMale: () => this.SelSex(MALE),
    imgFemale: () => this.SelSex(FEMALE),
    imgMale: () => this.SelSex(MALE),
    btnDice: () => this.DoDice(),
    btnConfirm: () => this.ChkCreatePlayer(),
  });

  /** A name that was drawn and is somebody's already gives way to another. */
  override onOpen = this.whileOpen({ '1.10': ({ errorcode }) => errorcode && !this.m_bTyped && this.DoDice() });

  override InitLay() {
    const { inputName, labDesc, imgFemale, imgMale } = this.ui;
    imgFemale.skin = '少女';
    imgMale.skin = '少年';
    inputName.text = LT('一二三四五六七八九十');
    this.m_MaxWid = inputName.textWidth || Number.POSITIVE_INFINITY; // a host may lack the text that measures it
    inputName.text = '';
    inputName.restrict = 'a-zA-Z0-9一-龥';
    inputName.on('input', () => this.ChangeName());
    this.#makeWay(inputName);
    labDesc.font = { ...labDesc.font, lineHeight: 28 };
    labDesc.html = html`${cStr(LT('请为自己取一个响亮的名字，最多十个汉字。'), CommonColor.CC_Brown_L, 24)}`;
    this.SelSex(MALE);
    notify('SpeAnalyze', { event: SpiriteHttpValue.Parm_CreateRole });
  }
  /** The story that leads here has put the bottom bar away. */
  override Closed() {
    const { s_FunEntry, s_FightFieldMgr } = GlobalRef;
    if (s_FightFieldMgr) s_FunEntry?.HideByOrder(s_FightFieldMgr, false);
  }
  /** Who taps the name that was drawn writes his own in its place. */
  #makeWay(input: denglu1UI['inputName']) {
    let drawn = '';
    input.on('focus', () => {
      if (!this.m_bTyped) [drawn, input.text] = [input.text, ''];
    });
    input.on('blur', () => {
      if (!this.m_bTyped) input.text ||= drawn;
    });
  }
  SelSex(sex: number) {
    if (sex === this.m_Sex) return;
    this.m_Sex = sex;
    const { btnFemale, btnMale, imgFemale, imgMale } = this.ui;
    btnFemale.selected = sex === FEMALE;
    btnMale.selected = sex === MALE;
    imgFemale.alpha = sex === FEMALE ? 1 : 0.35;
    imgMale.alpha = sex === MALE ? 1 : 0.35;
    if (!this.m_bTyped) this.DoDice();
  }
  DoDice() {
    const request = { sex: this.m_Sex, szName: '' };
    GetRandRoleName2(request);
    this.ui.inputName.text = request.szName;
    this.m_bTyped = false;
  }
  ChangeName() {
    this.m_bTyped = true;
    if (this.#isLong()) FlowTextUtils.messageLocal('名字过长');
  }
  ChkCreatePlayer() {
    const roleName = this.ui.inputName.text;
    if (this.#isLong()) return FlowTextUtils.messageLocal('名字过长，请重新输入#101935');
    if (!roleName) return FlowTextUtils.messageLocal('请输入名字#101524');
    const answer = (banned: boolean) => {
      if (banned) FlowTextUtils.messageLocal('内容含有敏感词，请重新输入');
      else LogonMsgHandler.getMe().CreateMainRole({ sex: this.m_Sex, roleName });
    };
    PlatformInterface.getMe().CheckForbidStr(roleName, answer, TextKind.roleName);
  }
  #isLong() {
    const { text, textWidth } = this.ui.inputName;
    return utf8.encode(text).length > this.s_MaxBytes || textWidth > this.m_MaxWid;
  }
}
