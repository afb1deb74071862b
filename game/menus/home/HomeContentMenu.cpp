/*
 * Builds the list of playable contents, shows it in pages of cells, and opens the menu behind each
 * entry. Open rebuilds the list, picks the page to begin with, and may go straight back into the
 * content that the player has just left. The entries lead to VisitMenu or, for events, to a
 * selection popup and VisitEvent. Both paths lock the window, hide the home screen through
 * ShowHome and end in OnEndMenu, which restores this menu. Flags in the home scene and the
 * temporary parameters carry the way back, and are cleared when used.
 */
#include "game/menus/home/HomeContentMenu.h"

#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/daily/DailyQuestMenuScene.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/EventMenus.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/modes/team-conflict/EventTeamConflictMenuInitParamter.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/BackButton.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

static constexpr const char* CONTENT_CONTROLLER_NAME = "cotent";

static TempParameters& Temp() { return *GameDataAccessor::instance()->temp; }

static bool HasNewDailyQuest() {
    // `info` can be null, which counts as nothing new.
    const auto& badges = GameDataAccessor::instance()->badge->info;
    return badges && badges->daily_quest.Any();
}

void HomeContentMenu::Initialize(HomeScene* home_scene) {
    _home_scene = home_scene;
    _back_button->Initialize(SystemUtility::GetMenuName("CONTENTS"), {this, &HomeContentMenu::ClickToClose});
    // The arrows may ask for a page before the first or after the last, because ShowPage wraps the
    // number around.
    _previous_button->AddClickEvent({this, [this] { ShowPage(_content_list_index - 1); }});
    _next_button->AddClickEvent({this, [this] { ShowPage(_content_list_index + 1); }});
    object().SetActive(false);
}

void HomeContentMenu::Open() {
    SetContentListDataList();
    // If nothing was played, this looks for None, which no entry has, and so gives null.
    const auto returns_to = FindContent(LastPlayedContent());
    // The flag is cleared even if no event is running any more, so that it can't affect a later
    // opening.
    const auto event = std::exchange(_isBackFromEvent, false) ? FindContent(Content::MultiPlay) : nullptr;
    const auto begins_at = returns_to ? returns_to : event;
    const size_t size = _content_list_button_cell_list.size();
    // With three cells per page, the fourth entry has place 3, and so is found on page 1 in cell
    // 0. Without an entry to begin at, `place` is the size of the list and isn't used.
    const auto place =
        size_t(std::ranges::find(_content_list_data_list, begins_at) - _content_list_data_list.begin());
    // Fill the page before moving the cursor, because the target cell may be inactive or show
    // another entry until then.
    ShowPage(begins_at ? int(place / size) : 0);
    if (begins_at)
        object().GetOrAdd<PageCursor>().MoveTo(
            _content_list_button_cell_list[place % size]->_content_badge_button);
    PopupTransition::Open();
    // Only hand the request over here. OnFrame opens the list of events once this menu has
    // finished opening.
    if (std::exchange(_home_scene->IsBackFromContentMenu, false)) Temp().home_content_open = true;
    // Going back into a content comes first. A tutorial starts only if neither a content nor the
    // list of events is about to open.
    if (returns_to)
        returns_to->content_badge_button_event();
    else if (!Temp().home_content_open)
        TutorialStart();
}

// Builds the entries again each time the menu opens, because events may have begun or ended.
void HomeContentMenu::SetContentListDataList() {
    const auto data = GameDataAccessor::instance();
    const auto master = MasterDataAccessor::instance();
    const int64_t now = data->system->GetNowTime();
    _content_list_data_list.clear();
    const auto add = [&](Data entry, Task<> (HomeContentMenu::*open)(), const char* name, const char* key) {
        // This is the cell within the page, not the place in the whole list: with three cells, the
        // fourth entry gets cell 0.
        const size_t place = _content_list_data_list.size() % _content_list_button_cell_list.size();
        // The entry may be opened without a press on its button. So move the cursor to the button, where the
        // player expects it afterwards.
        entry.content_badge_button_event = {this, [this, open, place] {
                                                const auto& cell = _content_list_button_cell_list[place];
                                                object().GetOrAdd<PageCursor>().MoveTo(
                                                    cell->_content_badge_button);
                                                (this->*open)().Forget();
                                            }};
        entry.name_text = SystemUtility::GetMenuName(name);
        // The title has its own name, as it may differ from the key: the arena uses ARENA_TITLE,
        // but ARENA_BRIEF_DESCRIPTION and ARENA_LOOK_TEXT.
        entry.description_text = SystemUtility::GetMenuName(fmt::format("{}_BRIEF_DESCRIPTION", key));
        if (entry.tutorial) entry.lock_text = SystemUtility::GetMenuName(fmt::format("{}_LOOK_TEXT", key));
        _content_list_data_list.push_back(std::make_shared<Data>(std::move(entry)));
    };
    add({.content = Content::DailyQuest,
         .has_badge = HasNewDailyQuest(),
         .is_campaign = master->IsDailyCampaign(now),
         .tutorial = MenuTutorial::About(MenuScene::DailyQuest)},
        &HomeContentMenu::OpenDailyQuest, "DAILY_QUEST", "DAILY_QUEST");
    add({.content = Content::TeamConflict, .tutorial = MenuTutorial::About(MenuScene::EventTeamConflict)},
        &HomeContentMenu::OpenTeamConflict, "TEAM_CONFLICT", "TEAM_CONFLICT");
    add({.content = Content::Arena,
         .has_badge = SystemUtility::IsCreatableArebaTicket(),
         .tutorial = MenuTutorial::About(MenuScene::Arena)},
        &HomeContentMenu::OpenArena, "ARENA_TITLE", "ARENA");
    // The three entries above exist at any time, but this one only while a suitable event is
    // running. Code that looks for MultiPlay must therefore expect null, while the code for the
    // other three relies on finding them.
    const bool is_event =
        std::ranges::any_of(master->GetEventQuestScheduleMasterDatas(now), [](const auto& event) {
            return event->eventQuestType == EventQuestType::MulitiCoop ||
                   event->eventQuestType == EventQuestType::BattleEvent;
        });
    if (is_event) add({.content = Content::MultiPlay}, &HomeContentMenu::OpenEvent, "EVENT", "EVENT");
}

// The result is the same object that the cells hold, so a change to it becomes visible with the
// next update of the cell.
std::shared_ptr<HomeContentMenu::Data> HomeContentMenu::FindContent(Content content) const {
    const auto found = std::ranges::find(_content_list_data_list, content, &Data::content);
    return found == _content_list_data_list.end() ? nullptr : *found;
}

HomeContentMenu::Content HomeContentMenu::LastPlayedContent() const {
    // If several marks are set, the first one here wins. Each mark is cleared by the method that
    // opens its content, so the content isn't opened again next time.
    return _home_scene->_lastDairyQuestId > 0 ? Content::DailyQuest
           : Temp().is_team_conflict          ? Content::TeamConflict
           : Temp().is_arena_battle_played    ? Content::Arena
                                              : Content::None;
}

void HomeContentMenu::ShowPage(int page) {
    const int size = int(_content_list_button_cell_list.size()),
              entries = int(_content_list_data_list.size());
    // Round up, so that a partly filled page counts: 4 entries in 3 cells give (4 + 2) / 3 = 2
    // pages.
    const int pages = (entries + size - 1) / size;
    // Adding `pages` keeps the remainder from being negative. With 2 pages, page -1 becomes (-1 +
    // 2) % 2 = 1, and page 2 becomes 0.
    _content_list_index = (page + pages) % pages;
    for (auto& arrow : {_previous_button, _next_button})
        arrow->object().SetActive(pages > 1);
    for (int i = 0; i < size; ++i) {
        const auto& cell = _content_list_button_cell_list[size_t(i)];
        const int entry = _content_list_index * size + i;
        // Cells after the last entry are hidden and keep their old data, which doesn't show.
        cell->object().SetActive(entry < entries);
        if (entry < entries) cell->SetData(_content_list_data_list[size_t(entry)]);
    }
    // ShowPage can run before OnController has created the controller data, and then there is
    // nothing to bind.
    if (_controllerData) BindController();
}

// The flag is tested last, after the window's own states. While the menu is opening, closing or
// locked, the flag therefore stays set and waits for a later frame.
void HomeContentMenu::OnFrame() {
    PopupTransition::OnFrame();
    // `home_content_open` is set when the player comes back from an event's menu or from the co-op lobby.
    // Only then open the list of events again.
    if (IsOpening() || IsClosing() || IsWindowLocked() || !std::exchange(Temp().home_content_open, false))
        return;
    // The entry MultiPlay opens the list of events. Don't open the list if the player has just closed this
    // menu.
    const auto event = IsActive() ? FindContent(Content::MultiPlay) : nullptr;
    // If no event is running or the menu is inactive, the request is dropped, as the flag is
    // already cleared.
    if (event) event->content_badge_button_event();
}

void HomeContentMenu::TutorialStart() {
    // The order is the priority. At most one tutorial starts per opening, and the others get their
    // turn later.
    for (const Content content : {Content::DailyQuest, Content::Arena, Content::TeamConflict}) {
        const MenuTutorial& tutorial = *FindContent(content)->tutorial;
        // Test IsDue first, so that a tutorial that isn't due is not claimed from the home scene.
        if (!tutorial.IsDue() || !_home_scene->ClaimTutorial(tutorial)) continue;
        _tutorial_organizer->Open(tutorial.id);
        SoundManager::instance()->PlayCRI("se_sys_menu_content_release", SoundManager::MENU_SHEET, false);
        return;
    }
}

Task<> HomeContentMenu::OpenDailyQuest() {
    auto parameter = std::make_shared<DailyQuestMenuSceneInitParameter>();
    // Taking the id also resets it to 0. Otherwise LastPlayedContent would lead back to the daily
    // quests each time this menu opens.
    parameter->_lastDairyQuestId = std::exchange(_home_scene->_lastDairyQuestId, 0);
    return VisitMenu(Content::DailyQuest, std::move(parameter), true);
}

Task<> HomeContentMenu::OpenTeamConflict() {
    auto parameter = std::make_shared<EventTeamConflictMenuInitParamter>();
    // The exchange passes on whether the player comes from a conflict, and clears the mark in the
    // same step.
    parameter->_isBackFromReslut = std::exchange(Temp().is_team_conflict, false);
    return VisitMenu(Content::TeamConflict, std::move(parameter));
}

Task<> HomeContentMenu::OpenArena() {
    Temp().is_arena_battle_played = false;
    return VisitMenu(Content::Arena);
}

Task<> HomeContentMenu::OpenEvent() {
    const int schedule = co_await content_event_select_popup->Choose();
    // A schedule of 0 means that nothing was chosen. The window isn't locked yet, so there is
    // nothing to undo.
    if (schedule == 0) co_return;
    // The lock lasts until the end of the coroutine, including OnEndMenu. Meanwhile OnFrame leaves
    // `home_content_open` alone, so the list of events doesn't open a second time.
    const auto lock = LockWindow();
    co_await VisitEvent(schedule, {this, &HomeContentMenu::ShowHome},
                        [self = Ref(this)] { return self->_updateModel(); });
    OnEndMenu();
}

Task<> HomeContentMenu::VisitMenu(Content content, MenuSceneInitParameterPtr parameter,
                                  bool already_disp_wipe_skip) {
    const auto lock = LockWindow();
    // Needs an entry with a tutorial, because the menu to open is taken from the tutorial.
    // MultiPlay has none and goes through OpenEvent.
    const MenuTutorial& tutorial = *FindContent(content)->tutorial;
    // Opening the content completes its introduction, so finish that step before the other menu
    // appears.
    if (tutorial.IsDue()) co_await TutorialMaskOrganizer::Utility::TutorialComplete(tutorial.end);
    _tutorial_organizer->Release();
    co_await MenuManager::instance()->ShowMenuModal(
        tutorial.menu, std::move(parameter), {this, &HomeContentMenu::ShowHome}, true, already_disp_wipe_skip,
        [self = Ref(this)] { return self->_updateModel(); });
    OnEndMenu();
}

void HomeContentMenu::ShowHome(bool shown) {
    // Remember that the home screen was hidden. Showing it again doesn't clear this mark, because
    // OnEndMenu still needs it.
    if (!shown) _is_covered = true;
    _home_scene->SetCanvasEnabled(shown);
}

void HomeContentMenu::OnEndMenu() {
    // If the other menu never covered the home screen, its keys, music and badges are unchanged,
    // and there is nothing to restore.
    if (!std::exchange(_is_covered, false)) return;
    HearBackKey();
    BindController();
    _home_scene->PlayBgm();
    UpdateBadge();
    // If there are new login bonuses, close this menu, as the home screen shows them.
    if (!Temp().loginBonusRewardList.empty()) Close();
}

void HomeContentMenu::UpdateBadge() {
    // Update the shared entries first, then the cells. Entries on other pages show their new state
    // when ShowPage displays them.
    FindContent(Content::DailyQuest)->has_badge = HasNewDailyQuest();
    FindContent(Content::Arena)->has_badge = SystemUtility::IsCreatableArebaTicket();
    for (const auto& cell : _content_list_button_cell_list)
        cell->UpdateBadge();
}

// Cancel acts like the back button, and the two tab keys act like the arrows, so they turn pages
// with the same wrap-around.
void HomeContentMenu::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::Content, CONTENT_CONTROLLER_NAME);
    _controllerData->SetUICommonButton(Type::Cancel, _back_button->GetButton(), &_back_button->object());
    _controllerData->SetUICommonButton(Type::ChangeTabLeft, _previous_button);
    _controllerData->SetUICommonButton(Type::ChangeTabRight, _next_button);
    _controllerData->SetFinished();
}

}
