-- The story of the picture book, a row for each page.
return {
  [80001] = { szMsgContent = '很远的地方有座山。\n清晨的时候，山门比太阳醒得还早。' },
  [80002] = { szMsgContent = '有个孩子提着灯，一级一级往上走。\n他数到一千，就不数了。' },
  [80003] = { szMsgContent = '白鹤从湖上飞过，问他要去哪里。\n“去学一样我还不知道名字的东西。”' },
  [80004] = { szMsgContent = '后来，山上多了一所小小的学校。\n门一直开着，等下一个数到一千的人。' },
}
