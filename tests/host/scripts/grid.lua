-- The numbered cells of a map of 20 by 20.
is(GridManager.IsInstance(), false)
Test.MakeField()
local grid = GridManager.Instance
is(GridManager.IsInstance(), true)
local Center, RightTop = ModelPointAnchor.Center, ModelPointAnchor.RightTop
local function same(a, b) is(string.format("%.2f %.2f", a.x, a.z), string.format("%.2f %.2f", b.x, b.z)) end

-- Row, column, number, and where the middle of the cell is.
for _, case in ipairs { { 1, 1, 1, 0.5, 0.5 }, { 1, 2, 2, 1.5, 0.5 }, { 2, 1, 21, 0.5, 1.5 }, { 1, 20, 20, 19.5, 0.5 }, { 20, 20, 400, 19.5, 19.5 } } do
  local row, column, cell, x, z = unpack(case)
  is(grid:GetGridIndex(row, column), cell)
  is(grid:GetRowByIndex(cell), row)
  is(grid:GetColumnByIndex(cell), column % 20)       -- 0 stands for the last one
  local place = Vector3(x, 0, z)
  same(grid:GetWorldCenterPosByIndex(cell), place)
  same(grid:GetWorldCenterPos(cell, Center), place)
  same(grid:GetWorldCenterPos(cell, 3, 3, Center), place)
  same(grid:GetGridCenterPos(row, column), place)
  same(grid:GetCenterGridPos(row, column), place)
  is(grid:GetGridIndexByPos(place, Center), cell)
  is(grid:GetGridIndexByPos(Vector3(x + 0.3, 9, z - 0.3), RightTop), cell)
  local foundRow, foundColumn = grid:GetRowAndColumnByPos(place, Center)
  is(foundRow .. " " .. foundColumn, row .. " " .. column)
end
for _, case in ipairs { { 1, 1, false }, { 40, 40, false }, { 0, 1, true }, { 1, 0, true }, { 41, 1, true }, { 1, 41, true } } do
  is(grid:IsIndexOverflow(case[1], case[2]), case[3])
end

same(grid:GridToWorld(grid:WorldToGrid(Vector3(3.25, 0, 7.5))), Vector3(3.25, 0, 7.5))
local thing = SceneObject("thing")
thing.Transform.Position = Vector3(3.3, 5, 7.4)
same(grid:CalculateOffsetY(thing.Transform), Vector3(3.3, 0, 7.4))
grid:AlignTransform(thing.Transform)
same(thing.Transform.Position, Vector3(3.5, 0, 7.5))

-- The lines show while something is edited, and stay just above its ground.
grid:ShowGrid()
is(grid.GetMapGrid.Render and not grid.GetMapGrid.Hide, true)
grid:UpdateGridObjPos(3)
is(math.abs(grid.Transform.Position.y - 3.1) < 0.001, true)
grid:HideGrid()
grid:UpdateGridObjPos(5)
is(math.abs(grid.Transform.Position.y - 3.1) < 0.001, true)
grid:ResetGridPosY(0.5)
is(grid.Transform.Position.y, 0.5)

-- Selecting.
is(grid:IsSelectBuild() or grid:IsDragBuild(), false)
grid:SetSelectBuildGo(thing, true, false)
is(grid:IsSelectBuild(), true)
is(grid.m_selectBuildGo, thing)
is(grid:CompareToDragBuild(thing.InstanceId), false)
grid.m_begingDragBuild = true
is(grid:CompareToDragBuild(thing.InstanceId), true)
grid:ResetSelectBuildGo()
is(grid:IsSelectBuild() or grid.m_begingDragBuild, false)
grid:SetSelectBuildGo(thing, Vector3(0, 1, 2), true, false, true)
grid:EndBuildEditor()
is(grid:IsSelectBuild() or grid.GetMapGrid.Render, false)
grid:ResetDragMoveDir()
is(grid.DragMove_XDir == E_IndexAddDirection.None and grid.DragMove_ZDir == E_IndexAddDirection.None, true)
grid:UpdateInfo()
grid:InitGridInfo(nil)
is(grid:GetGridIndex(2, 1), 21)
