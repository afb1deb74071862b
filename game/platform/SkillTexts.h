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

// Descriptions whose numbers depend on a level, and conditions in words.
namespace SystemUtility {

// "RRGGBBAA", for the marks that colour texts.
std::string HexDigits(Color color);
// What a skill (type 1) or an ability (type 2) does at a level from 1; without effects, those of its own.
std::string GetSkillText(const MasterRow<SkillMasterBase>& inSkillMaster,
                         MasterRows<SkillEffectMasterData> inSkillEffectGroup, int inLevel, int inSkillType);
std::string GetExtraAbilityText(const ExtraAbilityMasterData& inExtraAbilityMasterData, int inLevel,
                                StyleType inExtraAbilityConStyleType, std::optional<Color> inValueColor = {},
                                std::optional<Color> inIconColor = {});
std::string GetBattleChallengeText(const MasterRow<BattleChallengeGroupMasterData>& inData);
// Badges without a bonus hide.
void SetupEventBonusBadgesData(const std::vector<Ref<EventBonusBadge>>& inEventBonusBadges,
                               const std::vector<EventSpecialEffectData>& inEventSpecialEffectDatas,
                               int inAwaking, bool inUpText);

// How to unlock a function; empty when nothing does.
std::string GetFunctionReleaseConditionText(FunctionReleaseType inFunctionReleaseType);
std::string GetReleaseConditionText(int in_quest_id);

}

}
