import {
  Exam,
  type AnswerSheetItemVO,
  type AnswerSheetSectionVO,
  type AnswerSubmitVO,
  type ExamRecordVO,
  type ExamReportVO,
  type ExamTimesVO,
  type QuestionVO,
} from './exam.ts'
import type { Path } from './path.ts'
import type { PageVO } from './types.ts'

export type TestModel = 1 | 2 | 3 | 4 | 5

/** The query of the practice page; which fields it has depends on the mode. */
export interface PracticeQuery {
  /** A single id, despite the name. */
  categoryIds?: string
  subjectId?: string
  variousName?: string
  /** The number of answered questions in the subject. */
  doneNum?: string
  examId?: string
  examName?: string
  /** In minutes. */
  examTime?: string
}

type ReportField = keyof ExamReportVO
export interface ReportFigures {
  rate: ReportField
  answered: ReportField
  right: ReportField
  wrong: ReportField
  /** The number of questions. */
  whole: ReportField
  /** The number of questions added to the wrong-question book. */
  added: ReportField
}

export interface PracticeMode {
  /** The title of exams and past papers. */
  name: string
  /** The topic, shown above the questions and in the report. */
  subject: (query: PracticeQuery, question?: QuestionVO) => string | undefined
  fetch: Path<ExamTimesVO>
  /** The form data for `fetch`. */
  fetchFields: (query: PracticeQuery) => object
  submit: Path<null>
  /** Additional fields sent with each answer. */
  answerFields: (query: PracticeQuery) => Pick<AnswerSubmitVO, 'subjectId' | 'examId'>
  card: Path<AnswerSheetItemVO[] | AnswerSheetSectionVO[]>
  report: Path<ExamReportVO>
  reportTitle: string
  /** The fields of the report to show. */
  figures: ReportFigures
  /** Opens the report after the last answer. */
  endsItself?: true
  /** Only exams have it: they have a time limit, and hide the right answers until they are handed in. */
  handIn?: Path<null>
  /** Past attempts. */
  log?: Path<PageVO<ExamRecordVO>>
}

const figures: ReportFigures = {
  rate: 'rightRate',
  answered: 'totalAnswer',
  right: 'totalRight',
  wrong: 'totalError',
  whole: 'totalQuestion',
  added: 'totalError',
}

const ofPaper = ({ examId }: PracticeQuery) => ({ examId })
const examName = ({ examName }: PracticeQuery) => examName

const pastPaper = {
  subject: examName,
  fetch: Exam.trueTopicInfo,
  submit: Exam.trueTopicSubmit,
  answerFields: ofPaper,
  card: Exam.trueTopicAnswerCard,
  report: Exam.trueTopicReport,
  reportTitle: '考试报告',
  figures: { ...figures, whole: 'examTotalQuestion' as const },
}

/** All differences between the practice modes. */
export const practiceModes: Record<TestModel, PracticeMode> = {
  1: {
    name: '随机练习',
    subject: (_, question) => question?.subjectName,
    fetch: Exam.randomPractice,
    fetchFields: ({ categoryIds }) => ({ categoryId: categoryIds, questionNum: 100 }),
    submit: Exam.randomPracSubmit,
    answerFields: () => ({}),
    card: Exam.randomAnswerCard,
    report: Exam.randomPracReport,
    reportTitle: '练习报告',
    figures: { ...figures, added: 'timesError' },
    endsItself: true,
  },
  2: {
    name: '专项练习',
    subject: ({ variousName }) => variousName,
    fetch: Exam.getVariousTest,
    fetchFields: ({ subjectId }) => ({ subjectId }),
    submit: Exam.variousPracSubmit,
    answerFields: ({ subjectId }) => ({ subjectId }),
    card: Exam.variousAnswerCard,
    report: Exam.variousPracReport,
    reportTitle: '练习报告',
    // The report covers the whole subject; these fields count only this attempt.
    figures: {
      ...figures,
      rate: 'timesRightRate',
      answered: 'timesTotal',
      right: 'timesRight',
      wrong: 'timesError',
      added: 'timesError',
    },
    endsItself: true,
  },
  3: {
    name: '随机模考',
    subject: () => '随机模考',
    fetch: Exam.randomExamTopicInfo,
    fetchFields: ofPaper,
    submit: Exam.randomExamSubmit,
    answerFields: ofPaper,
    card: Exam.randomExamAnswerCard,
    report: Exam.randomExamReport,
    reportTitle: '考试报告',
    figures,
    handIn: Exam.randomExamSubmitTest,
    log: Exam.examMock,
  },
  4: { ...pastPaper, name: '练习模式', fetchFields: ({ examId }) => ({ examId, examMode: 1 }) },
  5: {
    ...pastPaper,
    name: '考试模式',
    fetchFields: ({ examId }) => ({ examId, examMode: 0 }),
    handIn: Exam.trueTopicSubmitTest,
    log: Exam.examReal,
  },
}
