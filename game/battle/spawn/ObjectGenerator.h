#pragma once

#include "engine/assets/AssetRef.h"
#include "game/battle/spawn/EnemyFactory.h"

namespace solvane {

class FreeBattleSpawns;
class MultiplayEnemyController;
class WaveSpawns;
struct DropParameter;
struct GenerateParameters;
struct OccurrencesEnemyPointMasterData;

// Creates the enemies and drop items of a field or battle. The server lists enemies and items in spawn slots:
// each slot has a generate id, and contains a group of enemies or an item. All created objects belong to
// ObjectGroup::Enemy.
class ObjectGenerator final : public Behaviour {
public:
    AssetRef<GenerateParameters> generate_parameters;

    ObjectGenerator();
    ~ObjectGenerator() override;

    // A spawn slot: a group of enemies or an item, which `generate_id` selects in the server's lists.
    struct Slot {
        int generate_id = 0;
        // Selects a group of spawn points in the master data. The points are relative to the position of
        // `owner`.
        int create_pos_id = 0;
        Ref<SceneObject> owner;

        // Stores this Slot in the game's TempParameters, where RepeatCreateObject reads it.
        void StoreForRepeat() const;
    };

    // Forgets where enemies and items appeared in the previous field, and which cooldown markers were created
    // there.
    void ResetGenerateList();
    // Creates the enemies or the item that the server lists for `in_slot.generate_id`. `in_load_end_event` is
    // called once the enemies are ready. With `is_search`, the enemies search for the player.
    Task<> CreateObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                        EnemyDeadAction enemy_dead_action);
    // Create only a part of the enemies, for FreeBattleEvent: the first enemy appears before the battle, and
    // the others when the battle begins.
    Task<> CreateFirstEnemyObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                  EnemyDeadAction enemy_dead_action);
    Task<> CreateAfterSecondObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                   EnemyDeadAction enemy_dead_action);

    // Begins a wave battle, in which each wave is a single enemy. Creates the first enemy; each call of
    // RepeatCreateObject creates the next enemy. Each wave raises the factor for the enemies' stats by
    // `in_magnification`.
    Task<> CreateWaveObject(Slot in_slot, int in_max_wave, float in_magnification,
                            Callback<> in_load_end_event, bool is_search);
    Task<> RepeatCreateObject(Callback<> in_load_end_event);

    // Creates the enemies or the item with this generate id again, at the same spawn points. Does nothing if
    // the object around which they appeared (`Slot::owner`) is gone.
    Task<> CreateObjectAgain(int in_generate_id);

    // Creates a cooldown marker, which shows when the defeated enemies or the taken item with this generate
    // id will return.
    Task<> CreateCoolDownObject(int in_generate_id, Ref<SceneObject> in_owner);
    // Creates the missing cooldown markers, one for each generate id in the server's list of cooldowns.
    // Deletes the remaining objects with this id, and the object around which they appeared (`Slot::owner`).
    // Ignores ids that `Remember` hasn't stored.
    Task<> CreateCoolDownObjectForAPI();

    void FreeBattleEnemyCreateReserv(FreeBattleEventModel in_free_battle_model);
    Task<> CreateFreeBattleFirstEnemy(int in_generate_id, int in_position_id);
    Task<> CreateFreeBattleAfterSecondEnemy(int in_generate_id, int in_position_id);
    Task<> CreateFreeBattle(int in_generate_id);

    // Create the enemies with the ids `in_object_ids`: ClientCreateObject for arena and event battles,
    // MultiplayEnemyCreateObject for co-op. Co-op enemies are numbered from `in_first_number` on, with the
    // same numbers on all clients.
    Task<> ClientCreateObject(Slot in_slot, std::vector<int> in_object_ids, Callback<> in_load_end_event,
                              bool is_search, EnemyDeadAction enemy_dead_action);
    Task<std::vector<Ref<MultiplayEnemyController>>> MultiplayEnemyCreateObject(
        int in_generate_id, MasterRows<OccurrencesEnemyPointMasterData> in_create_pos_list,
        Ref<SceneObject> in_owner, std::vector<int> in_object_ids, Callback<> in_load_end_event,
        bool is_search, EnemyDeadAction enemy_dead_action, int in_first_number = 0);

    void AddObject(int in_generate_id, const Ref<FieldObject>& in_field_object) {
        generated_objects.push_back({in_generate_id, in_field_object});
    }
    // Delete the objects with the id `in_generate_id`, a single object, or all objects.
    void DestroyObject(int in_generate_id);
    void DestroyObject(const Ref<FieldObject>& in_field_object);
    void DestroyObject();

    // Returns 0 for objects that this ObjectGenerator hasn't created.
    int GetGenerateId(const Ref<FieldObject>& in_field_object) const;
    std::vector<Ref<FieldObject>> GetCreatedObject(int in_generate_id) const;
    std::vector<Ref<FieldObject>> GetCreatedFirstObject(int in_generate_id) const;
    std::vector<Ref<FieldObject>> GetCreatedAfterSecondObject(int in_generate_id) const;
    // Returns only objects of class T that still exist.
    template <class T> std::vector<Ref<T>> GetCreatedObject(int in_generate_id) const {
        std::vector<Ref<T>> found;
        for (auto& object : GetCreatedObject(in_generate_id))
            if (auto match = object.template As<T>()) found.push_back(match);
        return found;
    }
    template <class T> std::vector<Ref<T>> GetCreateObjectController(int in_generate_id) const {
        std::vector<Ref<T>> found;
        for (auto& pawn : GetCreatedObject<PawnObject>(in_generate_id))
            if (auto match = pawn->template GetController<T>()) found.push_back(match);
        return found;
    }
    std::vector<DropParameter> GetDrop(int in_generate_id) const;

    // The following members are public for other classes that create enemies, such as WaveSpawns.
    struct CreatedPositionData {
        glm::vec3 pos = {0, 0, 0};
        glm::quat rot = {1, 0, 0, 0};
    };
    // Spawn points as offsets from `Slot::owner`, along the axes of the world.
    using Positions = std::vector<CreatedPositionData>;
    Positions SetCreatedPositionList(int in_create_pos_id);
    // Returns a spawn point in world coordinates, or `owner_position` if `in_index` is too large.
    static CreatedPositionData GetCreatedPosition(const Positions& positions, int in_index,
                                                  glm::vec3 owner_position);
    // Stores `slot` for CreateObjectAgain and CreateCoolDownObjectForAPI. Does nothing if a Slot with the
    // same `generate_id` is already stored.
    void Remember(const Slot& slot);
    // Creates an object from the template `in_addressable_name`, exactly at `place`. If the name is empty,
    // uses the template for the object's type, and puts the object on the floor at `place`.
    Task<Ref<FieldObject>> _CreateFieldObject(std::string in_addressable_name,
                                              FieldObjectParameter in_parameter, CreatedPositionData place);

private:
    // The object around which the enemies or the item with a generate id appear. `position` is a copy of the
    // object's position, because a cooldown marker may be placed there after `object` has been deleted.
    struct Owner {
        Ref<SceneObject> object;
        glm::vec3 position;
        int create_pos_id;
    };
    using Controllers = std::vector<Ref<EnemyController>>;

    template <class Row> Positions SetCreatedPositionList(const MasterRows<Row>& in_point_data_list);
    Task<> CreateItem(Slot slot, CreatedPositionData place);
    Task<> PlaceCoolDown(int generate_id, CreatedPositionData place);
    // Creates the enemies one after another at the points in `created_position_list`, beginning with the
    // point `order.counter`. If an id belongs to no enemy, the next enemy takes the point, or the point stays
    // empty with `keeps_places`.
    Task<Controllers> CreateEnemies(Slot slot, EnemyFactory::Order order, std::vector<int> enemy_ids,
                                    Callback<> load_end_event, bool is_search, bool keeps_places = false);

    Own<EnemyFactory> factory;
    Own<WaveSpawns> waves;
    Own<FreeBattleSpawns> free_battles;
    // The spawn points that SetCreatedPositionList has loaded last.
    Positions created_position_list;
    std::vector<std::pair<int, Ref<FieldObject>>> generated_objects;
    std::map<int, Owner> generate_ids_transforms;
    std::set<int> created_cooldown_generate_ids;
};

}
