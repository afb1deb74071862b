/*
 * Drives the pages that edit a team the way a player does, with clicks, keys and gamepad buttons,
 * and compares the results with what the local server has stored. `Editing` starts a game with a
 * player, opens a page from its template on the team of one mode, and offers the shared steps:
 * select a position, choose a list item, press a button, settle messages. The first two cases run
 * through the table `kinds`, whose entries perform one change each up to the press that sends the
 * request, while faults are injected into the server beforehand. The later cases check single
 * rules of the pages, the menus that show the team afterwards, and the path of the gamepad's
 * cursor. Changes run asynchronously, so the tests wait with `Until` or `Settle` before they
 * compare anything.
 */
#include "game/modes/team-editor/TeamEditor.h"
#include "engine/ui/Build.h"
#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyAbilityTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyEquipTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyMemberSelect.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenuInitParameter.h"
#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"
#include "game/modes/union/UnionDecisiveBattleTopMenu.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SkillPopup.h"
#include "game/ui/Toast.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Pad.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/TeamEditing.h"

using namespace solvane;

namespace {

using MemberPage = EventTeamConflictMenuPartyMemberSelect;
using FormationPage = EventTeamConflictMenuPartyFormationTop;
using AbilityPage = EventTeamConflictMenuPartyAbilityTop;
using EquipPage = EventTeamConflictMenuPartyEquipTop;

// Waits until the button can be used and isn't covered, for example by the sign that the game is connecting.
// Then presses the button.
void Press(Game& game, const Ref<CustomButton>& button) {
    REQUIRE(game.Until([&] {
        if (!button->IsActiveAndInteractable() || !CustomButton::InputEnabled()) return false;
        // The hit test at the button's middle finds what a finger would really touch there. The
        // front hit may be a child of the button, such as its image, so its parents are searched
        // for the button.
        const auto hits = HitsAt(Fingers::MiddleOf(button->object()));
        return !hits.empty() && hits.front()->object().GetInParents<CustomButton>() == button;
    }));
    game.fingers.Click(*button);
    // A few frames pass so that the reaction to the click has started before the caller looks at
    // the page.
    game.StepFrames(5);
}

// Edits the player's first team of a mode, page by page.
struct Editing : Game {
    // The order of the fields matters here: `player` is set up before `team` is built from the
    // game's data, and the scene with the screen comes last.
    explicit Editing(TeamMode mode)
        : player(TeamPlayer(*this)), mode(mode), team(TeamOf(*this, mode)),
          screen(ui::Screen(Scene::Open("Editor", nullptr), "Screen", 900).object()) {}

    // Makes a new instance of the page on each call, so nothing that an earlier instance
    // remembered carries over. The task of the page's `Open` is forgotten because it isn't awaited
    // here; the wait below decides when the page can be used.
    template <class Page> Page& Open(const char* key) {
        auto& page = AuthoredTemplate::Find(key)->Instantiate(screen).template GetRequired<Page>();
        page.Open(team.Get()).Forget();
        REQUIRE(Until([&] { return IsReady(page); }));
        StepFrames(5);
        return page;
    }
    // Being active isn't enough: a page that is still busy or not yet usable would ignore the next
    // click.
    static bool IsReady(const MenuPage& page) {
        return page.IsActive() && !page.IsBusy() && InteractivityOf(page.object()) == Interactivity::Usable;
    }
    void Press(const Ref<CustomButton>& button) { ::Press(*this, button); }
    // Turns a position in the team into an icon. The icons are kept in two lists, front and back,
    // so the index is the number of earlier positions in the same row. If positions 0 and 1 are in
    // front and 2 to 4 are behind, position 3 has one earlier back position (2) and is
    // `_backFormationIcons.at(1)`.
    void Select(const TeamFormationInfo& info, int place) {
        const auto& rows = *info._formations;
        // Read from the team on each call, because a test may have changed the formation since the
        // last one.
        const std::vector<bool> front = FormationRow::IsInFront(team->Get().formationId);
        const auto count = std::count(front.begin(), front.begin() + place, front.at(size_t(place)));
        Press((front.at(size_t(place)) ? rows._frontFormationIcons : rows._backFormationIcons)
                  .at(size_t(count))
                  ->_iconButton);
    }
    // Presses the cell of the first item whose `member` equals `value`. `member` is used as a
    // projection, so it can be a pointer to a field or a function. The item's index in the list is
    // also the index of its cell.
    template <class Item, class Member, class Value>
    void Choose(const ItemList<Item>& list, Member member, Value value) {
        const auto found = std::ranges::find(list.Items(), value, member);
        // Without this check, a missing item would give the end index and a cell that doesn't
        // belong to any item.
        REQUIRE(found != list.Items().end());
        Press(list.CellAt(int(found - list.Items().begin()))->_button);
    }
    // Waits until the page is idle or closed. Confirms all messages and questions meanwhile, and returns
    // whether there were any.
    bool Settle(const Ref<MenuPage>& page) {
        bool is_told = false;
        REQUIRE(Until([&] {
            // A window is only clicked while input is enabled. As this runs repeatedly inside the
            // wait, several windows in a row are confirmed one after the other.
            if (const auto* told = Find<CommonWindow>(); told && CustomButton::InputEnabled()) {
                is_told = true;
                // If the second button is shown, the window is a question and that button agrees.
                // Otherwise only the first button is left to close the message.
                fingers.Click(told->_button2->IsActive() ? *told->_button2 : *told->_button1);
            }
            return !page->IsActive() || !page->IsBusy();
        }));
        // Leaves time for what follows the end of the work, such as windows and pages that are
        // still closing.
        StepFrames(40);
        return is_told;
    }

    // Lists the style of each position in order, with 0 for an empty one. "1001 2001 0 4001 0" is
    // a team whose positions 2 and 4 are empty.
    std::string Members() const {
        std::vector<int> styles;
        for (const PartyStyleParameter& member : team->Get().members)
            styles.push_back(member.style_id);
        return fmt::format("{}", fmt::join(styles, " "));
    }
    // Removes the pages directly instead of going through their back buttons, so it works in
    // whatever state a page is, even while a request is running.
    void Leave() {
        for (const auto& page : screen.Children())
            SceneObject::Remove(page.Get());
        StepFrames(5);
    }

    // Writes a team as text, so that one comparison covers the formation, the equipment, the
    // abilities and the use marks of the player's pieces, and a failed check prints the
    // difference. Both sides go through the server's list of pieces, which puts their lines in the
    // same order. Only the lookup of the marks differs and is passed in as `marks`.
    std::string Describe(const TeamData& team, FunctionRef<std::string(int64_t)> marks) const {
        std::string all = std::to_string(team.formationId);
        for (const PartyStyleParameter& member : team.members)
            all += fmt::format("\n{} wears {} can {}", member.style_id,
                               fmt::join(member.equip_instance_ids, " "), fmt::join(member.ability_ids, " "));
        for (const auto& piece : player.info.equipList)
            all += fmt::format("\n{}: {}", piece.equipInsId, marks(piece.equipInsId));
        return all;
    }
    std::string TeamInGame() const {
        return Describe(team->Get(), [](int64_t piece) {
            auto marks = GameDataAccessor::instance()->GetEquipParameter(piece)->partyUseStatus;
            // The order of the marks has no meaning in the game's data, so they are sorted and
            // joined with commas to match the text that the server keeps.
            std::ranges::sort(marks);
            return fmt::format("{}", fmt::join(marks, ","));
        });
    }
    // Reads the server's account directly, without a request, so the comparison can't change the
    // number of requests or use up an injected fault.
    std::string TeamOnServer() const {
        const auto& season = mode == TeamMode::Conflict ? player.teamSeason.teams : player.unionSeason.teams;
        return Describe(season.at(0), [&](int64_t piece) {
            return std::ranges::find(player.info.equipList, piece,
                                     &ClientAPI::UserInfo::EquipData::equipInsId)
                ->partyUseStatus;
        });
    }

    localserver::PlayerAccount& player;
    const TeamMode mode;
    // Can be replaced or reset during a test. Pages get a plain pointer to it when they open, so a
    // new team has to be set before the page is opened.
    Own<EditedTeam> team;
    // Parent of the opened pages. `Leave` clears its children and keeps the screen itself for the
    // next page.
    SceneObject& screen;
};

// Puts a piece into a slot of the selected member, or empties the slot if `piece` is 0. It returns
// right after the last press, so the caller has to wait for the result. The returned page is the
// list and not the equipment page, as the change is started from the list.
MenuPage& SetEquipment(Editing& game, int slot, int64_t piece) {
    auto& page = game.Open<EquipPage>("TeamEditor/Equipment");
    game.Press(page._currentEquipList->_cells.at(size_t(slot))->_button);
    // Slots 0 to 4 take ordinary equipment. From slot 5 on, the choice opens in the separate list
    // for memory souls.
    auto& list = *(slot < 5 ? page._equipListView : page._equipMemorySoulListView);
    REQUIRE(game.Until([&] { return Editing::IsReady(list); }));
    if (piece != 0) game.Choose(*list._list, &EquipListCellData::instance_id, piece);
    game.Press(piece != 0 ? list._okButton : list._removeButton);
    return list;
}

// Sets the first ability slot of the selected member. The change has two stages: the choice only
// alters the page, and the page's own OK button then sends it.
MenuPage& SetAbility(Editing& game, int ability) {
    auto& page = game.Open<AbilityPage>("TeamEditor/Abilities");
    // Nothing has been chosen yet, so there is nothing to confirm. A test that calls this twice
    // without reopening the page would fail here.
    CHECK_FALSE(page._okButton->interactable);
    game.Press(page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>()->_button);
    auto& choice = *page._selectAbilityTop;
    REQUIRE(game.Until([&] { return Editing::IsReady(choice); }));
    // The identifier lies in a nested struct, which a pointer to a member can't reach, so a
    // function serves as projection.
    game.Choose(*choice._scrollView, [](const auto& row) { return row.parameter.skill_id; }, ability);
    game.Press(choice._decideButton);
    // The choice has to be closed and the page usable again before the comparison, or a change
    // that is sent on closing could go unnoticed.
    REQUIRE(game.Until([&] { return !choice.IsActive() && Editing::IsReady(page); }));
    // Nothing is sent before the player confirms.
    CHECK(game.TeamInGame() == game.TeamOnServer());
    game.Press(page._okButton);
    return page;
}

// One way to change a team. `path` is the last part of the request's path; the tests put the part
// that depends on the mode in front of it.
struct Kind {
    const char* name;
    const char* path;
    // Opens the page, makes the change and presses the button that sends it, without waiting for
    // the reply. Returns the page to settle on.
    MenuPage& (*change)(Editing& game);
    // Whether the change needs a slot for memory souls. Teams for union battles have no such slot.
    bool needs_memory = false;
};
// The order counts, because the entries run one after the other on the same team and each has to
// change something. "an emptied slot" removes piece 3, which the first entry has put into slot 2,
// and "nothing on" takes off what "the best pieces" has put on.
const Kind kinds[] = {
    {"a piece from the stock", "changeEquipment",
     [](Editing& game) -> auto& { return SetEquipment(game, 2, 3); }},
    {"a piece of another's", "changeEquipment",
     [](Editing& game) -> auto& { return SetEquipment(game, 0, 2); }},
    {"a memory", "changeEquipment", [](Editing& game) -> auto& { return SetEquipment(game, 5, 5); }, true},
    {"an emptied slot", "changeEquipment", [](Editing& game) -> auto& { return SetEquipment(game, 2, 0); }},
    {"the best pieces", "changeEquipment",
     [](Editing& game) -> MenuPage& {
         auto& page = game.Open<EquipPage>("TeamEditor/Equipment");
         game.Press(page._recommendButton);
         return page;
     }},
    {"nothing on", "changeEquipment",
     [](Editing& game) -> MenuPage& {
         auto& page = game.Open<EquipPage>("TeamEditor/Equipment");
         game.Press(page._resetButton);
         return page;
     }},
    {"an ability", "changeAbility", [](Editing& game) -> auto& { return SetAbility(game, 10029); }},
    {"a formation", "changeFormation",
     [](Editing& game) -> MenuPage& {
         auto& page = game.Open<FormationPage>("TeamEditor/Formation");
         // The list's items are the formation numbers themselves, so no field has to be picked
         // from them.
         game.Choose(*page._scroller, std::identity(), 23000003);
         game.Press(page._okButton);
         return page;
     }},
    {"a new member", "changeTeamMember",
     [](Editing& game) -> MenuPage& {
         auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
         // Position 2 is empty up to here, as no earlier entry changes the members. The new style
         // therefore fills a gap and replaces nobody.
         game.Select(*page._formation, 2);
         game.Choose(*page._scrollView, &PartyMemberSelectCellData::sortStyleId, 3001);
         game.Press(page._okButton);
         return page;
     }},
    {"a member gone", "changeTeamMember",
     [](Editing& game) -> MenuPage& {
         auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
         // No position is selected first, so the member who is selected when the page opens is
         // removed.
         game.Press(page._removeButton);
         return page;
     }},
    {"the strongest", "changeTeamMember",
     [](Editing& game) -> MenuPage& {
         auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
         game.Press(page._autoButton);
         return page;
     }},
    {"one alone", "changeTeamMember",
     [](Editing& game) -> MenuPage& {
         auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
         // Comes after "the strongest", so the team has several members again and dissolving it
         // makes a difference.
         game.Press(page._dissolveButton);
         return page;
     }},
};

}

// Each kind of change runs twice: once refused, where neither side may change, and once with a
// lost reply, where both sides must end up with the new team. The second round would fail if the
// refusal had left something behind in the game.
TEST_CASE("the team editor shows the team that the server has stored, even after a refused change") {
    for (const TeamMode mode : {TeamMode::Conflict, TeamMode::Union}) {
        Editing game(mode);
        // The two modes use different paths for the same changes, and a fault only fits if its
        // path is complete.
        const std::string place = mode == TeamMode::Conflict ? "/teamStruggle/" : "/event/unionStruggle/";
        for (const Kind& kind : kinds) {
            if (kind.needs_memory && mode == TeamMode::Union) continue;
            CAPTURE(place);
            CAPTURE(kind.name);
            const std::string before = game.TeamInGame();
            CHECK(before == game.TeamOnServer());
            // The fault has to be set before the change, since the change sends its request before
            // it returns.
            game.server.api.InjectFault({.path = place + kind.path, .code = "1002"});
            MenuPage* page = &kind.change(game);
            // The player has to be told about the refusal, so a settled page without a window
            // counts as a failure.
            CHECK(game.Settle(page));
            // Compared with the text from before the change and not just with the server, because
            // both sides could have changed in the same way.
            CHECK(game.TeamInGame() == before);
            CHECK(game.TeamOnServer() == before);
            game.Leave();

            // The reply is lost, and the player retries.
            game.server.api.InjectFault({.path = place + kind.path, .cut = 0});
            page = &kind.change(game);
            CHECK(game.Settle(page));
            // Shows that the change really took place. If it were dropped on both sides, the next
            // check alone would still pass.
            CHECK(game.TeamInGame() != before);
            CHECK(game.TeamInGame() == game.TeamOnServer());
            game.Leave();
        }
    }
}

TEST_CASE("closing the team editor before the server has replied causes no errors") {
    Editing game(TeamMode::Union);
    // Created after the game has started, so only errors from the changes are collected and not
    // those from the setup.
    const LoggedErrors errors;
    for (const Kind& kind : kinds) {
        // This test runs only for the union mode, whose teams have no slot for memory souls.
        if (kind.needs_memory) continue;
        CAPTURE(kind.name);
        const std::string path = std::string("/event/unionStruggle/") + kind.path;
        // Earlier entries use the same path, for example the several kinds of "changeEquipment",
        // so the test waits for the count to rise and not for a fixed number.
        const size_t asked = game.server.api.CountRequests(path);
        // The delay keeps the reply outstanding long enough for the page and the team to be
        // removed first.
        game.server.api.InjectFault({.path = path, .delay = 0.05});
        const Ref<MenuPage> page = &kind.change(game);
        REQUIRE(game.Until([&] {
            // If there is a question first, the player agrees.
            if (const auto* told = Game::Find<CommonWindow>(); told && CustomButton::InputEnabled())
                game.fingers.Click(*told->_button2);
            return game.server.api.CountRequests(path) > asked;
        }));
        // The page goes first and the team after it, while the request is still on its way. The
        // code that waits for the reply then has neither of them left.
        game.Leave();
        game.team = nullptr;
        // Until the reply has been handled, an error from it could still appear, and the new data
        // could be mixed with the old request.
        REQUIRE(game.Until([] { return !ClientAPI::ClientAPIManager::instance()->isRequestExist(); }));
        game.StepFrames(10);
        // Load the player's data again, as on the way back from the title.
        Refresh(game);
        // The old team is gone, so a new one is made, and only after the refresh, so that it
        // starts from what the server has stored. The next entry in the table needs it as well.
        game.team = TeamOf(game, game.mode);
        CHECK(game.TeamInGame() == game.TeamOnServer());
    }
    CHECK(errors.texts == std::vector<std::string>());
}

TEST_CASE("a character can't be in a team twice, and the only remaining member can't be removed") {
    Editing game(TeamMode::Conflict);
    auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
    REQUIRE(game.Members() == "1001 2001 0 4001 0");
    // Waits for the message with this key. An empty key stands for no message, which is fulfilled
    // as soon as no toast is shown.
    const auto hears = [&](const char* key) {
        const std::string told =
            *key ? LocalizeManager::instance()->GetLocalizedString("TeamStruggleSystem", key) : "";
        CHECK(game.Until(
            [&] { return (Game::Find<Toast>() ? Game::Find<Toast>()->_label->text : "") == told; }));
        // The toast has to disappear before the next step, or its text could be taken for the
        // answer to that step.
        game.Until([] { return !Game::Find<Toast>(); });
    };
    // `style` 0 means that nothing is chosen from the list. `button` is a pointer to a member, so
    // the table can name a button before it is looked up on the page.
    struct Row {
        int place, style;
        Ref<CustomButton> MemberPage::* button;
        const char* members;
        const char* told;
    };
    // The rows build on each other: each starts from the `members` of the row before it. In the
    // fourth row, 2002 is chosen for position 0 while 2001 is at position 1. Both are styles of
    // one character, so 2002 goes to position 0 and 1001 moves to position 1, which gives "2002
    // 1001 0 4001 0".
    for (const Row& row : {Row{0, 0, &MemberPage::_okButton, "1001 2001 0 4001 0", "NOT_ORGANIZED"},
                           {0, 1001, &MemberPage::_okButton, "1001 2001 0 4001 0", "ALREADY_ORGANIZED"},
                           {2, 0, &MemberPage::_removeButton, "1001 2001 0 4001 0", "NOT_ORGANIZED"},
                           // A character that is already in the team moves to the new position, also if
                           // another of the character's styles is chosen.
                           {0, 2002, &MemberPage::_okButton, "2002 1001 0 4001 0", ""},
                           {2, 4001, &MemberPage::_okButton, "2002 1001 4001 0 0", ""},
                           {0, 2001, &MemberPage::_okButton, "2001 1001 4001 0 0", ""},
                           {0, 0, &MemberPage::_removeButton, "0 1001 4001 0 0", ""},
                           {4, 0, &MemberPage::_dissolveButton, "0 1001 0 0 0", ""},
                           {1, 0, &MemberPage::_removeButton, "0 1001 0 0 0", "WARNING_ORGANIZED"}}) {
        CAPTURE(row.place);
        CAPTURE(row.style);
        // The selected position carries over from row to row, so it is set anew each time, also
        // for buttons such as the one that dissolves the team.
        game.Select(*page._formation, row.place);
        if (row.style != 0)
            game.Choose(*page._scrollView, &PartyMemberSelectCellData::sortStyleId, row.style);
        game.Press(page.*row.button);
        // These answers appear as toasts. A window that has to be confirmed would make `Settle`
        // return true.
        CHECK_FALSE(game.Settle(&page));
        CHECK(game.Members() == row.members);
        hears(row.told);
    }
    // The first press chooses the strongest team. The second press only shows a message that this team is
    // already chosen.
    for (const char* told : {"", "RECOMMEND_IS_ON"}) {
        game.Press(page._autoButton);
        CHECK_FALSE(game.Settle(&page));
        hears(told);
    }
    CHECK(game.TeamInGame() == game.TeamOnServer());
}

TEST_CASE("a new team member takes over the equipment of the previous member at the same position") {
    Editing game(TeamMode::Conflict);
    // Opens a new page for each step and closes it again. A style of 0 empties the position. The
    // result of `Settle` is ignored, as a question may or may not come up.
    const auto put = [&](int place, int style) {
        auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
        game.Select(*page._formation, place);
        if (style != 0) game.Choose(*page._scrollView, &PartyMemberSelectCellData::sortStyleId, style);
        game.Press(style != 0 ? page._okButton : page._removeButton);
        game.Settle(&page);
        game.Leave();
    };
    const auto worn = [&](size_t place) { return game.team->Get().members.at(place).equip_instance_ids; };
    // Both positions are emptied first, so the later steps show what a position keeps while nobody
    // is in it.
    put(0, 0);
    put(1, 0);
    REQUIRE(game.Members() == "0 0 0 4001 0");
    // Gives piece 2 to the member at position 3, in the slot with index 2. The list has seven
    // entries, one for each slot, and 0 stands for an empty slot.
    game.team->ChangeEquips(3, {0, 0, 2, 0, 0, 0, 0}).Forget();
    // `ChangeEquips` only starts the change. The next steps must not begin before piece 2 has
    // arrived.
    REQUIRE(game.Until([&] { return worn(3).at(2) == 2; }));
    put(0, 3001);
    put(1, 2002);
    // Piece 1 was worn at position 0 before the position was emptied, and 3001 now wears it
    // without having chosen anything.
    CHECK(worn(0) == std::vector<int64_t>{1, 0, 0, 0, 0, 0, 0});
    // Position 1 starts with seven empty slots. Piece 2 stays with the member at position 3 and
    // isn't taken back.
    CHECK(worn(1) == std::vector<int64_t>(7));
    CHECK(game.TeamInGame() == game.TeamOnServer());
}

TEST_CASE("discarded equipment doesn't block later changes of the team's equipment") {
    Editing game(TeamMode::Conflict);
    REQUIRE(game.team->Get().members.at(0).equip_instance_ids.at(0) == 1);
    // Piece 1 is first taken off and then used to level up piece 3. Both calls go straight to the
    // server's interface and not through the team editor, so the team has to learn of the loss
    // from the game's data.
    REQUIRE(Call(game, NewRequest<ClientAPI::EquipmentRemoveAllAPI>(std::vector<int64_t>{1})));
    REQUIRE(Call(game, NewRequest<ClientAPI::EquipmentLevelUpAPI>(3, std::vector<int64_t>{1})));
    // Needed before the next step: the new change must start from slots that no longer name piece
    // 1.
    CHECK(game.team->Get().members.at(0).equip_instance_ids == std::vector<int64_t>(7));
    SetEquipment(game, 2, 3);
    // `SetEquipment` returns the list, but here the wait is for the equipment page, which is
    // looked up again.
    game.Settle(Game::Find<EquipPage>());
    CHECK(game.team->Get().members.at(0).equip_instance_ids.at(2) == 3);
}

TEST_CASE("in the team conflict, the equipment page reopens at the most recently shown team member") {
    // The second value is the expected style after reopening. In the conflict it is 2001, the
    // member selected last; in the union mode the page goes back to the first member, 1001.
    for (const auto& [mode, style] : {std::pair(TeamMode::Conflict, 2001), {TeamMode::Union, 1001}}) {
        Editing game(mode);
        auto& page = game.Open<EquipPage>("TeamEditor/Equipment");
        CHECK(page.Wearer().style_id == 1001);
        game.Select(*page._formation, 1);
        game.Press(page._backButton->_button);
        REQUIRE(game.Until([&] { return !page.IsActive(); }));
        // Opens the same instance again and not a new one from the template, because the case is
        // about what happens when a closed page comes back.
        page.Open(game.team.Get()).Forget();
        REQUIRE(game.Until([&] { return Editing::IsReady(page); }));
        CHECK(page.Wearer().style_id == style);
        // The keyboard's cursor is on this member as well, so Enter selects the same member again.
        PressKey(game, "<Keyboard>/enter");
        CHECK(page.Wearer().style_id == style);
    }
}

TEST_CASE("if the server refuses one team member's abilities, earlier changes to other members are kept") {
    Editing game(TeamMode::Union);
    // Changes the first ability slot of the member at `place` without sending anything. An ability
    // of 0 presses the remove button, for which no item has to be chosen.
    const auto set = [&](AbilityPage& page, int place, int ability) {
        game.Select(*page._formation, place);
        game.Press(page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>()->_button);
        auto& choice = *page._selectAbilityTop;
        // The list of choices is a page of its own and can't be used until it has opened.
        REQUIRE(game.Until([&] { return Editing::IsReady(choice); }));
        if (ability != 0)
            game.Choose(*choice._scrollView, [](const auto& row) { return row.parameter.skill_id; }, ability);
        game.Press(ability != 0 ? choice._decideButton : choice._removeButton);
        REQUIRE(game.Until([&] { return !choice.IsActive() && Editing::IsReady(page); }));
    };
    const std::string before = game.TeamInGame();
    AbilityPage* page = &game.Open<AbilityPage>("TeamEditor/Abilities");
    set(*page, 0, 10029);
    // The button follows the difference from the stored team and not the number of presses. 10029
    // is a change, going back to 10028 leaves nothing to send, and 10029 is a change again.
    CHECK(page->_okButton->interactable);
    set(*page, 0, 10028);
    CHECK_FALSE(page->_okButton->interactable);
    set(*page, 0, 10029);
    // Leaves the page with an unsent change on it, which must reach neither the team nor the
    // server.
    game.Press(page->_cancelButton);
    REQUIRE(game.Until([&] { return !page->IsActive(); }));
    CHECK(game.TeamInGame() == before);
    CHECK(game.server.api.CountRequests("/event/unionStruggle/changeAbility") == 0);
    game.Leave();

    page = &game.Open<AbilityPage>("TeamEditor/Abilities");
    set(*page, 0, 0);
    set(*page, 1, 10028);
    // The server accepts the first member's abilities and refuses the second member's.
    game.server.api.InjectFault({.path = "/event/unionStruggle/changeAbility"});
    // Each fault is used up by one request, in the order in which they were added. The first has
    // no code and lets its request pass, so the refusal meets the second member's request.
    game.server.api.InjectFault({.path = "/event/unionStruggle/changeAbility", .code = "1002"});
    game.Press(page->_okButton);
    CHECK(game.Settle(page));
    // The page closes although only one of the two requests was accepted.
    CHECK_FALSE(page->IsActive());
    // The first member's removal was accepted, which leaves one slot with the value 0. The second
    // member's list is still empty, as it was before 10028 was refused.
    CHECK(game.team->Get().members.at(0).ability_ids == std::vector{0});
    CHECK(game.team->Get().members.at(1).ability_ids.empty());
    CHECK(game.TeamInGame() == game.TeamOnServer());
}

// The page closes in both modes, so only the number of requests shows the difference.
TEST_CASE(
    "confirming an unchanged formation sends a request in the team conflict, but not in the union event") {
    for (const auto& [mode, path, asked] :
         {std::tuple(TeamMode::Conflict, "/teamStruggle/changeFormation", 1),
          {TeamMode::Union, "/event/unionStruggle/changeFormation", 0}}) {
        Editing game(mode);
        const auto& page = game.Open<FormationPage>("TeamEditor/Formation");
        game.Press(page._okButton);
        CHECK(game.Until([&] { return !page.IsActive(); }));
        CHECK(game.server.api.CountRequests(path) == size_t(asked));
    }
}

TEST_CASE("a formation that the server refuses stays selected, and the player can send the formation again") {
    Editing game(TeamMode::Union);
    auto& page = game.Open<FormationPage>("TeamEditor/Formation");
    // The fault applies to one request. The second press on OK therefore reaches a server that
    // accepts the formation.
    game.server.api.InjectFault({.path = "/event/unionStruggle/changeFormation", .code = "1002"});
    game.Choose(*page._scroller, std::identity(), 23000003);
    game.Press(page._okButton);
    CHECK(game.Settle(&page));
    // If the page went back to the stored formation, the second press would send the wrong one, or
    // nothing that differs.
    CHECK(*page._scroller->Current() == 23000003);
    game.Press(page._okButton);
    CHECK(game.Until([&] { return !page.IsActive(); }));
    CHECK(game.team->Get().formationId == 23000003);
}

TEST_CASE("the character style selected in the list stays selected when a team member is removed") {
    Editing game(TeamMode::Union);
    const auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
    // 3001 is only selected in the list here. The press on the remove button acts on position 0
    // and must leave this selection alone.
    game.Choose(*page._scrollView, &PartyMemberSelectCellData::sortStyleId, 3001);
    game.Press(page._removeButton);
    REQUIRE(game.Until([&] { return game.Members() == "0 2001 0 4001 0"; }));
    // The style isn't chosen again. That 3001 arrives at position 0 shows that the list still had
    // it selected.
    game.Press(page._okButton);
    CHECK(game.Until([&] { return game.Members() == "3001 2001 0 4001 0"; }));
}

TEST_CASE("while the team editor is closing at the start of a new day, the ability slots ignore presses") {
    Editing game(TeamMode::Conflict);
    // Replaces the team before the page opens, since the page keeps the pointer that it is given.
    // The first function supplies the stored team data. The second waits one frame and then ends
    // with `Cancelled` instead of completing.
    game.team = Make<TeamConflictTeam>(
        []() -> auto& { return PlayerData().team_conflict_data.player_all_party_data.at(0); },
        []() -> Task<> {
            co_await NextFrame();
            throw Cancelled();
        });
    const auto& page = game.Open<AbilityPage>("TeamEditor/Abilities");
    const auto slot = page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>();
    for (const auto& button : {slot->_button, slot->_upgradeButton}) {
        game.Press(button);
        // A page or a popup could open with a delay, so the test waits a while before it states
        // that none did.
        game.StepFrames(60);
        CHECK_FALSE(page._selectAbilityTop->IsActive());
        CHECK_FALSE(Game::Find<SkillPopup>());
    }
}

TEST_CASE("tapping the selected member again keeps the scroll position of the abilities") {
    Editing game(TeamMode::Conflict);
    const auto& page = game.Open<AbilityPage>("TeamEditor/Abilities");
    auto& list = page._scrollView->object().GetRequired<ScrollView>();
    // Makes the visible part 400 units shorter, so that the content is longer than the view and
    // there is room to scroll to 50.
    Rect::Of(list.object())->size.y -= 400;
    game.StepFrames(2);
    list.SetOffset({0, 50});
    // Selects a position and returns where the list stands afterwards. Position 0 is already
    // selected, so the first call is the repeated tap and keeps 50, while position 1 brings other
    // abilities and starts at 0.
    const auto offset = [&](int place) {
        game.Select(*page._formation, place);
        game.StepFrames(2);
        return list.Offset().y;
    };
    CHECK(offset(0) == 50);
    CHECK(offset(1) == 0);
}

TEST_CASE("the front row of a formation contains the positions that are farthest forward") {
    // The master data belongs to a running game, so one has to exist although no page is opened.
    const Game game;
    UseMasterContent({"FormationMaster"});
    // Writes a formation with number 1 whose positions have the given depths, one row each, and
    // asks which of them are in front. The order of the results is the order of the depths.
    const auto front = [](std::vector<int> depths) {
        std::string rows = "teamIndex,formationId,formationPositionX,formationPositionZ\n";
        for (int depth : depths)
            rows += fmt::format("0,1,0,{}\n", depth);
        SetMasterRows("FormationMaster", rows);
        return FormationRow::IsInFront(1);
    };
    // Depth 1 is farthest forward, so the positions at 0 and -1 are behind it. In the next check
    // both positions share depth 0 and both are in front.
    CHECK(front({1, 0, -1}) == std::vector{true, false, false});
    CHECK(front({0, 0}) == std::vector{true, true});
    // Positions that share a negative depth are both in the back row, so a formation can have no
    // front row.
    CHECK(front({-3, -3}) == std::vector{false, false});
    // A formation without rows gives an empty result and no error.
    CHECK(front({}).empty());
}

TEST_CASE("the menus of both team modes show the changed team after the player closes the team editor") {
    // Opens the editor from a menu, dissolves the team, goes back, and compares the power shown in
    // the menu with the one in the editor. Dissolving is used because a team with fewer members
    // has a different power.
    const auto edit = [](Game& game, const Ref<CustomButton>& button, const TeamEditor& editor,
                         const Label& power) {
        Press(game, button);
        // Read before the change, so that the later comparison shows that the menu has updated its
        // label.
        const std::string before = power.text;
        const MemberPage& page = *editor._selectMemberMenu;
        Press(game, page._dissolveButton);
        // The back button is used only after the change has finished, as the menu is meant to show
        // the stored result.
        REQUIRE(game.Until([&] { return !page.IsBusy(); }));
        Press(game, page._backButton->_button);
        REQUIRE(game.Until([&] { return !page.IsActive(); }));
        game.StepFrames(60);
        CHECK(power.text != before);
        // A closed page still exists, so its label can be read and gives the value that the menu
        // has to match.
        CHECK(power.text == page._formation->_partyTotalPower->text);
    };
    {
        // This game lives in its own block and ends before the second one starts.
        // `MenuManager::instance()` would otherwise be shared between two games.
        Game game;
        TeamPlayer(game);
        UseMasterContent({"TeamStruggleMaster"});
        MenuManager::instance()->Open(MenuScene::EventTeamConflict);
        REQUIRE(game.Until([] { return Game::Find<EventTeamConflictMenu>(); }));
        const auto& menu = *Game::Find<EventTeamConflictMenu>();
        Press(game, menu._topMenu->_perpationButton);
        const auto& prepare = *menu._battlePrepare;
        edit(game, prepare._partyButton, *prepare._menu, *prepare._combatPower);
    }
    Game game;
    TeamPlayer(game);
    MenuManager::instance()->Open(MenuScene::EventUnionConflict, {},
                                  std::make_shared<UnionDecisiveBattleMenuInitParameter>());
    REQUIRE(game.Until([] { return Game::Find<UnionDecisiveBattleMenu>(); }));
    const auto& menu = *Game::Find<UnionDecisiveBattleMenu>();
    Press(game, menu._topMenu->_teamStruggleButton);
    const auto& prepare = *menu._prepareMenu;
    edit(game, prepare._selectMemberButton, *prepare._selectMenu, *prepare._partyTotalPower);
}

TEST_CASE(
    "in the team editor, the gamepad's back button moves the cursor from a list to the selected member") {
    // The page type and the matching `Open` are passed in, so the same steps run for three
    // unrelated page classes that each have a `_formation`.
    const auto visit = []<class Page>(Page& (Editing::*open)(const char*), const char* key) {
        CAPTURE(key);
        for (const TeamMode mode : {TeamMode::Conflict, TeamMode::Union}) {
            Editing game(mode);
            Page& page = (game.*open)(key);
            const FormationRow& places = *page._formation->_formations;
            // Compares objects and not indexes: the cursor has to be on the button of the member
            // who is selected at this moment.
            const auto is_on_member = [&] {
                return page.object().template GetRequired<PageCursor>().Focused() ==
                       &places.SelectedButton()->object();
            };
            Pad pad(game);
            pad.Press("dpad/right");
            CHECK(is_on_member());
            const int member = places.SelectMemberIndex();
            // A member other than the first is selected, so a cursor that simply jumps back to
            // position 0 would be noticed.
            CHECK(member != 0);
            // From a member, this button leads into the page's list. From the list, `buttonEast`
            // leads back to the member and doesn't close the page.
            pad.Press("buttonSouth");
            CHECK_FALSE(is_on_member());
            pad.Press("buttonEast");
            CHECK(is_on_member());
            CHECK(places.SelectMemberIndex() == member);
            CHECK(page.IsActive());
            pad.Press("buttonSouth");
            // Unlike the gamepad's back button, the Escape key closes the page even while the
            // cursor is in the list.
            PressKey(game, "<Keyboard>/escape");
            CHECK(game.Until([&] { return !page.IsActive(); }));
        }
    };
    visit(&Editing::Open<MemberPage>, "TeamEditor/MemberSelect");
    visit(&Editing::Open<AbilityPage>, "TeamEditor/Abilities");
    visit(&Editing::Open<EquipPage>, "TeamEditor/Equipment");
}

TEST_CASE("the gamepad's cursor always enters a team member's list of abilities at the first ability") {
    Editing game(TeamMode::Conflict);
    // Leaves position 1 empty and fills the back row, so that the way from the back row to the
    // list leads past several members.
    game.team->ChangeMembers({1001, 0, 2001, 3001, 4001}).Forget();
    REQUIRE(game.Until([&] { return game.Members() == "1001 0 2001 3001 4001"; }));
    const auto& page = game.Open<AbilityPage>("TeamEditor/Abilities");
    Pad pad(game);
    const auto focused = [&] { return page.object().GetRequired<PageCursor>().Focused(); };
    // Found once at the start and compared again after other members were selected. This works
    // because the list keeps using the same object for its first ability.
    const SceneObject* first = &page._scrollView->object().GetInChildren<CustomButton>()->object();
    const auto is_in_list = [&] { return focused()->GetInParents<ScrollView>(); };
    pad.Press("dpad/down");
    // Pressing down moves to the other row of the formation and must not enter the list yet.
    REQUIRE_FALSE(is_in_list());
    // The number of steps depends on where the cursor arrives in the back row, so it goes right
    // until it is in the list, at most four times.
    for (int i = 0; i < 4 && !is_in_list(); ++i)
        pad.Press("dpad/right");
    CHECK(focused() == first);
    pad.Press("dpad/down");
    CHECK(focused() != first);
    // Leaves the list from a lower ability and enters it again. The cursor must start at the first
    // one and not where it was before.
    pad.Press("buttonEast");
    pad.Press("buttonSouth");
    CHECK(focused() == first);
}

TEST_CASE(
    "in the team editor, arrow buttons don't change the selected member while the cursor is in a list") {
    const auto visit = []<class Page>(Page& (Editing::*open)(const char*), const char* key) {
        CAPTURE(key);
        for (const TeamMode mode : {TeamMode::Conflict, TeamMode::Union}) {
            CAPTURE(int(mode));
            Editing game(mode);
            // Position 2 is left empty, and the loop below goes through the four filled ones.
            game.team->ChangeMembers({1001, 3001, 0, 2001, 4001}).Forget();
            REQUIRE(game.Until([&] { return game.Members() == "1001 3001 0 2001 4001"; }));
            Page& page = (game.*open)(key);
            const FormationRow& places = *page._formation->_formations;
            Pad pad(game);
            game.StepFrames(2);
            const auto& cursor = page.object().template GetRequired<PageCursor>();
            // The icons of the formation carry a `FormationIcon` and the other controls don't, so
            // this tells whether the cursor is on the team or elsewhere on the page.
            const auto is_on_place = [&] { return cursor.Focused()->template Get<FormationIcon>(); };
            for (const int place : {0, 1, 3, 4}) {
                CAPTURE(place);
                // Positions 0 and 1 are in front and 2 to 4 behind, so the index in the back list
                // is the position minus 2. Position 4 is the icon with index 2.
                const auto& row = place < 2 ? places._frontFormationIcons : places._backFormationIcons;
                for (const char* way : {"up", "down"}) {
                    pad.Use(row.at(size_t(place < 2 ? place : place - 2))->object());
                    // Using an icon moves the cursor on into the page's controls. This brings it
                    // back to the icon, where the arrows are meant to change the member.
                    pad.Press("buttonEast");
                    REQUIRE(places.SelectMemberIndex() == place);
                    pad.Press(fmt::format("dpad/{}", way));
                    CHECK(is_on_place());
                    // With two rows, up and down both lead to the other row: from position 0 to
                    // one of 2 to 4, and from position 3 to 0 or 1.
                    CHECK((places.SelectMemberIndex() < 2) == (place >= 2));
                }
                // More steps than a row has positions, so the cursor is pushed against the left
                // end and must still stay on the team.
                for (int i = 0; i < 4; ++i) {
                    pad.Press("dpad/left");
                    CHECK(is_on_place());
                }
                pad.Use(row.at(size_t(place < 2 ? place : place - 2))->object());
                // The part that follows only means something if the cursor has really left the
                // team.
                REQUIRE_FALSE(is_on_place());
                // Left comes up often because the team lies on that side. The ups and downs
                // between them try it from different controls.
                for (const char* way :
                     {"left", "left", "left", "left", "up", "left", "down", "left", "left"}) {
                    // The D-pad may have moved the cursor to an icon of the formation. buttonSouth then moves
                    // the cursor back to the page's other controls.
                    if (is_on_place()) pad.Press("buttonSouth");
                    pad.Press(fmt::format("dpad/{}", way));
                    CHECK(places.SelectMemberIndex() == place);
                }
                // Brings the cursor back to the team, so the next position starts from the same
                // situation.
                if (!is_on_place()) pad.Press("buttonEast");
            }
        }
    };
    visit(&Editing::Open<MemberPage>, "TeamEditor/MemberSelect");
    visit(&Editing::Open<AbilityPage>, "TeamEditor/Abilities");
    visit(&Editing::Open<EquipPage>, "TeamEditor/Equipment");
}

// The equipment page remembers the slot across members, unlike the list of abilities, which starts
// at the top.
TEST_CASE("the gamepad's cursor stays on the same equipment slot when the player selects another member") {
    Editing game(TeamMode::Union);
    const auto& page = game.Open<EquipPage>("TeamEditor/Equipment");
    const FormationRow& places = *page._formation->_formations;
    Pad pad(game);
    game.StepFrames(2);
    const auto is_on_slot = [&](size_t slot) {
        return page.object().GetRequired<PageCursor>().Focused() ==
               &page._currentEquipList->_cells.at(slot)->_button->object();
    };
    pad.Press("buttonSouth");
    CHECK(is_on_slot(0));
    pad.Press("dpad/down");
    pad.Press("dpad/down");
    // The slot has to be other than 0, because slot 0 is also where the cursor enters the first
    // time.
    REQUIRE(is_on_slot(2));
    pad.Press("buttonEast");
    pad.Press("dpad/right");
    REQUIRE(places.SelectMemberIndex() == 1);
    pad.Press("buttonSouth");
    CHECK(is_on_slot(2));
    pad.Press("buttonEast");
    // Position 1 is the last one in the front row, so pressing right leads from the team into the
    // slots. This way in has to use the remembered slot as well.
    pad.Press("dpad/right");
    CHECK(places.SelectMemberIndex() == 1);
    CHECK(is_on_slot(2));
}

TEST_CASE("pressing left on the gamepad keeps the cursor in a team member's list of abilities") {
    Editing game(TeamMode::Conflict);
    const auto& page = game.Open<AbilityPage>("TeamEditor/Abilities");
    const FormationRow& places = *page._formation->_formations;
    Pad pad(game);
    game.StepFrames(2);
    pad.Press("buttonSouth");
    const auto& cursor = page.object().GetRequired<PageCursor>();
    const SceneObject* first = cursor.Focused();
    pad.Press("dpad/down");
    pad.Press("dpad/down");
    const SceneObject* before = cursor.Focused();
    // The cursor has to be below the first ability. Otherwise a jump back to the start would look
    // the same as staying.
    REQUIRE(before != first);
    pad.Press("dpad/left");
    CHECK(places.SelectMemberIndex() == 0);
    CHECK(cursor.Focused() == before);
}

TEST_CASE("with a gamepad, the member page always opens with the cursor on the selected team member") {
    Editing game(TeamMode::Conflict);
    auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
    Pad pad(game);
    // The first pass checks a new page and the second the same page opened again.
    for (int visit = 0; visit < 2; ++visit) {
        game.StepFrames(10);
        CHECK(page.object().GetRequired<PageCursor>().Focused() ==
              &page._formation->_formations->SelectedButton()->object());
        // Moves the cursor away from the member before closing, so the second pass would notice if
        // the page kept the old place.
        pad.Press("buttonSouth");
        PressKey(game, "<Keyboard>/escape");
        REQUIRE(game.Until([&] { return !page.IsActive(); }));
        page.Open(game.team.Get()).Forget();
        REQUIRE(game.Until([&] { return Editing::IsReady(page); }));
    }
}

TEST_CASE("the player can fill several team positions with a gamepad") {
    Editing game(TeamMode::Union);
    const auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
    Pad pad(game);
    game.StepFrames(2);
    // Both positions are empty at the start and belong to the back row, where their icons have the
    // indexes 0 and 2.
    for (const int place : {2, 4}) {
        pad.Use(page._formation->_formations->_backFormationIcons.at(size_t(place - 2))->object());
        // The position is read from the page, so the checks below refer to the one that is really
        // selected.
        const int member = page._formation->_formations->SelectMemberIndex();
        CHECK(game.team->Get().members.at(size_t(member)).style_id == 0);
        // Using the icon has moved the cursor into the list. This press puts the style under the
        // cursor into the team.
        pad.Press("buttonSouth");
        REQUIRE(game.Until([&] { return !page.IsBusy(); }));
        game.StepFrames(2);
        CHECK(game.team->Get().members.at(size_t(member)).style_id != 0);
        // The cursor has to return to the team, or the player couldn't go on to the next position.
        CHECK(page.object().GetRequired<PageCursor>().Focused() ==
              &page._formation->_formations->SelectedButton()->object());
    }
}

TEST_CASE("clicking an empty team position selects the position, with or without a gamepad connected") {
    const auto click = []<class Page>(Editing& game, const Page& page) {
        for (const int place : {1, 2, 4}) {
            CAPTURE(place);
            game.Select(*page._formation, place);
            // With a gamepad, the cursor follows some frames after the click. Waiting gives it the
            // chance to change the selection, which must not happen.
            game.StepFrames(10);
            CHECK(page._formation->_formations->SelectMemberIndex() == place);
        }
    };
    for (const bool has_gamepad : {false, true}) {
        CAPTURE(has_gamepad);
        Editing game(TeamMode::Union);
        // Set before the pages are opened, so they start with the right kind of input.
        Input::ConnectGamepad(has_gamepad);
        click(game, game.Open<MemberPage>("TeamEditor/MemberSelect"));
        game.Leave();
        click(game, game.Open<AbilityPage>("TeamEditor/Abilities"));
        game.Leave();
        click(game, game.Open<EquipPage>("TeamEditor/Equipment"));
    }
}

TEST_CASE(
    "if the list of character styles is empty, the gamepad's cursor can't move from the team to the list") {
    Editing game(TeamMode::Union);
    const auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
    const FormationRow& places = *page._formation->_formations;
    Pad pad(game);
    pad.Press("dpad/right");
    const int place = places.SelectMemberIndex();
    // Emptied while the cursor is still on the team, after another member has been selected.
    // `buttonSouth` then has nowhere to go.
    page._scrollView->Set({});
    pad.Press("buttonSouth");
    game.StepFrames(10);
    CHECK(places.SelectMemberIndex() == place);
    CHECK(page.object().GetRequired<PageCursor>().Focused() == &places.SelectedButton()->object());
}

TEST_CASE(
    "if a filter hides all character styles, the gamepad's cursor returns to the selected team member") {
    Editing game(TeamMode::Union);
    const auto& page = game.Open<MemberPage>("TeamEditor/MemberSelect");
    const FormationRow& places = *page._formation->_formations;
    Pad pad(game);
    game.StepFrames(2);
    pad.Press("buttonSouth");
    pad.Press("dpad/down");
    // Here the cursor is already in the list when its items disappear, so it loses the control it
    // was on.
    page._scrollView->Set({});
    game.StepFrames(10);
    CHECK(places.SelectMemberIndex() == 0);
    CHECK(page.object().GetRequired<PageCursor>().Focused() == &places.SelectedButton()->object());
}

TEST_CASE("a team member can take another member's equipment without a confirmation") {
    for (const TeamMode mode : {TeamMode::Conflict, TeamMode::Union}) {
        Editing game(mode);
        const auto worn = [&] { return game.team->Get().members.at(0).equip_instance_ids.at(0); };
        REQUIRE(worn() == 1);
        auto& page = game.Open<EquipPage>("TeamEditor/Equipment");
        game.Press(page._currentEquipList->_cells.at(0)->_button);
        const auto& list = *page._equipListView;
        REQUIRE(game.Until([&] { return Editing::IsReady(list); }));
        // The mark has to be active for piece 1 alone, which the selected member wears in this
        // slot. Pieces of other members appear without it.
        for (int i = 0; i < int(list._list->Items().size()); ++i)
            CHECK(dynamic_cast<EquipListCellView&>(*list._list->CellAt(i))._set->IsActive() ==
                  (list._list->Items()[size_t(i)].instance_id == 1));
        game.Choose(*list._list, &EquipListCellData::instance_id, 2);
        game.Press(list._okButton);
        // No window is confirmed here. If a question came up, the piece wouldn't change and this
        // wait would fail.
        CHECK(game.Until([&] { return worn() == 2; }));
    }
}

TEST_CASE("pressing down on the gamepad moves the cursor from the list of abilities to the ability slots") {
    Editing game(TeamMode::Conflict);
    const auto& page = game.Open<AbilityPage>("TeamEditor/Abilities");
    Pad pad(game);
    const auto focused = [&] { return page.object().GetRequired<PageCursor>().Focused(); };
    game.StepFrames(2);
    pad.Press("buttonSouth");
    REQUIRE(focused()->GetInParents<PartyMenuStyleAbilityCell>());
    // The number of abilities isn't fixed, so the cursor goes down until it has left their cells.
    while (focused()->GetInParents<PartyMenuStyleAbilityCell>())
        pad.Press("dpad/down");
    const auto slot = page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>();
    // The slot shows two buttons, and the cursor has to arrive at the main one. The check makes
    // sure that there is a second one to confuse it with.
    REQUIRE(slot->_upgradeButton->IsActive());
    CHECK(focused() == &slot->_button->object());
    // Another member's position lies to the left, but the cursor must not go there.
    pad.Press("dpad/left");
    CHECK(focused() == &slot->_button->object());
}

TEST_CASE("a gamepad button opens the details of a character style's ability") {
    Editing game(TeamMode::Conflict);
    const auto& page = game.Open<AbilityPage>("TeamEditor/Abilities");
    Pad pad(game);
    game.StepFrames(2);
    const auto* own = page._scrollView->_styleAbilities->GetInChildren<PartyMenuStyleAbilityCell>().Get();
    // Puts the cursor on the button directly, so the test doesn't depend on the way through the
    // page.
    page.object().GetRequired<PageCursor>().MoveTo(own->_upgradeButton);
    pad.Press("buttonWest");
    game.WaitForWindow<SkillPopup>();
}
