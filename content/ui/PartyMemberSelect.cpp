/*
 * Builds the pages on which a player picks a party member, as templates and a scene registered
 * under a path. SelectPage puts together what both pages share: the list, the panel about the
 * chosen member and the buttons below the list. The co-op page then adds a second row of buttons
 * to that panel. The co-op scene connects its page to a stage with one member and to the ability
 * page.
 */
#include "game/menus/party/PartyMemberSelect.h"
#include "content/ui/PartyParts.h"
#include "game/menus/party/MemberSelectInfo.h"
#include "game/menus/party/PartyMenuCamera.h"
#include "game/menus/party/PartyMenuCharacterController.h"
#include "game/multiplayer/menus/MultiplayPartyMemberSelect.h"
#include "game/multiplayer/menus/MultiplayPartyMenuScene.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

// Adds the panel that describes the chosen member. The panel has room for `button_rows` rows of buttons.
LayoutGroup& ChosenOne(PartyMemberSelect& page, int button_rows, const char* strength) {
    // The two lines of text (38 and 48), the gap of 10 between them and the padding of 16 above
    // and below take 128 units. A row of buttons adds 72 and a gap of 10, so one row gives a
    // height of 212 and two give 294.
    auto& plate = ui::Panel(page, "Chosen", {800, 130.f + 82.f * float(button_rows)});
    Rect::Of(plate.object())->AnchorAt({0, 0}, {0, 0}, {64, 82});
    plate.color = Faded(theme.background, 0.86f);
    plate.bottomColor = Faded(theme.surface, 0.96f);
    auto& info = plate.object().Add<MemberSelectInfo>();
    page._memberSelectInfo = &info;
    auto& rows = ui::Column(plate, "Rows", {.spacing = 10, .padding = {24, 16}, .stretch = true});
    parts::AddMemberLines(info, rows, strength);
    auto& buttons = parts::PlateRow(rows, "Buttons", 72);
    page._styleInfoButton = &parts::TextButton(buttons, "StyleInfo", "STYLE", {370, 72});
    page._dressUpButton = &parts::TextButton(buttons, "DressUp", "COSTUME_MENU_TITLE", {370, 72});
    info._eventBonusBadges = parts::EventBadges(plate, {0, 1}, {0, 12}, 1);
    return rows;
}

// Builds the page. Returns the page, and the layout group in the panel that describes the chosen member.
template <class Page>
std::pair<Page&, LayoutGroup&> SelectPage(SceneObject& root, int button_rows, const char* strength) {
    root.Add<Rect>().Fill();
    root.SetActive(false);
    auto& page = root.Add<Page>();
    parts::MemberPage(root, page);

    auto& order = AuthoredTemplate::Find("UI/Common/SortFilterButtons")->Instantiate(root);
    Rect::Of(order)->AnchorAt({1, 1}, {1, 1}, {-152, -32});
    page._sortFilterButtons = &order.GetRequired<SortFilterButtons>();
    page._scrollView =
        &parts::Items<PartyMemberSelectCellData>(root, "Styles", "PartyMenu/MemberSelectCell", 4);
    parts::ToTheSide(*page._scrollView, 128, 186);
    // ToTheSide made the list 10 units larger on each side, and this equal padding puts the cells
    // back inside the intended area. Change both together.
    page._scrollView->_scroller->padding = parts::frame_room;
    page._scrollView->_choosesOnFocus = true;

    LayoutGroup& rows = ChosenOne(page, button_rows, strength);
    const auto button = [&](const char* key, glm::vec2 size, float x, ui::ButtonKind kind) {
        auto& made = parts::TextButton(root, key, key, size, kind);
        Rect::Of(made.object())->AnchorAt({1, 0}, {1, 0}, {x, 82});
        return &made;
    };
    // This button ends 636 from the right edge and the next one covers 64 to 620, which leaves a
    // gap of 16. Together they span 280 + 16 + 556 = 852, the width of party_side.
    page._removeButton = button("REMOVE", {280, 88}, -636, ui::ButtonKind::Plain);
    parts::ButtonGlyph(*page._removeButton);
    page._changeButton = button("DECISION", {556, 88}, -64, ui::ButtonKind::Main);
    // Has to follow the assignment to _changeButton, because the pointer is copied here.
    page._scrollView->_decideButton = page._changeButton;
    page._popups = &ui::Area(root, "Popups").object();
    return {page, rows};
}

}

static const AuthoredTemplate memberSelectCell("PartyMenu/MemberSelectCell", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    auto& cell = root.Add<PartyMemberSelectCell>();
    auto& icon = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(root).GetRequired<StyleIcon>();
    cell._icon = &icon;
    // The cell has no button or chosen mark of its own and uses those of the icon.
    cell._button = icon.Button();
    cell._chosenMark = icon._select;
    auto& place = ui::Panel(root, "Place", {48, 48});
    Rect::Of(place.object())->AnchorAt({0, 1}, {0, 1}, {8, -8});
    place.color = theme.accent;
    place.radius = 24;
    // Lets a tap on the number reach the icon below it.
    place.hittable = false;
    cell._partyMemberMark = &place.object();
    cell._memberNumLabel = &ui::Text(place, "Number", "",
                                     {.size = theme.body,
                                      .color = theme.textOnLight,
                                      .weight = FontWeight::Bold,
                                      .horizontal = Align::Middle});
    cell._eventBonusBadges = parts::EventBadges(root, {0, 0}, {2, 56}, 0.72f);
});

static const AuthoredTemplate memberSelect("PartyMenu/MemberSelect", [](SceneObject& root) {
    SelectPage<PartyMemberSelect>(root, 1, "BASE_BATTLE_POWER");
});

static const AuthoredTemplate coopMemberSelect("Multiplay/MemberSelect", [](SceneObject& root) {
    // The pair holds references, so although `auto` copies the pair, page and rows are still the
    // objects in the tree.
    auto [page, rows] = SelectPage<MultiplayPartyMemberSelect>(root, 2, "BATTLE_POWER");
    auto& buttons = parts::PlateRow(rows, "CoopButtons", 72);
    page._abilitySetButton = &parts::TextButton(buttons, "Ability", "ABILITY", {370, 72});
    page._equipButton = &parts::TextButton(buttons, "Equip", "PARTY_EQUIP", {370, 72});
});

static const AuthoredScene coopPartyMenu("Assets/Scenes/Menu/MultiplayPartyMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<MultiplayPartyMenuScene>(scene, "MultiplayPartyMenu");
    const parts::PartyStage stage = parts::StageForParty(scene, menu, 1);
    menu._background = stage.background;
    // front() needs at least one camera, which the 1 passed above guarantees. With one member it
    // stands at x = 0.77, so the member appears left of the middle, clear of the panels on the
    // right.
    stage.view->_mainVirtualCamera = stage.view->_charaVirtualCameras.front();
    const auto page = [&](const char* key) {
        return &AuthoredTemplate::Find(key)->Instantiate(menu.object());
    };
    auto& choice = page("Multiplay/MemberSelect")->GetRequired<MultiplayPartyMemberSelect>();
    menu.multiplay_party_member_select = &choice;
    choice._partyMenuCharacterController = stage.members;
    choice._skillSetTop = &page("Multiplay/AbilitySet")->GetRequired<MultiCoopAbilitySetTop>();
    choice._skillSetTop->_covered = {&choice.object()};
});
