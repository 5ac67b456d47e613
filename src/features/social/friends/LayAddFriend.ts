// Looks for new friends: by name, by id, or among those whom the server proposes.
import type { Id, RelationInfo } from '#gen/net';
import { haoyou1UI } from '#gen/ui';
import { Cmd, FlowTextUtils, GlobalRef, idOf, LT, MgrCmn, once, send } from '#kit';

const FRIEND = 0;
/** One at a time: those whom the server proposes, or those who were looked for. */
const LIST = 'list';

export class LayAddFriend extends MgrCmn<haoyou1UI> {
  static getMe = once(() => new LayAddFriend(haoyou1UI));
  override cfg = { free: true };
  /** Not known while the player's search is under way. */
  #found: readonly RelationInfo[] | undefined = [];
  /** They were looked for by the player. */
  _isSearch = false;
  /** They have been asked since it was opened. */
  readonly #asked = new Set<Id>();
  #asking: readonly Id[] = [];

  override on = this.msgs({
    '10.29': ({ _infos }) => this.#show(_infos, false),
    '10.13': ({ results }) => this.#show(results, true),
    '2.6:10.12': ({ dwRet }) => dwRet && this.#show([], true),
    '2.6:10.3': ({ dwRet }) => this.#answered(dwRet),
    '2.6:10.30': ({ dwRet }) => this.#answered(dwRet),
  });
  override tap = this.taps({
    btnAdd: () => this.ChkAdd(),
    btnRefreshRec: () => this.asks(LIST, () => send(Cmd.recommendedFriends)),
    btnAddAllRec: () => {
      const found = this.#found ?? [];
      for (const { dwOnlyId } of this._isSearch ? found.slice(0, 1) : []) GlobalRef.s_FriendMgr.QueryAddF(FRIEND, '', dwOnlyId);
      if (!this._isSearch) GlobalRef.s_FriendMgr.AddFromRecomm(...found.map(({ szName }) => szName));
      this.TurnOff();
    },
  });
  #show(found: readonly RelationInfo[] | undefined, search: boolean) {
    this.#found = found;
    this._isSearch = search;
    this.Redraw();
  }
  /** Without a refusal he has heard of it, and may answer when he likes. */
  #answered(refused: number) {
    if (!refused) for (const id of this.#asking) this.#asked.add(id);
    this.#asking = [];
    this.Redraw();
  }
  hasAsked({ dwOnlyId }: RelationInfo) {
    return this.#asked.has(dwOnlyId);
  }
  ask({ szName, dwOnlyId }: RelationInfo) {
    this.#asking = [dwOnlyId];
    if (this._isSearch) GlobalRef.s_FriendMgr.QueryAddF(FRIEND, '', dwOnlyId);
    else GlobalRef.s_FriendMgr.AddFromRecomm(szName);
  }
  ChkAdd() {
    const { text } = this.ui.inputName;
    if (!text) FlowTextUtils.messageLocal('请输入玩家名字');
    else if (text.includes('.')) FlowTextUtils.messageLocal('名字中不能含有“.”');
    else {
      this.#show(undefined, true); // nobody may be found
      this.asks(LIST, () => send(Cmd.findPlayer, /^\d+$/.test(text) ? { onlyid: idOf(text) } : { szName: text }));
    }
  }
  override Opened() {
    this.ui.inputName.text = '';
    this.#asked.clear();
    this.asks(LIST, () => send(Cmd.recommendedFriends));
  }
  override DrawUI() {
    const { listRecFriends, labFriendNum1, labNoRecTip, btnAddAllRec } = this.ui;
    const found = this.#found ?? [];
    listRecFriends.array = found;
    labFriendNum1.text = LT('好友数量：#100657') + GlobalRef.s_FriendMgr.friendCount;
    labNoRecTip.visible = this.#found?.length === 0;
    labNoRecTip.text = this._isSearch ? '没有找到这位玩家' : '暂无推荐玩家';
    btnAddAllRec.visible = found.length > 0;
  }
}
