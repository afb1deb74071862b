/*
 * Carries out edits of a team in the same steps for each mode: check the day, send the change, and
 * write it into the local record only if the server accepts it. EditedTeam holds these steps,
 * while TeamConflictTeam and UnionTeam supply the requests and the access to their records. Get
 * returns a copy, so a change takes effect only through Set. All places and members are addressed
 * by their index in the team, but most requests name a member by style.
 */
#include "game/modes/team-editor/EditedTeam.h"

#include "game/data/GameDataAccessor.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

// Sending the player's changes

// Returns whether the server has accepted the change. Cancels the caller if the menu has closed meanwhile and
// destroyed this object.
Task<bool> EditedTeam::IsAccepted(Task<bool> sent) {
    const bool is_accepted = co_await sent;
    // This must come before any use of a member after the wait. The exception also ends the
    // calling coroutine, so the code after IsAccepted can use this object.
    if (IsDestroyed()) throw Cancelled();
    co_return is_accepted;
}

// Returns the costumes that the player has chosen for a style. Uses the first of the player's parties in
// which the style has costumes.
static std::vector<ClientAPI::UserInfo::CostumeData> CostumesOf(int style) {
    // Parties where the style has no costumes are skipped, so a later party can still supply them.
    // If none does, the result is empty.
    for (const auto& party : GameDataAccessor::instance()->system->party)
        for (const PartyStyleParameter& member : party.party_style_parameters)
            if (member.style_id == style && !member.costume_datas.empty()) return member.costume_datas;
    return {};
}

Task<bool> EditedTeam::ChangeMembers(std::vector<int> styles) {
    co_await CheckDay();
    std::vector<ClientAPI::TeamIndexData> members;
    // The index is the size before the insertion, so styles {11, 0, 12} become places 0, 1 and 2.
    // The empty place is sent too, with style 0.
    for (int style : styles)
        members.push_back({int(members.size()), style});
    if (!co_await IsAccepted(SendMembers(members))) co_return false;
    // Read the team after the wait, not before, so that Set doesn't write back a state from before
    // the request.
    TeamData team = Get();
    // Equipment belongs to the place in the team, so a new member takes over the equipment. Costumes belong
    // to the member.
    for (const ClientAPI::TeamIndexData& member : members) {
        // `at` throws if there are more styles than places in the team. Places without an entry in
        // `styles` stay as they are.
        PartyStyleParameter& place = team.members.at(size_t(member.teamIndex));
        place.style_id = member.styleId;
        place.costume_datas = CostumesOf(member.styleId);
    }
    Set(team);
    co_return true;
}

Task<bool> EditedTeam::ChangeFormation(int formation) {
    co_await CheckDay();
    if (!co_await IsAccepted(SendFormation(formation))) co_return false;
    TeamData team = Get();
    team.formationId = formation;
    Set(team);
    co_return true;
}

Task<bool> EditedTeam::ChangeAbilities(int place, std::vector<int> abilities) {
    co_await CheckDay();
    // The request names the member by style, whereas the local change below uses the place.
    const int style = Get().members.at(size_t(place)).style_id;
    if (!co_await IsAccepted(SendAbilities(style, abilities))) co_return false;
    TeamData team = Get();
    team.members.at(size_t(place)).ability_ids = std::move(abilities);
    Set(team);
    co_return true;
}

Task<bool> EditedTeam::ChangeEquips(int place, std::vector<int64_t> pieces) {
    co_await CheckDay();
    // Keep the member as it was: its old pieces are needed at the end, when the team no longer
    // contains them.
    const PartyStyleParameter before = Get().members.at(size_t(place));
    std::vector<ClientAPI::StyleEquipData> slots;
    for (int i = 0; i < rules.slots; ++i)
        slots.push_back({i + 1, pieces.at(size_t(i))});
    if (!co_await IsAccepted(SendEquips(before.style_id, std::move(slots)))) co_return false;
    TeamData team = Get();
    // Take the pieces from everyone, including this member, before assigning them. In the other
    // order, the loop would also clear the slots just filled. Zeros in `pieces` do no harm, as
    // they match only slots that are already empty.
    for (PartyStyleParameter& member : team.members)
        for (int64_t& worn : member.equip_instance_ids)
            if (std::ranges::count(pieces, worn) > 0) worn = 0;
    team.members.at(size_t(place)).equip_instance_ids = pieces;
    Set(team);
    // MarkWorn looks at the stored team, so both calls must follow Set. If the member changes from
    // {5, 6} to {6, 7}, the first call unmarks 5 and keeps 6 marked, and the second marks 6 and 7.
    MarkWorn(before.equip_instance_ids);
    MarkWorn(pieces);
    co_return true;
}

void EditedTeam::MarkWorn(const std::vector<int64_t>& pieces) const {
    const TeamData team = Get();
    for (int64_t piece : pieces) {
        // A piece counts as worn if any member has it, not just the one that was edited.
        const bool is_worn = std::ranges::any_of(team.members, [&](const PartyStyleParameter& member) {
            return std::ranges::count(member.equip_instance_ids, piece) > 0;
        });
        SystemUtility::UpdateEquipPartyUseStatus(piece, team.teamNum, rules.mark, is_worn);
    }
}

// The team for team conflicts

TeamConflictTeam::TeamConflictTeam(Record record, std::function<Task<>()> checkLoginTime)
    : EditedTeam({.membersGuide = KeyGuideType::TeamConflictPrepareParty,
                  .formationGuide = KeyGuideType::TeamConflictPrepareFormation,
                  .abilitiesGuide = KeyGuideType::TeamConflictPrepareAbility,
                  .equipsGuide = KeyGuideType::TeamConflictPrepareEquip,
                  .slots = GameDefine::EQUIP_MAX,
                  .mark = EquipPatyUseStatusType::TeamConflict,
                  .needsMember = true,
                  .keepsWearer = true}),
      record_(std::move(record)), checkLoginTime_(std::move(checkLoginTime)) {}

std::vector<int> TeamConflictTeam::Formations() const {
    return GameDataAccessor::instance()->system->team_conflict_data.formation_list;
}

void TeamConflictTeam::Set(const TeamData& team) {
    // The record is fetched through the function at each use, so no reference to it is kept across
    // a wait.
    ClientAPI::IoTeamStruggleTeamData& record = record_();
    record.formationId = team.formationId;
    for (size_t i = 0; i < team.members.size(); ++i) {
        auto& member = record.detailList.at(i);
        member.styleId = team.members[i].style_id;
        member.costumeList = team.members[i].costume_datas;
        member.abilityIdList = team.members[i].ability_ids;
        const auto slots = ClientAPI::SlotsOf(member);
        // SlotsOf gives pointers to the separate slot fields of the record, so writing through
        // them changes the record itself. The team must have an entry for each of these slots, or
        // `at` throws.
        for (size_t slot = 0; slot < slots.size(); ++slot)
            *slots[slot] = team.members[i].equip_instance_ids.at(slot);
    }
}

Task<bool> TeamConflictTeam::SendMembers(std::vector<ClientAPI::TeamIndexData> members) {
    // Only whether there is a result counts here. The local record is updated by the caller
    // through Set, not from the response.
    co_return bool(co_await Change<TeamStruggleChangeTeamMemberAPI>(Get().teamNum, std::move(members)));
}

Task<bool> TeamConflictTeam::SendFormation(int formation) {
    co_return bool(co_await Change<TeamStruggleChangeTeamFormationAPI>(Get().teamNum, formation));
}

Task<bool> TeamConflictTeam::SendAbilities(int style, std::vector<int> abilities) {
    co_return bool(co_await Change<TeamStruggleChangeAbilityAPI>(Get().teamNum, style, std::move(abilities)));
}

Task<bool> TeamConflictTeam::SendEquips(int style, std::vector<ClientAPI::StyleEquipData> slots) {
    co_return bool(co_await Change<TeamStruggleChangeEquipmentAPI>(Get().teamNum, style, std::move(slots)));
}

// The team for union events

static int UnionEvent() { return GameDataAccessor::instance()->system->union_struggle_data.eventId; }

// There is no function for the day check here, so CheckDay of the base class applies and changes
// go ahead without it.
UnionTeam::UnionTeam(Record record)
    : EditedTeam({.membersGuide = KeyGuideType::UnionDecisiveBattlePrepareParty,
                  .formationGuide = KeyGuideType::UnionDecisiveBattlePrepareFormation,
                  .abilitiesGuide = KeyGuideType::UnionDecisiveBattlePrepareAbility,
                  .equipsGuide = KeyGuideType::UnionDecisiveBattlePrepareEquip,
                  .slots = GameDefine::EQUIP_NORMAL_MAX,
                  .mark = EquipPatyUseStatusType::UnionConflict,
                  .needsMember = false,
                  .keepsWearer = false}),
      record_(std::move(record)) {}

// Returns the player's formations for team conflicts. A player who hasn't taken part in a team conflict gets
// the first four formations.
std::vector<int> UnionTeam::Formations() const {
    const auto& known = GameDataAccessor::instance()->system->team_conflict_data.formation_list;
    return known.empty() ? std::vector{23000001, 23000002, 23000003, 23000004} : known;
}

// Costumes in `team` aren't copied, so those that ChangeMembers fills in have no effect on this
// record.
void UnionTeam::Set(const TeamData& team) {
    ClientAPI::PartyFormationData& record = record_();
    record.formationId = team.formationId;
    for (size_t i = 0; i < team.members.size(); ++i) {
        auto& member = record.detailList.at(i);
        member.styleId = team.members[i].style_id;
        member.abilityIdList = team.members[i].ability_ids;
        member.slotEquipInsIdList = team.members[i].equip_instance_ids;
    }
}

Task<bool> UnionTeam::SendMembers(std::vector<ClientAPI::TeamIndexData> members) {
    co_return bool(
        co_await Change<UnionStruggleChangeTeamMemberAPI>(UnionEvent(), Get().teamNum, std::move(members)));
}

Task<bool> UnionTeam::SendFormation(int formation) {
    // Choosing the present formation again needs no request. It still counts as accepted, so the
    // caller goes on as usual.
    if (formation == Get().formationId) co_return true;
    co_return bool(co_await Change<UnionStruggleChangeFormationAPI>(UnionEvent(), Get().teamNum, formation));
}

Task<bool> UnionTeam::SendAbilities(int style, std::vector<int> abilities) {
    co_return bool(co_await Change<UnionStruggleChangeAbilityAPI>(UnionEvent(), Get().teamNum, style,
                                                                  std::move(abilities)));
}

Task<bool> UnionTeam::SendEquips(int style, std::vector<ClientAPI::StyleEquipData> slots) {
    co_return bool(co_await Change<UnionStruggleChangeEquipmentAPI>(UnionEvent(), Get().teamNum, style,
                                                                    std::move(slots)));
}

}
