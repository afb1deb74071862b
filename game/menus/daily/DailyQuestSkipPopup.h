#pragma once

#include "game/menus/daily/DailyQuestTexts.h"
#include "game/net/api/CommonRecords.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

class DailyQuestRewardList;

struct DailyQuestSkipPopupInitData {
    int _skipTicketCount = 0;
    // As often as the player may skip, and as he has chosen.
    int _maxSkipCount = 0, _skipCount = 0;
};

// Asks whether the player really skips so many fights.
class DailyQuestSkipPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/DailyQuestMenu/DailyQuestSkipPopup.prefab";

    HoldingLabels _tryCount, _skipTicketCount;

    using CommonWindow::Initialize;
    void Initialize(const DailyQuestSkipPopupInitData& data);
};

// What each of the skipped fights gave, and all of them together.
class DailyQuestSkipResultPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/DailyQuestMenu/DailyQuestSkipResultPopup.prefab";

    Ref<DailyQuestRewardList> _resultList;

    using CommonWindow::Initialize;
    void Initialize(const std::vector<ClientAPI::IoItemResult>& rewards);
    void Open() override;

protected:
    void SetupController(ControllerData& data) override;
    void FinishOpen() override;

private:
    void AddRewards(std::string title, const std::vector<ClientAPI::InsItemData>& items);
};

}
