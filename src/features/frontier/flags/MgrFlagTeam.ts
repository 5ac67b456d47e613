// The hall, where players look for others to fight beside.
import type { CmdIn, Id, pbPlayerSimpleShowInfo } from '#gen/net';
import { DuoQiTeamUI } from '#gen/ui';
import { Cmd, cell, FlowTextUtils, GlobalData, type Label, LT, MgrCmn, once, ShowPower, send, set } from '#kit';
import { nameOf, showFace } from './cells.ts';
import { ask, FlagTeam } from './FlagTeam.ts';
import { Ask } from './rules.ts';

/** Words on the button of somebody who cannot be invited. */
const [ASKED, JOINED] = ['已邀请', '已入队'] as const;
const SEARCH = 'search';

/**
 * DrawUI works the rows out afresh from three sources: the last '31.51' answer, the invitations
 * confirmed since the window opened, and the team kept by FlagTeam. A tap on a player's button
 * just sends; the change is drawn when the server answers.
 */
export class MgrFlagTeam extends MgrCmn<DuoQiTeamUI> {
  static getMe = once(() => new MgrFlagTeam(DuoQiTeamUI));
  override cfg = { free: true, hideSheildTip: true };
  /**
   * Undefined until the first answer comes; DrawUI then falls back to two empty lists.
   */
  #hall: CmdIn['31.51'] | undefined;
  /**
   * Filled when the server accepts an invitation, not at the tap, so the button of a refused one
   * stays usable.
   */
  readonly #asked = new Set<Id>();
  /** The name that the player looks for. */
  #wanted = '';
  override onOpen = this.whileOpen({
    '31.49': ({ opttype, retcode, param3 }) => {
      if (opttype !== Ask.invite || retcode) return;
      this.#asked.add(param3);
      FlowTextUtils.message('邀请已发出');
      this.Redraw();
    },
    '31.50': () => this.Redraw(),
  });
  override tap = this.taps({ btnOut: () => ask(Ask.quit), btnAdd: () => this.#search() });

  /** The list has come; a new one keeps what the player does in the window. */
  open(hall: CmdIn['31.51']) {
    // Stored before the branch, because DrawUI reads it. A window already open is just redrawn;
    // the tab, the typed name and the invitations are reset in Opened.
    this.#hall = hall;
    if (this.isOpen) this.DrawUI();
    else this.TurnOn();
  }
  override InitLay() {
    const { tabType, BoxTeamInfo, BoxInviteInfo } = this.ui;
    tabType.selectHandler = (tab) => {
      BoxTeamInfo.visible = tab !== 1;
      BoxInviteInfo.visible = tab === 1;
    };
  }
  override Opened() {
    this.ui.tabType.selectedIndex = 0;
    this.ui.inputName.text = '';
    this.#asked.clear();
    this.#wanted = '';
    this.asks(SEARCH, () => {}); // the last one is over
  }
  #search() {
    const { text } = this.ui.inputName;
    if (!text) FlowTextUtils.messageLocal('请输入玩家名字');
    else if (text.includes('.')) FlowTextUtils.messageLocal('名字中不能含有“.”');
    else if (/\D/.test(text)) {
      // Lets DrawUI tell a search without a result from a hall with nobody in it.
      this.#wanted = text;
      // The text is fixed here, so running the callback again sends the same name even if the box
      // has changed since.
      this.asks(SEARCH, () => send(Cmd.flagTeam, { opttype: Ask.hall, paramstr: text }));
    }
  }
  override DrawUI() {
    const { ui } = this;
    const { playerinfos = [], inviterinfos = [] } = this.#hall ?? {};
    const others = playerinfos.filter(({ onlyid }) => onlyid !== GlobalData.Only64ID);
    const mates = FlagTeam.getMe().teamArr.map(({ playeronlyid }) => playeronlyid);
    // Being in the team outranks having been invited: an id in both gets JOINED. Undefined leaves
    // the button open for an invitation.
    ui.listTeam.array = others.map((who) => ({
      who,
      state: mates.includes(who.onlyid) ? JOINED : this.#asked.has(who.onlyid) ? ASKED : undefined,
    }));
    ui.labNobody.visible = !others.length;
    ui.labNobody.text = this.#wanted ? '没有找到这位玩家' : '暂时没有可以邀请的玩家';
    ui.listRequest.array = inviterinfos;
    ui.labNone.visible = !inviterinfos.length;
    ui.imgReqTip.visible = inviterinfos.length > 0;
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    FlagRequestCell: { who: pbPlayerSimpleShowInfo; state: typeof ASKED | typeof JOINED | undefined };
    FlagAcceptCell: pbPlayerSimpleShowInfo;
  }
}
function showWho(k: Parameters<typeof showFace>[0] & { labName: Label; labCP: Label }, who: pbPlayerSimpleShowInfo) {
  showFace(k, who);
  k.labName.text = nameOf(who);
  k.labCP.text = LT('战力：#100303') + ShowPower(who.fightscore);
}
cell('FlagRequestCell', (k, { who, state }) => {
  showWho(k, who);
  set(k.btnRequest, { label: state ?? '邀请', disabled: state !== undefined, tap: () => ask(Ask.invite, { param3: who.onlyid }) });
});
cell('FlagAcceptCell', (k, who) => {
  // The answer goes out before the hall is asked for again, so the new lists already take it into
  // account.
  const answer = (opttype: number) => () => {
    ask(opttype, { param3: who.onlyid });
    ask(Ask.hall);
  };
  showWho(k, who);
  k.btnAgree.tap = answer(Ask.join);
  k.btnReject.tap = answer(Ask.refuse);
});
