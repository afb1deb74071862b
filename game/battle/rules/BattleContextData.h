#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/battle/pawn/EnemyAISettings.h"
#include "game/net/api/CoopAPI.h"

namespace solvane {

class EnemyGroupAI;
class EventPointUI;

// What the rules of one battle share. A record is put together from the parts below; a rule asks it for those
// that it works on, and has nothing to do where one is missing:
//
//     music = in_context_data.As<IBattleBGMData>();
//
// A spot's record serves all of its battles.
struct BattleContextDataBase : Object {
    // The spawn slot of the enemies.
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
    // What the battle shows besides the display; other rules find their widgets there. None at first.
    Ref<SceneObject> ui_obj;
};

struct IBattleMoveAnimData {
    virtual ~IBattleMoveAnimData() = default;
    BattleMoveAnimData battle_move_anim_data;
};

// How the battle ended: whoever decides it writes it here, and the director reads it in every frame.
struct IBattleEndEvent {
    virtual ~IBattleEndEvent() = default;
    BattleResult result{};
    Callback<BattleResult> end_action;
};

// Whom to defeat.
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

// The menu is opened by the rule that has one; it calls back when the player closes it.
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

// How long after a wave's start the next one comes; wave 0 stands for all without an entry.
struct ReinforcementEnemyTimeData {
    int wave = 0;
    int time = 0;
    FIELDS(ReinforcementEnemyTimeData, wave, time)
};

struct IMultiCoopWaveData {
    virtual ~IMultiCoopWaveData() = default;
    std::vector<ClientAPI::MultiCoopWaveData> wave_data_list;
    std::vector<ReinforcementEnemyTimeData> reinforcement_enemy_time_data_list;
    // On the room's clock.
    float next_create_enemy_group_time = 0;
    int current_wave_num = 0;

    // None for a wave that doesn't exist.
    const ClientAPI::MultiCoopWaveData* GetMultiCoopWaveData(int in_wave_num) const;
    int GetMaxWaveNum() const;
    // 0 without entries.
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

// What the server was told of a co-op quest's end, and what it answered; only events have points.
struct IAPIMultiCoopQuestEnd {
    virtual ~IAPIMultiCoopQuestEnd() = default;
    bool is_clear = false;
    // In seconds.
    int clear_time = 0;
    ClientAPI::ResponceEventCoopQuestEnd responce;
};

// Widgets: found below the battle's own display, or made from this template.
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

// Lines for the field's log that wait to be shown.
struct IBattleLogData {
    virtual ~IBattleLogData() = default;
    std::deque<std::string> log;

    void AddLogText(std::string in_log) { log.push_back(std::move(in_log)); }
    // The oldest one, which then goes; empty when there is none.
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

// Who has fallen, on every machine of the room.
struct IEnemyDeadCountData {
    struct Data {
        std::string enemy_user_id;
        int enemy_id = 0;
        bool operator==(const Data&) const = default;
    };
    virtual ~IEnemyDeadCountData() = default;
    std::vector<Data> dead_enemy_id_list;

    // False for one who is known already. Those without a user id count each time.
    bool AddEnemyDeadId(std::string in_enemy_ser_id, int in_id);
};

// Says that a lost battle was lost by time.
struct ITimeUpFlag {
    virtual ~ITimeUpFlag() = default;
    bool is_time_up = false;
};

// The records of the kinds of battle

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

// Never ends by itself.
struct TrainingBattleContextData : BattleContextDataBase,
                                   ITargetEnemyList,
                                   ITrainingEnemyGroupAI,
                                   IBattleAreaData,
                                   IBattleBGMData,
                                   IHPSafety {};

// What both kinds of co-op quests share.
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

// Hands the record to the battles that its object starts.
class IBattleContextDataComponent {
public:
    virtual ~IBattleContextDataComponent() = default;
    virtual Ref<BattleContextDataBase> GetBattleContextData() = 0;
};

template <std::derived_from<BattleContextDataBase> Data>
class BattleContextDataComponent : public Behaviour, public IBattleContextDataComponent {
public:
    // Filled in by whoever places the object.
    Own<Data> data = Make<Data>();
    Ref<BattleContextDataBase> GetBattleContextData() override { return data; }
};

using FieldBattleContextDataComponent = BattleContextDataComponent<FieldBattleContextData>;
using TrainingBattleContextDataComponent = BattleContextDataComponent<TrainingBattleContextData>;

// Takes the waves and the time from the room and its quest.
class EMultiCoopBattleContextDataComponent final
    : public BattleContextDataComponent<EMultiCoopBattleContextData> {
public:
    Ref<BattleContextDataBase> GetBattleContextData() override;
};

}

}
