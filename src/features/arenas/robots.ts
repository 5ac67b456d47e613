// Robots fill the ladders where players lack; their rows tell all of them.
import { TplLadderRot } from '#gen/tables';
import { rows, SexKind } from '#kit';

/** Rows of the ladder go by their places; messages name robots by their ids. */
export const ladderRobot = (robot: number) => rows(TplLadderRot).find(({ id }) => id === robot);
/** Some have only the head of their sex. */
export const robotHead = ({ head, sex }: TplLadderRot) => head || SexKind.GetXXIcon(sex);
