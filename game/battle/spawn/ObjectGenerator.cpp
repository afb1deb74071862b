/*
 * Turns spawn slots into objects in the world. A slot's `generate_id` is looked up in the field
 * lists of TempParameters, its `create_pos_id` loads spawn points into `created_position_list`,
 * and the enemies, item or cooldown marker are then created at these points. The points must be
 * loaded before CreateEnemies starts, because it works on a copy taken at its beginning. Enemies
 * and items are recorded in `generated_objects`, in order of creation, for lookup and deletion.
 * Creation is asynchronous, so values needed after a `co_await` are copied first. Wave and free
 * battle calls are passed on to WaveSpawns and FreeBattleSpawns.
 */
#include "game/battle/spawn/ObjectGenerator.h"

#include "game/battle/control/EnemyKinds.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/spawn/FreeBattleSpawns.h"
#include "game/battle/spawn/GenerateParameters.h"
#include "game/battle/spawn/WaveSpawns.h"
#include "game/data/BattleStatus.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/NpcRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/MultiplayBossEnemyController.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/world/ObjectManager.h"

namespace solvane {

static TempParameters& Temp() { return *GameDataAccessor::instance()->temp; }
static FieldMoveParameter& FieldContents() { return Temp().field_move_parameter; }

// Whether the enemies or the item in `record` are still there. The server also lists defeated enemies and
// items that were picked up.
template <class Record> static bool IsThere(const Record& record) {
    // Record types without an `isEnd` member count as still there.
    if constexpr (requires { record.isEnd; }) return record.isEnd == 0;
    return true;
}

// Returns the first matching record that is still there. The pointer refers into `records`, so
// copy what you need before a `co_await` during which the list could be replaced.
template <class Record> static const Record* FindSlot(const std::vector<Record>& records, int generate_id) {
    for (const Record& record : records)
        if (record.generateId == generate_id && IsThere(record)) return &record;
    return nullptr;
}

static std::vector<int> EnemyIds(int generate_id) {
    const auto* record = FindSlot(FieldContents().enemyDatas, generate_id);
    return record ? record->enemyIds : std::vector<int>();
}

// `factory` must stay declared before `waves` in the class, because members are initialized in the
// order of their declaration and WaveSpawns receives `*factory`.
ObjectGenerator::ObjectGenerator()
    : factory(Make<EnemyFactory>(*this)), waves(Make<WaveSpawns>(*this, *factory)),
      free_battles(Make<FreeBattleSpawns>(*this)) {}
// Defined here because the header only declares WaveSpawns and FreeBattleSpawns, while their full
// definitions are included in this place.
ObjectGenerator::~ObjectGenerator() = default;

// The places where enemies and items appear

void ObjectGenerator::ResetGenerateList() {
    // `generated_objects` isn't touched: the objects themselves are deleted by DestroyObject.
    generate_ids_transforms.clear();
    created_cooldown_generate_ids.clear();
}

template <class Row> ObjectGenerator::Positions
ObjectGenerator::SetCreatedPositionList(const MasterRows<Row>& in_point_data_list) {
    // Replaces the points of the previous call. The returned list is a copy, so a caller can keep
    // using it after another call has overwritten the member.
    created_position_list.clear();
    for (auto point : in_point_data_list)
        created_position_list.push_back({point->GetCreatePoint(), point->GetCreateCreateRotation()});
    return created_position_list;
}

ObjectGenerator::Positions ObjectGenerator::SetCreatedPositionList(int in_create_pos_id) {
    return SetCreatedPositionList(
        MasterDataAccessor::instance()->GetGenerateDynamicPointMaster(in_create_pos_id));
}

ObjectGenerator::CreatedPositionData
ObjectGenerator::GetCreatedPosition(const Positions& positions, int in_index, glm::vec3 owner_position) {
    // The cast turns a negative index into a huge number, so this one comparison rejects both ends
    // of the range. An unknown index gives a zero offset and no rotation. Otherwise the offset is
    // added to the owner's position: an owner at (10, 0, 5) and a point (2, 0, -1) give (12, 0,
    // 4).
    const bool is_known = size_t(in_index) < positions.size();
    if (!is_known)
        log::Warning("生成座標が決められませんでした. > 最大[{0}] + in_index ->{1}", positions.size(),
                     in_index);
    auto place = is_known ? positions[size_t(in_index)] : CreatedPositionData();
    place.pos += owner_position;
    return place;
}

void ObjectGenerator::Slot::StoreForRepeat() const {
    Temp().before_battle_owner = owner;
    Temp().before_battle_generate_id = generate_id;
    Temp().before_battle_pos_id = create_pos_id;
}

// The first owner stored for an id stays until the entry is erased. The owner's position is read
// even if the id is already known, so `slot.owner` must exist in both cases.
void ObjectGenerator::Remember(const Slot& slot) {
    generate_ids_transforms.try_emplace(
        slot.generate_id, Owner{slot.owner, slot.owner->transform.Position(), slot.create_pos_id});
}

Task<Ref<FieldObject>> ObjectGenerator::_CreateFieldObject(std::string in_addressable_name,
                                                           FieldObjectParameter in_parameter,
                                                           CreatedPositionData place) {
    // Shared and constant, because the object may be created from the parameter directly or
    // receive it later in InitializeObject.
    const auto parameter = std::make_shared<const FieldObjectParameter>(std::move(in_parameter));
    auto objects = ObjectManager::instance();
    const bool hasTemplate = !in_addressable_name.empty();
    Ref<FieldObject> made =
        hasTemplate ? co_await objects->CreateObject<FieldObject>(in_addressable_name, ObjectGroup::Enemy)
                    : co_await objects->CreateObject<FieldObject>(parameter, ObjectGroup::Enemy);
    made->transform().SetPosition(place.pos);
    made->transform().SetRotation(place.rot);
    // An object from a named template gets its parameter only now, after it has been placed. The
    // other kind received the parameter at its creation and only has to be moved onto the floor.
    if (hasTemplate)
        co_await made->InitializeObject(parameter);
    else
        made->transform().SetPosition(made->AdjustFloor(made->transform().Position(), 5, 2));
    // The object may have been deleted while its initialization was suspended. Throwing skips the
    // caller's remaining steps, so that a deleted object isn't registered or tagged.
    if (!made) throw Cancelled();
    co_return made;
}

// Generated objects

int ObjectGenerator::GetGenerateId(const Ref<FieldObject>& in_field_object) const {
    for (auto& [generate_id, object] : generated_objects)
        if (object && object == in_field_object) return generate_id;
    return 0;
}

// Keeps the order of creation, on which GetCreatedFirstObject and GetCreatedAfterSecondObject
// depend. The result can contain null references if objects were deleted without DestroyObject;
// the template version filters these out.
std::vector<Ref<FieldObject>> ObjectGenerator::GetCreatedObject(int in_generate_id) const {
    std::vector<Ref<FieldObject>> found;
    for (auto& [generate_id, object] : generated_objects)
        if (generate_id == in_generate_id) found.push_back(object);
    return found;
}

std::vector<Ref<FieldObject>> ObjectGenerator::GetCreatedFirstObject(int in_generate_id) const {
    auto found = GetCreatedObject(in_generate_id);
    // The minimum only ever shortens the list. A plain resize to 1 would add a null reference to
    // an empty list.
    found.resize(std::min<size_t>(found.size(), 1));
    return found;
}

// Treats the first entry as the enemy from CreateFirstEnemyObject, so that enemy must have been
// registered before the others.
std::vector<Ref<FieldObject>> ObjectGenerator::GetCreatedAfterSecondObject(int in_generate_id) const {
    auto found = GetCreatedObject(in_generate_id);
    if (!found.empty()) found.erase(found.begin());
    return found;
}

std::vector<DropParameter> ObjectGenerator::GetDrop(int in_generate_id) const {
    std::vector<DropParameter> found;
    // Without loaded parameters there are no drops, and the result is empty.
    if (!generate_parameters) return found;
    for (const DropParameter& drop : generate_parameters->drops)
        if (drop.generate_id == in_generate_id) found.push_back(drop);
    return found;
}

// The entries leave the list before their objects are deleted, so code that runs during a deletion
// no longer finds them. `gone` keeps the references for the loop, which deletes the newest object
// first.
void ObjectGenerator::DestroyObject(int in_generate_id) {
    auto gone = GetCreatedObject(in_generate_id);
    std::erase_if(generated_objects, [&](auto& pair) { return pair.first == in_generate_id; });
    for (auto object = gone.rbegin(); object != gone.rend(); ++object)
        ObjectManager::instance()->DeleteObject(*object, ObjectGroup::Enemy);
}

// Also deletes an object that isn't in `generated_objects`; in that case the list stays as it is.
void ObjectGenerator::DestroyObject(const Ref<FieldObject>& in_field_object) {
    ObjectManager::instance()->DeleteObject(in_field_object, ObjectGroup::Enemy);
    const auto found =
        std::ranges::find(generated_objects, in_field_object, &std::pair<int, Ref<FieldObject>>::second);
    if (found != generated_objects.end()) generated_objects.erase(found);
}

void ObjectGenerator::DestroyObject() {
    // The exchange empties the member before the first deletion. The loop runs over the old list,
    // so changes to `generated_objects` during a deletion can't disturb it.
    for (auto& [generate_id, object] : std::exchange(generated_objects, {}))
        ObjectManager::instance()->DeleteObject(object, ObjectGroup::Enemy);
}

// Markers where enemies or items will appear again after a cooldown

Task<> ObjectGenerator::PlaceCoolDown(int generate_id, CreatedPositionData place) {
    // The id is inserted before the creation suspends, so that a second request in the meantime
    // doesn't create another marker. The marker isn't added to `generated_objects`, and therefore
    // DestroyObject with the same id leaves it in place.
    created_cooldown_generate_ids.insert(generate_id);
    co_await _CreateFieldObject("", {FieldObjectType::CoolDown, "", generate_id}, place);
}

Task<> ObjectGenerator::CreateCoolDownObject(int in_generate_id, Ref<SceneObject> in_owner) {
    if (created_cooldown_generate_ids.contains(in_generate_id)) co_return;
    co_await PlaceCoolDown(in_generate_id,
                           GetCreatedPosition(created_position_list, 0, in_owner->transform.Position()));
}

Task<> ObjectGenerator::CreateCoolDownObjectForAPI() {
    // A copy, because the loop suspends while it creates markers, and the list may be replaced
    // meanwhile.
    const auto records = FieldContents().coolDownObjects;
    for (const auto& record : records) {
        const int id = record.generateId;
        // The cooldown still counts as running at the exact moment `nextAt`; it is over only after
        // that.
        const bool isOver = GameDataAccessor::instance()->system->GetNowTime() > record.nextAt;
        if (isOver || created_cooldown_generate_ids.contains(id) || !generate_ids_transforms.contains(id))
            continue;
        // Copied because the map can change during the `co_await` below, and the entry is erased
        // at the end of the loop body.
        const Owner owner = generate_ids_transforms.at(id);
        if (owner.object)
            co_await PlaceCoolDown(
                id, GetCreatedPosition(created_position_list, 0, owner.object->transform.Position()));
        else
            co_await PlaceCoolDown(id, {.pos = owner.position});
        // Checked again, since the owner may have disappeared while the marker was being created.
        // The removal must come after the marker, whose position is calculated from the owner.
        if (owner.object) SceneObject::Remove(owner.object.Get());
        DestroyObject(id);
        // With the entry gone, CreateObjectAgain does nothing for this id until Remember stores a
        // new owner.
        generate_ids_transforms.erase(id);
    }
}

// Enemies

static void Finish(const std::vector<Ref<EnemyController>>& controllers, bool is_search,
                   const Callback<>& load_end_event) {
    // If no enemy was created, `load_end_event` isn't called, so callers can't rely on it as a
    // signal that the creation has ended.
    if (controllers.empty()) return;
    for (auto& controller : controllers)
        if (controller) controller->SetSearchColliderAcctive(is_search);
    load_end_event();
}

Task<ObjectGenerator::Controllers> ObjectGenerator::CreateEnemies(Slot slot, EnemyFactory::Order order,
                                                                  std::vector<int> enemy_ids,
                                                                  Callback<> load_end_event, bool is_search,
                                                                  bool keeps_places) {
    // The points and the owner's position are fixed before the first `co_await`. Other calls can
    // overwrite `created_position_list` during the loop, and the owner can move or disappear, but
    // the group still appears together around one place.
    const Positions positions = created_position_list;
    const glm::vec3 owner_position = slot.owner->transform.Position();
    order.generate_id = slot.generate_id;
    Controllers controllers;
    for (int enemy_id : enemy_ids) {
        const auto place = GetCreatedPosition(positions, order.counter, owner_position);
        order.enemy_id = enemy_id;
        order.position = place.pos;
        order.rotation = place.rot;
        order.strength = waves->Strength();
        const Ref<EnemyController> controller = co_await factory->CreateEnemy(order);
        if (controller) controllers.push_back(controller);
        // `order.counter` is both the enemy's number and its point. Take the ids {10, 99, 12},
        // where 99 belongs to no enemy, and a counter that begins at 0: the enemy 12 gets point 1,
        // or point 2 with `keeps_places`.
        if (controller || keeps_places) ++order.counter;
    }
    Finish(controllers, is_search, load_end_event);
    co_return controllers;
}

// Creating the items and enemies that the server has listed for the field

Task<> ObjectGenerator::CreateItem(Slot slot, CreatedPositionData place) {
    std::string effect = "DropItemEffect";
    auto hud = PlayerUI::instance();
    // Without a PlayerUI, the lookup uses field 0. The default effect remains if the master data
    // has no row for the field.
    const int field = hud ? hud->GetFieldID() : 0;
    if (auto season = MasterDataAccessor::instance()->GetFreemodeItemEffectMaster(field))
        effect = season->effect_addressable;
    // Stored before the item exists, so that the owner is already known while the creation is
    // suspended.
    Remember(slot);
    const Ref<FieldObject> item =
        co_await _CreateFieldObject("", {FieldObjectType::Item, effect, slot.generate_id}, place);
    AddObject(slot.generate_id, item);
    item->object().tag = GameDefine::FIELD_OBJECT_TAG;
}

Task<> ObjectGenerator::CreateObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                     EnemyDeadAction enemy_dead_action) {
    in_slot.StoreForRepeat();
    const int id = in_slot.generate_id;
    const auto* enemies = FindSlot(FieldContents().enemyDatas, id);
    // Enemies take precedence over an item with the same id, and a cooldown counts only if neither
    // is there. A group with `isEnd` = 1 is passed over by FindSlot, so a cooldown record for its
    // id leads to a marker.
    const bool isItem = !enemies && FindSlot(FieldContents().fieldObjects, id);
    if (!enemies && !isItem && FindSlot(FieldContents().coolDownObjects, id)) {
        co_await CreateCoolDownObject(id, in_slot.owner);
        co_return;
    }
    const Positions positions = SetCreatedPositionList(in_slot.create_pos_id);
    if (isItem)
        co_await CreateItem(in_slot, GetCreatedPosition(positions, 0, in_slot.owner->transform.Position()));
    // Ends here for items, unknown ids and empty groups, without calling `in_load_end_event`.
    if (!enemies || enemies->enemyIds.empty()) co_return;
    Remember(in_slot);
    co_await CreateEnemies(in_slot, {.dead_action = enemy_dead_action}, enemies->enemyIds, in_load_end_event,
                           is_search);
}

// Doesn't delete objects that still exist under this id; callers that want to replace them must
// call DestroyObject first. The stored owner stays in the map, because Remember ignores known ids,
// so this can be repeated.
Task<> ObjectGenerator::CreateObjectAgain(int in_generate_id) {
    const auto found = generate_ids_transforms.find(in_generate_id);
    if (found == generate_ids_transforms.end() || !found->second.object) co_return;
    const Owner& owner = found->second;
    co_await CreateObject({in_generate_id, owner.create_pos_id, owner.object}, {}, true, {});
}

Task<> ObjectGenerator::CreateFirstEnemyObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                               EnemyDeadAction enemy_dead_action) {
    in_slot.StoreForRepeat();
    std::vector<int> enemy_ids = EnemyIds(in_slot.generate_id);
    // Keeps at most one id. An empty list stays empty, and then nothing is created.
    enemy_ids.resize(std::min<size_t>(enemy_ids.size(), 1));
    SetCreatedPositionList(in_slot.create_pos_id);
    co_await CreateEnemies(in_slot, {.dead_action = enemy_dead_action}, enemy_ids, in_load_end_event,
                           is_search);
}

// Skips the first id and begins with number 1, so each enemy keeps the point that matches its
// place in the server's list. For the ids {7, 8, 9}, the enemy 8 gets point 1 and 9 gets point 2.
// Because `keeps_places` is true, 9 stays at point 2 even if 8 belongs to no enemy. Remember isn't
// called here or in CreateFirstEnemyObject; for free battles, FreeBattleSpawns::Reserve has done
// so.
Task<> ObjectGenerator::CreateAfterSecondObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                                EnemyDeadAction enemy_dead_action) {
    in_slot.StoreForRepeat();
    std::vector<int> enemy_ids = EnemyIds(in_slot.generate_id);
    if (!enemy_ids.empty()) enemy_ids.erase(enemy_ids.begin());
    SetCreatedPositionList(in_slot.create_pos_id);
    co_await CreateEnemies(in_slot, {.counter = 1, .start_alpha = 0, .dead_action = enemy_dead_action},
                           enemy_ids, in_load_end_event, is_search, true);
}

// Waves and free battles

Task<> ObjectGenerator::CreateWaveObject(Slot in_slot, int in_max_wave, float in_magnification,
                                         Callback<> in_load_end_event, bool is_search) {
    return waves->Begin(in_slot, in_max_wave, in_magnification, in_load_end_event, is_search);
}

Task<> ObjectGenerator::RepeatCreateObject(Callback<> in_load_end_event) {
    return waves->Repeat(in_load_end_event);
}

void ObjectGenerator::FreeBattleEnemyCreateReserv(FreeBattleEventModel in_free_battle_model) {
    free_battles->Reserve(std::move(in_free_battle_model));
}

Task<> ObjectGenerator::CreateFreeBattleFirstEnemy(int in_generate_id, int in_position_id) {
    return free_battles->CreateFirstEnemy(in_generate_id, in_position_id);
}

Task<> ObjectGenerator::CreateFreeBattleAfterSecondEnemy(int in_generate_id, int in_position_id) {
    return free_battles->CreateAfterSecondEnemy(in_generate_id, in_position_id);
}

Task<> ObjectGenerator::CreateFreeBattle(int in_generate_id) {
    return free_battles->CreateAll(in_generate_id);
}

// Creating enemies from a list of enemy ids

Task<> ObjectGenerator::ClientCreateObject(Slot in_slot, std::vector<int> in_object_ids,
                                           Callback<> in_load_end_event, bool is_search,
                                           EnemyDeadAction enemy_dead_action) {
    in_slot.StoreForRepeat();
    const Positions positions = SetCreatedPositionList(in_slot.create_pos_id);
    const glm::vec3 owner_position = in_slot.owner->transform.Position();
    Controllers controllers;
    for (int enemy_id : in_object_ids) {
        // Counts only the enemies created so far, so an id that belongs to no enemy uses up
        // neither a number nor a point. For the ids {5, 99, 6} without an enemy 99, the enemy 6
        // gets number 1.
        const int counter = int(controllers.size());
        const auto place = GetCreatedPosition(positions, counter, owner_position);
        const EnemyFactory::Enemy enemy =
            co_await factory->CreateEnemyPawn({.generate_id = in_slot.generate_id,
                                               .enemy_id = enemy_id,
                                               .counter = counter,
                                               .position = place.pos,
                                               .rotation = place.rot,
                                               .start_alpha = 0,
                                               .dead_action = enemy_dead_action});
        if (!enemy.controller) continue;
        controllers.push_back(enemy.controller);
        const Ref<BattleComponent> component = enemy.pawn->object().Get<BattleComponent>();
        // The pawn is already in the world but has no stats yet. It stays invincible, and
        // transparent through `start_alpha` = 0, until its battle data is set.
        component->system_invincible_flag = true;
        co_await factory->SetBattleData(enemy, in_slot.generate_id,
                                        SystemUtility::GetEnemyStatus(*enemy.status, 1));
        // For generate id 30 and number 1, this gives "enemy_user_301".
        component->GetBattleParameter()->user_id =
            fmt::format("enemy_user_{}{}", in_slot.generate_id, counter);
        component->system_invincible_flag = false;
        enemy.pawn->SetAlpha(1, true);
        // Needed here because CreateEnemyPawn, unlike CreateEnemy, leaves the registration to its
        // caller.
        AddObject(in_slot.generate_id, enemy.pawn);
    }
    Finish(controllers, is_search, in_load_end_event);
}

// Passed to EnemyFactory as `Order::controller`. Types other than Boss and MidBoss get the general
// co-op controller.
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
    EnemyDeadAction enemy_dead_action, int in_first_number) {
    // `before_battle_pos_id` keeps its old value, since the points come from `in_create_pos_list`
    // and not from a position id.
    Temp().before_battle_owner = in_owner;
    Temp().before_battle_generate_id = in_generate_id;
    SetCreatedPositionList(in_create_pos_list);
    // The enemies are numbered from `in_first_number`, and CreateEnemies uses an enemy's number as the index
    // of its spawn point. Insert empty points at the beginning, so that the first enemy appears at the first
    // real point.
    created_position_list.insert(created_position_list.begin(), size_t(in_first_number), {});
    // With `in_first_number` = 4 and three real points, the list now has seven entries, and the
    // first enemy uses index 4, the first real point.
    const Controllers made = co_await CreateEnemies({.generate_id = in_generate_id, .owner = in_owner},
                                                    {.counter = in_first_number,
                                                     .start_alpha = 0,
                                                     .dead_action = enemy_dead_action,
                                                     .controller = &NetworkController},
                                                    in_object_ids, in_load_end_event, is_search);
    // Same order as `made`. Ids that belong to no enemy are left out, so the result can be shorter
    // than `in_object_ids` and its indexes needn't match.
    std::vector<Ref<MultiplayEnemyController>> controllers;
    for (auto& controller : made)
        controllers.push_back(controller.As<MultiplayEnemyController>());
    co_return controllers;
}

}
