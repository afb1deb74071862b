#pragma once

#include "game/menus/daily/DailyQuestTexts.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

struct DailyQuestSkipPopupInitData {
    int _skipTicketCount = 0;
    // How many fights the player could skip with enough tickets, and how many the player has chosen to skip.
    int _maxSkipCount = 0, _skipCount = 0;
};

// Asks whether the player really wants to skip the chosen number of fights.
class DailyQuestSkipPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/DailyQuestMenu/DailyQuestSkipPopup.prefab";

    HoldingLabels _tryCount, _skipTicketCount;

    using CommonWindow::Initialize;
    void Initialize(const DailyQuestSkipPopupInitData& data);
};

}
