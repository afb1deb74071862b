#pragma once

#include "game/data/MasterTable.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/net/api/PlayerRecords.h"

namespace solvane {

struct BattleStatus;
struct CharacterMasterData;
struct CharacterParameter;
struct EnemyStatusMasterData;
struct GameEquipParameter;
struct PlayerRankBonusParameter;
struct SkillParameter;
struct StyleLevelBonusParameter;
struct StyleMasterData;
struct StyleParameter;
enum class Compatibility;
enum class StatusEffectType : int;
namespace ClientAPI {
struct IoOpponentInfo;
struct IoTeamStruggleTeamDetailData;
struct OpponentInfo;
struct PartyFormationDetailData;
}

// Stats of characters by level, style and equipment, and the battle power that sums them up in one number.
namespace SystemUtility {

// Interpolates between the minimum and the maximum value, and never returns a value outside them.
int CalcRatio(int in_ratio, int in_max_ratio, int in_min_value, int in_max_value);
// Like CalcRatio, but for levels, which begin at 1.
int CalcLevelRatio(int in_ratio, int in_max_ratio, int in_min_value, int in_max_value);

// The stats of a character at its level, without any bonuses.
BattleStatus CreateBattleBaseStatus(const CharacterParameter& in_character_parameter,
                                    const CharacterMasterData& in_character_master_data);
// The stats of a character at its level, with the bonuses for released potential.
BattleStatus CreateCharacterStatus(const CharacterParameter& in_character_parameter,
                                   const CharacterMasterData& in_character_master_data);
void CalcStyleCorrections(const StyleParameter& in_style_parameter,
                          const StyleMasterData& in_style_master_data, int in_correction_hp,
                          int in_correction_atk, int in_correction_def, BattleStatus& ref_buttle_status);
// If the bonuses for style levels or rank are null, the player's own are used.
BattleStatus CreateBattleStatus(const CharacterParameter& in_character_parameter,
                                const StyleParameter& in_style_parameter,
                                const CharacterMasterData& in_character_master_data,
                                const StyleMasterData& in_style_master_data,
                                const std::vector<GameEquipParameter>& in_equipments,
                                const std::map<int, StyleLevelBonusParameter>* in_style_level_bonus_parameter,
                                const PlayerRankBonusParameter* in_rank_bonus_param, bool in_use_rank,
                                bool in_use_bounus, bool in_use_potential);
BattleStatus CreateBattleStatus(const CharacterParameter& in_character_param,
                                const StyleParameter& in_style_param,
                                const std::vector<GameEquipParameter>& in_equipments,
                                const std::map<int, StyleLevelBonusParameter>* in_style_level_bonus_param,
                                const PlayerRankBonusParameter* in_rank_bonus_param);
// Returns the stats of the player's character with this style and equipment. If the player doesn't own the
// style, all stats are 0.
BattleStatus CreateBattleStatus(const CharacterMasterData& in_character_master_data,
                                const StyleMasterData& in_style_master_data,
                                const std::vector<GameEquipParameter>& in_equipments);
BattleStatus CreateBattleStatus(int in_style_id);
BattleStatus GetEnemyStatus(const EnemyStatusMasterData& in_data, float in_coefficient);

// Battle power: the strength of a character or team as one number. 0 for styles that the player doesn't own.
int CalcBattlePower(int in_style_id, bool in_add_ability);
int CalcTotalBattlePower();
int CalcPartyBattlePower(int in_style_id, int in_party_index, int in_member_index);
int CalcTeamStruggleBattlePower(const ClientAPI::IoTeamStruggleTeamDetailData& member);
int CalcUnionStruggleBattlePower(const ClientAPI::PartyFormationDetailData& member);
// The battle power of an opponent's whole team, including the bonuses for the opponent's rank and mastery.
int CalcOpponentBattlePower(const ClientAPI::IoOpponentInfo& opponent);
int CalcOpponentBattlePower(const ClientAPI::OpponentInfo& opponent);
// The battle power of a single style with the given equipment and abilities.
int CalcMultiCoopBattlePower(const ClientAPI::ResponseCoopQuestList::StyleDetailData& l_style_detail_data);
int CalcMultiCoopBattlePower(int style_id, std::vector<int64_t> l_equip, const std::vector<int>& l_ability);
int CalcNetworkCharacterParameterBattlePower(
    const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
// Returns the style's own abilities and then those in `in_ability_ids`, but only abilities that the character
// has learned. The first overload uses the player's own character.
std::vector<SkillParameter> GetPartyStyleAbility(const std::vector<int>& in_ability_ids,
                                                 const MasterRow<StyleMasterData>& in_style_master_data);
std::vector<SkillParameter> GetPartyStyleAbility(const std::vector<int>& in_ability_ids,
                                                 const CharacterParameter& in_chara_param,
                                                 const MasterRow<StyleMasterData>& in_style_master_data);
Compatibility StyleCompatibility(int in_owner_style_type, int in_target_style_type);
bool IsAddStatusEffectTypeHPGain(StatusEffectType in_add_type);

}

}
