/** What people at the practice plant write into permits: some jobs of each kind, by its code. */

type Texts = Readonly<Record<string, string | number>>

/**
 * The keys inside a job are field keys of its kind. The seed picks one job by the permit's turn
 * modulo the length of the list: with the four jobs of dh, turn 5 takes index 1, the second. A key
 * that the job leaves out falls back to usualTexts, then to what valueOf gives for that input. The
 * fallback uses ??, so a number such as temperature: 0 counts as an answer and stays 0. A code
 * without an entry acts like one empty job, but an empty list would give pick nothing to return,
 * so a list needs at least one job.
 */
export const jobs: Readonly<Record<string, readonly Texts[]>> = {
  gc: [
    {
      address: '粘胶车间纺练工段三层平台，5#纺丝机上方',
      content: '更换厂房顶部照明灯具6盏，整理桥架电缆',
      height: '8.5',
      riskIdentify: '1,2,',
    },
    {
      address: '酸站工段蒸发器框架四层',
      content: '拆装二级蒸发器视镜，处理法兰渗漏',
      height: '16',
      crossRegion: 1,
      riskIdentify: '1,3,5,',
    },
    {
      address: '热电车间2#锅炉烟道',
      content: '烟道保温层修补，更换锈蚀护栏',
      height: '32',
      riskIdentify: '1,5,7,',
    },
    {
      address: '原液工段溶解间行车轨道',
      content:
        '行车轨道检查与紧固。作业分三段进行：第一段为1#至4#立柱之间的轨道压板紧固，共计48处，逐处用力矩扳手复核并做好标记；第二段为轨道接头打磨与间隙调整，调整前须确认行车已断电、挂牌并由专人看守；第三段为滑触线支架更换，新支架型号HXTS-4-10/50-ZJ-2024-LZ-0031-B，安装后须做通电试验。作业期间下方设置警戒区，禁止人员和车辆通行，所有工具系防坠绳，拆下的零件随时装入工具袋，不得抛掷。遇六级以上大风、雷雨立即停止作业，人员撤离至安全区域，恢复作业前重新检查安全带、生命线和脚手架。',
      height: '4.2',
      riskIdentify: '1,2,5,6,',
    },
  ],
  dh: [
    {
      address: '原液工段老成箱东侧管廊',
      content: '更换蒸汽管道DN80弯头一处，焊接长度约0.6米',
      type: 1,
      fireAnalysis: 1,
      riskIdentify: '1,4,',
    },
    {
      address: '检维修中心机修班预制场',
      content: '预制管道支架12个，切割角钢',
      type: 3,
      generalHotWork: 1,
      riskIdentify: '1,2,4,',
    },
    {
      address: '酸站工段酸浴循环泵房',
      content: '塑料内衬管道热熔焊接，更换破损管段',
      type: 5,
      fireAnalysis: 1,
      crossRegion: 1,
      riskIdentify: '1,3,4,',
    },
    {
      address: '热电车间输煤栈桥',
      content: '栈桥护栏加固，焊接立杆8根',
      type: 4,
      riskIdentify: '1,4,5,',
    },
  ],
  sx: [
    {
      confinedSpaceUnit: '粘胶车间',
      confinedSpaceName: '3#溶解罐',
      originalMediaName: '粘胶原液',
      content: '清理罐底凝胶，检查搅拌桨叶',
      riskIdentify: '2,3,5,',
    },
    {
      confinedSpaceUnit: '热电车间',
      confinedSpaceName: '除氧器水箱',
      originalMediaName: '除盐水',
      content: '内壁防腐层检查与修补',
      riskIdentify: '2,3,',
    },
    {
      confinedSpaceUnit: '粘胶车间',
      confinedSpaceName: '酸浴地下槽',
      originalMediaName: '硫酸、硫化氢',
      content: '清淤并更换液位计',
      crossRegion: 1,
      riskIdentify: '3,4,7,',
    },
  ],
  dz: [
    {
      address: '检维修中心北侧料场',
      toolName: '25吨汽车吊、四腿链条吊索具',
      content: '热交换器E-203吊装就位',
      weight: '6800',
      riskIdentify: '5,6,',
    },
    {
      address: '氨纶车间纺丝工段二层吊装孔',
      toolName: '5吨电动葫芦',
      content: '卷绕机电机吊运至一层检修',
      weight: '420',
      riskIdentify: '1,6,',
    },
    {
      address: '热电车间1#引风机房',
      toolName: '手拉葫芦2台、钢丝绳',
      content: '引风机转子拆除吊出',
      weight: '2350',
      riskIdentify: '5,6,7,',
    },
  ],
  jz: [
    {
      address: '酸站工段地坪改造现场',
      powerPoint: '酸站配电室3#检修电源箱',
      voltage: '380',
      powerDevice: '混凝土切割机1台、潜水泵2台',
      power: '11000',
      riskIdentify: '2,5,',
    },
    {
      address: '仓储物流部2#库房',
      powerPoint: '库房东门照明箱',
      voltage: '220',
      powerDevice: '临时照明灯带',
      power: '600',
      riskIdentify: '2,4,',
    },
    {
      address: '纺练工段切断机平台',
      powerPoint: '切断机平台检修插座箱',
      voltage: '380',
      powerDevice: '电焊机1台',
      power: '15000',
      riskIdentify: '2,4,5,',
    },
  ],
  wx: [
    {
      deviceName: '二硫化碳输送管线P-107',
      medium: '二硫化碳',
      temperature: 0,
      pressure: '0.25',
      content: '管线断开加盲板，更换截止阀',
      crossRegion: 1,
      riskIdentify: '3,4,',
    },
    {
      deviceName: '浓硫酸计量槽',
      medium: '98%硫酸',
      temperature: '35',
      pressure: 0,
      content: '更换槽底放料阀',
      riskIdentify: '3,6,',
    },
    {
      deviceName: '低压蒸汽分汽缸',
      medium: '饱和蒸汽',
      temperature: '158',
      pressure: '0.5',
      content: '更换安全阀并校验',
      riskIdentify: '5,6,',
    },
  ],
}

/** What any job may need beside its own texts. */
export const usualTexts: Texts = {
  telephone: '13900010001',
  specialNo: 'T620102198803151234',
  workerPersonNo: 'DG-6201-004512',
  guardianPersonNo: 'DG-6201-003377',
  otherSafetyMeasures: '作业区域拉设警戒带，夜间设警示灯。',
  blindPlate: '2',
  disconnectPipeline: '1',
  extinguisherName: '8公斤干粉灭火器',
  extinguisherCount: '2',
  fireFighting: '2',
  lifeline: '2',
  tripod: '1',
  respirator: '2',
  im: '3',
  lighting: '2',
  acceptance: '作业已完成，现场已清理，设备恢复正常，验收合格。',
}

/** Cells of the gas analyses of a kind, one row a reading. */
export const readings: Readonly<Record<string, readonly Texts[]>> = {
  dh: [
    { name: '作业点东侧1米', percent: '0.2' },
    { name: '作业点下方地沟', percent: '0' },
  ],
  sx: [
    { name: '硫化氢', position: '罐内中部', media: '0', o2: '20.8' },
    { name: '二硫化碳', position: '罐底', media: '0.3', o2: '20.6' },
  ],
}

/** Who is named in a permit; the permits take turns. The last section leader has left the plant. */
export const cast: Readonly<Record<string, readonly string[]>> = {
  guardianPerson: ['zhaolei', 'luweidong', 'jiangtao', 'ayiguli', 'zhaolei', 'tianxiaoyu'],
  hoistingGuardianPerson: ['luweidong', 'ayiguli'],
  directorPerson: ['liuyang', 'dengkai', 'maqiang'],
  safetyOfficerPerson: ['sunli', 'zhou_min', 'sunli', 'xumeng'],
  territorialGuardianPerson: ['tianxiaoyu', 'li_ming'],
  territorialOfficerPerson: ['gaofeng', 'guobin', 'dengkai'],
  sectionLeaderPerson: ['liuyang', 'dengkai', 'jiangtao', 'qian_guoqing'],
  workerPerson: ['wuxiaojun', 'zhangwei', 'chen_jie'],
  safetyDiscloserPerson: ['sunli', 'maqiang'],
  discloserPerson: ['zhangwei', 'chen_jie', 'wuxiaojun'],
}

/**
 * Usernames, picked by turn for the person who applies. A name that stands here several times gets
 * a larger share: zhangwei holds four of the nine places, so he applies on turns 0, 2, 4 and 6,
 * and again on turn 9. Each name must be known to the plant, because the seed takes the person as
 * found without a check. newKind.test.ts signs in as zhangwei and expects to find a permit of the
 * new kind, so the order here bears on that test too.
 */
export const applicants = [
  'zhangwei',
  'li_ming',
  'zhangwei',
  'chen_jie',
  'zhangwei',
  'yuting',
  'zhangwei',
  'wuxiaojun',
  'shentao',
]

/**
 * Comments for a pass. The index is the turn plus the number of actions the permit already has
 * behind it, so one permit moves through the texts instead of repeating one: on turn 4 the first
 * pass after a single send takes index (4 + 1) % 4 = 1, the next pass index 2. At a node that
 * keeps an opinion, the same text is also written into the record.
 */
export const approvals = [
  '同意',
  '同意作业，现场监护人不得离岗。',
  '已到现场核查，措施落实，同意。',
  '同意，作业前再次交底。',
]

/**
 * Reasons for a reject, chosen by the turn alone without the action count: even turns give the
 * first text, odd turns the second. The text also goes into the record when the rejecting node
 * keeps an opinion. A withdrawal does not draw on this list; its reason stands in the story
 * itself.
 */
export const refusals = [
  '现场警戒区未设置，请整改后重新申请。',
  '监护人当班有其他任务，请更换监护人。',
]
