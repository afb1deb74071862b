#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct BattleEventMasterData;
struct BattleEventQuestMasterData;
struct EventEnemyPointMasterData;
struct EventQuestScheduleMasterData;
struct EventSpecialEffectMasterData;
struct EventStaminaMasterData;
struct MarathonEventAdditionalTimeMasterData;
struct MarathonEventEvaluationMasterData;
enum class EventQuestType;

// Queries on events and their periods; a part of MasterDataAccessor.
class EventTables {
public:
    MasterRow<EventQuestScheduleMasterData>
    GetEventQuestScheduleMasterData(int in_event_quest_schedule_id) const;
    MasterRow<BattleEventMasterData> GetBattleEventMasterData(int in_battle_event_id) const;
    MasterRows<BattleEventQuestMasterData> GetBattleEventQuestMasterDatas(int in_battle_event_id) const;
    MasterRow<BattleEventQuestMasterData> GetBattleEventQuestMasterData(int in_battle_quest_id) const;
    MasterRows<EventSpecialEffectMasterData> GetEventSpecialEffectMasterDatas(int in_event_quest_id) const;
    MasterRow<MarathonEventEvaluationMasterData>
    GetMarathonEventEvaluationMasterDataFromEevaluationt(int in_id, int in_type) const;
    MasterRow<EventStaminaMasterData> GetEventStaminaMasterData(int in_stamina_group_id) const;
    MasterRows<MarathonEventAdditionalTimeMasterData>
    GetMarathonEventAdditionalTimeMasterDatas(int in_id) const;
    MasterRow<EventEnemyPointMasterData> GetEventEnemyPointMasterData(int in_event_enemy_point_group_id,
                                                                      int in_enemy_id) const;
    MasterRows<EventEnemyPointMasterData>
    GetEventEnemyPointMasterDatas(int in_event_enemy_point_group_id) const;
    // The schedules of events that are shown at `in_current_time` (server time): from `openDate` to
    // `publicCloseDate`, both included. An event can be played only until `closeDate`.
    MasterRow<EventQuestScheduleMasterData> GetEventQuestScheduleMasterData(int in_event_quest_id,
                                                                            int64_t in_current_time) const;
    MasterRows<EventQuestScheduleMasterData> GetEventQuestScheduleMasterDatas(int64_t in_current_time) const;
    MasterRows<EventQuestScheduleMasterData>
    GetEventQuestScheduleMasterDatas(EventQuestType in_event_quest_type, int64_t in_current_time,
                                     bool in_public_close) const;
    MasterRows<EventQuestScheduleMasterData>
    GetOpenEventQuestScheduleMasterDatas(int64_t in_current_time) const;
    MasterRows<EventQuestScheduleMasterData>
    GetCloseEventQuestScheduleMasterDatas(int64_t in_current_time) const;
    // The bonuses that apply at `in_current_time` (server time). GetEventSpecialEffectMasterDatasList groups
    // them by type and target.
    MasterRows<EventSpecialEffectMasterData> GetEventSpecialEffectMasterDatas(int in_event_quest_id,
                                                                              int64_t in_current_time) const;
    std::vector<MasterRows<EventSpecialEffectMasterData>>
    GetEventSpecialEffectMasterDatasList(int in_event_quest_id, int64_t in_current_time) const;
    // Sorted from the best rank to the lowest.
    MasterRows<MarathonEventEvaluationMasterData> GetMarathonEventEvaluationMasterDatas(int in_id) const;
    // Returns the rank of a player who has `in_point` points. For 0 points, the row's `evaluationTypeId` is
    // -1, which means no rank.
    MasterRow<MarathonEventEvaluationMasterData>
    GetMarathonEventEvaluationMasterDataFromPoint(int in_id, int in_point) const;
};

}
