// What a box may hold.
import type { TblSummon } from '#gen/tables';
import { boxtips1UI } from '#gen/ui';
import { once, Parse2Itm, TipsCmn } from '#kit';

/** Shows the best and the rare prizes of a random box. */
export class TipRndRwdBox extends TipsCmn<boxtips1UI, TblSummon> {
  static getMe = once(() => new TipRndRwdBox(boxtips1UI));
  override Draw({ rwdGreat, rwdRare }: TblSummon) {
    const { box1, box2, listItem1, listItem2 } = this.ui;
    listItem1.array = Parse2Itm(rwdGreat);
    listItem2.array = Parse2Itm(rwdRare);
    box1.visible = listItem1.array.length > 0;
    box2.visible = listItem2.array.length > 0;
  }
}
