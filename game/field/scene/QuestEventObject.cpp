#include "game/field/scene/QuestEventObject.h"

#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void QuestEventObject::SetData(int in_quest_id, int in_step) {
    if (!is_on_master) return;
    row = MasterDataAccessor::instance()->GetQuestEventMaster(in_quest_id, in_step);
    if (!row)
        return log::Error("QuestEventObjectMasterにquest_id:{}  step:{}の設定がありません。\nプレハブの設定を"
                          "使用します。",
                          in_quest_id, in_step);
    quest_id = row->questId;
    quest_step = row->step;
    next_field_id = row->nextFieldId;
    next_start_index = row->nextStartIndex;
    type = EventType(row->eventType);
    tutorial = TutorialEventType(row->tutorialType);
    event_id = row->eventId;
    timeline_addresable_name = row->timelineAddressableName;
    start_fade_out = row->startFadeOut == 1;
    start_fade_in = row->startFadeIn == 1;
}

}
