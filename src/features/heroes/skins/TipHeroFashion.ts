// The window in which a hero is dressed.
import { TblCard, TblItem, TplCardFeature } from '#gen/tables';
import { yingxiongpifuUI } from '#gen/ui';
import {
  AttrUtils,
  CardCampType,
  CardJobDefine,
  CardUtils,
  Cmd,
  CommonColor,
  cell,
  countStanding,
  cStr,
  type EntityCard,
  EntityCardMgr,
  type EntityItem,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  html,
  LayGotItm,
  LT,
  lengthText,
  MgrCmn,
  type Node,
  once,
  Poser,
  QualityDefine,
  ResUtils,
  richText,
  row,
  rows,
  sendOnce,
  set,
  showHead,
  showPicture,
  type TextName,
  TipBox,
} from '#kit';
import { TipsFeatureCollect } from './TipsFeatureCollect.ts';
import { TipsFeatureUp } from './TipsFeatureUp.ts';
import { attrsOf, bonus, collected, type Look, pairs, step, usable, Wardrobe } from './Wardrobe.ts';

/** The slider's middle shows a figure in its own size. */
const USUAL = 10;
/**
 * With 10 in the middle, the slider's factor runs from 1 - 10 * 0.05 = 0.5 at 0 to 1 + 10 * 0.05 =
 * 1.5 at 20.
 */
const MOST = 20;
/** A step of the slider, as a part of it. */
const PART = 0.05;
/** The height of a stage that he fills in his own size; a higher one shows him larger. */
const STAGE = 500;
/** The largest that he stands there before the player brings him closer. */
const LARGE = 1.4;
/** How a skin is come by, as its row says. */
const WAYS = { Shop: 0, SkinShop: 1 };
const SHOP = 3;
/**
 * For a limited skin that is not running yet: its whole length is shown in this form, not a
 * countdown.
 */
const LEFT = '[day]天[hh]小时#100931';

/**
 * Two fields steer the window: the hero and the id of the skin looked at. Taps send requests and
 * change nothing in the wardrobe themselves; the server's messages update Wardrobe, and #changed
 * then redraws from it. The class also answers other parts of the game about looks, models and
 * tips, so much of it has to work while the window is closed and #hero is undefined.
 */
export class TipHeroFashion extends MgrCmn<yingxiongpifuUI> {
  static getMe = once(() => new TipHeroFashion(yingxiongpifuUI));
  override cfg = { free: true };
  #hero: EntityCard | undefined;
  /** The skin that is looked at, 0 for his own look. */
  #shown = 0;
  /**
   * Made in InitLay, hence the optional calls elsewhere.
   */
  #poser: Poser | undefined;
  /**
   * The first step whose length still fits gives the form: 90000 seconds left read as 1 day 1
   * hour, 5000 seconds as 1 hour 23 minutes. At zero the window is drawn again, because the skin
   * has just stopped being usable and its buttons change. That waits for later, as DrawUI stops
   * this same clock.
   */
  m_Left = this.clock(
    'labTime',
    {
      steps: [
        [86400_000, '[day]天[hh]小时#100931', CommonColor.CC_Lianglv],
        [3600_000, '[hh]小时[mm]分#100941', CommonColor.CC_Lianghong],
        [0, '[mm]分[ss]秒#100933', CommonColor.CC_Lianghong],
      ],
    },
    (left) => left <= 0 && this.later(() => this.Redraw()),
  );

  /**
   * 2.62 carries the whole wardrobe, 2.123 the new level of one skin, and 2.64 the answer to
   * unlocking. In the latter two a thecode other than 0 is a refusal and changes nothing here.
   */
  override on = this.msgs({
    '2.62': (b) => {
      // The wardrobe has to be updated first, since whatever is redrawn afterwards reads from it.
      Wardrobe.getMe().sync(b);
      this.#changed();
      GlobalRef.s_Guaji.checkRefreshAutoHunting();
    },
    '2.123': ({ thecode, fashionid, newlev }) => {
      if (thecode) return;
      Wardrobe.getMe().rise(fashionid, newlev);
      this.#changed();
    },
    '2.64': ({ thecode, fashionid }) => {
      if (!thecode) this.#reveal(fashionid);
    },
  });
  override tap = this.taps({
    // Neither arrow checks the ends of the list: DrawUI hides btnPrev at the first look and
    // btnNext at the last.
    btnPrev: () => this.ui.listSkins.selectedIndex--,
    btnNext: () => this.ui.listSkins.selectedIndex++,
    btnDone: () => this.#wear(),
    btnOff: () => sendOnce(Cmd.takeOffSkin, { fashionid: this.#shown }),
    btnUP: () => TipsFeatureUp.getMe().open(this.#shown),
    btnGet: () => this.#obtain(),
    btnShop: () => GlobalRef.s_FashionShop.TurnOn(),
    btnAdd: () => this.#zoom(this.ui.sliderScale.value + 1),
    btnRed: () => this.#zoom(this.ui.sliderScale.value - 1),
    boxModel2: () => this.#poser?.pose(),
    btnObs: () => this.#observe(true),
  });
  /** A new one shows what it can; one that was unpacked elsewhere is shown as a thing. */
  #reveal(skin: number) {
    // The item is found backwards, by the skin that it unlocks.
    if (!this.isOpen) return LayGotItm.getMe().OpenLay([{ id: row(TblItem, { fashion: skin })?.id ?? 0, cnt: 1 }]);
    this.#show(skin);
    ResUtils.playSkEffect(this.ui.boxModel2, '11099', 'texiao2');
    this.#poser?.pose();
  }
  #changed() {
    this.Redraw();
    TipsFeatureUp.getMe().Redraw();
    // That window holds the count it was opened with, so a plain redraw would repeat the old
    // number; opening it again passes the new one.
    if (TipsFeatureCollect.getMe().isOpen) this.OpenStore();
    GlobalRef.MgrHeroLay.refresh();
  }
  override MgrInit() {
    const wardrobe = Wardrobe.getMe();
    countStanding(() => wardrobe.allWorn);
    // For the player's own heroes a skin and its variants count once, hence the false. The heroes
    // shown with a displayInfo below bring their own skins and levels and count each running skin;
    // without displayInfo they get nothing from here.
    AttrUtils.bindFuncExt('hero', (id) => bonus(EntityCardMgr.getMe().FindByOnlyID(id)?.Sign ?? 0, wardrobe, false));
    AttrUtils.bindFuncExt('shownHero', ({ cardid }, { displayInfo } = {}) =>
      displayInfo ? bonus(Wardrobe.signOf(cardid), { times: pairs(displayInfo.fashions), levels: pairs(displayInfo.fashionlevs) }) : [],
    );
    CardUtils.getMe().bindTip((hero) => this.ChkCardRD(hero));
  }

  /**
   * A hero without skins gets a message and the window stays shut. Otherwise both fields are set
   * before TurnOn, so that the first drawing already shows the skin he wears.
   */
  open({ card }: { card: EntityCard }) {
    if (!rows(TplCardFeature, { sign: card.Sign }).length) return FlowTextUtils.messageLocal('该英雄暂无时装');
    this.#hero = card;
    this.#shown = Wardrobe.getMe().wornBy(card.Sign)?.id ?? 0;
    this.TurnOn();
  }
  GetFashionLB({ sign }: { sign: number }) {
    return Wardrobe.getMe().wornBy(sign);
  }
  /** How heroes of a kind look on the field. */
  GetSceneMod(hero: { sign: number; sceneModel: string } | number) {
    // A number is taken as a card id and looked up. The skin's field model wins over the hero's
    // own, and an unknown card gives an empty name.
    const tpl = typeof hero === 'number' ? row(TblCard, { id: hero }) : hero;
    return (tpl && (this.GetFashionLB(tpl)?.modelScene || tpl.sceneModel)) ?? '';
  }
  IsActOnce(skin: number) {
    return Wardrobe.getMe().hadOnce(skin);
  }
  /** Whether he has a skin for good, worn already or still in his bag. Of one that ends, the lasting one is as good. */
  isForGood(skin: number) {
    // A 7-day skin with id 2003002 and featureSign 2003001 counts as owned for good once 2003001
    // is, because its own row has a time. For a lasting skin just its own row is accepted.
    const { sign = 0, featureSign = 0, time = 0 } = row(TplCardFeature, { id: skin }) ?? {};
    return rows(TplCardFeature, { sign, featureSign }).some(
      (one) => !one.time && (one.id === skin || time) && (this.IsActOnce(one.id) || GlobalData.GetBag.GetItemCnt(one.itemID) > 0),
    );
  }
  /** Uses an item up for its skin. */
  unlock({ i64Id: itemid, baseInfo }: EntityItem) {
    const skin = row(TplCardFeature, { id: baseInfo?.fashion ?? 0 });
    const go = () => sendOnce(Cmd.unlockSkin, { itemid });
    // The question comes up just for a limited skin whose lasting form the player has; otherwise
    // the request goes out at once.
    if (skin?.time && this.isForGood(skin.id)) TipBox.STip('您已拥有该时装，是否仍要激活？', go);
    else go();
  }
  /**
   * Limited skins cannot bring up the tip, as canRise asks for an end time of 0, and the cost of
   * the next level must be at hand.
   */
  ChkCardRD({ Sign }: { Sign: number }) {
    const wardrobe = Wardrobe.getMe();
    return wardrobe.looks(Sign).some((look) => wardrobe.canRise(look));
  }
  OpenStore() {
    // The count is skins plus their levels: two skins, one at level 3 and one not raised, make 5.
    TipsFeatureCollect.getMe().open({ count: collected(Wardrobe.getMe()) });
  }

  override InitLay() {
    const { sliderScale, listSkins, boxModel2, boxFigure } = this.ui;
    this.#poser = new Poser(boxFigure);
    // The figure's size depends on the height of its stage, so a resize has to work it out again
    // for the same slider value.
    boxModel2.on('resize', () => this.#zoom(sliderScale.value));
    sliderScale.max = MOST;
    sliderScale.changeHandler = (value) => this.#zoom(value);
    // His own look has no row and is known as 0.
    listSkins.selectHandler = (index) => this.#show(listSkins.array[index]?.tpl?.id ?? 0);
    this.view?.on('press', () => this.#observe(false));
  }
  override Opened() {
    this.#zoom(USUAL);
  }
  override Closed() {
    // Messages can still ask for a redraw after closing; without a hero DrawUI returns at once.
    this.#hero = undefined;
  }
  /** He grows on the spot where he stands. */
  #zoom(value: number) {
    const { sliderScale, boxModel2, boxFigure } = this.ui;
    sliderScale.value = Math.min(MOST, Math.max(0, value));
    // A stage 600 high gives 600 / 500 = 1.2, and the slider at 14 gives 1 + 4 * 0.05 = 1.2,
    // together 1.44. A stage of 1000 would give 2 and is held at 1.4 before the slider's factor is
    // applied.
    const size = Math.min(LARGE, boxModel2.height / STAGE) * (1 + (sliderScale.value - USUAL) * PART);
    // The y value takes back half of what the scale adds: at a height of 400 and a size of 1.2 it
    // is -40.
    set(boxFigure, { scaleX: size, scaleY: size, y: (boxFigure.height * (1 - size)) / 2 });
  }
  /** Nothing but the figure, until the next touch. */
  #observe(on: boolean) {
    const { boxStage, boxModel2 } = this.ui;
    // boxStage has to stay because its alpha would fade its children too; they are gone through
    // one by one instead. Alpha is used since DrawUI decides about visible, and both must be able
    // to change independently.
    const stays: readonly Node[] = [boxStage, boxModel2];
    for (const part of [...(this.view?.children ?? []), ...boxStage.children])
      if (part.name && !stays.includes(part)) part.alpha = on ? 0 : 1; // its ground has no name
  }
  #show(skin: number) {
    // DrawUI sets selectedIndex itself; if that comes back through the select handler, the same id
    // ends here and does not start another drawing.
    if (skin === this.#shown) return;
    this.#shown = skin;
    this.Redraw();
  }
  override DrawUI() {
    const { ui } = this;
    const hero = this.#hero;
    if (!hero) return;
    const looks = Wardrobe.getMe().looks(hero.Sign);
    // An id that is not among the looks gives -1 and becomes 0, his own look. That entry is there
    // for whatever hero, so looks[at] exists.
    const at = Math.max(
      0,
      looks.findIndex(({ tpl }) => (tpl?.id ?? 0) === this.#shown),
    );
    // The cells need the hero for the picture and name of his own look, which has no row to take
    // them from.
    ui.listSkins.array = looks.map((look) => ({ ...look, hero }));
    ui.listSkins.selectedIndex = at;
    ui.listSkins.tweenTo(at);
    showPicture(ui.imgCamp, CardCampType.getImgJobByCamp2(hero.Camp));
    showPicture(ui.imgJob, CardJobDefine.getIcon(hero.job));
    ui.labName.text = hero.fullName;
    ui.btnPrev.visible = at > 0;
    ui.btnNext.visible = at < looks.length - 1;
    this.#drawLook(hero, looks[at]!);
  }
  #drawLook(hero: EntityCard, look: Look) {
    const { ui } = this;
    const { tpl, worn, time, lev } = look;
    const can = usable(look);
    const model = tpl?.modelUI ?? hero.LB?.uiModel ?? '';
    this.#poser?.show(model);
    showHead(ui.boxIcon, tpl?.icon ?? hero.Tpl?.pic, { camp: hero.Camp });
    ui.listAttr.array = tpl ? attrsOf(tpl, lev) : [];
    ui.labNil.visible = !tpl;
    ui.listAttr.visible = tpl !== undefined;
    // A countdown left from the skin shown before would go on writing into labTime, so it stops
    // before the labels are set.
    this.m_Left.stop();
    ui.labForeever.visible = !tpl?.time;
    ui.labTime.visible = Boolean(tpl?.time);
    // The row's time is in seconds and lengthText gets milliseconds: 604800 becomes 604800000,
    // shown as 7 days.
    ui.labTime.text = tpl?.time ? lengthText(LT(LEFT), 1000 * tpl.time) : '';
    ui.labTime.color = CommonColor.CC_Lianglv;
    // Just a limited skin that is still running passes: 0 for lasting and -1 for not owned both
    // lie below the server's clock.
    if (time > GlobalData.SvrSecs) this.m_Left.runTo(time);
    ui.btnGet.visible = !can;
    ui.btnDone.visible = can && !worn;
    ui.btnOff.visible = can && worn && tpl !== undefined;
    // It asks for the row of level 1, not of the next level, so a skin at its highest level keeps
    // the button and a skin without levels has none.
    ui.btnUP.visible = can && tpl !== undefined && step(tpl.id, 1) !== undefined;
    ui.imgTip.visible = Wardrobe.getMe().canRise(look);
  }
  /** His own look comes back when the skin goes. */
  #wear() {
    const worn = Wardrobe.getMe().wornBy(this.#hero?.Sign ?? 0);
    // The own look has no id that could be put on, so choosing it means taking off what is worn,
    // and nothing is sent if he wears nothing.
    if (this.#shown) sendOnce(Cmd.wearSkin, { fashionid: this.#shown });
    else if (worn) sendOnce(Cmd.takeOffSkin, { fashionid: worn.id });
  }
  /** By the item that the player has, or else in a shop. */
  #obtain() {
    const item = row(TblItem, { fashion: this.#shown });
    // An item in the bag comes before the shops; it is used up after the player agrees.
    const mine = item && GlobalData.GetBag.getItemByBaseId(item.id);
    const words = (text: TextName) => cStr(LT(text), CommonColor.CC_Brown_L, 24);
    if (mine)
      return TipBox.STip(
        html`${words('是否使用#101152')}${cStr(item.name, QualityDefine.GetColorBigIn(item.quality), 24)}${words('激活该时装？')}`,
        () => this.unlock(mine),
      );
    // A type outside WAYS, or a skin without a row, ends in the message that there is no way to
    // get it.
    const way = row(TplCardFeature, { id: this.#shown })?.type;
    if (way === WAYS.Shop) TipBox.STip(richText('可在商店中购买该时装道具，是否前往？'), () => GlobalRef.s_ShopMgr.OpenType(SHOP));
    else if (way === WAYS.SkinShop) GlobalRef.s_FashionShop.TurnOn();
    else FlowTextUtils.messageLocal('该时装暂无获取途径');
  }
}

/**
 * The index is the limit of the skin's row; his own look takes 0.
 */
const LIMITS = ['', 'szxiandin.png', 'szguanjun.png'];
declare module '#gen/ui' {
  interface CellRecords {
    RTHeroFashion: Look & { hero: EntityCard };
  }
}
// An expired skin is gray and locked like one that was never owned, since usable compares its end
// with the server's time.
cell('RTHeroFashion', (k, look) => {
  const { tpl, worn, hero } = look;
  const can = usable(look);
  showHead(k.ctn, tpl?.res ?? hero.Tpl?.pic2, { camp: hero.Camp });
  k.ctn.gray = !can;
  k.lock.visible = !can;
  k.goted.visible = worn;
  k.name.text = tpl?.name ?? hero.Name;
  showPicture(k.limit, LIMITS[tpl?.limit ?? 0]);
});
