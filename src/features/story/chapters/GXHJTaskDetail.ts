// A task in the list below the map, and all that it says.
import type { TplStoryTask } from '#gen/tables';
import { gxhj5UI } from '#gen/ui';
import { cell, GlobalRef, once, richText, TipsCmn } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    MapTaskCell: { tpl: TplStoryTask; going: boolean };
  }
}
// The label and the tap both hang on going, so a list that is not drawn anew when the player
// starts or stops would offer the wrong deed.
cell('MapTaskCell', (k, { tpl, going }) => {
  const map = GlobalRef.m_StoryMap;
  k.name.text = tpl.name;
  k.desc.text = tpl.desc;
  k.btnGo.label = going ? '停下' : '前往';
  k.btnGo.tap = () => (going ? map.stopPath() : map.autoTask(tpl));
  k.btnDetail.tap = () => GXHJTaskDetail.getMe().open(tpl);
});
export class GXHJTaskDetail extends TipsCmn<gxhj5UI, TplStoryTask> {
  static getMe = once(() => new GXHJTaskDetail(gxhj5UI));
  override tap = this.taps({
    btnGO: () => {
      this.TurnOff();
      // Read after TurnOff, so this relies on closing to leave m_Data in place. Without a task the
      // button just closes the tip.
      if (this.m_Data) GlobalRef.m_StoryMap.autoTask(this.m_Data);
    },
  });
  override Draw({ rwd, name, desc }: TplStoryTask) {
    this.ui.listItems.array = rwd;
    this.ui.labTip.html = richText('【&0&】', name);
    this.ui.labDesc.html = richText('&0&', desc);
  }
}
