#include "game/platform/SystemUtility.h"

#include "engine/files/Csv.h"
#include "engine/render/Device.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/Layers.h"
#include "game/platform/PushNotificationManager.h"

namespace solvane {

std::string SystemUtility::GetDataSizeString(int64_t bytes) {
    double kilobytes = double(float(bytes) / 1024), megabytes = kilobytes / 1024,
           gigabytes = megabytes / 1024;
    if (gigabytes >= 1) return fmt::format("{:.2f}GB", gigabytes);
    if (megabytes >= 1) return fmt::format("{:.2f}MB", megabytes);
    return kilobytes >= 1 ? fmt::format("{:.2f}KB", kilobytes) : fmt::format("{}B", bytes);
}

std::vector<std::string> SystemUtility::ParserCSV(std::string_view line) {
    std::vector<std::string_view> cells;
    SplitCsvLine(line, cells);
    return {cells.begin(), cells.end()};
}

std::vector<bool> SystemUtility::BytesToBitArray(const std::vector<uint8_t>& bytes) {
    std::vector<bool> bits;
    for (uint8_t byte : bytes)
        for (int i = 0; i < 8; ++i)
            bits.push_back(byte >> i & 1);
    return bits;
}

int64_t SystemUtility::GetUnixTime() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

int SystemUtility::GetItemNum(int itemId) {
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    switch (itemId) {
    case GameDefine::ITEM_PAID_GEM:
        return system.paid_stone;
    case GameDefine::ITEM_FREE_GEM:
        return system.free_stone;
    case GameDefine::ITEM_MONEY:
        return system.currency;
    case GameDefine::ITEM_PLAYER_EXP:
        return system.user.exp;
    }
    auto held = std::ranges::find(system.item, itemId, &PossessionItem::item_id);
    return held == system.item.end() ? 0 : held->count;
}

int SystemUtility::GetItemNumSceneShop(int itemId, int itemType) {
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    // Gems of both kinds pay what costs gems.
    if (itemType == int(ItemType::Stone)) return system.paid_stone + system.free_stone;
    return GetItemNum(itemId);
}

int SystemUtility::GetStyleMaxLevel(uint8_t rarity) {
    return GetStyleMaxLevel(rarity, GameDefine::LIMIT_BREAK_MAX);
}

int SystemUtility::GetStyleMaxLevel(uint8_t rarity, int awakening) {
    auto row = MasterDataAccessor::instance()->GetStyleAwakeningMaster(rarity, awakening);
    return row ? row->levelCap : 1;
}

SoulType SystemUtility::GetSoulType(int equipId) {
    auto row = MasterDataAccessor::instance()->GetEquipMaster(equipId);
    if (row) return row->equipType == uint8_t(SoulType::Memory) ? SoulType::Memory : SoulType::Normal;
    log::Warning("Master not found. Rewrite to [Normal]");
    return SoulType::Normal;
}

int SystemUtility::GetEquipMaxLevel(uint8_t levelReleaseNum, uint8_t rarity, SoulType type) {
    auto row = MasterDataAccessor::instance()->GetEquipLevelCapUnlockMasterData(levelReleaseNum, rarity,
                                                                                uint8_t(type));
    return row ? row->levelCap : 0;
}

void SystemUtility::CalcEquipmentLevel(EquipParameter& equipment) {
    equipment.level = 1;
    auto master = MasterDataAccessor::instance();
    auto row = master->GetEquipMaster(equipment.equip_id);
    if (!row) return;
    auto level = master->GetEquipLevelMasterDataByExp(equipment.exp, row->rarity,
                                                      uint8_t(GetSoulType(equipment.equip_id)));
    if (level) equipment.level = level->level;
}

void SystemUtility::SetQuality(int level) {
    GraphicsParameter& graphics = GameDataAccessor::instance()->system->graphics_data;
    graphics.quality = level;
    if (auto save = SaveDataManager::instance())
        save->Save();
    else
        log::Info("SetQuality SaveDataManager.instance == null");
    Device::SetQuality(level);
    Device::SetFrameRate(std::clamp(graphics.framerate, 30, 120));
}

static Task<> ChangeSystemTopic(bool active, std::string language) {
    auto push = PushNotificationManager::instance();
    co_await (active ? push->SetTopic(language, NotificationTopicType::System)
                     : push->RemoveTopic(language, NotificationTopicType::System));
}

void SystemUtility::SetSystemNotice(bool active, const std::string& language) {
    if (PushNotificationManager::instance()) ChangeSystemTopic(active, language).Forget();
}

void SystemUtility::SetObjectToMenuLightingLayer(SceneObject& object) {
    object.Visit([](const SceneObject& part) {
        if (!part.ActiveSelf()) return false;
        const_cast<SceneObject&>(part).layer = int(Layer::MenuLighting);
        return true;
    });
}

}
