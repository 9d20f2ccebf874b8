import { computed, watch } from 'vue'
import type { NeedsAgreementVO } from '@/api/projectNeeds'
import { once } from '@/composables/actions/once'
import { filled, useForm } from '@/composables/forms/useForm'
import { toast } from '@/platform/dialogs'
import { useHandOver } from '@/store/handOver'
import { rowsOf } from '@/utils/request'

/** Writes an agreement on the need `parentId`. The store keeps its phases as `name`. */
export function useAgreementForm(parentId: string, name: string) {
  const handOver = useHandOver()
  handOver.editPhasesOf(name)
  const phases = computed(() => handOver.projectPhase)
  // A second tap would also remove the next phase, which moves up under the thumb.
  const { run: removePhase } = once(async (index: number) =>
    handOver.setProjectPhase(phases.value.filter((_, i) => i !== index)),
  )

  const { form, bad, check, isRestored } = useForm<NeedsAgreementVO>(
    { introduce: '', startTime: '', endTime: '', parentId, payWay: phases.value.length > 1 ? 2 : 1 },
    filled({
      introduce: '请输入服务项目描述！',
      startTime: '请选择项目交付日期开始时间！',
      endTime: '请选择项目交付日期结束时间！',
    }),
  )
  /** Starts with the agreement that the provider refused, unless the user has already worked on it. */
  function startFrom({ introduce, startTime, endTime, payWay, stages }: NeedsAgreementVO) {
    if (isRestored) return
    const [start = '', end = ''] = [startTime, endTime].map((time) => time?.slice(0, 10))
    Object.assign(form, { introduce, startTime: start, endTime: end, payWay: phases.value.length > 1 ? 2 : payWay })
    if (phases.value.length) return
    handOver.setProjectPhase(
      rowsOf(stages).map(({ stage, introduce, payMoney, manHour }) => ({ stage, introduce, payMoney, manHour })),
    )
  }
  watch(
    () => form.startTime,
    (start) => form.endTime < start && (form.endTime = ''),
  )
  function choosePayWay(payWay: unknown) {
    if (payWay === 1 && phases.value.length > 1) toast('有存在多个项目阶段, 请先删除其它多余的项目阶段！')
    else form.payWay = payWay as NeedsAgreementVO['payWay']
  }

  return { form, bad, check, phases, removePhase, startFrom, choosePayWay }
}
