// What the player reads when the login server says no.
import { LT } from '../../utils/StrUtils.ts';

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
  [-26]: '登录验证失败',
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
  [-10]: 101867,
  [-14]: 101867,
  [-11]: 101868,
  [-12]: 101869,
  [-15]: 101870,
  [-16]: 101871,
  [-21]: 101872,
  [-31]: 101873,
  [-32]: 101874,
  [-33]: 101875,
  [-34]: 101876,
  [-35]: 101877,
} as const;
/** The code comes as a byte, though it is negative. */
export const CreateRoleErr2Str = (byte: number) => LT(CREATE[(byte - 256) as keyof typeof CREATE] ?? 101878);
