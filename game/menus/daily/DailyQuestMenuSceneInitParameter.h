#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

struct DailyQuestMenuSceneInitParameter final : MenuSceneInitParameter {
    explicit DailyQuestMenuSceneInitParameter(int quest) : _lastDairyQuestId(quest) {}
    // The quest that the player comes back from; 0 for none.
    int _lastDairyQuestId;
};

}
