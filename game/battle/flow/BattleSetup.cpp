/*
 * Loads and plays the animations around a battle, and turns a countdown into a battle result.
 * LoadBattleMoveAnim has to finish before Play can show anything; for a key that isn't loaded,
 * Play just runs the end action. BattleTimer doesn't measure time itself: its TimerUI counts down
 * and calls TimeUp, and the rules read the outcome from Result.
 */
#include "game/battle/flow/BattleSetup.h"

#include "engine/assets/Assets.h"
#include "game/battle/flow/BattleAnimation.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

// Animations at a battle's start and end

Task<> BattleMoveAnimData::LoadOne(std::shared_ptr<Loaded> loaded, std::string key) {
    if (key.empty() || loaded->contains(key)) co_return;
    std::shared_ptr<const Template> made;
    try {
        made = co_await LoadAsset<Template>(key).WhenLoaded();
    } catch (const Cancelled&) {
        // A cancelled load must stop the whole task, so it isn't treated like a missing animation.
        throw;
    } catch (const std::exception& error) {
        // The battle also works without this animation.
        log::Error("{}: {}", key, error.what());
        co_return;
    }
    // Load the animation's sound now, so that the sound is ready when the animation plays. `made` keeps the
    // sound loaded.
    if (auto animation = made->Prototype().Get<BattleAnimation>()) co_await animation->LoadSE();
    // Stored only after the sound is loaded, so GetObj can't return a template whose sound is
    // still loading.
    loaded->emplace(std::move(key), std::move(made));
}

// Works on a copy, so the task doesn't depend on the original's lifetime. The copy fills the same
// `ani_dic`.
Task<> BattleMoveAnimData::Load(BattleMoveAnimData data) {
    const QuestTypes quest = QuestUtility::GetCurrentQuestType();
    const bool showsClear = quest == QuestTypes::Main || quest == QuestTypes::Daily || data.clearAnim;
    std::vector<Task<>> loads;
    // LoadOne skips empty keys, so an unused animation needs no special case.
    for (const std::string& key :
         {data.start, data.lose, data.time_up, std::string(showsClear ? STORY_BATTLE_CLEAR : "")})
        loads.push_back(LoadOne(data.ani_dic, key));
    co_await WhenAll(std::move(loads));
}

std::shared_ptr<const Template> BattleMoveAnimData::GetObj(const std::string& in_key) const {
    auto found = ani_dic->find(in_key);
    return found != ani_dic->end() ? found->second : nullptr;
}

void BattleMoveAnimData::Play(const std::string& in_key, SceneObject& in_parent,
                              Callback<> in_end_action) const {
    const auto shown = GetObj(in_key);
    if (!shown) return in_end_action();
    SceneObject& made = shown->Instantiate(in_parent);
    // Capture `shown`, so that the template stays loaded until the animation has ended.
    made.GetRequired<BattleAnimation>().Enter([made = Ref(&made), in_end_action, shown] {
        in_end_action();
        // The end action may already have removed the animation, so check the reference first.
        if (made) SceneObject::Remove(made.Get());
    });
}

// Conditions under which fighters keep a minimum HP

bool BattleSafetyConditions::Holds() const {
    // Without the TutorialItem type, `value` isn't looked at.
    return type != ConditionsType::TutorialItem || !GameDataAccessor::instance()->IsEndTutorial(value);
}

// Time limit

void BattleTimer::SetTimerUI(const Ref<TimerUI>& in_timer_ui) {
    timer_ui = in_timer_ui;
    // Without a display nothing calls TimeUp, so the time limit never ends the battle.
    if (timer_ui) timer_ui->SetTimerCount(time, {this, &BattleTimer::TimeUp});
}

void BattleTimer::SetTimerUI(DailyQuestBattleUI& in_quest_ui) {
    in_quest_ui.SetTimer(time, {this, &BattleTimer::TimeUp});
    timer_ui = in_quest_ui.timer_ui;
}

void BattleTimer::Update() {
    // After the time is up, the countdown stands still until Reset.
    if (!result && timer_ui) timer_ui->TimerUpdate();
}

void BattleTimer::Reset() {
    result = false;
    if (timer_ui) timer_ui->SetTimerCount(time, {this, &BattleTimer::TimeUp});
}

BattleResult BattleTimer::Result() const {
    if (!result) return BattleResult::None;
    // With TimerType::Clear, the player wins by holding out until the time is up.
    return timer_type == TimerType::Clear ? BattleResult::Clear : BattleResult::GameOver;
}

void BattleEnemyCount::SetCount(int in_count) {
    if (!ui) return;
    ui->enemy_count = in_count;
    ui->CountTextUpdate();
}

}
