/*
 * Builds the party that fights in the field and keeps its members' values current.
 * CreatePartyParameter empties the party list held by GameDataAccessor and refills it, either from
 * the chosen party's slots or from the members of the co-op session. Both kinds of source pass
 * through an overload of CreateMember, which collects equipment, style and character, lets
 * BringToBattle merge them, and wraps the result in a BattleParameter. Food effects are added
 * last, since they need finished members. UpdateParty works on the same list later, when values
 * have changed.
 */
#include "game/field/main/MainUtility.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MainPartyStyleParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/BattleSession.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane {
namespace {

using Peer = NetworkPlayerObject::NetworkCharacterParameter;
using MainUtility::CreateMember;

// Returns the skills that the player has learned for the style or, if there are none, the style's default
// skills. Leaves out team attacks in co-op.
std::vector<GameSkillParameter> SkillsOf(const StyleParameter& style, int skill_set_id) {
    const auto master = MasterDataAccessor::instance();
    const bool has_team = !MainUtility::IsMulti();
    std::vector<GameSkillParameter> skills;
    for (const SkillParameter& skill : style.active_skill) {
        const auto row = master->GetSkillMaster(skill.skill_id);
        // A skill without a master row is skipped, so an outdated id can't reach the battle.
        if (row && (has_team || SkillType(row->skill_type) != SkillType::TeamAttack))
            skills.emplace_back(skill.skill_id, skill.level);
    }
    // Tests the learned skills, not the filtered list. A co-op player who has learned nothing but
    // team attacks therefore gets an empty list instead of the defaults.
    if (!style.active_skill.empty()) return skills;
    // The defaults take only SA skills from the set, which leaves out team attacks without asking
    // for the mode. No level is passed here, so GameSkillParameter's own default applies.
    for (auto row : master->GetSkillSetMaster(skill_set_id))
        if (SkillType(row->skillType) == SkillType::SA) skills.emplace_back(row->skillId);
    return skills;
}

// Merges the three sources of a member: equipment, abilities and costumes from `member`, levels
// and skills from `style`, and the character's id and level from `character`. The style must have
// a master row, as `row` is used without a check.
GameStyleParameter BringToBattle(const MainPartyStyleParameter& member, const StyleParameter& style,
                                 const CharacterParameter& character) {
    const auto row = MasterDataAccessor::instance()->GetStyleMaster(member.style_id);
    GameStyleParameter parameter;
    parameter.style_id = member.style_id;
    parameter.style_level = style.level;
    parameter.awakening = style.awakening;
    parameter.character_id = character.character_id;
    parameter.character_level = character.level;
    parameter.another_character_id = row->another_character_id();
    *parameter.skills = SkillsOf(style, row->skill_set_id);
    *parameter.ability_skills = member.ability_ids;
    parameter.equipments = member.equip_parameter;
    *parameter.costume_datas = member.costume_datas;
    return parameter;
}

// The co-op counterpart of MainUtility::CreateMember: style and character come from the data that
// the peer sent, not from the local player's collection. The peer is also handed to
// BattleParameter.
std::shared_ptr<BattleParameter> CreateMember(const Peer& peer) {
    MainPartyStyleParameter member;
    if (peer.style_id < 1 || !member.CreateLocalUserParameter(peer)) return nullptr;
    return std::make_shared<BattleParameter>(BringToBattle(member, NetworkUtility::CreateStyleParam(peer),
                                                           NetworkUtility::CreateCharacterParameter(peer)),
                                             peer);
}

// The members of the co-op session; empty if the session has broken up.
std::vector<Peer> Peers() {
    const auto session = BattleSession::Current();
    return session ? session->Members() : std::vector<Peer>();
}

// Takes party slots as well as peers; the element type picks the overload of CreateMember. Slots
// that yield null are dropped, so the party has no gaps: if slot 1 of three is empty, the member
// of slot 2 gets party index 1.
void CreateMembers(const auto& members) {
    auto& party = GameDataAccessor::instance()->game->party;
    for (const auto& brought : members)
        if (auto member = CreateMember(brought)) party.push_back(std::move(member));
}

}

bool MainUtility::IsMulti() {
    const auto& game = GameDataAccessor::instance()->game;
    return game->multiplay || game->multiplay2;
}

bool MainUtility::IsOldMulti() { return GameDataAccessor::instance()->game->multiplay; }

std::shared_ptr<BattleParameter> MainUtility::CreateMember(const PartyStyleParameter& slot) {
    const auto data = GameDataAccessor::instance();
    MainPartyStyleParameter member;
    if (slot.style_id < 1 || !member.CreateLocalUserParameter(slot)) return nullptr;
    const StyleParameter* style = data->GetStyleParameter(slot.style_id);
    const CharacterParameter* character =
        data->GetCharacterParameter(MasterDataAccessor::instance()->GetStyleMaster(slot.style_id));
    if (!style || !character) return nullptr;
    return std::make_shared<BattleParameter>(BringToBattle(member, *style, *character));
}

void MainUtility::CreatePartyParameter(bool in_reset_team_attack) {
    const auto data = GameDataAccessor::instance();
    GameParameters& game = *data->game;
    game.party.clear();
    // Outside co-op, `at` throws if the player's party index names no stored party.
    if (IsMulti())
        CreateMembers(Peers());
    else
        CreateMembers(data->system->party.at(size_t(data->system->user.party_index)).party_style_parameters);
    game.valid = true;
    if (auto battle = BattleManager::instance(); battle && in_reset_team_attack)
        battle->ResetTeamAttackGauge();
    if (!DoesFoodWork()) return;
    // Copies the list but shares the members. Erasing from the copy leaves the party whole, while
    // buffs added through it reach the real members. In co-op only the local player's own members
    // are fed.
    auto fed = game.party;
    if (IsMulti())
        std::erase_if(fed, [&](const auto& member) { return member->user_id != data->system->user.user_id; });
    AddFieldBuff(fed, game.field_buff_item_data_list);
}

void MainUtility::UpdateParty() {
    const auto hud = PlayerUI::instance();
    for (const auto& member : GameDataAccessor::instance()->game->party) {
        const int max_before = member->GetMaxHpBuffContainValue();
        member->UpdateStatus();
        const int max = member->GetMaxHpBuffContainValue();
        // A member with 700 of 1000 HP whose maximum rises to 1200 gets 700 + 1200 - 1000 = 900.
        // Dead members are left out, as the gain would give them HP again. If the maximum falls,
        // the current HP isn't touched here.
        if (max > max_before && !member->IsDead())
            member->SetCurrentHp(member->current_hp() + max - max_before);
        if (!hud) continue;
        hud->SetPartyCharaButtonMaxHp(*member, max);
        if (hud->battle_parameter() == member.get()) hud->SetPlayerMaxHp(max);
    }
}

bool MainUtility::DoesFoodWork() {
    // A quest counts as story if it has a row among the main quests.
    const int quest = GameDataAccessor::instance()->game->quest_id;
    return !MasterDataAccessor::instance()->GetMainQuestMaster(quest);
}

void MainUtility::AddFieldBuff(const std::vector<std::shared_ptr<BattleParameter>>& in_party_param_list,
                               const std::vector<FieldBuffItem>& in_field_buff_item_data_list) {
    for (const auto& effect :
         skill::SkillUtility::CreateFieldBuffStatusEffect(in_field_buff_item_data_list)) {
        const auto is_same = [&](const auto& held) { return held->IsSkillGuidIdentical(effect->skill_guid); };
        // Each member gets its own copy of the effect. The test runs anew for each effect, so of
        // two effects with the same GUID in one list, only the first is added.
        for (const auto& member : in_party_param_list)
            if (std::ranges::none_of(member->status_effects, is_same))
                member->status_effects.push_back(effect->Copy());
    }
}

}
