#include "engine/assets/Assets.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/SystemUtility.h"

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
    case ItemType::Equip: {
        auto equip = MasterDataAccessor::instance()->GetEquipMaster(itemId);
        return equip ? equip->iconId : "";
    }
    case ItemType::Costume:
        return fmt::format("CostumeIcon_{}", itemId);
    default:
        return fmt::format("Assets/2D/Texture/Icon/Item/Item/ItemIcon_{}.tga", itemId);
    }
}

std::string SystemUtility::GetFunctionReleaseConditionText(FunctionReleaseType type) {
    auto condition = MasterDataAccessor::instance()->GetFunctionReleaseConditionMaster(type);
    return condition ? GetReleaseConditionText(condition->quest_id) : "";
}

std::string SystemUtility::GetReleaseConditionText(int questId) {
    auto quest = MasterDataAccessor::instance()->GetMainQuestMaster(questId);
    return quest ? fmt::format("メイン 第{}章　第{}話\nクリアで解放", quest->mainStoryGroupId, questId) : "";
}

Task<Ref<SceneObject>> SystemUtility::CreateAssetObject(std::string address, Ref<SceneObject> parent) {
    if (address.empty()) co_return nullptr;
    auto made = co_await LoadAsset<Template>(std::move(address)).Loaded();
    co_return parent ? &made->Instantiate(*parent) : nullptr;
}

}
