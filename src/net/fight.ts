// Fight records come packed: the rounds as a zlib stream, several small numbers in one.
import type { pbFightRounds, pbSingleCardAction, pbSingleRound, pbStatusChange } from '#gen/net';
import { ArrayByte } from '../utils/ArrayByte.ts';
import { expandProto } from './ProtoBuilder.ts';

declare module '#gen/net' {
  interface pbFightResult {
    /** Unpacked; a record of version 0 has none. */
    readonly rounds?: pbSingleRound[];
  }
  interface pbSingleCardAction {
    /** 0 normal, 1 before the round, 2 set off by a death, 3 immortal art, 4 only replaces an assistant. */
    actiontype?: number;
  }
}
const REPLACES = 4;
const ROUNDS_LEFT = 5;

// Takes the compressed rounds where there are any, else newrounds, else an empty list. Rounds are
// unpacked in place, so they must pass through here once: a second run would divide the numbers
// again. Version 0 leaves early and gains no rounds.
expandProto('pbFightResult', ({ ver, compressedrounds, newrounds }, codec) => {
  if (!ver) return;
  const packed = compressedrounds?.compressdata;
  let all = newrounds;
  if (packed?.length) {
    const bytes = new ArrayByte(packed);
    bytes.inflate();
    all = codec.decode('pbFightRounds', bytes.bytes) as pbFightRounds;
  }
  const rounds = all?.rounds ?? [];
  rounds.forEach(unpackRound);
  return { rounds };
});

function unpackRound({ statuseffects, allaction }: pbSingleRound) {
  for (const { selfstatuschange, statusactions } of statuseffects) {
    unpackStatus(selfstatuschange);
    statusactions?.actions.forEach(unpackAction);
  }
  allaction?.actions.forEach(unpackAction);
}
function unpackAction(action: pbSingleCardAction) {
  // The last digit is the type, the rest the id: 123 gives type 3 and tmpid 12. It has to be taken
  // before tmpid is overwritten.
  const actiontype = action.tmpid % 10;
  const { castskills, selfstatuschange } = action;
  action.actiontype = actiontype;
  action.tmpid = Math.floor(action.tmpid / 10);
  for (const { statusgot } of action.switchs) unpackStatus(statusgot);
  // Such an action keeps castskills and selfstatuschange packed as they came, though its switchs
  // are unpacked by now.
  if (actiontype === REPLACES) return;
  if (castskills) {
    const { skillid: all } = castskills;
    // 203215 splits into skillid 203, skilllv 2 and casttype 15.
    castskills.skillid = Math.floor(all / 1000);
    castskills.skilllv = Math.floor((all % 1000) / 100);
    castskills.casttype = all % 100;
    for (const { maineffect, specialeffects } of castskills.targets) {
      unpackStatus(maineffect?.statuschange);
      for (const effect of specialeffects) unpackStatus(effect.statuschange);
    }
  }
  unpackStatus(selfstatuschange);
}
function unpackStatus(change: pbStatusChange | null | undefined) {
  if (!change) return;
  for (const status of change.changeInfo) {
    // 4513205 splits into statusid 45, statuslv 13, changetype 2 and tmpid 5. The copy is needed
    // because statusid itself is cut first.
    const { statusid: all } = status;
    status.statusid = Math.floor(all / 100_000);
    status.changetype = Math.floor((all % 1000) / 100);
    status.tmpid = all % 100;
    // With this changetype the level sent beside the id stands: 4500504 with statuslv 3 keeps 3,
    // where the digits would give 0.
    if (status.changetype !== ROUNDS_LEFT) status.statuslv = Math.floor((all % 100_000) / 1000);
  }
}
