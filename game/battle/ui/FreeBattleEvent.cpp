#include "game/battle/ui/FreeBattleEvent.h"

#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/BattleBanners.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

void FreeBattleEvent::SetEnemyObject(const std::vector<Ref<FieldObject>>& in_objects) {
    for (const auto& object : in_objects)
        if (auto pawn = object.As<PawnObject>()) enemy_list.push_back(pawn);
}

// Reacting to the player's distance

void FreeBattleEvent::OnStart() {
    // The first enemy is created when the player enters this sphere.
    if (generated_collider) generated_collider->radius = spawn_range;
}

void FreeBattleEvent::OnTriggerEnter(Collider& other) {
    if (other.object().tag != GameDefine::PLAYER_TAG) return;
    is_player_near = true;
    if (!creation_task) creation_task = CreateObject();
}

void FreeBattleEvent::OnTriggerExit(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG) is_player_near = false;
}

void FreeBattleEvent::OnFrame() {
    if (!creation_task || !creation_task.IsDone() || enemy_list.empty() || is_fighting) return;
    // Don't offer the battle during another battle.
    const bool is_wanted = is_player_near && !BattleManager::instance()->IsBattle();
    if (is_wanted != is_offered) is_wanted ? Offer() : Withdraw();
}

// Creating the enemies

Task<> FreeBattleEvent::CreateObject() {
    const auto spawner = ObjectManager::instance()->object_generator;
    const FieldMoveParameter& field = GameDataAccessor::instance()->temp->field_move_parameter;
    const auto group = std::ranges::find(field.enemyDatas, generate_id, &ClientAPI::EnemyDataAPI::generateId);
    if (group == field.enemyDatas.end() || group->enemyIds.empty() || group->isEnd != 0) {
        // The enemies have been defeated and haven't returned yet. This call creates no enemies. If the
        // enemies have a cooldown, it creates the marker that shows when they will return.
        co_await spawner->CreateObject({generate_id, 0, &object()}, {}, true, {});
        co_return;
    }
    l_enemy_ids = group->enemyIds;
    co_await Until([] { return BattleManager::instance()->battle_data_assessor->is_load(); });
    Reserve();
    co_await spawner->CreateFreeBattleFirstEnemy(generate_id, enemy_position_id);
    MakeHostile(false);
    for (const auto& enemy : enemy_list)
        enemy->SetEnabledNavAgent(false);
    if (generated_collider) generated_collider->radius = talk_range;
}

void FreeBattleEvent::Reserve() {
    ObjectManager::instance()->object_generator->FreeBattleEnemyCreateReserv(
        {.free_battle_event = this,
         .generate_id = generate_id,
         .enemy_ids = l_enemy_ids,
         .owner = &object(),
         .search_distance = generated_collider ? generated_collider->radius : talk_range});
}

void FreeBattleEvent::MakeHostile(bool is_hostile) {
    for (const auto& enemy : enemy_list) {
        const auto controller = enemy ? enemy->GetController<BattleController>() : nullptr;
        if (!controller) continue;
        controller->SetTag(is_hostile ? GameDefine::ENEMY_TAG : GameDefine::FIELD_OBJECT_TAG);
        controller->SetLayer(is_hostile ? GameDefine::ENEMY_LAYER : GameDefine::DEFAULT_LAYER);
        controller->SetHpGaugeVisible(is_hostile);
    }
}

// Offering the battle

void FreeBattleEvent::Offer() {
    is_offered = true;
    MakeHostile(true);
    object().GetOrAdd<InteractionPrompt>().Offer({.icon_addresable_name = "UI/Suggest/StrayBattleIcon",
                                                  .text_table_name = "FieldSystem",
                                                  .text_key = "BATTLE",
                                                  // Show the prompt above the enemy's HP gauge.
                                                  .offset = {0, 2.7f, 0},
                                                  .action = HudButtons::FieldActionType::BATTLE},
                                                 {this, &FreeBattleEvent::Reaction}, "free battle");
}

void FreeBattleEvent::Withdraw() {
    if (!std::exchange(is_offered, false)) return;
    MakeHostile(false);
    object().GetRequired<InteractionPrompt>().Withdraw();
}

void FreeBattleEvent::Reaction() {
    is_offered = false;
    is_fighting = true;
    Fight().Forget();
}

// Starting the battle

// Shows the start banner until its opening animation has ended and the battle has begun.
static Task<> ShowStart(Ref<BattleNormalStartAnimation> banner, Task<bool> begun) {
    const TaskSource<> shown;
    banner->Enter([shown] { shown.SetResult(); });
    co_await shown.task();
    co_await Until([begun] { return begun.IsDone(); });
    banner->OutAnim([banner] {
        if (banner) SceneObject::Remove(&banner->object());
    });
}

Task<> FreeBattleEvent::Fight() {
    const auto banner = co_await SystemUtility::InstantiateAssetObject<BattleNormalStartAnimation>(
        "Battle/Move/MoveStartInOut", PlayerUI::instance()->player_ui_canvas);
    const Task<bool> begun = Begin();
    if (banner) ShowStart(banner, begun).Forget();
    co_await Until([begun] { return begun.IsDone(); });
    if (!begun.HasFailed() && begun.Result()) co_return object().SetActive(false);
    // The battle could not start, for example because another battle has begun first. Undo this start, so
    // that the player can try again later.
    MakeHostile(false);
    is_fighting = false;
}

Task<bool> FreeBattleEvent::Begin() {
    co_await ObjectManager::instance()->object_generator->CreateFreeBattleAfterSecondEnemy(generate_id,
                                                                                           enemy_position_id);
    for (const auto& enemy : enemy_list)
        if (enemy) enemy->SetEnabledNavAgent(true);
    co_return StartBattle();
}

bool FreeBattleEvent::StartBattle() {
    const auto battle = BattleManager::instance();
    const auto rules = object().Get<Battle::BattleContext::BattleContextComponent2>();
    if (auto data = object().Get<Battle::BattleContext::IBattleContextDataComponent>())
        data->GetBattleContextData()->battle_enemy_group_id = generate_id;
    const bool is_begun =
        rules ? battle->StartFreeBattle(*rules) : battle->StartFreeBattle(object(), generate_id);
    // Enemies can only be spawned after they have been reserved, so a retry must reserve them again.
    if (is_begun) battle->free_battle_retry_action = {this, &FreeBattleEvent::Reserve};
    return is_begun;
}

}
