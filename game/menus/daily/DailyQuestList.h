#pragma once

#include "engine/ui/RecyclingList.h"
#include "game/data/MasterTable.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class CarouselScroller;
class ControllerData;
class DotIndicator;
class TimeRemainingView;
struct DailyQuestGroupMasterData;

struct DailyQuestListCellData {
    MasterRow<DailyQuestGroupMasterData> _masterData;
    // The factor by which a campaign multiplies the rewards, in hundredths: 200 doubles them. 0 without a
    // campaign.
    int _campaignRate = 0;
};

// The tile of a group of daily quests, in a DailyQuestList.
class DailyQuestListCellViewInfo final : public Behaviour {
public:
    Ref<CustomButton> _button;
    Ref<Label> _nameLabel, _descriptionLabel, _campaignInfoLabel;
    Ref<Image> _bg, _icon;
    // The time until this group of daily quests is no longer available.
    Ref<TimeRemainingView> _timeRemainingView;

    void SetData(const DailyQuestListCellData& data);
};

class DailyQuestListCellView final : public ListCell {
public:
    // The tiles of a page, in reading order.
    std::vector<Ref<DailyQuestListCellViewInfo>> _infos;

    // `callback` gets the index of the pressed tile in `_infos`.
    void Initialize(Callback<int> callback);
    void SetData(std::span<const DailyQuestListCellData> datas);
};

// A carousel with the groups of daily quests that are available now, several on each page.
class DailyQuestList final : public Behaviour, public ListSource {
public:
    static constexpr int DAILY_QUEST_INFO_COUNT = 6;

    Ref<RecyclingList> _scroller;
    TemplateOf<DailyQuestListCellView> _cellTemplate;
    float _cellSize = 100;
    Ref<CarouselScroller> _carouselScroller;
    Ref<DotIndicator> _dotIndicator;
    Ref<CustomButton> _leftButton, _rightButton;
    // Shown when no group is available now.
    Ref<SceneObject> _noneText;

    // `callback` gets the index of the chosen group. `group_id` is the group that the player has just left:
    // the cursor begins on its tile. If the group isn't listed, the visible page stays the same.
    void SetData(std::vector<DailyQuestListCellData> datas, Callback<int> callback, int group_id = 0);
    void SetupController(ControllerData& data) const;

    int GetNumberOfCells(RecyclingList&) override { return PageCount() * _copies; }
    float GetCellViewSize(RecyclingList&, int) override { return _cellSize; }
    ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

protected:
    void OnCreate() override;

private:
    int PageCount() const {
        return (int(_datas.size()) + DAILY_QUEST_INFO_COUNT - 1) / DAILY_QUEST_INFO_COUNT;
    }

    std::vector<DailyQuestListCellData> _datas;
    Callback<int> _callback;
    // The number of copies of each page in the carousel, which needs enough pages to fill the screen.
    int _copies = 1;
};

}
