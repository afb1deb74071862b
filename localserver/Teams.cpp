/*
 * Builds and edits the teams with which a player fights others, keeps track of who wears which
 * equipment, and makes the simulated rivals. Editing functions look up a team with TeamAt, check
 * the request against the account or the master tables, and then write into the account by
 * reference, throwing Refusal on bad input. Slots hold pointers into the members, so writing
 * through them changes the party or team itself. Style 0 marks an empty place and equipment 0 an
 * empty slot throughout. The use status of equipment is derived from the slots, so code that
 * changes slots has to run MarkUse afterwards.
 */
#include "localserver/Teams.h"

#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/StatusEffectType.h"

namespace localserver {
namespace {

using namespace solvane;

constexpr int teamCount = 5;
// Places in a team, counting the empty ones.
constexpr int memberCount = 5;

// Finds a member by style and returns a reference into the team, so callers can change it. Style 0
// has to be refused separately, because it would match the first empty place.
IoTeamStruggleTeamDetailData& MemberAt(IoTeamStruggleTeamData& team, int styleId) {
    auto found = std::ranges::find(team.detailList, styleId, &IoTeamStruggleTeamDetailData::styleId);
    if (styleId <= 0 || found == team.detailList.end())
        throw Refusal{"1002", fmt::format("the team has no style {}", styleId)};
    return *found;
}

// Calls `call(piece, number)` for each equipment slot of the characters in the player's parties and teams,
// and of the co-op character. `piece` is the id of the equipment in the slot. `number` is the client's number
// for the party, the team or the co-op character.
template <class Call> void EachWorn(PlayerAccount& player, Call call) {
    // Passes each slot by reference, so that `call` can also empty it, as TakeOffEverywhere does.
    auto each = [&](auto& members, int number) {
        for (auto& member : members)
            for (int64_t* piece : SlotsOf(member))
                call(*piece, number);
    };
    for (UserInfo::PartyData& party : player.info.partyList)
        each(party.detailList, party.partyNum);
    // Team numbers start at 0 in both seasons. The added enum value moves each kind of team into
    // its own range of numbers.
    for (auto& team : player.teamSeason.teams)
        each(team.detailList, team.teamNum + int(EquipPatyUseStatusType::TeamConflict));
    for (auto& team : player.unionSeason.teams)
        each(team.detailList, team.teamNum + int(EquipPatyUseStatusType::UnionConflict));
    each(player.coop.styles, int(EquipPatyUseStatusType::Multi));
}

// Returns a copy of the first element whose `member` equals `value`, or a default element if there
// is none. Callers therefore needn't check for a missing row, but can't change the list through
// the result.
template <class List, class Member, class Value>
auto FindOr(const List& list, Member member, const Value& value) {
    auto found = std::ranges::find(list, value, member);
    return found == list.end() ? typename List::value_type() : *found;
}

// Builds a complete account from `number` and the master tables alone, without chance, so repeated
// calls give the same rival. That matters because a battle stores only the rival's id and looks
// the rival up again in a new list.
PlayerAccount MakeRival(GameServer& server, int number, const char* name, const char* team) {
    PlayerAccount rival;
    rival.playerId = 910000001 + number;
    rival.userId = std::to_string(rival.playerId);
    for (auto& style : server.Rows<StyleMasterData>("StyleMaster"))
        rival.Give(int(ItemType::Style), style.style_id, 1);
    // Moves the first `number` styles to the end, so that each rival leads with a different style:
    // rival 2 begins with the third one. The list must not be empty, since its size is the
    // divisor. The rotation has to come before NewTeams, which fills the team in list order.
    std::ranges::rotate(rival.info.styleList,
                        rival.info.styleList.begin() + number % int(rival.info.styleList.size()));
    server.CompleteStyles(rival);
    // Experience grows with the square of the number: rival 0 has 0, rival 1 has 400 and rival 5
    // has 10000.
    int exp = 400 * number * number;
    for (auto& character : rival.info.characterList)
        character.exp = exp;
    for (auto& style : rival.info.styleList)
        style.exp = exp;
    rival.info.userData = {.userName = name,
                           .exp = exp,
                           .titleId = 17000001,
                           .favoriteStyleId = rival.info.styleList[0].styleId};
    rival.teamSeason = {.point = 1200 * number, .battleCount = 10 * number, .teams = NewTeams(server, rival)};
    // Keeps only the first team, the one that NewTeams fills with styles.
    rival.teamSeason.teams.resize(1);
    auto& fighters = rival.teamSeason.teams.front();
    fighters.name = team;
    const auto formations = Formations(server);
    fighters.formationId = formations.at(size_t(number) % formations.size());
    return rival;
}

}

void CheckStyle(const PlayerAccount& player, int styleId) {
    auto& styles = player.info.styleList;
    if (styleId != 0 && std::ranges::find(styles, styleId, &UserInfo::StyleData::styleId) == styles.end())
        throw Refusal{"1002", fmt::format("the player has no style {}", styleId)};
}

void CheckEquipment(const PlayerAccount& player, int64_t instanceId) {
    auto& pieces = player.info.equipList;
    if (instanceId != 0 &&
        std::ranges::find(pieces, instanceId, &UserInfo::EquipData::equipInsId) == pieces.end())
        throw Refusal{"1002", fmt::format("the player has no equipment {}", instanceId)};
}

// Slot numbers start at 1 within the part of the slots that the list addresses. Entries are
// applied in order, so if two of them name the same slot, the later one stays.
void SetEquipment(const PlayerAccount& player, const Slots& member, const std::vector<Slots>& party,
                  const std::vector<StyleEquipData>& equipment, const std::vector<StyleEquipData>& memories) {
    auto wear = [&](std::span<int64_t* const> slots, const StyleEquipData& data) {
        if (data.slotNum < 1 || data.slotNum > int(slots.size()))
            throw Refusal{"1002", fmt::format("there is no slot {}", data.slotNum)};
        CheckEquipment(player, data.equipInsId);
        // Clear the piece everywhere before putting it on. `member` normally belongs to `party`
        // too, so in the other order this loop would wipe the slot just filled. For instance id 0
        // it only rewrites empty slots with 0.
        for (const Slots& other : party)
            for (int64_t* worn : other)
                if (*worn == data.equipInsId) *worn = 0;
        *slots[size_t(data.slotNum - 1)] = data.equipInsId;
    };
    for (const StyleEquipData& data : equipment)
        wear(member, data);
    // Memory souls come after the normal slots, so their slot 1 is the element at index
    // EQUIP_NORMAL_MAX.
    for (const StyleEquipData& data : memories)
        wear(std::span(member).subspan(GameDefine::EQUIP_NORMAL_MAX), data);
}

// Takes off first and puts on second, so a costume in both lists ends up worn. With 1 and 2 worn,
// 2 removed, and 2 and 3 put on, the result is 1, 2, 3.
void ChangeCostumes(std::vector<UserInfo::CostumeData>& worn, const std::vector<UserInfo::CostumeData>& put,
                    const std::vector<int>& removed) {
    auto takeOff = [&](int id) {
        std::erase_if(worn, [id](auto& costume) { return costume.costumeId == id; });
    };
    std::ranges::for_each(removed, takeOff);
    for (const UserInfo::CostumeData& costume : put) {
        // Drops an older entry with the same id, so that the list has no costume twice and the new
        // data counts.
        takeOff(costume.costumeId);
        worn.push_back(costume);
    }
}

// The first party in which the style wears something decides; the costumes of several parties
// aren't merged.
std::vector<UserInfo::CostumeData> CostumesOf(const PlayerAccount& player, int styleId) {
    for (const UserInfo::PartyData& party : player.info.partyList)
        for (const auto& member : party.detailList)
            if (member.styleId == styleId && !member.costumeList.empty()) return member.costumeList;
    return {};
}

// Collects the users of each piece in a set, which sorts the numbers and drops repeats: a piece
// worn in parties 3 and 1 gets "1,3". A piece that nobody wears gets an empty text, which also
// clears its earlier status.
void MarkUse(PlayerAccount& player) {
    std::map<int64_t, std::set<int>> users;
    EachWorn(player, [&](int64_t piece, int number) { users[piece].insert(number); });
    for (UserInfo::EquipData& piece : player.info.equipList)
        piece.partyUseStatus = fmt::format("{}", fmt::join(users[piece.equipInsId], ","));
}

// Only empties the slots; the pieces stay in the player's equipment list. An id of 0 among the ids
// changes nothing.
void TakeOffEverywhere(PlayerAccount& player, const std::vector<int64_t>& instanceIds) {
    std::set<int64_t> removed(instanceIds.begin(), instanceIds.end());
    EachWorn(player, [&](int64_t& piece, int) {
        if (removed.contains(piece)) piece = 0;
    });
    MarkUse(player);
}

// Gathers copies of a style, its character and the worn pieces. Index i of `equipment` matches
// slot i, and an empty slot leaves a default piece there, so positions are kept.
Fighter FighterOf(GameServer& server, const PlayerAccount& player, int styleId, const Slots& slots) {
    Fighter fighter{.character = FindOr(player.info.characterList, &UserInfo::CharacterData::characterId,
                                        server.CharacterOfStyle(styleId)),
                    .style = FindOr(player.info.styleList, &UserInfo::StyleData::styleId, styleId)};
    for (size_t i = 0; i < slots.size(); ++i)
        if (*slots[i] != 0)
            fighter.equipment[i] = FindOr(player.info.equipList, &UserInfo::EquipData::equipInsId, *slots[i]);
    return fighter;
}

// The abilities of the style come first, then the chosen ones. The result holds the character's
// own records, and so the level to which each ability was learned.
std::vector<UserInfo::SkillData> AbilitiesOf(GameServer& server, const Fighter& fighter,
                                             const std::vector<int>& chosen) {
    std::vector<int> ids;
    // A style without a row in the table adds no abilities of its own; the chosen ones still
    // count.
    if (auto* style = server.Find<&StyleMasterData::style_id>("StyleMaster", fighter.style.styleId))
        for (auto row :
             server.FindAll<&SkillSetMasterData::skillSetId>("SkillSetMaster", style->skill_set_id))
            if (row->skillType == 2) ids.push_back(row->skillId);
    std::ranges::copy(chosen, std::back_inserter(ids));
    std::vector<UserInfo::SkillData> learned;
    auto& known = fighter.character.passiveSkillList;
    for (int id : ids)
        if (auto at = std::ranges::find(known, id, &UserInfo::SkillData::skillId); at != known.end())
            learned.push_back(*at);
    return learned;
}

// Adds up the levels of the styles by type, then picks for each type the bonus with the highest
// `needLevel` within the total. Two styles at levels 30 and 25 make 55, so among bonuses for 20,
// 50 and 80 the one for 50 counts.
std::vector<int> MasteryBonuses(GameServer& server, const PlayerAccount& player) {
    std::map<int, int> levels;
    for (const UserInfo::StyleData& owned : player.info.styleList) {
        auto* style = server.Find<&StyleMasterData::style_id>("StyleMaster", owned.styleId);
        if (!style) continue;
        // The level is the highest one whose experience the style has reached, and at least 1.
        // Neither this search nor the one for bonuses depends on the order of the rows.
        int level = 1;
        for (auto row : server.FindAll<&StyleLevelMasterData::rarity>("StyleLevelMaster", style->rarity))
            if (row->exp <= owned.exp) level = std::max(level, int(row->level));
        levels[style->style_type] += level;
    }
    std::vector<int> bonuses;
    for (auto [type, level] : levels) {
        const MasteryBonusMasterData* reached = nullptr;
        for (auto row : server.FindAll<&MasteryBonusMasterData::styleType>("MasteryBonusMaster", type))
            if (row->needLevel <= level && (!reached || row->needLevel > reached->needLevel)) reached = &*row;
        if (reached) bonuses.push_back(reached->masteryBonusId);
    }
    return bonuses;
}

// Sums the bonuses of all matching styles and pieces, then applies the sum once. The unit is a
// hundredth of a percent: 200 points with a sum of 1500 give 200 + 200 * 1500 / 10000 = 230.
// Fractions are cut off.
int WithPointBonus(GameServer& server, int eventQuestId, int points, const std::vector<Fighter>& fighters,
                   int64_t time) {
    // Opening dates are compared as text, which works only while the table writes them in the
    // format that Format() returns.
    const std::string now = JapanTime(time).Format();
    int64_t percent = 0;
    for (auto bonus : server.FindAll<&EventSpecialEffectMasterData::eventQuestId>("EventSpecialEffectMaster",
                                                                                  eventQuestId)) {
        if (StatusEffectType(bonus->statusEffectId) != StatusEffectType::EventPointGain ||
            bonus->openDate.empty() || bonus->openDate > now)
            continue;
        for (const Fighter& fighter : fighters) {
            if (bonus->type == int(ItemType::Style) && fighter.style.styleId == bonus->targetId)
                percent += bonus->GetValue(fighter.style.awakening);
            for (const UserInfo::EquipData& piece : fighter.equipment)
                if (bonus->type == int(ItemType::Equip) && piece.equipId == bonus->targetId)
                    percent += bonus->GetValue(piece.extraAbilityReleaseNum);
        }
    }
    return int(points + points * percent / 10000);
}

// Keeps the order of the table, on which NewTeams and MakeRival rely when they pick a formation by
// position.
std::vector<int> Formations(GameServer& server) {
    std::vector<int> ids;
    for (auto& row : server.Rows<FormationGroupMasterData>("FormationGroupMaster"))
        ids.push_back(row.formationId);
    return ids;
}

// Creates all places of all teams, including empty ones, because later changes address teams and
// places by their position. Team numbers start at 0, but the names start at 1.
Teams NewTeams(GameServer& server, const PlayerAccount& player) {
    std::vector<int> styles;
    std::set<int> characters;
    // Takes only the first style of each character. If styles 11 and 12 belong to one character
    // and 21 to another, 11 and 21 remain.
    for (const auto& style : player.info.styleList)
        if (characters.insert(server.CharacterOfStyle(style.styleId)).second) styles.push_back(style.styleId);
    Teams teams;
    for (int number = 0; number < teamCount; ++number) {
        auto& team = teams.emplace_back(IoTeamStruggleTeamData{
            number, fmt::format("チーム{}", number + 1), Formations(server).at(0), {}});
        // Fill the first team, so that the player can fight at once.
        for (int i = 0; i < memberCount; ++i)
            team.detailList.push_back(
                {.teamIndex = i, .styleId = number == 0 && i < int(styles.size()) ? styles[size_t(i)] : 0});
    }
    return teams;
}

// Each team is checked separately, so a character may fight in several teams. Only the style is
// cleared; the place and its equipment stay.
void KeepOneStyleACharacter(GameServer& server, Teams& teams) {
    for (auto& team : teams) {
        std::set<int> characters;
        for (auto& member : team.detailList)
            if (member.styleId != 0 && !characters.insert(server.CharacterOfStyle(member.styleId)).second)
                member.styleId = 0;
    }
}

// Uses the number as an index, which matches `teamNum` because NewTeams numbers the teams by
// position.
IoTeamStruggleTeamData& TeamAt(Teams& teams, int teamNum) {
    if (teamNum < 0 || teamNum >= int(teams.size()))
        throw Refusal{"1002", fmt::format("there is no team {}", teamNum)};
    return teams[size_t(teamNum)];
}

// The length of the list can't serve as the count, because empty places are part of it.
int CountMembers(const IoTeamStruggleTeamData& team) {
    return int(std::ranges::count_if(team.detailList, [](auto& member) { return member.styleId != 0; }));
}

void ChangeMembers(const PlayerAccount& player, IoTeamStruggleTeamData& team,
                   const std::vector<TeamIndexData>& members) {
    for (const TeamIndexData& data : members) {
        if (data.teamIndex < 0 || data.teamIndex >= int(team.detailList.size()))
            throw Refusal{"1002", fmt::format("a team has no place {}", data.teamIndex)};
        CheckStyle(player, data.styleId);
        // Replace only the style. The equipment belongs to the position in the team, so it stays.
        team.detailList[size_t(data.teamIndex)].styleId = data.styleId;
    }
}

void ChangeFormation(GameServer& server, IoTeamStruggleTeamData& team, int formationId) {
    auto formations = Formations(server);
    if (std::ranges::find(formations, formationId) == formations.end())
        throw Refusal{"1002", fmt::format("there is no formation {}", formationId)};
    team.formationId = formationId;
}

// Only this team's slots are searched for the same pieces, so a piece can be worn in several teams
// at once.
void ChangeEquipment(const PlayerAccount& player, IoTeamStruggleTeamData& team, int styleId,
                     const std::vector<StyleEquipData>& equipment,
                     const std::vector<StyleEquipData>& memories) {
    SetEquipment(player, SlotsOf(MemberAt(team, styleId)), SlotsOf(team.detailList), equipment, memories);
}

// Replaces the whole list, so abilities that are missing from the request are dropped.
void ChangeAbilities(IoTeamStruggleTeamData& team, int styleId, const std::vector<int>& abilityIds) {
    MemberAt(team, styleId).abilityIdList = abilityIds;
}

// Builds the accounts anew on each call, so changes to the result are lost. The position in the
// list is the rival's number, which sets the id and the strength; a new name in the middle would
// shift those after it.
std::vector<PlayerAccount> Rivals(GameServer& server) {
    std::vector<PlayerAccount> rivals;
    for (const auto& [name, team] : {std::pair("みかん", "みかん同盟"),
                                     {"ハヤト", "疾風組"},
                                     {"つばめ", "つばめ団"},
                                     {"鉄拳マサ", "鉄拳会"},
                                     {"黒猫団長", "黒猫団"},
                                     {"ゲンさん", "桜町親衛隊"}})
        rivals.push_back(MakeRival(server, int(rivals.size()), name, team));
    // The first rivals have small teams, so that a beginner can beat them.
    for (size_t i = 0; i < rivals.size(); ++i) {
        auto& members = rivals[i].teamSeason.teams.front().detailList;
        // The limits are 2, 3, 6 and so on, so the first rival has at most two members, the second
        // three, and from the third on the team keeps its full five places.
        members.resize(std::min(members.size(), 2 + i * i));
    }
    return rivals;
}

// Based on the user's experience alone: rival 0 gets 3000, rival 5 gets 13000.
int64_t RoughPower(const PlayerAccount& player) { return 3000 + player.info.userData.exp; }

void CheckStaminaDay(int64_t day, int64_t now) {
    if (day != DayOf(now)) throw Refusal{"1002", "the request is from an earlier day"};
}

// With 3 points and a `most` of 5, one or two can be bought. Comparing with the difference avoids
// an overflow that `stamina + bought` could have for a huge request.
void BuyStamina(PlayerAccount& player, int& stamina, int bought, int most, int price) {
    if (bought < 1 || bought > most - stamina)
        throw Refusal{"1002", fmt::format("{} points of stamina can't be bought", bought)};
    // Pay first, so that no stamina is added if Take throws.
    player.Take(int(ItemType::Stone), GameDefine::ITEM_FREE_GEM, bought * price);
    stamina += bought;
}

}
