import { deleteAnnouncement, listAnnouncements, markAsRead } from '../src/announcements/requests.ts'
import { readUnread } from '../src/home/requests.ts'
import { daysAgo } from './dates.ts'
import { ok, refuse, type Message, type Plant } from './plant.ts'

/** Every person's box of announcements and system messages. */
export function announcements(plant: Plant): void {
  for (const person of plant.people) {
    const box = practiceMessages(person.id, person.realname)
    plant.messages.push(...box)
  }

  const boxOf = (userId: string, msgCategory?: string) =>
    plant.messages.filter(
      (one) => one.userId === userId && (!msgCategory || one.msgCategory === msgCategory),
    )

  plant.get(readUnread, ({ me }) => {
    const unread = (category: string) =>
      boxOf(me.id, category).filter((one) => one.readFlag === '0')
    const anntMsgList = unread('1')
    const sysMsgList = unread('2')
    return ok({
      anntMsgList,
      anntMsgTotal: anntMsgList.length,
      sysMsgList,
      sysMsgTotal: sysMsgList.length,
    })
  })

  plant.get(listAnnouncements, (call) =>
    ok(call.records(boxOf(call.me.id, call.optional('msgCategory')))),
  )

  plant.put(markAsRead, (call) => {
    const anntId = call.text('anntId')
    const message = boxOf(call.me.id).find((one) => one.anntId === anntId) ?? refuse('公告不存在')
    message.readFlag = '1'
    return ok(null)
  })

  plant.delete(deleteAnnouncement, (call) => {
    const id = call.text('id')
    const message = boxOf(call.me.id).find((one) => one.id === id) ?? refuse('公告不存在')
    plant.messages.splice(plant.messages.indexOf(message), 1)
    return ok(null, '删除成功')
  })
}

const paragraphs = (...texts: string[]) => texts.map((text) => `<p>${text}</p>`).join('')

/** Newest first: the first two notices and the first message are unread. */
function practiceMessages(userId: string, realname: string): Message[] {
  const notices: [titile: string, abstract: string, sender: string, content: string][] = [
    [
      '高温天气室外作业安全提示',
      '<p>11:00至15:00停止<b>登高、动火</b>等室外作业，现场配备防暑药品和饮用水。</p>',
      '安全环保部',
      `<p>各车间、部门：</p><p>气象台发布<b style="color:#d92d20">高温橙色预警</b>，最高气温将达37℃以上，现要求如下：</p>
       <ol><li>11:00至15:00停止登高、动火、受限空间等室外作业。</li><li>确需作业的，由车间负责人现场带班，每30分钟轮换一次。</li><li>各作业点配备防暑药品和饮用水。</li></ol>
       <table><tbody><tr><th>时段</th><th>室外作业</th></tr><tr><td>05:30–11:00</td><td>允许</td></tr><tr><td>11:00–15:00</td><td>停止</td></tr><tr><td>15:00–19:00</td><td>允许，加强监护</td></tr></tbody></table>
       <p>突发不适请立即拨打气防站电话：<a href="tel:0000119">内线119</a></p>`,
    ],
    [
      '粘胶车间二硫化碳罐区检修期间周边道路封闭通知',
      '罐区东侧道路封闭三天，请绕行南门。',
      '仓储物流部',
      paragraphs(
        '罐区东侧道路自明日起封闭三天，车辆和人员请绕行南门。',
        '封闭区域内严禁一切火种。',
      ),
    ],
    [
      '安全生产月活动安排',
      '',
      '安全环保部',
      paragraphs('本月开展隐患随手拍、消防演练和安全知识答题，请各班组积极参加。'),
    ],
    [
      '新版作业票签批流程启用',
      '手机端可直接办理全部六类作业票。',
      '安全环保部',
      paragraphs('即日起，登高、动火、受限空间、吊装、临时用电和危险介质作业票全部在手机上办理。'),
    ],
    [
      '氨纶车间DMAC泄漏应急演练通知',
      '本周五14:00，请相关人员提前十分钟到场。',
      '氨纶车间',
      paragraphs('演练地点：聚合工段二楼平台。', '参演人员穿戴防护服和空气呼吸器。'),
    ],
    ...[
      '消防器材月度检查结果',
      '夜班巡检纪律提醒',
      '劳动防护用品发放通知',
      '厂区限速20公里',
      '上季度安全先进个人名单',
      '受限空间作业警示案例学习',
      '食堂燃气管道检修通知',
      '防汛值班表',
    ].map((title): [string, string, string, string] => [
      title,
      '请各部门传达到每位员工。',
      '综合办公室',
      paragraphs('请各部门传达到每位员工，并做好记录。'),
    ]),
  ]
  const messages: Partial<Message>[] = [
    {
      titile: '安全培训学习提醒',
      msgAbstract: '本月还有2门课程未完成。',
      msgContent: paragraphs(`${realname}，您好：`, '本月还有2门课程未完成，请在月底前学习。'),
    },
    {
      titile: '邮件',
      emailTitle: '关于更换门禁卡的通知',
      msgContent: paragraphs('旧门禁卡月底停用，请到综合办公室更换。'),
      openType: 'component',
      openPage: 'modules/eoa/email/EoaEmail',
      busId: '9001',
    },
    { titile: '密码安全提醒', msgContent: paragraphs('请定期更换登录密码，不要告诉他人。') },
  ]
  return [
    ...notices.map(([titile, msgAbstract, sender, msgContent], index) =>
      record(index, { titile, msgAbstract, sender, msgContent, msgCategory: '1' }, index < 2),
    ),
    ...messages.map((message, index) => record(100 + index, message, index === 0)),
  ]

  function record(number: number, message: Partial<Message>, unread: boolean): Message {
    return {
      id: `${userId}${String(number).padStart(3, '0')}`,
      anntId: `8${String(number).padStart(3, '0')}`,
      userId,
      titile: '',
      msgCategory: '2',
      msgAbstract: '',
      msgContent: '',
      sender: '系统',
      sendTime: daysAgo(0.1 + (number % 100) * 1.7),
      readFlag: unread ? '0' : '1',
      ...message,
    }
  }
}
