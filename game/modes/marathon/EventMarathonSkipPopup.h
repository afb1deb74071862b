/*
 * Declares a window that asks for a number of skips, and the data it is filled from. The caller
 * passes the stage and the stamina item to Initialize, then awaits AskCount.
 */
#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class CountChangeButtons;
class DifficultyUI;
struct BattleEventQuestMasterData;

struct EventMarathonSkipPopupInitData {
    MasterRow<BattleEventQuestMasterData> battleQuest;
    int staminaItemId = 0;
};

// Asks how many times to skip a stage, and shows the cost.
class EventMarathonSkipPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/EventMarathon/EventMarathonSkipCheckPopup";

    Ref<Label> _nameLabel, _skipCountLabel;
    Ref<DifficultyUI> _difficulty;
    Ref<CountChangeButtons> _countChangeButtons;
    HoldingLabels _skipTickets, _stamina;

    using CommonWindow::Initialize;
    void Initialize(const EventMarathonSkipPopupInitData& data);
    // Returns 0 if the player cancels.
    Task<int> AskCount();

protected:
    void SetupController(ControllerData& data) override;

private:
    void OnChangeSkipCount(int count);

    // Kept after Initialize, because OnChangeSkipCount reads the prices again for each new count.
    EventMarathonSkipPopupInitData _data;
};

}
