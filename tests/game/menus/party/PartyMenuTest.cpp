/*
 * Plays the party menu against a local server and checks that both hold the same parties, whatever
 * happens to a request. PartyGame prepares a player account, opens the menu, presses its buttons
 * and turns the parties of either side into a text, so that one comparison covers selection, names
 * and members. A test changes the account first, calls Refresh so that the game takes over the
 * change, and then opens the menu. Other tests cover the gamepad cursor, the tutorial, the choice
 * of recommended members and the start of quests.
 */
#include "game/core/MenuScene.h"
#include "game/menus/party/PartyMenuScene.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/menus/party/RecommendedMembers.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/InputWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMask.h"
#include "localserver/QuestProgress.h"
#include "tests/support/InterruptedRequest.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

struct PartyGame : Game {
    explicit PartyGame(engine::EngineOptions options = {})
        : Game(std::move(options)), player(NewPlayer(*this)) {
        CompleteTutorials(player);
        player.info.styleList.clear();
        // The dates fall from 99 for style 2001 to 94 for style 4001. Style 1001 then gets 1
        // instead of 98, so it's the oldest although it's second in the list.
        int64_t date = 100;
        for (int style : {2001, 1001, 1002, 2002, 3001, 4001})
            player.info.styleList.push_back({.styleId = style, .acquisitionDate = --date});
        player.info.styleList.at(1).acquisitionDate = 1;
        Refresh(*this);
    }
    PartyMenuScene& Open(const PartyMenuSceneInitParameter& quest = {}) {
        // The end event only counts, so a test can tell whether the menu called it.
        MenuManager::instance()->Open(MenuScene::Party,
                                      {._onEndEvent = [this](MenuScene, const auto&) { ++ends; }},
                                      std::make_shared<PartyMenuSceneInitParameter>(quest));
        REQUIRE(Until([] { return Find<PartyMenuScene>(); }));
        StepFrames(40);
        // The reference is valid only while this menu stays open. Tests that close the menu search
        // for it again.
        return *Find<PartyMenuScene>();
    }
    void Answer() { fingers.Click(*WaitForWindow<CommonWindow>()._button2); }
    // Waits until the menu is idle, and closes all messages meanwhile.
    void Settle() {
        // Runs until the menu is idle or gone. Input can be blocked for a while, so a message is
        // clicked only when buttons accept input. Its first button is preferred, and the second
        // serves messages that don't show the first.
        REQUIRE(Until([this] {
            const auto* menu = Find<PartyMenuScene>();
            if (const auto* told = Find<CommonWindow>(); told && CustomButton::InputEnabled())
                fingers.Click(told->_button1->IsActive() ? *told->_button1 : *told->_button2);
            return !menu || !menu->IsBusy();
        }));
        StepFrames(30);
    }
    // Returns the index of the selected party, and the names and members of all parties, from the game's
    // data.
    static std::string PartiesInGame() {
        // For example, with party 1 selected and filled as in the edit test, the text starts with
        // "1" and contains " パーティー2 3001 4001 2001". An empty place appears as the style ID stored
        // for it.
        std::string all = std::to_string(PlayerData().user.party_index);
        for (const PartyParameter& party : PlayerData().party) {
            all += " " + party.name;
            for (const PartyStyleParameter& member : party.party_style_parameters)
                all += fmt::format(" {}", member.style_id);
        }
        return all;
    }
    // Returns the same text as PartiesInGame(), but from the server's data.
    std::string PartiesOnServer() const {
        std::string all = std::to_string(player.info.currentPartyNum);
        for (const auto& party : player.info.partyList) {
            all += " " + party.name;
            // The server's list may leave out empty places or have another order, so members are
            // placed by partyIndex and the gaps stay 0. A party with only style 1001 at index 2
            // gives " 0 0 1001". An index above 2 makes at() throw.
            std::array<int, 3> styles = {};
            for (const auto& member : party.detailList)
                styles.at(size_t(member.partyIndex)) = member.styleId;
            for (int style : styles)
                all += fmt::format(" {}", style);
        }
        return all;
    }
    // Gives the party name followed by one sign per place, such as "パーティー2x--" for a party with
    // only its first member.
    std::string Shown() const {
        std::string all;
        for (const auto& member : Find<PartyMenuScene>()->_partyMenuMemberInfos)
            all += member->IsEmpty() ? "-" : "x";
        return Find<PartyMenuScene>()->_partyNameLabel->text + all;
    }

    // This is the server's own record, so it changes as soon as the server accepts an edit, and
    // PartiesOnServer() needs no request.
    localserver::PlayerAccount& player;
    int ends = 0;
};

// One way to change the parties through the menu. The function ask presses the buttons up to the
// one that sends the request to path, and doesn't wait for the answer, so that callers can disturb
// the request. The text shown is what Shown() must return after success, or null if the menu
// closes then.
struct Edit {
    const char* path;
    void (*ask)(PartyGame& game, PartyMenuScene& menu);
    const char* shown;
};

const Edit edits[] = {{"/party/changeName",
                       [](PartyGame& game, PartyMenuScene& menu) {
                           game.fingers.Click(*menu._partyNameButton);
                           auto& popup = game.WaitForWindow<InputWindow>();
                           // The button must stay disabled until a name has been entered.
                           CHECK_FALSE(popup._button2->interactable);
                           // Twelve characters are entered, but the expected name has only the
                           // first ten, so this also checks the length limit.
                           popup._input_field->SetText("いろはにほへとちりぬるを");
                           game.fingers.Click(*popup._button2);
                       },
                       "いろはにほへとちりぬxxx"},
                      {"/party/edit",
                       [](PartyGame& game, PartyMenuScene& menu) {
                           // The reset keeps the first member and empties the other two places,
                           // hence "x--".
                           game.fingers.Click(*menu._resetMemberButton);
                           game.Answer();
                       },
                       "パーティー2x--"},
                      {"/party/select",
                       [](PartyGame& game, PartyMenuScene& menu) {
                           // From party 1, two steps back lead past party 0 and round to party 9,
                           // so the tests give a member to the party where this ends.
                           game.fingers.Click(*menu._partyChangePrevButton);
                           game.fingers.Click(*menu._partyChangePrevButton);
                           // Changing the shown party doesn't store the selection. The request is
                           // sent on leaving the menu.
                           game.fingers.Click(*menu._backButton->_button);
                       },
                       nullptr}};

}

TEST_CASE("the game and the server store the same party after a successful or failed edit") {
    // Each of the nine combinations gets a new game, so no edit or fault carries over to the next.
    for (const Edit& edit : edits)
        for (const char* trouble : {"none", "refused", "lost"}) {
            CAPTURE(edit.path);
            CAPTURE(trouble);
            PartyGame game;
            UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster"});
            game.player.info.partyList.at(1).detailList = {{.partyIndex = 0, .styleId = 3001},
                                                           {.partyIndex = 1, .styleId = 4001},
                                                           {.partyIndex = 2, .styleId = 2001}};
            game.player.info.partyList.at(9).detailList = {{.partyIndex = 2, .styleId = 1001}};
            game.player.info.currentPartyNum = 1;
            Refresh(game);
            PartyMenuScene& menu = game.Open();
            // Both texts are taken before the fault is set up, as they are what a refused edit
            // must leave behind.
            const std::string before = PartyGame::PartiesInGame(), shown = game.Shown();
            REQUIRE(before == game.PartiesOnServer());
            if (trouble == std::string_view("refused"))
                game.server.api.InjectFault({.path = edit.path, .code = "1002"});
            if (trouble == std::string_view("lost"))
                game.server.api.InjectFault({.path = edit.path, .cut = 0});
            edit.ask(game, menu);
            // This click must have no effect, because the request is still running. So the party changes only
            // if the server accepts the request.
            game.fingers.Click(*menu._recommendedMemberButton);
            game.Settle();
            // Only a refusal keeps the old party. After a lost request the edit must still be
            // made, just as without trouble.
            const bool is_refused = trouble == std::string_view("refused");
            CHECK((PartyGame::PartiesInGame() == before) == is_refused);
            CHECK(PartyGame::PartiesInGame() == game.PartiesOnServer());
            if (edit.shown) CHECK(game.Shown() == (is_refused ? shown : edit.shown));
            // The comparison above covers what the game updated by itself. This one repeats it
            // after the game has taken over the server's data again.
            Refresh(game);
            CHECK(PartyGame::PartiesInGame() == game.PartiesOnServer());
        }
}

TEST_CASE("if the program ends during an edit of a party, the edit is made completely or not at all") {
    for (const Edit& edit : edits) {
        CAPTURE(edit.path);
        // The callback prepares the account and ends once the edit has been requested, so the
        // request can still be interrupted.
        CheckInterruptedRequest<PartyGame>(edit.path, [&](PartyGame& game) {
            // Party 0 is the one that gets edited, and party 8 is where two steps back from it
            // end: 0, 9, 8.
            for (int party : {0, 8})
                game.player.info.partyList.at(size_t(party)).detailList = {{.partyIndex = 0, .styleId = 3001},
                                                                           {.partyIndex = 1, .styleId = 1001},
                                                                           {.partyIndex = 2}};
            Refresh(game);
            edit.ask(game, game.Open());
        });
    }
}

TEST_CASE("a quest can't be started with an empty party") {
    PartyGame game;
    PartyMenuSceneInitParameter quest;
    quest.sceneType = PartyMenuScene::SceneType::MainStory;
    quest.value1 = 1002;
    PartyMenuScene& menu = game.Open(quest);
    const std::string before = PartyGame::PartiesInGame();
    // The next party has no members, so the start button must bring up a message and send no
    // request.
    game.fingers.Click(*menu._partyChangeNextButton);
    game.fingers.Click(*menu._dailyQuestStartButton);
    game.WaitForWindow<CommonWindow>();
    game.Settle();
    CHECK(game.server.api.CountRequests("/quest/main/start") == 0);
    game.fingers.Click(*menu._backButton->_button);
    REQUIRE(game.Until([] { return !Game::Find<PartyMenuScene>(); }));
    // Leaving the menu while an empty party is shown must not select that party.
    CHECK(PartyGame::PartiesInGame() == before);
    CHECK(PartyGame::PartiesInGame() == game.PartiesOnServer());
}

TEST_CASE("a gamepad button moves the cursor to a party member's details, and back") {
    PartyGame game;
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster"});
    game.player.info.partyList.at(0).detailList = {{.partyIndex = 0, .styleId = 1001}};
    Refresh(game);
    Pad pad(game);
    PartyMenuScene& menu = game.Open();
    const auto& member = *menu._partyMenuMemberInfos.front();
    const auto& cursor = menu.object().GetRequired<PageCursor>();
    // The cursor starts on the leader's change button, and the steps below rely on that.
    REQUIRE(cursor.Focused() == &member._changeButton->object());
    pad.Press("buttonNorth");
    CHECK(cursor.Focused() == &member._charaInfoButton->object());
    pad.Press("buttonEast");
    CHECK(cursor.Focused() == &member._changeButton->object());
    // The same button first brought the cursor back from the details. Pressed again on the change
    // button, it closes the menu.
    pad.Press("buttonEast");
    CHECK(game.Until([] { return !Game::Find<PartyMenuScene>(); }));
}

TEST_CASE("the party menu shows no tutorial to a player who has skipped the tutorials") {
    PartyGame game;
    std::erase(game.player.info.tutorialFlagList, int(TipsType::EquipMenu));
    Refresh(game);
    PartyMenuScene& menu = game.Open();
    CHECK_FALSE(Game::Find<TutorialMask>());
    game.fingers.Click(*menu._backButton->_button);
    CHECK(game.Until([] { return !Game::Find<PartyMenuScene>(); }));
}

TEST_CASE("the button for the recommended party changes nothing if that party is already chosen") {
    PartyGame game;
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster"});
    PartyMenuScene& menu = game.Open();
    // The confirmation window appears on both calls, even when there is nothing to change, so each
    // call has to answer it.
    const auto recommend = [&] {
        game.fingers.Click(*menu._recommendedMemberButton);
        game.Answer();
        REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    };
    recommend();
    REQUIRE(game.Shown().ends_with("xxx"));
    CHECK_FALSE(Game::Find<Toast>());
    // Counted after the first call, which may send an edit. The second call must leave this number
    // as it is.
    const size_t calls = game.server.api.CountRequests("/party/edit");
    recommend();
    CHECK(game.Until([] { return Game::Find<Toast>() && Game::Find<Toast>()->IsBusy(); }));
    CHECK(game.server.api.CountRequests("/party/edit") == calls);
}

TEST_CASE("the party tutorial doesn't start while the page for choosing a party member is open") {
    PartyGame game;
    // Replaces the completed list from the constructor, so that the party tutorial is still due.
    game.player.info.tutorialFlagList = {int(TipsType::PartyMenu), int(TipsType::TutorialGachaEnd)};
    game.player.info.partyList.at(0).detailList = {{.partyIndex = 0, .styleId = 1001}};
    Refresh(game);
    // Press the leader's button as soon as the menu has opened, as the tutorial may begin in the next frame.
    const auto press = [] {
        const auto& leader = Game::Find<PartyMenuScene>()->_partyMenuMemberInfos.front();
        leader->GetButton()->object().GetRequired<SubmitHandler>().OnSubmit();
    };
    // Open() isn't used here because it runs 40 frames before it returns, and the tutorial could
    // begin in that time.
    MenuManager::instance()->Open(MenuScene::Party, {._onOpendEvent = press},
                                  std::make_shared<PartyMenuSceneInitParameter>());
    REQUIRE(game.Until([] { return Game::Find<PartyMemberSelect>(); }));
    // Gives the tutorial enough frames to appear by mistake while the page is open. It must come
    // only after the page is closed.
    game.StepFrames(60);
    CHECK_FALSE(Game::Find<TutorialMask>());
    game.fingers.Click(*Game::Find<PartyMemberSelect>()->_backButton->_button);
    REQUIRE(game.Until([] { return Game::Find<TutorialMask>(); }));
    game.StepFrames(30);
    CHECK(Game::Find<TutorialMask>()->_mask->IsActive());
}

TEST_CASE("the recommended party contains the strongest character styles, but no character twice") {
    struct Style {
        int power, rarity, id, character;
    };
    struct Row {
        std::vector<Style> owned;
        std::vector<int> members;
    };
    // Higher power goes first, then higher rarity, then the higher style ID. In the first row,
    // style 3 has power 8 but shares character 20 with style 2, so 4 and 5 follow. In the second
    // row all powers are 5: style 2 leads by rarity, then 4 and 3 by ID, and 1 is left over. With
    // one character or no styles, the result is shorter than three.
    for (const auto& [owned, members] :
         {Row{{{5, 1, 1, 10}, {9, 1, 2, 20}, {8, 1, 3, 20}, {7, 1, 4, 30}, {6, 1, 5, 40}}, {2, 4, 5}},
          {{{5, 1, 1, 10}, {5, 3, 2, 20}, {5, 1, 3, 30}, {5, 1, 4, 40}}, {2, 4, 3}},
          {{{5, 1, 1, 10}, {6, 1, 2, 10}}, {2}},
          {{}, {}}}) {
        std::vector<PartyMemberSelectCellData> cells;
        for (const Style& style : owned) {
            PartyMemberSelectCellData& cell = cells.emplace_back();
            cell.sortPower = style.power;
            cell.sortRarity = style.rarity;
            cell.sortStyleId = style.id;
            cell.characterId = style.character;
        }
        CHECK(RecommendedMembers(cells) == members);
    }
}

TEST_CASE("the party menu closes only after the server has started the quest") {
    using Type = PartyMenuScene::SceneType;
    struct Row {
        PartyMenuSceneInitParameter quest;
        const char* path;
        // True if the start button opens a window that must be confirmed before the request is
        // sent.
        bool asks;
        QuestTypes type;
        // The quest ID expected after the start: value1 for the story quest, value2 for the event
        // and 0 for the arena.
        int id;
    };
    const auto quest = [](Type type, int value1, int value2, const char* ticket = "") {
        PartyMenuSceneInitParameter made;
        made.sceneType = type;
        made.value1 = value1;
        made.value2 = value2;
        made.strValue1 = ticket;
        return made;
    };
    for (const Row& row :
         {Row{quest(Type::MainStory, 1002, 0), "/quest/main/start", false, QuestTypes::Main, 1002},
          {quest(Type::Event, 1, 40001), "/event/battle/startBattle", false, QuestTypes::Event, 40001},
          {quest(Type::Arena, 0, 0, "own"), "/arena/startBattle", true, QuestTypes::Arena, 0}}) {
        CAPTURE(row.path);
        PartyGame game;
        localserver::SetQuestStatus(game.player, 1001, QuestTypes::Main, QuestStatusType::Clear);
        // A side quest at step 2 is already running, so the test can see whether a start, refused
        // or accepted, damages its progress.
        game.player.info.currentQuestList = {{20001, int(QuestTypes::Sub), 2, 0}};
        game.player.info.ticketList = {
            {.ticketId = "own", .enemyIdList = {501}, .bossEnemyId = 503, .grade = 2}};
        Refresh(game);
        PartyMenuScene& menu = game.Open(row.quest);
        const auto start = [&] {
            game.fingers.Click(*menu._dailyQuestStartButton);
            if (row.asks) game.Answer();
        };
        // The fault hits only the first attempt. The second start sends the same request and is
        // accepted.
        game.server.api.InjectFault({.path = row.path, .code = "1002"});
        start();
        game.Settle();
        // Comparing addresses shows that the same menu stayed open, and wasn't closed and opened
        // again.
        REQUIRE(Game::Find<PartyMenuScene>() == &menu);
        CHECK(PlayerData().current_quest.at(0).questId == 20001);

        // Set by hand, so that the check below proves that a successful start clears it.
        GameDataAccessor::instance()->game->continued.valid = true;
        start();
        REQUIRE(game.Until([] { return !Game::Find<PartyMenuScene>(); }));
        CHECK_FALSE(GameDataAccessor::instance()->game->continued.valid);
        CHECK(GameDataAccessor::instance()->game->quest_id == row.id);
        const auto& current = PlayerData().current_quest;
        // Searched by type, because the list can still hold the side quest and the position of the
        // new entry isn't fixed.
        const auto begun = std::ranges::find(current, int(row.type), &CurrentQuestParameter::questType);
        REQUIRE(begun != current.end());
        CHECK(begun->questId == row.id);
        // Starting a story quest keeps the progress of other quests.
        if (row.type == QuestTypes::Main) CHECK(QuestUtility::GetStep(20001) == 2);
        // Closing the menu by starting a quest must not call the end event that was passed to
        // Open().
        CHECK(game.ends == 0);
    }
}
