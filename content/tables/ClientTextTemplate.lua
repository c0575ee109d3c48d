-- Texts that the host shows.
return {
  [10001] = { szMsgContent = '欢迎来到青云学校' },
}
