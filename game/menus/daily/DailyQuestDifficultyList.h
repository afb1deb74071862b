#pragma once

#include "game/core/MenuPage.h"
#include "game/data/MasterTable.h"
#include "game/menus/daily/DailyQuestTries.h"
#include "game/ui/ChoiceScrollView.h"

namespace solvane {

class DailyQuestDifficultyDetails;
struct DailyQuestMasterData;

struct DailyQuestDifficultyListCellData final : CustomScrollItemData {
    MasterRow<DailyQuestMasterData> _masterData;
    // The quest that must be cleared first. Null if this difficulty is open.
    MasterRow<DailyQuestMasterData> _openConditionsMasterData;
    bool _isClear = false;
};

class DailyQuestDifficultyListCellView final : public CustomScrollViewCell {
public:
    Ref<Image> _buttonImage;
    Ref<Label> _difficultyStars;
    Ref<SceneObject> _clearImage;
    // Covers a locked difficulty, and shows how to unlock it.
    Ref<SceneObject> _mask;
    Ref<Label> _maskLabel;
    Color _normalColor = {1, 1, 1, 1}, _selectColor = {1, 1, 1, 1};

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override;
};

// The page with the difficulties of a group of daily quests, and details of the selected difficulty.
class DailyQuestDifficultyList final : public MenuPage {
public:
    Ref<ChoiceScrollView> _scrollView;
    Ref<DailyQuestDifficultyDetails> _details;

    // Prepares the page and selects the difficulty `daily_quest_id`, or the first one if the group doesn't
    // contain it. The player can use the page only after `ShowModal`.
    Task<> Show(MasterRow<DailyQuestGroupMasterData> group, int daily_quest_id);
    // Shows the group's difficulties and remaining tries from the current game data.
    void SetData(const DailyQuestGroupMasterData& group, int daily_quest_id);
    void Leave() { GoBack(); }
    const DailyQuestDifficultyListCellData& GetSelected() const { return *Get(_scrollView->GetFocusIndex()); }

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    using Item = std::shared_ptr<DailyQuestDifficultyListCellData>;
    static Item Describe(const MasterRow<DailyQuestMasterData>& quest);
    Item Get(int index) const;
    void ShowSelected();
    // Moves the selection to the next unlocked difficulty: down the list if `step` is 1, up the list if it is
    // -1. Wraps around at both ends.
    void Move(int step);

    DailyQuestTries _tries;
};

}
