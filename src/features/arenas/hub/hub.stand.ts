// The modes of both lists.
import { TblRift } from '#gen/tables';
import { actionOf, FunctionID } from '#kit';
import { sample } from '#stand/pack';

/**
 * Type 1 stands alone; 3 shares an entry with 4, and 6 with 7, where `res` 1 puts the first of
 * each on the left. Numbers from 100 on belong to the second list.
 */
const MODES = [
  [1, 1, 0, FunctionID.FID_KuafuLadder, '跨服天梯', '挑战各服高手，争夺天梯名次', '701002_1|207015_1'],
  [2, 1, 0, FunctionID.FID_Chaofan, '段位赛', '每季重新出发，一路晋升至王者', '701002_1|400101_1'],
  [3, 2, 1, FunctionID.FID_Zudui, '组队竞技', '', '701001_1|400101_1'],
  [4, 2, 0, FunctionID.FID_Kuafuguanjun, '跨服冠军赛', '', '701002_1|207015_1'],
  [5, 1, 0, FunctionID.FID_Grab2, '夺宝', '夺取他人的宝物碎片', '207015_1|701001_1'],
  [6, 3, 1, FunctionID.FID_Junxu, '护送粮草', '', '701001_1|400101_1'],
  [7, 3, 0, FunctionID.FID_XiongShouDao, '凶兽岛', '', '207015_1|701001_1'],
  [104, 1, 0, FunctionID.FID_Qdrq, '双城之战', '两城之间的较量', '701002_1|207015_1'],
  [106, 1, 0, FunctionID.FID_FightFlag, '夺旗', '三人同心，争夺战旗与矿区', '701002_1|400101_1'],
] as const;
// The number serves as rank too, so modes appear in the order written above. Action and background
// are derived from the function.
sample(
  TblRift,
  ...MODES.map(([id, type, res, funID, funName, desc, rwdList]) => ({
    id,
    listRank: id,
    type,
    res,
    funID,
    funName,
    desc,
    rwdList,
    chosenAct: actionOf(funID),
    bgRes: `mode_${funID}.jpg`,
  })),
);
