/*
 * Runs a fight between two fixed parties and decides it by their HP. The constructor sets the
 * timer and stops it, StartTimer lets it run after the start animation, and Update advances it
 * until IsEnd sees a fallen party or the end of the time. BattleEnd then works out one result and
 * passes it to Report and NotifyEnd before the closing animation starts. The component builds the
 * settings and gives the finished context to BattleManager.
 */
#include "game/battle/flow/TeamConflictBattleContext.h"

#include "engine/core/Numbers.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/TimerUI.h"

namespace solvane {

using Units = std::vector<std::shared_ptr<BattleParameter>>;

static Units ParametersOf(const std::vector<Ref<BattleController>>& party) {
    Units units;
    for (const auto& unit : party)
        units.push_back(unit->battle_component->GetBattleParameter());
    return units;
}

// An empty party counts as fallen, because all_of is true for an empty range.
static bool HasFallen(const Units& party) { return std::ranges::all_of(party, &BattleParameter::IsDead); }

// The party's remaining HP, rounded to whole percent.
static double HpLeft(const Units& party) {
    // HP are summed before dividing, so fighters with more HP weigh more: 500 of 1000 and 0 of 500
    // give 500 / 1500, which is 33.
    float hp = 0, max_hp = 0;
    for (const auto& unit : party) {
        hp += float(unit->current_hp());
        max_hp += float(unit->GetMaxHpBuffContainValue());
    }
    return max_hp > 0 ? Round(double(hp / max_hp) * 100) : 0;
}

TeamConflictBattleContext::TeamConflictBattleContext(BattleSetup in_setup, ConflictStart in_start,
                                                     float in_time_limit)
    : BattleContext(std::move(in_setup)), player_party(ParametersOf(in_start.player_party)),
      enemy_party(ParametersOf(in_start.enemy_party)), timer_ui(std::move(in_start.timer_ui)),
      start_event(std::move(in_start.start_anim_end)), end_ui_anim_end(std::move(in_start.end_ui_anim_end)) {
    SetEndEvent(std::move(in_start.battle_end_event));
    // The base class's callback leads to StartTimer; the caller's own callback is kept in
    // start_event and called from there.
    start_anim_end = {this, &TeamConflictBattleContext::StartTimer};
    if (!timer_ui) return;
    timer_ui->SetTimerCount(in_time_limit, {});
    // Stopped at once, so that the start animation uses up none of the fighting time.
    timer_ui->TimerStop();
}

void TeamConflictBattleContext::StartTimer() {
    if (timer_ui) timer_ui->TimerResume();
    start_event();
}

void TeamConflictBattleContext::Update(float) {
    if (timer_ui) timer_ui->TimerUpdate();
}

std::vector<Ref<BattleController>> TeamConflictBattleContext::Enemies() const {
    // enemy_party holds only parameters, so the controllers have to come from BattleManager.
    return BattleManager::instance()->GetGroupControllerList(ObjectGroup::Enemy);
}

bool TeamConflictBattleContext::IsTimeUp() const { return timer_ui && timer_ui->IsTimeUp(); }

bool TeamConflictBattleContext::IsEnd() {
    return IsTimeUp() || HasFallen(player_party) || HasFallen(enemy_party);
}

BattleResult TeamConflictBattleContext::Result() const {
    // Before the time is up, a party counts 1 if someone lives and 0 if not, so two fallen parties
    // draw at 0 to 0. Afterwards the whole percentages are compared: 45 beats 40, but 33.2 and
    // 33.4 are both 33 and draw.
    const auto left = [this](const Party& party) { return IsTimeUp() ? HpLeft(party) : !HasFallen(party); };
    const double player = left(player_party), enemy = left(enemy_party);
    return player > enemy   ? BattleResult::Clear
           : player < enemy ? BattleResult::GameOver
                            : BattleResult::Escape;
}

void TeamConflictBattleContext::BattleEnd(BattleResult) {
    const BattleResult result = Result();
    Report(result);
    NotifyEnd(result);
    CheckAchievementCall();
    CreateBattleTimeUpAnim(end_ui_anim_end);
}

// Starting the battle

BattleSetup TeamConflictBattleContextComponent::MakeConflictSetup() {
    area_data = area_data.At(transform().Position());
    BattleSetup setup = MakeSetup(0);
    setup.battle_ui_data = battle_ui_data;
    return setup;
}

Task<> TeamConflictBattleContextComponent::Begin(Own<TeamConflictBattleContext> context) {
    // The event and the animations must be dealt with first, as the context is moved away when the
    // battle starts.
    context->CheckAchievementEvent = check_achievement_event;
    co_await context->battle_move_anim_data().LoadBattleMoveAnim();
    if (!BattleManager::instance()->StartBattle(std::move(context)))
        throw Error("the team conflict can't begin, as another battle is already starting");
}

Task<Ref<TeamConflictBattleContext>> TeamConflictBattleContextComponent::StartBattle(ConflictStart in_start) {
    auto context = Make<TeamConflictBattleContext>(MakeConflictSetup(), std::move(in_start), time_limit);
    // Taken before the move, because ownership passes to Begin.
    const Ref<TeamConflictBattleContext> begun = context;
    co_await Begin(std::move(context));
    co_return begun;
}

}
