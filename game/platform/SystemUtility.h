#pragma once

#include "engine/core/Color.h"
#include "engine/localisation/Format.h"
#include "game/data/ArenaTicketListCellView.h"
#include "game/data/MasterTable.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/net/api/PlayerRecords.h"

namespace engine {
class Camera;
class Picture;
class Rect;
class SceneObject;
}

namespace solvane {

class EventBonusBadge;
struct AnotherCharacterMasterData;
struct BattleChallengeGroupMasterData;
struct BattleStatus;
struct CharacterCostumeMasterData;
struct CharacterMasterData;
struct CharacterParameter;
struct CostumeModelMasterData;
struct CostumeParameter;
struct EnemyStatusMasterData;
struct EquipListCellData;
struct EquipParameter;
struct EventSpecialEffectData;
struct ExtraAbilityMasterData;
struct GameEquipParameter;
struct PlayerRankBonusParameter;
struct PossessionItem;
struct SkillEffectMasterData;
struct SkillMasterBase;
struct SkillParameter;
struct StatusEffectData;
struct StyleLevelBonusParameter;
struct StyleMasterData;
struct StyleParameter;
struct UnionStruggleColorMasterData;
struct UnionStruggleThemeResourceMasterData;
enum class BonusType;
enum class Compatibility;
enum class FunctionReleaseType : uint8_t;
enum class ItemType : int;
enum class ModelType;
enum class QuestTypes;
enum class SoulType;
enum class StatusEffectType : int;
enum class StyleType;
namespace ClientAPI {
struct IoTeamStruggleTeamDetailData;
}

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
    static std::vector<uint8_t> BitArrayToBytes(const std::vector<bool>& in_bit_array);
    // 1002 for version 1.2.3.
    static int GetAppVersion();

    // Time.
    static DateTime ConvertUnixTimeToDateTime(int64_t milliseconds) {
        return DateTime::FromUnixMilliseconds(milliseconds);
    }
    // Of the place where the device is.
    static DateTime ConvertLocalTime(DateTime in_utc_date_time);
    static DateTime ConvertUnixTimeToLocalTime(int64_t in_unix_time);
    static DateTime ConvertUnixTimeToTokyoDateTime(int64_t in_unix_time);
    // The device's own clock.
    static int64_t GetUnixTime();
    // When a new day begins, on the device's clock.
    static std::string GetResetTimeString();
    // Forgets what happens once a day.
    static void UpdateGameDataByDateUpdate();
    // The kind of missions that must be fetched again (0 for all kinds), if any; forgets event missions that
    // are over.
    static std::optional<int> GetUpdateChallengeType();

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

    // Levels. All curves run straight from the lower to the upper value and never leave them.
    static int CalcRatio(int in_ratio, int in_max_ratio, int in_min_value, int in_max_value);
    // For ratios that begin at 1.
    static int CalcLevelRatio(int in_ratio, int in_max_ratio, int in_min_value, int in_max_value);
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
    static bool IsEquipMaxLevel(int inLevel, uint8_t inCapUnlockNum, uint8_t inRarity, SoulType inSoulType);
    // The cells of one kind, whatever list they come from.
    template <class Cell> static std::vector<std::shared_ptr<Cell>>
    SoulTypeFilter(std::vector<std::shared_ptr<Cell>> inList, SoulType inSoulType) {
        std::erase_if(inList, [inSoulType](auto& cell) {
            return !cell->equipMasterData || cell->equipMasterData->equipType != int(inSoulType);
        });
        return inList;
    }
    // The best pieces that nobody else wears, for the slots 1 to 7; 0 leaves a slot empty.
    static std::vector<int64_t>
    GetEquipRecommend(const std::vector<std::shared_ptr<EquipListCellData>>& inList, int inStyleId);
    // From its experience.
    static void CalcEquipmentLevel(EquipParameter& equipParameter);

    // Stats in battle: the character's own, what is added to them, and the style's corrections of the sum.
    static BattleStatus CreateBattleBaseStatus(const CharacterParameter& in_character_parameter,
                                               const CharacterMasterData& in_character_master_data);
    static void CalcStyleCorrections(const StyleParameter& in_style_parameter,
                                     const StyleMasterData& in_style_master_data, int in_correction_hp,
                                     int in_correction_atk, int in_correction_def,
                                     BattleStatus& ref_buttle_status);
    // Without bonuses of their own, styles get those of the player.
    static BattleStatus CreateBattleStatus(
        const CharacterParameter& in_character_parameter, const StyleParameter& in_style_parameter,
        const CharacterMasterData& in_character_master_data, const StyleMasterData& in_style_master_data,
        const std::vector<GameEquipParameter>& in_equipments,
        const std::map<int, StyleLevelBonusParameter>* in_style_level_bonus_parameter,
        const PlayerRankBonusParameter* in_rank_bonus_param, bool in_use_rank, bool in_use_bounus,
        bool in_use_potential);
    static BattleStatus
    CreateBattleStatus(const CharacterParameter& in_character_param, const StyleParameter& in_style_param,
                       const std::vector<GameEquipParameter>& in_equipments,
                       const std::map<int, StyleLevelBonusParameter>* in_style_level_bonus_param,
                       const PlayerRankBonusParameter* in_rank_bonus_param);
    // Of an owned style; one that the player doesn't own has no stats.
    static BattleStatus CreateBattleStatus(const CharacterMasterData& in_character_master_data,
                                           const StyleMasterData& in_style_master_data,
                                           const std::vector<GameEquipParameter>& in_equipments);
    static BattleStatus CreateBattleStatus(int in_style_id);
    static BattleStatus GetEnemyStatus(const EnemyStatusMasterData& in_data, float in_coefficient);

    // The one number that tells how strong somebody is; 0 for a style that the player doesn't own.
    static int CalcBattlePower(int in_style_id, bool in_add_ability);
    static int CalcTotalBattlePower();
    static int CalcPartyBattlePower(int in_style_id, int in_party_index, int in_member_index);
    static int CalcTeamStruggleBattlePower(const ClientAPI::IoTeamStruggleTeamDetailData& member);
    static int
    CalcMultiCoopBattlePower(const ClientAPI::ResponseCoopQuestList::StyleDetailData& l_style_detail_data);
    static int CalcMultiCoopBattlePower(int style_id, std::vector<int64_t> l_equip,
                                        const std::vector<int>& l_ability);
    static int CalcNetworkCharacterParameterBattlePower(
        const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
    // Those of the style, then the chosen ones, as far as the character has learned them.
    static std::vector<SkillParameter>
    GetPartyStyleAbility(const std::vector<int>& in_ability_ids,
                         const MasterRow<StyleMasterData>& in_style_master_data);
    static std::vector<SkillParameter>
    GetPartyStyleAbility(const std::vector<int>& in_ability_ids, const CharacterParameter& in_chara_param,
                         const MasterRow<StyleMasterData>& in_style_master_data);
    static Compatibility StyleCompatibility(int in_owner_style_type, int in_target_style_type);
    static bool IsAddStatusEffectTypeHPGain(StatusEffectType in_add_type);

    // Arena tickets.
    static void AddArenaTicketInfo(const ClientAPI::ArenaTicketInfo& inArenaTicketInfo);
    static void AddArenaTicketInfo(const std::vector<ClientAPI::ArenaTicketInfo>& inArenaTicketInfos);
    static void RemoveArenaTicketInfo(const std::string& inTicketId);
    static bool CheckHaveArenaTicket(const std::string& inTicketId);
    static bool IsCreatableArebaTicket();
    static int GetArenaEnemyPower(int inEnemyId);
    static std::string GetArenaShareCountString(int64_t inShareCnt);
    static ArenaTicketListCellView::CellData
    CreateArenaTicketListCellData(const ClientAPI::ArenaTicketInfo& inArenaTicketInfo, bool inIsCalcPower);

    // Names and texts, by the keys that master rows hold; empty without a row or a key.
    static std::string GetItemName(const std::string& in_key, ItemType in_item_type);
    static std::string GetItemName(int in_item_id, ItemType in_item_type);
    // All gems have one name there.
    static std::string GetItemNameSceneShop(int in_item_id, ItemType in_item_type);
    static std::string GetItemText(const std::string& in_key, ItemType in_item_type);
    static std::string GetItemText(int in_item_id, ItemType in_item_type);
    // Where an item is mostly found.
    static std::string GetItemMainObtain(const std::string& in_key, ItemType in_item_type);
    static std::string GetStyleName(const MasterRow<StyleMasterData>& in_data);
    static std::string GetStyleCharacterName(const MasterRow<StyleMasterData>& in_data);
    static std::string GetCharacterName(const std::string& in_key);
    static std::string GetMenuName(const std::string& in_key);
    static std::string GetSkillName(const MasterRow<SkillMasterBase>& in_data);
    static std::string GetSkillDesc(const MasterRow<SkillMasterBase>& in_data, TextArguments arguments);
    static std::string GetAbilityName(const MasterRow<SkillMasterBase>& in_data);
    static std::string GetAbilityDesc(const MasterRow<SkillMasterBase>& in_data, TextArguments arguments);
    static std::string GetUnionThemeName(const MasterRow<UnionStruggleThemeResourceMasterData>& in_data);
    static std::string GetUnionThemeText(const std::string& in_key);
    static std::string GetUnionSystemText(const std::string& in_key);
    static std::string GetUnionDayOfWeek(DateTime inTime);
    static MasterRow<UnionStruggleColorMasterData> GetUnionColorData(int in_theme_id);
    // From 0.
    static std::string GetDefaultPartyName(int inIndex);
    // Of players whose name can't be shown.
    static std::string GetUnkownPlayerName();
    static std::string GetStyleTypeName(StyleType inStyleType);
    // With marks for the icon, whose look the option changes (" color=#FF0000FF").
    static std::string GetStyleTypeNameWithIcon(StyleType inStyleType, const std::string& inIconOption);
    static std::string GetStyleTypeTextIconName(StyleType inStyleType);
    static std::string GetStyleLevelBonusTypeName(BonusType inType);

    // What a skill (type 1) or an ability (type 2) does at a level from 1; without effects, those of its own.
    static std::string GetSkillText(const MasterRow<SkillMasterBase>& inSkillMaster,
                                    MasterRows<SkillEffectMasterData> inSkillEffectGroup, int inLevel,
                                    int inSkillType);
    static std::string GetExtraAbilityText(const ExtraAbilityMasterData& inExtraAbilityMasterData,
                                           int inLevel, StyleType inExtraAbilityConStyleType,
                                           std::optional<Color> inValueColor = {},
                                           std::optional<Color> inIconColor = {});
    static std::string GetBattleChallengeText(const MasterRow<BattleChallengeGroupMasterData>& inData);
    // Badges without a bonus hide.
    static void
    SetupEventBonusBadgesData(const std::vector<Ref<EventBonusBadge>>& inEventBonusBadges,
                              const std::vector<EventSpecialEffectData>& inEventSpecialEffectDatas,
                              int inAwaking, bool inUpText);

    // What stands for a thing on screens. Titles have an icon of their own kind.
    static std::string GetItemIconAddressName(int in_item_id, ItemType in_item_type);
    static std::string GetStyleTypeIconAddressName(StyleType in_style_type);
    // None when the type has no icon.
    static Task<std::shared_ptr<const Picture>> GetStyleTypeIcon(StyleType in_style_type);
    static std::string GetEventSpecialEffectIconName(StatusEffectType in_status_effect_type);
    static std::string GetEventPointBounusIconPath(int inQuestId, QuestTypes inQuestType);
    static std::string GetEventBounusIconPath(const StatusEffectData* inStatusEffectData,
                                              StatusEffectType inStatusEffectType, int inQuestId,
                                              QuestTypes inQuestType);
    // Names the set of controller pictures.
    static std::string GetPlatformResourceName() { return ""; }
    // How to unlock a function; empty when nothing does.
    static std::string GetFunctionReleaseConditionText(FunctionReleaseType inFunctionReleaseType);
    static std::string GetReleaseConditionText(int in_quest_id);

    // Settings and scenes.
    // None when there is no such template. Without a parent the object goes to the active scene.
    static Task<Ref<SceneObject>> CreateAssetObject(std::string address, Ref<SceneObject> in_parent);
    // Its part of a class; without one the object stays all the same.
    template <class T>
    static Task<Ref<T>> InstantiateAssetObject(std::string address, Ref<SceneObject> in_parent) {
        Ref<SceneObject> made = co_await CreateAssetObject(std::move(address), in_parent);
        co_return made ? made->template Get<T>() : nullptr;
    }
    // Where a point of the world is seen, for the `position` of what stands in the middle of an area.
    static glm::vec2 WorldToRectTransformLocalPoint(const Rect& inRectTransform, const Camera& inTargetCamera,
                                                    glm::vec3 inTargetPos);
    // Shows again what it hid.
    static void SetTagObjectActive(const std::string& tag, bool is_active);
    static void ToTitle();
    // The only thing that the back key does besides its default.
    static void SetAndroidBackKeyEvent(Callback<> in_android_back_key_event);
    // For cameras to draw into.
    static std::shared_ptr<Picture> CreateRenderTexture(glm::vec2 in_size, float in_scale);
    static std::shared_ptr<Picture> CreateRenderTextureFromScreen(float in_scale);
    static void FunctionRelease();
    static void SetQuality(int in_level);
    static void SetSystemNotice(bool is_active, const std::string& in_lang);
    static void SetObjectToMenuLightingLayer(SceneObject& in_game_object);
};

}
