/*
 * Carries out upgrades of a character style against the local server and checks what they cost and
 * change. The table `ways` describes the kinds of upgrade, each with the steps to its confirm
 * button, its request path and the expected state as text. The tests combine these entries with
 * refusals, lost replies and interruptions, and compare the text from Growth before and after.
 * TrainingRoom supplies the player with enough items, and Settle clears the messages that follow a
 * request.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/input/PageCursor.h"
#include "game/menus/growth/AbilityPopups.h"
#include "game/menus/growth/AwakeningPopups.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StyleUpgradeMenuScene.h"
#include "game/menus/styles/StyleUpgradeMenuSkillScrollView.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/TipsType.h"
#include "tests/support/InterruptedRequest.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

constexpr int itsCharacter = 1, grownStyle = 1001, ability = 10018, book = 14000001;

struct TrainingRoom : Game {
    // The options are passed through to the game, so a caller can build the room on an engine set
    // up in its own way.
    explicit TrainingRoom(engine::EngineOptions options = {})
        : Game(std::move(options)), player(NewPlayer(*this)) {
        UseMasterContent({"StyleMaster", "StyleAwakeningMaster", "StyleLevelMaster", "AnotherCharacterMaster",
                          "CharacterMaster", "SkillSetMaster", "SkillMaster", "AbilityMaster",
                          "AbilityLevelCurrencyMaster", "SkillLevelMaster", "SkillItemMaster", "ItemMaster",
                          "PieceMaster", "PartyStyleActionMaster"});
        // A new player already has 10000 money. With this gift it is 110000, the amount from which
        // the expected texts in `ways` count down.
        player.Give(int(ItemType::Currency), GameDefine::ITEM_MONEY, 100000);
        player.Give(int(ItemType::Experience), GameDefine::ITEM_STYLE_EXP, 500000);
        player.Give(int(ItemType::SkillAbilityUpgrade), book, 100);
        player.Give(int(ItemType::Piece), grownStyle, 100);
        player.info.tutorialFlagList.push_back(int(TipsType::StyleUpgradeMenu));
    }
    // Opens the menu for a style, after a refresh that brings changes on the account into the
    // game's data. It may be called again while an earlier menu is open.
    StyleUpgradeMenuScene& Open(int style_id = grownStyle) {
        Refresh(*this);
        const auto opening = std::make_shared<StyleUpgradeMenuSceneInitParameter>();
        opening->_styleId = style_id;
        MenuManager::instance()->Open(MenuScene::StyleUpgrade, {}, opening);
        REQUIRE(Until([] { return Find<StyleUpgradeMenuScene>(); }));
        StepFrames(60);
        return *Find<StyleUpgradeMenuScene>();
    }
    void Press(const Ref<CustomButton>& button) {
        fingers.Click(*button);
        StepFrames(30);
    }
    // Closes all messages until the menu is idle.
    void Settle(const StyleUpgradeMenuScene& menu) {
        // The condition is also the action: each time it is tried, it clicks a message that has
        // finished its animation. The second button is preferred and the first is used if there is
        // no second. `told` is looked up before the click, so the loop can end only in a later try
        // that finds no message at all.
        REQUIRE(Until([&] {
            const auto told = Find<CommonWindow>();
            if (told && !told->IsOpening() && !told->IsClosing())
                fingers.Click(told->_button2->IsActive() ? *told->_button2 : *told->_button1);
            return !told && !menu.IsBusy();
        }));
        StepFrames(30);
    }
    localserver::PlayerAccount& player;
};

// The style is looked up on each call, so the result is current even after a refresh.
const StyleParameter& Grown() { return *GameDataAccessor::instance()->GetStyleParameter(grownStyle); }

// The skill must be in the list, because the result of the search is dereferenced without a check.
const StyleUpgradeSkillCell& CellOf(const StyleUpgradeMenuScene& menu, int skill_id) {
    const auto& cells = menu._styleUpgradeMenuSkillScrollView->Cells();
    return **std::ranges::find(cells, skill_id, [](const auto& cell) { return cell->Skill().skill_id; });
}

// Everything that an upgrade may change, from the game's data, as text.
std::string Growth() {
    // For example, "2 20 0 | | 109970 | 499980 | 100 | 100" means level 2 with 20 experience, no
    // awakening, no abilities, and then the money, style experience, books and pieces that are
    // left.
    std::string text = fmt::format("{} {} {} |", Grown().level, Grown().exp, Grown().awakening);
    for (const SkillParameter& skill :
         GameDataAccessor::instance()->GetCharacterParameter(itsCharacter)->abilities)
        text += fmt::format(" {}:{}", skill.skill_id, skill.level);
    for (const int item : {GameDefine::ITEM_MONEY, GameDefine::ITEM_STYLE_EXP, book, grownStyle})
        text += fmt::format(" | {}", SystemUtility::GetItemNum(item));
    return text;
}

// A way to upgrade a character style, for example by a level.
struct Way {
    const char* name;
    // Opens the window for the smallest possible upgrade, and returns the button that confirms the upgrade.
    Ref<CustomButton> (*ask)(TrainingRoom& room, const StyleUpgradeMenuScene& menu);
    // The request that the confirm button sends. Faults are injected for this path, so a wrong
    // path would let the upgrade succeed undisturbed.
    const char* path;
    // What Growth() must return after the upgrade has been paid for and carried out.
    const char* grown;

    StyleUpgradeMenuScene& Open(TrainingRoom& room) const {
        // An ability must be learned before its level can rise. It is added to the account ahead
        // of room.Open, whose refresh makes it known to the menu.
        if (name == std::string("ability"))
            room.player.info.characterList.at(0).passiveSkillList.push_back({ability, 1});
        return room.Open();
    }
};

// The costs show in the texts: a level takes 30 money and 20 experience, an awakening 20 pieces,
// learning 1000 money and 3 books, and the ability's second level 3000 money and 6 books. Tests
// also use the first two entries by index, so their order matters.
const Way ways[] = {{"level",
                     [](TrainingRoom& room, const StyleUpgradeMenuScene& menu) {
                         const auto& panel = menu._characterUpgradeMenuLvPanel;
                         room.Press(panel->_levelUpButton);
                         // One press of the add button asks for one level, the smallest step. The
                         // canvas belongs to the panel, so there is no window to wait for.
                         room.Press(panel->_characterUpgradeMenuLvUpCanvas->_countChangeButtons->_addButton);
                         return panel->_characterUpgradeMenuLvUpCanvas->_okButton;
                     },
                     "/style/addExp", "2 20 0 | | 109970 | 499980 | 100 | 100"},
                    {"awakening",
                     [](TrainingRoom& room, const StyleUpgradeMenuScene& menu) {
                         room.Press(menu._characterUpgradeMenuLvPanel->_awakeningButton);
                         return room.WaitForWindow<CharacterUpgradeMenuCapUnlockPopup>()._okButton;
                     },
                     "/style/awakening", "1 0 1 | | 110000 | 500000 | 100 | 80"},
                    {"learning",
                     [](TrainingRoom& room, const StyleUpgradeMenuScene& menu) {
                         room.Press(CellOf(menu, ability)._skillButton);
                         return room.WaitForWindow<StyleUpgradePopup_SkillLearning>()._okButton;
                     },
                     "/skill/learnPassiveSkill", "1 0 0 | 10018:1 | 109000 | 500000 | 97 | 100"},
                    {"ability",
                     [](TrainingRoom& room, const StyleUpgradeMenuScene& menu) {
                         // The same button opens the learning window for an unknown ability and
                         // this one for a learned ability, so the entry depends on what Way::Open
                         // has added.
                         room.Press(CellOf(menu, ability)._skillButton);
                         auto& popup = room.WaitForWindow<StyleUpgradePopup_SkillLvUp>();
                         room.Press(popup._countChangeButtons->_addButton);
                         return popup._okButton;
                     },
                     "/skill/levelUpSkill", "1 0 0 | 10018:2 | 107000 | 500000 | 94 | 100"}};

// Left means that the player goes back from the upgrade window without confirming.
enum class End { Done, PressedTwice, Refused, ReplyLost, Left };

}

TEST_CASE("the player pays a character style's upgrade at most once, even if the server's reply is lost") {
    for (const Way& way : ways) {
        for (const End end : {End::Done, End::PressedTwice, End::Refused, End::ReplyLost, End::Left}) {
            CAPTURE(way.name);
            CAPTURE(int(end));
            // Each pair of way and end gets a new room, so items spent or faults injected in one
            // round can't affect another.
            TrainingRoom room;
            const auto& menu = way.Open(room);
            const std::string before = Growth();
            const auto agree = way.ask(room, menu);
            // The player must be able to afford the upgrade, or an unchanged state would prove
            // nothing.
            REQUIRE(agree->interactable);
            // The fault must be in place before the click that sends the request.
            if (end == End::Refused) room.server.api.InjectFault({.path = way.path, .code = "1002"});
            if (end == End::ReplyLost) room.server.api.InjectFault({.path = way.path, .cut = 0});
            if (end == End::Left) {
                room.fingers.Click(*menu._backButton->_button);
            } else {
                room.fingers.Click(*agree);
                if (end == End::PressedTwice) room.fingers.Click(*agree);
                // The back key is ignored while the request runs.
                Input::Set("<Keyboard>/escape", 1);
                room.StepFrames(1);
                Input::Set("<Keyboard>/escape", 0);
            }
            room.Settle(menu);

            const std::string after = Growth();
            // After a lost reply the upgrade may or may not have been carried out, so both states
            // are accepted. For the other ends the outcome is fixed: a refusal or leaving costs
            // nothing, and a double press pays once.
            if (end != End::ReplyLost)
                CHECK(after == (end == End::Refused || end == End::Left ? before : way.grown));
            // This holds for every end: the state is the old one or the fully upgraded one, never
            // paid without effect or paid twice.
            CHECK((after == before || after == way.grown));
            Refresh(room);
            // The refresh fetches the player's data again. An equal text shows that the game had
            // the same state as the server before it.
            CHECK(Growth() == after);
            CHECK(menu._characterUpgradeMenuLvPanel->_currentLevelLabel->text ==
                  std::to_string(Grown().level));
            room.Press(menu._backButton->_button);
            CHECK(room.Until([] { return !Game::Find<StyleUpgradeMenuScene>(); }));
        }
    }
}

TEST_CASE(
    "if the program ends during a character style's upgrade, the upgrade is complete or has no effect") {
    for (const Way& way : ways) {
        CAPTURE(way.name);
        // The helper provides the room and interrupts the request. The steps given to it stop at
        // the confirming click: they open the menu, then the upgrade window, and leave the reply
        // to the helper.
        CheckInterruptedRequest<TrainingRoom>(
            way.path, [&](TrainingRoom& room) { room.fingers.Click(*way.ask(room, way.Open(room))); });
    }
}

TEST_CASE("an awakening raises the level limit of a character style") {
    TrainingRoom room;
    // The experience of level 40.
    room.player.info.styleList.at(0).exp = 12940;
    const auto& menu = room.Open();
    const auto& panel = menu._characterUpgradeMenuLvPanel;
    REQUIRE(Grown().level == 40);
    // Level 40 is the limit without an awakening, so the button must be off although there is
    // enough experience and money.
    CHECK_FALSE(panel->_levelUpButton->interactable);
    room.fingers.Click(*ways[1].ask(room, menu));
    room.Settle(menu);
    // One awakening moves the limit from 40 to 55. The level itself stays, and the next upgrade is
    // what brings it to 41.
    CHECK(panel->_maxLevelLabel->text == "55");
    room.fingers.Click(*ways[0].ask(room, menu));
    room.Settle(menu);
    CHECK(panel->_currentLevelLabel->text == "41");
}

TEST_CASE("the upgrade menu shows the first character style if the player doesn't own the requested style") {
    TrainingRoom room;
    // 0 is no style, and this player was never given 4001. In both cases the name must be the same
    // as when the menu is opened for the style the player has.
    for (const int wanted : {0, 4001})
        CHECK(room.Open(wanted)._styleNameLabel->text == room.Open()._styleNameLabel->text);
}

TEST_CASE("when the upgrade menu opens, the gamepad's cursor is on the character style's first skill") {
    TrainingRoom room;
    // The gamepad is connected before the menu opens, because the test is about where the cursor
    // is placed during opening.
    Input::ConnectGamepad(true);
    const auto& menu = room.Open();
    const auto& cursor = menu.object().GetRequired<PageCursor>();
    const auto& skills = menu._styleUpgradeMenuSkillScrollView->Cells();
    // Compares addresses, so the focus must be on that very button and not just on one that looks
    // the same.
    CHECK(cursor.Focused() == &skills.at(0)->_skillButton->object());
    PressKey(room, "<Gamepad>/dpad/down");
    CHECK(cursor.Focused() == &skills.at(1)->_skillButton->object());
}
