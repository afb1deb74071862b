#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/quest/QuestList.h"

namespace solvane {

class BackButton;
class CommonTabBar;
class QuestListInfoWindow;
class QuestListScrollView;
class ScrollControllerSetting;
class TabControllerSetting;
class TipsButton;

// What the player has to do, what he could do, and what is over.
class QuestListMenuScene final : public MenuSceneBase {
public:
    Ref<QuestListScrollView> _quest_list_scroll_view;
    Ref<QuestListInfoWindow> _info_window;
    // In the order of `ContractType`.
    Ref<CommonTabBar> _tab_bar;
    Ref<BackButton> _backButton;
    Ref<TipsButton> _tipsButton;

protected:
    Task<> Begin() override;
    void OnRemove() override;

private:
    void ContractTabEvent(int tab);
    void UpdateQuestInfoWindow(int index);
    void SetController();

    std::vector<QuestListData> _quest_data;
    Own<TabControllerSetting> tabs_;
    std::shared_ptr<ScrollControllerSetting> cursor_;
};

}
