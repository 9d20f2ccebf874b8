import type { AnswerSheetItemVO, AnswerSheetSectionVO } from '@/api/exam'

type Entry = AnswerSheetItemVO | AnswerSheetSectionVO
const isItem = (entry: Entry): entry is AnswerSheetItemVO => 'questionId' in entry

/** An answer card, in whose sections each question has its number: a practice has one list, a paper several. */
export function sectionsOf(card: Entry[]): AnswerSheetSectionVO[] {
  const plain = card.filter(isItem)
  if (plain.length) return [{ name: '', items: plain.map((item, i) => ({ ...item, sorting: i + 1 })) }]
  return card.filter((entry): entry is AnswerSheetSectionVO => !isItem(entry))
}

export const itemsOf = (sections: AnswerSheetSectionVO[]) => sections.flatMap(({ items = [] }) => items)

/** The questions that are not answered. */
export const openIn = (sections: AnswerSheetSectionVO[]) =>
  itemsOf(sections).filter(({ ynRight }) => ynRight !== 0 && ynRight !== 1)
