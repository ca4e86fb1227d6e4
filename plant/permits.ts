/*
 * Connects the phone's permit requests to one Workflow, which holds the applications and steps and
 * makes the decisions. A handler finds the kind and record a call names, hands the action to the
 * workflow with the caller as the acting person, and turns the outcome into an answer or into list
 * rows. The workflow is filled with practice permits before the handlers are registered, and it
 * reports new tasks back through a callback that notifies their handlers. Process pictures and
 * printed permits are served separately, straight from the web app.
 */
import { readNames } from '../src/permits/codecs.ts'
import { kinds } from '../src/permits/kinds/index.ts'
import * as requests from '../src/permits/requests.ts'
import { request } from '../src/shell/request.ts'
import { escapeHtml } from './html.ts'
import { drawProcess } from './permits/diagram.ts'
import { roadOf } from './permits/nodes.ts'
import { recordAnswer } from './permits/records.ts'
import { printedPermit } from './permits/report.ts'
import * as rows from './permits/rows.ts'
import { seedPermits } from './permits/seed.ts'
import { Workflow, type Step } from './permits/workflow.ts'
import { ok, refuse, type Call, type Plant } from './plant.ts'

/** Work permits of all kinds, from the draft to the acceptance. */
export function permits(plant: Plant): void {
  const workflow = new Workflow(plant)
  seedPermits(plant, workflow)
  // Set only after the seeding, so tasks opened while seedPermits runs do not reach this callback
  // and send no messages.
  workflow.onTask = ({ application, node, handlers }) => {
    // This text is markup, so the title and node name must be escaped; the abstract below is plain
    // text and takes them as they are.
    const about = `<p>${escapeHtml(application.title)}</p><p>当前环节：${escapeHtml(node.name)}</p>`
    const msgAbstract = `${application.title}，当前环节：${node.name}`
    for (const person of handlers)
      plant.notify(person, '您有新的作业票待办', about, { msgAbstract })
  }

  const kindOf = (call: Call) =>
    kinds.find(({ table }) => table === call.text('tableName')) ?? refuse('作业票类型不存在')
  const definedKind = (call: Call) =>
    kinds.find((kind) => rows.processDefinition(kind) === call.text('procDefId')) ??
    refuse('流程定义不存在')
  const recordOf = (call: Call) => workflow.record(kindOf(call), call.text('tableId'))
  // An absent or empty priority stays undefined and is never read as a number.
  const decisionOf = (call: Call) => ({
    comment: call.optional('comment'),
    priority: call.optional('priority') ? call.number('priority') : undefined,
  })

  plant.get(requests.listTemplates, (call) => ok(call.page(kinds.map(rows.templateRow))))

  plant.get(requests.listApplications, (call) => {
    call.mine()
    const mine = workflow.applicationsOf(call.me)
    return ok(call.records(mine.map((one) => rows.applicationRow(one, workflow.taskOf(one)))))
  })
  plant.get(requests.listTasks, (call) => {
    call.mine()
    // The search comes before call.records, so the list is built from the matching steps alone.
    return ok(call.records(found(call, workflow.tasksOf(call.me)).map(rows.taskRow)))
  })
  plant.get(requests.listDoneTasks, (call) => {
    call.mine()
    return ok(call.records(found(call, workflow.doneBy(call.me)).map(rows.doneRow)))
  })

  plant.get(requests.readPermit, (call) => ok(recordAnswer(plant, recordOf(call))))
  /** What a save sends: each of a kind's own fields must be named. */
  function saved({ sent }: Call) {
    // The allowed names are the fixed ones of the request plus those the call lists in filedNames.
    // Sending height while filedNames is only "content" is refused with the name height. Whether
    // this person may write a listed field is left to the workflow.
    const known = [...requests.savePermit.fields, ...readNames(sent.filedNames)]
    const unknown = Object.keys(sent).find((name) => !known.includes(name))
    return unknown ? refuse(`没有参数 ${unknown}`) : sent
  }
  // Registered by path alone, because the field names differ from kind to kind; saved checks them
  // instead.
  plant.post({ path: requests.addPermit.path }, (call) => {
    const kind = kindOf(call)
    // Table and process definition are sent separately, so they could name two different kinds.
    // The draft below is held back only because refuse does not return.
    if (definedKind(call) !== kind) refuse('流程与作业票类型不符')
    workflow.draft(call.me, kind, saved(call))
    return ok(null, '添加成功')
  })
  plant.post({ path: requests.savePermit.path }, (call) => {
    workflow.edit(call.me, recordOf(call), saved(call))
    return ok(null, '保存成功')
  })
  plant.post(requests.apply, (call) => {
    workflow.apply(call.me, call.text('id'), call.optional('assignees'))
    return ok(null, '提交成功')
  })
  const withdraw = request('/actBusiness/cancel', 'procInsId', 'id', 'reason')
  // Two paths lead to the same withdrawal, and both must send the application's id.
  for (const way of [requests.withdraw, withdraw])
    plant.post(way, (call) => {
      workflow.withdraw(call.me, call.text('id'), call.optional('reason'))
      return ok(null, '撤回成功')
    })

  plant.get(requests.findFirstNode, (call) => {
    const record = recordOf(call)
    // Skips the first place of the road and asks who would handle the second.
    const [, first] = roadOf(record.kind)
    return ok({ users: rows.userRows(workflow.handlersOf(workflow.applicationOf(record), first!)) })
  })
  plant.get(requests.readNode, (call) => {
    const record = recordOf(call)
    const application = workflow.applicationOf(record)
    const task = workflow.taskOf(application)
    const node =
      roadOf(record.kind).find(({ key }) => key === call.text('nodeId')) ?? refuse('流程环节不存在')
    // For the node that is open now, the people who really hold the task are shown; for any other,
    // those who would get it.
    const here = task?.node.key === node.key
    return ok({
      users: rows.userRows(here ? task.handlers : workflow.handlersOf(application, node)),
    })
  })

  plant.get(requests.listHistory, (call) =>
    ok(workflow.history(call.text('process')).map(rows.historyRow)),
  )
  plant.get(requests.listBackTargets, (call) => {
    // Only an open step can be sent back, so a process that has ended offers no targets.
    const task = workflow.history(call.text('process')).find((step) => !step.ended)
    const targets = task ? workflow.targetsOf(task) : []
    // The phone offers the applicant by itself when there is no other choice.
    return ok(targets.length > 1 ? targets : [])
  })
  plant.post(requests.passTask, (call) => {
    workflow.pass(call.me, call.text('id'), decisionOf(call))
    return ok(null, '审批成功')
  })
  plant.post(requests.returnToApplicant, (call) => {
    workflow.reject(call.me, call.text('id'), '-1', decisionOf(call))
    return ok(null, '驳回成功')
  })
  plant.post(requests.returnToNode, (call) => {
    const assignees = call.optional('assignees')
    workflow.reject(call.me, call.text('id'), call.text('backTaskKey'), {
      ...decisionOf(call),
      assignees,
    })
    return ok(null, '驳回成功')
  })
  plant.post(requests.keepOpinion, (call) => {
    workflow.writeOpinion(call.me, recordOf(call), call.text('field'), call.optional('comment'))
    return ok(null, '保存成功')
  })

  // The phone loads pictures and printed pages by their address alone, without a token.
  plant.app.get('/activiti/models/getHighlightImg/:process', (context) => {
    // The filter keeps the workflow's order, and drawProcess takes the first step as the newest.
    // It also needs at least one step, hence the answer 404 before it is called.
    const steps = workflow.steps.filter((step) => step.processId === context.req.param('process'))
    if (!steps.length) return context.json({ status: 404, message: '流程不存在' }, 404)
    // The address stays the same while the permit moves on, so a stored copy would show an old
    // state.
    return context.body(drawProcess(steps), 200, {
      'Content-Type': 'image/svg+xml; charset=utf-8',
      'Cache-Control': 'no-store',
    })
  })
  for (const kind of kinds) {
    plant.get(requests.renewReport(kind.report.refresh), (call) => {
      workflow.record(kind, call.text('id'))
      return ok(null)
    })
    plant.app.get(`/qorvel/view/${kind.report.id}`, (context) => {
      // The kind is compared as well as the id, so a record cannot be opened through another
      // kind's page.
      const application = workflow.applications.find(
        ({ record }) => record.kind === kind && record.id === context.req.query('id'),
      )
      // An unknown id still gets a page, but with status 404. The policy lets the page use inline
      // styles and load nothing else, so no script would run in it.
      return context.html(printedPermit(plant, workflow, application), application ? 200 : 404, {
        'Content-Security-Policy': "default-src 'none'; style-src 'unsafe-inline'",
      })
    })
  }
}

/** The steps whose card holds the keyword that was searched. */
function found(call: Call, steps: Step[]): Step[] {
  // Without a keyword this is an empty text, which every card contains, so all steps are kept.
  const keyword = call.optional('name').toLowerCase()
  // The line breaks between the parts stop a keyword from matching across the end of one and the
  // start of the next. A step without a sender adds just an empty part.
  return steps.filter(({ node, application, from }) =>
    [node.name, application.record.kind.name, application.applicant.realname, from?.realname]
      .join('\n')
      .toLowerCase()
      .includes(keyword),
  )
}
