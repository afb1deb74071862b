/*
 * Registers the templates for the ability pages of a party member: the rows of the lists, the page
 * that chooses an ability for a slot, and the page that shows all abilities. Small helpers build
 * the plate and the look of an ability, and the row templates combine them with buttons. The page
 * with all abilities finds its row templates by name, and a flag of the page decides which pair it
 * takes. It also creates the choosing page inside itself, ready to be opened over its lists.
 * Names, levels and descriptions start empty, and the components get references through which to
 * fill them.
 */
#include "content/ui/PartyParts.h"
#include "game/multiplayer/menus/MultiplayPartyMemberSelect.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

constexpr float row_height = 104, upgrade_width = 176;

Image& AbilityPlate(ui::Parent parent, const char* name) {
    auto& plate = ui::Fill(parent, name, theme.raised);
    plate.radius = theme.radius;
    return plate;
}

// Adds the icon, the name and the level of an ability in one row. The name grows into the width
// that the other two leave, which pushes the level to the right end.
AbilityView& AbilityLook(ui::Parent parent) {
    auto& row = ui::Row(parent, "Ability", {.spacing = 20, .padding = {16, 12}});
    auto& ability = row.object().Add<AbilityView>();
    ability._icon = &ui::Picture(row, "Icon", {76, 76});
    ability._icon->color = Color(1);
    ability._nameLabel = &parts::Line(row, "Name", 48, {.weight = FontWeight::Bold});
    ui::Sized(*ability._nameLabel, {-1, 48}, 1);
    ability._levelLabel = &ui::Text(row, "Level", "", {.size = theme.body, .weight = FontWeight::Bold});
    return ability;
}

// Adds a plate for an ability, and beside the plate a button that upgrades or explains the ability. `key` is
// the key of the button's text. If `key` is null, PartyMenuStyleAbilityCell sets the text.
Image& AbilityRow(SceneObject& root, Ref<CustomButton>& upgrade, const char* key) {
    parts::SizedRoot(root, {parts::party_side, row_height});
    // The lists fit their height to their rows, so the row must report its height to the layout as
    // well as have it.
    ui::Sized(root.Add<LayoutElement>(), {-1, row_height});
    auto& plate = AbilityPlate(root, "Plate");
    // Ends the plate 188 before the right edge: 176 for the button and a gap of 12.
    Rect::Of(plate.object())->Fill(0, 0, upgrade_width + 12, 0);
    upgrade = &ui::PushButton<CustomButton>(root, "Upgrade", "", ui::ButtonKind::Plain,
                                            {upgrade_width, row_height});
    if (key) parts::Localised(*upgrade->object().GetInChildren<Label>(), "Menu", key);
    Rect::Of(upgrade->object())->AnchorAt({1, 0.5f}, {1, 0.5f}, {0, 0});
    return plate;
}

SceneObject& NoAbility(ui::Parent parent, const char* name, const char* key) {
    auto& text = ui::Text(parent, name, "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(text, "Menu", key);
    return text.object();
}

void AbilityCaption(LayoutGroup& rows, const char* key) {
    parts::Localised(parts::Line(rows, key, 44, {.size = theme.small}), "Menu", key);
}

}

// A null `key` leaves the button's text to the cell. Otherwise the text is fixed.
static void StyleAbilityLook(SceneObject& root, const char* key) {
    auto& cell = root.Add<PartyMenuStyleAbilityCell>();
    auto& plate = AbilityRow(root, cell._upgradeButton, key);
    // AbilityRow has already set _upgradeButton through its reference parameter, so this must come
    // after that call.
    if (!key) cell._upgradeLabel = cell._upgradeButton->object().GetInChildren<Label>();
    cell._ability = &AbilityLook(plate);
    // The lock is added after the ability, so that it covers the icon and the texts too. The word
    // is its child and is shown and hidden with it.
    auto& lock = parts::Shape(plate, "Lock", theme.dim, theme.radius);
    auto& word = ui::Text(lock, "Text", "", {.size = theme.small, .horizontal = Align::End});
    Rect::Of(word.object())->Fill(0, 0, 24, 0);
    parts::Localised(word, "Menu", "UNLEARNED");
    cell._lock = &lock.object();
}

static void AbilitySlotLook(SceneObject& root, const char* key) {
    auto& cell = root.Add<PartyMenuSetAbilityCell>();
    auto& plate = AbilityRow(root, cell._upgradeButton, key);
    // The plate has a button of its own beside the upgrade button, so a slot offers two separate
    // actions.
    cell._button = &plate.object().Add<CustomButton>();
    cell._ability = &AbilityLook(plate);
    // The plus sign and the release text share the plate with the ability. The cell has a
    // reference to each, so that it can show the one that fits the state of the slot.
    cell._empty = &ui::Text(plate, "Empty", "＋",
                            {.size = theme.title, .color = theme.faint, .horizontal = Align::Middle})
                       .object();
    cell._releaseLabel = &ui::Text(plate, "Release", "", {.color = theme.faint, .horizontal = Align::Middle});
    // This is the same object as that of _releaseLabel: one reference switches it, the other sets
    // its text.
    cell._release = &cell._releaseLabel->object();
}

// AbilityLists finds these four templates by name, so a new name must be changed there too.
static const AuthoredTemplate styleAbility("PartyMenu/StyleAbility",
                                           [](SceneObject& root) { StyleAbilityLook(root, nullptr); }),
    abilitySlot("PartyMenu/AbilitySlot", [](SceneObject& root) { AbilitySlotLook(root, "UPGRADE"); }),
    shownStyleAbility("PartyMenu/ShownStyleAbility",
                      [](SceneObject& root) { StyleAbilityLook(root, "ABILITY_INFO"); }),
    shownAbilitySlot("PartyMenu/ShownAbilitySlot",
                     [](SceneObject& root) { AbilitySlotLook(root, "ABILITY_INFO"); });

// The party menu and the team editor share this look, but take the word on the tag from different
// text tables, so the table is a parameter.
static void AbilityChoiceLook(SceneObject& root, const char* table, const char* key) {
    parts::SizedRoot(root, {parts::party_side, row_height});
    auto& cell = root.Add<PartyMenuSelectAbilityCell>();
    auto& plate = AbilityPlate(root, "Plate");
    cell._button = &plate.object().Add<CustomButton>();
    cell._ability = &AbilityLook(plate);
    // The tag is added to the ability's own row, so it stands behind the level. Its radius is half
    // its height of 44, which makes its ends round.
    auto& set = ui::Panel(cell._ability->object(), "Set", {128, 44});
    set.color = theme.accent;
    set.radius = 22;
    // Without this, the tag could catch presses meant for the plate's button.
    set.hittable = false;
    parts::Localised(ui::Text(set, "Text", "",
                              {.size = theme.tiny, .color = theme.textOnLight, .horizontal = Align::Middle}),
                     table, key);
    cell._set = &set.object();
    cell._chosenMark = &parts::Shape(plate, "Chosen", theme.chosen, theme.radius, 5).object();
}

static const AuthoredTemplate abilityChoice("PartyMenu/AbilityChoice",
                                            [](SceneObject& root) {
                                                AbilityChoiceLook(root, "Menu", "ABILITY_SETTING");
                                            }),
    teamAbilityChoice("TeamEditor/AbilityChoice",
                      [](SceneObject& root) { AbilityChoiceLook(root, "TeamStruggleSystem", "SET"); });

// The page on which the player chooses an ability for a slot

static PartyMenuSelectAbilityInfo& AbilityInfo(SceneObject& page, const char* caption, float bottom) {
    // `caption` is both the panel's name and the key of its heading. `bottom` is the distance from
    // the lower edge of the page to that of the panel.
    auto& panel = ui::Panel(page, caption, {800, 244});
    Rect::Of(panel.object())->AnchorAt({0, 0}, {0, 0}, {64, bottom});
    panel.color = Faded(theme.background, 0.86f);
    panel.bottomColor = Faded(theme.surface, 0.96f);
    auto& info = panel.object().Add<PartyMenuSelectAbilityInfo>();
    auto& title = parts::Line(panel, "Caption", 40, {.size = theme.small, .color = theme.faint});
    Rect::Of(title.object())->Fill(24, 8, 24, 196);
    parts::Localised(title, "Menu", caption);
    info._empty = &NoAbility(panel, "Empty", "ABILITY_SET_EMPTY");
    auto& rows = ui::Column(panel, "Rows", {.spacing = 0, .stretch = true});
    // This leaves 244 - 44 - 8 = 192 for the rows, enough for the head of 92 and the words of 96.
    Rect::Of(rows.object())->Fill(8, 44, 8, 8);
    // _main and _empty are two separate objects, so the panel can show either an ability or the
    // text that none is set.
    info._main = &rows.object();
    auto& ability = ui::Area(rows, "Head");
    ui::Sized(ability, {-1, 92});
    info._ability = &AbilityLook(ability);
    auto& words = ui::Area(rows, "Words");
    ui::Sized(words, {-1, 96});
    info._descriptionLabel = &ui::Text(words, "Description", "", {.size = theme.small});
    info._descriptionLabel->vertical = Align::Start;
    Rect::Of(info._descriptionLabel->object())->Fill(16, 4, 16, 0);
    return info;
}

static const AuthoredTemplate abilitySelect("PartyMenu/AbilitySelect", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    // The page is created together with the page beneath it, so it must stay hidden until it is
    // opened.
    root.SetActive(false);
    auto& page = root.Add<PartyMenuSelectAbilityTop>();
    parts::MemberPage(root, page);
    page._scrollView =
        &parts::Items<PartyMenuSellectAbilityCellData>(root, "Abilities", "PartyMenu/AbilityChoice");
    parts::ToTheSide(*page._scrollView, 128, 186);
    page._scrollView->_scroller->padding = parts::frame_room;
    page._scrollView->_choosesOnFocus = true;
    parts::Localised(*page._scrollView->_empty->Get<Label>(), "Menu", "ABILITY_SETABLE_EMPTY");
    // The two panels stand one above the other: the lower one ends at 82 + 244 = 326, which leaves
    // a gap of 16 below the upper one at 342.
    page._currentAbilityInfo = &AbilityInfo(root, "ABILITY_NOW", 342);
    page._nextAbilityInfo = &AbilityInfo(root, "ABILITY_NEXT", 82);
    // `x` is the position of the button's right edge. The decide button reaches from -64 to -404,
    // the remove button begins 16 further left at -420 and ends at -660, and the cancel button
    // begins at -676. A new width therefore moves the buttons to its left.
    const auto button = [&](const char* key, float width, float x, ui::ButtonKind kind) {
        auto& made = parts::TextButton(root, key, key, {width, 88}, kind);
        Rect::Of(made.object())->AnchorAt({1, 0}, {1, 0}, {x, 82});
        return &made;
    };
    page._removeButton = button("REMOVE", 240, -420, ui::ButtonKind::Plain);
    parts::ButtonGlyph(*page._removeButton);
    page._cancelButton = button("CANCEL", 240, -676, ui::ButtonKind::Plain);
    page._decideButton = button("ABILITY_SET", 340, -64, ui::ButtonKind::Main);
    // The list needs the button too, so this has to follow the line that creates it.
    page._scrollView->_decideButton = page._decideButton;
    page._popups = &ui::Area(root, "Popups").object();
});

// The page with all abilities of a member

void parts::AbilityLists(AbilitySetTop& page, SceneObject& top, float bottom) {
    auto& list = ui::Scroll(top, "List");
    ToTheSide(list, 128, bottom);
    page._scrollView = &list.object().Add<PartyMenuSetAbilityScrollView>();
    // Adds a part with its caption and returns the object under which the scroll view can put the
    // cells. The part grows with its cells, as fitHeight is set.
    const auto part = [&](const char* caption) {
        auto& rows =
            ui::Column(*list.content, caption, {.spacing = 12, .padding = {frame_room, 6}, .stretch = true});
        rows.fitHeight = true;
        AbilityCaption(rows, caption);
        return &rows.object();
    };
    page._scrollView->_styleAbilities = part("ABILITY_HAVE");
    page._scrollView->_slots = part("ABILITY_SET_FRAME");
    // The flag is read once, while the page is built, so it must have its value by then. A later
    // change would not replace the templates.
    const bool is_shown_only = page._onlyInforms;
    page._scrollView->_styleAbilityTemplate =
        AuthoredTemplate::Find(is_shown_only ? "PartyMenu/ShownStyleAbility" : "PartyMenu/StyleAbility");
    page._scrollView->_slotTemplate =
        AuthoredTemplate::Find(is_shown_only ? "PartyMenu/ShownAbilitySlot" : "PartyMenu/AbilitySlot");

    // The choosing page is a child of the page and not of `top`, because `top` is what it covers.
    page._selectAbilityTop = &AuthoredTemplate::Find("PartyMenu/AbilitySelect")
                                  ->Instantiate(page.object())
                                  .GetRequired<PartyMenuSelectAbilityTop>();
    page._selectAbilityTop->_covered = {&top};
    // This area is added last, so that pop-ups lie above the lists and the choosing page.
    page._popups = &ui::Area(page, "Popups").object();
}

// The lists go into their own area "Top" and not straight into the root, so that they can be
// covered while the rest of the page stays. Page must derive from AbilitySetTop, which
// AbilityLists takes.
template <class Page> static void AbilitySetLook(SceneObject& root) {
    root.Add<Rect>().Fill();
    root.SetActive(false);
    auto& page = root.Add<Page>();
    auto& top = ui::Area(root, "Top").object();
    parts::MemberPage(top, page);
    parts::AbilityLists(page, top, 82);
}

static const AuthoredTemplate abilitySet("PartyMenu/AbilitySet", AbilitySetLook<AbilitySetTop>);
static const AuthoredTemplate coopAbilitySet("Multiplay/AbilitySet", AbilitySetLook<MultiCoopAbilitySetTop>);
