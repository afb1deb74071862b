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

// Fills the spawn slots of a field or a battle. A slot is known by its generate id; the server says whether
// enemies, a drop item or a marker that it is used up stand there. All of it belongs to the enemies' group.
class ObjectGenerator final : public Behaviour {
public:
    AssetRef<GenerateParameters> generate_parameters;

    ObjectGenerator();
    ~ObjectGenerator() override;

    // Where a slot is, and who calls for its contents.
    struct Slot {
        int generate_id = 0;
        // Of the dynamic spawn points.
        int create_pos_id = 0;
        Ref<SceneObject> owner;

        // Tells the battle which slot was filled last.
        void HandOver() const;
    };

    // Forgets which slots of the last field were used.
    void ResetGenerateList();
    // What the server lists for the slot. `in_load_end_event` runs once the enemies are ready; `is_search`
    // lets them look for the player. Free battles spawn their first enemy alone.
    Task<> CreateObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                        EnemyDeadAction enemy_dead_action);
    Task<> CreateFirstEnemyObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                  EnemyDeadAction enemy_dead_action);
    Task<> CreateAfterSecondObject(Slot in_slot, Callback<> in_load_end_event, bool is_search,
                                   EnemyDeadAction enemy_dead_action);

    // The next enemy of the slot, stronger with each wave.
    Task<> CreateWaveObject(Slot in_slot, int in_max_wave, float in_magnification,
                            Callback<> in_load_end_event, bool is_search);
    Task<> RepeatCreateObject(Callback<> in_load_end_event);

    // The enemies of a slot once more, where they first stood. Nothing when its owner has gone.
    Task<> CreateObjectAgain(int in_generate_id);

    // Markers on used-up slots.
    Task<> CreateCoolDownObject(int in_generate_id, Ref<SceneObject> in_owner);
    Task<> CreateCoolDownObjectForAPI();

    void FreeBattleEnemyCreateReserv(FreeBattleEventModel in_free_battle_model);
    Task<> CreateFreeBattleFirstEnemy(int in_generate_id, int in_position_id);
    Task<> CreateFreeBattleAfterSecondEnemy(int in_generate_id, int in_position_id);
    Task<> CreateFreeBattle(int in_generate_id);

    // Opponents from a list of their own, for arena and event battles and for co-op. The numbers of the
    // latter name them in all games.
    Task<> ClientCreateObject(Slot in_slot, std::vector<int> in_object_ids, Callback<> in_load_end_event,
                              bool is_search, EnemyDeadAction enemy_dead_action);
    Task<std::vector<Ref<MultiplayEnemyController>>> MultiplayEnemyCreateObject(
        int in_generate_id, MasterRows<OccurrencesEnemyPointMasterData> in_create_pos_list,
        Ref<SceneObject> in_owner, std::vector<int> in_object_ids, Callback<> in_load_end_event,
        bool is_search, EnemyDeadAction enemy_dead_action, int in_first_number = 0);

    void AddObject(int in_generate_id, const Ref<FieldObject>& in_field_object) {
        generated_objects.push_back({in_generate_id, in_field_object});
    }
    // The latest first.
    void DestroyObject(int in_generate_id);
    void DestroyObject(const Ref<FieldObject>& in_field_object);
    void DestroyObject();

    // 0 for what was not spawned here.
    int GetGenerateId(const Ref<FieldObject>& in_field_object) const;
    std::vector<Ref<FieldObject>> GetCreatedObject(int in_generate_id) const;
    std::vector<Ref<FieldObject>> GetCreatedFirstObject(int in_generate_id) const;
    std::vector<Ref<FieldObject>> GetCreatedAfterSecondObject(int in_generate_id) const;
    // Without those that are gone.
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

    // What the classes use that fill the slots in ways of their own.
    struct CreatedPositionData {
        glm::vec3 pos = {0, 0, 0};
        glm::quat rot = {1, 0, 0, 0};
    };
    // Around a slot's owner, in the world's directions.
    using Positions = std::vector<CreatedPositionData>;
    Positions SetCreatedPositionList(int in_create_pos_id);
    // One of them, where it is in the world.
    static CreatedPositionData GetCreatedPosition(const Positions& positions, int in_index,
                                                  glm::vec3 owner_position);
    // Where the slot is, even once its owner has gone.
    void Remember(const Slot& slot);
    // Without a template of its own it gets that of its kind, and stands on the floor.
    Task<Ref<FieldObject>> _CreateFieldObject(std::string in_addressable_name,
                                              FieldObjectParameter in_parameter, CreatedPositionData place);

private:
    // The owner's place outlasts the owner.
    struct Owner {
        Ref<SceneObject> object;
        glm::vec3 position;
        int create_pos_id;
    };
    using Controllers = std::vector<Ref<EnemyController>>;

    template <class Row> Positions SetCreatedPositionList(const MasterRows<Row>& in_point_data_list);
    Task<> CreateItem(Slot slot, CreatedPositionData place);
    Task<> PlaceCoolDown(int generate_id, CreatedPositionData place);
    // One after another, at the places that were set last. The order's counter is that of the first;
    // `keeps_places` leaves the place of one that doesn't exist empty, else the next takes it.
    Task<Controllers> CreateEnemies(Slot slot, EnemyFactory::Order order, std::vector<int> enemy_ids,
                                    Callback<> load_end_event, bool is_search, bool keeps_places = false);

    Own<EnemyFactory> factory;
    Own<WaveSpawns> waves;
    Own<FreeBattleSpawns> free_battles;
    // Of the last slot that was filled.
    Positions created_position_list;
    std::vector<std::pair<int, Ref<FieldObject>>> generated_objects;
    std::map<int, Owner> generate_ids_transforms;
    std::set<int> created_cooldown_generate_ids;
};

}
