#pragma once

#include "engine/assets/AssetRef.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/ui/FreeBattleEvent.h"
#include "game/data/BattleStatus.h"
#include "game/data/master/EnemyRows.h"

namespace solvane {

class MultiplayEnemyController;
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
    };

    // Forgets which slots of the last field were used.
    void ResetGenerateList();
    // What the server lists for the slot. `load_end` runs once the enemies are ready; `is_search` lets them
    // look for the player. Free battles spawn their first enemy alone.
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

    // Markers on used-up slots.
    Task<> CreateCoolDownObject(int in_generate_id, Ref<SceneObject> in_owner);
    Task<> CreateCoolDownObjectForAPI();

    void FreeBattleEnemyCreateReserv(FreeBattleEventModel in_free_battle_model);
    Task<> CreateFreeBattleFirstEnemy(int in_generate_id, int in_position_id);
    Task<> CreateFreeBattleAfterSecondEnemy(int in_generate_id, int in_position_id);
    Task<> CreateFreeBattle(int in_generate_id);

    // Opponents from a list of their own, for arena and event battles and for co-op.
    Task<> ClientCreateObject(Slot in_slot, std::vector<int> in_object_ids, Callback<> in_load_end_event,
                              bool is_search, EnemyDeadAction enemy_dead_action);
    Task<std::vector<Ref<MultiplayEnemyController>>> MultiplayEnemyCreateObject(
        int in_generate_id, MasterRows<OccurrencesEnemyPointMasterData> in_create_pos_list,
        Ref<SceneObject> in_owner, std::vector<int> in_object_ids, Callback<> in_load_end_event,
        bool is_search, EnemyDeadAction enemy_dead_action);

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

private:
    // From its owner, in the world's directions.
    struct CreatedPositionData {
        glm::vec3 pos = {0, 0, 0};
        glm::quat rot = {1, 0, 0, 0};
    };
    using Positions = std::vector<CreatedPositionData>;
    // The owner's place outlasts the owner.
    struct Owner {
        Ref<SceneObject> object;
        glm::vec3 position;
    };
    // An enemy that is to be made, or several one after another. The number of its place also names it.
    struct Order {
        int generate_id = 0;
        int enemy_id = 0;
        int counter = 0;
        // Whether the place of one that doesn't exist stays empty; else the next takes it.
        bool keeps_places = false;
        CreatedPositionData place;
        glm::vec3 owner_position;
        float start_alpha = 1;
        EnemyDeadAction dead_action;
        // Says which controller the enemy gets; its template's when not set.
        ControllerType (*controller)(const PawnObject& pawn) = nullptr;
    };
    struct Enemy {
        MasterRow<EnemyDataMasterData> data;
        MasterRow<EnemyStatusMasterData> status;
        Ref<PawnObject> pawn;
        Ref<EnemyController> controller;
    };

    using Controllers = std::vector<Ref<EnemyController>>;

    Positions SetCreatedPositionList(int in_create_pos_id);
    template <class Row> Positions SetCreatedPositionList(const MasterRows<Row>& in_point_data_list);
    static CreatedPositionData GetCreatedPosition(const Positions& positions, int in_index);
    void HandOver(const Slot& slot) const;
    void Remember(int generate_id, const Ref<SceneObject>& owner);
    Task<Ref<FieldObject>> _CreateFieldObject(std::string in_addressable_name,
                                              std::shared_ptr<const FieldObjectParameter> in_parameter,
                                              glm::vec3 owner_position, CreatedPositionData place);
    Task<> CreateItem(Slot slot, CreatedPositionData place);
    Task<> PlaceCoolDown(int generate_id, glm::vec3 position, CreatedPositionData place);

    // These are called off when the enemy is deleted meanwhile, as it is when the player leaves.
    // The pawn with its model and a controller; neither when there is no such enemy.
    Task<Enemy> CreateEnemyPawn(Order order);
    Task<Ref<PawnObject>> CreateEnemyModel(Order order, MasterRow<EnemyDataMasterData> in_enemy_data);
    // All that the enemy needs to fight.
    Task<> SetBattleData(Enemy enemy, int generate_id, BattleStatus battle_status);
    // The whole enemy; empty when there is none.
    Task<Ref<EnemyController>> CreateEnemy(Order order);
    Task<Controllers> CreateEnemies(Order order, std::vector<int> enemy_ids, Positions positions,
                                    Callback<> load_end_event, bool is_search);
    Task<> CreateWave(Slot slot, Callback<> load_end_event, bool is_search);

    // None when its place is gone.
    const FreeBattleEventModel* FindReservation(int generate_id);
    using Create = Task<> (ObjectGenerator::*)(Slot, Callback<>, bool, EnemyDeadAction);
    using Created = std::vector<Ref<FieldObject>> (ObjectGenerator::*)(int) const;
    // Fills the slot if it is reserved, and hands its place what was created.
    Task<> CreateReserved(Slot slot, Create create, Created created);
    void EndReservation(int generate_id);

    // Of the last slot that was filled.
    Positions created_position_list;
    std::vector<std::pair<int, Ref<FieldObject>>> generated_objects;
    std::vector<FreeBattleEventModel> free_battle_models;
    // The position groups of free battles, for when they are fought again.
    std::map<int, int> free_battle_positions;
    std::map<int, Owner> generate_ids_transforms;
    std::set<int> created_cooldown_generate_ids;

    Slot wave_slot;
    // Of all wave battles so far, and where the last of them ends.
    int create_count = 0;
    int max_wave = 0;
    float magnification = 0;
    // Of the first wave's enemy.
    MasterRow<EnemyStatusMasterData> base_status;
};

}
