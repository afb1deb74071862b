/*
 * Builds the two pop-ups about an ability, one for learning it and one for raising its level. Both
 * go through one function template, which adds the pop-up component, builds the window from top to
 * bottom and stores references to the widgets in the component's fields. The title, the body text
 * and the buttons are bound to keys of the "Menu" table, while the ability's own name and text
 * start empty. The level pop-up passes a callback that adds a stepper; the learning pop-up passes
 * an empty one.
 */
#include "game/menus/growth/AbilityPopups.h"
#include "content/ui/GrowthParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"

using namespace solvane;

namespace {

// A pop-up about an ability. `middle` adds the rows between the ability and the costs.
template <class Popup> Popup& AbilityWindow(SceneObject& root, float height, const char* title,
                                            const char* body, const char* ok,
                                            FunctionRef<void(Popup&, LayoutGroup&)> middle) {
    // Popup must have all the fields assigned below, as this code is compiled once for each pop-up
    // type.
    auto& popup = root.Add<Popup>();
    auto [background, rows, animation] = parts::Window(root, {1200, height});
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    parts::Localised(parts::Title(rows), "Menu", title);
    parts::Localised(ui::Text(rows, "Body", "", {.color = theme.faint, .horizontal = Align::Middle}), "Menu",
                     body);

    auto& head = ui::Row(rows, "Ability", {.spacing = 32, .grow = 1});
    ui::Sized(head, {-1, 168}, 1);
    popup._skillIcon = &ui::Picture(head, "Icon", {144, 144});
    popup._skillIcon->color = Color(1);
    auto& words = ui::Column(head, "Words", {.spacing = 8, .along = Align::Middle, .stretch = true});
    ui::Sized(words, {-1, 168}, 1);
    popup._skillName = &parts::Line(words, "Name", 52, {.size = theme.heading, .weight = FontWeight::Bold});
    // The name, the spacing and the text fill the column exactly: 52 + 8 + 108 = 168. If one of
    // them changes, another has to change too.
    ui::Sized(*popup._skillName, {-1, 52});
    popup._skillBodyLabel = &ui::Text<CustomRichText>(words, "Text", "");
    popup._skillBodyLabel->autoSize = true;
    popup._skillBodyLabel->maxSize = theme.body;
    ui::Sized(*popup._skillBodyLabel, {-1, 108});
    // The rows stand in the order in which they are added, so this call can't move.
    middle(popup, rows);
    popup._needItems = &parts::NeededItems(rows);
    auto& money = ui::Row(rows, "Cost", {.along = Align::Middle});
    ui::Sized(money, {-1, 48});
    popup._moneyData = &parts::MoneyLine(money);

    auto& buttons = parts::Buttons(rows);
    // `key` serves as the object's name and as the key of its text.
    const auto button = [&](const char* key, ui::ButtonKind kind) {
        auto& made = ui::PushButton<CustomButton>(buttons, key, "", kind);
        parts::Localised(*made.object().GetInChildren<Label>(), "Menu", key);
        parts::ButtonGlyph(made);
        return &made;
    };
    popup._cancelButton = button("CANCEL", ui::ButtonKind::Plain);
    popup._okButton = button(ok, ui::ButtonKind::Main);
    return popup;
}

}

static const AuthoredTemplate skillLearning(StyleUpgradePopup_SkillLearning::address, [](SceneObject& root) {
    AbilityWindow<StyleUpgradePopup_SkillLearning>(root, 820, "ABILITY_LEARNING",
                                                   "STYLE_UPGRADE_POPUP_ABILITYLEARN_BODY_LABEL", "LEARNING",
                                                   [](auto&, auto&) {});
});

static const AuthoredTemplate skillLvUp(StyleUpgradePopup_SkillLvUp::address, [](SceneObject& root) {
    // The window is 120 higher than the one for learning, which gives room for the stepper of 80
    // and the spacing around it.
    AbilityWindow<StyleUpgradePopup_SkillLvUp>(
        root, 940, "ABILITY_UPGRADE", "STYLE_UPGRADE_POPUP_ABILITYUPGRADE_BODY_LABEL", "UPGRADE",
        [](StyleUpgradePopup_SkillLvUp& popup, LayoutGroup& rows) {
            auto& stepper = ui::Area(rows, "Stepper");
            ui::Sized(stepper, {-1, 80});
            popup._countChangeButtons = &parts::AddCountChangeButtons(stepper, "Buttons");
            // AddCountChangeButtons makes the child "Middle", so the name here must match the one
            // used there.
            auto& level = ui::Row(*popup._countChangeButtons->object().Find("Middle"), "Level",
                                  {.spacing = 8, .along = Align::Middle});
            ui::Text(level, "Caption", "Lv", {.size = theme.small, .color = theme.faint});
            // Once both labels are filled, the row reads like "Lv 3 / 10".
            popup._currentLevelLabel =
                &ui::Text(level, "Now", "", {.size = theme.title, .weight = FontWeight::Bold});
            ui::Text(level, "Of", "/", {.size = theme.small, .color = theme.faint});
            popup._maxLevelLabel = &ui::Text(level, "Most", "", {.color = theme.faint});
            popup._upgradeColor = "#FFEB04";
        });
});
