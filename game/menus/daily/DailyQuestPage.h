#pragma once

#include "game/input/ControllerData.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class BackButton;
class TipsButton;

// A page of the daily quests' menu. The back button and the explanations stand on all of them.
class DailyQuestPage : public WindowTransition {
public:
    Ref<BackButton> _backButton;
    Ref<TipsButton> _tipsButton;

    using WindowTransition::Open;
    // The back button tells where the player is.
    void Open(std::string title);
    void Close() override;

protected:
    void SetController(KeyGuideType type, const char* name);
};

}
