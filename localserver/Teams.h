#pragma once

#include "game/platform/GameDefine.h"
#include "localserver/GameServer.h"

// What a player's parties, struggle teams and co-op styles have in common.
namespace localserver {

using Slots = std::array<int64_t*, solvane::GameDefine::EQUIP_MAX>;

using solvane::ClientAPI::SlotsOf;
template <class Member> std::vector<Slots> SlotsOf(std::vector<Member>& party) {
    std::vector<Slots> slots;
    for (Member& member : party)
        slots.push_back(SlotsOf(member));
    return slots;
}

// Both throw Refusal for what the player doesn't have; 0 is nothing, which everybody has.
void CheckStyle(const PlayerAccount& player, int styleId);
void CheckEquipment(const PlayerAccount& player, int64_t instanceId);
// Puts equipment on a member. A piece is worn by one member of a party, so the others give it up.
void Dress(const PlayerAccount& player, const Slots& member, const std::vector<Slots>& party,
           const std::vector<StyleEquipData>& equipment, const std::vector<StyleEquipData>& memories);
void ChangeCostumes(std::vector<UserInfo::CostumeData>& worn, const std::vector<UserInfo::CostumeData>& put,
                    const std::vector<int>& removed);
// Those that a style wears in the player's parties; the teams of a season have none of their own.
std::vector<UserInfo::CostumeData> ClothesOf(const PlayerAccount& player, int styleId);
// Writes anew where each piece is worn.
void MarkUse(PlayerAccount& player);
void TakeOffEverywhere(PlayerAccount& player, const std::vector<int64_t>& instanceIds);

// A player's style with all that makes it strong.
struct Fighter {
    UserInfo::CharacterData character;
    UserInfo::StyleData style;
    std::array<UserInfo::EquipData, solvane::GameDefine::EQUIP_MAX> equipment;
};
Fighter FighterOf(GameServer& server, const PlayerAccount& player, int styleId, const Slots& slots);
// Those of the style and the chosen ones, as far as the character has learned them.
std::vector<UserInfo::SkillData> AbilitiesOf(GameServer& server, const Fighter& fighter,
                                             const std::vector<int>& chosen);
// The one number that tells how strong he is with these abilities.
int PowerOf(GameServer& server, const PlayerAccount& player, const Fighter& fighter,
            const std::vector<UserInfo::SkillData>& abilities);
// What the levels of all his styles have earned the player, one for each type.
std::vector<int> MasteryBonuses(GameServer& server, const PlayerAccount& player);
// An event's points with what its bonuses add for these fighters.
int WithPointBonus(GameServer& server, int eventQuestId, int points, const std::vector<Fighter>& fighters,
                   int64_t time);

// The five teams of a struggle.
using Teams = std::vector<IoTeamStruggleTeamData>;
Teams NewTeams(GameServer& server, const PlayerAccount& player);
// Of a character who is in a team twice, the second place is empty then: earlier teams were made so.
void KeepOneStyleACharacter(GameServer& server, Teams& teams);
std::vector<int> Formations(GameServer& server);
// Throws Refusal for none.
IoTeamStruggleTeamData& TeamAt(Teams& teams, int teamNum);
int CountMembers(const IoTeamStruggleTeamData& team);
void ChangeMembers(const PlayerAccount& player, IoTeamStruggleTeamData& team,
                   const std::vector<TeamIndexData>& members);
void ChangeFormation(GameServer& server, IoTeamStruggleTeamData& team, int formationId);
void ChangeEquipment(const PlayerAccount& player, IoTeamStruggleTeamData& team, int styleId,
                     const std::vector<StyleEquipData>& equipment,
                     const std::vector<StyleEquipData>& memories);
void ChangeAbilities(IoTeamStruggleTeamData& team, int styleId, const std::vector<int>& abilityIds);

// Players who are always there, from weak to strong, so that nobody has to fight alone. Each has one team,
// the first a small one.
std::vector<PlayerAccount> Rivals(GameServer& server);
// A number to compare players by; the client works out the real power of whom it fights.
int64_t RoughPower(const PlayerAccount& player);

// The stamina of a day isn't sold on the next one, which fills it for nothing.
void CheckStaminaDay(int64_t day, int64_t now);
// Throws Refusal for more than the most there may be.
void BuyStamina(PlayerAccount& player, int& stamina, int bought, int most, int price);

}
