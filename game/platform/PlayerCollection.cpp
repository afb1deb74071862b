/*
 * Reads and changes the player's own state, which the functions reach through Owned(), and looks
 * up the game's rules in the master data. Values that follow from others, such as a level from
 * experience, are stored beside their source, so the setters for experience update both together.
 * Where a master row is missing, the level, soul type, enemy power and cost functions fall back to
 * a fixed value instead of failing. Party equipment is kept on two sides, as ids in the party's
 * slots and as marks on the pieces, and UpdatePartyEquipPartyUseStatus brings the marks in line
 * after a change.
 */
#include "game/platform/PlayerCollection.h"

#include "game/core/LocalizeManager.h"
#include "game/data/EquipCellData.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"

namespace solvane {
namespace {

// Returns a reference to the live state, so that changes made through it take effect at once.
SystemParameters& Owned() { return *GameDataAccessor::instance()->system; }

}

bool SystemUtility::HasCharacter(int character_id) {
    return std::ranges::find(Owned().character, character_id, &CharacterParameter::character_id) !=
           Owned().character.end();
}

// Doesn't look for an existing entry: a second call with the same id adds a second one.
// HasCharacter tells beforehand.
void SystemUtility::AddCharacter(int character_id) {
    Owned().character.push_back({.character_id = character_id, .level = 1});
}

bool SystemUtility::HasStyle(int style_id) {
    return std::ranges::find(Owned().style, style_id, &StyleParameter::style_id) != Owned().style.end();
}

void SystemUtility::AddStyle(int style_id) { AddStyle(style_id, GetUnixTime()); }

void SystemUtility::AddStyle(int style_id, int64_t acquisition_date) {
    StyleParameter added(style_id, acquisition_date);
    auto master = MasterDataAccessor::instance();
    // The style starts with each skill of its skill set at level 1. Without a master row it's
    // still added, but with no active skills.
    if (auto row = master->GetStyleMaster(style_id))
        for (auto skill : master->GetSkillSetMaster(row->skill_set_id))
            added.active_skill.push_back({.skill_id = skill->skillId, .level = 1});
    Owned().style.push_back(std::move(added));
    // Must come after the push_back, so that the new style is already in the list when the bonuses
    // are calculated.
    GameDataAccessor::instance()->CalcStyleLevelBonusParameters();
}

bool SystemUtility::CanAddPartyMember() {
    // at() throws if party_index is out of range. A negative index becomes a huge size_t, so it
    // throws too.
    const auto& slots = Owned().party.at(size_t(Owned().user.party_index)).party_style_parameters;
    const auto members =
        std::ranges::count_if(slots, [](const PartyStyleParameter& slot) { return slot.style_id > 0; });
    // Compare with the number of characters, not styles: a character can be in the party only once.
    return members < GameDefine::PARTY_MEMBER_MAX && members < std::ssize(Owned().character);
}

void SystemUtility::AddCostume(int in_costume_id) {
    auto& costumes = Owned().costume;
    // Costumes are held as plain ids without duplicates, so adding an owned costume changes
    // nothing.
    if (std::ranges::find(costumes, in_costume_id) == costumes.end()) costumes.push_back(in_costume_id);
}

void SystemUtility::AddEquipments(const std::vector<ClientAPI::UserInfo::EquipData>& inEquipDatas) {
    for (const ClientAPI::UserInfo::EquipData& data : inEquipDatas)
        Owned().equipments.emplace_back().SetEquipData(data);
}

void SystemUtility::RemoveEquipments(const std::vector<int64_t>& inInstanceIds) {
    // The set lets a single pass over the equipment remove all the pieces. Ids that match no piece
    // are ignored.
    std::set<int64_t> removed(inInstanceIds.begin(), inInstanceIds.end());
    std::erase_if(Owned().equipments, [&](auto& piece) { return removed.contains(piece.instance_id); });
}

// inExp is the new total, not a gain. The level is stored in the piece, so it has to be
// recalculated here or it would no longer match the experience. An unknown id is ignored.
void SystemUtility::SetEquipmentExp(int64_t inInstanceId, int64_t inExp) {
    EquipParameter* piece = GameDataAccessor::instance()->GetEquipParameter(inInstanceId);
    if (!piece) return;
    piece->exp = inExp;
    CalcEquipmentLevel(*piece);
}

void SystemUtility::SetEquipmentExtraAbilityReleaseNum(int64_t inInstanceId, int inReleaseNum) {
    if (auto* piece = GameDataAccessor::instance()->GetEquipParameter(inInstanceId))
        piece->extra_ability_release_num = uint8_t(inReleaseNum);
}

void SystemUtility::SetEquipmentReleaseNum(int64_t inInstanceId, int inReleaseNum) {
    if (auto* piece = GameDataAccessor::instance()->GetEquipParameter(inInstanceId))
        piece->level_release_num = uint8_t(inReleaseNum);
}

void SystemUtility::SetPlayerExp(int inExp) {
    // The row is looked up by total experience. If there is none, the rank becomes 1 and the bonus
    // gets a null pointer in place of a row's data.
    auto row = MasterDataAccessor::instance()->GetRankMasterFromExp(inExp);
    Owned().user.exp = inExp;
    Owned().user.rank = row ? row->rank : 1;
    Owned().player_rank_bonus.SetData(row ? &*row : nullptr);
}

void SystemUtility::SetCharacterExp(const std::vector<ClientAPI::CharacterExp>& in_character_exp_list) {
    for (const ClientAPI::CharacterExp& gained : in_character_exp_list)
        if (auto* character = GameDataAccessor::instance()->GetCharacterParameter(gained.characterId)) {
            // Despite the loop variable's name, exp is the new total and replaces the old value.
            // The level is derived from the same total. Characters that the player doesn't own are
            // skipped.
            character->exp = gained.exp;
            character->level = MasterDataAccessor::instance()->GetCharacterCurrentLevel(gained.exp);
        }
}

void SystemUtility::UpdateEquipPartyUseStatus(int64_t in_instance_id, int in_party_num,
                                              EquipPatyUseStatusType in_party_type, bool in_is_equip) {
    EquipParameter* piece = GameDataAccessor::instance()->GetEquipParameter(in_instance_id);
    if (!piece) return;
    std::string mark = std::to_string(in_party_num + int(in_party_type));
    // Erasing first keeps a mark from appearing twice, so equipping a piece again in the same
    // party is harmless. For unequipping, this line is the whole work.
    std::erase(piece->partyUseStatus, mark);
    if (in_is_equip) piece->partyUseStatus.push_back(mark);
}

// Collects the ids member by member, in slot order. Members without a style and slots with id 0
// are left out, so a position in the result doesn't tell the slot. An index outside the party list
// gives an empty result.
std::vector<int64_t> SystemUtility::GetPartyEquipInstansIds(int in_party_num) {
    std::vector<int64_t> worn;
    if (in_party_num < 0 || in_party_num >= int(Owned().party.size())) return worn;
    for (const PartyStyleParameter& member : Owned().party[size_t(in_party_num)].party_style_parameters)
        if (member.style_id != 0)
            std::ranges::copy_if(member.equip_instance_ids, std::back_inserter(worn),
                                 [](int64_t id) { return id != 0; });
    return worn;
}

void SystemUtility::UpdatePartyEquipPartyUseStatus(int in_party_num, std::vector<int64_t> in_pre_instance_ids,
                                                   const std::vector<int64_t>& in_instance_ids) {
    // The old ids are the function's own copy, because the loop uses them up: each id that is
    // still worn is struck off, and what remains has been taken off. For example, with old ids
    // {11, 12, 13} and new ids {12, 0, 14}, 12 is struck off, 0 is skipped as an empty slot and 14
    // gets the party's mark. 11 and 13 remain and lose theirs.
    auto& before = in_pre_instance_ids;
    for (int64_t id : in_instance_ids) {
        if (id == 0) continue;
        auto kept = std::ranges::find(before, id);
        if (kept != before.end())
            before.erase(kept);
        else
            UpdateEquipPartyUseStatus(id, in_party_num, EquipPatyUseStatusType::Normal, true);
    }
    for (int64_t id : before)
        UpdateEquipPartyUseStatus(id, in_party_num, EquipPatyUseStatusType::Normal, false);
}

bool SystemUtility::IsEquipableCostume(
    const MasterRow<CharacterCostumeMasterData>& inCostumeMaster,
    const MasterRow<AnotherCharacterMasterData>& inAnotherCharacterMaster) {
    if (!inCostumeMaster || !inAnotherCharacterMaster) return false;
    // Group 0 means that the costume isn't tied to a group, so any character with a master row can
    // wear it. Otherwise the character must be listed in the group.
    if (inCostumeMaster->conCharacterGroupId == 0) return true;
    auto wearers =
        MasterDataAccessor::instance()->GetConCharacterGroupMasters(inCostumeMaster->conCharacterGroupId);
    return std::ranges::any_of(wearers, [&](const auto& row) {
        return row->anotherCharacterId() == inAnotherCharacterMaster->another_character_id;
    });
}

// Builds the map from the costume's type, which selects the parts, and costumeTopType, which tells
// how the body is divided. An unknown costume, or a type above Head, gives an empty map.
std::map<ModelType, MasterRow<CostumeModelMasterData>> SystemUtility::GetCostumeModels(int in_costume_id) {
    auto master = MasterDataAccessor::instance();
    auto costume = master->GetCostumeMasterData(in_costume_id);
    std::map<ModelType, MasterRow<CostumeModelMasterData>> models;
    if (!costume || costume->costumeType > CostumeType::Head) return models;
    auto add = [&](ModelType type, int modelId) {
        auto row = master->GetCostumeModelMasterData(modelId);
        // A part whose model row is missing still gets an entry, with a default row. So a missing
        // key means that the costume has no such part, not that its data wasn't found.
        models[type] = row ? row : MasterRow(CostumeModelMasterData());
    };
    // A TAndBSet is one model, whose id is in `top`. TAndB is two separate models from `top` and
    // `bottom`. Other divisions add nothing here.
    auto addTop = [&] {
        if (costume->costumeTopType == ModelDivisionType::TAndBSet) add(ModelType::TAndBSet, costume->top);
        if (costume->costumeTopType != ModelDivisionType::TAndB) return;
        add(ModelType::Tops, costume->top);
        add(ModelType::Bottoms, costume->bottom);
    };
    auto addHead = [&] {
        add(ModelType::Head, costume->head);
        add(ModelType::Face, costume->face);
    };
    switch (costume->costumeType) {
    case CostumeType::NotEquip:
    case CostumeType::Style:
        // For a full costume, the division decides between one Style model and separate parts.
        // With Style, the map holds Style and Glasses. With TAndB, it holds Head, Face, Tops,
        // Bottoms and Glasses, as addHead and addTop both apply.
        if (costume->costumeTopType == ModelDivisionType::Style) add(ModelType::Style, costume->top);
        if (costume->costumeTopType == ModelDivisionType::TAndBSet ||
            costume->costumeTopType == ModelDivisionType::TAndB)
            addHead();
        addTop();
        add(ModelType::Glasses, costume->glasses);
        break;
    case CostumeType::TandB:
        addTop();
        break;
    case CostumeType::Tops:
        add(ModelType::Tops, costume->top);
        break;
    case CostumeType::Bottoms:
        add(ModelType::Bottoms, costume->bottom);
        break;
    case CostumeType::Glasses:
        add(ModelType::Glasses, costume->glasses);
        break;
    case CostumeType::Head:
        addHead();
        add(ModelType::Glasses, costume->glasses);
        break;
    default:
        break;
    }
    return models;
}

int SystemUtility::GetStyleMaxLevel(uint8_t rarity) {
    return GetStyleMaxLevel(rarity, GameDefine::LIMIT_BREAK_MAX);
}

// Without a row for this rarity and awakening the cap is 1, the level at which AddStyle starts its
// skills and AddCharacter its characters.
int SystemUtility::GetStyleMaxLevel(uint8_t rarity, int awakening) {
    auto row = MasterDataAccessor::instance()->GetStyleAwakeningMaster(rarity, awakening);
    return row ? row->levelCap : 1;
}

// Checks the number before the cast, as a cast alone would accept any byte and produce a SoulType
// with no name. Other numbers are logged and become Normal.
SoulType SystemUtility::CastToSoulType(uint8_t inSoulType) {
    if (inSoulType == uint8_t(SoulType::Normal) || inSoulType == uint8_t(SoulType::Memory))
        return SoulType(inSoulType);
    log::Warning("Cannot cast [{0}] to [SoulType]. Rewrite to [Normal]", inSoulType);
    return SoulType::Normal;
}

SoulType SystemUtility::GetSoulType(int inEquipId) {
    if (auto row = MasterDataAccessor::instance()->GetEquipMaster(inEquipId))
        return CastToSoulType(row->equipType);
    log::Warning("Master not found. Rewrite to [Normal]");
    return SoulType::Normal;
}

// Takes an index from 0, unlike slotNum, which starts at 1. Indexes below EQUIP_NORMAL_MAX are
// normal and the rest up to EQUIP_MAX are for memory souls. An index outside the range is logged
// and counts as Normal.
SoulType SystemUtility::GetSlotSoulType(int inSlotIndex) {
    if (inSlotIndex >= 0 && inSlotIndex < GameDefine::EQUIP_MAX)
        return inSlotIndex < GameDefine::EQUIP_NORMAL_MAX ? SoulType::Normal : SoulType::Memory;
    log::Warning("Cannot cast [{0}] to [SoulType]. Rewrite to [Normal]", inSlotIndex);
    return SoulType::Normal;
}

void SystemUtility::SoulTypeByCondition(const std::vector<ClientAPI::StyleEquipData>& inSource,
                                        std::vector<ClientAPI::StyleEquipData>& outNormal,
                                        std::vector<ClientAPI::StyleEquipData>& outMemory) {
    outNormal.clear();
    outMemory.clear();
    for (const ClientAPI::StyleEquipData& slot : inSource) {
        // Subtracting 1 turns the slot number into an index. Slot 5 has index 4 and stays in
        // outNormal, while slot 6 has index 5 and goes to outMemory as 6 - 5 = 1. Because of
        // GetSlotSoulType's fallback, a number out of range lands in outNormal unchanged.
        if (GetSlotSoulType(slot.slotNum - 1) == SoulType::Normal)
            outNormal.push_back(slot);
        else
            outMemory.push_back({slot.slotNum - GameDefine::EQUIP_NORMAL_MAX, slot.equipInsId});
    }
}

// Returns 0 if there is no row for this combination. IsEquipMaxLevel is then false for a piece of
// level 1 or higher.
int SystemUtility::GetEquipMaxLevel(uint8_t inLimitBreakNum, uint8_t inRarity, SoulType inSoulType) {
    auto row = MasterDataAccessor::instance()->GetEquipLevelCapUnlockMasterData(inLimitBreakNum, inRarity,
                                                                                uint8_t(inSoulType));
    return row ? row->levelCap : 0;
}

int SystemUtility::GetEquipMaxLevel(uint8_t inRarity, SoulType inSoulType) {
    return GetEquipMaxLevel(GameDefine::EQUIP_LIMIT_BREAK_MAX, inRarity, inSoulType);
}

bool SystemUtility::IsEquipMaxLevel(const EquipParameter& inEquipParameter, uint8_t inRarity,
                                    SoulType inSoulType) {
    return IsEquipMaxLevel(inEquipParameter.level, inEquipParameter.level_release_num, inRarity, inSoulType);
}

bool SystemUtility::IsEquipMaxLevel(int inLevel, uint8_t inCapUnlockNum, uint8_t inRarity,
                                    SoulType inSoulType) {
    return inLevel == GetEquipMaxLevel(inCapUnlockNum, inRarity, inSoulType);
}

// Ranks the pieces of each soul type separately and joins the two lists, normal slots first. Each
// piece is rated by the battle power it gives on its own, not together with the other chosen
// pieces.
std::vector<int64_t> SystemUtility::GetEquipRecommend(const std::vector<EquipListCellData>& inList,
                                                      int inStyleId) {
    auto best = [&](SoulType type, size_t slots) {
        // Sorted by the battle power that the style would have with the piece of equipment, then by the
        // piece's level, unlocked level caps, acquisition date and id.
        std::vector<std::tuple<int, uint8_t, uint8_t, int64_t, int64_t>> pieces;
        // Cells without a piece or master row are passed over. So are pieces worn by another
        // style, while those that inStyleId already wears stay candidates.
        for (const EquipListCellData& cell : inList) {
            const EquipParameter* piece = cell.parameter();
            if (piece && cell.equipMasterData && cell.equipMasterData->equipType == int(type) &&
                (cell.equipStyleId == 0 || cell.equipStyleId == inStyleId))
                pieces.emplace_back(CalcMultiCoopBattlePower(inStyleId, {piece->instance_id}, {}),
                                    piece->level, piece->level_release_num, piece->acquisition_date,
                                    piece->instance_id);
        }
        // Tuples compare field by field, so a later field counts only when the earlier ones are
        // equal: at equal power, a level 5 piece comes before a level 3 piece. The id comes last
        // and settles remaining ties, which keeps the result independent of the order of inList.
        std::ranges::sort(pieces, std::greater());
        // Cuts the list to the number of slots, or fills it up with zeroed tuples, whose id 0
        // stands for an empty slot. With three normal pieces for five slots, the ids at 3 and 4
        // are 0, and the memory souls still begin at index 5. Resizing before the sort would drop
        // pieces unranked.
        pieces.resize(slots);
        return pieces;
    };
    std::vector<int64_t> ids;
    for (auto& piece : best(SoulType::Normal, GameDefine::EQUIP_NORMAL_MAX))
        ids.push_back(std::get<4>(piece));
    for (auto& piece : best(SoulType::Memory, GameDefine::EQUIP_MEMORYL_MAX))
        ids.push_back(std::get<4>(piece));
    return ids;
}

void SystemUtility::CalcEquipmentLevel(EquipParameter& equipParameter) {
    // Set first, so that the level is 1 if either the equipment's row or the level row is missing.
    equipParameter.level = 1;
    auto master = MasterDataAccessor::instance();
    auto row = master->GetEquipMaster(equipParameter.equip_id);
    auto level =
        row ? master->GetEquipLevelMasterDataByExp(equipParameter.exp, row->rarity, row->equipType) : nullptr;
    if (level) equipParameter.level = level->level;
}

void SystemUtility::AddArenaTicketInfo(const ClientAPI::ArenaTicketInfo& inArenaTicketInfo) {
    Owned().arena_ticket_infos.push_back(inArenaTicketInfo);
}

void SystemUtility::AddArenaTicketInfo(const std::vector<ClientAPI::ArenaTicketInfo>& inArenaTicketInfos) {
    std::ranges::copy(inArenaTicketInfos, std::back_inserter(Owned().arena_ticket_infos));
}

void SystemUtility::RemoveArenaTicketInfo(const std::string& inTicketId) {
    std::erase_if(Owned().arena_ticket_infos, [&](auto& ticket) { return ticket.ticketId == inTicketId; });
}

bool SystemUtility::CheckHaveArenaTicket(const std::string& inTicketId) {
    return GameDataAccessor::instance()->GetArenaTicketInfo(inTicketId) != nullptr;
}

// Requires that the daily ticket hasn't been created, that there are enough reputation points, and
// that there is room for one more ticket. It only checks; nothing is spent here.
bool SystemUtility::IsCreatableArebaTicket() {
    return !Owned().daily_create_ticket &&
           GetItemNum(GameDefine::ARENA_REPUTATION_POINT_ITEM_ID) >=
               GameDefine::CREATE_TICKET_ARENA_REPUTATION_POINT &&
           int(Owned().arena_ticket_infos.size()) < GameDefine::ARENA_TICKET_MAX;
}

int SystemUtility::GetArenaEnemyPower(int inEnemyId) {
    auto row = MasterDataAccessor::instance()->GetEnemyStatusMaster(inEnemyId);
    return row ? row->hp + row->atk + row->def : 0;
}

ArenaTicketCellData
SystemUtility::CreateArenaTicketListCellData(const ClientAPI::ArenaTicketInfo& inArenaTicketInfo,
                                             bool inIsCalcPower) {
    const ClientAPI::ArenaTicketInfo& ticket = inArenaTicketInfo;
    ArenaTicketCellData cell;
    ArenaTicketParameter& shown = cell.parameter;
    shown.ticketId = ticket.ticketId;
    shown.grade = ClientAPI::ArenaTicketGrade(ticket.grade);
    shown.getType = ClientAPI::ArenaTicletGetType(ticket.getType);
    shown.clear = ticket.clear;
    shown.share = ticket.share;
    shown.shareCnt = ticket.shareCnt;
    shown.creator = ticket.creator;
    // Works on a copy so that the boss can be added without changing the ticket. The boss is
    // therefore the last entry of enemyList and is part of the power.
    std::vector<int> enemies = ticket.enemyIdList;
    enemies.push_back(ticket.bossEnemyId);
    for (int id : enemies) {
        cell.enemyList.push_back(MasterDataAccessor::instance()->GetEnemyData(id));
        // The power is the sum over the enemies, counting an id once for each time it occurs. An
        // enemy without a status row adds 0. If inIsCalcPower is false, the power keeps its
        // default.
        if (inIsCalcPower) shown.power += GetArenaEnemyPower(id);
    }
    return cell;
}

ArenaBattleCost SystemUtility::GetArenaBattleCost(ClientAPI::ArenaTicketGrade grade,
                                                  ClientAPI::ArenaTicletGetType getType, bool clear) {
    const auto row = MasterDataAccessor::instance()->GetArenaTicketGradeMasterData(int(grade));
    if (clear)
        return {GameDefine::ARENA_RETRY_POINT_ITEM_ID, row ? row->consumeRetryPoint : 0,
                row ? row->consumeStone : 0};
    // The test for a missing row also protects the next line, which reads the row only when the
    // battle isn't free.
    const bool is_free = !row || getType == ClientAPI::ArenaTicletGetType::Create;
    return {GameDefine::ARENA_REPUTATION_POINT_ITEM_ID, is_free ? 0 : row->consumeSharePlayReputationPoint};
}

std::string SystemUtility::GetArenaShareCountString(int64_t inShareCnt) {
    auto texts = LocalizeManager::instance();
    // The limit itself is still shown exactly. Only counts above it are shown as the limit with a
    // plus sign.
    if (inShareCnt <= GameDefine::ARENA_SHARE_COUNT_VIEW_MAX) return texts->ToStringInteger(inShareCnt);
    return texts->ToStringInteger(GameDefine::ARENA_SHARE_COUNT_VIEW_MAX) + "+";
}

}
