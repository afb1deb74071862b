/*
 * Computes the combat power of one fighter. PowerOf first sums the status values of the character,
 * its potential, the player's rank and the equipment, then lets the style change this sum, and
 * finally turns it into a number to which the levels of skills and abilities are added. Levels
 * aren't stored but derived from experience, by looking up the tables with Reached.
 */
#include "engine/core/Numbers.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/StatusCurves.h"
#include "localserver/Teams.h"

namespace localserver {

using namespace solvane;

// Among the rows that `fits` accepts, returns the one for the highest level that `exp` reaches.
template <class Row, class Exp>
static Row Reached(const TableRows<Row>& rows, Exp Row::* needed, int64_t exp, auto fits) {
    // The rows may be in any order, as the largest threshold within `exp` wins: with thresholds of
    // 0, 100 and 300, an `exp` of 250 picks 100. Of equal thresholds the later row wins. If no row
    // fits, the result is a default-constructed row, which is why a copy is returned and not a
    // reference.
    const Row* reached = nullptr;
    for (const Row& row : rows)
        if (fits(row) && row.*needed <= exp && (!reached || row.*needed >= reached->*needed)) reached = &row;
    return reached ? *reached : Row();
}

static BattleStatus StatusOf(GameServer& server, const UserInfo::EquipData& piece) {
    const auto* kind = server.Find<&EquipMasterData::equipId>("EquipMaster", piece.equipId);
    if (!kind) return {};
    const auto fits = [&](const auto& row) {
        return row.equipType == kind->equipType && row.rarity == kind->rarity;
    };
    const int level = Reached(server.Rows<EquipLevelMasterData>("EquipLevelMaster"),
                              &EquipLevelMasterData::exp, piece.exp, fits)
                          .level;
    // The level cap of a fully limit-broken piece of this type and rarity, not the cap of this
    // particular piece. StatusCurves needs it as the upper end next to the current level.
    int most = 0;
    for (const auto& row : server.Rows<EquipLevelCapMasterData>("EquipLevelCapMaster"))
        if (fits(row) && row.releaseNum == GameDefine::EQUIP_LIMIT_BREAK_MAX) most = row.levelCap;
    return StatusCurves::Of(*kind, level, most);
}

static BattleStatus PotentialOf(GameServer& server, const UserInfo::CharacterData& character) {
    BattleStatus status;
    for (auto row : server.FindAll<&PotentialReleaseMasterData::character_id>("PotentialReleaseMaster",
                                                                              character.characterId)) {
        // Releases add up: a potential of 3 counts the rows for 1, 2 and 3 and skips those for 4
        // and above.
        if (row->potential_release_num > character.potential) continue;
        for (auto [type, stat] :
             {std::pair(1, &BattleStatus::hp), {2, &BattleStatus::atk}, {3, &BattleStatus::def}})
            if (row->potential_release_type == type) status.*stat += row->value;
    }
    return status;
}

int PowerOf(GameServer& server, const PlayerAccount& player, const Fighter& fighter,
            const std::vector<UserInfo::SkillData>& abilities) {
    const auto any = [](const auto&) { return true; };
    const auto* style = server.Find<&StyleMasterData::style_id>("StyleMaster", fighter.style.styleId);
    const auto* character =
        server.Find<&CharacterMasterData::character_id>("CharacterMaster", fighter.character.characterId);
    if (!style || !character) return 0;
    BattleStatus status =
        StatusCurves::Of(*character, Reached(server.Rows<CharacterLevelMasterData>("CharacterLevelMaster"),
                                             &CharacterLevelMasterData::exp, fighter.character.exp, any)
                                         .level);
    const auto rank = Reached(server.Rows<PlayerRankMasterData>("PlayerRankMaster"),
                              &PlayerRankMasterData::need_experience, player.info.userData.exp, any);
    status = status + PotentialOf(server, fighter.character) +
             BattleStatus{.hp = rank.hp_bonus, .atk = rank.atk_bonus, .def = rank.def_bonus};
    for (const UserInfo::EquipData& piece : fighter.equipment)
        status = status + StatusOf(server, piece);

    const auto isRare = [&](const auto& row) { return row.rarity == style->rarity; };
    const int level = Reached(server.Rows<StyleLevelMasterData>("StyleLevelMaster"),
                              &StyleLevelMasterData::exp, fighter.style.exp, isRare)
                          .level;
    int most = 1;
    for (const auto& row : server.Rows<StyleAwakeningMasterData>("StyleAwakeningMaster"))
        if (isRare(row) && row.awakeningReleaseNum == GameDefine::LIMIT_BREAK_MAX) most = row.levelCap;
    MasteryBonusMasterData mastery;
    // Takes the bonus for the fighter's own style type. If several match, the last one replaces
    // the others; they aren't summed.
    for (int id : MasteryBonuses(server, player))
        if (const auto* row = server.Find<&MasteryBonusMasterData::masteryBonusId>("MasteryBonusMaster", id);
            row && row->styleType == style->style_type)
            mastery = *row;
    // Comes after all additions above, so `status` already includes rank and equipment when the
    // style is applied.
    StatusCurves::ApplyStyle(*style, level, most, mastery.hpBonus, mastery.atkBonus, mastery.defBonus,
                             status);

    // Summed in 64 bits and clamped to the range of int at the end, so huge levels can't wrap
    // around to a negative power.
    int64_t power = StatusCurves::Power(status);
    for (const auto& row : server.Rows<SkillMasterData>("SkillMaster")) {
        const SkillType type{row.skill_type};
        // Active skills of other types add nothing. The abilities further down count without such
        // a filter.
        if (type != SkillType::SA && type != SkillType::Grapple && type != SkillType::Special) continue;
        for (const UserInfo::SkillData& skill : fighter.style.activeSkillList)
            if (skill.skillId == row.skillId) power += StatusCurves::powerOfLevel * skill.level;
    }
    for (const UserInfo::SkillData& ability : abilities)
        power += StatusCurves::powerOfLevel * ability.level;
    return SaturatingCast<int>(power);
}

}
