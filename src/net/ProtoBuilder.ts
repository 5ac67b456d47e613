// Adaptors: what the client adds to the messages of a type as they come in.
import type { Messages } from '#gen/net';
import { type Codec, hook } from './codec.ts';

/** Gives the fields to add to a message that was just read, or changes it in place. */
export type ICmdCustomizer<M> = (message: M, codec: Codec) => Partial<M> | void;

/** Holds for every message of that type, also where it stands in another one. */
export function expandProto<N extends keyof Messages>(message: N, CusCopy: ICmdCustomizer<Messages[N]>) {
  hook(message).run = (m, codec) => void Object.assign(m, CusCopy(m as never, codec));
}
