/*
 * Drives the party menu by touch, keyboard and gamepad against a local test server, and compares
 * the party held by the game with the one on the server. MemberGame prepares an account and opens
 * the menu, and AbilityGame adds learned abilities on top of that. A typical test edits the
 * account, calls Refresh so that the game sees the edit, opens a page and clicks. It then calls
 * Settle, which lets the request finish, before it compares anything. Server faults have to be
 * injected before the click that sends the request.
 */
#include "game/core/MenuScene.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/input/PageCursor.h"
#include "game/menus/growth/AbilityPopups.h"
#include "game/menus/party/AbilitySetTop.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/styles/CostumeMenuScene.h"
#include "game/menus/styles/CostumePages.h"
#include "game/menus/styles/StyleUpgradeMenuScene.h"
#include "game/platform/GameDefine.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/TipsType.h"
#include "tests/support/InterruptedRequest.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

using Member = ClientAPI::UserInfo::PartyDetailData;

// Opens the party menu, with `members` as the player's first party.
struct MemberGame : Game {
    // The base class is built first, because NewPlayer needs a running game. The account is then
    // filled completely before Refresh, and Refresh comes before the menu opens, so the menu
    // starts with the edited party.
    explicit MemberGame(std::vector<Member> members, engine::EngineOptions options = {})
        : Game(std::move(options)), player(NewPlayer(*this)) {
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "SkillSetMaster",
                          "AbilityMaster", "PotentialReleaseMaster", "AbilityLevelCurrencyMaster",
                          "SkillItemMaster", "SkillLevelMaster"});
        CompleteTutorials(player);
        player.info.tutorialFlagList.push_back(int(TipsType::AbilityMenu));
        player.info.styleList.clear();
        // The styles that the tests put into parties come from this list. 1001 and 1002 belong to
        // the same character, which the replacement case in `newMembers` relies on.
        for (int style : {1001, 1002, 2001, 2002, 3001, 4001})
            player.info.styleList.push_back({.styleId = style});
        player.info.partyList.at(0).detailList = std::move(members);
        Refresh(*this);
        MenuManager::instance()->Open(MenuScene::Party);
        REQUIRE(Until([] { return Find<PartyMenuScene>(); }));
        StepFrames(40);
    }
    // Takes the button as a pointer to member, so one function can open different pages from any
    // member slot. A page can exist before it accepts input, so the wait also asks for Usable;
    // clicks made earlier could be lost.
    template <class Page> Page& Open(int member, Ref<CustomButton> PartyMenuMemberInfo::* button) {
        fingers.Click(*(*Find<PartyMenuScene>()->_partyMenuMemberInfos.at(size_t(member)).*button));
        REQUIRE(Until(
            [] { return Find<Page>() && InteractivityOf(Find<Page>()->object()) == Interactivity::Usable; }));
        StepFrames(5);
        return *Find<Page>();
    }
    // An empty slot offers a different button from an occupied one, though both lead to the same
    // page.
    PartyMemberSelect& Change(int member) {
        const auto& info = *Find<PartyMenuScene>()->_partyMenuMemberInfos.at(size_t(member));
        return Open<PartyMemberSelect>(member, info.IsEmpty() ? &PartyMenuMemberInfo::_emptyButton
                                                              : &PartyMenuMemberInfo::_changeButton);
    }
    // The style must be in the list as currently filtered. Otherwise `found` is the end of the
    // list and the index lies one past the last cell.
    void Choose(PartyMemberSelect& page, int style) {
        const auto& styles = page._scrollView->Items();
        const auto found = std::ranges::find(styles, style, &PartyMemberSelectCellData::sortStyleId);
        fingers.Click(*page._scrollView->CellAt(int(found - styles.begin()))->_button);
        StepFrames(5);
    }
    // Waits until the page is idle, and closes all messages meanwhile.
    void Settle(const MenuPage& page) {
        REQUIRE(Until([&] {
            // Messages are clicked only while input is enabled. The first button is preferred, and
            // the second is used when a message doesn't show the first.
            if (const auto* told = Find<CommonWindow>(); told && CustomButton::InputEnabled())
                fingers.Click(told->_button1->IsActive() ? *told->_button1 : *told->_button2);
            return !page.IsBusy();
        }));
        // The extra frames let things come to rest after the request, since callers check right
        // away whether the page is still active.
        StepFrames(40);
    }

    // Describes a party member as text, with abilities, equipment and costumes.
    static std::string Describe(const Member& member) {
        // The first member of Party(1001, 2001, 3001) becomes "1001 [7] 0 9001+": style, abilities
        // in brackets, equipment, then costumes. A plus marks a costume whose `dress` is set.
        std::string all = fmt::format("{} [{}]", member.styleId, fmt::join(member.passiveSkillIdList, " "));
        all += fmt::format(" {}", member.slot1EquipInsId);
        for (const auto& costume : member.costumeList)
            all += fmt::format(" {}{}", costume.costumeId, costume.dress ? "+" : "");
        return all + "\n";
    }
    // Converts the game's own members to the server's type, so that both sides pass through
    // Describe and can be compared as plain text.
    static std::string MembersInGame() {
        std::string all;
        const auto& members = PlayerData().party.at(0).party_style_parameters;
        for (int i = 0; i < int(members.size()); ++i)
            all += Describe(members[size_t(i)].ToData(i));
        return all;
    }
    std::string MembersOnServer() const {
        // Members are placed by `partyIndex`, so their order in the server's list doesn't matter.
        // A slot missing from the list keeps a default member, and an index outside 0 to 2 throws.
        std::array<Member, 3> members = {};
        for (const Member& member : player.info.partyList.at(0).detailList)
            members.at(size_t(member.partyIndex)) = member;
        std::string all;
        for (const Member& member : members)
            all += Describe(member);
        return all;
    }
    // Gives just the style of each slot in order, with 0 for an empty slot.
    std::vector<int> Styles() const {
        std::vector<int> styles;
        for (const PartyStyleParameter& member : PlayerData().party.at(0).party_style_parameters)
            styles.push_back(member.style_id);
        return styles;
    }

    // The account on the test server. Requests change it, and tests edit it directly; a direct
    // edit reaches the game's data only through Refresh.
    localserver::PlayerAccount& player;
};

// Only the first member gets an ability and a costume, whatever its style is. This makes it
// visible whether they move along with a member or stay behind in the slot.
std::vector<Member> Party(int first, int second, int third) {
    return {{.partyIndex = 0, .styleId = first, .passiveSkillIdList = {7}, .costumeList = {{9001, true}}},
            {.partyIndex = 1, .styleId = second},
            {.partyIndex = 2, .styleId = third}};
}

struct NewMember {
    std::vector<Member> party;
    // Counts from 0, like `partyIndex`.
    int place;
    // The character style to put into the party's slot `place`; 0 empties the slot.
    int style;
    // The styles expected in the three slots once the change has succeeded.
    std::vector<int> after;
    // The request that this change has to send. Faults and interruptions are tied to this path, so
    // a wrong path would leave them without effect.
    const char* path;
};

// A style already in the party is moved with /party/edit; the other changes use
// /party/changeMember. Moving into an empty slot is a swap too: in the third row 1001 goes from
// slot 0 to slot 1 and leaves 0 behind. The last row empties slot 0, and the others don't move up.
const NewMember newMembers[] = {{Party(1001, 2001, 0), 2, 3001, {1001, 2001, 3001}, "/party/changeMember"},
                                // The style is already in the party, so it swaps places with the member at
                                // `place`. Both keep their equipment.
                                {Party(1001, 2001, 3001), 2, 1001, {3001, 2001, 1001}, "/party/edit"},
                                {Party(1001, 0, 3001), 1, 1001, {0, 1001, 3001}, "/party/edit"},
                                // Style 1002 replaces 2001. Style 1001 leaves the party, as it belongs to the
                                // same character as 1002.
                                {Party(1001, 2001, 3001), 1, 1002, {0, 1002, 3001}, "/party/changeMember"},
                                {Party(1001, 2001, 3001), 0, 0, {0, 2001, 3001}, "/party/changeMember"}};

}

TEST_CASE("if a page closes during a long press on a character style, the style menu doesn't open") {
    MemberGame game(Party(1001, 2001, 0));
    const PartyMemberSelect& page = game.Change(0);
    const glm::vec2 on = Fingers::MiddleOf(page._scrollView->CellAt(1)->_button->object());
    for (int frame = 0; frame < 90; ++frame) {
        // Escape is down for frame 55 alone, while the finger stays on the cell for all 90 frames.
        // The page is thus told to close in the middle of the press.
        Input::Set("<Keyboard>/escape", frame == 55);
        game.fingers.Press(on);
    }
    game.fingers.Move(on, false);
    // Gives a style menu that opens late the time to appear, so that the check below would notice
    // it.
    game.StepFrames(60);
    CHECK_FALSE(page.IsActive());
    CHECK_FALSE(Game::Find<StyleUpgradeMenuScene>());
}

TEST_CASE("the player can put a character style into a party slot, unless the server refuses") {
    // Runs five changes with three outcomes each, in 15 separate games, because a change alters
    // the account for good.
    for (const NewMember& wanted : newMembers)
        for (const std::string trouble : {"none", "refused", "lost"}) {
            CAPTURE(wanted.place);
            CAPTURE(wanted.style);
            CAPTURE(trouble);
            MemberGame game(wanted.party);
            // Kept as full text, so that a refusal must restore abilities, equipment and costumes
            // as well as styles.
            const std::string before = MemberGame::MembersInGame();
            PartyMemberSelect& page = game.Change(wanted.place);
            // Removing a member needs no choice in the list, as the remove button acts on the
            // slot's present member.
            if (wanted.style != 0) game.Choose(page, wanted.style);
            if (trouble == "refused") game.server.api.InjectFault({.path = wanted.path, .code = "1002"});
            if (trouble == "lost") game.server.api.InjectFault({.path = wanted.path, .cut = 0});
            game.fingers.Click(wanted.style == 0 ? *page._removeButton : *page._changeButton);
            // The back button is ignored while the request runs.
            game.fingers.Click(*page._backButton->_button);
            game.Settle(page);
            // Must hold for all three outcomes, whether or not the change was made.
            CHECK(MemberGame::MembersInGame() == game.MembersOnServer());
            // A lost answer has to end like a success: the game shows the wanted party and the
            // page closes. Only a refusal leaves the old party and the open page.
            if (trouble == "refused")
                CHECK(MemberGame::MembersInGame() == before);
            else
                CHECK(game.Styles() == wanted.after);
            CHECK(page.IsActive() == (trouble == "refused"));
            // After a refusal the player can confirm again.
            if (trouble == "refused") {
                // The fault affects one request only, so the same click now has to succeed without
                // choosing the style again.
                game.fingers.Click(wanted.style == 0 ? *page._removeButton : *page._changeButton);
                game.Settle(page);
                CHECK(game.Styles() == wanted.after);
            }
            // Loads the account again, to show that the agreement with the server doesn't depend
            // on what the page left in memory.
            Refresh(game);
            CHECK(MemberGame::MembersInGame() == game.MembersOnServer());
        }
}

TEST_CASE(
    "if the program ends during a change of party members, the change is made completely or not at all") {
    for (const NewMember& wanted : newMembers) {
        CAPTURE(wanted.place);
        CAPTURE(wanted.style);
        // The first function builds a game from the options it is given, which must therefore
        // reach the Game constructor. The second leads up to the request and doesn't call Settle,
        // because the request is meant to be interrupted, not awaited.
        CheckInterruptedRequest(
            wanted.path,
            [&](engine::EngineOptions options) {
                return std::make_unique<MemberGame>(wanted.party, std::move(options));
            },
            [&](Game& begun) {
                // The cast is valid because the function above creates nothing but MemberGame
                // objects.
                auto& game = static_cast<MemberGame&>(begun);
                PartyMemberSelect& page = game.Change(wanted.place);
                if (wanted.style != 0) game.Choose(page, wanted.style);
                game.fingers.Click(wanted.style == 0 ? *page._removeButton : *page._changeButton);
            });
    }
}

TEST_CASE("pressing Confirm right after opening a party member's page doesn't remove the member") {
    MemberGame game(Party(1001, 2001, 3001));
    Pad pad(game);
    game.StepFrames(5);
    PartyMemberSelect& page = game.Change(0);
    // The reference is used again after the page has closed and reopened, so it relies on the page
    // object being kept.
    const PageCursor& cursor = page.object().GetRequired<PageCursor>();
    page.object().GetRequired<PageCursor>().MoveTo(page._removeButton);
    pad.Press("buttonSouth");
    game.Settle(page);
    // Shows that Confirm really does remove a member when the cursor is on the button. Without
    // this, the second half could pass for the wrong reason.
    REQUIRE(game.Styles() == std::vector{0, 2001, 3001});
    // Clicks directly instead of calling Change, which would wait until the page is usable and
    // then five frames more. The early press would then come too late to test anything.
    game.fingers.Click(*Game::Find<PartyMenuScene>()->_partyMenuMemberInfos.at(1)->_changeButton);
    // A press just after the page has reopened must not remove another member.
    REQUIRE(game.Until([&] { return cursor.Focused(); }));
    pad.Press("buttonSouth");
    game.Settle(page);
    CHECK(game.Styles() == std::vector{0, 2001, 3001});
}

TEST_CASE("the list of character styles keeps the scroll position while the details of a style are open") {
    MemberGame game(Party(1001, 2001, 3001));
    std::string rows = MasterFile("StyleMaster");
    // The search text "\n4001" is five characters long, so `last` is everything after the id of
    // that row. Putting 5001 to 5039 before it gives 39 more rows that differ only in their id.
    // This needs 4001 to be the final row and the text to end with a line break.
    const std::string last = rows.substr(rows.rfind("\n4001") + 5);
    for (int style = 5001; style < 5040; ++style) {
        rows += fmt::format("{}{}", style, last);
        game.player.info.styleList.push_back({.styleId = style});
    }
    SetMasterRows("StyleMaster", rows);
    game.player.info.tutorialFlagList.push_back(int(TipsType::StyleUpgradeMenu));
    Refresh(game);
    PartyMemberSelect& page = game.Change(0);
    ScrollView& view = page._scrollView->_scroller->object().GetRequired<ScrollView>();
    view.SetOffset(view.MaxOffset() / 2.0f);
    const float offset = view.Offset().y;
    // Makes sure that the list is long enough for a jump back to the top to be noticed.
    REQUIRE(offset > 500);
    game.fingers.Click(*page._styleInfoButton);
    REQUIRE(game.Until([] { return Game::Find<StyleUpgradeMenuScene>(); }));
    // The Ref becomes empty when the scene is gone, which is what the wait below watches for.
    const Ref<StyleUpgradeMenuScene> menu = Game::Find<StyleUpgradeMenuScene>();
    game.StepFrames(60);
    game.fingers.Click(*menu->_backButton->_button);
    REQUIRE(game.Until([&] { return !menu; }));
    game.Settle(page);
    // Compares exactly, without a tolerance, because the offset should be kept and not computed
    // again.
    CHECK(view.Offset().y == offset);
}

TEST_CASE("swapping two party members keeps the equipment and abilities of both") {
    MemberGame game(Party(1001, 2001, 3001));
    PartyMemberSelect& page = game.Change(2);
    game.Choose(page, 1001);
    game.fingers.Click(*page._changeButton);
    game.Settle(page);
    // Ability 7 and costume 9001 have moved with style 1001 from slot 0 to slot 2, and 3001 has
    // arrived without any.
    CHECK(MemberGame::MembersInGame() == "3001 [] 0\n2001 [] 0\n1001 [7] 0 9001+\n");
    // The swap has to be a single request; two separate changes could leave the party half
    // swapped.
    CHECK(game.server.api.CountRequests("/party/") == 1);
}

TEST_CASE("if the server refuses a party member's costume, the player can send the same costume again") {
    constexpr int happi = 1011;
    MemberGame game(Party(2001, 0, 0));
    UseMasterContent({"CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
    game.player.info.costumeList = {1001, happi};
    Refresh(game);
    PartyMemberSelect& page = game.Change(1);
    // The style is only selected here. The costume is picked before the member change is
    // confirmed, so the later confirmation has to deal with both.
    game.Choose(page, 1001);
    game.fingers.Click(*page._dressUpButton);
    // Waits before the click, so that the previous page change has time to finish.
    const auto press = [&](const auto& button) {
        game.StepFrames(60);
        game.fingers.Click(*button);
    };
    REQUIRE(game.Until([] { return Game::Find<CostumeMenuScene>(); }));
    const Ref<CostumeMenuScene> menu = Game::Find<CostumeMenuScene>();
    press(menu->_styleButton);
    game.StepFrames(60);
    const auto& costumes = *menu->_costumeSelectTop->_costumeSelectList;
    // Searches by costume id, using the list's own `id` as the key, because the cell is addressed
    // by position.
    const auto wanted = std::ranges::find(costumes.Items(), happi, costumes.id);
    press(costumes.CellAt(int(wanted - costumes.Items().begin()))->_button);
    press(menu->_costumeSelectTop->_decideButton);
    press(game.WaitForWindow<CommonWindow>()._button2);
    press(menu->_backButton->_button);
    REQUIRE(game.Until([&] { return !menu; }));
    game.Settle(page);

    // Only the costume request is refused. The member change before it goes through, which is why
    // 1001 is already in slot 1 below, but without a costume.
    game.server.api.InjectFault({.path = "/party/changeCostume", .code = "1002"});
    press(page._changeButton);
    game.Settle(page);
    REQUIRE(page.IsActive());
    CHECK(MemberGame::MembersInGame() == "2001 [7] 0 9001+\n1001 [] 0\n0 [] 0\n");
    // The style is now in the party, so nothing but the costume differs. The page must still send
    // it.
    press(page._changeButton);
    game.Settle(page);
    CHECK_FALSE(page.IsActive());
    CHECK(PlayerData().party.at(0).party_style_parameters.at(1).costume_datas.at(0).costumeId == happi);
    CHECK(MemberGame::MembersInGame() == game.MembersOnServer());
}

TEST_CASE("the only party member can't be removed, even if a filter hides this member in the list") {
    MemberGame game(Party(1001, 0, 0));
    PartyMemberSelect& empty = game.Change(1);
    // Slot 1 has no member, so there is nothing to remove.
    CHECK_FALSE(empty._removeButton->interactable);
    game.fingers.Click(*empty._backButton->_button);
    game.Settle(empty);
    game.Settle(*Game::Find<PartyMenuScene>());

    // Hide the party's only member in the list, with a filter by rarity. The member still can't be removed.
    GameDataAccessor::instance()->temp->style_filter = {0b1010, 0, 0, 0};
    PartyMemberSelect& page = game.Change(0);
    CHECK_FALSE(page._removeButton->interactable);
    REQUIRE(page._scrollView->Items().size() == 2);
    // With the member filtered out, no cell is selected; the index is -1 although two styles are
    // listed.
    CHECK(page._scrollView->CursorIndex() == -1);
    // Confirming without a selection must neither empty the slot nor send a request, as the last
    // two checks show.
    game.fingers.Click(*page._changeButton);
    game.Settle(page);
    CHECK(game.Styles() == std::vector{1001, 0, 0});
    CHECK(game.server.api.CountRequests("/party/") == 0);
}

namespace {

constexpr int ofStyle = 10018, learned = 10028, other = 10029;

// The base class has already opened the party menu when this constructor edits the account, so a
// second Refresh is needed.
struct AbilityGame : MemberGame {
    explicit AbilityGame(engine::EngineOptions options = {})
        : MemberGame(Party(1001, 2001, 3001), std::move(options)) {
        auto& characters = player.info.characterList;
        auto& character = *std::ranges::find(characters, 1, &ClientAPI::UserInfo::CharacterData::characterId);
        // At potential 5 all three ability slots are open, as the last test in this file shows.
        character.potential = 5;
        character.passiveSkillList = {{ofStyle, 2}, {learned, 1}, {other, 5}};
        // Replaces the ability that Party gave the first member, so slot 0 holds `learned` and the
        // others are empty.
        player.info.partyList.at(0).detailList.at(0).passiveSkillIdList = {learned};
        Refresh(*this);
    }
    // Slots count from 0. The list of abilities belongs to the page and is used again for each
    // slot, so the wait checks that it is active, not merely that it exists.
    PartyMenuSelectAbilityTop& OpenSlot(AbilitySetTop& page, size_t slot) {
        const auto slots = page._scrollView->_slots->GetAllInChildren<PartyMenuSetAbilityCell>();
        fingers.Click(*slots.at(slot)->_button);
        PartyMenuSelectAbilityTop& choice = *page._selectAbilityTop;
        REQUIRE(Until(
            [&] { return choice.IsActive() && InteractivityOf(choice.object()) == Interactivity::Usable; }));
        StepFrames(5);
        return choice;
    }
    // The first member's ability ids by slot, with 0 for an empty slot. It returns a reference to
    // the game's data, so each call shows the current state.
    const std::vector<int>& Set() const {
        return PlayerData().party.at(0).party_style_parameters.at(0).ability_ids;
    }
};

}

TEST_CASE("the player can put an ability into an ability slot, unless the server refuses") {
    for (const std::string trouble : {"none", "refused", "lost"}) {
        CAPTURE(trouble);
        AbilityGame game;
        auto& page = game.Open<AbilitySetTop>(0, &PartyMenuMemberInfo::_abilitySetButton);
        PartyMenuSelectAbilityTop& choice = game.OpenSlot(page, 2);
        // The list shows `learned` and `other`, but not `ofStyle`: an ability of the member's own style needs
        // no slot. The first ability, `learned`, is already in another slot, so the player can't choose it.
        REQUIRE(choice._scrollView->Items().size() == 2);
        CHECK_FALSE(choice._decideButton->interactable);
        CHECK_FALSE(choice._removeButton->interactable);
        // Cell 1 is `other`, since `learned` comes first.
        game.fingers.Click(*choice._scrollView->CellAt(1)->_button);
        game.StepFrames(5);
        if (trouble == "refused") game.server.api.InjectFault({.path = "/party/changeSkill", .code = "1002"});
        if (trouble == "lost") game.server.api.InjectFault({.path = "/party/changeSkill", .cut = 0});
        game.fingers.Click(*choice._decideButton);
        // A second tap follows at once. It must not change the outcome, whether the request
        // succeeds, is refused or loses its answer.
        game.fingers.Click(*choice._decideButton);
        game.Settle(choice);
        CHECK(choice.IsActive() == (trouble == "refused"));
        CHECK(MemberGame::MembersInGame() == game.MembersOnServer());
        if (trouble == "refused") {
            CHECK(game.Set() == std::vector{learned});
            continue;
        }
        // Slot 2 was filled while slot 1 is empty, so a 0 holds the place between them.
        CHECK(game.Set() == std::vector{learned, 0, other});

        game.fingers.Click(*game.OpenSlot(page, 0)._removeButton);
        game.Settle(choice);
        // Emptying slot 0 writes a 0 there and doesn't shift `other` out of slot 2.
        CHECK(game.Set() == std::vector{0, 0, other});
        CHECK(MemberGame::MembersInGame() == game.MembersOnServer());
    }
}

TEST_CASE("pressing Confirm right after opening an ability slot doesn't empty the slot") {
    AbilityGame game;
    // Two filled slots are needed: one to empty on purpose, and one that must survive.
    game.player.info.partyList.at(0).detailList.at(0).passiveSkillIdList = {learned, other};
    Refresh(game);
    auto& page = game.Open<AbilitySetTop>(0, &PartyMenuMemberInfo::_abilitySetButton);
    Pad pad(game);
    game.StepFrames(5);
    PartyMenuSelectAbilityTop& choice = game.OpenSlot(page, 0);
    choice.object().GetRequired<PageCursor>().MoveTo(choice._removeButton);
    pad.Press("buttonSouth");
    game.Settle(choice);
    // The first removal is intended. It proves that the button works and leaves the cursor on it
    // when the list closes.
    REQUIRE(game.Set() == std::vector{0, other});
    game.OpenSlot(page, 1);
    // No MoveTo this time: the press acts on whatever the reopened list has focused, which must
    // not be the remove button.
    pad.Press("buttonSouth");
    game.Settle(choice);
    CHECK(game.Set().at(1) != 0);
}

TEST_CASE("closing a party member's ability or equipment menu by gamepad returns the cursor to that member") {
    // Runs the same steps for both menus, choosing the button by pointer to member.
    for (const auto button : {&PartyMenuMemberInfo::_abilitySetButton, &PartyMenuMemberInfo::_equipButton}) {
        AbilityGame game;
        game.player.info.tutorialFlagList.push_back(int(TipsType::EquipMenu));
        Refresh(game);
        Pad pad(game);
        game.StepFrames(5);
        const Ref<PartyMenuScene> menu = Game::Find<PartyMenuScene>();
        const PartyMenuMemberInfo& member = *menu->_partyMenuMemberInfos.front();
        const PageCursor& cursor = menu->object().GetRequired<PageCursor>();
        const auto keys = [] {
            return SolvaneActionsAssessor::instance()->GetCurrentControllerData()->KeyGuideType_();
        };
        pad.Press("buttonNorth");
        REQUIRE(cursor.Focused() == &member._charaInfoButton->object());
        pad.Use((member.*button)->object());
        // While the other menu is open, the party menu's cursor has no focus. Waiting for this
        // first keeps the later wait from succeeding before that menu has opened.
        REQUIRE(game.Until([&] { return !cursor.Focused(); }));
        game.StepFrames(90);
        pad.Press("buttonEast");
        REQUIRE(game.Until([&] { return !menu->IsBusy() && cursor.Focused(); }));
        game.StepFrames(30);
        // The cursor returns to the member's change button, not to the button that opened the
        // menu.
        CHECK(cursor.Focused() == &member._changeButton->object());
        CHECK(keys() == KeyGuideType::PartyTop);
        // Closing the party menu by gamepad as well shows that it takes input again.
        pad.Press("buttonEast");
        CHECK(game.Until([&] { return !menu; }));
    }
}

TEST_CASE("if the program ends during a change of abilities, the change is made completely or not at all") {
    // No function to build the game is needed here, because AbilityGame can be made from the
    // engine options alone.
    CheckInterruptedRequest<AbilityGame>("/party/changeSkill", [](AbilityGame& game) {
        auto& choice = game.OpenSlot(game.Open<AbilitySetTop>(0, &PartyMenuMemberInfo::_abilitySetButton), 2);
        game.fingers.Click(*choice._scrollView->CellAt(1)->_button);
        game.StepFrames(5);
        game.fingers.Click(*choice._decideButton);
    });
}

TEST_CASE("a gamepad button opens the upgrade window for the ability in the selected slot") {
    AbilityGame game;
    const auto& page = game.Open<AbilitySetTop>(0, &PartyMenuMemberInfo::_abilitySetButton);
    Pad pad(game);
    game.StepFrames(40);
    // The first slot holds `learned`, so there is an ability to upgrade.
    page.object().GetRequired<PageCursor>().MoveTo(
        page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>()->_button);
    pad.Press("buttonWest");
    // This wait is the check itself: the test needs the window to appear and nothing more.
    game.WaitForWindow<StyleUpgradePopup_SkillLvUp>();
}

TEST_CASE("a gamepad can move the cursor from an ability slot to the slot's upgrade button") {
    AbilityGame game;
    const auto& page = game.Open<AbilitySetTop>(0, &PartyMenuMemberInfo::_abilitySetButton);
    Pad pad(game);
    game.StepFrames(40);
    const auto focused = [&] { return page.object().GetRequired<PageCursor>().Focused(); };
    // The member's own style abilities come before the slots, so the cursor is moved down until it
    // leaves them. Something has to be focused throughout, as the result is used without a check.
    while (focused()->GetInParents<PartyMenuStyleAbilityCell>())
        pad.Press("dpad/down");
    const auto slot = page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>();
    CHECK(focused() == &slot->_button->object());
    pad.Press("dpad/right");
    CHECK(focused() == &slot->_upgradeButton->object());
}

TEST_CASE("an ability's lock icon disappears when the player learns the ability on a party member's page") {
    AbilityGame game;
    game.player.Give(int(ItemType::Currency), GameDefine::ITEM_MONEY, 100000);
    game.player.Give(int(ItemType::SkillAbilityUpgrade), 14000001, 100);
    Refresh(game);
    auto& page = game.Open<AbilitySetTop>(0, &PartyMenuMemberInfo::_abilitySetButton);
    // The cell is held by Ref across both changes, so the page has to update it in place.
    const auto ability =
        page._scrollView->_styleAbilities->GetAllInChildren<PartyMenuStyleAbilityCell>().at(1);
    REQUIRE(ability->_lock->ActiveSelf());
    game.fingers.Click(*ability->_upgradeButton);
    game.fingers.Click(*game.WaitForWindow<StyleUpgradePopup_SkillLearning>()._okButton);
    game.Settle(page);
    CHECK_FALSE(ability->_lock->ActiveSelf());

    // The same button now opens the level window; while the ability was locked, it opened the one
    // for learning.
    game.fingers.Click(*ability->_upgradeButton);
    auto& upgrade = game.WaitForWindow<StyleUpgradePopup_SkillLvUp>();
    // One step up takes the newly learned ability from level 1 to the "Lv 2" checked below.
    game.fingers.Click(*upgrade._countChangeButtons->_addButton);
    game.fingers.Click(*upgrade._okButton);
    game.Settle(page);
    CHECK(ability->_ability->_levelLabel->text == "Lv 2");
}

TEST_CASE("the ability page of each party member opens at the top") {
    AbilityGame game;
    for (const int member : {0, 1}) {
        auto& page = game.Open<AbilitySetTop>(member, &PartyMenuMemberInfo::_abilitySetButton);
        ScrollView& view = page._scrollView->object().GetRequired<ScrollView>();
        CHECK(view.Offset().y == 0);
        // The first page must be scrollable, or moving it to the end would change nothing and the
        // second pass would prove little. The inner parentheses are needed because the test macro
        // can't take apart an expression with ||.
        REQUIRE((member > 0 || view.MaxOffset().y > 0));
        // Leaves the page at its end, so that a position carried over to the next member would
        // show up.
        view.SetOffset(view.MaxOffset());
        game.fingers.Click(*page._backButton->_button);
        game.Settle(*Game::Find<PartyMenuScene>());
    }
}

TEST_CASE("a character's potential unlocks ability slots") {
    struct Row {
        int potential;
        // One entry per slot: 0 if the slot is open, otherwise the potential that opens it.
        std::vector<int> closed;
    };
    AbilityGame game;
    // With potential 0, only the first slot is open, and the others name 2 and 5. Potential 2
    // opens the second slot, 4 still isn't enough for the third, and 5 opens it.
    for (const auto& [potential, closed] :
         {Row{0, {0, 2, 5}}, {2, {0, 0, 5}}, {4, {0, 0, 5}}, {5, {0, 0, 0}}}) {
        CAPTURE(potential);
        auto& characters = game.player.info.characterList;
        std::ranges::find(characters, 1, &ClientAPI::UserInfo::CharacterData::characterId)->potential =
            potential;
        Refresh(game);
        auto& page = game.Open<AbilitySetTop>(0, &PartyMenuMemberInfo::_abilitySetButton);
        const auto slots = page._scrollView->_slots->GetAllInChildren<PartyMenuSetAbilityCell>();
        // The loop reads both lists by the same index, so their lengths must match first.
        REQUIRE(slots.size() == closed.size());
        for (size_t i = 0; i < slots.size(); ++i) {
            CHECK(slots[i]->_button->interactable == (closed[i] == 0));
            if (closed[i])
                CHECK(slots[i]->_releaseLabel->text.find(std::to_string(closed[i])) != std::string::npos);
        }
        // The same game serves every row, so the page must be closed before the next potential is
        // set and the page opened again.
        game.fingers.Click(*page._backButton->_button);
        game.Settle(*Game::Find<PartyMenuScene>());
    }
}
