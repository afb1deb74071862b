/*
 * Turns an order for an enemy into a pawn that can fight, in awaited stages. CreateEnemy runs them
 * in turn: the model, the controller, the battle data, the data of further HP gauges, and last the
 * entry in the generator. The stages share an Enemy, which holds the master rows, the pawn and its
 * controller. The pawn can be deleted during an await, so the stages check it again before they go
 * on.
 */
#include "game/battle/spawn/EnemyFactory.h"

#include "game/battle/control/EnemyKinds.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/data/BattleStatus.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/NpcRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"
#include "game/world/ModelGenerator.h"

namespace solvane {

EnemyFactory::EnemyFactory(ObjectGenerator& in_generator) : generator(&in_generator) {}

// Runs a step of the creation. If the enemy is deleted meanwhile, throws Cancelled in place of the step's
// error.
static Task<> WhileThere(Ref<PawnObject> enemy, Task<> step) {
    try {
        co_await step;
    } catch (const DeadReference&) {
        // If the enemy still exists, the dead reference belongs to something else and is a real
        // error, so it is passed on.
        if (enemy) throw;
    }
    // Also reached when the step ended without an error, so a caller that gets past the await can
    // use the enemy again.
    if (!enemy) throw Cancelled();
}

Task<Ref<PawnObject>> EnemyFactory::CreateEnemyModel(Order order,
                                                     MasterRow<EnemyDataMasterData> in_enemy_data) {
    const std::string& body = in_enemy_data->bone_addressable_name;
    const Ref<FieldObject> made = co_await generator->_CreateFieldObject(
        in_enemy_data->al_addressable_name, {FieldObjectType::Pawn, body, in_enemy_data->enemy_id},
        {order.position, order.rotation});
    const Ref<PawnObject> pawn = made.As<PawnObject>();
    if (!pawn) throw Error("the enemy's template {} has no PawnObject", in_enemy_data->al_addressable_name);
    // With a body name the pawn is ready as it is. Only an empty name or "none" leads to the code
    // below, which builds the model from another character's id and a costume.
    if (!body.empty() && body != "none") co_return pawn;
    // The pawn owns the generator, so that loading ends if the pawn is deleted.
    pawn->model_generator = engine::Make<ModelGenerator>(
        pawn->object(), ModelGenerator::Completed(pawn.Get(), [pawn, alpha = order.start_alpha](
                                                                  ModelGenerator&, SceneObject& model) {
            pawn->BindModel(model);
            pawn->SetAlpha(alpha, true);
        }));
    pawn->model_generator->CreateModelFromAnotherCharacterId(in_enemy_data->another_character_id(),
                                                             in_enemy_data->costume_id);
    // The wait also ends when the pawn is gone, since its base bone could then never appear. The
    // next line tells the two cases apart.
    co_await Until([pawn] { return !pawn || pawn->GetBaseBone(); });
    if (!pawn) throw Cancelled();
    co_return pawn;
}

Task<EnemyFactory::Enemy> EnemyFactory::CreateEnemyPawn(Order order) {
    auto master = MasterDataAccessor::instance();
    Enemy enemy = {master->GetEnemyData(order.enemy_id), master->GetEnemyStatusMaster(order.enemy_id)};
    // An unknown id isn't an error: the returned Enemy has no controller, and CreateEnemy then
    // returns null.
    if (!enemy.data) {
        log::Warning("敵のデータが存在しない enemy_id = {}", order.enemy_id);
        co_return enemy;
    }
    enemy.pawn = co_await CreateEnemyModel(order, enemy.data);
    // The order may choose the controller type itself; otherwise it follows from the pawn.
    const ControllerType type =
        order.controller ? order.controller(*enemy.pawn) : ControllerUtility::GetControllerType(*enemy.pawn);
    enemy.controller = Ref(&enemy.pawn->SetController<BattleController>(type)).As<EnemyController>();
    if (!enemy.controller)
        throw Error("the controller of {} is no EnemyController", enemy.data->al_addressable_name);
    // The controller's callback takes no arguments, so the enemy's row and controller are bound to
    // it here.
    if (order.dead_action)
        enemy.controller->dead_action =
            Callback<>([action = order.dead_action, data = enemy.data, controller = enemy.controller] {
                action(data, controller);
            });
    co_return enemy;
}

Task<> EnemyFactory::SetBattleData(Enemy enemy, int generate_id, BattleStatus battle_status) {
    return WhileThere(enemy.pawn, PrepareForBattle(enemy, generate_id, battle_status));
}

// The bindings below refer to `enemy`, which is taken by value so that they stay valid across each
// await.
Task<> EnemyFactory::PrepareForBattle(Enemy enemy, int generate_id, BattleStatus battle_status) {
    auto master = MasterDataAccessor::instance();
    const auto& [data, status, pawn, controller] = enemy;
    // The battle component expects character rows, so they are made up here from the enemy's
    // status: size, name and style type. The other fields keep their defaults.
    BattleComponent::Character character;
    character.character = MasterRow(CharacterMasterData());
    AnotherCharacterMasterData another_character;
    another_character.size = status->size;
    character.another_character = MasterRow(another_character);
    StyleMasterData style;
    style.name = status->name;
    style.style_type = status->style_type;
    character.style = MasterRow(style);

    auto active_skills = master->GetEnemyActiveSkillSetMaster(status->enemy_skill_set_id);
    // The goad skill isn't part of the skill set. It is appended only if its id has a row in the
    // skill master.
    if (master->GetSkillMaster(data->goad_skill_id))
        active_skills.push_back(MasterRow(
            SkillSetMasterData{status->enemy_skill_set_id, data->goad_skill_id, int(SkillType::Goad), 1, 0}));
    const auto passive_skills = master->GetEnemyPassiveSkillSetMaster(status->enemy_skill_set_id);

    const Ref<BattleDataAssessor> battle = BattleManager::instance()->battle_data_assessor;
    pawn->move_speed = float(status->move_agi);
    // The division comes before the conversion, so an integer move_agi of 5 gives a move_speed of
    // 5 and a walk_speed of 2.
    controller->walk_speed = float(status->move_agi / 2);
    controller->SetRoute(battle->GetEnemyRoute(data->route_id));
    // At least one gauge: 0 becomes 1, while 3 stays 3.
    controller->max_hp_gauge = std::max(status->max_hp_gauge, 1);
    co_await controller->AttachWeapon(data->weapon_addressable_name, data->attach_bone_name);
    controller->SetEnemyAttackActionData(battle->GetEnemyAttackActionList(generate_id, data->enemy_id),
                                         battle->GetCheckAttackConditionList());
    co_await pawn->object().GetRequired<BattleComponent>().CreateBattleParameter(
        controller, battle_status, data->enemy_id, character, active_skills, passive_skills);
    if (!data->battle_voice_acb.empty() && data->battle_voice_acb != "none") {
        // The voice file must be loaded before GetAcbFile asks for it.
        co_await battle->LoadSEACB(data->battle_voice_acb);
        controller->OverrideBattleVoiceAcb(battle->GetAcbFile(data->battle_voice_acb));
    }
    co_await controller->CreateHpBar();
    controller->SetCharacterFacialData(data->facial_data_id);
}

Task<Ref<EnemyController>> EnemyFactory::CreateEnemy(Order order) {
    const Enemy enemy = co_await CreateEnemyPawn(order);
    const auto& controller = enemy.controller;
    if (!controller) co_return nullptr;
    co_await SetBattleData(enemy, order.generate_id,
                           SystemUtility::GetEnemyStatus(*enemy.status, order.strength));
    // This step runs outside SetBattleData and so needs its own guard; the lines after it use the
    // controller without a check.
    co_await WhileThere(
        enemy.pawn, controller->CreateNextEnemyData(
                        MasterDataAccessor::instance()->GetNextHpGaugeEnemyStatusMasterList(order.enemy_id)));
    controller->battle_component->anger_check_data =
        BattleManager::instance()->battle_data_assessor->GetAngerCheckData(enemy.status->anger_check_id);
    BattleParameter& parameter = *controller->GetBattleParameter();
    // The counter tells apart enemies with the same generate_id: 12 and 3 give "enemy_user_12_3".
    // The abilities get the same id.
    parameter.user_id = fmt::format("enemy_user_{}_{}", order.generate_id, order.counter);
    controller->SetAbilityUniqueID(parameter.user_id);
    parameter.hate_factor_value = float(enemy.status->hate);
    // Comes after the last await, so an enemy whose creation throws is never added here.
    generator->AddObject(order.generate_id, enemy.pawn);
    co_return controller;
}

}
