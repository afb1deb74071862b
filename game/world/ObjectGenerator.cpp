/*
 * Turns spawn slots into objects in the world. A request looks its generate id up in the field's
 * temporary records, takes offsets from master data, creates the object near the slot's owner and,
 * for an enemy, adds model, controller and battle data step by step. Finished enemies and items
 * are entered in generated_objects, which the lookups and DestroyObject() work on. Creation is
 * asynchronous, so objects can vanish between two steps; the coroutines check for that and end
 * with Cancelled. Wave battles share create_count, magnification and base_status, while free
 * battles must be reserved before they can be filled.
 */
#include "game/world/ObjectGenerator.h"

#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/NpcRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/world/GenerateParameters.h"
#include "game/world/ModelGenerator.h"
#include "game/world/ObjectManager.h"

namespace solvane {

static TempParameters& Temp() { return *GameDataAccessor::instance()->temp; }
static FieldMoveParameter& FieldContents() { return Temp().field_move_parameter; }

// Returns the first record with this id, or null. The pointer leads into the given vector, so it
// must not be used after that vector may have changed, for instance across a co_await.
template <class Record> static const Record* FindSlot(const std::vector<Record>& records, int generate_id) {
    for (const Record& record : records)
        if (record.generateId == generate_id) return &record;
    return nullptr;
}

// Returns a copy that the callers may shorten without touching the field's records. An unknown
// slot gives an empty list, and so no enemies.
static std::vector<int> EnemyIds(int generate_id) {
    const auto* record = FindSlot(FieldContents().enemyDatas, generate_id);
    return record ? record->enemyIds : std::vector<int>();
}

static auto MakeParameter(FieldObjectType type, std::string key, int id) {
    return std::make_shared<const FieldObjectParameter>(FieldObjectParameter{type, std::move(key), id});
}

// Both are defined here because the header only forward-declares GenerateParameters, while this
// file includes its full definition.
ObjectGenerator::ObjectGenerator() = default;
ObjectGenerator::~ObjectGenerator() = default;

// Slots and places

void ObjectGenerator::ResetGenerateList() {
    // Only the bookkeeping of owners and markers is cleared. Spawned objects, free battle
    // reservations and wave counters stay as they are.
    generate_ids_transforms.clear();
    created_cooldown_generate_ids.clear();
}

// Replaces the member list and also returns a copy. Spawning coroutines work with the copy, since
// another slot may overwrite the member while they wait for a load. The member remains for the
// cooldown markers, which take its first entry.
template <class Row> ObjectGenerator::Positions
ObjectGenerator::SetCreatedPositionList(const MasterRows<Row>& in_point_data_list) {
    created_position_list.clear();
    for (auto point : in_point_data_list)
        created_position_list.push_back({point->GetCreatePoint(), point->GetCreateCreateRotation()});
    return created_position_list;
}

ObjectGenerator::Positions ObjectGenerator::SetCreatedPositionList(int in_create_pos_id) {
    return SetCreatedPositionList(
        MasterDataAccessor::instance()->GetGenerateDynamicPointMaster(in_create_pos_id));
}

ObjectGenerator::CreatedPositionData ObjectGenerator::GetCreatedPosition(const Positions& positions,
                                                                         int in_index) {
    // An index outside the list gives a zero offset and no rotation, so the object stands right at
    // its owner. With 3 positions, index 2 is the last real one and 3 falls back. A negative index
    // becomes a huge size_t and falls back as well.
    return size_t(in_index) < positions.size() ? positions[size_t(in_index)] : CreatedPositionData();
}

// Notes the slot in the shared temporary parameters. RepeatCreateObject() reads these three values
// back to fill the same slot again, so each spawn through a Slot calls this first.
void ObjectGenerator::HandOver(const Slot& slot) const {
    Temp().before_battle_owner = slot.owner;
    Temp().before_battle_generate_id = slot.generate_id;
    Temp().before_battle_pos_id = slot.create_pos_id;
}

void ObjectGenerator::Remember(int generate_id, const Ref<SceneObject>& owner) {
    // try_emplace keeps an existing entry, so the first owner and position stay until the entry is
    // erased or the list is reset. The position is stored by value because the owner may be gone
    // when a marker has to be placed there.
    generate_ids_transforms.try_emplace(generate_id, Owner{owner, owner->transform.Position()});
}

// Creates the object from a template when a name is given, otherwise from the parameter alone. The
// offset is added to the owner's position without being turned by the owner's rotation.
Task<Ref<FieldObject>>
ObjectGenerator::_CreateFieldObject(std::string in_addressable_name,
                                    std::shared_ptr<const FieldObjectParameter> in_parameter,
                                    glm::vec3 owner_position, CreatedPositionData place) {
    auto objects = ObjectManager::instance();
    const bool hasTemplate = !in_addressable_name.empty();
    Ref<FieldObject> made =
        hasTemplate ? co_await objects->CreateObject<FieldObject>(in_addressable_name, ObjectGroup::Enemy)
                    : co_await objects->CreateObject<FieldObject>(in_parameter, ObjectGroup::Enemy);
    made->transform().SetPosition(owner_position + place.pos);
    made->transform().SetRotation(place.rot);
    // A template doesn't know the parameter yet, so it is initialized with it after being placed.
    // An object made from the parameter already has it and is only set onto the floor.
    if (hasTemplate)
        co_await made->InitializeObject(in_parameter);
    else
        made->transform().SetPosition(made->AdjustFloor(made->transform().Position(), 5, 2));
    // The object may have been deleted while InitializeObject() was awaited. Throwing here keeps
    // the callers from going on with a dead reference.
    if (!made) throw Cancelled();
    co_return made;
}

// What was spawned

int ObjectGenerator::GetGenerateId(const Ref<FieldObject>& in_field_object) const {
    for (auto& [generate_id, object] : generated_objects)
        if (object && object == in_field_object) return generate_id;
    return 0;
}

// Returns the objects in the order in which they were added. References to deleted objects are
// included; the template overload in the header filters them out.
std::vector<Ref<FieldObject>> ObjectGenerator::GetCreatedObject(int in_generate_id) const {
    std::vector<Ref<FieldObject>> found;
    for (auto& [generate_id, object] : generated_objects)
        if (generate_id == in_generate_id) found.push_back(object);
    return found;
}

// Relies on the order of generated_objects: the first entry for the slot is the enemy that was
// added first. The min keeps an empty result empty instead of growing it to one empty reference.
std::vector<Ref<FieldObject>> ObjectGenerator::GetCreatedFirstObject(int in_generate_id) const {
    auto found = GetCreatedObject(in_generate_id);
    found.resize(std::min<size_t>(found.size(), 1));
    return found;
}

std::vector<Ref<FieldObject>> ObjectGenerator::GetCreatedAfterSecondObject(int in_generate_id) const {
    auto found = GetCreatedObject(in_generate_id);
    if (!found.empty()) found.erase(found.begin());
    return found;
}

std::vector<DropParameter> ObjectGenerator::GetDrop(int in_generate_id) const {
    std::vector<DropParameter> found;
    if (!generate_parameters) return found;
    for (const DropParameter& drop : generate_parameters->drops)
        if (drop.generate_id == in_generate_id) found.push_back(drop);
    return found;
}

void ObjectGenerator::DestroyObject(int in_generate_id) {
    auto gone = GetCreatedObject(in_generate_id);
    // The entries are removed from the list before anything is deleted, so generated_objects no
    // longer names these objects while DeleteObject() runs. The collected copies keep the order,
    // which the loop then walks backwards.
    std::erase_if(generated_objects, [&](auto& pair) { return pair.first == in_generate_id; });
    for (auto object = gone.rbegin(); object != gone.rend(); ++object)
        ObjectManager::instance()->DeleteObject(*object, ObjectGroup::Enemy);
}

void ObjectGenerator::DestroyObject(const Ref<FieldObject>& in_field_object) {
    ObjectManager::instance()->DeleteObject(in_field_object, ObjectGroup::Enemy);
    const auto found =
        std::ranges::find(generated_objects, in_field_object, &std::pair<int, Ref<FieldObject>>::second);
    if (found != generated_objects.end()) generated_objects.erase(found);
}

void ObjectGenerator::DestroyObject() {
    // std::exchange empties the member first and the loop runs over the old contents, so a change
    // to generated_objects during deletion can't invalidate the iteration.
    for (auto& [generate_id, object] : std::exchange(generated_objects, {}))
        ObjectManager::instance()->DeleteObject(object, ObjectGroup::Enemy);
}

// Used-up slots

Task<> ObjectGenerator::PlaceCoolDown(int generate_id, glm::vec3 position, CreatedPositionData place) {
    // The id is entered before the wait, so a second request for the same slot finds it while the
    // marker is still loading and doesn't place another. The marker itself isn't added to
    // generated_objects, so DestroyObject() with the slot's id leaves it standing.
    created_cooldown_generate_ids.insert(generate_id);
    co_await _CreateFieldObject("", MakeParameter(FieldObjectType::CoolDown, "", generate_id), position,
                                place);
}

Task<> ObjectGenerator::CreateCoolDownObject(int in_generate_id, Ref<SceneObject> in_owner) {
    if (created_cooldown_generate_ids.contains(in_generate_id)) co_return;
    co_await PlaceCoolDown(in_generate_id, in_owner->transform.Position(),
                           GetCreatedPosition(created_position_list, 0));
}

// Swaps the contents of slots that are cooling down for markers. Only slots noted by Remember()
// qualify, since their place must be known. Records whose nextAt has passed and slots that already
// have a marker are skipped.
Task<> ObjectGenerator::CreateCoolDownObjectForAPI() {
    // A copy, because the field's records may be replaced while the loop waits for a marker to
    // load.
    const auto records = FieldContents().coolDownObjects;
    for (const auto& record : records) {
        const int id = record.generateId;
        const bool isOver = GameDataAccessor::instance()->system->GetNowTime() > record.nextAt;
        if (isOver || created_cooldown_generate_ids.contains(id) || !generate_ids_transforms.contains(id))
            continue;
        // Copied for the same reason, and because the map entry is erased further down.
        const Owner owner = generate_ids_transforms.at(id);
        if (owner.object)
            co_await PlaceCoolDown(id, owner.object->transform.Position(),
                                   GetCreatedPosition(created_position_list, 0));
        else
            co_await PlaceCoolDown(id, owner.position, {});
        // The old contents go only after the marker has been created. Removing the owner and
        // erasing its entry also means that a later pass won't handle this slot until Remember()
        // notes it again.
        if (owner.object) SceneObject::Remove(owner.object.Get());
        DestroyObject(id);
        generate_ids_transforms.erase(id);
    }
}

// One enemy

// Calls off the spawn when the enemy has gone, whatever the step made of that.
static Task<> WhileThere(Ref<PawnObject> enemy, Task<> step) {
    // A step that touches a deleted enemy ends in DeadReference. If the enemy is indeed gone, that
    // is turned into Cancelled below; if it still exists, some other reference was dead, and the
    // exception is passed on. A step that finishes normally although the enemy has gone is
    // cancelled too.
    try {
        co_await step;
    } catch (const DeadReference&) {
        if (enemy) throw;
    }
    if (!enemy) throw Cancelled();
}

Task<Ref<PawnObject>> ObjectGenerator::CreateEnemyModel(Order order,
                                                        MasterRow<EnemyDataMasterData> in_enemy_data) {
    const std::string& body = in_enemy_data->bone_addressable_name;
    const Ref<FieldObject> made =
        co_await _CreateFieldObject(in_enemy_data->al_addressable_name,
                                    MakeParameter(FieldObjectType::Pawn, body, in_enemy_data->enemy_id),
                                    order.owner_position, order.place);
    const Ref<PawnObject> pawn = made.As<PawnObject>();
    if (!pawn) throw Error("{} is no character", in_enemy_data->al_addressable_name);
    // A pawn with a named body needs no generated model and is returned at once. The start alpha
    // is set only in the callback below, so it doesn't apply to such a pawn.
    if (!body.empty() && body != "none") co_return pawn;
    // The pawn has it from now on: when it goes, what still loads is dropped.
    pawn->model_generator = engine::Make<ModelGenerator>(
        pawn->object(), ModelGenerator::Completed(pawn.Get(), [pawn, alpha = order.start_alpha](
                                                                  ModelGenerator&, SceneObject& model) {
            pawn->BindModel(model);
            pawn->SetAlpha(alpha, true);
        }));
    pawn->model_generator->CreateModelFromAnotherCharacterId(in_enemy_data->another_character_id(),
                                                             in_enemy_data->costume_id);
    // Wakes up either when the pawn has its base bone or when it has been deleted. Without the
    // first half of the condition, a pawn deleted during loading would leave this coroutine
    // waiting or reading a dead reference.
    co_await Until([pawn] { return !pawn || pawn->GetBaseBone(); });
    if (!pawn) throw Cancelled();
    co_return pawn;
}

// Makes the pawn and its controller but gives it no battle data and doesn't enter it in
// generated_objects; the callers do both. An unknown enemy id isn't an error: the result then has
// neither pawn nor controller, and callers test the controller.
Task<ObjectGenerator::Enemy> ObjectGenerator::CreateEnemyPawn(Order order) {
    auto master = MasterDataAccessor::instance();
    Enemy enemy = {master->GetEnemyData(order.enemy_id), master->GetEnemyStatusMaster(order.enemy_id)};
    if (!enemy.data) co_return enemy;
    enemy.pawn = co_await CreateEnemyModel(order, enemy.data);
    const ControllerType type =
        order.controller ? order.controller(*enemy.pawn) : ControllerUtility::GetControllerType(*enemy.pawn);
    enemy.controller = Ref(&enemy.pawn->SetController(type)).As<EnemyController>();
    if (!enemy.controller) throw Error("{} has no enemy's controller", enemy.data->al_addressable_name);
    // EnemyDeadAction takes the enemy's data and controller, but the controller's callback takes
    // no arguments, so the lambda carries both along.
    if (order.dead_action)
        enemy.controller->dead_action =
            Callback<>([action = order.dead_action, data = enemy.data, controller = enemy.controller] {
                action(data, controller);
            });
    co_return enemy;
}

// The enemy is taken by value, so its rows and references live in the coroutine's frame for as
// long as loading takes. The structured binding below refers to that copy.
Task<> ObjectGenerator::SetBattleData(Enemy enemy, int generate_id, BattleStatus battle_status) {
    auto master = MasterDataAccessor::instance();
    const auto& [data, status, pawn, controller] = enemy;
    BattleComponent::Character character;
    // The battle component expects the rows of a playable character. An enemy has none, so rows
    // are built here that carry just its size, name and style type.
    character.character = MasterRow(CharacterMasterData());
    AnotherCharacterMasterData another_character;
    another_character.size = status->size;
    character.another_character = MasterRow(another_character);
    StyleMasterData style;
    style.name = status->name;
    style.style_type = status->style_type;
    character.style = MasterRow(style);

    auto active_skills = master->GetEnemyActiveSkillSetMaster(status->enemy_skill_set_id);
    // The goad skill is named in the enemy's data and not in its skill set, so it is appended as
    // one more active skill, provided that the skill exists.
    if (master->GetSkillMaster(data->goad_skill_id))
        active_skills.push_back(MasterRow(
            SkillSetMasterData{status->enemy_skill_set_id, data->goad_skill_id, int(SkillType::Goad), 1, 0}));
    const auto passive_skills = master->GetEnemyPassiveSkillSetMaster(status->enemy_skill_set_id);

    const Ref<BattleDataAssessor> battle = BattleManager::instance()->battle_data_assessor;
    pawn->move_speed = float(status->move_agi);
    controller->walk_speed = float(status->move_agi / 2);
    controller->SetRoute(battle->GetEnemyRoute(data->route_id));
    // At least one gauge, even when the master data says 0.
    controller->max_hp_gauge = std::max(status->max_hp_gauge, 1);
    co_await controller->AttachWeapon(data->weapon_addressable_name, data->attach_bone_name);
    if (!data->battle_voice_acb.empty() && data->battle_voice_acb != "none") {
        // The voice file must be loaded before GetAcbFile() is asked for it. An empty name and
        // "none" both mean that the enemy has no voice of its own.
        co_await battle->LoadSEACB(data->battle_voice_acb);
        controller->OverrideBattleVoiceAcb(battle->GetAcbFile(data->battle_voice_acb));
    }
    controller->SetEnemyAttackActionData(battle->GetEnemyAttackActionList(generate_id, data->enemy_id),
                                         battle->GetCheckAttackConditionList());
    co_await pawn->object().Need<BattleComponent>().CreateBattleParameter(
        controller, battle_status, data->enemy_id, character, active_skills, passive_skills);
    co_await controller->CreateHpBar();
    controller->SetCharacterFacialData(data->facial_data_id);
}

Task<Ref<EnemyController>> ObjectGenerator::CreateEnemy(Order order) {
    const Enemy enemy = co_await CreateEnemyPawn(order);
    const auto& controller = enemy.controller;
    if (!controller) co_return nullptr;
    // The status grows with the waves fought so far. With a magnification of 0.1 and a
    // create_count of 3, the factor is 1.3. Until a wave battle has set the magnification it is 0,
    // and the factor stays 1.
    const float factor = 1 + magnification * float(create_count);
    co_await WhileThere(enemy.pawn, SetBattleData(enemy, order.generate_id,
                                                  SystemUtility::GetEnemyStatus(*enemy.status, factor)));
    co_await WhileThere(
        enemy.pawn, controller->CreateNextEnemyData(
                        MasterDataAccessor::instance()->GetNextHpGaugeEnemyStatusMasterList(order.enemy_id)));
    controller->battle_component->anger_check_data =
        BattleManager::instance()->battle_data_assessor->GetAngerCheckData(enemy.status->anger_check_id);
    // The battle parameter is created by SetBattleData(), so it can only be named after that step.
    // Slot 12 with counter 1 gives "enemy_user_12_1", and the ability id is set to the same string
    // to match.
    BattleParameter& parameter = *controller->GetBattleParameter();
    parameter.user_id = fmt::format("enemy_user_{}_{}", order.generate_id, order.counter);
    controller->SetAbilityUniqueID(parameter.user_id);
    parameter.hate_factor_value = float(enemy.status->hate);
    // Comes last, so lookups by generate id return only enemies that are fully equipped.
    AddObject(order.generate_id, enemy.pawn);
    co_return controller;
}

static void Finish(const std::vector<Ref<EnemyController>>& controllers, bool is_search,
                   const Callback<>& load_end_event) {
    // When no enemy was made, the load end event isn't run either, so a caller can't count on it
    // for an empty slot.
    if (controllers.empty()) return;
    for (auto& controller : controllers)
        if (controller) controller->SetSearchColliderAcctive(is_search);
    load_end_event();
}

// Makes the enemies one after another, reusing one order. If an enemy is deleted during its
// creation, Cancelled leaves this loop: the remaining enemies aren't made and Finish() isn't
// reached.
Task<ObjectGenerator::Controllers> ObjectGenerator::CreateEnemies(Order order, std::vector<int> enemy_ids,
                                                                  Positions positions,
                                                                  Callback<> load_end_event, bool is_search) {
    Controllers controllers;
    for (int enemy_id : enemy_ids) {
        order.enemy_id = enemy_id;
        order.place = GetCreatedPosition(positions, order.counter);
        const Ref<EnemyController> controller = co_await CreateEnemy(order);
        if (controller) controllers.push_back(controller);
        // For ids A, B and C where B has no data, C normally takes place 1. With keeps_places, B
        // still counts and C takes place 2. The counter also goes into the user id, so it must
        // grow with each enemy made.
        if (controller || order.keeps_places) ++order.counter;
    }
    Finish(controllers, is_search, load_end_event);
    co_return controllers;
}

// What the server lists

Task<> ObjectGenerator::CreateItem(Slot slot, CreatedPositionData place) {
    std::string effect = "DropItemEffect";
    // Without the player's UI the field id is 0. The default effect is replaced only if master
    // data has a row for that field.
    auto hud = PlayerUI::instance();
    const int field = hud ? hud->GetFieldID() : 0;
    if (auto season = MasterDataAccessor::instance()->GetFreemodeItemEffectMaster(field))
        effect = season->effect_addressable;
    Remember(slot.generate_id, slot.owner);
    const Ref<FieldObject> item =
        co_await _CreateFieldObject("", MakeParameter(FieldObjectType::Item, effect, slot.generate_id),
                                    slot.owner->transform.Position(), place);
    AddObject(slot.generate_id, item);
    item->object().tag = GameDefine::FIELD_OBJECT_TAG;
}

Task<> ObjectGenerator::CreateObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                     EnemyDeadAction enemy_dead_action) {
    HandOver(in_slot);
    const int id = in_slot.generate_id;
    const auto* enemies = FindSlot(FieldContents().enemyDatas, id);
    // The records are tried in a fixed order: enemies, then items, then cooldowns. A slot listed
    // more than once is filled from the first kind that matches.
    const bool isItem = !enemies && FindSlot(FieldContents().fieldObjects, id);
    if (!enemies && !isItem && FindSlot(FieldContents().coolDownObjects, id)) {
        co_await CreateCoolDownObject(id, in_slot.owner);
        co_return;
    }
    const Positions positions = SetCreatedPositionList(in_slot.create_pos_id);
    if (isItem) co_await CreateItem(in_slot, GetCreatedPosition(positions, 0));
    // Items end here, without running the load end event, which concerns enemies only.
    if (!enemies || enemies->enemyIds.empty()) co_return;
    Remember(id, in_slot.owner);
    co_await CreateEnemies({.generate_id = id,
                            .owner_position = in_slot.owner->transform.Position(),
                            .dead_action = enemy_dead_action},
                           enemies->enemyIds, positions, in_load_end_event, is_search);
}

Task<> ObjectGenerator::CreateFirstEnemyObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                               EnemyDeadAction enemy_dead_action) {
    HandOver(in_slot);
    std::vector<int> enemy_ids = EnemyIds(in_slot.generate_id);
    // Cuts the list to one id but leaves an empty list empty, so a slot without enemies spawns
    // nothing.
    enemy_ids.resize(std::min<size_t>(enemy_ids.size(), 1));
    co_await CreateEnemies({.generate_id = in_slot.generate_id,
                            .owner_position = in_slot.owner->transform.Position(),
                            .dead_action = enemy_dead_action},
                           enemy_ids, SetCreatedPositionList(in_slot.create_pos_id), in_load_end_event,
                           is_search);
}

Task<> ObjectGenerator::CreateAfterSecondObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                                EnemyDeadAction enemy_dead_action) {
    HandOver(in_slot);
    std::vector<int> enemy_ids = EnemyIds(in_slot.generate_id);
    if (!enemy_ids.empty()) enemy_ids.erase(enemy_ids.begin());
    co_await CreateEnemies({.generate_id = in_slot.generate_id,
                            .counter = 1,
                            .keeps_places = true,
                            .owner_position = in_slot.owner->transform.Position(),
                            .start_alpha = 0,
                            .dead_action = enemy_dead_action},
                           enemy_ids, SetCreatedPositionList(in_slot.create_pos_id), in_load_end_event,
                           is_search);
}

// Waves

Task<> ObjectGenerator::CreateWaveObject(Slot in_slot, int in_max_wave, float in_magnification,
                                         Callback<> in_load_end_event, bool is_search) {
    // This is no coroutine, so the wave state is set as soon as it is called, whether or not the
    // task is awaited yet. create_count runs on across battles, so the end is relative: after 3
    // earlier waves, a battle of 5 ends at 8.
    wave_slot = in_slot;
    max_wave = create_count + in_max_wave;
    magnification = in_magnification;
    return CreateWave(in_slot, in_load_end_event, is_search);
}

Task<> ObjectGenerator::RepeatCreateObject(Callback<> in_load_end_event) {
    const Slot last = {Temp().before_battle_generate_id, Temp().before_battle_pos_id,
                       Temp().before_battle_owner};
    // Other slots may have been filled since the wave battle began.
    const bool isWaveBattle = create_count < max_wave && wave_slot.owner;
    return CreateWave(isWaveBattle ? wave_slot : last, in_load_end_event, true);
}

Task<> ObjectGenerator::CreateWave(Slot slot, Callback<> load_end_event, bool is_search) {
    HandOver(slot);
    const auto* record = FindSlot(FieldContents().enemyDatas, slot.generate_id);
    if (!record) co_return;
    // Read before the first wait, since the record may not outlast it. A listed slot must have at
    // least one enemy id, or at() throws.
    const int enemy_id = record->enemyIds.at(0);
    const Positions positions = SetCreatedPositionList(slot.create_pos_id);
    const Enemy enemy = co_await CreateEnemyPawn({.generate_id = slot.generate_id,
                                                  .enemy_id = enemy_id,
                                                  .place = GetCreatedPosition(positions, 0),
                                                  .owner_position = slot.owner->transform.Position(),
                                                  .start_alpha = 0});
    if (!enemy.controller) {
        log::Warning("敵のデータが存在しない enemy_id = {}", enemy_id);
        co_return;
    }
    // Later waves may use other enemies, but their strength is scaled from the first wave's
    // status. With a magnification of 0.5, the first three waves get factors 1, 1.5 and 2.
    if (create_count == 0) base_status = enemy.status;
    const float factor = 1 + magnification * float(create_count);
    co_await WhileThere(enemy.pawn, SetBattleData(enemy, slot.generate_id,
                                                  SystemUtility::GetEnemyStatus(*base_status, factor)));
    // Counted only once the battle data is complete, so a wave that was called off doesn't raise
    // the strength of the next or use up one of the waves.
    ++create_count;
    auto& next = FieldContents().enemyDatas.at(0).enemyIds;
    if (auto fought = std::ranges::find(next, enemy_id); fought != next.end()) next.erase(fought);
    AddObject(slot.generate_id, enemy.pawn);
    Finish({enemy.controller}, is_search, load_end_event);
}

// Free battles

void ObjectGenerator::FreeBattleEnemyCreateReserv(FreeBattleEventModel in_free_battle_model) {
    // The model must contain at least one enemy id, since at() throws on an empty list.
    log::Info("/////フリーバトル敵登録：{}", in_free_battle_model.enemy_ids.at(0));
    const int id = in_free_battle_model.generate_id;
    // A slot that is already reserved keeps its first reservation; the new one is dropped.
    if (FindReservation(id)) return;
    Remember(id, in_free_battle_model.owner);
    free_battle_models.push_back(std::move(in_free_battle_model));
}

// Clears out reservations whose owner is gone before searching. The returned pointer leads into
// free_battle_models and is valid only until that list changes.
const FreeBattleEventModel* ObjectGenerator::FindReservation(int generate_id) {
    std::erase_if(free_battle_models, [](auto& model) { return !model.owner; });
    for (const FreeBattleEventModel& model : free_battle_models)
        if (model.generate_id == generate_id) return &model;
    return nullptr;
}

void ObjectGenerator::EndReservation(int generate_id) {
    std::erase_if(free_battle_models, [&](auto& model) { return model.generate_id == generate_id; });
}

Task<> ObjectGenerator::CreateReserved(Slot slot, Create create, Created created) {
    const FreeBattleEventModel* reserved = FindReservation(slot.generate_id);
    if (!reserved) co_return;
    // Copied before the wait, because reservations can be added or removed while the enemies load,
    // which would leave the pointer dangling.
    const FreeBattleEventModel model = *reserved;
    slot.owner = model.owner;
    co_await (this->*create)(slot, model.load_end_event, false, model.enemy_dead_action);
    // Looks the objects up again by generate id, since the create methods return nothing. The
    // getter must fit the create method, so that the event receives the first enemy, the rest or
    // all of them.
    if (model.free_battle_event) model.free_battle_event->SetEnemyObject((this->*created)(slot.generate_id));
}

// Leaves the reservation in place, because CreateFreeBattleAfterSecondEnemy() still needs it for
// the others. The position group is noted at once, for CreateFreeBattle() to use later.
Task<> ObjectGenerator::CreateFreeBattleFirstEnemy(int in_generate_id, int in_position_id) {
    free_battle_positions[in_generate_id] = in_position_id;
    return CreateReserved({.generate_id = in_generate_id, .create_pos_id = in_position_id},
                          &ObjectGenerator::CreateFirstEnemyObject, &ObjectGenerator::GetCreatedFirstObject);
}

Task<> ObjectGenerator::CreateFreeBattleAfterSecondEnemy(int in_generate_id, int in_position_id) {
    co_await CreateReserved({.generate_id = in_generate_id, .create_pos_id = in_position_id},
                            &ObjectGenerator::CreateAfterSecondObject,
                            &ObjectGenerator::GetCreatedAfterSecondObject);
    // Reached only when creation wasn't called off. From then on the slot needs a new reservation
    // before it can be filled again.
    EndReservation(in_generate_id);
}

Task<> ObjectGenerator::CreateFreeBattle(int in_generate_id) {
    // They stand where they stood the first time.
    co_await CreateReserved(
        {.generate_id = in_generate_id, .create_pos_id = free_battle_positions[in_generate_id]},
        &ObjectGenerator::CreateObject, &ObjectGenerator::GetCreatedObject);
    EndReservation(in_generate_id);
}

// Opponents

Task<> ObjectGenerator::ClientCreateObject(Slot in_slot, std::vector<int> in_object_ids,
                                           Callback<> in_load_end_event, bool is_search,
                                           EnemyDeadAction enemy_dead_action) {
    HandOver(in_slot);
    const Positions positions = SetCreatedPositionList(in_slot.create_pos_id);
    // Taken before the first wait, so the later enemies can still be placed if the owner
    // disappears meanwhile.
    const glm::vec3 owner_position = in_slot.owner->transform.Position();
    Controllers controllers;
    for (int enemy_id : in_object_ids) {
        // Counts the enemies made, not the ids tried, so an unknown id leaves no gap and the next
        // enemy takes its place.
        const int counter = int(controllers.size());
        const Enemy enemy = co_await CreateEnemyPawn({.generate_id = in_slot.generate_id,
                                                      .enemy_id = enemy_id,
                                                      .counter = counter,
                                                      .place = GetCreatedPosition(positions, counter),
                                                      .owner_position = owner_position,
                                                      .start_alpha = 0,
                                                      .dead_action = enemy_dead_action});
        if (!enemy.controller) continue;
        controllers.push_back(enemy.controller);
        const Ref<BattleComponent> component = enemy.pawn->object().Get<BattleComponent>();
        // The pawn is already in the world while its battle data loads, so it can't be hurt until
        // that is done. It also stays out of generated_objects until then.
        component->system_invincible_flag = true;
        co_await WhileThere(enemy.pawn, SetBattleData(enemy, in_slot.generate_id,
                                                      SystemUtility::GetEnemyStatus(*enemy.status, 1)));
        component->GetBattleParameter()->user_id =
            fmt::format("enemy_user_{}{}", in_slot.generate_id, counter);
        component->system_invincible_flag = false;
        enemy.pawn->SetAlpha(1, true);
        AddObject(in_slot.generate_id, enemy.pawn);
    }
    Finish(controllers, is_search, in_load_end_event);
}

// Picks the networked controller by the kind of enemy that the pawn's own template names. Whatever
// is returned here must derive from MultiplayEnemyController, because MultiplayEnemyCreateObject()
// converts the results to that type.
static ControllerType NetworkController(const PawnObject& pawn) {
    switch (ControllerUtility::GetControllerEnemyType(pawn)) {
    case EnemyController::EnemyType::Boss:
        return &MakeController<MultiplayBossEnemyController>;
    case EnemyController::EnemyType::MidBoss:
        return &MakeController<MultiplayMidBossEnemyController>;
    default:
        return &MakeController<MultiplayEnemyController>;
    }
}

Task<std::vector<Ref<MultiplayEnemyController>>> ObjectGenerator::MultiplayEnemyCreateObject(
    int in_generate_id, MasterRows<OccurrencesEnemyPointMasterData> in_create_pos_list,
    Ref<SceneObject> in_owner, std::vector<int> in_object_ids, Callback<> in_load_end_event, bool is_search,
    EnemyDeadAction enemy_dead_action) {
    // The position id isn't noted here, because the places come from the given rows and not from a
    // group of dynamic points.
    Temp().before_battle_owner = in_owner;
    Temp().before_battle_generate_id = in_generate_id;
    const Controllers made = co_await CreateEnemies({.generate_id = in_generate_id,
                                                     .owner_position = in_owner->transform.Position(),
                                                     .start_alpha = 0,
                                                     .dead_action = enemy_dead_action,
                                                     .controller = &NetworkController},
                                                    in_object_ids, SetCreatedPositionList(in_create_pos_list),
                                                    in_load_end_event, is_search);
    std::vector<Ref<MultiplayEnemyController>> controllers;
    for (auto& controller : made)
        controllers.push_back(controller.As<MultiplayEnemyController>());
    co_return controllers;
}

}
