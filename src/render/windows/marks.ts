// What the scenes say of notice marks and help texts, brought to life.
import { RedEm, type RedName } from '#gen/reddots';
import { marks } from '../../engine/scene.ts';
import { CRedDot } from '../../logic/RedDot.ts';

const isType = (name: string): name is RedName => Object.hasOwn(RedEm, name);
marks.red = (image, type) => isType(type) && CRedDot.DBind(image, type);
