/*
 * Turns ids and types into the addresses under which icons are loaded; only GetStyleTypeIcon loads
 * a picture itself. Most addresses are built from a number, while those of equipment and status
 * effects are read from data. An empty address means that there is no icon, so callers must test
 * for it before loading.
 */
#include "game/platform/IconAddresses.h"

#include "engine/assets/Assets.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusEffectData.h"

namespace solvane {

std::string SystemUtility::GetItemIconAddressName(int itemId, ItemType type) {
    switch (type) {
    case ItemType::None:
        return "";
    case ItemType::Event:
        return fmt::format("ItemIcom_Event_{}", itemId);
    case ItemType::Piece:
        return fmt::format("PieceIcon_{}", itemId);
    case ItemType::Title:
        log::Error("titles are shown with the title icon");
        return "";
    case ItemType::Style:
        return fmt::format("StyleIcon_{}", itemId);
    // Equipment names its icon in its master row, so the address can't be built from the id. An id
    // without a row gives an empty address.
    case ItemType::Equip: {
        auto equip = MasterDataAccessor::instance()->GetEquipMaster(itemId);
        return equip ? equip->iconId : "";
    }
    case ItemType::Costume:
        return fmt::format("CostumeIcon_{}", itemId);
    // Other types use a full asset path instead of a short name: id 12 gives a path that ends in
    // "ItemIcon_12.tga".
    default:
        return fmt::format("Assets/2D/Texture/Icon/Item/Item/ItemIcon_{}.tga", itemId);
    }
}

std::string SystemUtility::GetStyleTypeIconAddressName(StyleType type) {
    // Rejects numbers outside the range from Attack to Support. The number is then padded to two
    // digits, so 3 would become "03".
    if (type < StyleType::Attack || type > StyleType::Support) return "";
    return fmt::format("Icon/Status/MainIcon_Status_Element_{:02}", int(type));
}

Task<std::shared_ptr<const Picture>> SystemUtility::GetStyleTypeIcon(StyleType type) {
    std::string address = GetStyleTypeIconAddressName(type);
    if (address.empty()) co_return nullptr;
    co_return co_await LoadAsset<Picture>(std::move(address)).WhenLoaded();
}

// Special has an address of its own. Types from SA up to, but not including, Special use their
// number, so the order of the enum's values matters here.
std::string SystemUtility::GetSkillIconAddressName(SkillType type) {
    return type == SkillType::Special                           ? "SkillIcon_SP"
           : type >= SkillType::SA && type < SkillType::Special ? fmt::format("SkillIcon_{}", int(type))
                                                                : "";
}

std::string SystemUtility::GetEventSpecialEffectIconName(StatusEffectType type) {
    return type == StatusEffectType::EventDamageGain ? "Union_BonusAttackIcon" : "";
}

// Finds the item that serves as the quest's event points. For a Multi quest, `questId` is the id
// of a quest group, which names the item directly. For an Event quest the way goes from the quest
// to its event and then to the item. A missing row on the way leaves the item id at 0, which gives
// an empty address; item 7 gives "Icon_EventPt_7".
std::string SystemUtility::GetEventPointBounusIconPath(int questId, QuestTypes questType) {
    auto master = MasterDataAccessor::instance();
    int itemId = 0;
    if (questType == QuestTypes::Multi) {
        if (auto group = master->GetMultiCoopQuestGroupMasterData(questId)) itemId = group->itemId;
    } else if (questType == QuestTypes::Event) {
        auto quest = master->GetBattleEventQuestMasterData(questId);
        auto event = quest ? master->GetBattleEventMasterData(quest->battleEventId) : nullptr;
        if (event) itemId = event->itemId;
    }
    return itemId ? fmt::format("Icon_EventPt_{}", itemId) : "";
}

std::string SystemUtility::GetEventBounusIconPath(const StatusEffectData* data, StatusEffectType type,
                                                  int questId, QuestTypes questType) {
    if (!data) return "";
    // The effect must be part of `data` even for EventPointGain, whose icon then comes from the
    // quest and not from the entry found here.
    auto look = std::ranges::find(data->data, type, &StatusEffectDirectData::type);
    if (look == data->data.end()) return "";
    return type == StatusEffectType::EventPointGain ? GetEventPointBounusIconPath(questId, questType)
                                                    : look->field_icon_addressable_name;
}

}
