/*
 * Plain records for quest events, each identified by an id and an index: one list gives an event's
 * field and addressable, the other its flag. The FIELDS lines name the members for reflection, so
 * keep them complete.
 */
#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

struct QuestEventData {
    int questEventID = 0;
    int questEventIndex = 0;
    int field_id = 0;
    std::string questEventAddressable;
    FIELDS(QuestEventData, questEventID, questEventIndex, field_id, questEventAddressable)
};

struct QuestEventDatas {
    std::vector<QuestEventData> questEventDatas;
    FIELDS(QuestEventDatas, questEventDatas)
};

struct QuestEventParameter {
    int questEventID = 0;
    int questEventIndex = 0;
    bool questEventFlag = false;
    FIELDS(QuestEventParameter, questEventID, questEventIndex, questEventFlag)
};

struct QuestEventParameters {
    std::vector<QuestEventParameter> questEvents;
    FIELDS(QuestEventParameters, questEvents)
};

}
