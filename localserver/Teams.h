#pragma once

#include "game/platform/GameDefine.h"
#include "localserver/GameServer.h"

// Functions for a player's parties and co-op character, and for the teams that fight against other players.
namespace localserver {

// Pointers to a party member's equipment slots. Each slot contains the instance id of a piece of equipment.
using Slots = std::array<int64_t*, solvane::GameDefine::EQUIP_MAX>;

using solvane::ClientAPI::SlotsOf;
template <class Member> std::vector<Slots> SlotsOf(std::vector<Member>& party) {
    std::vector<Slots> slots;
    for (Member& member : party)
        slots.push_back(SlotsOf(member));
    return slots;
}

// Both functions throw Refusal if the player doesn't have the style or the piece of equipment. 0 stands for
// an empty slot and is always allowed.
void CheckStyle(const PlayerAccount& player, int styleId);
void CheckEquipment(const PlayerAccount& player, int64_t instanceId);
// Puts the equipment into the slots to which `member` points, and removes the same pieces from all other
// slots of the party. `memories` are memory souls.
void SetEquipment(const PlayerAccount& player, const Slots& member, const std::vector<Slots>& party,
                  const std::vector<StyleEquipData>& equipment, const std::vector<StyleEquipData>& memories);
void ChangeCostumes(std::vector<UserInfo::CostumeData>& worn, const std::vector<UserInfo::CostumeData>& put,
                    const std::vector<int>& removed);
// The costumes that a character style wears in the player's parties. Teams for battles against other players
// store no costumes of their own, so their members wear the costumes from the parties.
std::vector<UserInfo::CostumeData> CostumesOf(const PlayerAccount& player, int styleId);
// Updates the `partyUseStatus` of each piece of equipment: which parties and teams use the piece, and whether
// the co-op character does.
void MarkUse(PlayerAccount& player);
void TakeOffEverywhere(PlayerAccount& player, const std::vector<int64_t>& instanceIds);

struct Fighter {
    UserInfo::CharacterData character;
    UserInfo::StyleData style;
    std::array<UserInfo::EquipData, solvane::GameDefine::EQUIP_MAX> equipment;
};
Fighter FighterOf(GameServer& server, const PlayerAccount& player, int styleId, const Slots& slots);
// Returns the abilities of the fighter's style and the `chosen` abilities. Abilities that the fighter's
// character hasn't learned are left out.
std::vector<UserInfo::SkillData> AbilitiesOf(GameServer& server, const Fighter& fighter,
                                             const std::vector<int>& chosen);
int PowerOf(GameServer& server, const PlayerAccount& player, const Fighter& fighter,
            const std::vector<UserInfo::SkillData>& abilities);
// The ids of the player's mastery bonuses. Each type of style has at most one, which depends on the total
// level of the player's styles of this type.
std::vector<int> MasteryBonuses(GameServer& server, const PlayerAccount& player);
// An event's points, with the bonuses for these fighters' styles and equipment.
int WithPointBonus(GameServer& server, int eventQuestId, int points, const std::vector<Fighter>& fighters,
                   int64_t time);

// A player's five teams for the team struggle or for the union struggle.
using Teams = std::vector<IoTeamStruggleTeamData>;
Teams NewTeams(GameServer& server, const PlayerAccount& player);
// If a team has two styles of the same character, removes the second. Older accounts can have such teams.
void KeepOneStyleACharacter(GameServer& server, Teams& teams);
std::vector<int> Formations(GameServer& server);
// Throws Refusal if there is no such team.
IoTeamStruggleTeamData& TeamAt(Teams& teams, int teamNum);
int CountMembers(const IoTeamStruggleTeamData& team);
void ChangeMembers(const PlayerAccount& player, IoTeamStruggleTeamData& team,
                   const std::vector<TeamIndexData>& members);
void ChangeFormation(GameServer& server, IoTeamStruggleTeamData& team, int formationId);
void ChangeEquipment(const PlayerAccount& player, IoTeamStruggleTeamData& team, int styleId,
                     const std::vector<StyleEquipData>& equipment,
                     const std::vector<StyleEquipData>& memories);
void ChangeAbilities(IoTeamStruggleTeamData& team, int styleId, const std::vector<int>& abilityIds);

// Simulated opponents for the team struggle and the union struggle, from weak to strong. They are the same on
// every server. Each has one team, and the weakest have small ones.
std::vector<PlayerAccount> Rivals(GameServer& server);
// A rough estimate of the player's power, for comparing players. The client calculates the exact power of
// opponents.
int64_t RoughPower(const PlayerAccount& player);

// Throws Refusal if the player hasn't had today's free refill of stamina yet, and so needn't buy stamina.
// `day` is the day of the last free refill.
void CheckStaminaDay(int64_t day, int64_t now);
// Throws Refusal if the stamina would exceed `most`.
void BuyStamina(PlayerAccount& player, int& stamina, int bought, int most, int price);

}
