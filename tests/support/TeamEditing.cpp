/*
 * Prepares an account whose first teams for both modes have known members, and wraps such a team
 * for the team editor. TeamPlayer edits the server's account directly and then calls Refresh, so
 * that the client sees the result. TeamOf expects a player prepared in this way.
 */
#include "tests/support/TeamEditing.h"

#include "game/net/api/TeamStruggleAPI.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "game/ui/TipsType.h"
#include "localserver/Teams.h"

using namespace solvane;

localserver::PlayerAccount& TeamPlayer(Game& game) {
    UseAllMasterContent();
    auto& player = NewPlayer(game);
    CompleteTutorials(player);
    for (TipsType tutorial : {TipsType::AbilityMenu, TipsType::EquipMenu})
        player.info.tutorialFlagList.push_back(int(tutorial));
    // Mark the tutorials of the menus for team conflicts and union conflicts as completed.
    player.info.tutorialFlagList.insert(player.info.tutorialFlagList.end(), {210011, 210013});
    player.info.styleList.clear();
    for (int style : {1001, 1002, 2001, 2002, 3001, 4001})
        player.info.styleList.push_back({.styleId = style, .exp = style * 3});
    // Only character 4 is added. Characters 1 and 2 must already be in the list, or the loop below
    // silently skips them.
    player.info.characterList.push_back({.characterId = 4});
    for (auto& character : player.info.characterList)
        if (character.characterId == 1) {
            character.potential = 3;
            character.passiveSkillList = {{10018, 5}, {10028, 3}, {10029, 1}};
        } else if (character.characterId == 2) {
            character.passiveSkillList = {{10028, 2}};
        }
    // Instance ids continue from the size of the list. If it starts empty, piece 102001 gets id 1
    // and 102002 gets id 2, which are the ids worn by the team below.
    for (int piece : {102001, 102002, 102003, 102005, 102101, 102102})
        player.info.equipList.push_back(
            {.equipInsId = int64_t(player.info.equipList.size()) + 1, .equipId = piece});
    Refresh(game);
    // Send these requests before editing the teams, because at(0) below needs a first team in both
    // seasons.
    REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
    constexpr int event = 4000003, theme = 4;
    REQUIRE(Call(game, NewRequest<UnionStruggleGetInfoAPI>(event)));
    REQUIRE(Call(game, NewRequest<UnionStruggleTeamSelectAPI>(theme)));
    for (auto* teams : {&player.teamSeason.teams, &player.unionSeason.teams}) {
        auto& members = teams->at(0).detailList;
        // Clear all members first, so that no earlier style remains. The member at index 2 stays
        // empty, which leaves a gap in the team.
        for (auto& member : members)
            member.styleId = 0;
        members.at(0).styleId = 1001;
        members.at(0).slot1EquipInsId = 1;
        members.at(0).abilityIdList = {10028};
        members.at(1).styleId = 2001;
        members.at(1).slot2EquipInsId = 2;
        members.at(3).styleId = 4001;
    }
    localserver::MarkUse(player);
    Refresh(game);
    // In the game, the title screen and the home screen set these times.
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    PlayerData().last_login_time = localserver::NowMilliseconds();
    return player;
}

Own<EditedTeam> TeamOf(Game& game, TeamMode mode) {
    if (mode == TeamMode::Conflict) {
        REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
        // The team is looked up anew at each access, so no reference to old player data is kept.
        // The second function does nothing and finishes at once.
        return Make<TeamConflictTeam>(
            []() -> auto& { return PlayerData().team_conflict_data.player_all_party_data.at(0); },
            []() -> Task<> { co_return; });
    }
    const auto info = Call(game, NewRequest<UnionStruggleGetInfoAPI>(4000003));
    // The lambda shares ownership of this copy, so the record lives as long as the function does.
    // Edits change the copy and not the player's data.
    const auto record = std::make_shared<ClientAPI::PartyFormationData>(info->partyDataList.at(0));
    return Make<UnionTeam>([record]() -> auto& { return *record; });
}
