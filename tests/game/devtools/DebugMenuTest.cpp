/*
 * Drives the debug menu as a developer would, with keys, clicks, touches and typed text, and
 * checks the cursor, the values and the time scale. MenuGame replaces the top page of the game's
 * own menu with a few simple items that count what happens to them. The later tests keep the real
 * items and watch how they change with the scene. Input takes effect only when frames are stepped,
 * so each step sets input, lets frames pass and then checks.
 */
#include "game/devtools/DebugMenu.h"
#include "engine/input/Input.h"
#include "engine/ui/TextInput.h"
#include "game/data/DebugSwitches.h"
#include "game/data/SaveDataManager.h"
#include "game/devtools/debug_menu/MenuView.h"
#include "game/devtools/SceneJump.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/FreeField.h"
#include "tests/support/Game.h"

using namespace solvane;
using debug_menu::BoolAccessor, debug_menu::InputAccessor, debug_menu::IntAccessor;
using debug_menu::Func, debug_menu::Bool, debug_menu::Number, debug_menu::InputText, debug_menu::MessageText;

namespace {

// A debug menu with only five functions, a switch and a number.
struct MenuGame : Game {
    // The menu's own items are removed first, so the top page holds exactly the page, the flag and
    // the number, in this order. The tests begin on the subpage with the cursor on its first
    // function.
    MenuGame() {
        for (int i = 0; i < 5; ++i)
            page->AddItem(std::make_shared<Func>(std::to_string(i), [this] { ++runs; }));
        menu.root().RemoveAllItem();
        menu.root().AddItem(page).AddItem(flag_item).AddItem(number_item);
        menu.Open();
        menu.SetCurrent(page);
    }
    static std::string Key(const char* key) { return std::string("<Keyboard>/") + key; }
    // Converts seconds to frames at 60 a second and leaves the key down. Calls in a row therefore
    // add up: 0.25 and then 0.1 seconds is one press of 0.35 seconds.
    void Hold(const char* key, double seconds) {
        Input::Set(Key(key), 1);
        StepFrames(int(std::lround(seconds * 60)));
    }
    void Release(const char* key) {
        // The frames let the menu see that the key is up. Otherwise the next Hold would continue
        // the old press.
        Input::Set(Key(key), 0);
        StepFrames(2);
    }
    void Press(const char* key) {
        // Three frames, too short for a held key to start repeating.
        Hold(key, 0.05);
        Release(key);
    }
    int Cursor() const { return menu.current()->GetSelectItem(); }

    int runs = 0, flips = 0, steps = 0, number = 10;
    bool flag = false;
    // The base class is constructed before this member, so the game exists when the menu is looked
    // up.
    debug_menu::view::Menu& menu = *DebugMenu::instance()->menu_;
    std::shared_ptr<debug_menu::Group> page = std::make_shared<debug_menu::Group>("page");
    // The items read and write the members above through these functions, so a test can also
    // change a value behind the menu's back.
    std::shared_ptr<Bool> flag_item = std::make_shared<Bool>(
        "flag", BoolAccessor([this] { return flag; }, [this](bool value) { flag = value; }));
    std::shared_ptr<Number<int>> number_item = std::make_shared<Number<int>>(
        "number", IntAccessor([this] { return number; }, [this](int value) { number = value; }), 0, 12, 5);
};

}

TEST_CASE("a held key moves the debug menu's cursor to the end, and only a new press wraps round") {
    MenuGame game;
    // The game's time stands still while the menu is open.
    CHECK(Time::Scale() == 0);
    // The press itself moves the cursor by one row. The repeats begin later: the second row is
    // reached between 0.25 and 0.35 seconds. Two more seconds would be enough to run past the end,
    // yet the cursor stays on row 4.
    game.Hold("s", 0.25);
    CHECK(game.Cursor() == 1);
    game.Hold("s", 0.1);
    CHECK(game.Cursor() == 2);
    game.Hold("s", 2);
    CHECK(game.Cursor() == 4);
    game.Release("s");
    game.Press("downArrow");
    CHECK(game.Cursor() == 0);
    game.Press("w");
    CHECK(game.Cursor() == 4);

    // While Enter is held, a menu item that calls a function does so only once, but an item that switches a
    // flag on and off repeats.
    game.Hold("enter", 1);
    game.Release("enter");
    CHECK(game.runs == 1);
    game.Press("backspace");
    // Backspace leads from a page to the page above it. On the top page there is nothing above,
    // and the menu stays open.
    CHECK(game.menu.current().get() == &game.menu.root());
    game.Press("backspace");
    CHECK(game.menu.IsOpen());
    // Moves from the page's row to the flag's row on the top page.
    game.Press("s");
    game.flag_item->AddUpdateFlagEventListener([&] { ++game.flips; });
    game.Hold("enter", 0.55);
    game.Release("enter");
    // One press and its repeats within 0.55 seconds make four changes.
    CHECK(game.flips == 4);
    game.menu.Close();
    CHECK(Time::Scale() == 1);
}

TEST_CASE("numbers in the debug menu can't be set outside their limits") {
    MenuGame game;
    // MenuGame starts on the subpage, but the number is on the top page, so that page must be
    // shown before the item is selected.
    game.menu.SetCurrent(game.menu.root().shared_from_this());
    game.menu.root().Select(game.number_item.get());
    game.number_item->AddUpdateNumberEventListener([&] { ++game.steps; });
    for (int i = 0; i < 3; ++i)
        game.Press("d");
    // The first press goes from 10 to the limit of 12. The other two change nothing, so the
    // listener hears of one change only.
    CHECK(game.number == 12);
    CHECK(game.steps == 1);
    // Puts the value outside the limits without the menu. The next step, although it goes down,
    // must bring it back to 12 and not merely lower it a little.
    game.number = 30;
    game.Press("a");
    CHECK(game.number == 12);
    // If other code changes the value, the listener is called once.
    game.menu.root().Select(game.flag_item.get());
    game.flag_item->AddUpdateFlagEventListener([&] { ++game.flips; });
    game.flag = true;
    // Several frames pass so that a listener called again in each frame would be noticed.
    game.StepFrames(5);
    CHECK(game.flips == 1);

    // Keeps a share of the item while it moves to another page. An item has one parent only:
    // adding it to the top page takes it off the old one, whose selection falls back from index 4
    // to 3.
    const auto last = game.page->items().back();
    game.page->Select(last.get());
    game.menu.root().AddItem(last);
    CHECK(game.page->items().size() == 4);
    CHECK(game.page->GetSelectItem() == 3);
    CHECK(last->parent() == &game.menu.root());
    game.page->RemoveAllItem();
    // An empty page has no selection, which is shown as -1.
    CHECK(game.page->GetSelectItem() == -1);
    // A group that belongs to no menu can't be shown.
    game.menu.SetCurrent(std::make_shared<debug_menu::Group>("elsewhere"));
    CHECK(game.menu.current().get() == &game.menu.root());
}

TEST_CASE("a long debug menu page can be used with keyboard and mouse") {
    MenuGame game;
    std::string typed;
    // With the five functions of MenuGame this makes 30, and the two items below bring the page to
    // 32 rows. The message gets index 30 and the text field index 31.
    for (int i = 5; i < 30; ++i)
        game.page->AddItem(std::make_shared<Func>(std::to_string(i), Callback<>()));
    const auto message = std::make_shared<MessageText>("nothing");
    game.page->AddItem(message).AddItem(std::make_shared<InputText>(
        "text", InputAccessor([&] { return typed; }, [&](std::string text) { typed = std::move(text); })));
    game.StepFrames(2);
    const auto& list = *game.menu.object().GetInChildren<ScrollView>();
    CHECK(list.content->object().Children().size() == 32);
    message->SetMessage("said");
    // The row is still found under the item's name, since SetMessage changes only the text shown.
    CHECK(list.content->object().Find("nothing/Text")->GetRequired<Label>().text == "said");
    CHECK(list.Offset().y == 0);
    // Going up from the first row wraps to the last, and the list must scroll along to its end.
    game.Press("w");
    CHECK(list.Offset().y == doctest::Approx(list.MaxOffset().y));

    const auto field = game.menu.object().GetInChildren<TextInput>();
    game.fingers.Click(*field);
    REQUIRE(TextInput::Focused() == field.Get());
    // While the field has the focus, letters belong to the text. The W key must then neither move
    // the cursor from row 31 nor add another letter.
    Input::TypeText("wasd");
    game.Press("w");
    CHECK(typed == "wasd");
    CHECK(game.Cursor() == 31);
    // A click on a row runs the row's function.
    game.fingers.Click(*list.content->object().Children().at(28));
    // Selecting the first item brings the list back to its top, so that row 0 can be clicked. Row
    // 28 has an empty function, so the single run counted below comes from row 0.
    game.page->Select(game.page->items().front().get());
    game.StepFrames(2);
    game.fingers.Click(*list.content->object().Children().at(0));
    CHECK(game.runs == 1);
    CHECK(game.menu.IsOpen());
}

TEST_CASE("the F1 key or a touch with four fingers opens and closes the debug menu") {
    Game game;
    const auto host = DebugMenu::instance();
    // Reads the names afresh at each call, because SetMenu exchanges the items.
    const auto names = [&] {
        std::vector<std::string> found;
        for (const auto& item : host->menu_->root().items())
            found.push_back(item->name);
        return found;
    };
    CHECK(names().size() == 19);
    CHECK(names().front() == "シーンジャンプ");
    CHECK(names().at(15) == "駅前へ");
    // Sets all five pointers each time: the first ones are down, the rest up. Going from five to
    // four therefore lifts one finger.
    const auto touch = [&](int fingers) {
        for (int i = 0; i < 5; ++i)
            Input::SetPointer({i + 1, {100 + 50 * i, 100}, i < fingers});
        game.StepFrames(2);
    };
    Input::Set("<Keyboard>/f1", 1);
    // Half a second with the key down must switch the menu once, not again and again. Letting go
    // doesn't switch it either.
    game.StepFrames(30);
    CHECK(host->IsOpen());
    Input::Set("<Keyboard>/f1", 0);
    game.StepFrames(2);
    CHECK(host->IsOpen());
    Input::Set("<Keyboard>/f1", 1);
    game.StepFrames(2);
    CHECK_FALSE(host->IsOpen());
    Input::Set("<Keyboard>/f1", 0);
    // Five fingers don't count, only exactly four.
    touch(5);
    CHECK_FALSE(host->IsOpen());
    touch(4);
    CHECK(host->IsOpen());
    // After the menu has switched, going down to one finger and back to four does nothing. All
    // fingers must be lifted before four can switch it again.
    touch(1);
    touch(4);
    CHECK(host->IsOpen());
    touch(0);
    touch(4);
    CHECK_FALSE(host->IsOpen());
    touch(0);
    host->SetMenu(SceneManager::Scene::Home);
    CHECK(names().size() == 23);
    CHECK(names().at(15) == "ガチャチェック(NORMAL)");
}

TEST_CASE("the debug menu shows different menu items on the title screen and on the home screen") {
    Game game;
    const auto host = DebugMenu::instance();
    // Runs an item of the top page directly, without keys. The name must belong to an item that
    // calls a function, not to a page.
    const auto use = [&](const std::string& name) {
        host->MenuOpen();
        std::static_pointer_cast<Func>(host->menu_->root().FindItem(name))->OnDecide();
        game.StepFrames(2);
    };
    // Creates the save data that one of the items below has to delete.
    SaveDataManager::instance()->Save();
    use("接続サーバ：RELEASE");
    // This item leaves the menu open, unlike the three that follow.
    CHECK(host->IsOpen());
    for (const char* name : {"駅前へ", "セーブ削除", "閉じる"}) {
        use(name);
        CHECK_FALSE(host->IsOpen());
    }
    CHECK_FALSE(SaveDataManager::instance()->IsExistsSaveData());

    host->SetMenu(SceneManager::Scene::Home);
    use("ガチャチェック(GCチェック)");
    CHECK(debug_sub_menu::gacha_load_check() == debug_sub_menu::GachaCheck::GC_CHECK);
    // If the scene changes while the debug menu is open, the menu returns to its first page.
    host->MenuOpen();
    host->menu_->SetCurrent(
        std::static_pointer_cast<debug_menu::Group>(host->menu_->root().FindItem("バトル")));
    host->SetMenu(SceneManager::Scene::MAIN);
    CHECK(host->menu_->current().get() == &host->menu_->root());
    // The gacha check that was chosen before the change of scenes is still active.
    CHECK(debug_sub_menu::gacha_load_check() == debug_sub_menu::GachaCheck::GC_CHECK);
    // Brings back the home screen's items, which the next line needs.
    host->SetMenu(SceneManager::Scene::Home);
    use("ガチャチェック(NORMAL)");
    CHECK(debug_sub_menu::gacha_load_check() == debug_sub_menu::GachaCheck::NORMAL);
}

TEST_CASE("the debug menu can add characters to every field, also after a visit to a test scene") {
    FreeField game;
    // Looks the page up anew each time, since a change of scenes may replace it. The page must
    // exist in the test scene as well, where it is merely empty.
    const auto has_people = [] {
        const auto page = DebugMenu::instance()->menu_->root().FindItem("選択肢会話出現");
        return !static_cast<debug_menu::Group&>(*page).items().empty();
    };
    CHECK(has_people());
    SceneJump::Find("サウンドテスト").Go();
    CHECK(game.Until([&] { return SceneJump::IsJumpedSceneOpen() && !has_people(); }));
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    // The test scene must be gone before the wait for the field begins.
    REQUIRE(game.Until([] { return !SceneJump::IsJumpedSceneOpen(); }));
    WaitForField(game);
    CHECK(has_people());
}
