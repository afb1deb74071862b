#pragma once

#include "game/core/MenuManager.h"
#include "game/menus/home/HomeContentListButtonCell.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class BackButton;
class ContentEventSelectPopup;
class HomeScene;
class TutorialMaskOrganizer;

// The menu of everything that can be played besides the story. The home screen opens it again when the player
// comes back from one of these modes.
class HomeContentMenu final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    // The cells of one page, in two columns.
    std::vector<Ref<HomeContentListButtonCell>> _content_list_button_cell_list;
    Ref<BackButton> _back_button;
    Ref<CustomButton> _previous_button, _next_button;
    // Shows the tutorials about this menu's entries, such as the arena.
    Ref<TutorialMaskOrganizer> _tutorial_organizer;
    Ref<ContentEventSelectPopup> content_event_select_popup;
    // Loads the home screen's characters again and leaves them hidden. Called after a menu that was opened
    // from this menu has closed, and before this menu appears again. Set by the home screen.
    std::function<Task<>()> _updateModel = []() -> Task<> { co_return; };

    // Set when the player comes back from an event: when this menu opens, the cursor then begins on the entry
    // for events.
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
    // Returns the mode that the player has just played, or None. `Open` then shows that mode's menu again.
    Content LastPlayedContent() const;
    void ShowPage(int page);
    void UpdateBadge();
    void TutorialStart();

    Task<> OpenDailyQuest();
    Task<> OpenTeamConflict();
    Task<> OpenArena();
    Task<> OpenEvent();
    // Opens another menu. This one is disabled until the other one has closed.
    Task<> VisitMenu(Content content, MenuSceneInitParameterPtr parameter = nullptr,
                     bool already_disp_wipe_skip = false);
    void ShowHome(bool shown);
    void OnEndMenu();

    Ref<HomeScene> _home_scene;
    std::vector<std::shared_ptr<Data>> _content_list_data_list;
    int _content_list_index = 0;
    // Set while another menu covers this one.
    bool _is_covered = false;
};

}
