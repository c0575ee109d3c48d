-- Gives the rows of the configuration tables, to scripts and host alike. A table is a file in "tables", read at its first use.
-- Rows are shared: nobody changes them.
DataTableManager = {}

local tables = {}

local function rowsOf(name)
  if tables[name] == nil then
    local ok, rows = pcall(require, 'Tables.' .. name)
    if not ok then Util.LogError('The table ' .. name .. ' cannot be read: ' .. tostring(rows)) end
    tables[name] = ok and rows or false
  end
  return tables[name] or nil
end

function DataTableManager.GetData(id, name, field)
  local rows = rowsOf(name)
  local row = rows and rows[id]
  if row and field then return row[field] end
  return row
end

function DataTableManager.GetDeepValue(id, name, ...)
  local value = DataTableManager.GetData(id, name)
  for i = 1, select('#', ...) do
    if type(value) ~= 'table' then return nil end
    value = value[(select(i, ...))]
  end
  return value
end

function DataTableManager.GetAllData(name) return rowsOf(name) end

function DataTableManager.GetDataCount(name)
  local count = 0
  for _ in pairs(rowsOf(name) or {}) do count = count + 1 end
  return count
end
