/*
 * Drives the equipment menu through simulated clicks and stick input, then compares what the game
 * shows and holds with what the local server has stored. The Wardrobe fixture builds a small
 * account on that server and loads it with Refresh; its helpers open the menu, choose a slot, put
 * a piece on and answer a question. A test must open the menu before it uses the slot helpers, and
 * must itself wait for a request to finish, because Put and Answer do not check the result. Faults
 * injected into the server, and counts of requests to "/party/changeEquip", show how a change ends
 * or that none was sent.
 */
#include "engine/ui/Build.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/MenuScene.h"
#include "game/field/main/MainUtility.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipMenuScene.h"
#include "game/menus/equipment/EquipStatusList.h"
#include "game/platform/BattlePower.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StatusItemCells.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "tests/support/InterruptedRequest.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

using Slots = std::vector<int64_t>;

// Haru wears equipment 1 and memory soul 7, Ren wears equipment 2. Equipment 3 to 5, of which 5 is the best,
// and memory soul 6 are unused.
struct Wardrobe : Game {
    explicit Wardrobe(engine::EngineOptions options = {})
        : Game(std::move(options)), player(NewPlayer(*this)) {
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "EquipMaster",
                          "EquipLevelMaster", "ExtraAbilityMaster"});
        // Indexed by equipInsId - 1, so piece 4 has 1000 and piece 5 has 40. The most experienced
        // piece is therefore not the best one.
        const int64_t exps[] = {100, 100, 0, 1000, 40, 0, 0};
        for (int64_t exp : exps) {
            // Ids follow the position in the list, starting at 1. Ids 1 to 5 get equipId 102001 to
            // 102005, while 6 and 7 get 102101 and 102102.
            const auto id = int64_t(player.info.equipList.size()) + 1;
            player.info.equipList.push_back(
                {.equipInsId = id, .equipId = (id < 6 ? 102000 : 102095) + int(id), .exp = exp});
        }
        // A worn piece is recorded twice, here and in the slots of detailList below, so the two
        // must agree. A test that changes one has to change the other.
        for (int worn : {1, 2, 7})
            player.info.equipList.at(size_t(worn) - 1).partyUseStatus = "0";
        player.info.styleList = {{.styleId = 1001}, {.styleId = 2001}};
        // The fields for ordinary slots end up at index 0 to 4 of Worn and those for memory souls
        // at 5 and 6, so Haru starts as {1, 0, 0, 0, 0, 7, 0}. The third entry has no style and is
        // an empty place in the party.
        player.info.partyList.at(0).detailList = {
            {.partyIndex = 0, .styleId = 1001, .slot1EquipInsId = 1, .memorySlot1EquipInsId = 7},
            {.partyIndex = 1, .styleId = 2001, .slot1EquipInsId = 2},
            {.partyIndex = 2}};
        player.info.tutorialFlagList.push_back(int(TipsType::EquipMenu));
        Refresh(*this);
    }
    EquipMenuScene& Open() {
        MenuManager::instance()->Open(MenuScene::Equip);
        // The scene can exist before it has faded in, so both its presence and full opacity are
        // awaited before anything is clicked.
        REQUIRE(Until([] {
            return Find<EquipMenuScene>() &&
                   Find<EquipMenuScene>()->_animationPlayer->object().GetRequired<CanvasGroup>().alpha == 1;
        }));
        StepFrames(30);
        return *Find<EquipMenuScene>();
    }
    // The slot is an index from 0 to 6 in the order of Worn. The returned list belongs to the open
    // selection, so a caller must look it up again once it may have closed.
    EquipList& Choose(EquipMenuScene& menu, int slot) {
        fingers.Click(*menu._currentEquipList->_cells.at(size_t(slot))->_button);
        StepFrames(40);
        REQUIRE(Find<EquipList>());
        return *Find<EquipList>();
    }
    // Selects the piece by its equipInsId, not by its position, and presses OK. It returns without
    // waiting for the outcome, which may be a request or, for a piece worn by someone else, a
    // question for Answer.
    void Put(EquipMenuScene& menu, int slot, int64_t piece) {
        EquipList& list = Choose(menu, slot);
        REQUIRE(list._list->MoveTo(piece));
        StepFrames(5);
        fingers.Click(*list._list->CellAt(list._list->CursorIndex())->_button);
        fingers.Click(*list._okButton);
    }
    // Waits for the question window first, so it can directly follow Put. The second button
    // confirms and the first declines.
    void Answer(bool yes) {
        auto& question = WaitForWindow<CommonWindow>();
        fingers.Click(yes ? *question._button2 : *question._button1);
        StepFrames(20);
    }
    // Reads the game's own copy of the party, not the server's account. The two can be compared by
    // calling this before and after Refresh.
    static Slots Worn(int member) {
        return PlayerData().party.at(0).party_style_parameters.at(size_t(member)).equip_instance_ids;
    }
    localserver::PlayerAccount& player;
};

}

TEST_CASE("the game and the server store the same equipment after a successful or failed change") {
    struct Change {
        const char* name;
        void (*make)(Wardrobe& game, EquipMenuScene& menu);
        // Expected slots after a successful change. Ren keeps piece 2 unless a case says
        // otherwise, so only the case that takes it from Ren spells out the second list.
        Slots haru, ren = {2, 0, 0, 0, 0, 0, 0};
    };
    const Change changes[] = {
        {"put on", [](Wardrobe& game, EquipMenuScene& menu) { game.Put(menu, 2, 3); }, {1, 0, 3, 0, 0, 7, 0}},
        {"put on in another's place",
         [](Wardrobe& game, EquipMenuScene& menu) { game.Put(menu, 0, 3); },
         {3, 0, 0, 0, 0, 7, 0}},
        {"a memory soul",
         [](Wardrobe& game, EquipMenuScene& menu) { game.Put(menu, 6, 6); },
         {1, 0, 0, 0, 0, 7, 6}},
        {"taken from a friend",
         [](Wardrobe& game, EquipMenuScene& menu) {
             game.Put(menu, 1, 2);
             game.Answer(true);
         },
         {1, 2, 0, 0, 0, 7, 0},
         {0, 0, 0, 0, 0, 0, 0}},
        {"taken off",
         [](Wardrobe& game, EquipMenuScene& menu) {
             game.fingers.Click(*game.Choose(menu, 5)._removeButton);
         },
         {1, 0, 0, 0, 0, 0, 0}},
        {"all taken off",
         [](Wardrobe& game, EquipMenuScene& menu) { game.fingers.Click(*menu._resetButton); },
         {0, 0, 0, 0, 0, 0, 0}},
        {"the best",
         [](Wardrobe& game, EquipMenuScene& menu) { game.fingers.Click(*menu._recommendButton); },
         {5, 4, 3, 1, 0, 7, 6}},
    };
    // The faults name the path of the change request, so other requests are left alone; the path
    // "-" in the first entry stands for a run without a fault. With a lost reply or a delay the
    // server still carries out the change, hence is_done is true there.
    const struct {
        const char* name;
        localserver::Fault fault;
        // Whether the server has carried out the change.
        bool is_done;
    } ends[] = {{"done", {.path = "-"}, true},
                {"refused", {.path = "/party/changeEquip", .code = "1002"}, false},
                {"reply lost", {.path = "/party/changeEquip", .cut = 0}, true},
                {"left in the middle", {.path = "/party/changeEquip", .delay = 0.5}, true}};
    // Each pairing gets a new Wardrobe, because a change or an injected fault would otherwise
    // carry over into the next one.
    for (const Change& change : changes)
        for (const auto& end : ends) {
            CAPTURE(change.name);
            CAPTURE(end.name);
            Wardrobe game;
            EquipMenuScene& menu = game.Open();
            const Slots before = game.Worn(0);
            game.server.api.InjectFault(end.fault);
            change.make(game, menu);
            // Further presses and the back button are ignored while the request runs.
            if (end.fault.delay > 0) {
                game.fingers.Click(*menu._resetButton);
                game.fingers.Click(*menu._backButton->_button);
            }
            // If the reply was lost, retry. If the server refused the change, close the error message.
            if (end.fault.cut == 0) game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
            if (!end.fault.code.empty()) game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
            // A change made in the list keeps the list busy, one made by the menu's own buttons
            // keeps the menu busy. The list is looked up on each poll because it may close in the
            // meantime.
            REQUIRE(game.Until([&] {
                const EquipList* list = Game::Find<EquipList>();
                return !(list ? list->IsBusy() : menu.IsBusy());
            }));
            game.StepFrames(40);
            // After a lost reply the request is sent twice, and the result must still equal that
            // of one change. After a refusal the game must hold the slots from before the click.
            CHECK(game.Worn(0) == (end.is_done ? change.haru : before));
            if (end.is_done) CHECK(game.Worn(1) == change.ren);
            for (int slot = 0; slot < 7; ++slot)
                CHECK(menu._currentEquipList->_cells.at(size_t(slot))->_emptyImage->ActiveSelf() ==
                      (game.Worn(0).at(size_t(slot)) == 0));
            // Copies are needed because Refresh replaces the game's data with the server's. Equal
            // slots before and after mean that both sides had stored the same.
            const Slots worn[] = {game.Worn(0), game.Worn(1)};
            Refresh(game);
            CHECK(game.Worn(0) == worn[0]);
            CHECK(game.Worn(1) == worn[1]);
            CHECK(PlayerData().equipments.size() == 7);
        }
}

TEST_CASE("if the program ends during a change of equipment, the change is made completely or not at all") {
    using Change = void (*)(Wardrobe& game, EquipMenuScene& menu);
    // Both changes touch several values at once: the first empties Ren's slot and fills Haru's,
    // the second fills several slots. A change applied by halves would therefore be visible.
    const std::pair<const char*, Change> changes[] = {{"taken from a friend",
                                                       [](Wardrobe& game, EquipMenuScene& menu) {
                                                           game.Put(menu, 1, 2);
                                                           game.Answer(true);
                                                       }},
                                                      {"the best", [](Wardrobe& game, EquipMenuScene& menu) {
                                                           game.fingers.Click(*menu._recommendButton);
                                                       }}};
    for (const auto& [name, change] : changes) {
        CAPTURE(name);
        CheckInterruptedRequest<Wardrobe>("/party/changeEquip",
                                          [&](Wardrobe& game) { change(game, game.Open()); });
    }
}

TEST_CASE("the button for recommended equipment changes nothing if that equipment is already worn") {
    Wardrobe game;
    EquipMenuScene& menu = game.Open();
    game.fingers.Click(*menu._recommendButton);
    // Not being busy is not enough, as that could also hold before the change has arrived. Piece 5
    // in the first slot proves that the recommendation was put on.
    REQUIRE(game.Until([&] { return !menu.IsBusy() && Wardrobe::Worn(0).at(0) == 5; }));
    CHECK_FALSE(Game::Find<Toast>());
    const size_t calls = game.server.api.CountRequests("/party/changeEquip");
    game.fingers.Click(*menu._recommendButton);
    CHECK(game.Until([] { return Game::Find<Toast>() && Game::Find<Toast>()->IsBusy(); }));
    CHECK(game.server.api.CountRequests("/party/changeEquip") == calls);
}

TEST_CASE("recommended equipment never lowers the character's power") {
    Wardrobe game;
    // Haru wears five strong pieces of equipment at level 1. The pieces with the ids 13 to 17 have a higher
    // level but are weaker, so the game must not recommend these pieces.
    localserver::PlayerAccount& player = game.player;
    // The ids continue after the seven pieces of the fixture. Ids 8 to 12 are marked as worn and
    // get their slots below; 13 to 17 stay free.
    for (int64_t id = 8; id < 18; ++id)
        player.info.equipList.push_back({.equipInsId = id,
                                         .equipId = id < 13 ? 102005 : 102007,
                                         .exp = id < 13 ? 0 : 100,
                                         .partyUseStatus = id < 13 ? "0" : ""});
    auto& haru = player.info.partyList.at(0).detailList.at(0);
    haru.slot1EquipInsId = 8;
    haru.slot2EquipInsId = 9;
    haru.slot3EquipInsId = 10;
    haru.slot4EquipInsId = 11;
    haru.slot5EquipInsId = 12;
    // Piece 1 has just lost its slot to piece 8, so its mark as worn must go too.
    player.info.equipList.at(0).partyUseStatus.clear();
    Refresh(game);
    const auto power = [] { return SystemUtility::CalcPartyBattlePower(1001, 0, 0); };
    const int before = power();
    EquipMenuScene& menu = game.Open();
    // Power may rise, so the check is not for equality: the free piece 5 has the same equipId as 8
    // to 12 but more experience.
    const auto dress = [&] {
        game.fingers.Click(*menu._recommendButton);
        REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
        CHECK(power() >= before);
    };
    dress();
    game.fingers.Click(*menu._resetButton);
    // Waiting for lower power makes sure that the pieces are really off, so the second round
    // starts from empty slots instead of repeating the first.
    REQUIRE(game.Until([&] { return !menu.IsBusy() && power() < before; }));
    dress();
}

TEST_CASE("while the equipment list is closing, the list's OK button has no effect") {
    Wardrobe game;
    EquipMenuScene& menu = game.Open();
    game.Put(menu, 2, 3);
    REQUIRE(game.Until([] { return Wardrobe::Worn(0).at(2) == 3; }));
    const size_t calls = game.server.api.CountRequests("/party/changeEquip");
    // Presses OK until the list no longer exists, which covers the whole closing phase. The list
    // is searched for before each click because the previous pointer may no longer be valid.
    while (const EquipList* list = Game::Find<EquipList>())
        game.fingers.Click(*list->_okButton);
    // Gives a request started by a late click time to reach the server before the count is
    // compared.
    game.StepFrames(60);
    CHECK(game.server.api.CountRequests("/party/changeEquip") == calls);
    CHECK(game.Worn(0).at(2) == 3);
}

TEST_CASE("equipment stays unchanged if the player declines to take an item from another party member") {
    Wardrobe game;
    EquipMenuScene& menu = game.Open();
    const size_t calls = game.server.api.CountRequests("/party/changeEquip");
    game.Put(menu, 1, 2);
    game.Answer(false);
    game.StepFrames(40);
    // Declining leaves the list open, so it is closed here with the back button. The list is then
    // opened again to try the cancel button as well, and neither way may send a request.
    game.fingers.Click(*Game::Find<EquipList>()->_backButton->_button);
    game.StepFrames(40);
    CHECK_FALSE(Game::Find<EquipList>());
    game.fingers.Click(*game.Choose(menu, 1)._cancelButton);
    game.StepFrames(40);
    CHECK_FALSE(Game::Find<EquipList>());
    CHECK(game.server.api.CountRequests("/party/changeEquip") == calls);
}

TEST_CASE("the right stick scrolls the list of extra abilities only while the list is shown") {
    Wardrobe game;
    const EquipMenuScene& menu = game.Open();
    ScrollView& abilities = *menu._equipStatusList->_equipExtraAbilityList;
    // Adds content 2000 high so that the list has something to scroll, whatever abilities the worn
    // pieces have.
    ui::Sized(ui::Area(*abilities.content, "Many"), {-1, 2000});
    Pad pad(game);
    game.StepFrames(5);
    menu._tab->Select(1);
    game.StepFrames(2);
    REQUIRE(abilities.MaxOffset().y > 0);
    pad.Press("rightStick/down");
    const float offset = abilities.Offset().y;
    CHECK(offset > 0);
    menu._tab->Select(0);
    pad.Press("rightStick/down");
    // The offset must be exactly the one reached before the tab change, as any movement would mean
    // that the hidden list still listens to the stick.
    CHECK(abilities.Offset().y == offset);
}

TEST_CASE("if a filter hides the selected equipment, the first item is selected") {
    Wardrobe game;
    EquipList& list = game.Choose(game.Open(), 1);
    REQUIRE(list._list->MoveTo(3));
    // The cursor must start away from the top, or finding it at index 0 later would prove nothing.
    REQUIRE(list._list->CursorIndex() > 1);
    // This filter hides equipment of rarity 2.
    GameDataAccessor::instance()->temp->equip_filter.at(0) = 1 << 7;
    // The filter was written straight into the data, so a press on the sort order button is used
    // to make the list apply it.
    game.fingers.Click(*list._sortFilterButtons->GetSortAscAndDesButton());
    CHECK(list._list->Items().size() == 3);
    CHECK(list._list->CursorIndex() == 0);
}

TEST_CASE("the stats shown in the equipment menu are those used in battle") {
    Wardrobe game;
    EquipMenuScene& menu = game.Open();
    const auto shown = [&] {
        std::vector<std::string> texts;
        for (const auto& status : menu._equipStatusList->_statuses)
            texts.push_back(status->_statusCountLabel->text);
        return texts;
    };
    // Builds the party parameters anew on each call, so the values reflect what Haru wears at that
    // moment.
    const auto fought = [] {
        MainUtility::CreatePartyParameter(true);
        const BattleParameter& haru = *GameDataAccessor::instance()->game->party.at(0);
        return std::pair(haru.GetHp(), haru.GetAtk());
    };
    const auto before = shown();
    EquipList& list = game.Choose(menu, 1);
    REQUIRE(list._list->MoveTo(4));
    game.fingers.Click(*list._list->CellAt(list._list->CursorIndex())->_button);
    // Taken after the piece is selected but before OK, so this is the preview. It must differ from
    // the earlier texts, or the later comparisons could pass without any change of stats.
    const auto promised = shown();
    CHECK(promised != before);
    game.fingers.Click(*list._okButton);
    REQUIRE(game.Until([&] { return game.Worn(0).at(1) == 4; }));
    game.StepFrames(40);
    CHECK(shown() == promised);
    const auto [hp, attack] = fought();
    CHECK(promised.at(0) == LocalizeManager::instance()->ToStringInteger(hp));
    CHECK(promised.at(1) == LocalizeManager::instance()->ToStringInteger(attack));
}

TEST_CASE("arrows switch between the party members, and are hidden if the party has only one member") {
    Wardrobe game;
    bool is_alone = false;
    SUBCASE("the party has two members") {}
    SUBCASE("the party has only one member") {
        is_alone = true;
        // The fixture has already loaded two members, so the emptied second place reaches the game
        // only through another Refresh.
        game.player.info.partyList.at(0).detailList.at(1) = {.partyIndex = 1};
        Refresh(game);
    }
    EquipMenuScene& menu = game.Open();
    CHECK(menu._styleChangeRightButton->IsActive() != is_alone);
    if (is_alone) return;
    for (const auto& button : {menu._styleChangeRightButton, menu._styleChangeLeftButton}) {
        const int before = menu.Wearer().style_id;
        game.fingers.Click(*button);
        // The two style ids add up to 3002, so the subtraction gives the other member: 3002 - 1001
        // = 2001 for the right arrow, then 3002 - 2001 = 1001 for the left.
        CHECK(menu.Wearer().style_id == 3002 - before);
    }
}
