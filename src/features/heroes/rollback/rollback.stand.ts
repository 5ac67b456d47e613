// The stars from which heroes can be taken back.
import { TplLimitCardRecovery } from '#gen/tables';
import { sample } from '#stand/pack';

sample(TplLimitCardRecovery, ...[6, 7, 8, 9].map((star) => ({ star })));
