// A client's socket, as the login server and the game server see it: whole commands in and out.
import type { WebSocket } from 'ws';
import { type CmdOut, commands } from '#gen/net';
import type { Codec } from '../src/net/codec.ts';
import { fromPayload, LINK_CHECK, toPayload } from '../src/net/command.ts';
import { FrameReader, toFrame } from '../src/net/frame.ts';
import type { ArrayByte } from '../src/utils/ArrayByte.ts';
import type { Push } from './feature.ts';

/** What a server answers to, by command; `other` takes all the rest, as it came. */
export interface Talk {
  on: { [C in keyof CmdOut]?: (body: CmdOut[C]) => void };
  other?: (cmd: string, body: Uint8Array) => void;
  gone?: () => void;
}
/** Longer payloads travel packed. */
const LONG = 1024;

export class Peer {
  #socket: WebSocket;
  #codec: Codec;
  #talk: Talk;
  /** Something came in since this was last set to false. */
  alive = true;

  constructor(socket: WebSocket, codec: Codec, talk: (peer: Peer) => Talk) {
    this.#socket = socket;
    this.#codec = codec;
    this.#talk = talk(this);
    const frames = new FrameReader();
    socket.binaryType = 'nodebuffer';
    socket.on('message', (data: Buffer) => {
      this.alive = true;
      try {
        for (const payload of frames.read(new Uint8Array(data))) this.#hear(payload);
      } catch (e) {
        console.warn(`stand-in: a client is sent away: ${e}`);
        socket.terminate();
      }
    });
    socket.on('error', (e) => console.warn(`stand-in: ${e.message}`));
    socket.on('close', () => this.#talk.gone?.());
  }
  send: Push = (cmd, body) => {
    const message = commands.in[cmd];
    this.write(cmd, message ? this.#codec.encode(message, body ?? {}) : new Uint8Array());
  };
  write(cmd: string, body: Uint8Array) {
    const payload = toPayload(cmd, body);
    this.#socket.send(toFrame(payload, payload.length > LONG));
  }
  /** Asks whether the client is still there, in both ways that it knows. */
  check() {
    this.alive = false;
    this.#socket.send(toFrame(LINK_CHECK));
    this.send('2.48');
  }
  close() {
    this.#socket.close();
  }
  /** Does not wait for an answer. */
  drop() {
    this.#socket.terminate();
  }

  /** A message that makes no sense costs itself, not the link. */
  #hear(payload: ArrayByte) {
    let cmd = 'a message';
    try {
      const command = fromPayload(payload);
      if (!command) return;
      cmd = command.cmd;
      const answer = this.#talk.on[cmd as keyof CmdOut];
      const message = commands.out[cmd];
      if (answer) answer((message ? this.#codec.decode(message, command.body) : {}) as never);
      else this.#talk.other?.(cmd, command.body);
    } catch (e) {
      console.warn(`stand-in: ${cmd} fails: ${e instanceof Error ? e.stack : e}`);
    }
  }
}
