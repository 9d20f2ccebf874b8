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

/** What the answering page is opened with. Which of them there are depends on the mode. */
export interface PracticeQuery {
  /** One sub-category, whatever the name says. */
  categoryIds?: string
  subjectId?: string
  variousName?: string
  /** How many questions of the subject are answered already. */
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
  /** How many questions there are. */
  whole: ReportField
  /** How many joined the wrong questions. */
  added: ReportField
}

export interface PracticeMode {
  /** The mode's own name, over the questions of an exam and over a paper's. */
  name: string
  /** What the questions are about, in their heading and in the report. */
  subject: (query: PracticeQuery, question?: QuestionVO) => string | undefined
  fetch: Path<ExamTimesVO>
  /** The form that `fetch` sends. */
  asked: (query: PracticeQuery) => object
  submit: Path<null>
  /** What goes with each answer, besides the attempt. */
  sent: (query: PracticeQuery) => Pick<AnswerSubmitVO, 'subjectId' | 'examId'>
  card: Path<AnswerSheetItemVO[] | AnswerSheetSectionVO[]>
  report: Path<ExamReportVO>
  reportTitle: string
  /** What the report shows, by the fields that hold it. */
  figures: ReportFigures
  /** Its report comes by itself after the last answer. */
  endsItself?: true
  /** An exam runs against the clock until it is handed in; only a practice shows what is right, and is left at any time. */
  handIn?: Path<null>
  /** Past attempts; an exam among them says whether it was handed in. */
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
  sent: ofPaper,
  card: Exam.trueTopicAnswerCard,
  report: Exam.trueTopicReport,
  reportTitle: '考试报告',
  figures: { ...figures, whole: 'examTotalQuestion' as const },
}

/** The ways to answer questions, by their `TestModel`: whatever differs between them stands here. */
export const practiceModes: Record<TestModel, PracticeMode> = {
  1: {
    name: '随机练习',
    subject: (_, question) => question?.subjectName,
    fetch: Exam.randomPractice,
    asked: ({ categoryIds }) => ({ categoryId: categoryIds, questionNum: 100 }),
    submit: Exam.randomPracSubmit,
    sent: () => ({}),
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
    asked: ({ subjectId }) => ({ subjectId }),
    submit: Exam.variousPracSubmit,
    sent: ({ subjectId }) => ({ subjectId }),
    card: Exam.variousAnswerCard,
    report: Exam.variousPracReport,
    reportTitle: '练习报告',
    // The rest of its subject was answered in other attempts.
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
    asked: ofPaper,
    submit: Exam.randomExamSubmit,
    sent: ofPaper,
    card: Exam.randomExamAnswerCard,
    report: Exam.randomExamReport,
    reportTitle: '考试报告',
    figures,
    handIn: Exam.randomExamSubmitTest,
    log: Exam.examMock,
  },
  4: { ...pastPaper, name: '练习模式', asked: ({ examId }) => ({ examId, examMode: 1 }) },
  5: {
    ...pastPaper,
    name: '考试模式',
    asked: ({ examId }) => ({ examId, examMode: 0 }),
    handIn: Exam.trueTopicSubmitTest,
    log: Exam.examReal,
  },
}
