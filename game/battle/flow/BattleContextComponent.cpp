/*
 * Takes a battle from the settings of a field object to its handover to BattleManager. StartBattle
 * has the subclass create the context, copies this component's settings into it, loads the move
 * animations and then moves it away, so nothing may touch the context after that. The order
 * matters: MakeSetup copies `area_data`, so the area is placed before the context is created. The
 * battle UI belongs to the component and is removed together with it.
 */
#include "game/battle/flow/BattleContextComponent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/SceneContexts.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

// `hold` lives as long as the coroutine, so field battles stay blocked across every wait,
// including when it returns early or throws.
Task<> BattleContextComponent::StartBattle(Callback<BattleResult> in_end_action) {
    const auto hold = BattleManager::instance()->BlockFieldBattles();
    area_data = area_data.At(transform().Position());
    Own<BattleContext> context = co_await CreateBattleContext(generate_id);
    if (!context || !HasEnemies(*context)) co_return in_end_action(BattleResult::Done);
    // Modes with their own battle UI count the time themselves, and need no timer here.
    if (battle_timer && !context->battle_ui) co_await AttachTimer(context);
    // Without an end action, an event that the subclass has put into the setup stays in place.
    if (in_end_action) context->SetEndEvent(std::move(in_end_action));
    context->CheckAchievementEvent = check_achievement_event;
    context->is_battle_end_keep_bgm = is_battle_end_keep_bgm;
    context->battle_safety_data_list = battle_safety_data_list;
    context->battle_start_save_pos = battle_start_save_pos;
    context->opening_message_context = object().Get<OpeningMessageContext>();
    // The search starts at the parent, so that a sound context on a sibling object is found too.
    // An object without a parent searches itself.
    const SceneObject& level = object().Parent() ? *object().Parent() : object();
    context->environmen_sound_context = level.GetInChildren<EnvironmentSoundContext>();
    co_await context->battle_move_anim_data().LoadBattleMoveAnim();
    if (!BattleManager::instance()->StartBattle(std::move(context)))
        throw Error("the battle against {} can't begin, as another battle is already starting", generate_id);
}

bool BattleContextComponent::HasEnemies(const BattleContext& context) const {
    const int id = context.GetBattleEnemyGroupId();
    return !ObjectManager::instance()->object_generator->GetCreatedObject(id).empty();
}

Task<> BattleContextComponent::AttachTimer(Ref<BattleContext> context) {
    // LoadBattleUI keeps what it has created, so a later battle of this component gets the same
    // UI.
    const auto quest_ui = co_await LoadBattleUI<DailyQuestBattleUI>(DailyQuestBattleUI::address);
    battle_timer->SetTimerUI(*quest_ui);
    context->battle_timer = battle_timer;
    context->SetEnemyCountUI(*quest_ui);
    context->battle_ui = &quest_ui->object();
}

Task<Ref<SceneObject>> BattleContextComponent::MakeBattleUI(std::string address) {
    const auto made =
        co_await SystemUtility::CreateAssetObject(address, PlayerUI::instance()->SafeAreaObject);
    if (!made) throw Error("the battle UI {} can't be created", address);
    co_return made;
}

void BattleContextComponent::OnRemove() {
    if (battle_ui) SceneObject::Remove(battle_ui.Get());
}

Task<> BattleContextComponent::Spawn(int in_generate_id, bool is_search) {
    return ObjectManager::instance()->object_generator->CreateObject(
        {in_generate_id, pos_group_id, &object()}, {}, is_search, {});
}

BattleSetup BattleContextComponent::MakeSetup(int in_generate_id) const {
    BattleSetup setup;
    setup.battle_enemy_group_id = in_generate_id;
    setup.battle_area_data = area_data;
    setup.battle_ui_data.arena_menu_wg = false;
    setup.battle_bgm_data = bgm_data;
    setup.battle_move_anim_data = battle_move_anim_data;
    return setup;
}

}
