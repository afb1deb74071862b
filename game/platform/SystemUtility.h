#pragma once

#include "game/data/MasterTable.h"
#include "game/net/api/PlayerRecords.h"

namespace engine {
class SceneObject;
}

namespace solvane {

struct AnotherCharacterMasterData;
struct CharacterCostumeMasterData;
struct CostumeModelMasterData;
struct CostumeParameter;
struct EquipParameter;
struct PossessionItem;
enum class FunctionReleaseType : uint8_t;
enum class ItemType : int;
enum class ModelType;
enum class SoulType;

// Small services that many screens share, and the only way in which the player's holdings change.
class SystemUtility {
public:
    // Texts and data.
    static std::string GetDataSizeString(int64_t bytes);
    static std::vector<std::string> ParserCSV(std::string_view line);
    // ASCII letters, digits, signs and spaces.
    static std::string ConvertToFullWidth(std::string_view inputText);
    // Bit n is bit n mod 8 of byte n / 8.
    static std::vector<bool> BytesToBitArray(const std::vector<uint8_t>& bytes);

    // Time.
    static DateTime ConvertUnixTimeToDateTime(int64_t milliseconds) {
        return DateTime::FromUnixMilliseconds(milliseconds);
    }
    // The device's own clock.
    static int64_t GetUnixTime();

    // Holdings. "Set" replaces a count, "Add" grants; ids without a master row are ignored.
    static int GetItemNum(int in_item_id);
    static int GetGemNumPaidAndFree();
    static int GetItemNumSceneShop(int in_item_id, int in_item_type);
    static int GetItemNumLimit(int in_item_type, int in_item_id);
    static int GetItemNumLimit(int in_item_id);
    static int GetPieceNumLimit(int in_piece_id);
    static PossessionItem* FindPossessionItem(int in_item_id);
    static void SetItem(int in_item_id, int in_count);
    static void SetItem(int in_item_type, int in_item_id, int in_count);
    static void SetItem(const ItemData& in_item_data);
    static void SetItem(const ClientAPI::InsItemData& in_ins_item_data);
    static void SetPiece(int in_piece_id, int in_count);
    static void SetTitle(int in_title_id);
    static void SetPossessionItem(int in_item_type, int in_item_id, int in_count);
    static void AddItem(int in_item_id, int in_count);
    static void AddItem(int in_item_type, int in_item_id, int in_count);
    static void AddItem(const ItemData& in_item_data);
    static void AddItem(const ClientAPI::InsItemData& in_ins_item_data);
    static void AddPiece(int in_piece_id, int in_count);
    static void AddItems(const std::vector<ClientAPI::InsItemData>& in_ins_item_datas);
    static void AddItems(const ClientAPI::IoItemResult& in_io_item_result);
    // Free gems first.
    static void ConsumeStone(int in_consume_stone);
    // What a request has cost. Gems by their type are taken from the free ones first.
    static void ConsumeItem(int in_item_id, int in_count);
    static void ConsumeItem(int in_item_type, int in_item_id, int in_count);
    static int GetRewardPlayerExp(const ClientAPI::IoItemResult& in_reward);
    static const ClientAPI::BattleTicketInfo*
    GetMultiCoopStaminaData(const ClientAPI::ResponseCoopQuestList& in_response);
    static void UpdateStaminaData(const ClientAPI::ResponseCoopQuestList& in_response);

    // Owned characters, styles, costumes and equipment.
    static bool HasCharacter(int character_id);
    static void AddCharacter(int character_id);
    static bool HasStyle(int style_id);
    static void AddStyle(int style_id) { AddStyle(style_id, GetUnixTime()); }
    static void AddStyle(int style_id, int64_t acquisition_date);
    static void AddCostume(int in_costume_id);
    static void AddEquipments(const std::vector<ClientAPI::UserInfo::EquipData>& inEquipDatas);
    static void RemoveEquipments(const std::vector<int64_t>& inInstanceIds);
    static void SetEquipmentExp(int64_t inInstanceId, int64_t inExp);
    static void SetEquipmentExtraAbilityReleaseNum(int64_t inInstanceId, int inReleaseNum);
    static void SetEquipmentReleaseNum(int64_t inInstanceId, int inReleaseNum);
    // With the rank and the bonus that it brings.
    static void SetPlayerExp(int inExp);
    static void SetCharacterExp(const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
    static void UpdateEquipPartyUseStatus(int64_t in_instance_id, int in_party_num,
                                          EquipPatyUseStatusType in_party_type, bool in_is_equip);
    static std::vector<int64_t> GetPartyEquipInstansIds(int in_party_num);
    // After a party has changed what it wears.
    static void UpdatePartyEquipPartyUseStatus(int in_party_num, std::vector<int64_t> in_pre_instance_ids,
                                               const std::vector<int64_t>& in_instance_ids);
    static bool IsEquipableCostume(const MasterRow<CharacterCostumeMasterData>& inCostumeMaster,
                                   const MasterRow<AnotherCharacterMasterData>& inAnotherCharacterMaster);
    // The models that a costume is made of.
    static std::map<ModelType, MasterRow<CostumeModelMasterData>> GetCostumeModels(int in_costume_id);

    // Levels.
    static int GetStyleMaxLevel(uint8_t rarity);
    static int GetStyleMaxLevel(uint8_t rarity, int awakening);
    static SoulType CastToSoulType(uint8_t inSoulType);
    static SoulType GetSoulType(int inEquipId);
    static SoulType GetSlotSoulType(int inSlotIndex);
    // Slots 1 to 5, and the memory slots 1 and 2.
    static void SoulTypeByCondition(const std::vector<ClientAPI::StyleEquipData>& inSource,
                                    std::vector<ClientAPI::StyleEquipData>& outNormal,
                                    std::vector<ClientAPI::StyleEquipData>& outMemory);
    static int GetEquipMaxLevel(uint8_t inLimitBreakNum, uint8_t inRarity, SoulType inSoulType);
    static int GetEquipMaxLevel(uint8_t inRarity, SoulType inSoulType);
    static bool IsEquipMaxLevel(const EquipParameter& inEquipParameter, uint8_t inRarity,
                                SoulType inSoulType);
    // From its experience.
    static void CalcEquipmentLevel(EquipParameter& equipParameter);

    // Arena tickets.
    static void AddArenaTicketInfo(const ClientAPI::ArenaTicketInfo& inArenaTicketInfo);
    static void AddArenaTicketInfo(const std::vector<ClientAPI::ArenaTicketInfo>& inArenaTicketInfos);
    static void RemoveArenaTicketInfo(const std::string& inTicketId);
    static bool CheckHaveArenaTicket(const std::string& inTicketId);
    static bool IsCreatableArebaTicket();
    static int GetArenaEnemyPower(int inEnemyId);
    static std::string GetArenaShareCountString(int64_t inShareCnt);

    // What stands for a thing on screens. Titles have an icon of their own kind.
    static std::string GetItemIconAddressName(int in_item_id, ItemType in_item_type);
    // Names the set of controller pictures.
    static std::string GetPlatformResourceName() { return ""; }
    // How to unlock a function; empty when nothing does.
    static std::string GetFunctionReleaseConditionText(FunctionReleaseType inFunctionReleaseType);
    static std::string GetReleaseConditionText(int in_quest_id);

    // Settings and scenes.
    // None when there is no such template.
    static Task<Ref<SceneObject>> CreateAssetObject(std::string address, Ref<SceneObject> in_parent);
    static void SetQuality(int in_level);
    static void SetSystemNotice(bool is_active, const std::string& in_lang);
    static void SetObjectToMenuLightingLayer(SceneObject& in_game_object);
};

}
