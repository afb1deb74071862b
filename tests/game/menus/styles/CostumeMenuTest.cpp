/*
 * Drives the costume menu with simulated touches, keys and a gamepad, and checks which costume ids
 * the menu hands back when it closes. FittingRoom holds the player, the open menu and the record
 * of what the menu's callback reported. A test calls Open first, because the other steps work on
 * the menu that it stores, then picks a category, tries a costume on and confirms or refuses it.
 * Trying on and confirming are separate steps: the first changes what the menu shows, and the
 * second changes what the callback reports.
 */
#include "game/core/MenuScene.h"
#include "game/menus/styles/CostumeMenuScene.h"
#include "game/menus/styles/CostumePages.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/world/CostumeCameraController.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// Haru's costumes: `own` and `happi` are whole costumes, `jersey` is a top with a bottom, and the others are
// single parts.
constexpr int haru = 1001, own = 1001, happi = 1011, jersey = 9001, shirt = 9002, shorts = 9003,
              glasses = 9004, cap = 9111;

using Ids = std::vector<int>;

struct FittingRoom : Game {
    FittingRoom() {
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster",
                          "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster",
                          "PartyStyleActionMaster"});
        auto& player = NewPlayer(*this);
        // Not everything here can end up on Haru. The player owns 2001, but the list of his whole
        // costumes must leave it out, and 555 must be dropped from the result even if it was
        // passed in as worn.
        player.info.costumeList = {own, 2001, happi, jersey, shirt, shorts, glasses, cap, 555};
        Refresh(*this);
    }
    // Opens the menu with `worn` as the equipped costumes. The callback captures this room, so the
    // room must outlive the menu.
    CostumeMenuScene& Open(const Ids& worn, bool skips_top = false) {
        const auto opening = std::make_shared<CostumeMenuSceneInitParameter>();
        opening->_styleId = haru;
        for (const int id : worn)
            opening->_equipCostumeList.push_back({id, true});
        // The callback replaces `told` and counts its calls, so a second report would show up in
        // `times_told` even if it named the same costumes.
        opening->_callback = [this](const ModelGenerator::CostumeDatas& costumes) {
            ++times_told;
            told.clear();
            for (const auto& costume : costumes)
                told.push_back(costume.costumeId);
        };
        MenuManager::instance()->Open(MenuScene::Costume, {}, opening);
        REQUIRE(Until([] { return Find<CostumeMenuScene>(); }));
        menu = Find<CostumeMenuScene>();
        // This must be set after the scene appears, since there is no menu object before, but
        // ahead of the 60 frames in which the menu finishes opening.
        menu->_skipTop = skips_top;
        StepFrames(60);
        return *menu;
    }
    // The frames after the click let pages and windows change, so a test can look at the outcome
    // right after this call.
    void Press(const Ref<CustomButton>& button) {
        fingers.Click(*button);
        StepFrames(30);
    }
    CostumeSelectTop& Page() const { return *menu->_costumeSelectTop; }
    // Whole costumes have their own button on the top page, while single parts are reached through
    // the category page. If that page has no button for the type, nothing more is pressed. This
    // starts from the top page, so it can't be used while the category page is already open.
    void Choose(CostumeType type) {
        if (type == CostumeType::Style) return Press(menu->_styleButton);
        Press(menu->_categoryButton);
        for (const auto& [kind, button] : menu->_costumeCategorySelect->_buttons)
            if (kind == type) return Press(button);
    }
    // Tries a costume on without confirming it. MoveTo puts the cursor on the costume first, so
    // that the cell at the cursor is the one to press. A costume that isn't in the current list
    // ends the test.
    void Wear(int costume) {
        REQUIRE(Page()._costumeSelectList->MoveTo(costume));
        Press(Page()._costumeSelectList->CellAt(Page()._costumeSelectList->CursorIndex())->_button);
    }
    // The second button of the question agrees and the first one refuses. The decide button must
    // be enabled, which takes a change against the confirmed costume.
    void Decide(bool agrees = true) {
        Press(Page()._decideButton);
        auto& question = WaitForWindow<CommonWindow>();
        Press(agrees ? question._button2 : question._button1);
    }
    // Goes back one page per round, starting with the innermost open page. From a category's list
    // that takes three presses: list, categories, top. The loop allows four rounds and ends early
    // once the scene is gone.
    void Leave() {
        for (int i = 0; i < 4 && Find<CostumeMenuScene>(); ++i) {
            for (const MenuPage* page : std::initializer_list<const MenuPage*>{
                     menu->_costumeSelectTop.Get(), menu->_costumeCategorySelect.Get(), menu.Get()})
                if (page->IsActive() && page->_backButton->IsActive()) {
                    Press(page->_backButton->GetButton());
                    // One press may change which pages are active, so the pages are examined again
                    // in the next round instead of pressing on.
                    break;
                }
        }
        CHECK(Until([] { return !Find<CostumeMenuScene>(); }));
        CHECK(times_told == 1);
    }

    Ref<CostumeMenuScene> menu;
    // The ids stay in the order in which the menu reports them, and the tests compare that order
    // too.
    Ids told;
    int times_told = 0;
};

}

TEST_CASE("a character wears the costume that the player has confirmed in the costume menu") {
    struct Case {
        const char* name;
        Ids before;
        std::function<void(FittingRoom&)> act;
        Ids after;
    };
    const Case cases[] = {
        {"nothing done", {glasses, own, 555}, [](FittingRoom&) {}, {glasses, own}},
        {"a whole costume replaces all but glasses",
         {cap, shirt, shorts, glasses},
         [](FittingRoom& room) {
             // The cap, shirt and shorts all give way to the one whole costume. The glasses don't
             // belong to the clothes and stay on, so four parts become {happi, glasses}.
             room.Choose(CostumeType::Style);
             room.Wear(happi);
             room.Decide();
         },
         {happi, glasses}},
        {"parts replace the whole",
         {happi},
         [](FittingRoom& room) {
             // Confirming the cap alone already takes happi off. His own clothes don't come back
             // in its place: the result is {cap, shirt}.
             room.Choose(CostumeType::Head);
             room.Wear(cap);
             room.Decide();
             // After a confirmation the category page is in front again, so the next category is
             // pressed there directly. Choose would look for the button on the top page.
             room.Press(room.menu->_costumeCategorySelect->_buttons[2].second);
             room.Wear(shirt);
             room.Decide();
         },
         {cap, shirt}},
        {"a choice that was not decided on",
         {own},
         [](FittingRoom& room) {
             room.Choose(CostumeType::TandB);
             room.Wear(jersey);
             // After the refusal the jersey is still on the character in the menu, but it must not
             // be reported: the callback still gets {own}.
             room.Decide(false);
             CHECK(room.menu->Worn().Id(CostumeType::TandB) == jersey);
         },
         {own}},
        {"his own clothes, with his glasses",
         {jersey, glasses},
         [](FittingRoom& room) {
             room.Choose(CostumeType::TandB);
             // For clothes, a reset puts the character's own costume on, here in place of the
             // jersey. There is nothing left to reset then, so the button must turn itself off.
             room.Press(room.Page()._resetButton);
             CHECK(!room.Page()._resetButton->interactable);
             room.Decide();
         },
         {own, glasses}},
        {"glasses come off",
         {own, glasses},
         [](FittingRoom& room) {
             room.Choose(CostumeType::Glasses);
             // For glasses, a reset puts nothing in their place, unlike the reset of clothes in
             // the case before.
             room.Press(room.Page()._resetButton);
             room.Decide();
         },
         {own}},
        {"a choice undone is none",
         {shirt},
         [](FittingRoom& room) {
             room.Choose(CostumeType::Glasses);
             room.Wear(glasses);
             // The decide button follows the difference from the confirmed costume, not the number
             // of presses. Glasses on top of {shirt} enable it, and taking them off again disables
             // it.
             CHECK(room.Page()._decideButton->interactable);
             room.Press(room.Page()._resetButton);
             CHECK(!room.Page()._decideButton->interactable);
         },
         {shirt}},
    };
    for (const Case& one : cases) {
        CAPTURE(one.name);
        // Each case needs a new room, because Leave expects exactly one report and `times_told` is
        // not set back.
        FittingRoom room;
        room.Open(one.before);
        one.act(room);
        room.Leave();
        CHECK(room.told == one.after);
    }
}

TEST_CASE("the costume menu lists only the player's costumes that fit the character style") {
    FittingRoom room;
    room.Open({own});
    room.Choose(CostumeType::Style);
    Ids listed;
    for (const auto& costume : room.Page()._costumeSelectList->Items())
        listed.push_back(costume.costumeMaster->costumeId);
    // Of the nine costumes the player owns, two are left: other parts belong to other categories,
    // and 2001 doesn't fit this style.
    CHECK(listed == Ids{own, happi});
    CHECK(room.Page()._costumeSelectList->Items()[0].isEquip);
    room.Leave();
}

// The part before the first SUBCASE and the checks at the end run again for every subcase, with a
// new room each time. Leave isn't used here, because the menu has to close by itself after one
// step.
TEST_CASE("if the costume menu opens directly at the costume list, the menu closes together with the list") {
    FittingRoom room;
    room.Open({own}, true);
    REQUIRE(room.Page().IsActive());
    SUBCASE("the player confirms a costume by touch") {
        room.Wear(happi);
        room.Decide();
        CHECK(room.told == Ids{happi});
    }
    SUBCASE("the player confirms a costume with a gamepad") {
        Input::ConnectGamepad(true);
        room.StepFrames(5);
        // Moving the cursor is enough to try the next costume on, so one step to the right goes
        // from `own` to `happi`. The first press of the south button then asks the question, and
        // the second one agrees.
        PressKey(room, "<Gamepad>/dpad/right");
        PressKey(room, "<Gamepad>/buttonSouth");
        room.WaitForWindow<CommonWindow>();
        PressKey(room, "<Gamepad>/buttonSouth");
        REQUIRE(room.Until([&] { return room.times_told > 0; }));
        CHECK(room.told == Ids{happi});
    }
    SUBCASE("the player resets the selected costume and goes back") {
        Input::ConnectGamepad(true);
        room.StepFrames(5);
        PressKey(room, "<Gamepad>/dpad/right");
        CHECK(room.menu->Worn().Id(CostumeType::Style) == happi);
        // The west button resets the choice, which must also move the cursor back to `own`. Going
        // back afterwards closes the menu without a question.
        PressKey(room, "<Gamepad>/buttonWest");
        CHECK(room.Page()._costumeSelectList->Current()->costumeMaster->costumeId == own);
        PressKey(room, "<Gamepad>/buttonEast");
        REQUIRE(room.Until([&] { return room.times_told > 0; }));
        CHECK(room.told == Ids{own});
    }
    SUBCASE("the player goes back without confirming the selected costume") {
        // The costume is only tried on, so going back must report the one that was worn at the
        // start.
        room.Wear(happi);
        room.Press(room.Page()._backButton->GetButton());
        CHECK(room.told == Ids{own});
    }
    CHECK(room.Until([] { return !Game::Find<CostumeMenuScene>(); }));
    CHECK(room.times_told == 1);
}

TEST_CASE("if the character wears no costume, the gamepad's cursor starts at the first costume") {
    FittingRoom room;
    room.Open({}, true);
    Input::ConnectGamepad(true);
    room.StepFrames(5);
    // With nothing worn no item is current. The first step to the right must therefore land on the
    // first costume, not skip to the second.
    CHECK_FALSE(room.Page()._costumeSelectList->Current());
    PressKey(room, "<Gamepad>/dpad/right");
    CHECK(room.menu->Worn().Id(CostumeType::Style) == own);
    PressKey(room, "<Gamepad>/dpad/right");
    CHECK(room.menu->Worn().Id(CostumeType::Style) == happi);
}

TEST_CASE("the costume menu closes immediately if the menu is opened without a character style") {
    FittingRoom room;
    bool has_ended = false;
    // No opening parameter is passed, so the menu has no style to show. The end event must still
    // arrive, or whoever opened the menu would wait for it forever.
    MenuManager::instance()->Open(MenuScene::Costume,
                                  {._onEndEvent = [&](auto, const auto&) { has_ended = true; }});
    CHECK(room.Until([&] { return has_ended; }, 10));
}

TEST_CASE(
    "if a character has just one pair of glasses, the player can put the glasses on with the keyboard") {
    FittingRoom room;
    room.Open({own});
    room.Choose(CostumeType::Glasses);
    CHECK(room.Page()._costumeSelectList->Items().size() == 1);
    // The arrow key brings the cursor to the only item without putting the glasses on, so there is
    // no change to confirm yet. It takes the enter key to wear them.
    PressKey(room, "<Keyboard>/downArrow");
    CHECK_FALSE(room.Page()._decideButton->interactable);
    PressKey(room, "<Keyboard>/enter");
    CHECK(room.menu->Worn().Id(CostumeType::Glasses) == glasses);
    // Now that there is a change to confirm, the same key confirms it.
    PressKey(room, "<Keyboard>/enter");
    room.Press(room.WaitForWindow<CommonWindow>()._button2);
    CHECK(room.menu->Worn().Id(CostumeType::Glasses) == glasses);
    room.Leave();
    CHECK(room.told == Ids{own, glasses});
}

TEST_CASE("after the full-screen view of a character, the costume menu restores the camera position") {
    FittingRoom room;
    auto& menu = room.Open({own});
    const Camera& camera = *menu._cameraController->_camera;
    // The size is compared along with the position, because an orthographic camera zooms by its
    // size and a restored position alone could hide a leftover zoom.
    const auto place = [&] { return std::pair(camera.transform().LocalPosition(), camera.orthographicSize); };
    const auto beside = place();
    // The second round starts from the restored camera, so it would reveal state left over from
    // the first.
    for (int times = 0; times < 2; ++times) {
        room.Press(menu._viewModeButton);
        const auto alone = place();
        room.StepFrames(30);
        // Without input the camera stays in place.
        CHECK(place() == alone);
        Input::ConnectGamepad(true);
        room.StepFrames(5);
        // The stick stays pushed until after the menu has returned. The camera must go back to its
        // place even though the input that moved it hasn't stopped.
        Input::Set("<Gamepad>/leftStick/up", 1);
        room.StepFrames(20);
        CHECK(place() != alone);
        Input::Set("<Gamepad>/buttonEast", 1);
        REQUIRE(room.Until([&] { return menu._top->IsActive(); }));
        CHECK(place() == beside);
        Input::Set("<Gamepad>/buttonEast", 0);
        Input::Set("<Gamepad>/leftStick/up", 0);
        // The next round begins with a touch again, so the gamepad is released and disconnected
        // first.
        Input::ConnectGamepad(false);
        room.StepFrames(30);
    }
}
