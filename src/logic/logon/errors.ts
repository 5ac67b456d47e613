// What the player reads when the login server says no.
import { LT } from '../../utils/StrUtils.ts';

export const BAD_SIGN = -26;
const LOGIN: Record<number, string> = {
  [-1]: '已登录',
  [-2]: '服务器异常',
  [-4]: '密码校验错误',
  [-5]: '错误次数太多请稍后再试',
  [-6]: '操作过于频繁请稍后再试',
  [-7]: '未找到帐号',
  [-8]: '未找到合法帐号',
  [-15]: '该帐号目前被封禁中',
  [-20]: '登录失败',
  [-25]: '超时',
  [BAD_SIGN]: '登录验证失败',
  [-27]: '服务器已满',
  [-30]: '为找到合法帐号',
  [-50]: '尚未登录',
  [-51]: '已登录',
  [-55]: '服务器正在维护中',
  [-56]: '角色数据存档中',
  [-100]: '未找到角色',
  [-101]: '角色在其他地方登录',
};
export const GetLoginErr2Str = (code: number) => LOGIN[code] ?? '意外错误';

const CREATE = {
  [-10]: '角色名不合法，请重新输入',
  [-14]: '角色名不合法，请重新输入',
  [-11]: '角色名已被使用，请换一个',
  [-12]: '角色名长度不符合要求',
  [-15]: '角色数量已达上限',
  [-16]: '当前无法创建角色',
  [-21]: '登录已失效，请重新登录',
  [-31]: '服务器繁忙，请稍后再试',
  [-32]: '数据保存失败，请稍后再试',
  [-33]: '服务器已满，请选择其他服务器',
  [-34]: '服务器正在维护中',
  [-35]: '操作过于频繁，请稍后再试#101877',
} as const;
/** With these no other name helps: he begins anew, and chooses another server. */
const HOPELESS = [-15, -16, -21, -33, -34];
export const isHopeless = (byte: number) => HOPELESS.includes(byte - 256);
/** The code comes as a byte, though it is negative. */
export const CreateRoleErr2Str = (byte: number) => LT(CREATE[(byte - 256) as keyof typeof CREATE] ?? '创建角色失败，请稍后再试');
