#include "game/field/main/MainUtility.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MainPartyStyleParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldLog.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/Names.h"

namespace solvane {
namespace {

// Those that the player has learned, or else what everybody can do in that style.
std::vector<GameSkillParameter> SkillsOf(const StyleParameter& style, int skill_set_id) {
    const auto master = MasterDataAccessor::instance();
    std::vector<GameSkillParameter> skills;
    for (const SkillParameter& skill : style.active_skill)
        if (master->GetSkillMaster(skill.skill_id)) skills.emplace_back(skill.skill_id, skill.level);
    if (!style.active_skill.empty()) return skills;
    for (auto row : master->GetSkillSetMaster(skill_set_id))
        if (SkillType(row->skillType) == SkillType::SA) skills.emplace_back(row->skillId);
    return skills;
}

// None for a style or character that the player doesn't have.
std::shared_ptr<BattleParameter> CreateMember(const PartyStyleParameter& slot) {
    const auto data = GameDataAccessor::instance();
    MainPartyStyleParameter member;
    if (slot.style_id < 1 || !member.CreateLocalUserParameter(slot)) return nullptr;
    const auto row = MasterDataAccessor::instance()->GetStyleMaster(slot.style_id);
    const StyleParameter* style = data->GetStyleParameter(slot.style_id);
    const CharacterParameter* character = data->GetCharacterParameter(row);
    if (!style || !character) return nullptr;
    GameStyleParameter parameter;
    parameter.style_id = slot.style_id;
    parameter.style_level = style->level;
    parameter.awakening = style->awakening;
    parameter.character_id = character->character_id;
    parameter.character_level = character->level;
    parameter.another_character_id = row->another_character_id();
    *parameter.skills = SkillsOf(*style, row->skill_set_id);
    *parameter.ability_skills = member.ability_ids;
    parameter.equipments = member.equip_parameter;
    *parameter.costume_datas = member.costume_datas;
    return std::make_shared<BattleParameter>(std::move(parameter));
}

}

static void TellGain(const std::string& key, TextArguments arguments) {
    if (const auto hud = PlayerUI::instance(); hud && hud->field_log)
        hud->field_log->AddLog(
            LocalizeManager::instance()->GetLocalizedString("FieldSystem", key, std::move(arguments)));
}

bool MainUtility::IsMulti() {
    const auto& game = GameDataAccessor::instance()->game;
    return game->multiplay || game->multiplay2;
}

bool MainUtility::IsOldMulti() { return GameDataAccessor::instance()->game->multiplay; }

void MainUtility::CreatePartyParameter(bool in_reset_team_attack) {
    const auto data = GameDataAccessor::instance();
    data->game->party.clear();
    for (const auto& slot :
         data->system->party.at(size_t(data->system->user.party_index)).party_style_parameters)
        if (auto member = CreateMember(slot)) data->game->party.push_back(std::move(member));
    data->game->valid = true;
    if (auto battle = BattleManager::instance(); battle && in_reset_team_attack)
        battle->ResetTeamAttackGauge();
}

void MainUtility::ItemAcquisition(const std::vector<ClientAPI::InsItemData>& in_item_data, bool in_add_item) {
    if (in_add_item) SystemUtility::AddItems(in_item_data);
    for (const ClientAPI::InsItemData& item : in_item_data)
        if (ItemType(item.itemType) != ItemType::TutorialFlag)
            TellGain("LOG_ITEM_GET",
                     {SystemUtility::GetItemName(item.itemId, ItemType(item.itemType)), item.itemNum});
}

void MainUtility::ItemAcquisition(const ClientAPI::IoItemResult& in_reward, int in_player_exp,
                                  const std::vector<ClientAPI::CharacterExp>& in_character_exp_list) {
    SystemUtility::AddItems(in_reward);
    for (const ClientAPI::InsItemData& item : in_reward.addItemList) {
        const auto type = ItemType(item.itemType);
        if (type != ItemType::TutorialFlag && type != ItemType::PlayerExperience)
            TellGain("LOG_ITEM_GET", {SystemUtility::GetItemName(item.itemId, type), item.itemNum});
    }
    if (in_player_exp > 0) TellGain("LOG_PLAYER_EXP_GET", {in_player_exp});
    for (const ClientAPI::CharacterExp& character : in_character_exp_list)
        if (character.addExp > 0) TellGain("LOG_CHARACTER_EXP_GET", {character.addExp});
}

}
