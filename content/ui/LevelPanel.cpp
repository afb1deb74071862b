#include "content/ui/LevelPanel.h"

#include "content/ui/GrowthParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/growth/GrowthSigns.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"

using namespace solvane;

namespace {

Label& Caption(ui::Parent parent, const char* key, float width) {
    auto& caption = ui::Text(parent, key, "", {.size = theme.small, .color = theme.faint});
    ui::Sized(caption, {width, 40});
    parts::Localised(caption, "Menu", key);
    return caption;
}

Label& Number(ui::Parent parent, const char* name, float size, Align align = Align::End) {
    return ui::Text(parent, name, "", {.size = size, .weight = FontWeight::Bold, .horizontal = align});
}

// "12 / 100"
void OutOf(ui::Parent row, const char* name, Ref<Label>& now, Ref<Label>& most) {
    now = &Number(row, name, theme.title);
    ui::Text(row, "Of", "/", {.size = theme.small, .color = theme.faint});
    most = &ui::Text(row, "Most", "", {.size = theme.body, .color = theme.faint});
}

CustomButton& StepButton(ui::Parent row, const char* key, ui::ButtonKind kind) {
    ui::Spring(row);
    auto& button = ui::PushButton<CustomButton>(row, key, "", kind, {240, 80});
    parts::Localised(*button.object().GetInChildren<Label>(), "Menu", key);
    return button;
}

LayoutGroup& Step(LayoutGroup& rows, const char* key) {
    auto& row = ui::Row(rows, key, {.spacing = 12});
    ui::Sized(row, {-1, 96});
    Caption(row, key, 150);
    return row;
}

CharacterUpgradeMenuLvUpCanvas& LevelPicker(ui::Parent parent) {
    auto& back = ui::Fill(parent, "LevelUp", theme.surface);
    back.radius = theme.radius;
    SceneObject& root = back.object();
    // The player uses it while the page waits for him.
    root.Add<CanvasGroup>().apart = true;
    root.Add<StateAnimation>().AddInOut(FadeSheet());
    auto& picker = root.Add<CharacterUpgradeMenuLvUpCanvas>();
    picker._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    auto& rows = ui::Column(root, "Rows", {.spacing = 12, .padding = {28, 24}, .stretch = true});

    auto& stepper = ui::Area(rows, "Stepper");
    ui::Sized(stepper, {-1, 88});
    auto& count = parts::CountButtons(stepper, "Buttons");
    picker._countChangeButtons = &count;
    auto& level = ui::Row(*count.object().Find("Middle"), "Level", {.spacing = 8, .along = Align::Middle});
    OutOf(level, "Level", picker._currentLevelLabel, picker._maxLevelLabel);

    auto& held = ui::Row(rows, "Experience", {.spacing = 12});
    ui::Sized(held, {-1, 64});
    picker._expIcon = &parts::Icon(held, "Icon", 64);
    ui::Sized(*Rect::Of(picker._expIcon->object()), {64, 64});
    picker._haveExpLabel = &Number(held, "Held", theme.body);
    ui::Text(held, "Arrow", "▶", {.size = theme.small, .color = theme.faint});
    picker._needExpLabel = &Number(held, "Left", theme.body);
    ui::Spring(held);
    Caption(held, "NEXT_LEVEL", 180);
    picker._nextExpLabel = &Number(held, "Next", theme.body);
    picker._defaultNeedExpColor = theme.text;
    picker._notEnoughNeedExpColor = theme.danger;
    picker._remainExpColor = theme.good;

    picker._moneyData = &parts::MoneyLine(rows);
    ui::Spring(rows);
    auto& buttons = ui::Row(rows, "Buttons", {.spacing = 24, .along = Align::Middle});
    ui::Sized(buttons, {-1, theme.buttonHeight});
    const auto button = [&](const char* key, ui::ButtonKind kind) {
        auto& made = ui::PushButton<CustomButton>(buttons, key, "", kind, {340, 80});
        parts::Localised(*made.object().GetInChildren<Label>(), "Menu", key);
        parts::ButtonGlyph(made);
        return &made;
    };
    picker._cancelButton = button("CANCEL", ui::ButtonKind::Plain);
    picker._okButton = button("LV_UPGRADE", ui::ButtonKind::Main);
    root.SetActive(false);
    return picker;
}

}

CharacterUpgradeMenuLvPanel& solvane::parts::LevelPanel(ui::Parent parent, Grower grower) {
    auto& area = ui::Area(parent, "LevelPanel");
    auto& panel = area.object().Add<CharacterUpgradeMenuLvPanel>();
    auto& back = ui::Fill(area, "Back", theme.surface);
    back.radius = theme.radius;
    auto& rows = ui::Column(back, "Rows",
                            {.spacing = 16, .padding = {28, 24}, .along = Align::Middle, .stretch = true});
    auto& level = Step(rows, "LV");
    OutOf(level, "Level", panel._currentLevelLabel, panel._maxLevelLabel);
    panel._levelUpButton = &StepButton(level, "LV_UPGRADE", ui::ButtonKind::Main);
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    if (grower == Grower::Character) {
        auto& potential = Step(rows, "POTENTIAL");
        OutOf(potential, "Potential", panel._currentPotentialLabel, panel._maxPotentialLabel);
        panel._potentialButton = &StepButton(potential, "RELEACE", ui::ButtonKind::Plain);
        panel._termsLabel = &ui::Text(rows, "Terms", "", {.size = theme.small, .color = theme.warning});
        ui::Sized(*panel._termsLabel, {-1, 72});
    } else {
        auto& awakening = Step(rows, "AWAKENING_STAGE");
        panel._styleUpgradeCapUnlockCell = &AwakeningStars(awakening, 48);
        panel._awakeningButton = &StepButton(awakening, "AWAKENING", ui::ButtonKind::Plain);
    }
    panel._characterUpgradeMenuLvUpCanvas = &LevelPicker(area);
    return panel;
}

static const AuthoredTemplate levelUpToast("UI/Toast/LevelUp", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& plate = ui::Panel(root, "Message", {760, 220});
    plate.hittable = false;
    auto& toast = root.Add<CharacterUpgradeMenuLvUpToast>();
    auto& rows = ui::Column(plate, "Rows", {.spacing = 8, .padding = {32, 24}, .along = Align::Middle});
    toast._captionLabel = &ui::Text(rows, "Caption", "", {.size = theme.heading, .weight = FontWeight::Bold});
    auto& numbers = ui::Row(rows, "Numbers", {.spacing = 32, .along = Align::Middle});
    ui::Sized(numbers, {-1, 88});
    toast._beforeLabel = &Number(numbers, "Before", theme.title);
    ui::Text(numbers, "Arrow", "▶", {.color = theme.faint});
    toast._afterLabel = &Number(numbers, "After", 72);
    toast._afterLabel->color = ParseColor("#FFEB04");
    root.Add<CanvasGroup>().blocksPointers = false;
    // Toasts come with "Out" and go with "In".
    root.Add<StateAnimation>().AddState("Out", FadeSheet()).AddState("In", FadeSheet(), -1);
    toast._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
});
