/*
 * Tests the menu in which the player upgrades characters, by operating its real buttons against a
 * local server. A fixture creates a player with plenty of upgrade items, and tests edit that
 * account before they open the menu, because opening it first refreshes the client's data. From
 * then on they click, press keys or step frames, and compare what the menu shows with the client's
 * data. The upgrades themselves are described in one table, so that the same checks for cancelled,
 * refused and interrupted requests run for each of them.
 */
#include "engine/input/Input.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/MenuScene.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/input/PageCursor.h"
#include "game/menus/growth/AbilityPopups.h"
#include "game/menus/growth/AwakeningPopups.h"
#include "game/menus/growth/CharacterPanels.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/growth/CharacterUpgradeMenuScene.h"
#include "game/menus/growth/PotentialPopups.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/InterruptedRequest.h"
#include "tests/support/MasterRows.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

namespace {

// The first two are the ids under which the client's data holds the tested character and its
// style. The third is the ability that the tests learn or raise.
constexpr int rising = 1, risingStyle = 1001, taught = 10018;

// The base class is built first, so the game is already there when the constructor creates the
// player in it. The account belongs to the server side: a change to it reaches the client at the
// next Refresh.
struct CharacterRoom : Game {
    explicit CharacterRoom(engine::EngineOptions options = {})
        : Game(std::move(options)), player(NewPlayer(*this)) {
        UseMasterContent({"StyleMaster", "StyleAwakeningMaster", "StyleLevelMaster", "AnotherCharacterMaster",
                          "CharacterMaster", "CharacterLevelMaster", "CharacterGalleryMaster",
                          "CharacterCostumeMaster", "CostumeModelMaster", "PotentialReleaseMaster",
                          "PotentialReleaseItemMaster", "SkillSetMaster", "SkillItemMaster",
                          "SkillLevelMaster", "AbilityMaster", "AbilityLevelCurrencyMaster", "ItemMaster",
                          "PieceMaster"});
        // This has to be in the account before the first Open, like the items below, since Open is
        // what brings the account to the client.
        player.info.tutorialFlagList.push_back(int(TipsType::CharacterUpgradeMenu));
        for (const auto& [type, id] : {std::pair(ItemType::Experience, GameDefine::ITEM_CHARACTER_EXP),
                                       {ItemType::Currency, GameDefine::ITEM_MONEY},
                                       {ItemType::Piece, risingStyle},
                                       {ItemType::SkillAbilityUpgrade, 14000001},
                                       {ItemType::PotentialRelease, 15000001}})
            player.Give(int(type), id, 100000);
    }
    // Tests that need a special account must change it before this call. The reference that is
    // returned is good only as long as the menu is open.
    CharacterUpgradeMenuScene& Open(MenuSceneInitParameterPtr opening = {}) {
        // Without this, the menu would be built from data that lacks the latest changes to the
        // account.
        Refresh(*this);
        MenuManager::instance()->Open(MenuScene::CharacterUpgrade, {}, std::move(opening));
        REQUIRE(Until([] { return Find<CharacterUpgradeMenuScene>(); }));
        StepFrames(60);
        return *Find<CharacterUpgradeMenuScene>();
    }
    // Waits after the click so that its effect can be seen. Tests that need a second action before
    // the first has taken effect use fingers.Click instead.
    void Press(const Ref<CustomButton>& button) {
        fingers.Click(*button);
        StepFrames(30);
    }
    localserver::PlayerAccount& player;
};

// This is the client's copy, not the server's account. It is looked up anew at each call, and
// since the reference is writable, a test can also set a level without any request.
CharacterParameter& Character() { return *GameDataAccessor::instance()->GetCharacterParameter(rising); }

// Everything that an upgrade may change, as text.
std::string Growth() {
    // The text is built from the client's data alone. Comparing it before and after a Refresh
    // therefore shows whether the client already agreed with the server.
    const StyleParameter& style = *GameDataAccessor::instance()->GetStyleParameter(risingStyle);
    std::string text = fmt::format("{} {} {} {} |", Character().level, Character().exp,
                                   Character().migrate_num, style.awakening);
    for (const SkillParameter& skill : Character().abilities)
        text += fmt::format(" {}:{}", skill.skill_id, skill.level);
    text += " |";
    for (const auto& item : PlayerData().item)
        text += fmt::format(" {}:{}", item.item_id, item.count);
    return text + fmt::format(" {}", PlayerData().currency);
}

// Works for any window type with an _okButton and a _cancelButton. It waits for the window, so it
// can be called right after the upgrade was requested.
template <class Popup> Ref<CustomButton> AnswerOf(CharacterRoom& room, bool isAgreed) {
    auto& popup = room.WaitForWindow<Popup>();
    return isAgreed ? popup._okButton : popup._cancelButton;
}

// Describes one kind of upgrade. A test calls ask, then answer, and clicks the button that it
// gets; the request should be sent only after that click.
struct GrowthChange {
    // The server request that makes the upgrade. Tests use it to inject faults into just this
    // request.
    const char* path;
    // Opens the window that asks whether to upgrade. Returns the task that waits for the answer, or an empty
    // task if the menu itself waits for the answer.
    Task<> (*ask)(CharacterRoom&, CharacterUpgradeMenuScene&);
    // Returns the button that agrees if the flag is true, otherwise the one that cancels. It
    // doesn't click the button.
    Ref<CustomButton> (*answer)(CharacterRoom&, bool);
};

// The first two upgrades start from buttons of the level panel, so the menu waits for the answer
// and the task is empty. The other two call the function that shows the popup directly and hand
// its task to the test.
const GrowthChange growthChanges[] = {
    {"/character/addExp",
     [](CharacterRoom& room, CharacterUpgradeMenuScene& menu) {
         room.Press(menu._characterUpgradeMenuLvPanel->_levelUpButton);
         // The value is the level to reach, not the number of levels to add.
         Game::Find<CharacterUpgradeMenuLvUpCanvas>()->_countChangeButtons->SetValue(12);
         return Task<>();
     },
     &AnswerOf<CharacterUpgradeMenuLvUpCanvas>},
    {"/character/releasePotential",
     [](CharacterRoom& room, CharacterUpgradeMenuScene& menu) {
         room.Press(menu._characterUpgradeMenuLvPanel->_potentialButton);
         return Task<>();
     },
     &AnswerOf<CharacterMigratePopup>},
    {"/style/awakening",
     [](CharacterRoom&, CharacterUpgradeMenuScene& menu) {
         return Task<>(AwakenStyle(menu._popups, risingStyle));
     },
     &AnswerOf<CharacterUpgradeMenuCapUnlockPopup>},
    {"/skill/learnPassiveSkill",
     [](CharacterRoom&, CharacterUpgradeMenuScene& menu) {
         return Task<>(LearnAbility(menu._popups, risingStyle, taught));
     },
     &AnswerOf<StyleUpgradePopup_SkillLearning>}};

// The experience has to be set before the menu opens, because Open refreshes the client. Just the
// releasePotential entry needs it; the others start with the level of a new player.
CharacterUpgradeMenuScene& OpenFor(CharacterRoom& room, const GrowthChange& change) {
    // Potential is released at the highest level only.
    if (std::string(change.path).ends_with("releasePotential"))
        room.player.info.characterList.at(0).exp = 100000000;
    return room.Open();
}

// What happens to the request: no fault, the player declines, the server answers with an error
// code, or the reply is cut off.
enum class Fate { Done, Cancelled, Refused, ReplyLost };

}

TEST_CASE("a character upgrade is paid at most once, even if the server's reply is lost") {
    for (const auto& change : growthChanges)
        for (const Fate fate : {Fate::Done, Fate::Cancelled, Fate::Refused, Fate::ReplyLost}) {
            CAPTURE(change.path);
            CAPTURE(int(fate));
            CharacterRoom room;
            CharacterUpgradeMenuScene& menu = OpenFor(room, change);
            const std::string before = Growth();
            if (fate == Fate::Refused) room.server.api.InjectFault({.path = change.path, .code = "1002"});
            if (fate == Fate::ReplyLost) room.server.api.InjectFault({.path = change.path, .cut = 0});
            const Task<> beside = change.ask(room, menu);
            const Ref<CustomButton> button = change.answer(room, fate != Fate::Cancelled);
            // Two clicks in a row, without the wait that Press would add, as from an impatient
            // player. The second one must not disturb the outcome.
            room.fingers.Click(*button);
            room.fingers.Click(*button);
            if (fate == Fate::Refused || fate == Fate::ReplyLost)
                room.Press(room.WaitForWindow<CommonWindow>()._button2);
            // An empty task says nothing about the progress, so in that case the busy state of the
            // menu alone decides. Otherwise both have to be finished before the result is read.
            REQUIRE(room.Until([&] { return !menu.IsBusy() && (!beside || beside.IsDone()); }));
            room.StepFrames(60);
            const std::string after = Growth();
            // Only Done may change anything: for Cancelled and Refused, both sides of the
            // comparison are true if the text is unchanged. ReplyLost is left out, since the
            // server may have made the upgrade before its reply was lost.
            if (fate != Fate::ReplyLost) CHECK((after == before) == (fate != Fate::Done));
            CHECK(menu._characterUpgradeMenuLvPanel->_currentLevelLabel->text ==
                  std::to_string(Character().level));
            Refresh(room);
            // This is the check that counts for ReplyLost: whatever the server did, the client
            // must have known it before this Refresh.
            CHECK(Growth() == after);
        }
}

TEST_CASE("if the program ends during a character upgrade, the upgrade is both made and paid, or neither") {
    for (const GrowthChange& change : growthChanges) {
        CAPTURE(change.path);
        // The callback goes as far as the click that agrees and doesn't wait for the upgrade to
        // finish. The menu is opened while the arguments of ask are evaluated, so it is there
        // before the question is asked.
        CheckInterruptedRequest<CharacterRoom>(change.path, [&](CharacterRoom& room) {
            const Task<> beside = change.ask(room, OpenFor(room, change));
            room.fingers.Click(*change.answer(room, true));
        });
    }
}

TEST_CASE("an ability can be raised by several levels at once, for the sum of their costs") {
    CharacterRoom room;
    room.player.info.characterList.at(0).passiveSkillList = {{taught, 1}};
    CharacterUpgradeMenuScene& menu = room.Open();
    // Nobody waits for this task, so the test later polls the level of the ability to learn when
    // the upgrade is done.
    RaiseAbility(menu._popups, risingStyle, Character().abilities.at(0)).Forget();
    auto& popup = room.WaitForWindow<StyleUpgradePopup_SkillLvUp>();
    CHECK_FALSE(popup._okButton->interactable);
    popup._countChangeButtons->SetValue(4);
    // The third and fourth levels need a book that the player doesn't have.
    CHECK_FALSE(popup._okButton->interactable);
    // The value is the target level: the ability starts at level 1, so 2 raises it to level 2,
    // which costs 3000.
    popup._countChangeButtons->SetValue(2);
    // Copied before the click, because the upgrade changes the currency in place.
    const int money = PlayerData().currency;
    room.Press(popup._okButton);
    REQUIRE(room.Until([] { return Character().abilities.at(0).level == 2; }));
    CHECK(PlayerData().currency == money - 3000);
}

TEST_CASE("the stats shown in the character menu are those used in battle") {
    CharacterRoom room;
    CharacterUpgradeMenuScene& menu = room.Open();
    // The rank bonus is emptied so that the percentage of the style is all that separates the
    // numbers in the menu from those in battle.
    PlayerData().player_rank_bonus = {};
    for (const auto& [level, potentials] : {std::pair(1, 0), {37, 1}, {100, 5}}) {
        CAPTURE(level);
        Character().migrate_num = uint8_t(potentials);
        // The menu gets the level as an argument while the character still has its previous level,
        // just as in a preview. The potentials must be set before, as they are read from the
        // character.
        menu._characterParameterData->SetUpgradeData(Character(), level);
        // BattleParameter is given no character level, so the level must be stored in the client's
        // data before the battle stats are computed.
        Character().level = level;
        GameStyleParameter brought;
        brought.style_id = risingStyle;
        brought.style_level = 1;
        const BattleStatus fought = BattleParameter(brought).status;
        // Each stat in battle, and the percentage that a style of level 1 adds to the stat.
        const std::pair<int, int> stats[] = {{fought.hp, 5},   {fought.atk, 5},        {fought.def, 5},
                                             {fought.cri, 0},  {fought.cri_damage, 0}, {fought.guard, 0},
                                             {fought.skill, 5}};
        // The array has to follow the order of the cells, because a stat and its cell are matched
        // by index alone.
        for (size_t i = 0; i < std::size(stats); ++i) {
            std::string shown = menu._characterParameterData->_cells.at(i)->_statusCountLabel->text;
            // std::atof stops at the first comma, so without this step \"1,234\" would be read as
            // 1.
            std::erase(shown, ',');
            const auto& [stat, percent] = stats[i];
            // The menu shows the stat without the share of the style. For example, 250 with 5
            // percent gives 262.5, which is rounded to 263, while a percentage of 0 leaves the
            // number as it is.
            CHECK(std::lround(std::atof(shown.c_str()) * (100 + percent) / 100) == stat);
        }
    }
}

TEST_CASE("the character menu can be limited to a given list of characters") {
    CharacterRoom room;
    for (const int style : {1002, 2001, 3001})
        room.player.Give(int(ItemType::Style), style, 1);
    room.server.CompleteStyles(room.player);
    const auto opening = std::make_shared<CharacterUpgradeMenuSceneInitParameter>();
    opening->_anotherCharacterId = 301;
    // The order here differs from the expected one on purpose: 201 comes first in the menu
    // although 301 is named first. The player has nothing for 999, so that entry is dropped and
    // two characters remain.
    opening->_narrowDownCharacterList = {301, 201, 999};
    opening->_isNoStyleTab = true;
    CharacterUpgradeMenuScene& menu = room.Open(opening);
    REQUIRE(menu._scrollerView->Items().size() == 2);
    CHECK(menu._scrollerView->Items().at(0)->another_character_id == 201);
    CHECK((*menu._scrollerView->Current())->another_character_id == 301);
    // Tab 1 is the one with the styles, which the opening parameter switches off.
    CHECK_FALSE(menu._statusTabBar->GetTabCell(1)->object().IsActive());
    room.Press(menu._backButton->_button);
    CHECK(room.Until([] { return !Game::Find<CharacterUpgradeMenuScene>(); }));
}

TEST_CASE("a character style that the player doesn't own is shown with level 1 in the character menu") {
    CharacterRoom room;
    UseMasterContent({"CharacterProfileMaster"});
    SetMasterRows("CharacterProfileMaster", "characterId,hegiht,bodyWeight,birthday,bloodType\n"
                                            "201,\" 0\",\" 61\",\"0 \",A\n");
    room.player.Give(int(ItemType::Style), 2001, 1);
    room.server.CompleteStyles(room.player);
    const auto opening = std::make_shared<CharacterUpgradeMenuSceneInitParameter>();
    opening->_anotherCharacterId = 201;
    const CharacterUpgradeMenuScene& menu = room.Open(opening);
    std::string profile;
    for (const auto& cell : menu._characterProfilePanel->_cells)
        profile += cell->_statusCountLabel->text + "|";
    // A zero counts as unknown, even with spaces around it: \" 0\" and \"0 \" both become 不明,
    // while \" 61\" is shown as 61kg. The first cell reports missing data, since the rows above
    // have no column for it.
    CHECK(profile == "データ未入力|不明|61kg|不明|A|");
    const auto& styles = *menu._characterUpgradeMenuStyleScrollView;
    // The list also holds styles that the player doesn't own. They are recognised by their missing
    // style parameter.
    const auto missing =
        std::ranges::find_if(styles.Items(), [](const auto& style) { return !style._styleParameter; });
    // The position is turned into a cell index below, so the test must stop here if there is no
    // such style.
    REQUIRE(missing != styles.Items().end());
    room.Press(menu._statusTabBar->GetTabCell(1)->GetButton());
    // The list returns its cells as a general type. The cast to a reference throws if the cell is
    // of another type, so a wrong cell can't go unnoticed.
    const auto& cell =
        dynamic_cast<CharacterUpgradeMenuStyleIcon&>(*styles.CellAt(int(missing - styles.Items().begin())));
    CHECK(cell._icon->_levelLabel->IsActive());
    CHECK(cell._icon->_levelLabel->text == "1");
    CHECK_FALSE(cell._button->interactable);
}

TEST_CASE("the character menu closes again if the server sends no styles or no characters of the player") {
    for (const bool has_styles : {false, true}) {
        CAPTURE(has_styles);
        CharacterRoom room;
        // One list is emptied per round: the characters if has_styles is true, otherwise the
        // styles.
        has_styles ? room.player.info.characterList.clear() : room.player.info.styleList.clear();
        Refresh(room);
        bool has_ended = false;
        // Open of the fixture can't be used here, because it requires the scene to appear and
        // still uses it 60 frames later, while this menu is expected to close by itself.
        MenuManager::instance()->Open(MenuScene::CharacterUpgrade,
                                      {._onEndEvent = [&](auto, const auto&) { has_ended = true; }});
        CHECK(room.Until([&] { return has_ended; }));
    }
}

TEST_CASE("the character menu tells why a character can't be levelled up") {
    CharacterRoom room;
    // Takes back the amount that the fixture gave. This must happen before Open, which passes the
    // account on to the client.
    room.player.Take(int(ItemType::Experience), GameDefine::ITEM_CHARACTER_EXP, 100000);
    const CharacterUpgradeMenuLvPanel& panel = *room.Open()._characterUpgradeMenuLvPanel;
    CHECK_FALSE(panel._levelUpButton->interactable);
    // Only the start is compared, as more text follows after the line break.
    CHECK(panel._termsLabel->text.starts_with("レベルアップに必要な経験値が足りません\n"));
}

namespace {

// The player has a second character to choose.
struct Couple : CharacterRoom {
    // The menu opens after the second character has been added, so the list already holds both.
    // The tests tap on index 1, hence the check of the size.
    Couple() {
        player.Give(int(ItemType::Style), 2001, 1);
        server.CompleteStyles(player);
        menu = &Open();
        REQUIRE(menu->_scrollerView->Items().size() > 1);
    }
    // All that the page shows of the selected character.
    std::string Shown() const {
        // Name, level and stats go into one text, so a single comparison notices a change of the
        // selection as well as a previewed level.
        const CharacterUpgradeMenuLvPanel& panel = *menu->_characterUpgradeMenuLvPanel;
        std::string text = menu->_characterNameLabel->text + " " + panel._currentLevelLabel->text;
        for (const auto& cell : menu->_characterParameterData->_cells)
            text += " " + cell->_statusCountLabel->text;
        return text;
    }
    // Takes the position in the list, not a character id. It doesn't wait, so that tests can act
    // again while the selection is still going on; call StepFrames or Settle before reading the
    // result.
    void TapOn(int character) { fingers.Click(*menu->_scrollerView->CellAt(character)->_button); }
    // Chooses a level but leaves the window open and unconfirmed. The menu stays busy until the
    // window is answered or another character is selected.
    void ConsiderLevel(int level) {
        Press(menu->_characterUpgradeMenuLvPanel->_levelUpButton);
        WaitForWindow<CharacterUpgradeMenuLvUpCanvas>()._countChangeButtons->SetValue(level);
        REQUIRE(menu->IsBusy());
    }
    // Don't call this while the level window is still waiting for an answer: the menu is busy
    // then, and the wait would fail.
    void Settle() {
        REQUIRE(Until([&] { return !menu->IsBusy(); }));
        StepFrames(30);
    }
    Ref<CharacterUpgradeMenuScene> menu;
};

}

TEST_CASE("selecting another character cancels a level-up that isn't confirmed yet") {
    Couple room;
    CharacterUpgradeMenuScene& menu = *room.menu;
    const auto is_on = [](const Ref<CustomButton>& button) {
        return InteractivityOf(button->object()) != Interactivity::Off;
    };
    // The tab bar and the tips button stand for the controls outside the character list, which are
    // expected to be off while a level is being chosen.
    const auto others_are_on = [&] {
        return menu._statusTabBar->IsActive() && is_on(menu._tipsButton->_button);
    };
    const std::string first = room.Shown(), growth = Growth();
    room.TapOn(1);
    room.StepFrames(30);
    const std::string second = room.Shown();
    room.TapOn(0);
    room.StepFrames(30);
    REQUIRE(room.Shown() == first);
    CHECK(others_are_on());

    room.ConsiderLevel(12);
    // The preview already changes the text although nothing is confirmed, so it has to be undone
    // if the level-up is cancelled.
    CHECK(room.Shown() != first);
    CHECK_FALSE(others_are_on());
    CHECK(is_on(menu._scrollerView->CellAt(1)->_button));
    // While the player chooses a level, the arrow keys can't reach the other characters, and tapping the
    // selected character changes nothing.
    PressKey(room, "<Keyboard>/downArrow");
    PressKey(room, "<Keyboard>/leftArrow");
    PressKey(room, "<Keyboard>/downArrow");
    room.TapOn(0);
    room.StepFrames(30);
    CHECK(menu.IsBusy());
    CHECK(menu._scrollerView->CursorIndex() == 0);

    const auto& canvas = menu._characterUpgradeMenuLvPanel->_characterUpgradeMenuLvUpCanvas;
    const Ref<CustomButton> agree = canvas->_okButton;
    // If the button were off anyway, the click on it below would do nothing and the test would
    // prove nothing.
    REQUIRE(agree->interactable);
    // The second tap and the click on the OK button follow at once, while the window may still be
    // closing. The selection has to win: no addExp request may be sent.
    room.TapOn(1);
    room.TapOn(1);
    room.fingers.Click(*agree);
    room.Settle();
    CHECK_FALSE(canvas->IsActive());
    CHECK(others_are_on());
    CHECK(room.Shown() == second);
    CHECK(room.server.api.CountRequests("/character/addExp") == 0);
    CHECK(Growth() == growth);
    // Going back shows that no part of the previewed level 12 is left on the first character.
    room.TapOn(0);
    room.StepFrames(30);
    CHECK(room.Shown() == first);
}

TEST_CASE("no other character can be selected while the server handles a level-up") {
    Couple room;
    room.ConsiderLevel(12);
    const std::string before = room.menu->_characterNameLabel->text;
    {
        // Holds back the server's calls until the end of this block, so the level-up can't finish
        // during the taps. The block must end before Settle, which would otherwise wait for a
        // reply that can't come.
        const auto held = room.server.api.LockCalls();
        room.fingers.Click(*Game::Find<CharacterUpgradeMenuLvUpCanvas>()->_okButton);
        for (int times = 0; times < 30; ++times)
            room.TapOn(1);
        CHECK(room.menu->IsBusy());
    }
    room.Settle();
    CHECK(room.menu->_characterNameLabel->text == before);
    CHECK(Character().level == 12);
    CHECK(room.menu->_characterUpgradeMenuLvPanel->_currentLevelLabel->text == "12");
}

TEST_CASE("if the player returns to the title while selecting a character, the title screen still works") {
    // The numbers of frames make the return to the title fall at different moments of the
    // selection, from immediately after the tap to half a second or so later.
    for (const int frames : {0, 4, 30}) {
        CAPTURE(frames);
        Couple room;
        // Created after the menu has opened, so it concerns just the errors from here on.
        const LoggedErrors errors;
        room.ConsiderLevel(12);
        room.TapOn(1);
        room.StepFrames(frames);
        SystemUtility::ToTitle();
        REQUIRE(room.Until(&TitlePlayer::IsAtTitle));
        room.StepFrames(60);
        // This state is static and thus outlives the menu. If input were switched off for the
        // selection and stayed off when the scene went away, the buttons of the title would be
        // dead.
        CHECK(CustomButton::InputEnabled());
        CHECK(errors.texts.empty());
    }
}

TEST_CASE("a gamepad can move the cursor between the list of characters and the open tab") {
    Couple room;
    CharacterUpgradeMenuScene& menu = *room.menu;
    // Gives the cursor 10 frames to move before it is read. Focus is compared by the address of
    // the object.
    const auto focused = [&] {
        room.StepFrames(10);
        return menu.object().GetRequired<PageCursor>().Focused();
    };
    const auto character = [&](int index) { return &menu._scrollerView->CellAt(index)->object(); };
    Input::ConnectGamepad(true);
    room.StepFrames(5);
    // Character 0 is selected at the start, so one step down leads to index 1.
    PressKey(room, "<Gamepad>/dpad/down");
    REQUIRE(focused() == character(1));
    PressKey(room, "<Gamepad>/buttonSouth");
    // buttonSouth on a character enters the open tab, and buttonEast leads back to the same
    // character. The steps below repeat this for the styles tab.
    CHECK(focused() == &menu._characterUpgradeMenuLvPanel->_levelUpButton->object());
    PressKey(room, "<Gamepad>/buttonEast");
    CHECK(focused() == character(1));
    PressKey(room, "<Gamepad>/rightShoulder");
    PressKey(room, "<Gamepad>/buttonSouth");
    CHECK(focused() == &menu._characterUpgradeMenuStyleScrollView->CellAt(0)->object());
    PressKey(room, "<Gamepad>/buttonEast");
    CHECK(focused() == character(1));
    // The next tab has nothing to select, so the cursor stays on the character.
    PressKey(room, "<Gamepad>/rightShoulder");
    PressKey(room, "<Gamepad>/buttonSouth");
    CHECK(focused() == character(1));
    // The cursor is in the list and not inside a tab, so the button that otherwise leaves a tab
    // now closes the menu.
    PressKey(room, "<Gamepad>/buttonEast");
    CHECK(room.Until([] { return !Game::Find<CharacterUpgradeMenuScene>(); }));
}

TEST_CASE("the Cancel key closes the character menu at once if no button is highlighted") {
    Couple room;
    // The level window is opened and cancelled first, so that the key is tested in the state that
    // the window leaves behind.
    room.ConsiderLevel(12);
    room.Press(Game::Find<CharacterUpgradeMenuLvUpCanvas>()->_cancelButton);
    REQUIRE_FALSE(room.menu->IsBusy());
    PressKey(room, "<Keyboard>/backspace");
    CHECK(room.Until([] { return !Game::Find<CharacterUpgradeMenuScene>(); }));
}

TEST_CASE("the cursor stays on the plus button while the player raises the level with the keyboard") {
    CharacterRoom room;
    CharacterUpgradeMenuScene& menu = room.Open();
    room.Press(menu._characterUpgradeMenuLvPanel->_levelUpButton);
    const auto& level = room.WaitForWindow<CharacterUpgradeMenuLvUpCanvas>();
    const CountChangeButtons& count = *level._countChangeButtons;
    const int before = count.GetValue();
    PressKey(room, "<Keyboard>/upArrow");
    // The level window has a page cursor of its own, so the focus is read there and not from the
    // menu.
    const auto focused = [&] {
        room.StepFrames(10);
        return level.object().GetRequired<PageCursor>().Focused();
    };
    REQUIRE(focused() == &count._addButton->object());
    for (int times = 1; times <= 3; ++times) {
        PressKey(room, "<Keyboard>/enter");
        // This check comes first because focused() also waits, which gives the key press time to
        // change the count. If the count starts at 2, the three presses must give 3, 4 and 5.
        CHECK(focused() == &count._addButton->object());
        CHECK(count.GetValue() == before + times);
    }
    PressKey(room, "<Keyboard>/rightArrow");
    CHECK(focused() == &level._okButton->object());
}

TEST_CASE("the tutorial of the character menu is completed on the first visit") {
    CharacterRoom room;
    // Added before Open so that the refresh there brings it to the client, where the menu can see
    // it.
    room.player.info.tutorialFlagList.push_back(int(TipsType::TutorialCharUpgradeOpen));
    room.Open();
    for (int step = 0; step < 2; ++step)
        room.Press(Game::Find<TutorialMask>()->_button);
    CHECK(room.Until(
        [] { return GameDataAccessor::instance()->IsEndTutorial(int(TipsType::TutorialCharUpgradeEnd)); }));
}
