#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/quest/QuestList.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CommonTabBar;
class CustomRichText;
class QuestListInfoWindow;

// A row with the name of a quest. Once shown here, the quest no longer counts as new on the home screen.
class QuestListCell final : public ItemCell<QuestListData> {
public:
    Ref<CustomRichText> _quest_text;
    Ref<SceneObject> _badge_image, _clear_badge_image;

    void Show(const QuestListData& quest) override;
};

// The menu with accepted, available and expired quests.
class QuestListMenuScene final : public MenuSceneBase {
public:
    Ref<ItemList<QuestListData>> _list;
    Ref<QuestListInfoWindow> _info_window;
    // The tabs are in the order of `ContractType`.
    Ref<CommonTabBar> _tab_bar;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void SetupController(ControllerData& data) override;

private:
    ContractType Tab() const;
    void ShowTab();
    Task<> Move();
};

}
