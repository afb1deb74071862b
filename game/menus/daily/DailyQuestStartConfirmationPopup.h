#pragma once

#include "game/menus/daily/DailyQuestTexts.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

// Asks in the party menu whether to begin a daily quest now.
class DailyQuestStartConfirmationPopup final : public CommonWindow {
public:
    static constexpr const char* address =
        "Assets/Prefabs/DailyQuestMenu/DailyQuestStartConfirmationPopup.prefab";

    Ref<Label> _questNameLabel, _difficultyStars;
    HoldingLabels _challengeNum;

    using CommonWindow::Initialize;
    void Initialize(int daily_quest_id);
};

}
