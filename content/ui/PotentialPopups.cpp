/*
 * Builds the four popups of the growth menus: two for releasing potential, two for raising a level
 * cap. Each builder adds its popup component to the root, gets a window from GrowthWindow, and
 * then adds rows to the returned group in the order in which they are to appear. On the way it
 * stores pointers to the parts in the popup's fields, which is how the popup's own code reaches
 * them later. Labels whose content varies start empty, while captions that go through
 * parts::Localised carry a key of "Menu" instead of a text.
 */
#include "game/menus/growth/PotentialPopups.h"
#include "content/ui/GrowthParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/core/SoundManager.h"
#include "game/menus/growth/AwakeningPopups.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/platform/GameDefine.h"

using namespace solvane;

namespace {

// A template because the popup classes are only expected to have the fields `_animationPlayer` and
// `_backgroundButton`, under exactly these names. `title` and `body` are keys, not texts. Both
// labels are added here, so whatever the caller adds to the returned rows comes after them.
template <class Popup>
LayoutGroup& GrowthWindow(Popup& popup, glm::vec2 size, const char* title, const char* body) {
    auto [background, rows, animation] = parts::Window(popup.object(), size);
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    parts::Localised(parts::Title(rows), "Menu", title);
    parts::Localised(ui::Text(rows, "Body", "", {.color = theme.faint, .horizontal = Align::Middle}), "Menu",
                     body);
    return rows;
}

// `key` serves twice: as the name of the button's object and as the key of its caption. The button
// is therefore created with an empty text, and the label inside it is then localised. Keys are
// looked up as they are spelled, so a key can't be respelled here alone.
CustomButton& Press(LayoutGroup& buttons, const char* key, ui::ButtonKind kind = ui::ButtonKind::Plain) {
    auto& button = ui::PushButton<CustomButton>(buttons, key, "", kind, {340, 80});
    parts::Localised(*button.object().GetInChildren<Label>(), "Menu", key);
    parts::ButtonGlyph(button);
    return button;
}

// Takes `look` by value, so that setting the alignment changes a copy and not a shared look such
// as `heading`. Columns line up only if the cells below each other get the same width.
Label& Cell(ui::Parent row, const char* name, float width, ui::TextLook look = {}) {
    look.horizontal = Align::Middle;
    auto& label = ui::Text(row, name, "", look);
    ui::Sized(label, {width, 56});
    return label;
}

const ui::TextLook heading = {.size = theme.small, .color = theme.faint};

LayoutGroup& TableRow(ui::Parent rows, const char* name) {
    auto& row = ui::Row(rows, name, {.spacing = 12, .along = Align::Middle});
    ui::Sized(row, {-1, 56});
    return row;
}

}

static const AuthoredTemplate migratePopup(CharacterMigratePopup::address, [](SceneObject& root) {
    auto& popup = root.Add<CharacterMigratePopup>();
    auto& rows = GrowthWindow(popup, {1240, 920}, "POTENTIAL_RELEASE",
                              "CHARACTER_UPGRADE_POPUP_POTENTIAL_WARNING_LABEL");
    auto& step = ui::Row(rows, "Step", {.spacing = 12, .along = Align::Middle});
    ui::Sized(step, {-1, 72});
    parts::Localised(ui::Text(step, "Caption", "", heading), "Menu", "RELEASE_COUNT");
    popup._nextCountLabel = &ui::Text(step, "Next", "", {.size = theme.title, .weight = FontWeight::Bold});
    ui::Text(step, "Of", "/", heading);
    popup._maxCountLabel = &ui::Text(step, "Most", "", {.color = theme.faint});
    auto& bonus = ui::Panel(rows, "Bonus", {-1, 120});
    bonus.color = theme.raised;
    ui::Sized(bonus, {-1, 120});
    auto& words = ui::Column(bonus, "Words", {.spacing = 4, .along = Align::Middle});
    ui::Text(words, "Caption", "解放ボーナス", heading);
    popup._bounsLabel = &ui::Text(
        words, "Text", "", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    popup._needItems = &parts::NeededItems(rows);
    ui::Spacer(rows);
    auto& buttons = parts::Buttons(rows);
    popup._cancelButton = &Press(buttons, "CANCEL");
    popup._bounsButton = &Press(buttons, "RELEASE_BOUNS");
    popup._okButton = &Press(buttons, "RELEACE", ui::ButtonKind::Main);
});

static const AuthoredTemplate bonusPopup(CharacterMigrateBounsPopUp::address, [](SceneObject& root) {
    auto& popup = root.Add<CharacterMigrateBounsPopUp>();
    auto& rows = GrowthWindow(popup, {960, 820}, "POTENTIAL_RELEASE_BOUNS",
                              "CHARACTER_UPGRADE_POPUP_POTENTIALBOUNS_BODY_LABEL");
    auto& names = TableRow(rows, "Names");
    parts::Localised(Cell(names, "Count", 200, heading), "Menu", "RELEASE_COUNT");
    parts::Localised(Cell(names, "Bonus", 560, heading), "Menu", "BOUNS");
    popup._scroll = &ui::Scroll(rows, "Steps");
    ui::Sized(*popup._scroll, {-1, 100}, 1);
    // Describes one row of the list. The function captures nothing, so it can still run after this
    // builder has returned.
    popup._cellTemplate = {"Step", [](SceneObject& cell) {
                               parts::SizedRoot(cell, {860, 56});
                               ui::Sized(cell.GetRequired<Rect>(), {-1, 56});
                               auto& step = cell.Add<CharacterMigrateBounsCell>();
                               auto& row = ui::Row(cell, "Row", {.spacing = 12, .along = Align::Middle});
                               // The widths 200 and 560 repeat those of the heading row, and both
                               // rows have a spacing of 12. Change them together, or the columns
                               // shift. A row needs 200 + 12 + 560 = 772, which fits into the
                               // cell's 860.
                               step._mirgateCountLabel = &Cell(row, "Count", 200);
                               step._mirgateBounsLabel =
                                   &Cell(row, "Bonus", 560, {.weight = FontWeight::Bold});
                           }};
    popup._backButton = &Press(parts::Buttons(rows), "CLOSE");
});

static const AuthoredTemplate capUnlock(CharacterUpgradeMenuCapUnlockPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<CharacterUpgradeMenuCapUnlockPopup>();
    auto& rows = GrowthWindow(popup, {1240, 920}, "AWAKENING", "STYLE_UPGRADE_POPUP_AWAKENING_BODY_LABEL");
    auto& stepper = ui::Area(rows, "Stepper");
    ui::Sized(stepper, {-1, 80});
    popup._countChangeButtons = &parts::AddCountChangeButtons(stepper, "Buttons", 280);
    // The stars go into the child "Middle" of the count buttons, so those buttons must be created
    // first, and the child must keep this name.
    popup._potentialImages = &parts::AwakeningStars(*popup._countChangeButtons->object().Find("Middle"), 56);
    popup._potentialImages->object().GetRequired<LayoutGroup>().along = Align::Middle;
    popup._levelCapLabel = &ui::Text<CustomRichText>(
        rows, "Cap", "", {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    auto& pieces = ui::Row(rows, "Pieces", {.spacing = 12, .along = Align::Middle});
    ui::Sized(pieces, {-1, 44});
    parts::Localised(ui::Text(pieces, "Caption", "", heading), "Menu", "NEED_PIECE");
    popup._pieceNameLabel = &ui::Text(pieces, "Name", "", {.weight = FontWeight::Bold});
    popup._needPieces = &parts::NeededItems(rows);
    auto& gauge = ui::Row(rows, "Gauge", {.along = Align::Middle});
    ui::Sized(gauge, {-1, 16});
    popup._pieceGauge = &ui::Gauge(gauge, "Pieces", {640, 16});
    // The builder only hands over both colors. Choosing between them is left to the popup.
    popup._noMaxPieceGaugeColor = theme.accent;
    popup._maxPieceGaugeColor = theme.good;
    ui::Spacer(rows);
    auto& buttons = parts::Buttons(rows);
    popup._cancelButton = &Press(buttons, "CANCEL");
    popup._caplockPopupButton = &Press(buttons, "RELEASE_STAGE");
    popup._okButton = &Press(buttons, "AWAKENING", ui::ButtonKind::Main);
});

static const AuthoredTemplate
    capSteps(CharacterUpgradeMenuCapUnlockStepPopup::address, [](SceneObject& root) {
        auto& popup = root.Add<CharacterUpgradeMenuCapUnlockStepPopup>();
        auto& rows =
            GrowthWindow(popup, {1160, 680}, "RELEASE_STAGE", "STYLE_UPGRADE_POPUP_AWAKENINGSTE_BODY_LABEL");
        constexpr float width = 150;
        auto& names = TableRow(rows, "Names");
        parts::Localised(Cell(names, "Rarity", width, heading), "Menu", "RARITY");
        // Counts from 0 up to and including the maximum. With a maximum of 5, for example, there
        // are six number columns plus the rarity column, which take 7 * 150 + 6 * 12 = 1122 of the
        // window's 1160. A larger maximum needs narrower cells or a wider window.
        for (int awakening = 0; awakening <= GameDefine::LIMIT_BREAK_MAX; ++awakening)
            Cell(names, "Awakening", width, heading).text = std::to_string(awakening);
        for (const char* rarity : {"R", "SR", "UR"}) {
            auto& row = TableRow(rows, rarity);
            Cell(row, "Rarity", width, {.weight = FontWeight::Bold}).text = rarity;
            // One list of labels per rarity, in the order R, SR, UR. Within a list, the index is
            // the awakening count, so `_cells[1][0]` is the cap of SR without any awakening. The
            // loop must have the same bounds as the one for the headings.
            auto& caps = popup._cells.emplace_back();
            for (int awakening = 0; awakening <= GameDefine::LIMIT_BREAK_MAX; ++awakening)
                caps.push_back(&Cell(row, "Cap", width));
        }
        ui::Spacer(rows);
        popup._backButton = &Press(parts::Buttons(rows), "CLOSE");
        // Gives both buttons the same closing sound, so that it doesn't matter which of them the
        // player uses.
        for (const auto& button : {popup._backButton, popup._backgroundButton}) {
            button->acbAssetAddress = SoundManager::MENU_SHEET;
            button->cueName = "se_sys_menu_close";
        }
    });
