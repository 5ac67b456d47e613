// The service that keeps the players' words about heroes. It is no part of the game server.
import { type As, answerOf, asCode, askService, asNumber, asText, cutName, GetTrumStr, GlobalData, LoginDefine, listOf } from '#kit';

/** So many characters a comment may have. */
export const LONGEST = 20;
/** `histhumbsup` and `hisstamp` are 1 when the player has agreed, or disagreed. */
const comment = answerOf({
  commentid: asNumber,
  rolename: (told) => cutName(asText(told)),
  comment: (told) => GetTrumStr(asText(told), 2 * LONGEST),
  thumbsup: asNumber,
  stamp: asNumber,
  histhumbsup: asNumber,
  hisstamp: asNumber,
});
export type Comment = ReturnType<typeof comment>;
const likes = answerOf({ sumlike: asNumber, hislike: asNumber });
export type Likes = ReturnType<typeof likes>;
const votes = answerOf({ commentid: asNumber, sumthumbsup: asNumber, histhumbsup: asNumber, sumstamp: asNumber, hisstamp: asNumber });
export type Votes = ReturnType<typeof votes>;

/** What each question tells, and what is said to it. */
export interface Calls {
  get_comment: [{ heroid: number; page: number }, Comment];
  id_comment: [{ heroid: number; rolename: string; comment: string }, unknown];
  id_like: [{ heroid: number; state: number }, Likes];
  id_thumbsup: [{ commentid: number; state: number; heroid?: number }, Votes];
  id_stamp: [{ commentid: number; state: number; heroid?: number }, Votes];
}
const ANSWERS: { [C in keyof Calls]: As<Calls[C][1]> } = {
  get_comment: comment,
  id_comment: (told) => told,
  id_like: likes,
  id_thumbsup: votes,
  id_stamp: votes,
};
export interface Reply<T> {
  errCode: number;
  /** The answer, or why there is none. */
  errMsg: readonly T[] | string;
  errHeroMsg: readonly Likes[];
}
const reply = answerOf({ errCode: asCode, errMsg: (told) => told, errHeroMsg: listOf(likes) }, 'errCode');
const operTip = answerOf({ cmd: asText, body: reply }, 'body');

/** Nothing when the service cannot be reached or says something else. */
export async function ask<C extends keyof Calls>(cmd: C, about: Calls[C][0]): Promise<Reply<Calls[C][1]> | undefined> {
  const data = JSON.stringify({ cmd, body: { guid: String(GlobalData.Only64ID), sign: LoginDefine.s_Login_Sign, ...about } });
  try {
    const { cmd: kind, body } = await askService(LoginDefine.commentURL, { data, post: true, json: true }, operTip);
    if (kind !== 'cm_operTip') return undefined;
    return { ...body, errMsg: body.errCode !== 0 ? asText(body.errMsg) : listOf(ANSWERS[cmd])(body.errMsg) };
  } catch {
    return undefined;
  }
}
