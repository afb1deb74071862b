/*
 * Applies the server's answers to growth requests to the local game data. `Success` finds the
 * character or style with the ids in the request, because the replies don't name it, so the
 * request must stay unchanged until then. Experience, levels and item amounts arrive as resulting
 * values, so they are stored rather than added. If the record isn't found, its update is skipped,
 * but the item amounts are still updated.
 */
#include "game/net/api/GrowthAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/ItemHoldings.h"

namespace solvane::ClientAPI {
namespace {

void SetItemsLeft(const std::vector<ItemData>& items) {
    for (const ItemData& item : items)
        SystemUtility::SetItem(item);
}

// A skill that isn't in the list is ignored, not added. Learning a skill is a separate step that
// appends an entry.
void SetSkillLevel(std::vector<SkillParameter>& skills, int skillId, int level) {
    auto skill = std::ranges::find(skills, skillId, &SkillParameter::skill_id);
    if (skill != skills.end()) skill->level = level;
}

// Returns null for a style without a master row, so callers must check the result.
CharacterParameter* CharacterOfStyle(int styleId) {
    auto style = MasterDataAccessor::instance()->GetStyleMaster(styleId);
    return style ? GameDataAccessor::instance()->GetCharacterParameter(style) : nullptr;
}

}

void CharacterUpgradeAPI::SetRequestParam(int inCharaId, const ItemData& inCharaExp) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.charaId = inCharaId;
    request.addCharaExp = inCharaExp;
}

void CharacterUpgradeAPI::Success(const ResponceCharacterUpgrade& reply) {
    if (auto* character = GameDataAccessor::instance()->GetCharacterParameter(requestParam().charaId)) {
        // Limits the 64-bit total to the int range: 3000000000 is stored as 2147483647. The level
        // below is looked up with the full number.
        character->exp = int(std::min<int64_t>(reply.charaExp, std::numeric_limits<int>::max()));
        character->level = MasterDataAccessor::instance()->GetCharacterCurrentLevel(reply.charaExp);
    }
    SystemUtility::SetItem(reply.possessionCharaExp);
}

void CharacterPotentialAPI::Success(const ResponceCharacterPotential& reply) {
    if (auto* character = GameDataAccessor::instance()->GetCharacterParameter(requestParam().charaId)) {
        character->level = 1;
        // Levels are derived from experience, so keeping the old total here would contradict level
        // 1.
        character->exp = 0;
        character->migrate_num = uint8_t(reply.potentialReleaseNum);
    }
    SetItemsLeft(reply.consumeItemList);
}

void StyleUpgradeAPI::SetRequestParam(int inStyleId, const ItemData& inStyleExp) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.styleId = inStyleId;
    request.addStyleExp = inStyleExp;
}

void StyleUpgradeAPI::Success(const ResponceStyleUpgrade& reply) {
    if (auto* style = GameDataAccessor::instance()->GetStyleParameter(requestParam().styleId)) {
        auto master = MasterDataAccessor::instance();
        auto row = master->GetStyleMaster(style->style_id);
        style->exp = reply.styleExp;
        // The level depends on the rarity as well as the experience. Without a master row, rarity
        // 1 is used.
        style->level = master->GetStyleGetLevel(reply.styleExp, row ? row->rarity : 1);
        // Takes no arguments, so the new level must already be in the game data at this point.
        GameDataAccessor::instance()->CalcStyleLevelBonusParameters();
        for (int id : reply.learnActiveSkillList)
            style->active_skill.push_back({.skill_id = id, .level = 1});
    }
    SetItemsLeft(reply.consumeItemList);
}

void StylePotentialAPI::SetRequestParam(int inStyleId, int inPotentialReleaseNum) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.styleId = inStyleId;
    request.awakeningReleaseNum = inPotentialReleaseNum;
}

void StylePotentialAPI::Success(const ResponceStylePotential& reply) {
    if (auto* style = GameDataAccessor::instance()->GetStyleParameter(requestParam().styleId)) {
        style->awakening = uint8_t(requestParam().awakeningReleaseNum);
        for (const SkillData& skill : reply.skillList)
            SetSkillLevel(style->active_skill, skill.skillId, skill.level);
    }
    SetItemsLeft(reply.consumeItemList);
}

void PassiveSkillLearningAPI::SetRequestParam(int inStyleId, int inPassiveSkillId) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.styleId = inStyleId;
    request.passiveSkillId = inPassiveSkillId;
}

void PassiveSkillLearningAPI::Success(const ResponcePassiveSkillLearning& reply) {
    // Abilities are stored with the character, not with the style, hence the detour through the
    // master data.
    if (auto* character = CharacterOfStyle(requestParam().styleId))
        character->abilities.push_back({.skill_id = reply.passiveSkillId, .level = 1});
    SetItemsLeft(reply.consumeItemList);
}

void SkillUpgradeAPI::SetRequestParam(int inStyleId, int inSkillId, int inSkillType, int inSkillLevel) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.styleId = inStyleId;
    request.skillId = inSkillId;
    request.skillType = inSkillType;
    request.skillLevel = inSkillLevel;
}

void SkillUpgradeAPI::Success(const ResponceSkillUpgrade& reply) {
    const RequestSkillUpgrade& asked = requestParam();
    // At most one of the two pointers is set: type 1 leads to the style's active skills, type 2 to
    // the character's abilities. Any other type changes no skill.
    auto* character = reply.skillType == 2 ? CharacterOfStyle(asked.styleId) : nullptr;
    auto* style =
        reply.skillType == 1 ? GameDataAccessor::instance()->GetStyleParameter(asked.styleId) : nullptr;
    if (character) SetSkillLevel(character->abilities, asked.skillId, reply.skillLevel);
    if (style) SetSkillLevel(style->active_skill, asked.skillId, reply.skillLevel);
    SetItemsLeft(reply.consumeItemList);
}

}
