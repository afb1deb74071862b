/*
 * Converts team records from several modes into two common forms. In a player's team the index in
 * `members` is the number of the place, so empty places keep their entries. An opponent's team is
 * a map from place to style without the empty places. Whether a place counts as taken depends on
 * IsMember, which looks up the style id in the master data.
 */
#include "game/modes/team-editor/TeamData.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusEffectData.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/platform/IconAddresses.h"

namespace solvane {

// `eventId` keeps its default of 0 here, for which EventBonusOf returns an empty list.
TeamData::TeamData(const ClientAPI::IoTeamStruggleTeamData& team)
    : teamNum(team.teamNum), formationId(team.formationId) {
    for (const auto& member : team.detailList)
        members.push_back({.style_id = member.styleId,
                           .costume_datas = member.costumeList,
                           .equip_instance_ids = ClientAPI::EquipmentOf(member),
                           .ability_ids = member.abilityIdList});
}

TeamData::TeamData(const ClientAPI::PartyFormationData& team)
    : teamNum(team.teamNum), formationId(team.formationId),
      eventId(GameDataAccessor::instance()->system->union_struggle_data.eventId) {
    for (const auto& member : team.detailList) {
        // A negative id becomes 0, so -1 turns into 0 while 101 stays as it is.
        members.push_back({.style_id = std::max(member.styleId, 0),
                           .costume_datas = member.costumeList,
                           .equip_instance_ids = member.slotEquipInsIdList,
                           .ability_ids = member.abilityIdList});
        // Cuts or extends the list to EQUIP_MAX entries, so code that reads it by slot finds an
        // entry for every slot.
        members.back().equip_instance_ids.resize(GameDefine::EQUIP_MAX);
    }
}

bool TeamData::IsMember(int style) { return bool(MasterDataAccessor::instance()->GetStyleMaster(style)); }

int TeamData::CountMembers() const {
    return int(std::ranges::count_if(members, &IsMember, &PartyStyleParameter::style_id));
}

// Compares the plain id and doesn't ask IsMember. With the ids 101, 0, 0, a search for 0 gives 1,
// the first empty place.
int TeamData::PlaceOf(int style) const {
    const auto found = std::ranges::find(members, style, &PartyStyleParameter::style_id);
    return found == members.end() ? -1 : int(found - members.begin());
}

int TeamData::Power() const {
    int power = 0;
    for (const PartyStyleParameter& member : members)
        if (IsMember(member.style_id))
            power += SystemUtility::CalcMultiCoopBattlePower(member.style_id, member.equip_instance_ids,
                                                             member.ability_ids);
    return power;
}

// The records hold no level, so it is derived from the experience and the rarity of the style. The
// master row is used without a null check, so callers must test the id with IsMember first.
static StyleParameter StyleOf(int id, int64_t exp, int awakening) {
    const auto master = MasterDataAccessor::instance();
    StyleParameter style(id, 0);
    style.level = master->GetStyleGetLevel(exp, master->GetStyleMaster(id)->rarity);
    style.exp = exp;
    style.awakening = uint8_t(awakening);
    return style;
}

OpponentTeamData::OpponentTeamData(const ClientAPI::IoOpponentInfo& opponent)
    : formationId(opponent.formationId) {
    // The key is the place from the record, not the position in the list. If two entries name the
    // same place, the later one replaces the earlier one.
    for (const auto& member : opponent.detailList)
        if (TeamData::IsMember(member.style.styleId))
            members[member.teamIndex] =
                StyleOf(member.style.styleId, member.style.exp, member.style.awakening);
}

OpponentTeamData::OpponentTeamData(const ClientAPI::PartyFormationInsData& team)
    : formationId(team.formationId) {
    for (const auto& member : team.detailList)
        if (TeamData::IsMember(member.styleInfo.styleId))
            members[member.partyIndex] =
                StyleOf(member.styleInfo.styleId, member.styleInfo.exp, member.styleInfo.awakening);
}

// Stops at the first effect that targets this style, so the list has at most one entry. The lookup
// uses the current time, so a later call can give a different result.
std::vector<EventSpecialEffectData> EventBonusOf(int event, int style) {
    if (event <= 0) return {};
    for (const auto& row : MasterDataAccessor::instance()->GetEventSpecialEffectMasterDatas(
             event, GameDataAccessor::instance()->system->GetNowTime()))
        if (row->type == int(EventSpecialEffectData::Target::Style) && row->targetId == style)
            return {
                {row, SystemUtility::GetEventSpecialEffectIconName(StatusEffectType(row->statusEffectId))}};
    return {};
}

}
