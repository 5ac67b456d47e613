// What players say about a hero.
import { yingxiongxinxi1UI } from '#gen/ui';
import {
  cell,
  type EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  LoginDefine,
  LT,
  once,
  PlatformInterface,
  ReplaceBannedWords,
  TextKind,
  TipsCmn,
} from '#kit';
import { ask, type Calls, type Comment, type Likes, LONGEST, type Reply, type Votes } from './service.ts';

/**
 * This and LEVEL are keys for GlobalID.getVal: the cap on the shown count and the level needed to
 * comment come from there, so 228 and 743 are not the limits themselves.
 */
const MOST_COUNTED = 228;
const LEVEL = 743;
const HOT = 5;
const Vote = { Up: 'id_thumbsup', Down: 'id_stamp' } as const;
type Vote = (typeof Vote)[keyof typeof Vote];

export class LayHeroComment extends TipsCmn<yingxiongxinxi1UI, EntityCard> {
  static getMe = once(() => new LayHeroComment(yingxiongxinxi1UI));
  #comments: readonly Comment[] = [];
  /** The service has said what there is. */
  #told = false;
  #likes: Likes = { sumlike: 0, hislike: 0 };

  override tap = this.taps({ btnLike: () => this.#like(), btnSend: () => this.#post() });
  override InitLay() {
    // Wider than LONGEST, so the field lets through 21 to 35 characters and the length check in
    // #post turns them down.
    this.ui.inputWords.maxChars = 35;
    this.ui.inputWords.prompt = LT('请输入评论内容');
  }
  override Opened() {
    // Reset before the redraw in #tell, or the empty list of a hero just opened would show imgNil
    // before the service has answered.
    this.#told = false;
    this.#tell([], undefined);
    this.#read();
  }
  /** Nothing when the service says no, or when the window shows another hero by now. */
  async #ask<C extends keyof Calls>(cmd: C, about: Calls[C][0]): Promise<Reply<Calls[C][1]> | undefined> {
    const hero = this.m_Data;
    const reply = await ask(cmd, about);
    return this.isOpen && this.m_Data === hero ? granted(cmd, reply) : undefined;
  }
  async #read() {
    const reply = await this.#ask('get_comment', { heroid: this.m_Data?.Sign ?? 0, page: 1 });
    if (!reply) return;
    this.#told = true;
    // errHeroMsg may be empty; the undefined then becomes zero likes through the default of #tell.
    this.#tell(listOf(reply), reply.errHeroMsg[0]);
  }
  #tell(comments: readonly Comment[], likes: Likes = { sumlike: 0, hislike: 0 }) {
    [this.#comments, this.#likes] = [comments, likes];
    this.Redraw();
  }
  async #like() {
    const { Sign: heroid } = this.m_Data ?? { Sign: 0 };
    // Sign is compared, not the card id, so owning the hero with another number of stars is
    // enough.
    if (!EntityCardMgr.getMe().Cards.some(({ Sign }) => Sign === heroid)) return FlowTextUtils.messageLocal('拥有该英雄后才能点赞');
    const reply = await this.#ask('id_like', { heroid, state: this.#likes.hislike > 0 ? 0 : 1 });
    const likes = reply && listOf(reply)[0];
    if (!likes) return;
    FlowTextUtils.messageLocal(likes.hislike > 0 ? '点赞成功' : '已取消点赞');
    this.#tell(this.#comments, likes);
  }
  /** One who has voted the other way takes that back first. */
  async vote(way: Vote, { commentid, histhumbsup, hisstamp }: Comment) {
    const heroid = this.m_Data?.Sign ?? 0;
    // Picks the player's mark on the tapped side, his mark on the opposite side, and the command
    // that withdraws the latter. With hisstamp 1, a tap on Up sends id_stamp with state 0, then
    // id_thumbsup with state 1; with histhumbsup 1 it sends only id_thumbsup with state 0.
    const [mine, other, against] =
      way === Vote.Up ? ([histhumbsup, hisstamp, Vote.Down] as const) : ([hisstamp, histhumbsup, Vote.Up] as const);
    if (!mine && other && !(await this.#ask(against, { commentid, state: 0 }))) return;
    const reply = await this.#ask(way, { commentid, state: mine ? 0 : 1, heroid });
    const votes = reply && listOf(reply)[0];
    if (!votes) return;
    if (!mine) FlowTextUtils.messageLocal(way === Vote.Up ? '已赞同该评论' : '已踩该评论');
    // Only the second answer is drawn: Votes holds the sums of both sides, so it covers the
    // withdrawal as well.
    this.#tell(
      this.#comments.map((comment) => (comment.commentid === votes.commentid ? counted(comment, votes) : comment)),
      this.#likes,
    );
  }
  #post() {
    const { inputWords } = this.ui;
    const hero = this.m_Data;
    if (GlobalData.MyLev() < GlobalID.getVal(LEVEL)) return FlowTextUtils.messageLocal('等级不足，暂时无法评论');
    PlatformInterface.getMe().CheckForbidStr(
      ReplaceBannedWords(inputWords.text),
      (banned, text) => {
        if (banned) FlowTextUtils.messageLocal('内容包含敏感词，请重新输入');
        else if (!text) FlowTextUtils.messageLocal('评论内容不能为空');
        else if (text.length > LONGEST) FlowTextUtils.messageLocal('评论不能超过20个字');
        else if (inputWords.text) void this.#send(text, hero); // after a second tap it has gone out already
      },
      TextKind.other,
    );
  }
  /** He may look at another hero by now. */
  async #send(comment: string, hero: EntityCard | undefined) {
    const { inputWords } = this.ui;
    // Must come before the first await, since the test of inputWords.text in #post relies on it to
    // stop a second sending.
    inputWords.text = '';
    const about = { heroid: hero?.Sign ?? 0, rolename: LoginDefine.s_LoginRoleStr, comment };
    // Goes to ask directly, not through #ask, because the player hears how it went even after
    // closing the window or turning to another hero.
    if (granted('id_comment', await ask('id_comment', about))) FlowTextUtils.messageLocal('评论成功');
    else if (this.m_Data === hero) inputWords.text ||= comment;
    if (this.isOpen) await this.#read();
  }
  override Draw(hero: EntityCard) {
    const { ui } = this;
    const { sumlike, hislike } = this.#likes;
    ui.boxCard.dataSource = hero;
    ui.boxCard.mouseEnabled = false;
    ui.labName.text = hero.Name;
    ui.labLike.text = `${sumlike} 人点赞`;
    ui.btnLike.label = hislike > 0 ? '已赞' : '点赞';
    ui.btnLike.selected = hislike > 0;
    ui.labNum.text = LT('评论数：') + Math.min(this.#comments.length, GlobalID.getVal(MOST_COUNTED));
    // Each row is a copy whose vote is bound to the comment as drawn, so new counts need new rows.
    // Rows 0 to 4 show the fire, which makes the service's order decide who gets it.
    ui.listComment.array = this.#comments.map((comment, n) => ({ ...comment, fire: n < HOT, vote: (way) => this.vote(way, comment) }));
    ui.imgNil.visible = this.#told && !this.#comments.length;
  }
}
/** Nothing when the service says no or nothing at all, which the player is told. */
function granted<T>(cmd: keyof Calls, reply: Reply<T> | undefined) {
  if (reply?.errCode === 0) return reply;
  // A refusal is shown in the service's own words; a missing reply stays silent for get_comment,
  // which runs by itself on opening and after sending.
  if (reply) FlowTextUtils.message(String(reply.errMsg));
  else if (cmd !== 'get_comment') FlowTextUtils.message('评论服务暂时无法连接，请稍后再试');
  return undefined;
}
/**
 * errMsg is a string when it carries a reason, and that case becomes an empty list.
 */
const listOf = <T>({ errMsg }: Reply<T>): readonly T[] => (Array.isArray(errMsg) ? errMsg : []);
const counted = (comment: Comment, { sumthumbsup: thumbsup, sumstamp: stamp, histhumbsup, hisstamp }: Votes): Comment => ({
  ...comment,
  thumbsup,
  stamp,
  histhumbsup,
  hisstamp,
});

declare module '#gen/ui' {
  interface CellRecords {
    CardCommentBox: Comment & { fire: boolean; vote(way: Vote): void };
  }
}
cell('CardCommentBox', (k, r) => {
  k.name.text = PlatformInterface.getMe().unSrvName(r.rolename);
  k.comment.text = r.comment;
  k.likeNum.text = String(r.thumbsup);
  k.dislikeNum.text = String(r.stamp);
  k.like.selected = Boolean(r.histhumbsup);
  k.dislike.selected = Boolean(r.hisstamp);
  k.like.tap = () => r.vote(Vote.Up);
  k.dislike.tap = () => r.vote(Vote.Down);
  k.fire.visible = r.fire;
});
