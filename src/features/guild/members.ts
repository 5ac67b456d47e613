// A member as lists show him.
import type { simpleClanMember } from '#gen/net';
import { CommonColor, DAY, GlobalData, GlobalRef, HOUR, type Image, type Label, LT, lengthText, type Node, set, showPerson } from '#kit';
import { ClanJobKind } from './ClanDataMgr.ts';

const { CC_Lianglv: HERE, CC_Brown_L: AWAY } = CommonColor;
const MINUTE = 60;
interface Parts {
  imgIcon: Image;
  imgBorder: Image;
  labName: Label;
  labState: Label;
  labLev: Label;
  job: Label;
  labContr: Label;
  labCurContr: Label;
  labActiveLev: Label;
}
/** Since when somebody is away. */
export function awayFor(secs: number) {
  // `lengthText` takes milliseconds, hence the factor. The units are tried from the largest down,
  // so 86400 seconds read as one day and not as 24 hours.
  const tell = (pattern: string) => lengthText(pattern, secs * 1000);
  if (secs >= DAY) return tell(LT('[day]天前'));
  if (secs >= HOUR) return tell(LT('[hh]小时[mm]分#101249')) + LT('前');
  // Unlike the tests above, this one is strict: exactly 60 seconds still read as just now, 61 as
  // one minute.
  return secs > MINUTE ? tell(LT('[mm]分钟')) + LT('前') : LT('刚刚#100504');
}
export function showMember(k: Parts, member: simpleClanMember, self: Node) {
  const { onlyId, online, offline } = member;
  const { headId: head, headframeId: frame, cretlevel: lev, cretName: name } = member;
  // `showPerson` looks for the portrait under `imgHead`, which these rows call `imgIcon`.
  showPerson({ ...k, imgHead: k.imgIcon }, { head, frame, lev, name });
  set(
    k.labState,
    online ? { text: LT('在线#100502'), color: HERE } : { text: `（${awayFor(GlobalData.SvrSecs - offline)}）`, color: AWAY },
  );
  // The state stands right behind the name, so this has to wait until the name is set and its
  // width is known.
  k.labState.x = k.labName.textWidth + 5;
  k.job.text = ClanJobKind.GetNameByClanJob(member.power);
  k.labContr.text = String(member.conValTotal);
  k.labCurContr.text = String(member.conValue);
  k.labActiveLev.text = String(member.actLev);
  // A tap on the player's own row does nothing.
  self.tap = () => onlyId !== GlobalData.Only64ID && GlobalRef.s_SomeMgr.QueryTarDetail(onlyId);
}
