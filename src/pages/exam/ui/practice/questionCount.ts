import type { ExamPaperVO } from '@/api/exam'

export const questionCount = ({ judgeNum, multipleNum, singleNum }: Partial<ExamPaperVO>) =>
  Number(judgeNum ?? 0) + Number(multipleNum ?? 0) + Number(singleNum ?? 0)
