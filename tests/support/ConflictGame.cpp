/*
 * Takes a player who is already signed in to the start of a conflict battle by sending the
 * requests directly instead of using the menus. The account gets its characters first, then either
 * the season or the union route stores both teams in the client's data and tells the server to
 * start.
 */
#include "tests/support/ConflictGame.h"

#include "game/data/master/ItemRows.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/net/api/UnionStruggleAPI.h"

using namespace solvane;

static void FillTeam(Game& game) {
    auto& account = game.server.accounts.GetBySession(PlayerData().web.session_token);
    for (int style : {1001, 1002, 2001, 3001, 4001}) {
        if (std::ranges::count(account.info.styleList, style, &ClientAPI::UserInfo::StyleData::styleId))
            continue;
        account.Give(int(ItemType::Style), style, 1);
    }
    game.server.CompleteStyles(account);
    account.info.userData.userName = "ソラ";
    Refresh(game);
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
}

// The type of the argument decides which side `SetBattlePartyData` sets. The start request reads
// both sides back, so it comes last. A `rival` beyond the drawn list throws.
static void EnterSeason(Game& game, size_t rival) {
    Call(game, NewRequest<TeamStruggleLoginAPI>());
    game.server.accounts.GetBySession(PlayerData().web.session_token).teamSeason.stamina = 5;
    const auto draw = Call(game, NewRequest<TeamStruggleDrawOpponentAPI>());
    auto& season = PlayerData().team_conflict_data;
    season.SetBattlePartyData(season.player_all_party_data.at(0));
    season.SetBattlePartyData(draw->opponentUserList.at(rival));
    Call(game, NewRequest<TeamStruggleStartBattleAPI>(season.player_party_data.teamNum,
                                                      season.enemy_party_data.playerId));
}

// The information is requested again after the team is selected, and the parties and opponents
// come from this second reply. The start request takes the whole `choice`, so each part of it is
// set before.
static void JoinUnion(Game& game, size_t rival) {
    constexpr int event = 4000003, theme = 4;
    Call(game, NewRequest<UnionStruggleGetInfoAPI>(event));
    Call(game, NewRequest<UnionStruggleTeamSelectAPI>(theme));
    game.server.accounts.GetBySession(PlayerData().web.session_token).unionSeason.stamina = 5;
    const auto info = Call(game, NewRequest<UnionStruggleGetInfoAPI>(event));
    auto& choice = PlayerData().union_struggle_data;
    choice.SetThemeId(theme);
    choice.SetPlayerParty(info->partyDataList.at(0));
    choice.SetOpponentInfo(info->opponentList.at(rival));
    choice.SetStrength(2);
    Call(game, NewRequest<UnionStruggleStartBattleAPI>(choice));
}

void ChooseOpponent(Game& game, SceneManager::Scene battle, size_t rival) {
    FillTeam(game);
    battle == SceneManager::Scene::UnionConflict ? JoinUnion(game, rival) : EnterSeason(game, rival);
}
