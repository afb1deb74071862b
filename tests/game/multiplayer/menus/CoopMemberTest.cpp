/*
 * Drives the co-op member page with simulated touches and gamepad presses against a local server.
 * CoopMemberGame fills in an account, loads it into the game and opens the page; its helpers go
 * into a sub-page, make a change and come back to the member page. The tests then compare the
 * member on the server with the game's temporary copy and with the marks on the equipment. Choices
 * of style, equipment and abilities wait for the page's change button, while a costume is
 * confirmed in its own menu and is kept without that button.
 */
#include "game/core/MenuScene.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipList.h"
#include "game/menus/styles/CostumeMenuScene.h"
#include "game/menus/styles/CostumePages.h"
#include "game/multiplayer/menus/MultiCoopEquipMenuScene.h"
#include "game/multiplayer/menus/MultiplayPartyMemberSelect.h"
#include "game/net/api/CoopAPI.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

using CoopStyle = ClientAPI::ResponseCoopQuestList::StyleDetailData;
// The one passive skill that the constructor gives to the player's characters. The starting member
// has it set too, which is why expected texts such as "1001 wears 1 and can 10028" end with it.
constexpr int learned = 10028;

// The player's co-op member is style 1001 with one piece of equipment. The page for changing the member is
// open.
struct CoopMemberGame : Game {
    // The base class Game is complete before the members are initialized, so NewPlayer can already
    // use it. In the body, the account must be filled in before Refresh and the quest list
    // request, and the page is opened last, when the game has its data.
    CoopMemberGame() : player(NewPlayer(*this)) {
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "SkillSetMaster",
                          "AbilityMaster", "PotentialReleaseMaster", "EquipMaster", "EquipLevelMaster",
                          "ExtraAbilityMaster"});
        CompleteTutorials(player);
        // The tests go from the member page into both the ability menu and the equipment menu.
        for (TipsType tutorial : {TipsType::AbilityMenu, TipsType::EquipMenu})
            player.info.tutorialFlagList.push_back(int(tutorial));
        player.info.styleList = {{.styleId = 1001}, {.styleId = 2001}};
        // Piece 1 starts out worn and piece 2, which has no partyUseStatus, starts out free.
        // IsMarked tells them apart by this field.
        player.info.equipList = {{.equipInsId = 1, .equipId = 102001, .partyUseStatus = "300"},
                                 {.equipInsId = 2, .equipId = 102002}};
        for (auto& character : player.info.characterList)
            character.passiveSkillList = {{learned, 1}};
        // The slot refers to equipInsId 1 above, so the member and the mark on that piece agree
        // from the start.
        player.coop.styles = {{.styleId = 1001, .slot1EquipInsId = 1, .abilityIdList = {learned}}};
        Refresh(*this);
        REQUIRE(Call(*this, NewRequest<ClientAPI::MultiCoopQuestListApi>()));
        Open();
    }
    // Tests also call this to reopen the page after it has closed. The reference in page is null
    // by then, so it has to be set again.
    void Open() {
        MenuManager::instance()->Open(MenuScene::MultiplayParty);
        page = &Usable<MultiplayPartyMemberSelect>();
    }
    // Waits until a page of this type exists and accepts input, and fails the test otherwise. The
    // page is looked up anew on every try, as it may not exist yet when the wait begins. The
    // result is a plain reference; a caller that must notice the page closing keeps a Ref, as
    // PutOn does.
    template <class Page> Page& Usable() {
        REQUIRE(Until(
            [] { return Find<Page>() && InteractivityOf(Find<Page>()->object()) == Interactivity::Usable; }));
        StepFrames(5);
        return *Find<Page>();
    }
    void Press(const Ref<CustomButton>& button) {
        fingers.Click(*button);
        StepFrames(5);
    }
    // Looks up the style's position among the items and presses the cell with the same index. The
    // style must be in the list, as a missing one would give an index just past the last item.
    void Choose(int style) {
        const auto& styles = page->_scrollView->Items();
        const auto found = std::ranges::find(styles, style, &PartyMemberSelectCellData::sortStyleId);
        Press(page->_scrollView->CellAt(int(found - styles.begin()))->_button);
    }
    // Puts the second piece of equipment into the first slot.
    void SetEquipment() {
        Press(page->_equipButton);
        auto& menu = Usable<MultiCoopEquipMenuScene>();
        StepFrames(60);
        // Cell 0 is the first slot. The list that it brings up belongs to the same menu, so it is
        // waited for through its own state and not with Usable.
        Press(menu._currentEquipList->_cells.at(0)->_button);
        const auto& list = *menu._equipListView;
        REQUIRE(Until(
            [&] { return list.IsActive() && InteractivityOf(list.object()) == Interactivity::Usable; }));
        StepFrames(5);
        const auto& pieces = list._list->Items();
        // The 2 is an equipInsId, not a position. The position comes from the search, so the test
        // doesn't depend on how the list is sorted.
        const auto wanted = std::ranges::find(pieces, 2, &EquipListCellData::instance_id);
        Press(list._list->CellAt(int(wanted - pieces.begin()))->_button);
        Press(list._okButton);
        // The OK button closes just the list. The menu around it stays open until its back button
        // is pressed, and both closings are waited for in turn.
        REQUIRE(Until([&] { return !list.IsActive(); }));
        StepFrames(40);
        Press(menu._backButton->_button);
        REQUIRE(Until([] { return !Find<MultiCoopEquipMenuScene>(); }));
        Usable<MultiplayPartyMemberSelect>();
    }
    // Puts on a costume, and confirms the question about it.
    void PutOn(int costume) {
        Press(page->_dressUpButton);
        // Kept in a Ref because the wait near the end asks whether the menu is gone, which a plain
        // reference couldn't tell.
        const Ref<CostumeMenuScene> menu = &Usable<CostumeMenuScene>();
        StepFrames(60);
        Press(menu->_styleButton);
        auto& top = Usable<CostumeSelectTop>();
        StepFrames(60);
        const auto& costumes = *top._costumeSelectList;
        // The list brings its own projection from an item to its costume id.
        const auto wanted = std::ranges::find(costumes.Items(), costume, costumes.id);
        Press(costumes.CellAt(int(wanted - costumes.Items().begin()))->_button);
        Press(top._decideButton);
        Press(WaitForWindow<CommonWindow>()._button2);
        // The costume menu stayed alive under the selection page. It has to accept input again
        // before its back button can be pressed.
        REQUIRE(Until([&] { return InteractivityOf(menu->object()) == Interactivity::Usable; }));
        StepFrames(60);
        Press(menu->_backButton->_button);
        REQUIRE(Until([&] { return !menu; }));
        Usable<MultiplayPartyMemberSelect>();
        StepFrames(40);
    }
    // Waits until the page has closed or can be used again. Closes messages meanwhile.
    void Settle() {
        REQUIRE(Until([&] {
            // Each try first closes a message, if there is one and input is enabled, and then
            // looks at the page. The second button is used when the first isn't active, so
            // messages with a single button are covered whichever one they show. The page is
            // tested for null before it is used, since a successful change closes it.
            if (const auto* told = Find<CommonWindow>(); told && CustomButton::InputEnabled())
                fingers.Click(told->_button1->IsActive() ? *told->_button1 : *told->_button2);
            return !page || (!page->IsBusy() && page->IsActive());
        }));
        StepFrames(40);
    }
    // Puts a style into one line, so that server and game can be compared with a single check and
    // a failure is easy to read. An empty slot shows as 0. Without abilities the text ends in a
    // space, as in "2001 wears 0 and can ", and the expected texts must include that space.
    static std::string Describe(const CoopStyle& style) {
        return fmt::format("{} wears {} and can {}", style.styleId, style.slot1EquipInsId,
                           fmt::join(style.abilityIdList, " "));
    }
    static std::string MemberInGame() {
        return Describe(GameDataAccessor::instance()->temp->multicoop_style_data);
    }
    std::string MemberOnServer() const { return Describe(player.coop.styles.at(0)); }
    // Whether this piece is marked as worn.
    static bool IsMarked(int64_t piece) {
        // Any text in the status counts as a mark. The piece must be one that the player owns, as
        // the result of the lookup is used directly.
        return !GameDataAccessor::instance()->GetEquipParameter(piece)->partyUseStatus.empty();
    }

    localserver::PlayerAccount& player;
    // Turns null when the page closes. The tests use this to tell a completed change from a
    // refused one.
    Ref<MultiplayPartyMemberSelect> page;
};

}

TEST_CASE("the player's choice of a co-op character and equipment is saved only after a confirmation") {
    struct Row {
        int style;
        bool changes_equipment;
        // Empty for no fault, "refused" for an error code from the server, or "lost" for a
        // response that is cut off. The path names the request that is affected.
        const char* trouble;
        const char* path;
        const char* after;
    };
    // Style and equipment are sent as separate requests, the style first. If the style is refused,
    // the member stays "1001 wears 1 and can 10028". If the equipment is refused, the new style is
    // already saved, so the result is "2001 wears 0 and can ". A newly chosen style has neither
    // equipment nor abilities.
    for (const Row& row : {Row{1001, false, "", "", "1001 wears 1 and can 10028"},
                           {2001, false, "", "", "2001 wears 0 and can "},
                           {1001, true, "", "", "1001 wears 2 and can 10028"},
                           {2001, true, "", "", "2001 wears 2 and can "},
                           {2001, true, "refused", "/coop/changeStyle", "1001 wears 1 and can 10028"},
                           {2001, true, "refused", "/coop/changeEquipment", "2001 wears 0 and can "},
                           {1001, true, "lost", "/coop/changeEquipment", "1001 wears 2 and can 10028"}}) {
        CAPTURE(row.style);
        CAPTURE(row.changes_equipment);
        CAPTURE(row.path);
        CoopMemberGame game;
        const std::string before = CoopMemberGame::MemberInGame();
        if (row.style != 1001) game.Choose(row.style);
        if (row.changes_equipment) game.SetEquipment();
        // Nothing is sent before the player confirms.
        CHECK(game.MemberOnServer() == before);
        // The two paths in the table, changeStyle and changeEquipment, both begin with this text.
        const int asked = game.server.api.CountRequests("/coop/change");
        CHECK(asked == 0);
        const bool isRefused = std::string_view(row.trouble) == "refused";
        if (isRefused) game.server.api.InjectFault({.path = row.path, .code = "1002"});
        // The row expects piece 2 on the server, so the change has been made there even though the
        // game doesn't get the answer.
        if (std::string_view(row.trouble) == "lost")
            game.server.api.InjectFault({.path = row.path, .cut = 0});
        // The second click stands for an impatient player and must change nothing. If it sent the
        // changes again, a refused row would end with the complete change and not with the partial
        // one in the table.
        game.fingers.Click(*game.page->_changeButton);
        game.fingers.Click(*game.page->_changeButton);
        game.Settle();
        CHECK(game.MemberOnServer() == row.after);
        // This must hold after a refusal or a lost answer too, when the game can't simply assume
        // that its own choice was saved.
        CHECK(CoopMemberGame::MemberInGame() == game.MemberOnServer());
        CHECK(bool(game.page) == isRefused);
        // After a refusal, the player can confirm again, and the changes are still there.
        if (isRefused) {
            game.fingers.Click(*game.page->_changeButton);
            game.Settle();
            // The fault was used up by the first attempt. Both refused rows choose style 2001 and
            // piece 2, so one fixed text fits them.
            CHECK(game.MemberOnServer() == "2001 wears 2 and can ");
            CHECK(CoopMemberGame::MemberInGame() == game.MemberOnServer());
        }
        const auto& worn = game.player.coop.styles.at(0);
        // The marks must follow the saved slot. When piece 2 has replaced piece 1, the mark on 1
        // must be gone, and when the slot is 0, neither piece may have one.
        for (int64_t piece : {1, 2})
            CHECK(CoopMemberGame::IsMarked(piece) == (worn.slot1EquipInsId == piece));
    }
}

TEST_CASE("an ability removed from the co-op character doesn't come back when the player reopens the page") {
    CoopMemberGame game;
    // Opens the ability page, runs the given change on it and goes back. The wait in between lets
    // a change finish before the back button is pressed.
    const auto look_at_abilities = [&](auto change) {
        game.Press(game.page->_abilitySetButton);
        auto& page = game.Usable<MultiCoopAbilitySetTop>();
        change(page);
        REQUIRE(game.Until([&] { return !page.IsBusy(); }));
        game.Press(page._backButton->_button);
        game.Usable<MultiplayPartyMemberSelect>();
    };
    look_at_abilities([&](MultiCoopAbilitySetTop& page) {
        game.Press(page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>()->_button);
        game.Press(game.Usable<PartyMenuSelectAbilityTop>()._removeButton);
    });
    // This visit changes nothing. If opening the page brought back the saved abilities, 10028
    // would turn up again in the check below.
    look_at_abilities([](auto&) {});
    game.fingers.Click(*game.page->_changeButton);
    REQUIRE(game.Until([&] { return !game.page; }));
    // The removed ability leaves a 0 in its place and the list keeps its length, so the text ends
    // in "can 0".
    CHECK(game.MemberOnServer() == "1001 wears 1 and can 0");
}

TEST_CASE("pressing down on the gamepad moves the cursor from the list of abilities to the ability slots") {
    CoopMemberGame game;
    game.Press(game.page->_abilitySetButton);
    const auto& page = game.Usable<MultiCoopAbilitySetTop>();
    Pad pad(game);
    game.StepFrames(40);
    const auto focused = [&] { return page.object().GetRequired<PageCursor>().Focused(); };
    // Presses down until the focus leaves the cells of the ability list, so the test doesn't
    // depend on how many rows there are.
    while (focused()->GetInParents<PartyMenuStyleAbilityCell>())
        pad.Press("dpad/down");
    // Pressing a slot opens the selection page, as in the test above, so its appearance shows that
    // the cursor has reached a slot.
    pad.Press("buttonSouth");
    game.Usable<PartyMenuSelectAbilityTop>();
}

TEST_CASE("changes to the equipment of the co-op character are discarded unless the player confirms them") {
    CoopMemberGame game;
    // Worn equipment, which can't be used up as material for upgrades.
    const auto worn = [] {
        std::vector<int64_t> pieces;
        for (const auto& piece : EquipUpgradeCellData::Owned())
            if (piece.isEquip) pieces.push_back(piece.instance_id);
        return pieces;
    };
    CHECK(worn() == std::vector<int64_t>{1});
    game.SetEquipment();
    // While the choice is open, both pieces count as worn: 1 is still on the saved member, and 2
    // is chosen on the page.
    CHECK(worn() == std::vector<int64_t>{1, 2});
    CHECK(game.page->GetPower(1001) != 0);
    game.fingers.Click(*game.page->_backButton->_button);
    REQUIRE(game.Until([&] { return !game.page; }));
    game.StepFrames(40);
    CHECK(worn() == std::vector<int64_t>{1});
    game.Open();
    // The reopened page starts from the saved member again. Confirming it without a new choice
    // must not send any request.
    game.fingers.Click(*game.page->_changeButton);
    REQUIRE(game.Until([&] { return !game.page; }));
    CHECK(game.MemberOnServer() == "1001 wears 1 and can 10028");
    CHECK(game.server.api.CountRequests("/coop/change") == 0);
}

TEST_CASE("the character chosen for co-op keeps the confirmed costume when the player leaves the menu") {
    constexpr int happi = 1011, robe = 2011;
    CoopMemberGame game;
    UseMasterContent({"CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
    game.player.info.costumeList = {1001, happi, 2001, robe};
    // The costumes and their tables were added after the constructor had loaded the account, so
    // the game needs to load it again.
    Refresh(game);
    const auto is_dressed_in = [&](int costume) {
        game.Press(game.page->_equipButton);
        auto& menu = game.Usable<MultiCoopEquipMenuScene>();
        // This is a copy, as the menu is gone by the time the costumes are compared. The size is
        // tested first, so that worn[0] is read only if it exists.
        const auto worn = menu.Wearer().costume_datas;
        game.StepFrames(60);
        game.Press(menu._backButton->_button);
        REQUIRE(game.Until([] { return !Game::Find<MultiCoopEquipMenuScene>(); }));
        game.Usable<MultiplayPartyMemberSelect>();
        return worn.size() == 1 && worn[0].costumeId == costume;
    };
    game.PutOn(happi);
    CHECK(is_dressed_in(happi));
    // Select style 2001 and change its costume, but leave the menu without confirming the style.
    game.Choose(2001);
    game.PutOn(robe);
    CHECK(is_dressed_in(robe));
    game.fingers.Click(*game.page->_backButton->_button);
    REQUIRE(game.Until([&] { return !game.page; }));
    // Leaving without confirmation drops style 2001, but the costume of style 1001 was confirmed
    // in its own menu and must remain, both on the server and in the game.
    for (const CoopStyle& style :
         {game.player.coop.styles.at(0), GameDataAccessor::instance()->temp->multicoop_style_data}) {
        CHECK(style.styleId == 1001);
        REQUIRE(style.costumeList.size() == 1);
        CHECK(style.costumeList[0].costumeId == happi);
    }
}

TEST_CASE("the co-op member's pages have no buttons for tips and the gallery") {
    CoopMemberGame game;
    CHECK_FALSE(game.page->_tipsButton->IsActive());
    game.Press(game.page->_equipButton);
    auto& menu = game.Usable<MultiCoopEquipMenuScene>();
    game.StepFrames(60);
    PressKey(game, "<Keyboard>/upArrow");
    // Indexes start at 0, so this is the first cell after the normal slots. It opens the list of
    // memory souls and not that of ordinary equipment.
    game.Press(menu._currentEquipList->_cells.at(GameDefine::EQUIP_NORMAL_MAX)->_button);
    const auto& souls = *menu._equipMemorySoulListView;
    REQUIRE(game.Until(
        [&] { return souls.IsActive() && InteractivityOf(souls.object()) == Interactivity::Usable; }));
    game.StepFrames(5);
    // Here the button doesn't exist at all, whereas the tips button above exists but is inactive.
    // That is why the two checks differ.
    CHECK_FALSE(menu._equipMemorySoulListView.As<EquipMemorySoulList>()->_galleryButton);
    CHECK(SolvaneActionsAssessor::instance()->GetCurrentControllerData()->KeyGuideType_() ==
          KeyGuideType::EquipChangeSelect3);
}
