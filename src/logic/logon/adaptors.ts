// What the login adds to its messages. Plain second names stand in the message file.
import type { stSelectPlayerInfo, stUserRetPreLogin } from '#gen/net';
import { GameArguments } from '../../frame/GameArguments.ts';
import { expandProto, type ICmdCustomizer } from '../../net/ProtoBuilder.ts';
import { ArrayByte } from '../../utils/ArrayByte.ts';

declare module '#gen/net' {
  interface stUserRetPreLogin {
    /** Never shown, logged or kept. */
    readonly passkey: string;
  }
}
const MODELS = 6;

/** What proves the client and its version to the login server. */
export function PreLogonMsg() {
  const { dwCheckCode = 0, fclientver = 0 } = GameArguments.args;
  return { dwCheckCode, fclientver };
}
const PreLoginRetCus: ICmdCustomizer<stUserRetPreLogin> = ({ passkey1, passkey2 }) => {
  const key = new ArrayByte();
  key.writeInt(passkey1);
  key.writeInt(passkey2);
  key.position = 0;
  return { passkey: key.readUTFBytes(8) };
};
/** A role has as many models as there are slots, however many the server sends. */
const customizeSelectRole: ICmdCustomizer<stSelectPlayerInfo> = ({ equipPart }) => ({
  arModels: Array.from({ length: MODELS }, (_, slot) => equipPart[slot] ?? 0),
});

expandProto('stUserRetPreLogin', PreLoginRetCus);
expandProto('stSelectPlayerInfo', customizeSelectRole);
