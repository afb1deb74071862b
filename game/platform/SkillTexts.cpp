/*
 * Builds texts for skills, abilities, battle challenges and unlock conditions from rows of the
 * master tables, and fills the event bonus badges. For a skill, the numbers of its effects are
 * scaled to the level and collected as named variables, which the localized description then
 * receives. The other texts are put together from a localized string and a few values. Where a
 * function checks for a missing master row, the lookup ends in an empty text or a simpler one, not
 * in an error.
 */
#include "game/platform/SkillTexts.h"

#include "engine/core/Numbers.h"
#include "game/core/LocalizeManager.h"
#include "game/data/EventSpecialEffectData.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/ui/EventBonusBadge.h"

namespace solvane {

// Clamps each channel to 0..1 so that it fits into a byte and gives exactly two digits. A channel
// of 0.5 becomes 127.5, is rounded to 128 and is written as "80".
std::string SystemUtility::HexDigits(Color color) {
    glm::u8vec4 bytes(glm::round(glm::clamp(color, 0.0f, 1.0f) * 255.0f));
    return fmt::format("{:02X}{:02X}{:02X}{:02X}", bytes.r, bytes.g, bytes.b, bytes.a);
}

namespace {

// Adds the numbers of one effect to `values`. The suffix keeps the effects of one skill apart,
// since they share the same map and the same base names.
void AddValues(TextVariables& values, const SkillEffectMasterData& effect, const std::string& suffix,
               int level) {
    auto atLevel = [level](int min, int max) {
        return int64_t(SystemUtility::CalcLevelRatio(level, GameDefine::SKILL_MAX_LEVEL, min, max));
    };
    auto add = [&](const char* name, TextArgument value) { values[name + suffix] = std::move(value); };
    int64_t value = atLevel(effect.minEffectValue, effect.maxEffectValue);
    // Effect values are stored in hundredths, and integer division drops the rest. A value of
    // 25050 gives 250 here, 350 for `effectValueInDamege` and 2 for `effectValueInSP`.
    add("effectValue", value / 100);
    add("effectValueInDamege", value / 100 + 100);
    add("effectValueInSP", value / 10000);
    // The master table gives `occurTime` in tenths of a second.
    add("occurTime", atLevel(effect.minOccurTime, effect.maxOccurTime) / 10);
    // Divides as a float, unlike the effect values above, so that a probability of 1250 keeps its
    // fraction and is 12.5.
    add("probability", ToText(float(effect.probability) / 100));
    // Conditions from 100 up are shown in hundredths, smaller ones as they are stored: 250 is
    // shown as 2.5, but 30 as 30.
    float condition = float(effect.condition_value) / 100;
    add("condition", condition >= 1 ? ToText(condition) : std::to_string(effect.condition_value));
    add("count", int64_t(effect.numTypeValue));
}

}

std::string SystemUtility::GetSkillText(const MasterRow<SkillMasterBase>& inSkillMaster,
                                        MasterRows<SkillEffectMasterData> inSkillEffectGroup, int inLevel,
                                        int inSkillType) {
    if (!inSkillMaster) return "";
    auto master = MasterDataAccessor::instance();
    MasterRows<SkillEffectMasterData>& effects = inSkillEffectGroup;
    // Effects passed by the caller take precedence. The tables are read only if there are none,
    // and type 2 has its own table of effects.
    if (effects.empty())
        effects = inSkillType == 2 ? master->GetAbilityEffectGroupMaster(inSkillMaster->skillId)
                                   : master->GetSkillEffectMasterData(inSkillMaster->skillId);
    TextVariables values;
    // The first effect has no suffix and the numbering goes on from 2, so descriptions can use
    // `effectValue`, `effectValue2`, `effectValue3` and so on. The order of the rows therefore
    // decides which name an effect gets.
    for (size_t i = 0; i < effects.size(); ++i)
        AddValues(values, *effects[i], i ? std::to_string(i + 1) : "", inLevel);
    TextArguments arguments(std::move(values));
    return inSkillType == 1 ? GetSkillDesc(inSkillMaster, std::move(arguments))
                            : GetAbilityDesc(inSkillMaster, std::move(arguments));
}

std::string SystemUtility::GetExtraAbilityText(const ExtraAbilityMasterData& inExtraAbilityMasterData,
                                               int inLevel, StyleType inExtraAbilityConStyleType,
                                               std::optional<Color> inValueColor,
                                               std::optional<Color> inIconColor) {
    const ExtraAbilityMasterData& row = inExtraAbilityMasterData;
    int value = CalcRatio(inLevel, GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL, row.minValue, row.maxValue);
    auto effect = MasterDataAccessor::instance()->GetStatusEffectMaster(row.effectType);
    // Effects that aren't fixed are stored in hundredths of a percent: 1250 is shown as "12%". A
    // fixed effect, or one without a status effect row, shows the plain number.
    std::string shown =
        effect && effect->fixed_effect == 0 ? fmt::format("{}%", value / 100) : std::to_string(value);
    // Wraps the finished text, so the percent sign gets the colour too.
    if (inValueColor) shown = fmt::format("<color=#{}>{}</color>", HexDigits(*inValueColor), shown);
    return GetStyleTypeNameWithIcon(inExtraAbilityConStyleType,
                                    inIconColor ? " color=#" + HexDigits(*inIconColor) : "") +
           LocalizeManager::instance()->GetLocalizedString(
               "Status_Effect", fmt::format("StatusEffectDesc_{}", row.effectType), {shown});
}

std::string SystemUtility::GetBattleChallengeText(const MasterRow<BattleChallengeGroupMasterData>& inData) {
    if (!inData) return "";
    // Stays empty if the character isn't found or if the condition needs no value. The localized
    // string is still looked up then.
    std::string argument;
    switch (BattleChallengeConditionType(inData->conditionType)) {
    case BattleChallengeConditionType::FinishCharacter:
    case BattleChallengeConditionType::UseCharacter:
        if (auto character = MasterDataAccessor::instance()->GetCharacterMaster(inData->conditionValue))
            argument = GetCharacterName(character->name);
        break;
    case BattleChallengeConditionType::DeathNum:
    case BattleChallengeConditionType::TotalHP:
        argument = std::to_string(inData->conditionValue);
        break;
    default:
        break;
    }
    // The key has at least two digits: condition type 3 uses BATTLE_CHALLENGE_CONDITION_03.
    return LocalizeManager::instance()->GetLocalizedString(
        "BattleChallenge", fmt::format("BATTLE_CHALLENGE_CONDITION_{:02}", inData->conditionType),
        {argument});
}

void SystemUtility::SetupEventBonusBadgesData(
    const std::vector<Ref<EventBonusBadge>>& inEventBonusBadges,
    const std::vector<EventSpecialEffectData>& inEventSpecialEffectDatas, int inAwaking, bool inUpText) {
    // Goes by the number of badges, so bonuses beyond the last badge aren't shown. Each bonus that
    // is shown must have its master row set, because that row calculates the value from
    // `inAwaking`.
    for (size_t i = 0; i < inEventBonusBadges.size(); ++i) {
        if (i >= inEventSpecialEffectDatas.size()) {
            inEventBonusBadges[i]->SetData(0, false);
            continue;
        }
        const EventSpecialEffectData& bonus = inEventSpecialEffectDatas[i];
        inEventBonusBadges[i]->SetData(bonus.eventSpecialEffectMasterData->GetValue(inAwaking), inUpText,
                                       bonus.iconPath);
    }
}

// A feature is unlocked by a quest, so this finds the quest of the feature and leaves the wording
// to GetReleaseConditionText.
std::string SystemUtility::GetFunctionReleaseConditionText(FunctionReleaseType type) {
    auto condition = MasterDataAccessor::instance()->GetFunctionReleaseConditionMaster(type);
    return condition ? GetReleaseConditionText(condition->quest_id) : "";
}

std::string SystemUtility::GetReleaseConditionText(int questId) {
    auto quest = MasterDataAccessor::instance()->GetMainQuestMaster(questId);
    if (!quest) return "";
    // The first line names the chapter and the quest's localized number, the second says that
    // clearing it unlocks the feature.
    return fmt::format(
        "メイン 第{}章　{}\nクリアで解放", quest->mainStoryGroupId,
        LocalizeManager::instance()->GetLocalizedString("MainStoryQuestNumber", quest->nameId));
}

}
