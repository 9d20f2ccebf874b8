import type { Path } from '@/api/path'
import { ProjectCenter } from '@/api/projectCenter'
import type { AgreementStatus, NeedsAgreementVO, NeedsCheckVO, NeedsLogVO } from '@/api/projectNeeds'
import { hasFields, newestRows, unlisted, type Listing } from '@/composables/actions/sendNew'
import { $http, quietly, requireData } from '@/utils/request'

/** What is sent for each step that takes a need further. */
export interface Sent {
  agreement: Omit<NeedsAgreementVO, 'id'>
  answer: { id: string; agreementStatus: AgreementStatus }
  request: Omit<NeedsCheckVO, 'id'>
  decision: { id: string; checkStatus: number; noCheckRemarks?: string }
}
export type Step = keyof Sent

/** The record that a step creates or changes. */
type Made = Partial<NeedsAgreementVO & NeedsCheckVO>

export interface StepKind<Sent> extends Listing<Sent, Made> {
  path: Path<{ id: string } | null>
  /** The field of the log entry that holds the id of the created record. */
  idField?: 'stageId' | 'checkId'
  /** Duplicates do no harm, because nobody can open a record without a log entry. */
  mayRepeat?: boolean
}
export const kinds: { [step in Step]: StepKind<Sent[step]> } = {
  agreement: {
    path: ProjectCenter.projectAgreement,
    idField: 'stageId',
    rows: ({ parentId }) => newestRows(ProjectCenter.projectAgreementList, { parentId }),
    // Nobody but the publisher makes one.
    matches: () => true,
  },
  answer: {
    path: ProjectCenter.projectAgreementStatus,
    rows: async ({ id }) => [requireData(await $http.get(ProjectCenter.projectAgreementDetails, { id }, quietly))],
    matches: (row, { agreementStatus }) => hasFields(row, { agreementStatus }),
    key: ({ agreementStatus }) => agreementStatus,
  },
  request: {
    path: ProjectCenter.projectCheck,
    idField: 'checkId',
    mayRepeat: true,
    ...unlisted,
  },
  decision: {
    path: ProjectCenter.projectCheckStatus,
    rows: async ({ id }) => [requireData(await $http.get(ProjectCenter.projectCheckLDetails, { id }, quietly))],
    matches: (row, { checkStatus }) => hasFields(row, { checkStatus }),
    key: ({ checkStatus }) => checkStatus ?? 0,
  },
}

export const entries: Listing<NeedsLogVO, NeedsLogVO> = {
  rows: ({ parentId }) => newestRows(ProjectCenter.projectLogList, { parentId, size: 99 }),
  matches: (row, { logType, text, stageId, checkId }) => hasFields(row, { logType, text, stageId, checkId }),
  key: ({ createTime, logType, text }) => [createTime, logType, text].join(),
}
