/*
 * Checks the quest list: which quest appears under which tab, the move to a quest's field, the
 * cursor, the key guide and the back key. QuestListScreen walks into a field with one main and one
 * side quest in progress and prepares the lists of side quests. Open then waits for the menu's own
 * event before a case uses the tabs, cells or info window. The end event clears `is_open`, which
 * is how a case sees that the menu has closed.
 */
#include "engine/core/Ranges.h"
#include "engine/input/Input.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/BadgeInfo.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/PageCursor.h"
#include "game/menus/quest/QuestListInfoWindow.h"
#include "game/menus/quest/QuestListMenuScene.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/TipsWindow.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/Pad.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/QuestWalk.h"

using namespace solvane;

namespace {

// A player in the middle of the main story and of a side quest in the school.
struct QuestListScreen : QuestWalk {
    QuestListScreen()
        : QuestWalk({{2001, int(QuestTypes::Main), 1, 0}, {20002, int(QuestTypes::Sub), 2, 0}}) {
        WaitForField(*this);
        // Marks the tips of this menu as seen, as their window would otherwise cover the list and
        // take the input. The last case removes the mark again.
        PlayerData().tutorial.push_back(int(TipsType::QuestListMenu));
        // Quest 20001 appears under Possible and 20003 under Impossible, while 20002 is already in
        // progress and appears under Now.
        PlayerData().subquest_actived_list = {{20001, 1, 0}, {20002, 0, 0}, {20003, 2, 0}};
        // The badge info must hold a value before the menu or a check reads its quest list.
        GameDataAccessor::instance()->badge->info.emplace();
    }
    void Open() {
        // The callbacks capture this object, so it has to stay in place for as long as the menu
        // can raise them.
        MenuManager::instance()->Open(MenuScene::QuestList,
                                      {._onOpendEvent = [this] { is_open = true; },
                                       ._onEndEvent = [this](auto...) { is_open = false; }});
        REQUIRE(Until([this] { return is_open; }));
        menu = Find<QuestListMenuScene>();
        StepFrames(5);
    }
    void Click(const Behaviour& part) {
        fingers.Click(part);
        StepFrames(3);
    }
    // The value of the enum is also the tab's index, so the two must keep the same order.
    void Tab(ContractType type) { Click(*menu->_tab_bar->GetTabCell(int(type))->_badge_button); }
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const QuestListData& quest : menu->_list->Items())
            names.push_back(quest.quest_name);
        return names;
    }
    // The cast to a reference throws if the cell is of another type, so a wrong cell can't go
    // unnoticed.
    QuestListCell& Cell(int index) const { return dynamic_cast<QuestListCell&>(*menu->_list->CellAt(index)); }
    QuestListInfoWindow& Info() const { return *menu->_info_window; }

    bool is_open = false;
    Ref<QuestListMenuScene> menu;
};

}

TEST_CASE("the quest list shows each quest in the right tab, and can take the player to a quest's field") {
    QuestListScreen screen;
    screen.Open();
    CHECK(screen.Names() == std::vector<std::string>{"港の約束", "図書室の怪"});
    CHECK(screen.Info()._quest_destination_text->text == "桜町");
    CHECK(screen.Info()._quest_period_text->text == "第2章 1-1");
    screen.Tab(ContractType::Possible);
    CHECK(screen.Names() == std::vector<std::string>{"とられた財布"});
    CHECK(screen.Cell(0)._badge_image->IsActive());
    CHECK(Contains(GameDataAccessor::instance()->badge->info->quest_list.quest_id_list, 20001));
    screen.Tab(ContractType::Impossible);
    CHECK(screen.Names() == std::vector<std::string>{"消えた積み荷"});
    CHECK_FALSE(screen.Info()._move_button->IsUsable());

    screen.Tab(ContractType::Now);
    screen.Click(*screen.Cell(1)._button);
    CHECK(screen.Info()._quest_name_text->text == "図書室の怪");
    screen.Click(*screen.Info()._move_button);
    // There may be no PlayerUI while the field changes, so its presence is tested before its field
    // is read.
    const auto is_there = [] { return PlayerUI::instance() && PlayerUI::instance()->GetFieldID() == 3; };
    REQUIRE(screen.Until(is_there));
    WaitForField(screen);
    CHECK_FALSE(screen.menu);
    CHECK(glm::length(PlayersPlace()) < 1);
    // The main story is paused: the game is in free mode.
    CHECK(GameDataAccessor::instance()->IsFreeMode());
}

TEST_CASE("the quest list can still be used after the server refuses a move to a quest's field") {
    QuestListScreen screen;
    screen.Open();
    screen.Click(*screen.Cell(1)._button);
    const std::string path = "/quest/fieldmove";
    // Counted before the click, because only the difference shows how many requests the two
    // presses cause.
    const size_t asked = screen.server.api.CountRequests(path);
    screen.server.api.InjectFault({.path = path, .code = "1002"});
    // Clicks without stepping further frames, so the second press, raised directly on the next
    // line, comes while the first is still being handled. Just one request may result from both.
    screen.fingers.Click(*screen.Info()._move_button);
    screen.Info()._move_button->clicked.Raise();
    CHECK(screen.menu->IsBusy());
    screen.Click(*screen.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(screen.Until([&] { return !screen.menu->IsBusy(); }));
    CHECK(screen.server.api.CountRequests(path) == asked + 1);
    CHECK(GameDataAccessor::instance()->game->continued.field_id == 1);
    // With no side quests left, the Possible tab is empty and must say so instead of offering a
    // move.
    PlayerData().subquest_actived_list.clear();
    screen.Tab(ContractType::Possible);
    CHECK(screen.Info()._non_quest_toast->IsActive());
    CHECK_FALSE(screen.Info()._move_button->IsUsable());
    Input::Set("<Keyboard>/escape", 1);
    REQUIRE(screen.Until([&] { return !screen.is_open; }));
}

TEST_CASE(
    "after a key opens another tab, the cursor is on the first quest, or on the tab if the list is empty") {
    QuestListScreen screen;
    // Leaves out 20001, so Possible is empty and Impossible holds one quest. The first press of R
    // thus tests the empty list, the second the filled one.
    PlayerData().subquest_actived_list = {{20002, 0, 0}, {20003, 2, 0}};
    screen.Open();
    PressKey(screen, "<Keyboard>/downArrow");
    const auto focused = [&] {
        screen.StepFrames(10);
        return screen.menu->object().GetRequired<PageCursor>().Focused();
    };
    PressKey(screen, "<Keyboard>/r");
    CHECK(focused() ==
          &screen.menu->_tab_bar->GetTabCell(int(ContractType::Possible))->GetButton()->object());
    PressKey(screen, "<Keyboard>/r");
    CHECK(focused() == &screen.Cell(0).object());
}

TEST_CASE("on the tabs of the quest list, the key guide doesn't say that the confirm key moves the player") {
    QuestListScreen screen;
    screen.Open();
    PressKey(screen, "<Keyboard>/downArrow");
    screen.StepFrames(60);
    CHECK(KeyGuideTexts() == "選択 戻る 移動 タブ切り替え ヘルプ ");
    const auto press = [&](const char* way) {
        PressKey(screen, fmt::format("<Keyboard>/{}Arrow", way).c_str());
    };
    REQUIRE(MoveFocusTo(&screen.menu->object().GetRequired<PageCursor>(),
                        screen.menu->_tab_bar->GetTabCell(1)->GetButton()->object(), press));
    // On a tab the guide also has 決定, the entry for confirming, which is missing while a quest has
    // the cursor.
    CHECK(KeyGuideTexts() == "選択 戻る 決定 移動 タブ切り替え ヘルプ ");
}

TEST_CASE("if tips cover the quest list, the back key closes only the tips") {
    QuestListScreen screen;
    std::erase(PlayerData().tutorial, int(TipsType::QuestListMenu));
    screen.Open();
    screen.WaitForWindow<TipsWindow>();
    PressKey(screen, "<Keyboard>/escape");
    CHECK(screen.Until([] { return !Game::Find<TipsWindow>(); }));
    // The press that closed the tips must not reach the list below them as well.
    CHECK(screen.is_open);
}
