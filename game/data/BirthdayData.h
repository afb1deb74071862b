#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

struct BirthdayEventData {
    // The id of the birthday's row in the master data.
    int birthday_id = 0;
    std::string texture_path;
    int playAdvId = 0;
    int fieldId = 0;
    FIELDS(BirthdayEventData, birthday_id, texture_path, playAdvId, fieldId)
};

struct BirthdayData {
    std::vector<BirthdayEventData> birthday_event_data;
    FIELDS(BirthdayData, birthday_event_data)
};

}
