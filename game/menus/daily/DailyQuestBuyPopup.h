#pragma once

#include "game/menus/daily/DailyQuestTexts.h"
#include "game/menus/daily/DailyQuestTries.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

class CountChangeButtons;

// Asks how many extra attempts the player wants to buy, and shows what they cost.
class DailyQuestBuyPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/DailyQuestMenu/DailyQuestBuyPopup.prefab";

    Ref<Label> _maxBuyCountLabel, _buyCountLabel, _gemCountLabel;
    HoldingLabels _paidGemCount, _freeGemCount;
    Ref<CountChangeButtons> _countButtons;

    using CommonWindow::Initialize;
    void Initialize(const DailyQuestTries& tries);
    // Returns how many attempts the player buys, or 0 if the player cancels.
    Task<int> AskCount();

protected:
    void SetupController(ControllerData& data) override;

private:
    void UpdateBuyCount(int count);

    int _buyCount = 0;
};

struct DailyQuestBuyResultPopupInitData {
    int _buyCount = 0;
    // The attempts that the player has left, including the bought attempts.
    DailyQuestTries _tries;
};

class DailyQuestBuyResultPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/DailyQuestMenu/DailyQuestBuyResultPopup.prefab";

    HoldingLabels _challengeCount;
    Ref<Label> _remainingCountLabel;

    using CommonWindow::Initialize;
    void Initialize(const DailyQuestBuyResultPopupInitData& data);

protected:
    void SetupController(ControllerData& data) override;
};

}
