// What the player can ask for a hero's beast.
import { Cmd, type EntityCard, sendOnce } from '#kit';

/** As the first parameter of the command. */
export const Deed = { Choose: 0, Leave: 1, Grade: 2, Level: 3, Anew: 4 };
/** All four grow together: nothing else is asked for them before the answer. */
export const ask = ({ OnlyID: cardoid }: EntityCard, optype: number, parm1 = 0) =>
  sendOnce(Cmd.beast, { optype, cardoid, parm1 }, `beast ${cardoid}`);
/** One button chooses a beast and lets it go. */
export const toggle = (hero: EntityCard, beast: number) => ask(hero, hero.selgm === beast ? Deed.Leave : Deed.Choose, beast);
