#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/battle/pawn/EnemyAISettings.h"
#include "game/net/api/CoopAPI.h"

namespace solvane {

class EnemyGroupAI;
class EventPointUI;

// The data that the rules of one battle share. Each kind of battle combines some of the parts below. A rule
// casts the data to the part that it needs, and has nothing to do if that part is missing:
//
//     music = in_context_data.As<IBattleBGMData>();
struct BattleContextDataBase : Object {
    // The id of the enemy group in this battle (`generate_id` in other classes).
    int battle_enemy_group_id = 0;
};

namespace Battle::Training {
class TrainingEnemyGroupAI;
}

namespace Battle::BattleContext {

class ILastHitComponent;

struct IBattleAreaData {
    virtual ~IBattleAreaData() = default;
    BattleAreaData battle_area_data;
};

struct IBattleBGMData {
    virtual ~IBattleBGMData() = default;
    BattleBGMData battle_bgm_data;
};

struct IBattleUIData {
    virtual ~IBattleUIData() = default;
    BattleUIData battle_ui_data;
    // Contains the HUD elements of this kind of battle, such as a timer (see FindBattleWidget). Null until
    // the object is created.
    Ref<SceneObject> ui_obj;
};

struct IBattleMoveAnimData {
    virtual ~IBattleMoveAnimData() = default;
    BattleMoveAnimData battle_move_anim_data;
};

// The battle's result. Set when a rule reports a victory or defeat, and when the player retries or gives up.
// BattleManager reads the result in every frame.
struct IBattleEndEvent {
    virtual ~IBattleEndEvent() = default;
    BattleResult result{};
    Callback<BattleResult> end_action;
};

// The enemies that must be defeated.
struct ITargetEnemyList {
    virtual ~ITargetEnemyList() = default;
    std::vector<Ref<EnemyController>> target_list;

    void AddTarget(Ref<EnemyController> in_add_enemy) { target_list.push_back(std::move(in_add_enemy)); }
    void RemoveTarget(const Ref<EnemyController>& in_remove_enemy);
};

struct IEnemyGroupAI {
    virtual ~IEnemyGroupAI() = default;
    Ref<EnemyGroupAI> enemy_group_ai;
};

struct ITrainingEnemyGroupAI {
    virtual ~ITrainingEnemyGroupAI() = default;
    Ref<Training::TrainingEnemyGroupAI> training_enemy_group_ai;
    EnemyGroupAISettingData enemy_group_setting_data;
    GoadData goal_data;
};

// `pause_action` opens the pause menu, and is set by BattlePauseMenuComponent. `pause_close_action` runs when
// the player closes the menu.
struct IPauseData {
    virtual ~IPauseData() = default;
    bool is_pause = false;
    Callback<> pause_action, pause_close_action;
};

struct ILastHitComponentReference {
    virtual ~ILastHitComponentReference() = default;
    Ref<ILastHitComponent> last_hit_ref;
};

struct IHPSafety {
    virtual ~IHPSafety() = default;
    std::vector<BattleSafetyData> safety_data_list;
};

// Seconds from a wave's start to the next wave. Wave 0 is the default for waves without an entry.
struct ReinforcementEnemyTimeData {
    int wave = 0;
    int time = 0;
    FIELDS(ReinforcementEnemyTimeData, wave, time)
};

struct IMultiCoopWaveData {
    virtual ~IMultiCoopWaveData() = default;
    std::vector<ClientAPI::MultiCoopWaveData> wave_data_list;
    std::vector<ReinforcementEnemyTimeData> reinforcement_enemy_time_data_list;
    // The next wave comes when the battle's remaining seconds have fallen to this value.
    float next_create_enemy_group_time = 0;
    int current_wave_num = 0;

    // Null for a wave that doesn't exist.
    const ClientAPI::MultiCoopWaveData* GetMultiCoopWaveData(int in_wave_num) const;
    int GetMaxWaveNum() const;
    // 0 if there is neither an entry for the wave nor a default.
    float GetNextCreateEnemyGroupTime(int in_wave_num) const;
};

struct IBCGameOverTimeData {
    virtual ~IBCGameOverTimeData() = default;
    float time_limit = 0;
};

struct IAppearanceEnemyVisibleTime {
    virtual ~IAppearanceEnemyVisibleTime() = default;
    float enemy_visible_time = 0;
};

// The result of a co-op quest as it was reported to the server, and the server's reply. Only event quests
// have points.
struct IAPIMultiCoopQuestEnd {
    virtual ~IAPIMultiCoopQuestEnd() = default;
    bool is_clear = false;
    // In seconds.
    int clear_time = 0;
    ClientAPI::ResponceEventCoopQuestEnd responce;
};

// The battle's timer. If the battle's display (`IBattleUIData::ui_obj`) contains no TimerUI, the timer is
// created from the template `timer_ui_addressable_name`.
struct ITimerUI {
    virtual ~ITimerUI() = default;
    std::string timer_ui_addressable_name;
    Ref<TimerUI> timer_ui;
};
struct IEnemyCountUI {
    virtual ~IEnemyCountUI() = default;
    std::string enemy_count_ui_addressable_name;
    Ref<EnemyCountUI> enemy_count_ui;
};
struct IResultUIAddressableName {
    virtual ~IResultUIAddressableName() = default;
    std::string result_ui_addressable_name;
};
struct IBattleChain {
    virtual ~IBattleChain() = default;
    std::string chain_ui_addressable_name;
};

// Lines that wait to be shown in the FieldLog.
struct IBattleLogData {
    virtual ~IBattleLogData() = default;
    std::deque<std::string> log;

    void AddLogText(std::string in_log) { log.push_back(std::move(in_log)); }
    // Removes and returns the oldest line; empty if there is none.
    std::string GetLogText();
};

struct ICanRematch {
    virtual ~ICanRematch() = default;
    bool can_rematch = false;
};

struct IEnemyPointData {
    virtual ~IEnemyPointData() = default;
    int enemy_point = 0;
    Ref<EventPointUI> event_point_ui;
    std::string event_point_ui_addressable_name;
};

// The enemies that have died, as reported by all clients in the room.
struct IEnemyDeadCountData {
    struct Data {
        std::string enemy_user_id;
        int enemy_id = 0;
        bool operator==(const Data&) const = default;
    };
    virtual ~IEnemyDeadCountData() = default;
    std::vector<Data> dead_enemy_id_list;

    // Adds a dead enemy to the list. Returns false if the enemy is in the list already. Enemies with an empty
    // `in_enemy_ser_id` are always added.
    bool AddEnemyDeadId(std::string in_enemy_ser_id, int in_id);
};

// Whether the battle was lost because the time was up.
struct ITimeUpFlag {
    virtual ~ITimeUpFlag() = default;
    bool is_time_up = false;
};

// Data for each kind of battle

struct FieldBattleContextData : BattleContextDataBase,
                                IBattleAreaData,
                                IBattleBGMData,
                                IBattleMoveAnimData,
                                IBattleUIData,
                                ITargetEnemyList,
                                IEnemyGroupAI,
                                IPauseData,
                                ILastHitComponentReference,
                                IBattleEndEvent {};

// Has no IBattleEndEvent, because a training battle never ends by itself.
struct TrainingBattleContextData : BattleContextDataBase,
                                   ITargetEnemyList,
                                   ITrainingEnemyGroupAI,
                                   IBattleAreaData,
                                   IBattleBGMData,
                                   IHPSafety {};

// The data for all co-op battles. EMultiCoopBattleContextData adds the data for event quests.
struct CoopBattleContextData : BattleContextDataBase,
                               IMultiCoopWaveData,
                               IBCGameOverTimeData,
                               IBattleAreaData,
                               IBattleUIData,
                               IBattleBGMData,
                               IBattleMoveAnimData,
                               IAppearanceEnemyVisibleTime,
                               IBattleEndEvent,
                               ITargetEnemyList,
                               ITimerUI,
                               IEnemyCountUI,
                               IEnemyGroupAI,
                               IResultUIAddressableName,
                               IBattleChain,
                               IBattleLogData,
                               IAPIMultiCoopQuestEnd,
                               ICanRematch {};
struct MultiCoopBattleContextData : CoopBattleContextData {};
struct EMultiCoopBattleContextData : CoopBattleContextData, IEnemyPointData, IEnemyDeadCountData {};

struct NormalBattleContextData : BattleContextDataBase,
                                 IBattleAreaData,
                                 IBattleUIData,
                                 IBattleBGMData,
                                 IBattleMoveAnimData,
                                 IPauseData,
                                 IBattleEndEvent {};

// A component that holds the data for the battles that are started by the component's object.
class IBattleContextDataComponent {
public:
    virtual ~IBattleContextDataComponent() = default;
    virtual Ref<BattleContextDataBase> GetBattleContextData() = 0;
};

template <std::derived_from<BattleContextDataBase> Data>
class BattleContextDataComponent : public Behaviour, public IBattleContextDataComponent {
public:
    // The object's template in content/ sets the initial values. All battles that this object starts use the
    // same `data`, so a new battle finds the values that the previous battle has left.
    Own<Data> data = Make<Data>();
    Ref<BattleContextDataBase> GetBattleContextData() override { return data; }
};

using FieldBattleContextDataComponent = BattleContextDataComponent<FieldBattleContextData>;
using TrainingBattleContextDataComponent = BattleContextDataComponent<TrainingBattleContextData>;

// The data for a co-op battle in an event quest. GetBattleContextData reads the waves of enemies from the
// players' room, and the time limit from the master data.
class EMultiCoopBattleContextDataComponent final
    : public BattleContextDataComponent<EMultiCoopBattleContextData> {
public:
    Ref<BattleContextDataBase> GetBattleContextData() override;
};

}

}
