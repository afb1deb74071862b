/*
 * Answers questions about events: which are running at a given time, what they contain, which
 * bonuses apply and which rank a score earns. Queries by id are single searches on one of the
 * tables below, with the column to match given as a template argument. Queries by time turn the
 * server time into Japanese date text once and compare it with the date columns. The shown, open
 * and closed schedule lists all go through SchedulesWithin and differ only in the two columns that
 * bound the period.
 */
#include "game/data/master/EventTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"

namespace solvane {
namespace {

MasterTable<EventQuestScheduleMasterData> event_quest_schedule("EventQuestScheduleMaster");
MasterTable<BattleEventMasterData> battle_event("BattleEventMaster");
MasterTable<BattleEventQuestMasterData> battle_event_quest("BattleEventQuestMaster");
MasterTable<EventEnemyPointMasterData> event_enemy_point("EventEnemyPointMaster");
MasterTable<MarathonEventAdditionalTimeMasterData>
    marathon_event_additional_time("MarathonEventAdditionalTimeMaster");
MasterTable<MarathonEventEvaluationMasterData> marathon_event_evaluation("MarathonEventEvaluationMaster");
MasterTable<EventStaminaMasterData> event_stamina("EventStaminaMaster");
MasterTable<EventSpecialEffectMasterData> event_special_effect("EventSpecialEffectMaster");

// Returns the time in Japan as text, in the same format as the tables' dates, so that both can be compared.
std::string JapanText(int64_t time) { return JapanTime(time).Format(); }

using Schedule = EventQuestScheduleMasterData;

// The two member pointers choose the columns that bound the period. Dates are compared as text,
// which matches the order in time only while every date has the same fixed-width format, from the
// year down to the smallest unit. Both ends are included. A row with an empty end date is left
// out, because any other text sorts after an empty one.
MasterRows<Schedule> SchedulesWithin(std::string Schedule::* begin, std::string Schedule::* end,
                                     int64_t time) {
    std::string now = JapanText(time);
    return event_quest_schedule.AllWhere(
        [&](const Schedule& row) { return row.*begin <= now && now <= row.*end; });
}
}

MasterRow<EventQuestScheduleMasterData>
EventTables::GetEventQuestScheduleMasterData(int in_event_quest_schedule_id) const {
    return event_quest_schedule.First<&EventQuestScheduleMasterData::eventQuestScheduleId>(
        in_event_quest_schedule_id);
}

MasterRow<BattleEventMasterData> EventTables::GetBattleEventMasterData(int in_battle_event_id) const {
    return battle_event.First<&BattleEventMasterData::battleEventId>(in_battle_event_id);
}

MasterRows<BattleEventQuestMasterData>
EventTables::GetBattleEventQuestMasterDatas(int in_battle_event_id) const {
    return battle_event_quest.All<&BattleEventQuestMasterData::battleEventId>(in_battle_event_id);
}

// The event's id isn't compared, so a `battleQuestId` has to be unique across all battle events to
// identify one quest.
MasterRow<BattleEventQuestMasterData>
EventTables::GetBattleEventQuestMasterData(int in_battle_quest_id) const {
    return battle_event_quest.First<&BattleEventQuestMasterData::battleQuestId>(in_battle_quest_id);
}

MasterRows<EventSpecialEffectMasterData>
EventTables::GetEventSpecialEffectMasterDatas(int in_event_quest_id) const {
    return event_special_effect.All<&EventSpecialEffectMasterData::eventQuestId>(in_event_quest_id);
}

// A rank's type is unique only inside its evaluation group, so both columns have to match.
MasterRow<MarathonEventEvaluationMasterData>
EventTables::GetMarathonEventEvaluationMasterDataFromEevaluationt(int in_id, int in_type) const {
    return marathon_event_evaluation.First<&MarathonEventEvaluationMasterData::evaluationGroupId,
                                           &MarathonEventEvaluationMasterData::evaluationTypeId>(in_id,
                                                                                                 in_type);
}

MasterRow<EventStaminaMasterData> EventTables::GetEventStaminaMasterData(int in_stamina_group_id) const {
    return event_stamina.First<&EventStaminaMasterData::staminaGroupId>(in_stamina_group_id);
}

MasterRows<MarathonEventAdditionalTimeMasterData>
EventTables::GetMarathonEventAdditionalTimeMasterDatas(int in_id) const {
    return marathon_event_additional_time.All<&MarathonEventAdditionalTimeMasterData::marathonEventAreaId>(
        in_id);
}

// The same enemy can be worth different points in different groups, so the enemy's id alone isn't
// enough.
MasterRow<EventEnemyPointMasterData>
EventTables::GetEventEnemyPointMasterData(int in_event_enemy_point_group_id, int in_enemy_id) const {
    return event_enemy_point
        .First<&EventEnemyPointMasterData::eventEnemyPointGroupId, &EventEnemyPointMasterData::enemyId>(
            in_event_enemy_point_group_id, in_enemy_id);
}

MasterRows<EventEnemyPointMasterData>
EventTables::GetEventEnemyPointMasterDatas(int in_event_enemy_point_group_id) const {
    return event_enemy_point.All<&EventEnemyPointMasterData::eventEnemyPointGroupId>(
        in_event_enemy_point_group_id);
}

// Takes the first match if periods of the same event overlap. The search runs up to
// `publicCloseDate`, so a result doesn't mean that the event can still be played.
MasterRow<Schedule> EventTables::GetEventQuestScheduleMasterData(int in_event_quest_id,
                                                                 int64_t in_current_time) const {
    for (auto row : GetEventQuestScheduleMasterDatas(in_current_time))
        if (row->eventQuestId == in_event_quest_id) return row;
    return nullptr;
}

MasterRows<Schedule> EventTables::GetEventQuestScheduleMasterDatas(int64_t in_current_time) const {
    return SchedulesWithin(&Schedule::openDate, &Schedule::publicCloseDate, in_current_time);
}

// `in_public_close` chooses the end of the period. If an event opens on the 1st, closes on the
// 10th and has a `publicCloseDate` on the 15th, then on the 12th it is found with true but not
// with false.
MasterRows<Schedule> EventTables::GetEventQuestScheduleMasterDatas(EventQuestType in_event_quest_type,
                                                                   int64_t in_current_time,
                                                                   bool in_public_close) const {
    auto rows = in_public_close ? GetEventQuestScheduleMasterDatas(in_current_time)
                                : GetOpenEventQuestScheduleMasterDatas(in_current_time);
    // This shortens only the local result list. The predicate gets the row itself, whereas a loop
    // over the list gets a MasterRow, hence the dot here and the arrows in the loops.
    rows.EraseIf([&](auto& row) { return row.eventQuestType != in_event_quest_type; });
    return rows;
}

MasterRows<Schedule> EventTables::GetOpenEventQuestScheduleMasterDatas(int64_t in_current_time) const {
    return SchedulesWithin(&Schedule::openDate, &Schedule::closeDate, in_current_time);
}

// Events that are over but still shown. At the exact moment of `closeDate`, a schedule is in both
// this list and the open one, since both include that end.
MasterRows<Schedule> EventTables::GetCloseEventQuestScheduleMasterDatas(int64_t in_current_time) const {
    return SchedulesWithin(&Schedule::closeDate, &Schedule::publicCloseDate, in_current_time);
}

MasterRows<EventSpecialEffectMasterData>
EventTables::GetEventSpecialEffectMasterDatas(int in_event_quest_id, int64_t in_current_time) const {
    auto rows = GetEventSpecialEffectMasterDatas(in_event_quest_id);
    // The check for an empty date is needed because empty text sorts before `now` and would
    // otherwise count as already open. There is no end date, so a bonus that has begun stays in
    // the list.
    rows.EraseIf(
        [now = JapanText(in_current_time)](auto& row) { return row.openDate.empty() || row.openDate > now; });
    return rows;
}

// Groups appear in the order in which their first row is found. Rows with the (type, target) pairs
// (1, 10), (2, 20), (1, 10) give two groups: the first and third row, then the second.
std::vector<MasterRows<EventSpecialEffectMasterData>>
EventTables::GetEventSpecialEffectMasterDatasList(int in_event_quest_id, int64_t in_current_time) const {
    std::vector<MasterRows<EventSpecialEffectMasterData>> groups;
    std::map<std::pair<int, int>, size_t> places;
    for (auto row : GetEventSpecialEffectMasterDatas(in_event_quest_id, in_current_time)) {
        // try_emplace stores the next free index only for a new pair and otherwise returns the
        // index stored earlier. An index equal to the number of groups therefore means that the
        // group doesn't exist yet.
        size_t place = places.try_emplace({row->type, row->targetId}, groups.size()).first->second;
        if (place == groups.size()) groups.emplace_back();
        groups[place].push_back(row);
    }
    return groups;
}

MasterRows<MarathonEventEvaluationMasterData>
EventTables::GetMarathonEventEvaluationMasterDatas(int in_id) const {
    auto rows = marathon_event_evaluation.All<&MarathonEventEvaluationMasterData::evaluationGroupId>(in_id);
    rows.SortDownBy<&MarathonEventEvaluationMasterData::evaluationTypeId>();
    return rows;
}

// With the limits 100, 200 and 300 for the types 1, 2 and 3, 50 points give type 1, exactly 100
// give type 2, and 350 give type 3.
MasterRow<MarathonEventEvaluationMasterData>
EventTables::GetMarathonEventEvaluationMasterDataFromPoint(int in_id, int in_point) const {
    if (in_point == 0) {
        // This row isn't from the table. Its other fields stay 0, and it is returned even if the
        // group `in_id` has no rows.
        MarathonEventEvaluationMasterData none;
        none.evaluationTypeId = -1;
        return MasterRow(none);
    }
    auto rows = marathon_event_evaluation.All<&MarathonEventEvaluationMasterData::evaluationGroupId>(in_id);
    // The loop takes the first limit above the points, so the ranks have to run from the lowest to
    // the highest.
    rows.SortBy<&MarathonEventEvaluationMasterData::evaluationTypeId>();
    for (auto row : rows)
        if (row->point > in_point) return row;
    // The points have reached every limit, so the highest rank applies whatever its own limit is.
    // A group without rows gives null.
    return rows.empty() ? nullptr : rows.back();
}

}
