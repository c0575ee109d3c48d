-- What units can do in a fight. Times are milliseconds, distances cells. Whom it hits: 8 the enemy opposite, 12 all behind
-- him too, 14 all enemies.
-- iSkillHurtType 1 is a blow, 2 magic, 3 help. A skill with iBreak 1 can be interrupted by a hit.
local function skill(family, start, cooldown, target, distance, clip, canBreak)
  return {
    iSkillType = 1, iNodeId = family, iStartTime = start, iCooldown = cooldown, iCastTime = 0, iSkillTarget = target,
    iSkillHurtType = 1, fSkillHurtCoefficient1 = 1, fSkillHurtCoefficient2 = 0, iBreak = canBreak, fDistance = distance, sSkillAnimator = clip,
  }
end

return {
  [11] = skill(1, 0, 2000, 8, 1, 'attack_01', 1),
  [12] = skill(2, 3000, 6000, 14, 4, 'skill_01', 0),
  [14] = skill(3, 600, 3100, 8, 1, 'attack_02', 1),
  [15] = skill(4, 4000, 7300, 12, 1, 'skill_02', 0),
  [13] = skill(1, 0, 6000, 8, 1, 'attack_01', 1),     -- one so strong strikes seldom
}
