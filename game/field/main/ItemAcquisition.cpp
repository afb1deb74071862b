/*
 * Turns rewards from several sources into lines of the field's log. The overloads of
 * ItemAcquisition differ in the type of their item list and in whether experience comes with it,
 * and pass both on to shared helpers. Items are told first, then experience. Each line goes
 * through TellGain, which looks up the localized text.
 */
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldLog.h"
#include "game/platform/DisplayNames.h"

// Lists received items and experience in the field's log.
namespace solvane {
namespace {

void TellGain(const std::string& key, TextArguments arguments) {
    // Without a HUD or its log the line is dropped, not kept for later.
    if (const auto hud = PlayerUI::instance(); hud && hud->field_log)
        hud->field_log->AddLog(
            LocalizeManager::instance()->GetLocalizedString("FieldSystem", key, std::move(arguments)));
}

// Lists the items, except for the type `also_hidden` and for tutorial flags, which mean nothing to players.
template <class Item> void TellItems(const std::vector<Item>& items, ItemType also_hidden) {
    for (const Item& item : items) {
        const auto type = ItemType(item.itemType);
        if (type != ItemType::TutorialFlag && type != also_hidden)
            TellGain("LOG_ITEM_GET", {SystemUtility::GetItemName(item.itemId, type), item.itemNum});
    }
    // One line covers all costumes, after the items. Two costumes in the list give two
    // LOG_ITEM_GET lines, but a single LOG_COSTUME_GET.
    const auto is_costume = [](const Item& item) { return ItemType(item.itemType) == ItemType::Costume; };
    if (std::ranges::any_of(items, is_costume)) TellGain("LOG_COSTUME_GET", {});
}

void TellExperience(int of_player, const std::vector<ClientAPI::CharacterExp>& of_characters) {
    if (of_player > 0) TellGain("LOG_PLAYER_EXP_GET", {of_player});
    // Each character with a gain gets a line, which contains only the amount. Gains of 10, 0 and 5
    // give two lines.
    for (const ClientAPI::CharacterExp& character : of_characters)
        if (character.addExp > 0) TellGain("LOG_CHARACTER_EXP_GET", {character.addExp});
}

}

void MainUtility::ItemAcquisition(const ClientAPI::IoItemResult& in_reward) {
    // TutorialFlag is hidden anyway, so passing it here means that no further type is left out.
    TellItems(in_reward.addItemList, ItemType::TutorialFlag);
}

void MainUtility::ItemAcquisition(const ClientAPI::IoItemResult& in_reward, int in_player_exp,
                                  const std::vector<ClientAPI::CharacterExp>& in_character_exp_list) {
    // Leave out player experience here, as it gets a line of its own.
    TellItems(in_reward.addItemList, ItemType::PlayerExperience);
    TellExperience(in_player_exp, in_character_exp_list);
}

void MainUtility::ItemAcquisition(const std::vector<ItemData>& in_item_data) {
    TellItems(in_item_data, ItemType::TutorialFlag);
}

void MainUtility::ItemAcquisition(const std::vector<ClientAPI::InsItemData>& in_item_data) {
    TellItems(in_item_data, ItemType::TutorialFlag);
}

void MainUtility::ItemAcquisition(const std::vector<ItemData>& in_item_data, int in_player_exp,
                                  const std::vector<ClientAPI::CharacterExp>& in_character_exp_list) {
    TellItems(in_item_data, ItemType::TutorialFlag);
    TellExperience(in_player_exp, in_character_exp_list);
}

void MainUtility::ItemAcquisition(int in_generated_id) {
    // An unknown id logs nothing. MainConstructState removes used-up objects from this list when
    // it sets up a field, so their ids find nothing after that.
    for (const auto& object : GameDataAccessor::instance()->temp->field_move_parameter.fieldObjects)
        if (object.generateId == in_generated_id) TellItems(object.itemDatas, ItemType::TutorialFlag);
}

}
