// The service that keeps the players' words about heroes. It is no part of the game server.
import { device, GlobalData, LoginDefine, TryProcJson } from '#kit';

export interface Comment {
  commentid: number;
  rolename: string;
  comment: string;
  thumbsup?: number;
  stamp?: number;
  /** 1 when the player has agreed, or disagreed. */
  histhumbsup?: number;
  hisstamp?: number;
}
export interface Likes {
  sumlike: number;
  hislike: number;
}
export interface Votes {
  commentid: number;
  sumthumbsup: number;
  histhumbsup: number;
  sumstamp: number;
  hisstamp: number;
}
/** What each question tells, and what is said to it. */
export interface Calls {
  get_comment: [{ heroid: number; page: number }, Comment];
  id_comment: [{ heroid: number; rolename: string; comment: string }, unknown];
  id_like: [{ heroid: number; state: number }, Likes];
  id_thumbsup: [{ commentid: number; state: number; heroid?: number }, Votes];
  id_stamp: [{ commentid: number; state: number; heroid?: number }, Votes];
}
export interface Reply<T> {
  errCode: number;
  /** The answer, or why there is none. */
  errMsg: readonly T[] | string;
  errHeroMsg?: readonly Likes[];
}
const isReply = (said: unknown): said is { cmd: string; body: Reply<never> } =>
  typeof said === 'object' &&
  said !== null &&
  'body' in said &&
  typeof said.body === 'object' &&
  said.body !== null &&
  'errCode' in said.body;

/** Nothing when the service cannot be reached or says something else. */
export async function ask<C extends keyof Calls>(cmd: C, about: Calls[C][0]): Promise<Reply<Calls[C][1]> | undefined> {
  const body = { guid: String(GlobalData.Only64ID), sign: LoginDefine.s_Login_Sign, ...about };
  const said = TryProcJson(
    await device.request(LoginDefine.commentURL, { data: JSON.stringify({ cmd, body }), post: true, json: true }).catch(() => ''),
  );
  return isReply(said) && said.cmd === 'cm_operTip' ? said.body : undefined;
}
