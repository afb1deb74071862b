/*
 * Builds the pages on which a player edits a team: choosing members, a formation, abilities and
 * equipment. Static templates register pages and cells by name, and TeamEditorPages instantiates
 * the four pages below the editor and stores them in its fields. Each page starts with PageLook
 * and TopLook, then adds the shared team panel, the buttons at the lower edge and its own lists.
 * While building, the code stores references to the new objects in the fields of the game's
 * components, so a part has to be made before another line uses its field. A drawer also paints
 * the pictures of formations.
 */
#include "content/ui/TeamEditor.h"
#include "content/ui/EquipParts.h"
#include "content/ui/PartyParts.h"
#include "engine/assets/Assets.h"
#include "engine/render/DrawList.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/menus/equipment/EquipMenuSelectEquipInfo.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyAbilityTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyEquipTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyMemberSelect.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/modes/team-editor/TeamEditor.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/LocalizationTextComponent.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StyleIcon.h"

using namespace solvane;

static constexpr const char* team_texts = "TeamStruggleSystem";
// The team panel reaches from 64 to 64 + 900 = 964 from the left edge. The buttons below it start
// at the same edge.
static constexpr float team_edge = 64, team_width = 900, icon_size = 192;

// The formation

// A word in the upper left corner of an icon, beside the rarity.
static Image& IconWord(ui::Parent icon, const char* key, Color color) {
    auto& plate = ui::Panel(icon, key, {98, 36});
    Rect::Of(plate.object())->AnchorAt({0, 1}, {0, 1}, {6, -8});
    plate.color = color;
    plate.radius = 10;
    // Presses must go through the plate to the icon below it.
    plate.hittable = false;
    auto& word = ui::Text(plate, "Text", "",
                          {.size = theme.small,
                           .color = ui::TextColorOn(color),
                           .weight = FontWeight::Bold,
                           .horizontal = Align::Middle});
    parts::Localised(word, team_texts, key);
    return plate;
}

// Puts the badge at the lower left of an icon. The badge's template must have an EventBonusBadge
// on its root.
static EventBonusBadge& BonusBadge(SceneObject& icon) {
    auto& badge = AuthoredTemplate::Find("UI/Common/EventBonusBadge")->Instantiate(icon);
    Rect::Of(badge)->AnchorAt({0, 0}, {0, 0}, {2, 54});
    return badge.GetRequired<EventBonusBadge>();
}

// One place in a formation. The root itself is the button. The children lie on top of each other
// in the order in which they are made, so the selection mark comes last and covers the style icon.
static const AuthoredTemplate formationIcon("TeamEditor/FormationIcon", [](SceneObject& root) {
    parts::SizedRoot(root, glm::vec2(icon_size));
    auto& place = root.Add<FormationIcon>();
    auto& back = root.Add<Image>();
    back.color = Faded(theme.raised, 0.9f);
    back.radius = 20;
    place._iconButton = &root.Add<CustomButton>();
    // Don't dim the icon where it can't be pressed.
    place._iconButton->tints.at(size_t(Control::State::Disabled)) = Color(1);
    place._empty =
        &ui::Text(root, "Empty", "＋", {.size = 72, .color = theme.faint, .horizontal = Align::Middle})
             .object();
    auto& style = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(root);
    place._icon = &style.GetRequired<StyleIcon>();
    // The style icon has a button of its own. Its group lets pointers through, so that a press
    // reaches the button of the root instead.
    auto& group = style.Add<CanvasGroup>();
    group.blocksPointers = group.interactable = false;
    place._bonusBadge = &BonusBadge(root);
    auto& mark = parts::Shape(root, "Selected", theme.chosen, 20, 8);
    IconWord(mark, "SELECTING", theme.chosen);
    place._select = &mark.object();
});

// Builds two rows of four places and hands their icons to the FormationRow. With `Up` the rows are
// horizontal, one above the other. Otherwise they are vertical, side by side. The scale applies to
// the finished whole, so all sizes below are those at scale 1.
FormationRow& parts::Formation(ui::Parent parent, Facing facing, float scale) {
    constexpr int most = 4;
    // Four icons and three gaps make 4 * 192 + 3 * 12 = 804. The 40 added to the breadth are the
    // caption's height of 32 and the gap of 8 between the caption and the places.
    constexpr float length = icon_size * most + 12 * (most - 1), breadth = icon_size + 40;
    const bool is_upright = facing != Facing::Up;
    // The two rows are arranged across the direction in which their places run, so each needs the
    // opposite choice between Row and Column.
    const auto group = [](ui::Parent part, const char* name, bool is_row, ui::GroupLook look) -> auto& {
        return is_row ? ui::Row(part, name, look) : ui::Column(part, name, look);
    };
    auto& all = group(parent, "Formation", is_upright, {.spacing = 16});
    // Upright, this is 2 * 192 + 16 = 400 by 804 + 40 = 844. Facing up, it is 804 by 2 * 232 + 16
    // = 480. These sums repeat the spacing and the sizes used in `row`, so change them together.
    Rect::Of(all.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size =
        is_upright ? glm::vec2(2 * icon_size + 16, length + 40) : glm::vec2(length, 2 * breadth + 16);
    all.transform().SetLocalScale({scale, scale, 1});
    auto& formation = all.object().Add<FormationRow>();
    const auto row = [&](const char* key, std::vector<Ref<FormationIcon>>& icons) {
        const float width = is_upright ? icon_size : length;
        auto& part = ui::Column(all, key, {.spacing = 8});
        ui::Sized(part, {width, is_upright ? length + 40 : breadth});
        // The text is larger if the formation is scaled down, so that it stays readable.
        auto& caption =
            ui::Text(part, "Caption", "", {.size = std::min(24 / scale, 32.0f), .horizontal = Align::Middle});
        Localised(caption, team_texts, key);
        // This height is also the cap on the text's size above. At scale 0.8 the size is 24 / 0.8
        // = 30, but at scale 0.5 it is 32, as 48 would be too high for this box.
        ui::Sized(caption, {width, 32});
        auto& places = group(part, "Places", !is_upright,
                             {.spacing = 12, .along = is_upright ? Align::Start : Align::Middle});
        ui::Sized(places, {width, is_upright ? length : icon_size});
        for (int i = 0; i < most; ++i)
            icons.push_back(&EquipPart<FormationIcon>(places, "TeamEditor/FormationIcon"));
        return &part.object();
    };
    // The group arranges its children in the order in which they are made. With `Right`, the back
    // row must come first, so that it is on the left and the front row on the right. Otherwise the
    // front row comes first, at the top or on the left.
    if (facing != Facing::Right) formation._frontRow = row("FRONT_ROW", formation._frontFormationIcons);
    formation._backRow = row("BACK_ROW", formation._backFormationIcons);
    if (facing == Facing::Right) formation._frontRow = row("FRONT_ROW", formation._frontFormationIcons);
    return formation;
}

// The icon of a formation, seen from above, with the front at the upper edge.
static std::shared_ptr<const Picture> DrawFormation(const std::string& key) {
    // The number follows the last underscore, so a key that ends in "_3" gives 3. Without an
    // underscore, rfind returns npos, adding 1 wraps around to 0, and the whole key is parsed.
    // Text that isn't a number gives 0.
    const int formation = std::atoi(key.c_str() + key.rfind('_') + 1);
    const std::vector<bool> are_in_front = FormationRow::IsInFront(formation);
    constexpr float side = 192;
    DrawList list;
    list.AddBox({{0, 0}, {side, side}}, {.color = theme.surface, .radius = 24});
    // Counts the rows of master data to find the flag of each. Both must list the places in the
    // same order, and at() throws if there are more rows than flags.
    size_t place = 0;
    for (const auto& row : MasterDataAccessor::instance()->GetFormationMasterData(formation)) {
        // The positions in the master data are relative to the middle of the picture, at 96. A
        // greater Z is further up: X = 1 and Z = 1 give (96 + 22, 96 - 40) = (118, 56).
        const glm::vec2 middle =
            glm::vec2(96 + 22 * row->formationPositionX, 96 - 40 * row->formationPositionZ);
        // A box with sides of 30 and a radius of 15 is a circle around `middle`.
        list.AddBox({middle - 15.0f, glm::vec2(30)},
                    {.color = are_in_front.at(place++) ? theme.warning : theme.accent, .radius = 15});
    }
    auto picture = Picture::Target({int(side), int(side)});
    list.Draw(*picture);
    return picture;
}
static const PictureDrawer formations("FormationIcon_", &DrawFormation);

// Parts that several pages share

// A panel on the left with the team, its strength and a hint.
static TeamFormationInfo& TeamLook(SceneObject& top, const char* help) {
    auto& panel = ui::Panel(top, "Team", {team_width, 0});
    panel.hittable = false;
    // The panel is as high as the lists beside it.
    Rect& place = Rect::Of(panel.object())->Fill(0, 128, 0, 186);
    // Ties both sides of the panel to the left edge of the screen. Its width is then fixed, while
    // its height still follows the screen. The middle is at 64 + 900 / 2 = 514, so the panel
    // begins at 64.
    place.anchorMax.x = 0;
    place.position.x = team_edge + team_width / 2;
    place.size.x = team_width;
    auto& rows = ui::Column(panel, "Rows", {.spacing = 16, .padding = {0, 20}, .across = Align::Middle});
    auto& info = rows.object().Add<TeamFormationInfo>();
    auto& power = ui::Row(rows, "Power", {.spacing = 20, .padding = {32, 0}});
    ui::Sized(power, {team_width, 72});
    parts::Localised(ui::Text(power, "Caption", "", {.size = theme.small, .color = theme.faint}), team_texts,
                     "COMBAT_POWER");
    info._partyTotalPower = &ui::Text(
        power, "Number", "", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    auto& team = ui::Area(rows, "Rows");
    // The area takes the height that the other rows leave over. The formation doesn't adapt to it:
    // it stays in the middle with its own size of 804 by 480, which fits into these 900 by 500.
    ui::Sized(team, {team_width, 500}, 1);
    info._formations = &parts::Formation(team);
    auto& words = ui::Text(rows, "Help", "", {.size = theme.small, .color = theme.faint});
    words.horizontal = Align::Middle;
    parts::Localised(words, team_texts, help);
    ui::Sized(words, {team_width, 72});
    return info;
}

// Every page starts hidden. The object is switched off before the page's component is added, so
// the templates fill in the fields of a page that isn't active yet.
template <class Page> static Page& PageLook(SceneObject& root) {
    root.Add<Rect>().Fill();
    root.SetActive(false);
    return root.Add<Page>();
}

// Gives `top` its fade, shade and back button. On the member and formation pages `top` is the
// root. On the other two it is a child, so that parts beside it don't fade with it. Call this
// before adding anything else to `top`, as the shade must lie below the other parts.
static void TopLook(SceneObject& top, MenuPage& page) {
    top.GetOrAdd<CanvasGroup>();
    top.Add<StateAnimation>().AddInOut(FadeSheet(0.15f));
    page._animationPlayer = &top.Add<UISimpleAnimationPlayer>();
    // Darkens the menu's background. The shade is larger than the page, as the background also fills the
    // edges of the screen outside the phone's safe area.
    auto& shade = ui::Fill(top, "Shade", Faded(theme.background, 0.8f));
    shade.hittable = false;
    Rect::Of(shade.object())->Fill(-400, -400, -400, -400);
    page._backButton = &parts::MenuBackButton(top);
}

// A button at the lower edge of the screen. `place` is the distance from the left edge or, if negative, from
// the right edge.
static CustomButton& EdgeButton(SceneObject& top, const char* table, const char* key, float width,
                                float place, ui::ButtonKind kind = ui::ButtonKind::Plain) {
    auto& button = ui::PushButton<CustomButton>(top, key, "", kind, {width, 88});
    auto& label = *button.object().GetInChildren<Label>();
    // Translations differ in length. The label stays on one line and shrinks to fit the button's
    // fixed width, but its text doesn't get larger than the body size.
    label.autoSize = true;
    label.wrap = false;
    label.maxSize = theme.body;
    parts::Localised(label, table, key);
    // The side serves as both anchor and pivot. With a place of -64, the button's right edge is
    // therefore 64 to the left of the screen's right edge.
    const float side = place < 0 ? 1 : 0;
    Rect::Of(button.object())->AnchorAt({side, 0}, {side, 0}, {place, 82});
    // Main buttons get no glyph here. The member and formation pages give theirs to the list as
    // its `_decideButton`, and the ability page adds the glyph itself.
    if (kind == ui::ButtonKind::Plain) parts::ButtonGlyph(button);
    return button;
}

// Puts the message in the area beside the team, with the same margins as the list of members, and
// returns its object for the page's `_nobody`.
static SceneObject& NobodyHere(SceneObject& top) {
    auto& text = ui::Text(top, "Nobody", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(text, team_texts, "NOBODY_HERE");
    parts::ToTheSide(text, 128, 186);
    return text.object();
}

// Members

static const AuthoredTemplate teamStyleCell("TeamEditor/StyleCell", [](SceneObject& root) {
    parts::SizedRoot(root, glm::vec2(icon_size));
    auto& cell = root.Add<PartyMemberSelectCell>();
    auto& icon = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(root).GetRequired<StyleIcon>();
    cell._icon = &icon;
    // Unlike in FormationIcon, the style icon's own button is the button of the cell, so this icon
    // has to keep receiving pointers.
    cell._button = icon.Button();
    cell._partyMemberMark = &IconWord(root, "ORGANIZED", theme.accent).object();
    // The words "SELECTING" and "ORGANIZED" use the same corner. This mark is made later, so its
    // word covers the other one if both are visible.
    auto& chosen = parts::Shape(root, "Chosen", theme.chosen, 20, 8);
    IconWord(chosen, "SELECTING", theme.chosen);
    cell._chosenMark = &chosen.object();
    cell._eventBonusBadges = {&BonusBadge(root)};
});

static const AuthoredTemplate memberPage("TeamEditor/MemberSelect", [](SceneObject& root) {
    auto& page = PageLook<EventTeamConflictMenuPartyMemberSelect>(root);
    TopLook(root, page);
    page._formation = &TeamLook(root, "MEMBER_HELP");
    auto& order = AuthoredTemplate::Find("UI/Common/SortFilterButtons")->Instantiate(root);
    Rect::Of(order)->AnchorAt({1, 1}, {1, 1}, {-64, -32});
    page._sortFilterButtons = &order.GetRequired<SortFilterButtons>();
    page._scrollView = &parts::Items<PartyMemberSelectCellData>(root, "Styles", "TeamEditor/StyleCell", 4);
    parts::ToTheSide(*page._scrollView, 128, 186);
    page._scrollView->_scroller->padding = parts::frame_room;
    page._scrollView->_choosesOnFocus = true;
    // The three buttons have gaps of 16: the first ends at 64 + 286 = 350 and the second starts at
    // 64 + 302 = 366. The last one ends at 668 + 286 = 954, just within the width of the team
    // panel.
    page._autoButton = &EdgeButton(root, team_texts, "AUTO", 286, team_edge);
    page._removeButton = &EdgeButton(root, team_texts, "REMOVE", 286, team_edge + 302);
    page._dissolveButton = &EdgeButton(root, team_texts, "BULK_DISSOLUTION", 286, team_edge + 604);
    page._okButton = &EdgeButton(root, "Menu", "OK", 556, -team_edge, ui::ButtonKind::Main);
    // The list shares the page's OK button, so the button must be made before this line.
    page._scrollView->_decideButton = page._okButton;
    // The area for pop-ups comes last, so that they appear above all other parts of the page.
    page._popups = &ui::Area(root, "Popups").object();
});

// Formation

static const AuthoredTemplate formationCell("TeamEditor/FormationCell", [](SceneObject& root) {
    parts::SizedRoot(root, {parts::party_side, 176});
    auto& cell = root.Add<EventTeamConflictFormationScrollViewCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 28, .padding = {20, 12}});
    cell._formationIcon = &ui::Picture(row, "Picture", {144, 144});
    cell._formationIcon->color = Color(1);
    cell._effectLabelColor = "#F0B429";
    auto& words = ui::Column(row, "Words", {.spacing = 12, .along = Align::Middle, .stretch = true});
    // The two labels need 48 + 12 + 48 = 108 of this height and are centred in it.
    ui::Sized(words, {-1, 144}, 1);
    // Makes a label for each of the two fields, the front row's above the back row's. A long
    // effect shrinks instead of breaking into a second line.
    for (auto* label : {&cell._frontEffectLabel, &cell._backEffectLabel}) {
        auto& text = ui::Text<CustomRichText>(words, "Effect", "", {.weight = FontWeight::Bold});
        text.wrap = false;
        text.autoSize = true;
        text.maxSize = theme.body;
        ui::Sized(text, {-1, 48});
        *label = &text;
    }
    cell._chosenMark = &parts::Shape(root, "Chosen", theme.chosen, theme.radius, 6).object();
});

// Takes the same steps as the member page, but the list holds plain numbers and wraps around at
// its ends.
static const AuthoredTemplate formationPage("TeamEditor/Formation", [](SceneObject& root) {
    auto& page = PageLook<EventTeamConflictMenuPartyFormationTop>(root);
    TopLook(root, page);
    page._formation = &TeamLook(root, "FORMATION_HELP");
    page._scroller = &parts::Items<int>(root, "Formations", "TeamEditor/FormationCell");
    parts::ToTheSide(*page._scroller, 128, 186);
    page._scroller->_scroller->padding = parts::frame_room;
    page._scroller->_choosesOnFocus = true;
    page._scroller->_wrapsAround = true;
    page._okButton = &EdgeButton(root, "Menu", "OK", 556, -team_edge, ui::ButtonKind::Main);
    page._scroller->_decideButton = page._okButton;
    page._popups = &ui::Area(root, "Popups").object();
});

// The page for choosing abilities

// Replaces a text that parts::AbilityLists has set for the party menu.
static void ReplaceText(const SceneObject& part, const char* table, const char* key) {
    // Finds the first such component below the part, so the part must contain one. Call this after
    // AbilityLists, which would otherwise set its own text over this one.
    auto& text = *part.GetInChildren<LocalizationTextComponent>(true);
    text.table_name = table;
    text.key = key;
}

static const AuthoredTemplate abilityPage("TeamEditor/Abilities", [](SceneObject& root) {
    auto& page = PageLook<EventTeamConflictMenuPartyAbilityTop>(root);
    page._onlyInforms = true;
    auto& top = ui::Area(root, "Top").object();
    TopLook(top, page);
    page._formation = &TeamLook(top, "ABILITY_HELP");
    page._nobody = &NobodyHere(top);
    // The OK button is 556 wide, so 572 leaves a gap of 16 between the two buttons.
    page._cancelButton = &EdgeButton(top, "Menu", "CANCEL", 280, -team_edge - 572);
    page._okButton = &EdgeButton(top, "Menu", "OK", 556, -team_edge, ui::ButtonKind::Main);
    parts::ButtonGlyph(*page._okButton);
    // This call sets `page._selectAbilityTop` and the parts in it. The lines below dereference
    // them, so they can't move above it.
    parts::AbilityLists(page, top, 186);
    const PartyMenuSelectAbilityTop& choice = *page._selectAbilityTop;
    choice._scrollView->_wrapsAround = true;
    choice._scrollView->_cellTemplate = AuthoredTemplate::Find("TeamEditor/AbilityChoice");
    ReplaceText(choice._decideButton->object(), "Menu", "DECISION");
    for (const auto& info : {choice._currentAbilityInfo, choice._nextAbilityInfo})
        ReplaceText(*info->_empty, team_texts, "ABILITY_NOT_SET");
    // Move the panels of the current and the next ability to the upper edge. The party menu shows a character
    // there, but this page doesn't.
    Rect::Of(choice._currentAbilityInfo->object())->AnchorAt({0, 1}, {0, 1}, {team_edge, -128});
    // The second panel starts 388 - 128 = 260 below the upper edge of the first, so the first must
    // not become higher than that.
    Rect::Of(choice._nextAbilityInfo->object())->AnchorAt({0, 1}, {0, 1}, {team_edge, -388});
});

// Equipment

// The cell of a piece of equipment, with the word "SET" if the character wears the piece. If `is_memory`, the
// piece is a memory soul, and the cell also shows the rarity.
static void PieceLook(SceneObject& root, bool is_memory) {
    // EquipCell also sets `cell._info`, which the rarity below needs.
    auto& cell = parts::EquipCell<EquipListCellView>(root, is_memory);
    auto& set = IconWord(root, "SET", theme.accent);
    Rect& place = *Rect::Of(set.object());
    // IconWord has put the word in the upper left corner, and both branches move it. On a memory
    // soul the rarity takes that corner and ends at 12 + 38 = 50, so the word starts below it at
    // 56.
    if (is_memory) {
        auto& rarity = ui::Picture(root, "Rarity", {72, 38});
        rarity.color = Color(1);
        rarity.fit = PictureFit::Whole;
        rarity.hittable = false;
        Rect::Of(rarity.object())->AnchorAt({0, 1}, {0, 1}, {12, -12});
        cell._info->_rarity = &rarity;
        place.AnchorAt({0, 1}, {0, 1}, {12, -56});
    } else {
        place.AnchorAt({1, 0}, {1, 0}, {-92, 12});
    }
    cell._set = &set.object();
    parts::EquipMark(cell);
}
// The equipment page gives these two templates to its lists, in place of the cells that the lists
// come with.
static const AuthoredTemplate pieceCell("TeamEditor/Piece",
                                        [](SceneObject& root) { PieceLook(root, false); }),
    memoryPieceCell("TeamEditor/MemoryPiece", [](SceneObject& root) { PieceLook(root, true); });

static const AuthoredTemplate equipPage("TeamEditor/Equipment", [](SceneObject& root) {
    auto& page = PageLook<EventTeamConflictMenuPartyEquipTop>(root);
    auto& top = ui::Area(root, "Top").object();
    TopLook(top, page);
    page._formation = &TeamLook(top, "EQUIPMENT_HELP");
    page._nobody = &NobodyHere(top);
    // EquipSlots returns the list of slots and also stores the slots for memory souls through the
    // pointer.
    page._currentEquipList = &parts::EquipSlots(top, true, &page._memorySlots);
    parts::ToTheSide(*page._currentEquipList, 120, 72, 0);
    page._resetButton = &EdgeButton(top, "Menu", "EQUIP_RESET", 320, team_edge);
    page._recommendButton = &EdgeButton(top, "Menu", "EQUIP_RECOMMEND", 320, team_edge + 336);

    // This column belongs to the root and not to `top`. The lists cover `top` while they are open,
    // and the current and the next piece have to stay visible beside them.
    auto& side = ui::Column(root, "Side", {.spacing = 12, .stretch = true});
    Rect::Of(side.object())->AnchorAt({1, 1}, {1, 1}, {-parts::equip_margin, -120}).size = {parts::equip_side,
                                                                                            800};
    page._selectInfos = &side.object();
    parts::EquipCaption(side, "EQUIP_NOW");
    page._currentEquipInfo = &parts::EquipInfo(side, team_texts, "EQUIPMENT_NOT_SET");
    parts::EquipCaption(side, "EQUIP_NEXT");
    page._nextEquipInfo = &parts::EquipInfo(side, team_texts, "EQUIPMENT_NOT_SET");

    page._equipListView = &parts::EquipPart<EquipList>(root, "EquipMenu/EquipListTop");
    page._equipListView->_list->_wrapsAround = true;
    // Use the co-op version of the list of memory souls, as it has no button to the gallery.
    page._equipMemorySoulListView =
        &parts::EquipPart<EquipMemorySoulList>(root, "EquipMenu/CoopMemorySoulListTop");
    page._equipListView->_list->_cellTemplate = AuthoredTemplate::Find("TeamEditor/Piece");
    page._equipMemorySoulListView->_list->_cellTemplate = AuthoredTemplate::Find("TeamEditor/MemoryPiece");
    // The area is made after the lists, so that pop-ups appear above them, but before the loop,
    // which hands it to both lists.
    page._popups = &ui::Area(root, "Popups").object();
    for (const auto& list : {page._equipListView, page._equipMemorySoulListView}) {
        list->_covered = {&top};
        list->_asksFirst = false;
        list->_popups = page._popups;
    }
});

void parts::TeamEditorPages(TeamEditor& editor, const std::vector<Ref<SceneObject>>& covered) {
    // The type of the page follows from the editor's field. GetRequired looks for that type on the
    // new object, so the name of the template must fit the field. The page becomes a child of the
    // editor and stays hidden, as PageLook has switched it off.
    const auto page = [&]<class Page>(Ref<Page>& made, const char* key) {
        made = &AuthoredTemplate::Find(key)->Instantiate(editor.object()).template GetRequired<Page>();
        made->_covered = covered;
    };
    page(editor._selectMemberMenu, "TeamEditor/MemberSelect");
    page(editor._formationTopMenu, "TeamEditor/Formation");
    page(editor._abilityTopMenu, "TeamEditor/Abilities");
    page(editor._equipTopMenu, "TeamEditor/Equipment");
}
