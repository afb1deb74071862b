/*
 * Opens the login bonus menu with bonuses built in the test and plays through it as a player
 * would, by finger or gamepad. Read is the core: it polls the menu, notes each new text, and only
 * then lets the test's callback act, until the scene is gone. Callbacks use Button to see whether
 * there is something to press, and Tap to press it. Tests that rely on special table rows use a
 * plain Game and set the rows before the menu opens, because the scene builds its sheet from them.
 */
#include "engine/ui/Canvas.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/LoginBonusCharacterAction.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/menus/rewards/LoginBonusRewardPopup.h"
#include "game/menus/rewards/LoginBonusSheet.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/SimpleTextTyper.h"
#include "tests/support/MasterContent.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// `unknown` is passed to the menu in the first test, where no text is expected for it.
constexpr int daily = 1, festival = 2, welcome = 3, unknown = 99;

// The reward is 20 pieces of item 2 of type Stone. Tests that must tell two bonuses apart replace
// the list with another reward.
ClientAPI::LoginBonusData Bonus(int id, int day) {
    return {.loginBonusId = id, .loginDays = day, .rewardList = {{int(ItemType::Stone), 2, 20}}};
}

struct FirstLogin : Game {
    FirstLogin() {
        UseMasterContent({"LoginBonusMaster", "LoginBonusScheduleMaster", "ItemMaster", "StyleMaster",
                          "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                          "HomeActionMaster", "SystemVoiceMaster"});
        GameDataAccessor::instance()->system->user.favorite_style_id = 2001;
    }
    // Returns as soon as the scene exists. The sheet can appear later, so tests that need the
    // sheet wait for it themselves.
    void Open(std::vector<ClientAPI::LoginBonusData> bonuses) {
        MenuManager::instance()->Open(
            MenuScene::LoginBonus, {},
            std::make_shared<LoginBonusMenuScene::InitParameter>(std::move(bonuses)));
        REQUIRE(Until([] { return Find<LoginBonusMenuScene>(); }));
    }
    // Calls `use` until the menu has closed, and returns the texts that were shown meanwhile.
    std::vector<std::string> Read(FunctionRef<void()> use) {
        std::vector<std::string> read;
        // A text stays on the screen for many polls, so repeats are dropped. The result therefore
        // lists texts by first appearance, and a sentence that two popups share appears once.
        const auto note = [&](const std::string& text) {
            if (!text.empty() && std::ranges::find(read, text) == read.end()) read.push_back(text);
        };
        // CHECK lets the test go on after a timeout, so the texts gathered so far are still
        // returned and compared.
        CHECK(Until(
            [&] {
                if (!Find<LoginBonusMenuScene>()) return true;
                if (const auto* sheet = Find<LoginBonusSheet>()) note(sheet->_name_label->text);
                if (const auto* typer = Find<SimpleTextTyper>())
                    note(typer->object().GetRequired<CustomRichText>().text);
                if (const auto* popup = Find<LoginBonusRewardPopup>()) note(popup->_body_label->text);
                // This comes after the notes, because a press may close the very popup or sheet
                // whose text was just read.
                use();
                return false;
            },
            20));
        return read;
    }
    // The button that continues or skips; null while there is none.
    CustomButton* Button(bool skips = false) {
        const auto* popup = Find<LoginBonusRewardPopup>();
        const auto* menu = Find<LoginBonusMenuScene>();
        if (!menu) return nullptr;
        // An open popup takes precedence over the menu, even while its own button can't be used
        // yet. The result is then null and not the menu's button, so a tap can't go to the menu
        // behind the popup.
        const auto& button = skips   ? popup ? popup->_skip_button : menu->_skip_button
                             : popup ? popup->_any_input_button
                                     : menu->_any_input_button;
        return button->IsActive() && button->IsUsable() ? button.Get() : nullptr;
    }
    void Tap(bool skips = false) {
        // Without a usable button this does nothing, so a callback may call it on each poll.
        if (auto* button = Button(skips)) fingers.Click(*button);
    }
};

// `gift` is the popup's sentence for the Stone reward from Bonus. The skip test uses it to tell
// whether the first bonus got as far as its popup.
const std::string festivalName = "桜町祭りログインボーナス", dailyName = "毎日ログインボーナス",
                  gift = "無償ダイヤをプレゼントボックスに送りました！";

}

TEST_CASE("the player can go through all login bonuses of a day by touch or by gamepad") {
    FirstLogin game;
    // The expected order is welcome, festival, daily, although the bonuses are passed as daily,
    // unknown, festival, welcome. `gift` appears once because Read drops repeats, and the unknown
    // bonus adds nothing. The last two entries are the character's lines, which follow the name of
    // the daily bonus.
    const std::vector<std::string> all = {"おかえりログインボーナス",
                                          gift,
                                          festivalName,
                                          dailyName,
                                          "おう、待ってたぜ！\n今日の分だ。重いから、気をつけろ！",
                                          "よし、たしかに渡したぜ！\n明日の分も、俺が守っとく！"};
    for (bool has_gamepad : {false, true}) {
        CAPTURE(has_gamepad);
        Input::ConnectGamepad(has_gamepad);
        // Both rounds use the same game. That works because Read ends when the scene has closed,
        // so the second round opens a new menu.
        game.Open({Bonus(daily, 3), Bonus(unknown, 1), Bonus(festival, 2), Bonus(welcome, 1)});
        const auto read = game.Read([&] {
            if (!game.Button()) return;
            game.StepFrames(40);
            has_gamepad ? PressKey(game, "<Gamepad>/buttonSouth") : game.Tap();
        });
        CHECK(read == all);
    }
}

TEST_CASE("if the player skips the animation of a login bonus, the next login bonus is still shown") {
    FirstLogin game;
    // When to skip: after this many taps, and then this many frames.
    const std::pair<int, int> moments[] = {{0, 0},  {0, 30}, {1, 0},  {2, 0},
                                           {2, 30}, {3, 20}, {3, 50}, {3, 120}};
    for (const auto& [taps, frames] : moments) {
        CAPTURE(taps);
        CAPTURE(frames);
        auto next = Bonus(daily, 2);
        // The second bonus gives money, so that its popup has a different sentence from the first
        // bonus's popup.
        next.rewardList = {{int(ItemType::Currency), GameDefine::ITEM_MONEY, 1000}};
        game.Open({Bonus(daily, 7), next});
        REQUIRE(game.Until([] { return Game::Find<LoginBonusSheet>(); }));
        // The callback tests this reference, which ties the skipping to the first bonus's sheet.
        // Once that sheet is gone, the second bonus is tapped through normally.
        const Ref<const LoginBonusSheet> first = Game::Find<LoginBonusSheet>();
        int left = taps, pause = frames;
        const auto read = game.Read([&] {
            // With {2, 30}, two polls that find a button lower `left` from 2 to 0. The next poll
            // steps 30 frames and skips. Further polls step 0 frames, because the exchange has
            // cleared `pause`, and try to skip again while the first sheet exists. After that,
            // `left` may fall below zero without effect.
            if (first && left == 0) {
                game.StepFrames(std::exchange(pause, 0));
                game.Tap(true);
            } else if (game.Button()) {
                game.Tap();
                --left;
            }
        });
        CHECK(std::ranges::find(read, "マネーをプレゼントボックスに送りました！") != read.end());
        // The first bonus's popup comes after the second tap. So {1, 0} must skip past it without
        // showing its sentence, whereas {2, 0} must have shown it.
        CHECK((std::ranges::find(read, gift) != read.end()) == (taps > 1));
    }
}

TEST_CASE("after the seventh day, the daily login bonus starts again from the first day") {
    FirstLogin game;
    game.Open({Bonus(daily, 7)});
    // Each poll that finds a sheet overwrites these, so after Read they hold the state seen just
    // before the last tap on the sheet.
    std::vector<float> checks, focuses;
    game.Read([&] {
        game.StepFrames(60);
        const auto* sheet = Game::Find<LoginBonusSheet>();
        // The 60 frames above may have closed the sheet. The values of the previous poll are then
        // kept.
        if (!sheet) return;
        checks.clear(), focuses.clear();
        for (const auto& day : sheet->object().GetAllInChildren<LoginBonusDailyReward>()) {
            checks.push_back(day->_check_image->alpha);
            focuses.push_back(day->_focus_image->alpha);
        }
        game.Tap();
    });
    // Parentheses make seven zeros, whereas braces would make the two elements 7 and 0. The
    // comparison also demands exactly seven days on the sheet, and alphas that have fully reached
    // 0 or 1.
    CHECK(checks == std::vector<float>(7, 0));
    CHECK(focuses == std::vector<float>{1, 0, 0, 0, 0, 0, 0});
}

TEST_CASE("the back key works again after the player closes a login bonus that has no picture or character") {
    Game game;
    UseMasterContent({"LoginBonusScheduleMaster", "ItemMaster"});
    // This row replaces the table's content, so the festival bonus is the only one. It names a
    // background that doesn't exist, and the tables for characters aren't requested above.
    SetMasterRows("LoginBonusMaster",
                  "loginBonusId,loginBonusScheduleId,nameId,backgroundId,layoutType,openDate,closeDate\n"
                  "2,2,LOGIN_BONUS_2,LoginBonusMenu/Missing,Horizontal,2026-01-01 00:00:00,"
                  "2036-01-01 00:00:00\n");
    int below = 0;
    // Registered before the menu opens, so the menu's own handling of the key lies above it. The
    // counter rises only when a press gets through to this handler.
    AndroidBackKeyManager::instance()->AddEvent([&] { ++below; });
    MenuManager::instance()->Open(
        MenuScene::LoginBonus, {},
        std::make_shared<LoginBonusMenuScene::InitParameter>(std::vector{Bonus(festival, 1)}));
    REQUIRE(game.Until([] { return Game::Find<LoginBonusMenuScene>(); }));
    const auto& menu = *Game::Find<LoginBonusMenuScene>();
    REQUIRE(game.Until([&] { return menu._any_input_button->IsActive(); }, 10));
    game.StepFrames(30);
    PressKey(game, "<Keyboard>/escape");
    // While the bonus is open, the key must not reach what lies below.
    CHECK(below == 0);
    game.fingers.Click(*menu._any_input_button);
    game.fingers.Click(*game.WaitForWindow<LoginBonusRewardPopup>()._skip_button);
    REQUIRE(game.Until([] { return !Game::Find<LoginBonusMenuScene>(); }, 10));
    game.StepFrames(30);
    PressKey(game, "<Keyboard>/escape");
    // Exactly 1 means that the second press got through, and that the first one wasn't delivered
    // late.
    CHECK(below == 1);
}

TEST_CASE("a login bonus with a whole month of days fits on the screen") {
    Game game;
    UseMasterContent({"ItemMaster"});
    std::string days = "loginBonusScheduleId,loginDays,pickupType,itemType,itemId,itemNum\n";
    // Every day from 1 to 31 gets the same reward under schedule 2, which the bonus row below
    // refers to.
    for (int day = 1; day <= 31; ++day)
        days += fmt::format("2,{},Normal,Stone,2,10\n", day);
    SetMasterRows("LoginBonusScheduleMaster", days);
    for (const char* layout : {"Horizontal", "Grid"}) {
        CAPTURE(layout);
        // The row must be replaced before the menu opens, or the second round would show the first
        // layout again.
        SetMasterRows("LoginBonusMaster",
                      fmt::format("loginBonusId,loginBonusScheduleId,nameId,layoutType,openDate,closeDate\n"
                                  "2,2,LOGIN_BONUS_2,{},2026-01-01 00:00:00,2036-01-01 00:00:00\n",
                                  layout));
        MenuManager::instance()->Open(
            MenuScene::LoginBonus, {},
            std::make_shared<LoginBonusMenuScene::InitParameter>(std::vector{Bonus(festival, 1)}));
        REQUIRE(game.Until([] { return Game::Find<LoginBonusSheet>(); }));
        game.StepFrames(60);
        const Rect& sheet = *Rect::Of(Game::Find<LoginBonusSheet>()->object());
        const glm::vec2 screen = GraphicsDevice::Size();
        // Two opposite corners suffice for a sheet that isn't rotated: its local origin and its
        // full size. The 1 in the third component makes the matrix apply its translation as well.
        for (const glm::vec2 corner : {glm::vec2(0), sheet.ActualSize()}) {
            const glm::vec2 place = sheet.ToScreen() * glm::vec3(corner, 1);
            CHECK(glm::all(glm::greaterThan(place, glm::vec2(0))));
            CHECK(glm::all(glm::lessThan(place, screen)));
        }
        const auto& menu = *Game::Find<LoginBonusMenuScene>();
        // Closes the menu so that the next layout starts with a new scene.
        game.fingers.Click(*menu._skip_button);
        REQUIRE(game.Until([] { return !Game::Find<LoginBonusMenuScene>(); }, 10));
        game.StepFrames(30);
    }
}
