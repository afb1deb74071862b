/*
 * Adds the union event's buffs and a report for the server to a team conflict. The base class
 * calls Report at the end of the battle; it fills the request from both parties and the timer and
 * gives it to the caller's callback, which has to do the rest. The theme and the event come from
 * the shared union_struggle_data.
 */
#include "game/battle/flow/UnionConflictBattleContext.h"

#include "game/battle/flow/PartyBuffs.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/TimerUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/UnionStruggleAPI.h"

namespace solvane {

// The base class gets a copy of in_start, so end_battle_param is still intact when it is moved
// afterwards.
UnionConflictBattleContext::UnionConflictBattleContext(BattleSetup in_setup, UnionConflictStart in_start,
                                                       float in_time_limit)
    : TeamConflictBattleContext(std::move(in_setup), in_start, in_time_limit), maxTimer(int(in_time_limit)),
      end_battle_param(std::move(in_start.end_battle_param)) {}

// The party's HP as a percentage of its full HP without buffs. With buffs it may be more than 100.
int UnionConflictBattleContext::HpInPercent() const {
    // Two fighters with a GetHp() of 1000 each and 1300 and 900 HP left give 2200 / 2000, which is
    // 110. HpLeft, which decides the battle, divides by the buffed maximum instead.
    float hp = 0, own_hp = 0;
    for (const auto& unit : player_party) {
        hp += float(unit->current_hp());
        own_hp += float(unit->GetHp());
    }
    return own_hp > 0 ? int(std::lround(hp / own_hp * 100)) : 0;
}

void UnionConflictBattleContext::Report(BattleResult in_result) {
    ClientAPI::RequestUnionStruggleEndBattle request;
    request.themaId = GameDataAccessor::instance()->system->union_struggle_data.themeId;
    request.result = int(in_result);
    request.destroyNum = int(std::ranges::count_if(enemy_party, &BattleParameter::IsDead));
    request.remainingHp = HpInPercent();
    // With a limit of 180 and 45.7 on the timer, 180 - 45 = 135 seconds are reported; without a
    // timer it is the full limit.
    request.battleTimeSeconds = maxTimer - (timer_ui ? int(timer_ui->GetTimerCount()) : 0);
    end_battle_param(request);
}

void UnionConflictBattleContext::AddPartySpecialBuff() {
    PartyBuffs::AddSpecialBuffs(MasterDataAccessor::instance()->GetEventSpecialEffectMasterDatas(
        GameDataAccessor::instance()->system->union_struggle_data.eventId));
}

Task<Ref<UnionConflictBattleContext>>
UnionConflictBattleContextComponent::StartBattle(UnionConflictStart in_start) {
    auto context = Make<UnionConflictBattleContext>(MakeConflictSetup(), std::move(in_start), time_limit);
    const Ref<UnionConflictBattleContext> begun = context;
    co_await Begin(std::move(context));
    co_return begun;
}

}
