// Robots fill the ladders where players lack; their rows tell all of them.
import { TplLadderRot } from '#gen/tables';
import { rows } from '#kit';

/** Rows of the ladder go by their places; messages name robots by their ids. */
export const ladderRobot = (robot: number) => rows(TplLadderRot).find(({ id }) => id === robot);
