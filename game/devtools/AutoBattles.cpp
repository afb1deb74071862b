/*
 * Sets up a team or union battle through a chain of server requests, so that the battle scene
 * finds its data ready. Each of the two coroutines takes the first team and the first opponent
 * offered, stores them in the shared system data and then reports the start with values from
 * there. A missing answer or an empty list ends the chain with false before the start is reported.
 */
#include "game/devtools/AutoBattles.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/net/api/UnionStruggleAPI.h"

namespace solvane {

static Task<bool> PrepareSeason() {
    const auto login = co_await Fetch<TeamStruggleLoginAPI>();
    // If the login fails, no opponent is requested and `drawn` is null. The test of `drawn` below
    // therefore covers both requests, and must stay ahead of the use of `login`.
    const auto drawn = login ? co_await Fetch<TeamStruggleDrawOpponentAPI>() : nullptr;
    if (!drawn || drawn->opponentUserList.empty() || login->teamList.empty()) co_return false;
    TeamConflictParameter& season = GameDataAccessor::instance()->system->team_conflict_data;
    // Both parties must be stored before the start request, which reads the team number and the
    // opponent's id back from `season`.
    season.SetBattlePartyData(login->teamList.front());
    season.SetBattlePartyData(drawn->opponentUserList.front());
    co_return bool(co_await Change<TeamStruggleStartBattleAPI>(season.player_party_data.teamNum,
                                                               season.enemy_party_data.playerId));
}

static Task<bool> PrepareUnion() {
    const auto master = MasterDataAccessor::instance();
    const auto events = master->GetEventQuestScheduleMasterDatas(
        EventQuestType::UnionStruggle, GameDataAccessor::instance()->system->GetNowTime(), false);
    if (events.empty()) co_return false;
    const int event = events.front()->eventQuestId;
    auto info = co_await Fetch<UnionStruggleGetInfoAPI>(event);
    if (info && info->themaId == 0) {
        // The player hasn't joined a union yet. For a test, join the first one.
        const auto themes = master->GetUnionStruggleMasterGroupData(event, info->themaGroupId);
        if (themes.empty() || !co_await Change<UnionStruggleTeamSelectAPI>(themes.front()->themaId))
            co_return false;
        // The earlier answer dates from before the union was chosen, so the opponents and parties
        // used below come from a new one.
        info = co_await Fetch<UnionStruggleGetInfoAPI>(event);
    }
    if (!info || info->opponentList.empty() || info->partyDataList.empty()) co_return false;
    UnionStruggleParameter& battle = GameDataAccessor::instance()->system->union_struggle_data;
    battle.SetPlayerParty(info->partyDataList.front());
    battle.SetOpponentInfo(info->opponentList.front());
    battle.SetStrength(1);
    // The request is built from `battle`, so the setters above have to run first.
    co_return bool(co_await Change<UnionStruggleStartBattleAPI>(battle));
}

Task<bool> PrepareAutoBattle(SceneManager::Scene scene) {
    if (scene == SceneManager::Scene::TeamConflict) co_return co_await PrepareSeason();
    if (scene == SceneManager::Scene::UnionConflict) co_return co_await PrepareUnion();
    co_return true;
}

}
