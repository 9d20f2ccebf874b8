import type { ExamPaperVO } from '@/api/exam'

export const questionCount = ({ judgeNum, multipleNum, singleNum }: Partial<ExamPaperVO>) =>
  (judgeNum ?? 0) + (multipleNum ?? 0) + (singleNum ?? 0)
