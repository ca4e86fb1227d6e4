/*
 * Checks `initialOf` on mixed and empty names first, then on common family names grouped by their
 * expected letter.
 */
import { expect, test } from 'vitest'
import { initialOf } from './initials'

// One Chinese character anywhere makes the real name count, so Tom李 gives T, while Tom alone falls
// back to the account's M.
test.each([
  ['张伟', 'Z'],
  ['李明', 'L'],
  ['阿依古丽·买买提', 'A'],
  ['欧阳修', 'O'],
  ['贾宝玉', 'J'],
  ['曾志', 'Z'],
  ['单雄', 'S'],
  ['Tom李', 'T'],
  ['Tom', 'M'],
  ['', 'M'],
])('%s stands under %s', (realname, letter) => {
  expect(initialOf({ realname, username: 'm_account' })).toBe(letter)
})

test.each(
  Object.entries({
    A: '安敖艾',
    B: '白包鲍毕卞柏',
    C: '陈程蔡曹崔常褚',
    D: '邓丁董杜戴邸段',
    E: '鄂',
    F: '范方冯傅付樊符',
    G: '高郭龚顾葛耿关',
    H: '何胡黄韩贺侯洪霍',
    J: '蒋贾江金姜纪焦靳',
    K: '康孔柯匡',
    L: '李刘林罗梁卢陆吕龙雷黎赖廖',
    M: '马毛孟莫苗梅缪',
    N: '倪聂牛宁',
    O: '欧',
    P: '彭潘庞裴蒲',
    Q: '秦钱邱齐乔瞿',
    R: '任阮饶冉荣',
    S: '孙宋沈苏石史邵施',
    T: '唐田谭陶汤涂童',
    W: '王吴魏汪武万韦温',
    X: '徐许谢肖薛熊夏向邢',
    Y: '杨叶于余袁尹姚严易颜',
    Z: '周赵张郑朱钟邹祝章庄',
  }),
)('family names under %s', (letter, names) => {
  // Comparing the misplaced names with an empty list makes a failure show them.
  expect([...names].filter((realname) => initialOf({ realname }) !== letter)).toEqual([])
})
