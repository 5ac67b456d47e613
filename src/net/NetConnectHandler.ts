// The module of the link, the only one that talks to servers.
import { Cmd } from '#gen/net';
import { GlobalRef } from '#refs';
import { ActivityDefine } from '../define/ActivityDefine.ts';
import { clock } from '../engine/clock.ts';
import { device } from '../engine/device.ts';
import { set } from '../engine/set.ts';
import { GameArguments } from '../frame/GameArguments.ts';
import { notify, post, raise, type Source } from '../frame/hub.ts';
import { CmnModuleLeader } from '../frame/modules.ts';
import { once } from '../frame/once.ts';
import { FlowTextUtils } from '../logic/FlowText.ts';
import { PreLogonMsg } from '../logic/logon/adaptors.ts';
import { LoginDefine, type Road } from '../logic/logon/LoginDefine.ts';
import { SpiriteHttpValue } from '../logic/startor/SpiriteHttpValue.ts';
import type { ArrayByte } from '../utils/ArrayByte.ts';
import { logger } from '../utils/log/Logger.ts';
import { fromPayload, LINK_CHECK, toPayload } from './command.ts';
import { GetDecodeData } from './MsgDecoder.ts';
import { askHowFar, CHECKED, HOW_FAR, isAnswered, LATE, net, SILENCE, SLOW, send, tell } from './net.ts';
import { SocketBytes } from './SocketBytes.ts';

declare module '#refs' {
  interface Notices {
    /** The link is gone: the socket's closing event, none after an error or a long silence. */
    SpeSOffLine: unknown;
    /** The player wants back into the game: the login goes its way again. */
    Spe_ReConn: undefined;
  }
}
/** On these parts of the player's way each answer of the servers leads to another. */
const LED: readonly Road[] = ['choosing', 'creating', 'entering'];
/** On these nobody owes him one: he makes his role, or was sent away. */
const AT_REST: readonly Road[] = ['naming', 'dismissed'];
/** What answers a check of the link, one of them at least; all else may have lain here since before. */
const PROOFS = ['8.2', '28.20'];

/** One link. What it has told is forgotten when another takes its place: that server tells everything anew. */
interface Passage extends Source {
  toLogin: boolean;
  /** What comes between the server's "2.47" and the client's "2.5" waits until the client is ready for it. */
  held?: [cmd: string, body: unknown][] | undefined;
  /** What was asked since the server last said something, and when that began. It is not asked again: it may still arrive. */
  readonly asked: Set<string>;
  since: number;
}
const passage = (toLogin: boolean): Passage => ({ toLogin, gone: false, asked: new Set(), since: 0 });

export class NetConnectHandler extends CmnModuleLeader {
  static getMe = once(() => new NetConnectHandler());
  #socket = new SocketBytes((address) => device.connect(address));
  #link = passage(true);

  override InitLeader() {
    const socket = this.#socket;
    socket.on('socket_bytes_connect', () => this.#opened());
    socket.on('socket_bytes_update', (payload) => {
      try {
        this.#received(payload);
      } catch (e) {
        logger.error(e); // a payload that cannot be handled costs itself, not the link
      }
    });
    socket.on('socket_bytes_close', (event) => this.#lost(event));
    socket.on('socket_io_error', () => this.#lost());
    net.connect = (server) => this.#connect(server);
    net.isUp = () => socket.IsConnected && !this.#link.toLogin;
    net.write = (cmd, body) => this.#send(cmd, body);
    net.check = () => {
      askHowFar();
      send(Cmd.openEvents, { mainid: ActivityDefine.AD_LIMIT }); // the answer also tells the time
      clock.once(CHECKED, this, this.#unproven);
    };
  }

  /** Closes the link without telling anybody. */
  DelEvtListen() {
    this.#socket.mute();
    this.#socket.reset();
    this.#hear();
  }

  #connect({ ip, port, btNeedPreLogin }: Parameters<typeof net.connect>[0]) {
    raise('debugInfo', `Spe_TryToGetCon:${ip}:${port}:${btNeedPreLogin}`);
    this.#link.gone = true;
    net.link++;
    this.#link = passage(btNeedPreLogin);
    this.#socket.reset();
    clock.clear(this, this.#unproven); // it was for the old one
    set(this.#socket, { host: ip, port, secure: LoginDefine.s_UseHttps });
    this.#wait('a link');
    this.#socket.DoConnect();
  }
  #opened() {
    if (!this.#link.toLogin) return;
    send(Cmd.introduce, PreLogonMsg());
    for (const event of [SpiriteHttpValue.Parm_ConGateSucc, SpiriteHttpValue.Parm_QueryLogin]) notify('SpeAnalyze', { event });
  }
  #lost(event?: unknown) {
    this.#hear();
    post('SpeSOffLine', event, this.#link);
  }
  /** From now on the server has to say something, or it is gone, even if the machine believes in the link. Each step of the login has the whole time. */
  #wait(asked: string) {
    const link = this.#link;
    if (!link.asked.size || LoginDefine.road !== 'playing') {
      link.since = clock.now;
      clock.once(SILENCE, this, this.#giveUp);
      if (LoginDefine.road === 'playing') clock.once(LATE, this, askHowFar); // not every request is answered
    }
    link.asked.add(asked);
  }
  #hear() {
    this.#link.asked.clear();
    for (const run of [this.#giveUp, askHowFar]) clock.clear(this, run);
  }
  #giveUp = () => {
    if (AT_REST.includes(LoginDefine.road)) return this.#hear();
    logger.error(`${this.#socket.host}:${this.#socket.port} has fallen silent`);
    this.#socket.reset();
    this.#lost();
  };

  #unproven = () => LoginDefine.road === 'playing' && this.#giveUp();

  /** The login's own commands wait until the link is open. */
  #send(cmd: string, body: Uint8Array) {
    if (!cmd.startsWith('1.') && !net.isUp()) return GlobalRef.TipReLink?.DoReLink();
    const request = `${cmd} ${body}`;
    const { asked, since } = this.#link;
    if (cmd !== HOW_FAR && asked.has(request) && clock.now - since > SLOW) return FlowTextUtils.message('网络不稳定，请稍候');
    this.#Send2Svr(cmd, body);
    if (isAnswered(cmd)) this.#wait(request);
  }
  #Send2Svr(cmd: string, body: Uint8Array) {
    trace(`Spe_Send2Svr:${cmd} Con?${this.#socket.IsConnected}`);
    this.#socket.Write(toPayload(cmd, body));
    if (cmd === '2.5') this.#resume();
  }
  #received(payload: ArrayByte) {
    const command = fromPayload(payload);
    const link = this.#link;
    const isBeat = !command || command.cmd === '2.48';
    if (!isBeat || LoginDefine.road === 'playing') this.#hear(); // on his way in, the player needs an answer
    if (!command) return this.#socket.Write(LINK_CHECK);
    const { cmd } = command;
    if (PROOFS.includes(cmd)) clock.clear(this, this.#unproven);
    trace(`recieved msg:${cmd}`, `recieveCmd:${cmd}`);
    const body = GetDecodeData(net.codec, cmd, command.body);
    trace(`parse msg:${cmd}`, `parse:${cmd}`);
    if (link.held) return void link.held.push([cmd, body]);
    this.#tell(cmd, body);
    if (cmd === '2.48') this.#Send2Svr('2.49', new Uint8Array());
    if (cmd === '2.47') link.held = [];
    else if (!isBeat && LED.includes(LoginDefine.road)) this.#wait('more');
  }
  #resume() {
    const held = this.#link.held ?? [];
    this.#link.held = undefined;
    for (const [cmd, body] of held) this.#tell(cmd, body);
    if (this.#link.asked.size) clock.once(LATE, this, askHowFar); // what went out before he was in
  }
  #tell(cmd: string, body: unknown) {
    const link = this.#link;
    tell((name, told) => post(name, told, link), cmd, body);
  }
}
/** For developers: commands by their numbers, never their bodies. */
function trace(line: string, onStage = line) {
  if (!GameArguments.DebugMsg) return;
  logger.debug(line);
  raise('debugInfo', onStage);
}
