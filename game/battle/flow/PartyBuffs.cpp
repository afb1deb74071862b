/*
 * Finds the buffs that the current quest grants and gives them to the party as status effects. The
 * Get functions only collect master rows; AddSpecialBuffs then matches every row with the members,
 * event rows by style or equipment and bonus rows by character. GetStartMessages works on the same
 * bonus rows and the same character match, so that messages follow the buffs. Nothing is stored
 * here between calls: quest and party are read from the managers each time, so both must be set up
 * beforehand.
 */
#include "game/battle/flow/PartyBuffs.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane::PartyBuffs {

using Members = std::vector<Ref<BattleController>>;

static Members Party() { return BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player); }

// Only the list entry with the id of the quest being played counts; the types of other quests in
// the list don't matter.
static bool IsEventQuest() {
    const auto data = GameDataAccessor::instance();
    return std::ranges::any_of(data->system->current_quest, [&](const auto& quest) {
        const auto type = QuestTypes(quest.questType);
        return quest.questId == data->game->quest_id &&
               (type == QuestTypes::Event || type == QuestTypes::Multi);
    });
}

// The buff's value for this member; none if the member doesn't get the buff.
static std::optional<int> ValueFor(const BattleParameter& member, const EventSpecialEffectMasterData& row) {
    enum { Style = 101, Equipment = 102 };
    // The value of a style buff depends on the member's awakening, that of an equipment buff on
    // the level of the piece.
    if (row.type == Style && member.style_id == row.targetId) return row.GetValue(member.awakening);
    if (row.type != Equipment) return {};
    // Only the first matching piece counts. A member who wears two pieces with this id gets the
    // buff once, at the level of the first.
    auto piece = std::ranges::find(member.equipments, row.targetId, &GameEquipParameter::equip_id);
    if (piece == member.equipments.end()) return {};
    return row.GetValue(piece->extra_ability_level);
}

static std::shared_ptr<StatusEffect> BattleLongEffect(const EventSpecialEffectMasterData& row, int value) {
    StatusEffect::Values values;
    values.type = StatusEffectType(row.statusEffectId);
    // The cast keeps the fraction that a division of whole numbers would drop.
    values.param = float(value) / StatusEffect::PERCENTAGE;
    values.level = 1;
    values.occur_type = skill::SkillEffectOccurType::Battle;
    auto effect = std::make_shared<StatusEffect>(values);
    // The type is part of the key because ids may repeat between types: type 101 with id 7 gives
    // "101_7".
    effect->skill_guid = fmt::format("{}_{}", row.type, row.eventSpecialEffectId);
    return effect;
}

MasterRows<EventSpecialEffectMasterData> GetEventSpecialEffects() {
    if (!IsEventQuest()) return {};
    return MasterDataAccessor::instance()->GetEventSpecialEffectMasterDatas(
        GameDataAccessor::instance()->game->quest_id);
}

void AddSpecialBuffs(const MasterRows<EventSpecialEffectMasterData>& in_event_effects) {
    const Members party = Party();
    for (const auto& row : in_event_effects) {
        // Each member gets a newly created effect, so members never share one StatusEffect object.
        for (const auto& member : party)
            if (auto value = ValueFor(*member->GetBattleParameter(), *row))
                member->AddStatusEffect(100, BattleLongEffect(*row, *value), true);
    }
}

// Returns the party members that are styles of this character (a style is an outfit with its own skills). The
// last member comes first: buffs are given in this order.
static Members MembersOf(int character_id) {
    Members found = Party();
    std::erase_if(found, [&](const auto& member) {
        return member->GetBattleParameter()->character_id != character_id;
    });
    std::ranges::reverse(found);
    return found;
}

MasterRows<BonusBuffMasterData> GetBonusBuffs(int in_generate_id) {
    const auto data = GameDataAccessor::instance();
    for (const auto& quest : data->system->current_quest) {
        if (quest.questId != data->game->quest_id) continue;
        auto rows =
            MasterDataAccessor::instance()->GetBonusBuffMasterData(quest.questId, quest.step, in_generate_id);
        // The list may hold the quest more than once, with different steps. The first entry that
        // has rows for this enemy group wins; rows of several steps aren't merged.
        if (!rows.empty()) return rows;
    }
    return {};
}

void AddSpecialBuffs(const MasterRows<BonusBuffMasterData>& in_bonus_buffs) {
    // If no effect can be created for a member, that member is skipped and the others still get
    // theirs.
    for (const auto& row : in_bonus_buffs)
        for (const auto& member : MembersOf(row->characterId))
            if (auto effect =
                    skill::SkillUtility::CreateStatusEffect(member.Get(), row, 1, StatusEffect::None))
                skill::SkillUtility::AddStatusEffect(member, {effect}, nullptr, -1);
}

OpeningMessageEvent::Messages GetStartMessages(const MasterRows<BonusBuffMasterData>& in_bonus_buffs) {
    OpeningMessageEvent::Messages messages;
    for (const auto& row : in_bonus_buffs) {
        // Announce nothing for a row without a text key or for a character who isn't in the party.
        if (row->key.empty() || MembersOf(row->characterId).empty()) continue;
        auto known =
            std::ranges::find(messages, row->characterId, &OpeningMessageEvent::Messages::value_type::first);
        // Messages are grouped by character, in the order in which the characters first appear.
        // Rows for the characters 3, 5, 3 give two entries: 3 with two texts, then 5 with one. Use
        // the iterator that `insert` returns, as the old one may no longer be valid.
        if (known == messages.end()) known = messages.insert(known, {row->characterId, {}});
        known->second.push_back(LocalizeManager::instance()->GetLocalizedString("BonusBuff", row->key));
    }
    return messages;
}

void SetBattleSafety(const std::vector<BattleSafetyData>& in_safety_data_list) {
    for (const BattleSafetyData& safety : in_safety_data_list) {
        // An entry without conditions is skipped too; it doesn't count as one that holds.
        if (!safety.conditions || !safety.conditions->Holds()) continue;
        // This reaches only fighters that exist at the time of the call. If several entries apply
        // to one fighter, the last one sets the value.
        for (const auto& fighter :
             ObjectManager::instance()->GetObjectControllerGroup<BattleController>(safety.pawn_type))
            fighter->battle_component->safety_hp = safety.safety_hp;
    }
}

}
