/*
 * Builds the panel that shows a level and its limit, the picker for choosing a new level, and the
 * toast that presents a level gain. LevelPanel is the entry point: it makes the rows that suit its
 * target, then adds the picker, hidden, to the same area. The builders fill the components'
 * reference fields and leave numbers empty. The toast is a separate template, whose animation
 * tracks find objects by name, so the names of its objects and the paths in its tracks must change
 * together.
 */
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

// Adds labels for two numbers to `row`, with a slash between them, as in "12 / 100".
void OutOf(ui::Parent row, const char* name, Ref<Label>& now, Ref<Label>& most) {
    now = &Number(row, name, theme.title);
    ui::Text(row, "Of", "/", {.size = theme.small, .color = theme.faint});
    most = &ui::Text(row, "Most", "", {.size = theme.body, .color = theme.faint});
}

CustomButton& StepButton(ui::Parent row, const char* key, ui::ButtonKind kind) {
    // The spacer takes up the free width, which pushes the button to the end of the row whatever
    // the length of the numbers before it.
    ui::Spacer(row);
    auto& button = ui::PushButton<CustomButton>(row, key, "", kind, {240, 80});
    parts::Localised(*button.object().GetInChildren<Label>(), "Menu", key);
    return button;
}

LayoutGroup& Step(LayoutGroup& rows, const char* key) {
    auto& row = ui::Row(rows, key, {.spacing = 12});
    ui::Sized(row, {-1, 96});
    // Each step has the same caption width, so the numbers of the rows line up.
    Caption(row, key, 150);
    return row;
}

// The returned component, the CanvasGroup and the animation are all on one object, so activating
// that object is enough to bring up the whole picker.
CharacterUpgradeMenuLvUpCanvas& LevelPicker(ui::Parent parent) {
    auto& back = ui::Fill(parent, "LevelUp", theme.surface);
    back.radius = theme.radius;
    SceneObject& root = back.object();
    // The page's CanvasGroup blocks all input while the page waits for the player's choice. This part must
    // still react.
    root.Add<CanvasGroup>().ignoresParentGroups = true;
    root.Add<StateAnimation>().AddInOut(FadeSheet());
    auto& picker = root.Add<CharacterUpgradeMenuLvUpCanvas>();
    picker._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    auto& rows = ui::Column(root, "Rows", {.spacing = 10, .padding = {28, 16}, .stretch = true});

    auto& stepper = ui::Area(rows, "Stepper");
    ui::Sized(stepper, {-1, 72}, 1);
    auto& count = parts::AddCountChangeButtons(stepper, "Buttons");
    picker._countChangeButtons = &count;
    // AddCountChangeButtons has to provide a child called "Middle", since the result of Find is
    // dereferenced at once. The level numbers go inside it.
    auto& level = ui::Row(*count.object().Find("Middle"), "Level", {.spacing = 8, .along = Align::Middle});
    OutOf(level, "Level", picker._currentLevelLabel, picker._maxLevelLabel);

    auto& held = ui::Row(rows, "Experience", {.spacing = 12});
    ui::Sized(held, {-1, 56}, 1);
    picker._expIcon = &parts::Icon(held, "Icon", 56);
    ui::Sized(*Rect::Of(picker._expIcon->object()), {56, 56});
    picker._haveExpLabel = &Number(held, "Held", theme.body);
    ui::Text(held, "Arrow", "▶", {.size = theme.small, .color = theme.faint});
    picker._needExpLabel = &Number(held, "Left", theme.body);
    ui::Spacer(held);
    Caption(held, "NEXT_LEVEL", 180);
    picker._nextExpLabel = &Number(held, "Next", theme.body);
    // Passing these colours in keeps the states of the experience number tied to the theme.
    picker._defaultNeedExpColor = theme.text;
    picker._notEnoughNeedExpColor = theme.danger;
    picker._remainExpColor = theme.good;

    picker._moneyData = &parts::MoneyLine(rows);
    ui::Sized(*picker._moneyData, {-1, 48}, 1);
    auto& buttons = ui::Row(rows, "Buttons", {.spacing = 24, .along = Align::Middle});
    ui::Sized(buttons, {-1, theme.buttonHeight});
    const auto button = [&](const char* key, ui::ButtonKind kind) {
        // Two buttons of 340, the gap of 24 and the padding of 28 on each side add up to 760, the
        // least width that LevelPanel asks of its parent. Wider buttons would raise that limit.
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

CharacterUpgradeMenuLvPanel& solvane::parts::LevelPanel(ui::Parent parent, LevelUpTarget target) {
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
    // Each branch fills only its own fields. For a style, the potential labels, their button and
    // _termsLabel are not set here; for a character, the awakening cell and button are not. Code
    // that uses the panel must know which target it was built for.
    if (target == LevelUpTarget::Character) {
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
    // The picker is a child of the area, beside "Back" and not inside its column, so it takes no
    // row there and can cover the panel.
    panel._characterUpgradeMenuLvUpCanvas = &LevelPicker(area);
    return panel;
}

// Beams of light around the middle, which fade outwards.
static void LightBeams(ui::Parent parent, float length, Color color) {
    constexpr int count = 18;
    // With 18 beams each part is 20 degrees. A beam covers 0.3 of a part on either side of its
    // middle, so it is 12 degrees wide and leaves a gap of 8 before the next.
    constexpr float part = 2 * std::numbers::pi_v<float> / count;
    auto& beams = ui::Area(parent, "Beams").object().Add<MeshGraphic>();
    beams.hittable = false;
    // The square's side is twice the beam length, which puts its centre at (length, length), the
    // offset added to each vertex below. For a length of 560 the square is 1120 wide.
    Rect::Of(beams.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = glm::vec2(2 * length);
    const auto add = [&](float angle, float distance, float alpha) {
        // The index is taken before the vertex is added, so it is that vertex's own position;
        // after push_back it would point one too far. The 18 * 3 = 54 vertices fit easily in 16
        // bits.
        beams.indices.push_back(uint16_t(beams.vertices.size()));
        beams.vertices.push_back(
            {length + distance * glm::vec2(std::sin(angle), std::cos(angle)), {0, 0}, Faded(color, alpha)});
    };
    for (int beam = 0; beam < count; ++beam) {
        // Every second beam is shorter: with a length of 560 they alternate between 560 and 392.
        const float middle = part * float(beam), end = length * (beam % 2 == 0 ? 1 : 0.7f);
        // Three calls make one triangle. Alpha goes from 0.75 at the centre to 0 at both outer
        // corners, and blending between the vertices gives the fade.
        add(middle, 0, 0.75f);
        add(middle - 0.3f * part, end, 0);
        add(middle + 0.3f * part, end, 0);
    }
}

// Sparks that rise from the lower edge of the band, one after the other.
static void Sparks(ui::Parent band, AnimationSheet& sheet) {
    for (int i = 0; i < 24; ++i) {
        const std::string name = fmt::format("Spark{}", i);
        // The remainders scatter sizes and starts without random numbers. Sizes run from 8 to 18.
        // As 7 and 24 share no factor, each spark gets a different start: with 1.6 seconds, spark
        // 1 starts at 0.28 and the latest at 1.6 * 23 / 40 = 0.92. That leaves time for the
        // fade-in of 0.2 below; a sheet shorter than about half a second would put the keys out of
        // order.
        const float size = 8 + float(i * 5 % 11), start = sheet.seconds * float(i * 7 % 24) / 40;
        auto& spark = ui::Picture(band, name, {size, size});
        Rect::Of(spark.object())->AnchorAt({0.1f + 0.8f * float(i) / 24, 0}, {0.5f, 0.5f}, {0, 0});
        spark.color = i % 3 == 0 ? Color(1) : theme.warning;
        spark.radius = size / 2;
        spark.hittable = false;
        // The path relies on the band being called "Band". The rise of 460 equals the band's
        // height, so a spark travels from the lower edge to the upper one.
        sheet.tracks.push_back({"Band/" + name, Animated::MoveY, {{start, 0}, {sheet.seconds, 460}}});
        sheet.tracks.push_back(
            {"Band/" + name, Animated::Alpha, {{start, 0}, {start + 0.2f, 1}, {sheet.seconds, 0}}});
    }
}

static const AuthoredTemplate levelUpToast("UI/Toast/LevelUp", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& toast = root.Add<CharacterUpgradeMenuLvUpToast>();
    auto coming = std::make_shared<AnimationSheet>();
    coming->seconds = 1.6f;
    // The numbers shrink from 1.9 to 0.92 and settle at 1 by 0.3 seconds, which is when the gain
    // starts to fade in.
    coming->tracks = {{"", Animated::Alpha, {{0, 0}, {0.12f, 1}}},
                      {"Beams", Animated::Scale, {{0, 0.2f}, {0.3f, 1.1f}, {1.6f, 1}}},
                      {"Beams", Animated::Rotation, {{0, 0}, {1.6f, 20}}},
                      {"Rows/Numbers", Animated::Scale, {{0, 1.9f}, {0.2f, 0.92f}, {0.3f, 1}}},
                      {"Rows/Gain", Animated::Alpha, {{0.3f, 0}, {0.5f, 1}}}};
    auto& band = ui::Fill(root, "Band", Faded(theme.background, 0.86f));
    band.hittable = false;
    Rect& place = *Rect::Of(band.object());
    place.AnchorAt({0, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = {0, 460};
    // AnchorAt put both anchors on the left edge, so the right one is moved afterwards. With a
    // size.x of 0 the band then spans the full width.
    place.anchorMax.x = 1;
    for (const float edge : {0.0f, 1.0f}) {
        auto& line = ui::Fill(band, "Line", theme.warning);
        line.hittable = false;
        Rect& along = *Rect::Of(line.object());
        // An edge of 0 is the band's lower side and 1 its upper side. The centred pivot lets each
        // line of 4 lie half outside the band.
        along.AnchorAt({0, edge}, {0.5f, 0.5f}, {0, 0}).size = {0, 4};
        along.anchorMax.x = 1;
    }
    // Sparks appends tracks and reads the sheet's seconds, so it must come after both are assigned
    // above; assigning the tracks later would discard the sparks' own.
    Sparks(band, *coming);
    LightBeams(root, 560, ParseColor("#FFD84A"));

    auto& rows = ui::Column(root, "Rows", {.spacing = 4, .along = Align::Middle});
    toast._captionLabel = &ui::Text(
        rows, "Caption", "", {.size = theme.title, .color = theme.warning, .weight = FontWeight::Bold});
    auto& numbers = ui::Row(rows, "Numbers", {.spacing = 40, .along = Align::Middle});
    ui::Sized(numbers, {-1, 220});
    toast._beforeLabel = &Number(numbers, "Before", 96);
    ui::Text(numbers, "Arrow", "▶", {.size = theme.title, .color = theme.warning});
    toast._afterLabel = &Number(numbers, "After", 190);
    toast._afterLabel->color = ParseColor("#FFEB04");
    toast._gainLabel = &Number(rows, "Gain", theme.title);
    toast._gainLabel->color = theme.good;
    // The toast fills its whole parent, so without this it would catch pointer input meant for the
    // screen underneath.
    root.Add<CanvasGroup>().blocksPointers = false;
    // Despite their names, "Out" shows a toast and "In" hides it.
    root.Add<StateAnimation>().AddState("Out", coming).AddState("In", FadeSheet(), -1);
    toast._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
});
