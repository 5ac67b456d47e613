// The link as the game's servers want it: payloads go out framed, and come in whole.
import { FrameReader, toFrame } from './frame.ts';
import { SocketBase } from './SocketBase.ts';

export class SocketBytes extends SocketBase {
  protected override CreateSendByte(payload: Uint8Array) {
    return toFrame(payload);
  }
  protected override reader() {
    const frames = new FrameReader();
    return (bytes: Uint8Array<ArrayBuffer>) => frames.read(bytes);
  }
}
