import type { AnswerSheetItemVO, AnswerSheetSectionVO } from '@/api/exam'

type Entry = AnswerSheetItemVO | AnswerSheetSectionVO
const isItem = (entry: Entry): entry is AnswerSheetItemVO => 'questionId' in entry

/** The service sends a plain list for practices, and sections for papers. Plain items get their numbers here. */
export function sectionsOf(card: Entry[]): AnswerSheetSectionVO[] {
  const items = card.filter(isItem)
  if (items.length) return [{ name: '', items: items.map((item, i) => ({ ...item, sorting: i + 1 })) }]
  return card.filter((entry): entry is AnswerSheetSectionVO => !isItem(entry))
}

export const itemsOf = (sections: AnswerSheetSectionVO[]) => sections.flatMap(({ items = [] }) => items)

export const unanswered = (sections: AnswerSheetSectionVO[]) =>
  itemsOf(sections).filter(({ ynRight }) => ynRight !== 0 && ynRight !== 1)
