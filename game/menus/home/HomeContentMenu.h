#pragma once

#include "game/core/MenuManager.h"
#include "game/menus/home/HomeContentListButtonCell.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class BackButton;
class ContentEventSelectPopup;
class HomeScene;
class TutorialMaskOrganizer;

// What there is to play beside the story. Whoever comes back from there finds it open again.
class HomeContentMenu final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    // A page of entries, in two columns.
    std::vector<Ref<HomeContentListButtonCell>> _content_list_button_cell_list;
    Ref<BackButton> _back_button;
    Ref<CustomButton> _previous_button, _next_button;
    // Its lessons have the names of the entries that they are about.
    Ref<TutorialMaskOrganizer> _tutorial_organizer;
    Ref<ContentEventSelectPopup> content_event_select_popup;
    // Brings the home's characters up to date after a menu, before anybody sees them, and leaves them hidden.
    std::function<Task<>()> _updateModel = []() -> Task<> { co_return; };

    // It begins on the way to events then.
    bool _isBackFromEvent = false;

    using WindowBase::Initialize;
    void Initialize(HomeScene* home_scene);
    void Open() override;

protected:
    void OnFrame() override;
    void OnController() override;

private:
    using Content = HomeContentListButtonCell::Content;
    using Data = HomeContentListButtonCell::Data;

    void SetContentListDataList();
    std::shared_ptr<Data> FindContent(Content content) const;
    // The mode that the player comes back from.
    Content ReturnsTo() const;
    void ShowPage(int page);
    void UpdateBadge();
    void TutorialStart();

    Task<> OpenDailyQuest();
    Task<> OpenTeamConflict();
    Task<> OpenArena();
    Task<> OpenEvent();
    // Nobody can use this menu until the player is back from the other one.
    Task<> VisitMenu(Content content, MenuSceneInitParameterRef parameter = nullptr,
                     bool already_disp_wipe_skip = false);
    void ShowHome(bool shown);
    void OnEndMenu();

    Ref<HomeScene> _home_scene;
    std::vector<std::shared_ptr<Data>> _content_list_data_list;
    int _content_list_index = 0;
    // By the menu that the player is in.
    bool _is_covered = false;
};

}
