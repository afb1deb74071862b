/*
 * Finds out where the player can use an item: a menu, possibly with a parameter that opens it at
 * the right place, or a gacha. An empty result means that the item has no use now. For some types
 * the answer depends on the running events or the player's styles, so callers should ask again
 * rather than keep it. The inventory relies on this both to choose what it lists and to enable its
 * use button.
 */
#include "game/menus/rewards/ItemUse.h"

#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/modes/marathon/EventMarathonMenuSceneInitParameter.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {
namespace {

using ShopType = ShopMenuScene::ShopType;

// An item id of 0 opens the shop without naming an item.
ItemUse ExchangeAt(ShopType shop, int itemId = 0) {
    return {MenuScene::Shop, std::make_shared<ShopMenuSceneInitParameter>(shop, itemId)};
}

// Experience items serve either characters or styles, and the master row tells which. Without a
// row, or with another target, there is no use.
std::optional<ItemUse> UseExperience(int itemId) {
    const auto row = MasterDataAccessor::instance()->GetExpItemMaster(itemId);
    if (row && row->target_type == ExpTargetType::Character) return ItemUse{MenuScene::CharacterUpgrade};
    if (row && row->target_type == ExpTargetType::Style) return ItemUse{MenuScene::Style};
    return {};
}

std::optional<ItemUse> UsePiece(int styleId) {
    // The id of a piece is the id of its style. Pieces of a style that the player doesn't have
    // can't be used for an upgrade.
    if (!SystemUtility::HasStyle(styleId)) return {};
    auto parameter = std::make_shared<StyleUpgradeMenuSceneInitParameter>();
    parameter->_styleId = styleId;
    return ItemUse{MenuScene::StyleUpgrade, std::move(parameter)};
}

// Returns the shop in which the player can spend an event's item, or nothing once that shop has closed.
std::optional<ItemUse> UseEventItem(int itemId) {
    const auto master = MasterDataAccessor::instance();
    // Goes through the schedules for the current time. Those without a battle event, or whose
    // event uses another item, are passed over.
    for (const auto schedule : master->GetEventQuestScheduleMasterDatas(GameNowMilliseconds()))
        if (const auto event = master->GetBattleEventMasterData(schedule->eventQuestId);
            event && event->itemId == itemId)
            return ExchangeAt(ShopType::Event, itemId);
    return {};
}

std::optional<ItemUse> UseMarathonTicket(int itemId) {
    const auto master = MasterDataAccessor::instance();
    // Both type and id must match, since items of different types may have the same id.
    const auto takes_ticket = [&](const auto& quest) {
        return quest->skipConsumeItemType == int(ItemType::EventMarathonSkipTicket) &&
               quest->skipConsumeItemId == itemId;
    };
    // The first running event with a quest that takes this ticket decides, and its schedule id
    // tells the marathon menu which event to open.
    for (const auto schedule :
         master->GetEventQuestScheduleMasterDatas(EventQuestType::BattleEvent, GameNowMilliseconds(), false))
        if (std::ranges::any_of(master->GetBattleEventQuestMasterDatas(schedule->eventQuestId), takes_ticket))
            return ItemUse{MenuScene::EventMarathon, std::make_shared<EventMarathonMenuSceneInitParameter>(
                                                         schedule->eventQuestScheduleId)};
    return {};
}

ItemUse UseGachaTicket(int itemId) {
    // The id is set to 0 from the start, so a ticket has a use even if no current gacha takes it.
    // It therefore stays in the inventory.
    ItemUse use{.gacha = 0};
    for (const auto gacha : MasterDataAccessor::instance()->GetGachaMasterDataByDate())
        if (gacha->need_item_id == itemId) {
            // If several gachas take the ticket, the first one in the list wins.
            use.gacha = gacha->gacha_id;
            break;
        }
    return use;
}

}

std::optional<ItemUse> FindItemUse(ItemType type, int itemId) {
    switch (type) {
    case ItemType::QuestSkipTicket:
        return ItemUse{MenuScene::DailyQuest};
    case ItemType::Experience:
        return UseExperience(itemId);
    case ItemType::Event:
        return UseEventItem(itemId);
    case ItemType::Stone:
        return ExchangeAt(ShopType::Dia);
    case ItemType::FriendPoint:
    case ItemType::TeamConflictPoint:
        // Both kinds of points are spent in the same shop, so the item id is passed to tell them
        // apart.
        return ExchangeAt(ShopType::Point, itemId);
    case ItemType::Amulet:
        return ExchangeAt(ShopType::Amulet);
    case ItemType::Medal:
        return ExchangeAt(ShopType::Medal);
    case ItemType::CharacterExchangeTicket:
        return ExchangeAt(ShopType::Coupon, itemId);
    case ItemType::Piece:
        return UsePiece(itemId);
    case ItemType::GachaTicket:
        return UseGachaTicket(itemId);
    case ItemType::SkillAbilityUpgrade:
        return ItemUse{MenuScene::Style};
    case ItemType::PotentialRelease:
        return ItemUse{MenuScene::CharacterUpgrade};
    case ItemType::EquipUpgrade:
        return ItemUse{MenuScene::EquipUpgrade};
    case ItemType::EventMarathonSkipTicket:
        return UseMarathonTicket(itemId);
    default:
        // Items of the remaining types have no use, which also keeps them out of the inventory
        // list.
        return {};
    }
}

}
