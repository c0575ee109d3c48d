-- Buying with money: the server writes an order, the channel takes the payment, and what it has taken is asked for from the
-- server. Nothing is given for an order that was not paid.
local Tip = require 'UI.Tip.Tip'

Shop, RechargeCtrl, LoadingTipCtrl = {}, {}, {}

local failed, noChannel = 1, 0
local results = { [failed] = '支付没有完成，没有扣款', [-10] = '支付结果未知，请稍后查看' }

local paid       -- and not yet received

local function channel() return LuaHelper.GetSdkMananger() end

local function say(text)
  Tip.EndWait()
  Tip.Show(text)
end

function Shop.Order(product)
  Outing.Ask('Order', { product = product }, '正在下单…')
end

-- What was paid is asked for until the server has answered, also over a lost connection: it hands it out once.
local function askForGoods()
  if paid then Network.Send('Buy', paid) end
end

function Game.ReqQuickBuyRMBGoods(transaction, order, user, product, kind)
  Tip.HearOutside()
  paid = { transaction = transaction, order = order, user = user, product = product, kind = kind }
  askForGoods()
end

function Game.OnPayResult(code)
  say(channel().ChannelId == noChannel and '这台设备不能付款，没有扣款' or results[code] or '支付失败')
end

function Game.OnCancelBuyProduct() say('已取消购买') end

function RechargeCtrl.PayFail() say('支付失败') end

function LoadingTipCtrl.Open(_, _, text) Tip.Wait(text) end

function LoadingTipCtrl.Close() Tip.EndWait() end

function GameUtils.ShowQueText(text)
  Tip.Show(type(text) == 'number' and GameUtils.GetTextTemplateContent(text) or text)
end

-- Called once, when the network is there.
function Shop.Listen()
  Network.On('OrderPlaced', function(order)
    if not Outing.Hear('Order') then return end       -- nothing is paid for it
    Tip.WaitOutside(order.name .. '，' .. order.amount .. ' 元，正在支付…')
    channel():PayAndroid(order.product, order.amount, order.name, order.name, order.order, order.time, order.sign)
  end)
  Events.Add('LoginComplete', askForGoods)
  Events.Add('Refused', function(request)
    if request ~= 'Buy' then return end
    paid = nil
    Tip.EndWait()
  end)
  Network.On('Bought', function(answer)
    paid = nil
    channel():NotifyBuyProductResult(answer.ok)
    say(answer.ok and '购买成功' or '购买失败')
  end)
end
