// The module of the link, the only one that talks to servers.
import { GlobalRef } from '#refs';
import { device } from '../engine/device.ts';
import { GameArguments } from '../frame/GameArguments.ts';
import { type Msgs, notify, post, raise } from '../frame/hub.ts';
import { CmnModuleLeader } from '../frame/modules.ts';
import { once } from '../frame/once.ts';
import { PreLogonMsg } from '../logic/logon/adaptors.ts';
import { LoginDefine } from '../logic/logon/LoginDefine.ts';
import { SpiriteHttpValue } from '../logic/startor/SpiriteHttpValue.ts';
import type { ArrayByte } from '../utils/ArrayByte.ts';
import { logger } from '../utils/log/Logger.ts';
import { fromPayload, LINK_CHECK, toPayload } from './command.ts';
import { GetDecodeData } from './MsgDecoder.ts';
import { net, send, tell } from './net.ts';
import { SocketBytes } from './SocketBytes.ts';

declare module '#refs' {
  interface Notices {
    /** A link to this server is wanted in place of the one there is. The login server expects an introduction. */
    Spe_TryToGetCon: { ip: string; port: number; btNeedPreLogin: boolean };
    /** The link is gone: the socket's closing event, none after an error. */
    SpeSOffLine: unknown;
    /** The player wants back into the game: the login goes its way again. */
    Spe_ReConn: undefined;
  }
}

export class NetConnectHandler extends CmnModuleLeader {
  static getMe = once(() => new NetConnectHandler());
  #socket = new SocketBytes((address) => device.connect(address));
  /** The link leads to the login server. */
  #preLogin = true;
  /** What comes between the server's "2.47" and the client's "2.5" waits until the client is ready for it. */
  #held: [cmd: string, body: unknown][] | undefined;
  /** What the game server lets the player in with: it waits for a link there. */
  #ticket: Uint8Array | undefined;

  override on: Msgs = { Spe_TryToGetCon: (server) => this.#connect(server) };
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
    socket.on('socket_bytes_close', (event) => notify('SpeSOffLine', event));
    socket.on('socket_io_error', () => notify('SpeSOffLine'));
    net.isUp = () => this.#socket.IsConnected;
    net.write = (cmd, body) => this.#send(cmd, body);
  }

  override stop() {
    super.stop();
    this.DelEvtListen();
  }
  /** Closes the link without telling anybody. */
  DelEvtListen() {
    this.#socket.mute();
    this.#socket.reset();
  }

  #connect({ ip, port, btNeedPreLogin }: { ip: string; port: number; btNeedPreLogin: boolean }) {
    raise('debugInfo', `Spe_TryToGetCon:${ip}:${port}:${btNeedPreLogin}`);
    this.#resume(); // the old server will never hear that the client is ready
    if (btNeedPreLogin) this.#ticket = undefined;
    if (btNeedPreLogin || this.#socket.IsConnected) this.#socket.reset();
    this.#preLogin = btNeedPreLogin;
    Object.assign(this.#socket, { host: ip, port, secure: LoginDefine.s_UseHttps });
    this.#socket.DoConnect();
  }
  #opened() {
    if (this.#preLogin) {
      send('1.1', PreLogonMsg());
      for (const event of [SpiriteHttpValue.Parm_ConGateSucc, SpiriteHttpValue.Parm_QueryLogin]) notify('SpeAnalyze', { event });
    } else if (this.#ticket) this.#Send2Svr('1.4', this.#ticket);
    this.#ticket = undefined;
  }

  #send(cmd: string, body: Uint8Array) {
    const up = this.#socket.IsConnected;
    if (cmd === '1.4' && (this.#preLogin || !up)) this.#ticket = body;
    else if (!up) GlobalRef.TipReLink?.DoReLink();
    else if (!this.#preLogin || cmd.startsWith('1.')) this.#Send2Svr(cmd, body); // the login server has no use for the rest
  }
  #Send2Svr(cmd: string, body: Uint8Array) {
    trace(`Spe_Send2Svr:${cmd} Con?${this.#socket.IsConnected}`);
    this.#socket.Write(toPayload(cmd, body));
    if (cmd === '2.5') this.#resume();
  }
  #received(payload: ArrayByte) {
    const command = fromPayload(payload);
    if (!command) return this.#socket.Write(LINK_CHECK);
    const { cmd } = command;
    trace(`recieved msg:${cmd}`, `recieveCmd:${cmd}`);
    const body = GetDecodeData(net.codec, cmd, command.body);
    trace(`parse msg:${cmd}`, `parse:${cmd}`);
    if (this.#held) return void this.#held.push([cmd, body]);
    tell(post, cmd, body);
    if (cmd === '2.48') this.#Send2Svr('2.49', new Uint8Array());
    if (cmd === '2.47') this.#held = [];
  }
  #resume() {
    const held = this.#held ?? [];
    this.#held = undefined;
    for (const [cmd, body] of held) tell(post, cmd, body);
  }
}
/** For developers: commands by their numbers, never their bodies. */
function trace(line: string, onStage = line) {
  if (!GameArguments.DebugMsg) return;
  logger.debug(line);
  raise('debugInfo', onStage);
}
