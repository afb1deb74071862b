#pragma once

#include "engine/core/Color.h"
#include "game/data/MasterTable.h"

namespace solvane {

class EventBonusBadge;
struct BattleChallengeGroupMasterData;
struct EventSpecialEffectData;
struct ExtraAbilityMasterData;
struct SkillEffectMasterData;
struct SkillMasterBase;
enum class FunctionReleaseType : uint8_t;
enum class StyleType;

// Texts that describe skills, abilities, a battle's challenges, and how to unlock features of the game.
namespace SystemUtility {

// Returns "RRGGBBAA", for tags that colour a part of a text.
std::string HexDigits(Color color);
// Describes a skill (type 1) or an ability (type 2) at the given level. Levels begin at 1. If
// `inSkillEffectGroup` is empty, the skill's own effects are used.
std::string GetSkillText(const MasterRow<SkillMasterBase>& inSkillMaster,
                         MasterRows<SkillEffectMasterData> inSkillEffectGroup, int inLevel, int inSkillType);
std::string GetExtraAbilityText(const ExtraAbilityMasterData& inExtraAbilityMasterData, int inLevel,
                                StyleType inExtraAbilityConStyleType, std::optional<Color> inValueColor = {},
                                std::optional<Color> inIconColor = {});
std::string GetBattleChallengeText(const MasterRow<BattleChallengeGroupMasterData>& inData);
// Shows one bonus on each badge, and hides the badges that are left over.
void SetupEventBonusBadgesData(const std::vector<Ref<EventBonusBadge>>& inEventBonusBadges,
                               const std::vector<EventSpecialEffectData>& inEventSpecialEffectDatas,
                               int inAwaking, bool inUpText);

// Describes how to unlock a feature of the game; empty if the feature has no condition.
std::string GetFunctionReleaseConditionText(FunctionReleaseType inFunctionReleaseType);
std::string GetReleaseConditionText(int in_quest_id);

}

}
