/*
 * Checks for a table of menus that the cursor jumps from the first entry to the last and back
 * again. Visit is a game whose player has enough tickets, past plays and finished tips for these
 * menus to open with several entries. Each row of the table opens one menu, as a regular menu
 * scene or from a template placed on an empty screen, and returns its first control. The test then
 * finds the cursor above that control, presses the two direction keys and compares positions on
 * the screen.
 */
#include "engine/ui/Build.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/field/main/ChoicesManager.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/input/PageCursor.h"
#include "game/menus/arena/ArenaMenuScene.h"
#include "game/menus/arena/ArenaMenuTop.h"
#include "game/menus/arena/ArenaTickets.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/styles/StyleUpgradeMenuScene.h"
#include "game/menus/styles/StyleUpgradeMenuSkillScrollView.h"
#include "game/modes/marathon/EventMarathonMenuScene.h"
#include "game/modes/marathon/EventMarathonMenuSceneInitParameter.h"
#include "game/modes/marathon/EventMarathonStageInfo.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyEquipTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"
#include "game/multiplayer/menus/QuestHistory.h"
#include "game/ui/TipsType.h"
#include "tests/support/Pad.h"
#include "tests/support/TeamEditing.h"

using namespace solvane;

namespace {

// The Game base is constructed before `player` is bound to an account in it, and is destroyed
// after `team`.
struct Visit : Game {
    Visit() : player(TeamPlayer(*this)) {
        // Three tickets, because a jump to the last entry can't be told from standing still in a
        // list of one.
        for (const char* id : {"a", "b", "c"})
            player.info.ticketList.push_back({.ticketId = id,
                                              .enemyIdList = {501, 502, 501},
                                              .bossEnemyId = 503,
                                              .clear = true,
                                              .creator = true,
                                              .grade = 2});
        for (const TipsType tips : {TipsType::EquipmentUpgradeMenu, TipsType::StyleUpgradeMenu,
                                    TipsType::PartyMenu, TipsType::ArenaMenu, TipsType(210021)})
            player.info.tutorialFlagList.push_back(int(tips));
        // Three past plays for the "plays" row, again so that first and last differ.
        player.coop.history.assign(3, {60001, 1, true, 65, localserver::NowMilliseconds(), "team"});
        Refresh(*this);
    }
    template <class Menu> Menu& Open(MenuScene menu, MenuSceneInitParameterPtr parameter = {}) {
        MenuManager::instance()->Open(menu, {}, std::move(parameter));
        return Shown<Menu>();
    }
    // Waits until the page exists, is not busy and accepts input, since a cursor moved earlier
    // could be ignored. The page is looked up again after the 60 frames, so no pointer is kept
    // across them.
    template <class Page> Page& Shown() {
        REQUIRE(Until([] {
            const auto* page = Find<Page>();
            return page && !page->IsBusy() && CustomButton::InputEnabled() &&
                   InteractivityOf(page->object()) == Interactivity::Usable;
        }));
        StepFrames(60);
        return *Find<Page>();
    }
    // Instantiates the authored template `key` on a new screen, and returns the new object's `Part`.
    template <class Part> Part& Place(const char* key) {
        SceneObject& screen = ui::Screen(Scene::Open("Visit", nullptr), "Screen", 900).object();
        return AuthoredTemplate::Find(key)->Instantiate(screen).template GetRequired<Part>();
    }

    localserver::PlayerAccount& player;
    // Held here because the opened page goes on working with the team after the function that made
    // it has returned.
    Own<EditedTeam> team;
};

Ref<Control> FirstButton(const Behaviour& part) { return part.object().GetInChildren<CustomButton>(); }

// Open is not awaited, so the 60 frames give the page time to fill its cells. `at(0)` throws if
// there are none by then.
Ref<Control> FirstSlot(Visit& visit, TeamMode mode) {
    visit.team = TeamOf(visit, mode);
    auto& page = visit.Place<EventTeamConflictMenuPartyEquipTop>("TeamEditor/Equipment");
    page.Open(visit.team.Get()).Forget();
    visit.StepFrames(60);
    return page._currentEquipList->_cells.at(0)->_button;
}

// A menu in which the cursor wraps from the first control to the last.
struct Beginning {
    // `wrap_key` is the direction key that moves the cursor from the first control to the last. `return_key`
    // moves the cursor back to the first control.
    const char *name, *wrap_key, *return_key;
    // Opens the menu and returns the menu's first control.
    Ref<Control> (*find)(Visit& visit);
};

// The lambdas capture nothing, as they have to convert to plain function pointers. Some return the
// list itself instead of a cell; the test then places the list's own cursor on row 0.
const Beginning beginnings[] = {
    {"souls", "up", "down",
     [](Visit& visit) -> Ref<Control> {
         return visit.Open<EquipUpgradeMenuScene>(MenuScene::EquipUpgrade)._equipUpgradeList;
     }},
    {"skills", "up", "down",
     [](Visit& visit) {
         const auto& menu = visit.Open<StyleUpgradeMenuScene>(MenuScene::StyleUpgrade);
         return FirstButton(*menu._styleUpgradeMenuSkillScrollView);
     }},
    {"party", "left", "right",
     [](Visit& visit) -> Ref<Control> {
         const auto& menu = visit.Open<PartyMenuScene>(MenuScene::Party);
         return menu._partyMenuMemberInfos.at(0)->GetButton();
     }},
    {"tickets", "up", "down",
     [](Visit& visit) -> Ref<Control> {
         const auto& menu = visit.Open<ArenaMenuScene>(MenuScene::Arena);
         // The ticket list is one page further in, so the select button is clicked first and the
         // wait is for the second page.
         visit.fingers.Click(*menu._arenaMenuTop->_selectButton);
         return visit.Shown<ArenaTicketSelectTop>()._scrollView;
     }},
    {"stages", "up", "down",
     [](Visit& visit) -> Ref<Control> {
         const auto& menu = visit.Open<EventMarathonMenuScene>(
             MenuScene::EventMarathon, std::make_shared<EventMarathonMenuSceneInitParameter>(1));
         return menu._eventMarathonStageInfo->_eventMarathonAreaList;
     }},
    {"plays", "up", "down",
     [](Visit& visit) -> Ref<Control> {
         auto& page = visit.Place<MultiPlayUIQuestHistoryPopUp>(MultiPlayUIQuestHistoryPopUp::address);
         page.Open(601).Forget();
         return visit.Shown<MultiPlayUIQuestHistoryPopUp>()._scrollView;
     }},
    {"formations", "up", "down",
     [](Visit& visit) -> Ref<Control> {
         visit.team = TeamOf(visit, TeamMode::Conflict);
         auto& page = visit.Place<EventTeamConflictMenuPartyFormationTop>("TeamEditor/Formation");
         page.Open(visit.team.Get()).Forget();
         return visit.Shown<EventTeamConflictMenuPartyFormationTop>()._scroller;
     }},
    {"a union's slots", "up", "down", [](Visit& visit) { return FirstSlot(visit, TeamMode::Union); }},
    {"side menu", "up", "down",
     [](Visit& visit) -> Ref<Control> {
         auto& menu = visit.Place<HomeSubMenu>("Home/SubMenu");
         menu.Initialize();
         menu.Open();
         visit.StepFrames(60);
         return menu._stateButtons.at(HomeSubMenu::Inventory);
     }},
    {"pause", "left", "right",
     [](Visit& visit) -> Ref<Control> {
         auto& menu = visit.Place<BattleSubMenu>("DailySubMenu");
         menu.Initialize();
         menu.Open({}, {});
         visit.StepFrames(60);
         return menu.retire_button;
     }},
    {"answers", "up", "down",
     [](Visit& visit) -> Ref<Control> {
         auto& talk = visit.Place<FreeTalkWindow>("Main/FreeTalk");
         // The three answers have to be set before the choices are shown, and `rows.at(0)` is read
         // after the frames that build them.
         talk.SetFreeTalkChoices({{"1", {}}, {"2", {}}, {"3", {}}});
         talk.SetFreeChoicesUIActive(true);
         visit.StepFrames(60);
         return talk.choices_manager->rows.at(0).button;
     }},
};

}

TEST_CASE("the cursor wraps from a menu's first entry to its last, and back") {
    for (const Beginning& beginning : beginnings) {
        CAPTURE(beginning.name);
        // A new game for each row, so no open menu or cursor is left over from the row before.
        Visit visit;
        const Ref<Control> first = beginning.find(visit);
        Pad pad(visit);
        visit.StepFrames(2);
        auto& cursor = *first->object().GetInParents<PageCursor>();
        cursor.MoveTo(first);
        // Moving the page's cursor to a list selects the list as a whole, so its inner cursor is
        // set to the first row separately.
        if (const auto list = first.As<ItemListBase>()) list->MoveCursor(0);
        visit.StepFrames(2);
        // `place` dereferences the focused object, so the case has to stop here if there is none.
        REQUIRE(cursor.Focused());
        const auto place = [&] { return Fingers::MiddleOf(*cursor.Focused()); };
        const glm::vec2 begin = place();
        pad.Press(fmt::format("dpad/{}", beginning.wrap_key));
        const glm::vec2 way = place() - begin;
        // The jump goes against the pressed key. With "up" as the wrap key the last entry lies
        // below, so y must grow by more than 100; with "left" it lies to the right, so x must. The
        // std::string makes this a comparison of text and not of pointers.
        CHECK((beginning.return_key == std::string("down") ? way.y : way.x) > 100);
        pad.Press(fmt::format("dpad/{}", beginning.return_key));
        // Allows a difference of less than 2, as the position is measured on the screen and need
        // not come back exactly.
        CHECK(glm::distance(place(), begin) < 2);
    }
}
