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
    // The one that must be cleared first; none once this one is open.
    MasterRow<DailyQuestMasterData> _openConditionsMasterData;
    bool _isClear = false;
};

class DailyQuestDifficultyListCellView final : public CustomScrollViewCell {
public:
    Ref<Image> _buttonImage;
    Ref<Label> _difficultyStars;
    Ref<SceneObject> _clearImage;
    // Covers one that is closed, with the reason.
    Ref<SceneObject> _mask;
    Ref<Label> _maskLabel;
    Color _normalColor = {1, 1, 1, 1}, _selectColor = {1, 1, 1, 1};

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override;
};

// The difficulties of a group, with details of the chosen one.
class DailyQuestDifficultyList final : public MenuPage {
public:
    Ref<ChoiceScrollView> _scrollView;
    Ref<DailyQuestDifficultyDetails> _details;

    // With that quest chosen, if it is one of them. `Visit` lets the player use them.
    Task<> Show(MasterRow<DailyQuestGroupMasterData> group, int daily_quest_id);
    // What the page shows may have changed.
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
    // Past those that are closed, and from one end to the other.
    void Move(int step);

    DailyQuestTries _tries;
};

}
