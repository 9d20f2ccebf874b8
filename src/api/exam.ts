import type { WalletOrder } from './global.ts'
import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** An exam such as 一级建造师, with its papers as children. */
export interface EduCategoryVO {
  id: string
  title: string
  children?: EduCategoryVO[]
}

/** What the user prepares for: an exam with the selected papers. */
export interface CourseCategory {
  id: string
  title: string
  list?: EduCategoryVO[]
}

/** A banner with an `image`, or a menu entry with an `icon`. */
export interface EduEntryVO {
  name: string
  image?: string
  icon?: string
  /** What a tap does. */
  visitType?: string
  eduCategoryId?: string
  visitUrl?: string
  /** The address of a document. */
  files?: string
}

/** A titled group of courses. */
export interface EduFloorVO {
  name: string
  courses?: CourseVO[]
}

/** Prices are in fen; 0 is free. */
export interface CourseVO {
  id: string
  name?: string
  thumbnail: string
  /** The number of lessons. */
  hours?: number
  /** The number of students. */
  studies: number
  teacher?: string
  /** A short recommendation. */
  tip?: string
  price: number
  originalPrice?: number
  ynPay?: boolean
  videos?: VideoVO[]
  materials?: MaterialVO[]
}

export interface VideoVO {
  title: string
  cover: string
  /** Missing until the course is paid, unless the video is open to all. */
  url?: string
  /** In seconds. */
  duration: number
}

export interface MaterialVO {
  id: string
  name: string
  /** Missing until it is paid. */
  url?: string
  thumbnail?: string
  /** In bytes. */
  size: number
  downloads: number
  price: number
  ynPay?: boolean
}

export interface MaterialKitVO {
  id: string
  name: string
  thumbnail?: string
  materials?: MaterialVO[]
  /** 2: nothing is left to pay. */
  payStatus?: number
}

/** 0 upcoming, 1 live, 2 recorded */
export type LiveStatus = 0 | 1 | 2

export interface LiveVO {
  id: string
  title: string
  /** A short label before the title. */
  simpleTitle?: string
  cover: string
  /** The teacher. */
  anchor: string
  price: number
  liveStatus: LiveStatus
  ynReserve?: boolean
  ynPay?: boolean
  /** The number of reservations, and of viewers. */
  reserve: number
  watch: number
  startTime: string
  /** "19:30-21:00" */
  timeSlot?: string
  /** The stream, or afterwards the recording. */
  playUrl?: string
}

export interface ExamCalendarVO {
  /** The date of the next exam. */
  time?: string
  calendars?: { date: string; items?: { name: string; startTime: string; endTime: string }[] }[]
}

/** 0 unpaid, 1 closed, 2 paid */
export type EduOrderStatus = 0 | 1 | 2

export interface EduOrderVO {
  id: string
  orderNo: string
  createTime: string
  orderStatus: EduOrderStatus
  /** In fen. */
  realPrice?: number
  title: string
  /** JSON text of the bought items: one lesson, or a list of courses or materials. */
  detail?: string
}

export interface GroupEnterVO {
  companyName: string
  contacts?: string
  phone: string
  /** The SMS code, and the id of the SMS. */
  code: string
  smsId?: string
}

export const QuestionType = { 0: '单选题', 1: '多选题', 2: '判断题' }
export type QuestionType = keyof typeof QuestionType

export interface QuestionOptionVO {
  /** The letter of the option. */
  serial: string
  /** HTML. */
  content: string
  ynRight: 0 | 1
}

export interface QuestionNoteVO {
  content?: string
  images?: string[]
}

export interface AnalysisVO {
  /** HTML. */
  analysis?: string
  answerTimes?: number
  /** From 0 to 1. */
  errorRate?: number
  note?: QuestionNoteVO
}

export interface QuestionVO {
  id: string
  type: QuestionType
  /** HTML. */
  name: string
  options?: QuestionOptionVO[]
  /** The letters of the right options in order, joined by "," */
  answer: string
  /** The user's answer in this attempt. */
  userAnswer?: string
  subjectName?: string
  ynCollect: 0 | 1
  /** Only in finished attempts: 1 right, 0 wrong. */
  ynRight?: number
  analysisVO?: AnalysisVO
}

/** An attempt at a set of questions. */
export interface ExamTimesVO {
  id: string
  /** With a "T" between date and time. */
  createTime: string
  questions?: QuestionVO[]
}

export interface AnswerSubmitVO {
  timesId: string
  subjectId?: string
  examId?: string
  answers: { questionId: string; type: QuestionType; answer: string; userId?: string }[]
}

export interface AnswerSheetItemVO {
  questionId: string
  /** 1 right, 0 wrong, otherwise not answered. */
  ynRight?: number
  /** The question's number in its paper. */
  sorting?: number
}

export interface AnswerSheetSectionVO {
  name: string
  items?: AnswerSheetItemVO[]
}

export interface ExamPaperVO {
  id: string
  name: string
  /** In minutes. */
  duration?: number
  judgeNum: number
  singleNum: number
  multipleNum: number
  /** Points for each question of the type. */
  judgeScore: number | string
  singleScore: number | string
  multipleScore: number | string
  /** Points for each right option of a partly answered question. */
  multipleItemScore: number | string
  subjectName: string
  categoryName: string
  /** The number of participants. */
  examNum: number
}

/** `total…` covers the whole report, `times…` only the attempt. Rates are from 0 to 1. */
export interface ExamReportVO {
  rightRate: number
  timesRightRate: number
  totalAnswer: number
  totalQuestion: number
  examTotalQuestion?: number
  totalRight: number
  totalError: number
  timesTotal: number
  timesRight: number
  timesError: number
  /** In seconds. */
  costTime?: number
}

/** A subject with the number of answered questions. */
export interface SubjectVO {
  id: string
  name: string
  doneNum?: number
  allNum?: number
  children?: SubjectVO[]
}

/** The user's progress in one category. */
export interface PracticeFiguresVO {
  doneQuestion: number
  totalQuestion: number
  /** From 0 to 1. */
  rightRate: number
  /** Of the last mock exam. */
  lastScore: number
}

export interface PracticeRecordVO {
  name: string
  createTime: string
  timesTotal: number
  timesRight: number
  rightRate?: number
}

export interface PracticeRecordsVO {
  items: PageVO<PracticeRecordVO>
  totalQuestion?: number
  totalRight?: number
  totalError?: number
  totalRate?: number
}

export interface ExamRecordVO extends PracticeRecordVO {
  timesId: string
  examId: string
  /** For past papers: 1 practice, 0 exam. */
  examModel?: number
  duration?: number
  /** 0: not handed in yet. */
  ynSubmit: number
}

/** Starred or wrong questions of a chapter. Each child is a subject with the number of questions. */
export interface RecordChapterVO {
  id: string
  subjectId: string
  name: string
  children?: { subjectId: string; name: string; total: number | string; allNum: number }[]
}

export interface RecordTypeVO {
  id: string
  type: QuestionType
  name: string
  total: number | string
}

export interface NoteVO extends QuestionNoteVO {
  id: string
  questionId: string
  questionType: QuestionType
  /** HTML. */
  questionName: string
  createTime: string
}

export const Exam = {
  category: path<EduCategoryVO[]>('/api/api-edu/category'),
  banner: path<EduEntryVO[]>('/api/api-edu/banner'),
  courseBanner: path<EduEntryVO[]>('/api/api-edu/category/banner'),
  mainType: path<EduEntryVO[]>('/api/api-edu/main'),
  mainDemandList: path<PageVO<EduFloorVO>>('/api/api-edu/floor'),
  liveList: path<PageVO<LiveVO>>('/api/api-edu/live/category'),
  demandList: path<PageVO<CourseVO>>('/api/api-edu/course/category'),
  calendarExam: path<ExamCalendarVO | null>('/api/api-edu/calendar/exam'),
  orderPreview: path<{ course?: number; live?: number; material?: number }>('/api/api-edu/order/preview'),
  courseCourse: path<PageVO<CourseVO>>('/api/api-edu/course/course'),
  courseLive: path<PageVO<LiveVO>>('/api/api-edu/course/live'),
  // Append the id to these three with `withId`.
  reserve: path<null>('/api/api-edu/live/reserve/'),
  liveDetails: path<LiveVO>('/api/api-edu/live/'),
  demandDetails: path<CourseVO>('/api/api-edu/course/'),
  enterGroup: path<null>('/api/api-edu/enter/group'),

  // Purchases and materials
  liveUnified: path<WalletOrder>('/api/api-edu/live/unified'),
  demandUnified: path<WalletOrder>('/api/api-edu/course/unified'),
  materialkitUnified: path<WalletOrder>('/api/api-edu/materialkit/unified'),
  livePay: path<string>('/api/api-edu/live/pay'),
  demandPay: path<string>('/api/api-edu/course/pay'),
  materialkitPay: path<string>('/api/api-edu/materialkit/pay'),
  pay: path<null>('/api/base/manager/pay'),
  materialkit: path<PageVO<MaterialKitVO>>('/api/api-edu/materialkit'),
  download: path<never>('/api/api-edu/materialkit/download'),
  myMaterialkit: path<PageVO<MaterialKitVO>>('/api/api-edu/materialkit/my'),

  // Orders
  demandOrder: path<PageVO<EduOrderVO>>('/api/api-edu/order/course'),
  liveOrder: path<PageVO<EduOrderVO>>('/api/api-edu/order/live'),
  materialkitOrder: path<PageVO<EduOrderVO>>('/api/api-edu/order/material'),
  demandCancel: path<null>('/api/api-edu/course/cancel'),
  liveCancel: path<null>('/api/api-live/order/cancel'),
  materialkitCancel: path<null>('/api/api-edu/materialkit/cancel'),
  demandDel: path<null>('/api/api-edu/course/del'),
  liveDel: path<null>('/api/api-live/order/del'),
  materialkitDel: path<null>('/api/api-edu/materialkit/del'),

  // Attempts: random practice, practice by subject, mock exam, past papers
  randomPractice: path<ExamTimesVO>('/api/api-edu/exam/random'),
  randomPracSubmit: path<null>('/api/api-edu/answer/random'),
  randomAnswerCard: path<AnswerSheetItemVO[]>('/api/api-edu/sheet/random'),
  randomPracReport: path<ExamReportVO>('/api/api-edu/report/random'),
  getVariousInfo: path<SubjectVO[]>('/api/api-edu/exam/special'),
  getVariousTest: path<ExamTimesVO>('/api/api-edu/question/special'),
  variousPracSubmit: path<null>('/api/api-edu/answer/special'),
  variousAnswerCard: path<AnswerSheetItemVO[]>('/api/api-edu/sheet/special'),
  variousPracReport: path<ExamReportVO>('/api/api-edu/report/special'),
  randomExamInfo: path<ExamPaperVO>('/api/api-edu/exam/mock'),
  randomExamTopicInfo: path<ExamTimesVO>('/api/api-edu/question/mock'),
  randomExamSubmit: path<null>('/api/api-edu/answer/mock'),
  randomExamAnswerCard: path<AnswerSheetSectionVO[]>('/api/api-edu/sheet/mock'),
  randomExamSubmitTest: path<null>('/api/api-edu/exam/mockSubmit'),
  randomExamReport: path<ExamReportVO>('/api/api-edu/report/mock'),
  trueTopicTree: path<SubjectVO[]>('/api/api-edu/subject/tree'),
  trueTopicList: path<PageVO<ExamPaperVO>>('/api/api-edu/exam/real'),
  trueTopicInfo: path<ExamTimesVO>('/api/api-edu/question/real'),
  trueTopicSubmit: path<null>('/api/api-edu/answer/real'),
  trueTopicAnswerCard: path<AnswerSheetSectionVO[]>('/api/api-edu/sheet/real'),
  trueTopicSubmitTest: path<null>('/api/api-edu/exam/realSubmit'),
  trueTopicReport: path<ExamReportVO>('/api/api-edu/report/real'),

  // Explanations, notes, stars, error reports
  getQuestion: path<QuestionVO>('/api/api-edu/analysis/question'),
  testAnalysisInfo: path<QuestionVO[]>('/api/api-edu/analysis'),
  collectAnalysis: path<PageVO<QuestionVO>>('/api/api-edu/analysis/collect'),
  errorAnalysis: path<PageVO<QuestionVO>>('/api/api-edu/analysis/error'),
  getNoteInfo: path<AnalysisVO>('/api/api-edu/question/analysis'),
  updateNoteInfo: path<null>('/api/api-edu/question/note'),
  addQuestionCollect: path<null>('/api/api-edu/collect/question/add'),
  removeQuestionCollect: path<null>('/api/api-edu/collect/question/remove'),
  submitErrorQuestion: path<null>('/api/api-edu/error/question'),

  // Records of the question bank
  testIndexInfo: path<PracticeFiguresVO>('/api/api-edu/log/exam/exam'),
  examPractice: path<PracticeRecordsVO>('/api/api-edu/log/exam/practice'),
  practiceClear: path<null>('/api/api-edu/log/exam/practice-clear'),
  examMock: path<PageVO<ExamRecordVO>>('/api/api-edu/log/exam/mock'),
  examReal: path<PageVO<ExamRecordVO>>('/api/api-edu/log/exam/real'),
  removeExamRecord: path<null>('/api/api-edu/log/exam/mock/remove'),
  removeTrueRecord: path<null>('/api/api-edu/log/exam/real/remove'),
  collectSubjectList: path<RecordChapterVO[]>('/api/api-edu/collect/subject/list'),
  collectTypeList: path<RecordTypeVO[]>('/api/api-edu/collect/type/list'),
  collectSubjectRemove: path<null>('/api/api-edu/collect/subject/remove'),
  collectTypeRemove: path<null>('/api/api-edu/collect/type/remove'),
  errorSubjectList: path<RecordChapterVO[]>('/api/api-edu/log/exam/subject/error'),
  errorTypeList: path<RecordTypeVO[]>('/api/api-edu/log/exam/type/error'),
  errorSubjectRemove: path<null>('/api/api-edu/log/exam/subject/remove'),
  errorTypeRemove: path<null>('/api/api-edu/log/exam/type/remove'),
  myNote: path<PageVO<NoteVO>>('/api/api-edu/question/note'),
  delMyNote: path<null>('/api/api-edu/question/note/remove'),
}

/**
 * Everything that the course centre sells, with the endpoints to order, pay and list it. `payUrl` is a key of `Exam`:
 * the service gets it with the order.
 */
export const courseGoods = {
  course: {
    unified: Exam.demandUnified,
    payUrl: 'demandPay',
    orders: Exam.demandOrder,
    cancel: Exam.demandCancel,
    remove: Exam.demandDel,
  },
  live: {
    unified: Exam.liveUnified,
    payUrl: 'livePay',
    orders: Exam.liveOrder,
    cancel: Exam.liveCancel,
    remove: Exam.liveDel,
  },
  material: {
    unified: Exam.materialkitUnified,
    payUrl: 'materialkitPay',
    orders: Exam.materialkitOrder,
    cancel: Exam.materialkitCancel,
    remove: Exam.materialkitDel,
  },
} as const
export type CourseGoods = keyof typeof courseGoods

/** Starred and wrong questions have the same endpoints to list, review and remove them. */
export const markedQuestions = {
  starred: {
    name: '收藏',
    chapters: Exam.collectSubjectList,
    types: Exam.collectTypeList,
    questions: Exam.collectAnalysis,
    removeChapters: Exam.collectSubjectRemove,
    removeAll: Exam.collectTypeRemove,
  },
  wrong: {
    name: '错题',
    chapters: Exam.errorSubjectList,
    types: Exam.errorTypeList,
    questions: Exam.errorAnalysis,
    removeChapters: Exam.errorSubjectRemove,
    removeAll: Exam.errorTypeRemove,
  },
}
export type QuestionMark = keyof typeof markedQuestions
