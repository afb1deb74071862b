/*
 * Shows the pages on which a team's members, formation, abilities and equipment are edited. An
 * exhibit creates a player, takes the team of one mode and hands it to Open, which builds the page
 * and lets it settle. Some then press slots, closing one list before opening the next. When the
 * gallery's visit flag is set, the ability and equipment exhibits stop early with a list still
 * open.
 */
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/party/PartyMenuSetAbilityScrollView.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyAbilityTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyEquipTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyMemberSelect.h"
#include "game/ui/EquipPopup.h"
#include "tests/support/Gallery.h"
#include "tests/support/TeamEditing.h"

using namespace solvane;

// The page type and the key must belong together, since the key selects what is loaded and the
// type how it is used. The page receives the team's address, so the caller keeps the team alive
// while the page is in use. Opening is not awaited; the 60 frames give it time to finish.
template <class Page> static Page& Open(Gallery& gallery, const char* key, EditedTeam& team) {
    auto& page = gallery.AddWindow<Page>(key);
    page.Open(&team).Forget();
    gallery.game.StepFrames(60);
    return page;
}

static const Exhibit teamMembers("team-members", [](Gallery& gallery) {
    TeamPlayer(gallery.game);
    const auto team = TeamOf(gallery.game, TeamMode::Union);
    auto& page = Open<EventTeamConflictMenuPartyMemberSelect>(gallery, "TeamEditor/MemberSelect", *team);
    // Cells count from 0, so this presses the fourth member.
    gallery.game.fingers.Click(*page._scrollView->CellAt(3)->_button);
    gallery.Take("");
});

static const Exhibit teamFormations("team-formations", [](Gallery& gallery) {
    TeamPlayer(gallery.game);
    const auto team = TeamOf(gallery.game, TeamMode::Conflict);
    Open<EventTeamConflictMenuPartyFormationTop>(gallery, "TeamEditor/Formation", *team);
    gallery.Take("");
});

static const Exhibit teamAbilities("team-abilities", [](Gallery& gallery) {
    TeamPlayer(gallery.game);
    const auto team = TeamOf(gallery.game, TeamMode::Conflict);
    auto& page = Open<EventTeamConflictMenuPartyAbilityTop>(gallery, "TeamEditor/Abilities", *team);
    gallery.Take("");
    gallery.game.fingers.Click(*page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>()->_button);
    gallery.game.StepFrames(60);
    gallery.Take("slot");
    // A visit ends here with the selection for the first slot open. Otherwise that selection is
    // cancelled and the second slot, index 1, is pressed for the picture of an empty one.
    if (gallery.visit) return;
    gallery.game.fingers.Click(*page._selectAbilityTop->_cancelButton);
    gallery.game.StepFrames(60);
    gallery.game.fingers.Click(
        *page._scrollView->_slots->GetAllInChildren<PartyMenuSetAbilityCell>().at(1)->_button);
    gallery.game.StepFrames(60);
    gallery.Take("empty");
});

static const Exhibit teamEquipment("team-equipment", [](Gallery& gallery) {
    TeamPlayer(gallery.game);
    const auto team = TeamOf(gallery.game, TeamMode::Conflict);
    auto& page = Open<EventTeamConflictMenuPartyEquipTop>(gallery, "TeamEditor/Equipment", *team);
    gallery.Take("");
    // A visit skips the detour to the information popup and goes straight to the slot's list.
    if (!gallery.visit) {
        gallery.game.fingers.Click(*page._currentEquipList->_cells.at(0)->_infoButton);
        gallery.game.WaitForWindow<EquipPopup>();
        gallery.Take("info");
        gallery.game.fingers.Click(*Game::Find<EquipPopup>()->_backButton);
        gallery.game.StepFrames(60);
    }
    gallery.game.fingers.Click(*page._currentEquipList->_cells.at(0)->_button);
    gallery.game.StepFrames(60);
    gallery.Take("slot");
    if (gallery.visit) return;
    // Close the equipment list, then also equip a memory soul.
    gallery.game.fingers.Click(*page._equipListView->_cancelButton);
    gallery.game.StepFrames(60);
    // The list's positions match the cells pressed below: index 5 holds 5, so cell 5 opens on a
    // filled slot, while index 1 holds 0, so cell 1 opens on an empty one. The change is not
    // awaited, hence the frames after it.
    team->ChangeEquips(0, {1, 0, 0, 0, 0, 5, 0}).Forget();
    gallery.game.StepFrames(60);
    gallery.game.fingers.Click(*page._currentEquipList->_cells.at(5)->_button);
    gallery.game.StepFrames(60);
    gallery.Take("memory");
    // Cell 5 opens a list of its own, so it is closed by that list's cancel button and not by the
    // one used for ordinary equipment.
    gallery.game.fingers.Click(*page._equipMemorySoulListView->_cancelButton);
    gallery.game.StepFrames(60);
    gallery.game.fingers.Click(*page._currentEquipList->_cells.at(1)->_button);
    gallery.game.StepFrames(60);
    gallery.Take("empty");
});

// The equipment page for union battles, which has fewer slots than the page for other team battles.
static const Exhibit unionEquipment("team-union-equipment", [](Gallery& gallery) {
    TeamPlayer(gallery.game);
    // Page type and key are the same as in the exhibit before; only the team's mode differs, so
    // the page takes its slots from the team it is given.
    const auto team = TeamOf(gallery.game, TeamMode::Union);
    Open<EventTeamConflictMenuPartyEquipTop>(gallery, "TeamEditor/Equipment", *team);
    gallery.Take("");
});
