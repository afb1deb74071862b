/*
 * Builds popups and icons from authored templates inside a simulated game, then checks what a
 * player would see or trigger by finger or gamepad. A case makes its own Screen, loads the master
 * tables it names, instantiates a template under the root and feeds it data. Windows and pictures
 * appear only after some frames, so the checks on them follow WaitForWindow, Until or StepFrames.
 * Results are read straight from the widgets' fields and from counters that the registered
 * callbacks change.
 */
#include "engine/device/ServiceStubs.h"
#include "engine/input/Input.h"
#include "engine/ui/Build.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/data/SystemParameters.h"
#include "game/ui/CommonItemListCell_Small.h"
#include "game/ui/ItemReceiptPopup.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/PopupScrollView.h"
#include "game/ui/QuestReward.h"
#include "game/ui/ServiceEndPopup.h"
#include "game/ui/StyleIcon.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

namespace {

// Members are initialised in declaration order, so the Game already exists when root's initialiser
// opens the test scene. Keep game first.
struct Screen {
    Game game;
    SceneObject& root = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();

    // The template found is used without a null check, so key must name an existing one. The
    // returned reference points into the object tree under root and is valid only while that
    // object lives.
    template <class T> T& Make(const char* key) {
        return AuthoredTemplate::Find(key)->Instantiate(root).GetRequired<T>();
    }
};

ClientAPI::InsItemData Reward(int type, int id, int count) {
    return {.itemType = type, .itemId = id, .itemNum = count};
}

}

TEST_CASE("the list of received rewards adds up equal items") {
    Screen screen;
    UseMasterContent({"ItemMaster", "HonourMaster", "ChallengeMaster"});
    auto& popup = screen.Make<ItemReceiptPopup>("UI/ItemReceiptPopup");
    popup.Initialize();
    CHECK_FALSE(popup.IsActive());
    // Entries with the same type and id are merged, even across the two lists: 100 + 20 + 3 gives
    // the "×123" below. The other item makes a second row, so the last index is 1.
    popup.SetDatas({Reward(12, 12000001, 100), Reward(17, 17000002, 1), Reward(12, 12000001, 20)},
                   {{12, 12000001, 3}});
    int closed = 0;
    popup.SetCallback([&] { ++closed; });
    popup.Open();
    screen.game.WaitForWindow<ItemReceiptPopup>();
    CHECK(popup._scrollFrame->ActualSize().y == 476);
    CHECK(popup._warningObj1->ActiveSelf());
    CHECK(popup._scrollView->GetItemLastIndex() == 1);
    // The cast gives null when the view is of another type, hence the REQUIRE before cell(1) is
    // dereferenced.
    auto cell = [&](int index) {
        return dynamic_cast<CommonItemListCell_Small*>(popup._scrollView->GetCellView(index));
    };
    REQUIRE(cell(1));
    CHECK(cell(0)->num->text == "×123");
    // A row with a count of one hides its number label.
    CHECK_FALSE(cell(1)->num->object().ActiveSelf());

    screen.game.fingers.Click(*popup._button);
    screen.game.Until([&] { return closed > 0; });
    CHECK_FALSE(popup.IsActive());
    // With no second list there is no warning, and the scroll frame grows from 476 to 569.
    popup.SetDatas({Reward(12, 12000001, 1)});
    popup.Open();
    screen.game.WaitForWindow<ItemReceiptPopup>();
    CHECK(popup._scrollFrame->ActualSize().y == 569);
    CHECK_FALSE(popup._warningSpace->ActiveSelf());
    // A repeated Close must be harmless. The callback set before the first opening has run once
    // already and must not run for this one, so closed stays 1.
    popup.Close();
    popup.Close();
    screen.game.Until([&] { return !popup.IsActive(); });
    CHECK(closed == 1);

    // Expired missions are shown in a scroll view of their own, and the ordinary one is switched
    // off.
    ClientAPI::ExpiredItem mission{.challengeId = 100201};
    mission.items.presentList = {{12, 12000001, 5}, {12, 12000001, 5}};
    popup.SetDatas(std::vector{mission});
    popup.Open();
    screen.game.WaitForWindow<ItemReceiptPopup>();
    CHECK(popup._expired_scrollView->GetItemLastIndex() == 1);
    CHECK_FALSE(popup._scrollView->object().ActiveSelf());
}

TEST_CASE("a gamepad can scroll and close a long list of received rewards") {
    Screen screen;
    UseMasterContent({"ItemMaster"});
    Input::ConnectGamepad(true);
    screen.game.StepFrames(2);
    // Holds the control for two frames so that the press is noticed, then waits 30 frames for the
    // scrolling to settle, because the positions are compared exactly.
    auto press = [&](const char* control) {
        Input::Set(control, 1);
        screen.game.StepFrames(2);
        Input::Set(control, 0);
        screen.game.StepFrames(30);
    };
    auto& popup = screen.Make<ItemReceiptPopup>("UI/ItemReceiptPopup");
    popup.Initialize();
    // The ids run from 12000001 to 12000030 without repeats, so nothing is merged and the list is
    // long enough to scroll.
    std::vector<ClientAPI::InsItemData> rewards;
    for (int i = 0; i < 30; ++i)
        rewards.push_back(Reward(12, 12000001 + i, 1));
    popup.SetDatas(rewards);
    popup.Open();
    screen.game.WaitForWindow<ItemReceiptPopup>();
    screen.game.StepFrames(30);
    RecyclingList& rows = *popup._scrollView->scroller;
    CHECK(rows.ScrollPosition() == 0);
    for (int i = 1; i <= 3; ++i) {
        press("<Gamepad>/dpad/down");
        CHECK(rows.ScrollPosition() == rows.CellStart(i));
    }
    press("<Gamepad>/dpad/up");
    CHECK(rows.ScrollPosition() == rows.CellStart(2));
    // A finger can scroll the list to the middle of row 10. D-pad down then moves the list to the start of
    // row 11, and D-pad up to the start of row 10.
    const float cut = rows.CellStart(10) + 30;
    // The position is set again for each direction, since the previous press has moved the list.
    for (const auto& [key, row] : {std::pair("dpad/down", 11), {"dpad/up", 10}}) {
        rows.SetScrollPosition(cut);
        press(fmt::format("<Gamepad>/{}", key).c_str());
        CHECK(rows.ScrollPosition() == rows.CellStart(row));
    }
    // ScrollSize is the furthest position, and another press down must not go past it.
    rows.SetScrollPosition(rows.ScrollSize());
    press("<Gamepad>/dpad/down");
    CHECK(rows.ScrollPosition() == rows.ScrollSize());
    // doctest runs the whole case once per subcase, so each button gets a newly opened popup and
    // the last check covers both.
    SUBCASE("the player presses the confirm button") { press("<Gamepad>/buttonSouth"); }
    SUBCASE("the player presses the back button") { press("<Gamepad>/buttonEast"); }
    CHECK(screen.game.Until([&] { return !popup.IsActive(); }));
}

TEST_CASE("a battle challenge that was completed in an earlier battle has a lit icon") {
    Screen screen;
    auto& cell = screen.Make<QuestBattleChallengeCellView>("UI/Common/QuestBattleChallengeCell");
    auto row = std::make_shared<QuestBattleChallengeCellData>();
    using enum BattleChallengeStatus;
    // Only Clear lights the icon; FirstClear leaves it unlit just as None does. Comparing two
    // booleans checks both outcomes in one line.
    for (auto status : {None, Clear, FirstClear}) {
        row->status = status;
        cell.SetData(row);
        CHECK((cell._icon->_image->sprite.picture == cell._icon->_onSprite.picture) == (status == Clear));
    }
    // A short label keeps the base size. The long text has 20 × 8 = 160 characters, which wrap and
    // make the cell more than two font sizes larger.
    CHECK(cell.GetCellSize("60秒以内にクリア") == cell.cellSize);
    std::string text;
    for (int i = 0; i < 20; ++i)
        text += "だれも倒れずに、";
    CHECK(cell.GetCellSize(text) > cell.cellSize + 2 * cell._label->fontSize);
}

TEST_CASE("a click or a long press on the icon of a character style reports the style's id") {
    Screen screen;
    UseMasterContent({"StyleMaster"});
    auto& icon = screen.Make<StyleIcon>("UI/Common/StyleIcon");
    auto master = MasterDataAccessor::instance()->GetStyleMaster(1001);
    std::vector<int> told;
    icon.AddClickEvent([&](int id) { told.push_back(id); });
    // Without data the icon stays in its loading state, and a click reports nothing although a
    // listener is registered.
    icon.SetData(nullptr, nullptr);
    screen.game.StepFrames(3);
    CHECK(icon._loading->Enabled());
    screen.game.fingers.Click(icon);
    CHECK(told.empty());

    StyleParameter owned(1001, 0);
    owned.level = 42;
    icon.SetData(&owned, master);
    CHECK(screen.game.Until([&] { return icon._thumbnail->Enabled(); }));
    CHECK_FALSE(icon._loading->Enabled());
    CHECK(icon._levelLabel->text == "42");
    CHECK_FALSE(icon._capUnlockIcon->ActiveSelf());
    screen.game.fingers.Click(icon);
    CHECK(told == std::vector{1001});

    // A long tap is no click, and is reported only if a listener was added.
    int held = 0;
    icon.AddLongTapEvent([&](int id) { held = id; });
    glm::vec2 middle = Fingers::MiddleOf(icon.object());
    // The finger stays on one point while a single step of 1.1 passes, which is enough for a long
    // tap. The click list must still hold only the earlier entry.
    screen.game.fingers.Press(middle);
    screen.game.engine.Step(1.1f);
    screen.game.fingers.Move(middle, false);
    CHECK(held == 1001);
    CHECK(told.size() == 1);
    // A style without owned parameters has no level to show, so the parameter block is hidden.
    icon.SetData(nullptr, master);
    CHECK_FALSE(icon._parameterRoot->ActiveSelf());
}

TEST_CASE("the width of a soul's card depends on the soul's type") {
    Screen screen;
    UseMasterContent({"EquipMaster"});
    auto& icon = screen.Make<MemorySoulIcon>("UI/Common/MemorySoulIcon");
    icon.SetData(102101);
    CHECK(icon.transform().LocalScale().x == 1);
    icon.SetData(102001);
    CHECK(icon.transform().LocalScale().x == doctest::Approx(0.618034));
    // The picture has to be loaded here first, because the check after the repeated SetData runs
    // without stepping a frame.
    CHECK(screen.game.Until([&] { return icon._soulImage->Enabled(); }));
    // If the same piece of equipment is set again, its picture is shown at once.
    icon.SetData(102001);
    CHECK(icon._soulImage->Enabled());
    // An id of -1 takes the icon back to loading and hides the old picture.
    icon.SetData(-1);
    CHECK(icon._loading->Enabled());
    CHECK_FALSE(icon._soulImage->Enabled());
}

TEST_CASE("a reward icon shows whether the reward was given for a first win or for a battle challenge") {
    Screen screen;
    UseMasterContent({"ItemMaster"});
    auto& icon = screen.Make<QuestRewardIcon>("UI/Common/QuestRewardIcon");
    using Data = QuestRewardIcon::Data;
    auto item = Reward(12, 12000001, 100);
    struct Case {
        Data data;
        bool badge, first, challenge, rare;
    };
    // The type of the second argument matters: true marks a first win, while the integer 1 names a
    // battle challenge. When both are given, the challenge icon replaces the first-win label. The
    // last case is rare, which shows the rare object and hides the badge.
    for (const Case& c :
         {Case{Data(item, false), false, false, false, false},
          Case{Data(item, true), true, true, false, false}, Case{Data(item, 1), true, false, true, false},
          Case{Data(item, true, 1), true, false, true, false},
          Case{Data(item, true, 1, true), false, true, true, true}}) {
        icon.SetData(std::make_shared<Data>(c.data));
        CHECK(icon._badge->ActiveSelf() == c.badge);
        CHECK(icon._firstLabel->object().ActiveSelf() == c.first);
        CHECK(icon._battleChallengeIcons[1]->_image->Enabled() == c.challenge);
        CHECK(icon._rareObj->ActiveSelf() == c.rare);
    }
    auto hidden = std::make_shared<Data>(item, false);
    // Data whose animation has not ended starts fully transparent.
    hidden->endAnimation = false;
    icon.SetData(hidden);
    CHECK(icon._canvasGroup->alpha == 0);
    int ended = 0;
    icon.PlayAnimation([&] { ++ended; });
    // Meanwhile the icon is reused for another reward.
    icon.SetData(std::make_shared<Data>(item, false));
    CHECK(screen.game.Until([&] { return ended == 1; }));
    // The animation must mark the data it began with, not the data that has since replaced it in
    // the icon.
    CHECK(hidden->endAnimation);
}

TEST_CASE("the notice about the end of service can't be closed") {
    Screen screen;
    // Searches the notes kept by the service stubs for a part of an address, so a path alone is
    // enough to match.
    auto opened = [](const char* what) {
        return std::ranges::any_of(ServiceStubs::Notes(),
                                   [&](auto& note) { return note.find(what) != std::string::npos; });
    };
    auto& phone = screen.Make<ServiceEndPopup2>("UI/ServiceEndPopup2");
    phone.Open(WebSettings::Get().productSite + "/other/license/license.html", true, false);
    auto& window = screen.game.WaitForWindow<ServiceEndWindow>();
    CHECK(screen.game.Until([&] { return !phone._web_view->page->text.empty(); }));
    CHECK_FALSE(window.GetButton2()->object().ActiveSelf());
    screen.game.fingers.Click(*window.GetButton1());
    CHECK(opened("/info/update/"));
    // This point lies near the corner, away from the buttons. The 30 frames give a window that
    // wrongly reacted time to close.
    screen.game.fingers.Click(glm::vec2(5, 5));
    screen.game.StepFrames(30);
    CHECK(window.IsActive());
    // The window doesn't close, so its object is removed before the next popup is made.
    SceneObject::Remove(&phone.object());

    auto& pc = screen.Make<ServiceEndPopupForPC>("UI/ServiceEndPopupForPC");
    pc.Open("https://localhost/end", false, false);
    screen.game.WaitForWindow<ServiceEndPopupForPC>();
    CHECK_FALSE(pc.infoButton->object().ActiveSelf());
    screen.game.fingers.Click(*pc.webButton);
    CHECK(opened("https://localhost/end"));
    // Even a direct call to Close must leave this popup active.
    pc.Close();
    screen.game.StepFrames(30);
    CHECK(pc.IsActive());
}
