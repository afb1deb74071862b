#pragma once

#include "game/net/api/CommonRecords.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

class DailyQuestRewardList;

struct SkippedFight {
    std::vector<ClientAPI::InsItemData> items;
    // The ids of those `items` that are rare.
    std::set<int> rareIds;
};

struct SkipResultPopupInitData {
    std::vector<SkippedFight> fights;
    KeyGuideType key_guide_type = KeyGuideType::None;
    ExpGain playerExp;
};

// Shows what each skipped fight has given, and the total. If the player has reached a new rank, celebrates it
// first.
class SkipResultPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/DailyQuestMenu/DailyQuestSkipResultPopup.prefab";

    Ref<DailyQuestRewardList> _resultList;

    using CommonWindow::Initialize;
    void Initialize(const SkipResultPopupInitData& data);
    void Open() override;

protected:
    void SetupController(ControllerData& data) override;
    void FinishOpen() override;

private:
    void AddRewards(std::string title, const SkippedFight& fight);
    Task<> CelebrateRank();

    ExpGain _playerExp;
};

}
