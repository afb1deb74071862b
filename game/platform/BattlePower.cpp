/*
 * Works out the stats of characters and enemies, and condenses a character's stats, skill levels
 * and ability levels into one battle power number. The player's own characters are looked up by
 * style id through OwnedStyle, while opponents and network players are rebuilt from received
 * records. Both routes add up level stats, potential, rank and equipment first and apply the style
 * correction last, because it changes the sum it is given. The BattlePower template then produces
 * the number, and the totals for teams and collections add up such numbers in 64 bits before
 * narrowing them to int.
 */
#include "game/platform/BattlePower.h"

#include "engine/core/Numbers.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/GameEquipParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/data/StatusCurves.h"
#include "game/net/api/StruggleRecords.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"

#include <cmath>

namespace solvane {
namespace {

// Adds up the rows for all ranks up to and including `releases`. For example, rows of (type 1,
// value 100), (type 2, value 20) and (type 1, value 50) give 150 hp, 20 atk and 0 def.
BattleStatus PotentialReleases(int characterId, int releases) {
    BattleStatus bonus;
    for (auto release : MasterDataAccessor::instance()->GetPotentialReleaseMasterLessThanOrEqualRank(
             characterId, releases)) {
        int type = release->potential_release_type, value = release->value;
        // A row raises one stat at most, and a type outside 1 to 3 adds nothing.
        bonus = bonus + BattleStatus{.hp = type == 1 ? value : 0,
                                     .atk = type == 2 ? value : 0,
                                     .def = type == 3 ? value : 0};
    }
    return bonus;
}

// Picks the three main stats out of a bonus struct, so that it can be added to a BattleStatus with
// `+`. The other stats keep their defaults.
template <class Bonus> BattleStatus MainStats(const Bonus& bonus) {
    return {.hp = bonus.hp, .atk = bonus.atk, .def = bonus.def};
}

// The data of a character's style and of the character. Converts to false if some data are missing, for
// example because the player doesn't own the style.
struct OwnedStyle {
    // Looks up the style's row once and hands it to the constructor below, which derives
    // everything else from it.
    explicit OwnedStyle(int styleId)
        : OwnedStyle(MasterDataAccessor::instance()->GetStyleMaster(styleId), styleId) {}
    // `styleRow` is moved into the first member, so the later initializers must read `styleMaster`
    // and not the argument.
    OwnedStyle(MasterRow<StyleMasterData> styleRow, int styleId)
        : styleMaster(std::move(styleRow)),
          characterMaster(MasterDataAccessor::instance()->GetCharacterMaster(styleMaster)),
          style(GameDataAccessor::instance()->GetStyleParameter(styleId)),
          character(GameDataAccessor::instance()->GetCharacterParameter(styleMaster)) {}

    explicit operator bool() const { return styleMaster && characterMaster && style && character; }
    // Dereferences all four members, so check the conversion to bool first. `withBonuses` switches
    // the rank, style level and potential bonuses together, and the two null pointers select the
    // player's own bonuses.
    BattleStatus Status(const std::vector<GameEquipParameter>& equipments, bool withBonuses = true) const {
        return SystemUtility::CreateBattleStatus(*character, *style, *characterMaster, *styleMaster,
                                                 equipments, nullptr, nullptr, withBonuses, withBonuses,
                                                 withBonuses);
    }

    // Must stay declared before `characterMaster` and `character`: members are initialized in the
    // order of declaration, and both of those are looked up through this row.
    MasterRow<StyleMasterData> styleMaster;
    MasterRow<CharacterMasterData> characterMaster;
    // Borrowed from GameDataAccessor and not freed here. The functions in this file keep an
    // OwnedStyle only as a local variable, for the length of one call.
    const StyleParameter* style;
    const CharacterParameter* character;
};

// Every ability counts, whatever its id, and only its level matters: levels 3 and 5 add 8 times
// `powerOfLevel`. The sum is 64 bits wide so that many high levels don't overflow an int.
template <class Abilities> int64_t PowerOfAbilities(const Abilities& abilities) {
    int64_t levels = 0;
    for (auto& ability : abilities)
        levels += ability.level;
    return StatusCurves::powerOfLevel * levels;
}

// Adds the power of the stats, of the skills of three types and of all abilities. With an SA skill
// at level 4, a skill of an uncounted type at level 9 and an ability at level 2, the levels add (4
// + 2) times `powerOfLevel`. It is a template because network players bring their own skill and
// ability structs.
template <class Skills, class Abilities>
int BattlePower(const BattleStatus& status, const Skills& skills, const Abilities& abilities) {
    int64_t power = StatusCurves::Power(status);
    for (auto& skill : skills) {
        auto row = MasterDataAccessor::instance()->GetSkillMaster(skill.skill_id);
        // A skill without a master row is treated as None and adds nothing, so an unknown id
        // doesn't spoil the rest of the sum.
        SkillType type = row ? SkillType(row->skill_type) : SkillType::None;
        if (type == SkillType::SA || type == SkillType::Grapple || type == SkillType::Special)
            power += StatusCurves::powerOfLevel * int64_t(skill.level);
    }
    // Narrowed only here, after everything has been added in 64 bits.
    return SaturatingCast<int>(power + PowerOfAbilities(abilities));
}

// The battle power of a party member. `equipIds` refer to the player's equipment; pieces that the player
// doesn't own are left out.
int PowerOfMember(int styleId, const std::vector<int64_t>& equipIds, const std::vector<int>& abilityIds) {
    OwnedStyle owned(styleId);
    if (!owned) return 0;
    std::vector<GameEquipParameter> worn;
    for (int64_t id : equipIds)
        if (auto* piece = GameDataAccessor::instance()->GetEquipParameter(id)) worn.emplace_back(*piece);
    // Status is called with its default, so the rank, style level and potential bonuses count
    // here, unlike in CalcBattlePower. The chosen abilities are joined by the style's own and
    // reduced to those that the character has learned.
    return BattlePower(owned.Status(worn), owned.style->active_skill,
                       SystemUtility::GetPartyStyleAbility(abilityIds, owned.styleMaster));
}

// The bonuses that an opponent's rank and mastery add to the characters of the opponent's team.
class OpponentBonuses {
public:
    // Looks everything up once per opponent, so that Power can be called for each team member
    // without repeating the searches.
    OpponentBonuses(int64_t exp, const std::vector<int>& masteryBonusIds) {
        const auto master = MasterDataAccessor::instance();
        const auto rank = master->GetRankMasterFromExp(SaturatingCast<int>(exp));
        rank_.SetData(rank ? &*rank : nullptr);
        for (int type = 0; type <= int(StyleType::Max); ++type) {
            // Indexing creates an entry for each type, even if no mastery bonus matches it.
            // CreateBattleStatus reads this map with `at`, which throws if the type is missing.
            StyleLevelBonusParameter& bonus = styles_[type];
            const auto rows = master->GetMasteryBonusMasters(type);
            // The ids cover all style types together, so those that aren't among the rows of the
            // current type are skipped here and can match in another round of the outer loop.
            for (int id : masteryBonusIds) {
                const auto row = std::ranges::find_if(
                    rows, [id](const auto& candidate) { return candidate->masteryBonusId == id; });
                // The first star dereferences the iterator and the second the master row, which
                // leaves a plain pointer to the data.
                if (row != rows.end()) bonus.SetData(&**row);
            }
        }
    }

    // The counterpart of PowerOfMember for data that doesn't belong to the player: style,
    // character and equipment come from the caller instead of GameDataAccessor.
    int Power(const StyleParameter& style, const CharacterParameter& character,
              const std::vector<EquipParameter>& equipment) const {
        const auto master = MasterDataAccessor::instance();
        const auto styleMaster = master->GetStyleMaster(style.style_id);
        const auto characterMaster = master->GetCharacterMaster(styleMaster);
        // A member without a character row adds 0 to the team's total, and the other members still
        // count.
        if (!characterMaster) return 0;
        std::vector<GameEquipParameter> worn;
        // Leaves out pieces whose id has no master row, so callers can pass on all slots without
        // checking them.
        for (const EquipParameter& piece : equipment)
            if (master->GetEquipMaster(piece.equip_id)) worn.emplace_back(piece);
        // Passing both bonus pointers matters: with null, CreateBattleStatus would use the bonuses
        // of the player who is looking at this opponent.
        const BattleStatus status = SystemUtility::CreateBattleStatus(
            character, style, *characterMaster, *styleMaster, worn, &styles_, &rank_, true, true, true);
        return BattlePower(status, style.active_skill, character.abilities);
    }

private:
    PlayerRankBonusParameter rank_;
    // The key is the style type, from 0 to StyleType::Max.
    std::map<int, StyleLevelBonusParameter> styles_;
};

// The same experience can mean different levels for different rarities, so the style's row is
// needed. An unknown style gets level 0.
int StyleLevel(int styleId, int64_t exp) {
    const auto master = MasterDataAccessor::instance();
    const auto row = master->GetStyleMaster(styleId);
    return row ? master->GetStyleGetLevel(exp, row->rarity) : 0;
}

}

int SystemUtility::CalcRatio(int in_ratio, int in_max_ratio, int in_min_value, int in_max_value) {
    return StatusCurves::AtRatio(in_ratio, in_max_ratio, in_min_value, in_max_value);
}

int SystemUtility::CalcLevelRatio(int in_ratio, int in_max_ratio, int in_min_value, int in_max_value) {
    return StatusCurves::AtLevel(in_ratio, in_max_ratio, in_min_value, in_max_value);
}

BattleStatus SystemUtility::CreateBattleBaseStatus(const CharacterParameter& in_character_parameter,
                                                   const CharacterMasterData& in_character_master_data) {
    return StatusCurves::Of(in_character_master_data, in_character_parameter.level);
}

// Potential is added as flat values on top of the level stats, from the rows up to rank
// `migrate_num`.
BattleStatus SystemUtility::CreateCharacterStatus(const CharacterParameter& in_character_parameter,
                                                  const CharacterMasterData& in_character_master_data) {
    return CreateBattleBaseStatus(in_character_parameter, in_character_master_data) +
           PotentialReleases(in_character_parameter.character_id, in_character_parameter.migrate_num);
}

// Changes `ref_buttle_status` in place, so the status must already hold everything that the
// correction should apply to. The highest level that the style can reach depends on its rarity.
void SystemUtility::CalcStyleCorrections(const StyleParameter& in_style_parameter,
                                         const StyleMasterData& in_style_master_data, int in_correction_hp,
                                         int in_correction_atk, int in_correction_def,
                                         BattleStatus& ref_buttle_status) {
    StatusCurves::ApplyStyle(in_style_master_data, in_style_parameter.level,
                             GetStyleMaxLevel(in_style_master_data.rarity), in_correction_hp,
                             in_correction_atk, in_correction_def, ref_buttle_status);
}

// The other overloads end up here. Each flag switches off one kind of bonus, and a bonus pointer
// is ignored while its flag is false.
BattleStatus SystemUtility::CreateBattleStatus(
    const CharacterParameter& in_character_parameter, const StyleParameter& in_style_parameter,
    const CharacterMasterData& in_character_master_data, const StyleMasterData& in_style_master_data,
    const std::vector<GameEquipParameter>& in_equipments,
    const std::map<int, StyleLevelBonusParameter>* in_style_level_bonus_parameter,
    const PlayerRankBonusParameter* in_rank_bonus_param, bool in_use_rank, bool in_use_bounus,
    bool in_use_potential) {
    auto data = GameDataAccessor::instance();
    BattleStatus status = in_use_potential
                              ? CreateCharacterStatus(in_character_parameter, in_character_master_data)
                              : CreateBattleBaseStatus(in_character_parameter, in_character_master_data);
    if (in_use_rank)
        status =
            status + MainStats(in_rank_bonus_param ? *in_rank_bonus_param : data->system->player_rank_bonus);
    for (const GameEquipParameter& piece : in_equipments)
        status = status + piece.status;
    // Stays at its defaults if style level bonuses are switched off. The correction for the
    // style's own level is still applied below.
    StyleLevelBonusParameter bonus;
    int type = in_style_master_data.style_type;
    if (in_use_bounus)
        bonus = in_style_level_bonus_parameter ? in_style_level_bonus_parameter->at(type)
                                               : data->GetStyleLevelBonusParameter(type);
    // Comes last so that the correction receives the sum of level, potential, rank and equipment.
    // Moving it up would keep the later additions out of it.
    CalcStyleCorrections(in_style_parameter, in_style_master_data, bonus.hp, bonus.atk, bonus.def, status);
    return status;
}

// For callers that have only the parameters: both master rows are found through `style_id`, which
// must exist in the master data because the rows are dereferenced. All bonuses are switched on.
BattleStatus
SystemUtility::CreateBattleStatus(const CharacterParameter& in_character_param,
                                  const StyleParameter& in_style_param,
                                  const std::vector<GameEquipParameter>& in_equipments,
                                  const std::map<int, StyleLevelBonusParameter>* in_style_level_bonus_param,
                                  const PlayerRankBonusParameter* in_rank_bonus_param) {
    auto master = MasterDataAccessor::instance();
    auto style = master->GetStyleMaster(in_style_param.style_id);
    return CreateBattleStatus(in_character_param, in_style_param, *master->GetCharacterMaster(style), *style,
                              in_equipments, in_style_level_bonus_param, in_rank_bonus_param, true, true,
                              true);
}

BattleStatus SystemUtility::CreateBattleStatus(const CharacterMasterData& in_character_master_data,
                                               const StyleMasterData& in_style_master_data,
                                               const std::vector<GameEquipParameter>& in_equipments) {
    auto data = GameDataAccessor::instance();
    int styleId = in_style_master_data.style_id, characterId = in_character_master_data.character_id;
    const StyleParameter* style = data->GetStyleParameter(styleId);
    const CharacterParameter* character = data->GetCharacterParameter(characterId);
    // Both pointers are checked before returning, so that a missing style and a missing character
    // are each logged.
    if (!style) log::Error("SystemParameters.styleにstyle_id:{0}のデータがありません", styleId);
    if (!character)
        log::Error("SystemParameters.characterにcharacter_id:{0}のデータがありません", characterId);
    if (!style || !character) return {};
    return CreateBattleStatus(*character, *style, in_character_master_data, in_style_master_data,
                              in_equipments, nullptr, nullptr, true, true, true);
}

// The stats without any equipment, but with the player's rank, style level and potential bonuses.
BattleStatus SystemUtility::CreateBattleStatus(int in_style_id) {
    OwnedStyle owned(in_style_id);
    return owned ? owned.Status({}) : BattleStatus();
}

// Rates the style by itself: no equipment, and the rank, style level and potential bonuses
// switched off. `in_add_ability` counts all abilities that the character has learned, not a
// party's selection.
int SystemUtility::CalcBattlePower(int in_style_id, bool in_add_ability) {
    OwnedStyle owned(in_style_id);
    if (!owned) return 0;
    return BattlePower(owned.Status({}, false), owned.style->active_skill,
                       in_add_ability ? owned.character->abilities : std::vector<SkillParameter>());
}

// Several styles can belong to one character and share its abilities, so these are counted once
// per character. Two styles worth 500 and 700 whose character has abilities worth 90 give 1290,
// not 1380.
int SystemUtility::CalcTotalBattlePower() {
    int64_t total = 0;
    std::set<int> counted;
    for (const StyleParameter& style : GameDataAccessor::instance()->system->style) {
        total += CalcBattlePower(style.style_id, false);
        auto* character = GameDataAccessor::instance()->GetCharacterParameter(
            MasterDataAccessor::instance()->GetStyleMaster(style.style_id));
        // `second` is true only when the id is new to the set, that is, for the first style of
        // this character.
        if (character && counted.insert(character->character_id).second)
            total += PowerOfAbilities(character->abilities);
    }
    return SaturatingCast<int>(total);
}

// Equipment and abilities come from the party slot but the style from `in_style_id`, so a style
// can be rated in a slot that holds another one. An index out of range throws, even a negative
// one, which becomes a huge size_t.
int SystemUtility::CalcPartyBattlePower(int in_style_id, int in_party_index, int in_member_index) {
    const PartyStyleParameter& member = GameDataAccessor::instance()
                                            ->system->party.at(size_t(in_party_index))
                                            .party_style_parameters.at(size_t(in_member_index));
    return PowerOfMember(in_style_id, member.equip_instance_ids, member.ability_ids);
}

// The ids in the record are looked up in the local player's data by PowerOfMember, so this suits
// the player's own teams and not those of others.
int SystemUtility::CalcTeamStruggleBattlePower(const ClientAPI::IoTeamStruggleTeamDetailData& member) {
    return PowerOfMember(member.styleId, EquipmentOf(member), member.abilityIdList);
}

int SystemUtility::CalcUnionStruggleBattlePower(const ClientAPI::PartyFormationDetailData& member) {
    return PowerOfMember(member.styleId, member.slotEquipInsIdList, member.abilityIdList);
}

// Rebuilds each member as the structs that the player's own characters use, then adds up their
// power. The record holds experience instead of levels, so the levels are derived from the master
// data.
int SystemUtility::CalcOpponentBattlePower(const ClientAPI::IoOpponentInfo& opponent) {
    const OpponentBonuses bonuses(opponent.playerExp, opponent.masteryBonusList);
    int64_t total = 0;
    for (const auto& member : opponent.detailList) {
        StyleParameter style;
        style.style_id = member.style.styleId;
        style.level = StyleLevel(style.style_id, member.style.exp);
        style.awakening = uint8_t(member.style.awakening);
        for (const auto& skill : member.style.activeSkillList)
            style.active_skill.push_back({skill.skillId, skill.level});
        CharacterParameter character = {
            .character_id = member.chara.characterId,
            .level = MasterDataAccessor::instance()->GetCharacterCurrentLevel(member.chara.exp),
            .migrate_num = uint8_t(member.chara.potential)};
        for (const auto& ability : member.chara.passiveSkillList)
            character.abilities.push_back({ability.skillId, ability.level});
        std::vector<EquipParameter> equipment;
        // Gathers the separate slot fields into one list. Slots aren't checked here, because Power
        // drops pieces without a master row.
        for (const auto* piece :
             {&member.slotEquip1, &member.slotEquip2, &member.slotEquip3, &member.slotEquip4,
              &member.slotEquip5, &member.memorySlot1EquipInsId, &member.memorySlot2EquipInsId})
            equipment.emplace_back().SetEquipData(*piece);
        total += bonuses.Power(style, character, equipment);
    }
    return SaturatingCast<int>(total);
}

// Works like the overload above, but for a record that lists no active skills and holds its
// equipment in one list.
int SystemUtility::CalcOpponentBattlePower(const ClientAPI::OpponentInfo& opponent) {
    const auto master = MasterDataAccessor::instance();
    const OpponentBonuses bonuses(opponent.exp, opponent.partyInsData.masteryBonusList);
    int64_t total = 0;
    for (const auto& member : opponent.partyInsData.detailList) {
        StyleParameter style;
        style.style_id = member.styleInfo.styleId;
        style.level = StyleLevel(style.style_id, member.styleInfo.exp);
        style.awakening = uint8_t(member.styleInfo.awakening);
        // The skills are taken from the style's skill set and each counts as level 1, so a counted
        // skill adds exactly `powerOfLevel`.
        if (const auto row = master->GetStyleMaster(style.style_id))
            for (const auto& skill : master->GetSkillSetMaster(row->skill_set_id))
                style.active_skill.push_back({skill->skillId, 1});
        CharacterParameter character = {.character_id = member.charaInfo.charaId,
                                        .level = master->GetCharacterCurrentLevel(member.charaInfo.exp),
                                        .migrate_num = uint8_t(member.charaInfo.potentialRank)};
        for (const auto& ability : member.charaInfo.abilityList)
            character.abilities.push_back({ability.abilityId, ability.level});
        std::vector<EquipParameter> equipment;
        for (const auto& piece : member.equipList) {
            // SetEquipData takes this type, so the fields are copied over one by one. Those not
            // set here keep their defaults.
            ClientAPI::UserInfo::EquipData data;
            data.equipId = piece.equipId;
            data.exp = piece.exp;
            data.levelReleaseNum = piece.levelReleaseNum;
            data.extraAbilityReleaseNum = piece.extraAbilityReleaseNum;
            equipment.emplace_back().SetEquipData(data);
        }
        total += bonuses.Power(style, character, equipment);
    }
    return SaturatingCast<int>(total);
}

int SystemUtility::CalcMultiCoopBattlePower(
    const ClientAPI::ResponseCoopQuestList::StyleDetailData& l_style_detail_data) {
    const auto& member = l_style_detail_data;
    return CalcMultiCoopBattlePower(member.styleId, EquipmentOf(member), member.abilityIdList);
}

// `l_equip` is taken by value because it is cut to the first EQUIP_MAX ids. The `min` keeps a
// shorter list as it is, where a plain resize would pad it with zeros.
int SystemUtility::CalcMultiCoopBattlePower(int style_id, std::vector<int64_t> l_equip,
                                            const std::vector<int>& l_ability) {
    l_equip.resize(std::min(l_equip.size(), size_t(GameDefine::EQUIP_MAX)));
    return PowerOfMember(style_id, l_equip, l_ability);
}

// Limits the numbers that another player's client sends, as they may be anything.
static NetworkPlayerObject::NetworkCharacterParameter
Possible(NetworkPlayerObject::NetworkCharacterParameter parameter) {
    constexpr int most = 100'000;
    auto& bonus = parameter.style_level_bonus;
    // These point into the local copy `parameter`, so the caller's data stay unchanged. The
    // vectors must not grow while the pointers are in use, or those to their elements would
    // dangle.
    std::vector<int*> numbers = {&parameter.character_level, &parameter.style_level, &bonus.hp, &bonus.atk,
                                 &bonus.def};
    for (auto& skill : parameter.skills)
        numbers.push_back(&skill.level);
    for (auto& ability : parameter.abilities)
        numbers.push_back(&ability.level);
    // For example, -5 becomes 0 and 250,000 becomes 100,000.
    for (int* number : numbers)
        *number = std::clamp(*number, 0, most);
    return parameter;
}

// Follows the same order as CreateBattleStatus, but takes levels and bonuses from the parameter
// and nothing from the local player's data.
int SystemUtility::CalcNetworkCharacterParameterBattlePower(
    const NetworkPlayerObject::NetworkCharacterParameter& in_parameter) {
    const auto parameter = Possible(in_parameter);
    auto master = MasterDataAccessor::instance();
    auto styleMaster = master->GetStyleMaster(parameter.style_id);
    auto characterMaster = master->GetCharacterMaster(styleMaster);
    if (!characterMaster) return 0;
    BattleStatus status = CreateBattleBaseStatus({.level = parameter.character_level}, *characterMaster);
    PlayerRankBonusParameter rank;
    // The parameter holds the rank itself, so no experience has to be converted as in
    // OpponentBonuses.
    auto rankRow = master->GetRankMaster(parameter.player_rank);
    rank.SetData(rankRow ? &*rankRow : nullptr);
    // Take the id from the master row, as `parameter.character_id` may be the id of a character's variant.
    status = status + MainStats(rank) +
             PotentialReleases(characterMaster->character_id, parameter.chracter_migrate);
    for (const auto& worn : parameter.equip) {
        EquipParameter piece;
        piece.equip_id = worn.equip_id;
        piece.level = worn.level;
        piece.extra_ability_release_num = worn.extra_ability_release_num;
        status = status + GameEquipParameter(piece).status;
    }
    // CalcStyleCorrections reads only the level from this struct, and the rarity comes from the
    // master row.
    StyleParameter style;
    style.level = parameter.style_level;
    const auto& bonus = parameter.style_level_bonus;
    CalcStyleCorrections(style, *styleMaster, bonus.hp, bonus.atk, bonus.def, status);
    return BattlePower(status, parameter.skills, parameter.abilities);
}

// The result is empty if the player doesn't have the character of this style.
std::vector<SkillParameter>
SystemUtility::GetPartyStyleAbility(const std::vector<int>& in_ability_ids,
                                    const MasterRow<StyleMasterData>& in_style_master_data) {
    auto* character = GameDataAccessor::instance()->GetCharacterParameter(in_style_master_data);
    return character ? GetPartyStyleAbility(in_ability_ids, *character, in_style_master_data)
                     : std::vector<SkillParameter>();
}

// With a skill set of {10}, chosen ids {0, 20, 30} and learned abilities 10 and 30, the result is
// 10 and 30: 0 isn't positive and 20 isn't learned. The levels come from the character's entries,
// as the id lists hold none.
std::vector<SkillParameter>
SystemUtility::GetPartyStyleAbility(const std::vector<int>& in_ability_ids,
                                    const CharacterParameter& in_chara_param,
                                    const MasterRow<StyleMasterData>& in_style_master_data) {
    std::vector<int> ids;
    for (auto row : MasterDataAccessor::instance()->GetAbilitySetMaster(in_style_master_data->skill_set_id))
        ids.push_back(row->skillId);
    std::ranges::copy_if(in_ability_ids, std::back_inserter(ids), [](int id) { return id > 0; });
    std::vector<SkillParameter> learned;
    for (int id : ids) {
        auto ability = std::ranges::find(in_chara_param.abilities, id, &SkillParameter::skill_id);
        if (ability != in_chara_param.abilities.end()) learned.push_back(*ability);
    }
    return learned;
}

// Scales an enemy's row by a coefficient. Fractions are cut off, not rounded: 105 with a
// coefficient of 1.5 is 157.5 and becomes 157.
BattleStatus SystemUtility::GetEnemyStatus(const EnemyStatusMasterData& row, float in_coefficient) {
    auto scaled = [in_coefficient](int value) {
        return StatusCurves::WholeNumber(std::trunc(double(float(value) * in_coefficient)));
    };
    BattleStatus status;
    status.hp = scaled(row.hp);
    status.atk = scaled(row.atk);
    status.def = scaled(row.def);
    // Copied without the coefficient, although the critical damage below is scaled.
    status.cri = row.critical;
    status.cri_damage = scaled(row.critical_damage);
    status.resist_cri_damage = scaled(row.rst_critical);
    status.guard = scaled(row.guarding_power);
    status.guard_penetration = scaled(row.piercing_guarding);
    status.skill = scaled(row.rev_skill);
    status.resist_skill = scaled(row.rst_skill);
    status.def_penetration = scaled(row.piercing_def);
    // From here on the values are taken over unscaled, so a stronger enemy keeps the same
    // resistances, guard angle and guard gauge.
    status.resist_injured = row.resist_injured;
    status.resist_fear = row.resist_swoon;
    status.guard_back_angle = row.guard_elevation_angle;
    status.guard_reset_heal = row.recovery_after_guard_break;
    status.guard_release_heal = row.recovery_after_guard;
    status.max_guard_gauge = row.maximum_guard_gauge;
    status.guard_gauge_cust = row.guard_gauge_cost;
    return status;
}

// The types form a circle: Attack beats Defense, Defense beats Support and Support beats Attack.
// Attack against Defense is therefore an Advantage, and Attack against Support a DisAdvantage.
Compatibility SystemUtility::StyleCompatibility(int in_owner_style_type, int in_target_style_type) {
    StyleType owner{in_owner_style_type}, beaten{};
    // Must come before the final comparison, which would call equal types a DisAdvantage.
    if (in_owner_style_type == in_target_style_type) return Compatibility::None;
    if (owner == StyleType::Attack)
        beaten = StyleType::Defense;
    else if (owner == StyleType::Defense)
        beaten = StyleType::Support;
    else if (owner == StyleType::Support)
        beaten = StyleType::Attack;
    else
        return Compatibility::None;
    return StyleType{in_target_style_type} == beaten ? Compatibility::Advantage : Compatibility::DisAdvantage;
}

bool SystemUtility::IsAddStatusEffectTypeHPGain(StatusEffectType in_add_type) {
    return in_add_type == StatusEffectType::MaxHpGain || in_add_type == StatusEffectType::FieldItemMaxHpGain;
}

}
