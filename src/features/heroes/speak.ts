// What heroes say.
import { type EntityCard, GlobalRef, type Playing } from '#kit';

/** One of his lines, in place of the last one; some heroes have none. */
export function speak({ Tpl }: EntityCard) {
  const voices = Tpl?.sound2.filter((name) => name !== '0') ?? [];
  const name = voices[Math.floor(Math.random() * voices.length)];
  return name ? GlobalRef.s_Sound.PlayEffVoice(name, true) : undefined;
}
/** Whether he is still at it. */
export const speaks = (voice: Playing | undefined) => voice !== undefined && voice === GlobalRef.s_Sound.m_LastVoice;
