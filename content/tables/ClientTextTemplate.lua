-- Texts that the host shows.
return {
  [4902] = { szMsgContent = '此处已有建筑，请另选一处' },
  [10001] = { szMsgContent = '欢迎来到青云学校' },
  [10002] = { szMsgContent = '青云山上的一处屋舍' },
  [11801] = { szMsgContent = '山门已开，远来的朋友请进' },

  -- what people say to themselves
  [12101] = { szMsgContent = '火候差一分，药性去三分' },
  [12102] = { szMsgContent = '这炉丹，香得很' },
  [12103] = { szMsgContent = '书要慢慢读，茶要慢慢喝' },
  [12104] = { szMsgContent = '第三层的书又该晒了' },
  [12105] = { szMsgContent = '百炼方成钢' },
  [12106] = { szMsgContent = '谁把我的锤子拿走了' },
  [12107] = { szMsgContent = '今年的灵草长得真好' },
  [12108] = { szMsgContent = '雨后采药，事半功倍' },
  [12109] = { szMsgContent = '货真价实，童叟无欺' },
  [12110] = { szMsgContent = '刚到的新货，看一看吧' },
  [12111] = { szMsgContent = '山门重地，请勿喧哗' },
  [12112] = { szMsgContent = '今日云海真美' },
  [12113] = { szMsgContent = '账目清楚，心里才踏实' },
  [12114] = { szMsgContent = '该给弟子们添些新衣了' },
  [12115] = { szMsgContent = '再搬一趟就歇一歇' },
  [12116] = { szMsgContent = '今天的灵石好沉' },
  [12117] = { szMsgContent = '好一处洞天福地' },
  [12118] = { szMsgContent = '云深不知处' },
}
