/*
 * Builds the screen for upgrading a style, with the figure on the left, the level and status
 * panels in the middle and the skills on the right. The constants for widths and margins position
 * all three areas, so a change to one of them moves the others along. The skill list gets its
 * cells from SkillCell directly instead of a registered address. The level panel also receives the
 * skill list and the tips button as parts to disable, which is why both are created before that
 * step.
 */
#include "content/ui/GrowthParts.h"
#include "content/ui/LevelPanel.h"
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/render/Camera.h"
#include "game/input/PageCursor.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/styles/StylePreview.h"
#include "game/menus/styles/StyleUpgradeMenuScene.h"
#include "game/menus/styles/StyleUpgradeMenuSkillScrollView.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

// The skills are on the right, and the panels to the left of them. The character stands in the remaining
// space.
constexpr float skillWidth = 560, panelWidth = 760, panelRight = -64 - skillWidth - 24;

void SkillCell(SceneObject& root) {
    ui::Sized(parts::SizedRoot(root, {skillWidth, 92}), {skillWidth, 92});
    auto& cell = root.Add<StyleUpgradeSkillCell>();
    parts::Shape(root, "Back", theme.surface, theme.radius);
    auto& row = ui::Row(root, "Row", {.spacing = 16, .padding = {16, 8}});
    cell._skillIcon = &ui::Picture(row, "Icon", {64, 64});
    auto& words = ui::Column(row, "Words", {.spacing = 0, .along = Align::Middle, .stretch = true});
    // With a base width of 0, a long name can't push the button out of the row. The words take
    // whatever width the icon and the button leave.
    ui::Sized(words, {0, 76}, 1);
    cell._skillNameLabel = &parts::Line(words, "Name", 40, {.weight = FontWeight::Bold});
    cell._skillNameLabel->autoSize = true;
    // Caps the automatic size, so that short names don't grow beyond the body text.
    cell._skillNameLabel->maxSize = theme.body;
    auto& state = ui::Row(words, "State", {.spacing = 16});
    cell._skillLevelLabel = &ui::Text(state, "Level", "", {.size = theme.small, .color = theme.warning});
    auto& lock = ui::Text(state, "Lock", "", {.size = theme.small, .color = theme.faint});
    parts::Localised(lock, "Menu", "UNLEARNED");
    cell._lock = &lock.object();
    auto& button = ui::PushButton<CustomButton>(row, "Use", "", ui::ButtonKind::Plain, {168, 64});
    cell._skillButton = &button;
    cell._skillButtonLabel = button.object().GetInChildren<Label>();
}

// The list of skills, from the header down to the key guide.
void Skills(StyleUpgradeMenuScene& menu) {
    auto& scroll = ui::Scroll(menu, "Skills");
    auto& area = *Rect::Of(scroll.object());
    area.anchorMin = {1, 0};
    area.anchorMax = {1, 1};
    area.pivot = {1, 0.5f};
    area.position = {-64, -28};
    // The area is 184 units shorter than the screen, 92 at each end. The shift by -28 turns that
    // into 120 at the top and 64 at the bottom.
    area.size = {skillWidth, -184};
    auto& skills = scroll.object().Add<StyleUpgradeMenuSkillScrollView>();
    // The template is made on the spot from a name and a builder function.
    skills._cellTemplate = {"Skill", &SkillCell};
    skills._skillCanvas = &parts::SkillGroup(scroll, "SKILL");
    skills._abilitySkillCanvas = &parts::SkillGroup(scroll, "ABILITY");
    menu._styleUpgradeMenuSkillScrollView = &skills;
    menu.object().Add<PageCursor>().WrapAround(&scroll.object(), PageCursor::WrapAxis::Columns);
}

}

static const AuthoredScene styleUpgradeMenu("Assets/Scenes/Menu/StyleUpgradeMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<StyleUpgradeMenuScene>(scene, "StyleUpgradeMenu");
    SceneObject& screen = menu.object();
    parts::StyleBackdrop(parts::Behind(menu));
    // The right inset is 760 + 648 = 1408, which keeps the figure clear of the panels and the
    // skills.
    auto& figure = ui::Area(screen, "Style").Fill(0, 0, panelWidth - panelRight, 0);
    menu._preview = &parts::StyleFigure(scene, 3, figure, 20, -0.33f);
    menu._backButton = &parts::MenuBackButton(screen);
    menu._tipsButton = &parts::MenuTipsButton(screen);
    std::tie(menu._rarityImage, menu._styleNameLabel, menu._characterNameLabel) =
        parts::StyleNames(screen, 420);
    auto& level = parts::LevelPanel(screen, parts::LevelUpTarget::Style);
    Rect::Of(level.object())->AnchorAt({1, 1}, {1, 1}, {panelRight, -120}).size = {panelWidth, 320};
    menu._characterUpgradeMenuLvPanel = &level;
    auto& card = ui::Panel(screen, "Status", {panelWidth, 542});
    // The level panel ends at 120 + 320 = 440, and a gap of 16 gives 456.
    Rect::Of(card.object())->AnchorAt({1, 1}, {1, 1}, {panelRight, -456});
    auto& rows = ui::Column(card, "Rows", {.spacing = 0, .padding = {16, 12}, .stretch = true});
    menu._statusParameterCanvas = &parts::StyleStatus(rows, 37);
    Skills(menu);
    // Both pointers are dereferenced here, so Skills and the assignment of the tips button have to
    // come earlier.
    level._disabledParts = {&menu._styleUpgradeMenuSkillScrollView->object(), &menu._tipsButton->object()};
    menu._popups = &ui::Area(screen, "Popups").object();
});
