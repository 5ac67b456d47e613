// What the player can ask for a hero's beast.
import { Cmd, type EntityCard, sendOnce } from '#kit';

/** As the first parameter of the command. */
export const Deed = { Choose: 0, Leave: 1, Grade: 2, Level: 3, Anew: 4 };
export const ask = (hero: EntityCard, optype: number, parm1 = 0) => sendOnce(Cmd.beast, { optype, cardoid: hero.OnlyID, parm1 });
/** One button chooses a beast and lets it go; a double tap does not do both. */
export const toggle = ({ OnlyID: cardoid, selgm }: EntityCard, parm1: number) =>
  sendOnce(Cmd.beast, { optype: selgm === parm1 ? Deed.Leave : Deed.Choose, cardoid, parm1 }, `beast ${cardoid}`);
