/*
 * Adapts the team battle to unions by replacing the steps that differ: the parties come from the
 * union's data, the opponents can be adjusted, and the end goes to the server in another request.
 * That request is put together in two stages. StartBattle has the battle store it in `endRequest`,
 * and Report adds the skill damage and sends it, so Report must not run before the battle has
 * delivered its part.
 */
#include "game/modes/auto-battle/UnionConflictBattleScene.h"

#include "game/battle/flow/UnionConflictBattleContext.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/DisplayNames.h"

namespace solvane {

static UnionStruggleParameter& Union() { return GameDataAccessor::instance()->system->union_struggle_data; }

static std::string ThemeName(int theme_id) {
    return SystemUtility::GetUnionThemeName(
        MasterDataAccessor::instance()->GetUnionStruggleThemeResourceMasterData(theme_id));
}

// Each party is named after the theme that it fights for.
ConflictParty UnionConflictBattleScene::LoadParty() const {
    ConflictParty party = CreatePartyBattleParamter(Union().playerParty);
    party.party_name = ThemeName(Union().themeId);
    return party;
}

ConflictParty UnionConflictBattleScene::LoadEnemyParty() const {
    ConflictParty party = CrateEnemyPartyBattleParamter(Union().opponentInfo);
    party.party_name = ThemeName(Union().opponentInfo.themaId);
    return party;
}

UnionConflictBattleScene::Adjustments UnionConflictBattleScene::GetOpponentAdjustments() const {
    constexpr int weak = 4;
    const auto master = MasterDataAccessor::instance();
    Adjustments rows = master->GetUnionStruggleOpponentAdjustmentMasterData(Union().strength);
    // A weak opponent gets the rows of strength 4 in addition to those of its own strength: at
    // strength 2, first the rows of 2 and then those of 4.
    if (Union().opponentInfo.weak)
        for (const auto& row : master->GetUnionStruggleOpponentAdjustmentMasterData(weak))
            rows.push_back(row);
    return rows;
}

Task<Ref<TeamConflictBattleContext>>
UnionConflictBattleScene::StartBattle(TeamConflictBattleContextComponent& place, ConflictStart start) {
    // Takes over everything that Fight has put into `start`, including its callbacks, and only
    // adds the one for the request.
    UnionConflictStart union_start{std::move(start)};
    union_start.end_battle_param = {this, [this](const auto& request) { endRequest = request; }};
    co_return co_await place.object().GetRequired<UnionConflictBattleContextComponent>().StartBattle(
        std::move(union_start));
}

// Whether the event currently has a bonus for the style of any member of the player's party.
bool UnionConflictBattleScene::HasBonus() const {
    constexpr int style_bonus = 101;
    const auto rows = MasterDataAccessor::instance()->GetEventSpecialEffectMasterDatas(
        Union().eventId, GameDataAccessor::instance()->system->GetNowTime());
    // A row counts only if both its type and its style match. One such pair is enough.
    for (const auto& row : rows)
        for (const auto& member : Union().playerParty.detailList)
            if (row->type == style_bonus && row->targetId == member.styleId) return true;
    return false;
}

Task<TeamConflictBattleResulWindowtData> UnionConflictBattleScene::Report() {
    for (BattleReportData& report : report_data_list)
        if (report.object_group == ObjectGroup::Player)
            for (const auto& row : report.chara_report_data_list())
                endRequest.damageDealtSpList.push_back({row.style_id, int(row.skill_damage)});
    // The damage above must be added first, because SetRequestParam takes the finished list.
    const auto api = std::make_shared<UnionStruggleEndBattleAPI>();
    api->SetRequestParam(endRequest.themaId, endRequest.result, endRequest.destroyNum,
                         endRequest.damageDealtSpList, endRequest.remainingHp, endRequest.battleTimeSeconds);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequired(this, api);
    TeamConflictBattleResulWindowtData data;
    data.reward_list = api->response()->reward.addItemList;
    // The points arrive as an item among the rewards whose id is that of the event. With a total
    // of 500 and 30 such items, the window gets 530 and 30. Without the item, `add_point` stays 0.
    const auto points = std::ranges::find(data.reward_list, Union().eventId, &ClientAPI::InsItemData::itemId);
    if (points != data.reward_list.end()) data.add_point = points->itemNum;
    data.point = int(Union().totalPoint) + data.add_point;
    data.has_bonus = HasBonus();
    co_return data;
}

SceneManager::Scene UnionConflictBattleScene::PrepareNextScene() const {
    GameDataAccessor::instance()->temp->is_union_conflict = true;
    // Unlike the base class, this doesn't look for a free mode to continue.
    return SceneManager::Scene::Home;
}

void UnionConflictBattleScene::ForgetParties() const {
    Union().SetPlayerParty(ClientAPI::PartyFormationData());
    Union().SetOpponentInfo(ClientAPI::OpponentInfo());
}

}
