// Copying a text, and saying whether that worked.
import { device } from '../engine/device.ts';
import { FlowTextUtils } from '../logic/FlowText.ts';

export const ClipBoard = {
  copy: async (text: string) => FlowTextUtils.messageLocal((await device.copy(text)) ? '复制成功' : '复制失败，请重试'),
};
