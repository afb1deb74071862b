/*
 * Builds the costume menu: a 3D stage with an orthographic camera, a top panel, and the pages for
 * categories, costumes and free viewing. The menu component holds pointers to the pages, and the
 * pages list in _covered the panels that they replace on the screen. Those lists are filled from
 * pointers already stored in the menu, so the top panel must be built first, then the categories,
 * then the costumes, then the view page. One camera controller is shared by the menu and the view
 * page.
 */
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/styles/CostumeMenuScene.h"
#include "game/menus/styles/CostumePages.h"
#include "game/menus/styles/StylePreview.h"
#include "game/world/CostumeCameraController.h"

using namespace solvane;

static const AuthoredTemplate costumeIcon("CostumeMenu/Icon", [](SceneObject& root) {
    auto& cell = root.Add<CostumeSelectIcon>();
    cell._icon = &parts::Icon(root, "Icon", 180);
    parts::SizedRoot(root, {200, 200});
    // Color(0) keeps this image from painting over the icon, which is on the same object as the
    // button.
    cell._icon->object().Add<Image>().color = Color(0);
    cell._button = &cell._icon->object().Add<CustomButton>();
    // The cursor is larger than the frame that marks the worn costume, so that both are visible.
    parts::ButtonCursor(*cell._button, theme.radius + 8);
});

namespace {

constexpr float panel = 900;

// The key serves both as the object's name and as the text's key in the "Menu" table. The button
// is created with an empty text, and the label that PushButton puts inside it is then localised.
CustomButton& WordButton(ui::Parent parent, const char* key, ui::ButtonKind kind, glm::vec2 size) {
    auto& button = ui::PushButton<CustomButton>(parent, key, "", kind, size);
    parts::Localised(*button.object().GetInChildren<Label>(), "Menu", key);
    return button;
}

// The top panel, the category page and the costume page each get their own copy at the same offset
// from the bottom left corner, so the button seems to stay in place when the pages change.
CustomButton& ViewModeButton(ui::Parent page) {
    auto& button = WordButton(page, "COSTUME_VIEW_MODE", ui::ButtonKind::Plain, {320, 80});
    Rect::Of(button.object())->AnchorAt({0, 0}, {0, 0}, {64, 78});
    parts::ButtonGlyph(button);
    return button;
}

// The buttons of a page, one below the other.
LayoutGroup& Choices(ui::Parent page) {
    auto& choices = ui::Column(page, "Choices", {.spacing = 24, .fit = true});
    // With the pivot at the middle of the right edge, the column keeps its distance of 160 from
    // the screen's edge and grows evenly up and down as buttons are added.
    Rect::Of(choices.object())->AnchorAt({1, 0.5f}, {1, 0.5f}, {-160, 0});
    return choices;
}

// T needs a _backButton field, which is filled here; the other fields are left to the caller.
template <class T> T& AddPage(ui::Parent screen, const char* name) {
    auto& page = parts::Page<T>(screen, name);
    page._backButton = &parts::MenuBackButton(page);
    return page;
}

void Categories(CostumeMenuScene& menu) {
    auto& page = AddPage<CostumeCategorySelect>(menu, "CostumeCategorySelect");
    auto& choices = Choices(page);
    // The first element names std::pair so that the compiler can deduce the list's element type;
    // the plain braces after it could not supply one.
    for (const auto& [type, key] : {std::pair(CostumeType::Head, "COSTUME_CATEGORY_HEAD"),
                                    {CostumeType::Glasses, "COSTUME_CATEGORY_GLASSES"},
                                    {CostumeType::Tops, "COSTUME_CATEGORY_TOPS"},
                                    {CostumeType::Bottoms, "COSTUME_CATEGORY_BOTTOMS"},
                                    {CostumeType::TandB, "COSTUME_CATEGORY_TOTAL"}})
        page._buttons.emplace_back(type, &WordButton(choices, key, ui::ButtonKind::Plain, {560, 104}));
    page._viewModeButton = &ViewModeButton(page);
    page._covered = {menu._top};
    menu._costumeCategorySelect = &page;
}

void Costumes(CostumeMenuScene& menu) {
    auto& page = AddPage<CostumeSelectTop>(menu, "CostumeSelectTop");
    auto& back = ui::Fill(page, "Back", Faded(theme.surface, 0.92f));
    back.radius = theme.radius;
    auto& area = *Rect::Of(back.object());
    // The anchors stretch the panel over the parent's height at its right edge, so size.y is a
    // difference from that height. With 114 less height and the centre raised by 25, the margins
    // are 57 - 25 = 32 at the top and 57 + 25 = 82 at the bottom.
    area.anchorMin = {1, 0};
    area.anchorMax = {1, 1};
    area.pivot = {1, 0.5f};
    area.position = {-64, 25};
    area.size = {panel, -114};
    page._costumeSelectList =
        &parts::Items<CostumeSelectListCellData>(back, "Costumes", "CostumeMenu/Icon", 4);
    // The bottom inset of 136 leaves room for the two buttons: they start at 26 and are 88 high,
    // so they end at 114, 22 below the list.
    Rect::Of(page._costumeSelectList->object())->Fill(26, 26, 26, 136);
    page._costumeSelectList->_choosesOnFocus = true;
    parts::Localised(*page._costumeSelectList->_empty->Get<Label>(), "Menu", "COSTUME_EMPTY");
    page._resetButton = &WordButton(back, "EQUIP_RESET", ui::ButtonKind::Plain, {400, 88});
    Rect::Of(page._resetButton->object())->AnchorAt({0, 0}, {0, 0}, {26, 26});
    parts::ButtonGlyph(*page._resetButton);
    page._decideButton = &WordButton(back, "DECISION", ui::ButtonKind::Main, {400, 88});
    Rect::Of(page._decideButton->object())->AnchorAt({1, 0}, {1, 0}, {-26, 26});
    // The page and its list share this one button, so the list can be given it only after the
    // button is built.
    page._costumeSelectList->_decideButton = page._decideButton;
    page._viewModeButton = &ViewModeButton(page);
    page._covered = {menu._top, &menu._costumeCategorySelect->object()};
    menu._costumeSelectTop = &page;
}

}

static const AuthoredScene costumeMenu("Assets/Scenes/Menu/CostumeMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<CostumeMenuScene>(scene, "CostumeMenu");
    SceneObject& screen = menu.object();
    parts::StyleBackdrop(parts::Behind(menu));
    menu._background = &ui::Fill(parts::Behind(menu), "Picture", Color(1));
    menu._background->fit = PictureFit::Cover;
    menu._background->SetEnabled(false);
    menu._arBackgroundImage = "Assets/2D/Texture/LoginBonusMenu/LoginBonusMenu_Bg_00";
    const auto stage = parts::AddStyleStage(scene, 2);
    stage.camera.orthographic = true;
    parts::ToScreenEdges(parts::StylePicture(screen, stage));
    menu._preview = &stage.preview;
    auto& view = stage.view.Add<CostumeCameraController>();
    view._camera = &stage.camera;
    view._cameraPositionOffsetY = -0.487f;
    // The picture is stretched to the screen's edges, so the camera sizes and the pinch limits all
    // carry the same factor. Leaving it out of one would put that zoom level out of step with the
    // others.
    view._default.size = 0.98f * parts::edges_height_factor;
    view._screenX = 0.3f;
    view._view = {.y = 0.86f, .size = 1.05f * parts::edges_height_factor};
    view._touchGesture = &stage.view.Add<TouchGesture>();
    view._touchGesture->_rotateValue = 360;
    view._touchGesture->_pinchMin = 0.3f * parts::edges_height_factor;
    // Read after _view is set. Pinching thus ranges from 0.3 to 1.05 times the factor, a zoom of
    // 3.5, and the widest view is the one that view mode starts with.
    view._touchGesture->_pinchMax = view._view.size;
    menu._cameraController = &view;

    menu._skipTop = false;
    menu._top = &ui::Area(screen, "Top").object();
    menu._backButton = &parts::MenuBackButton(*menu._top);
    auto& choices = Choices(*menu._top);
    menu._styleButton = &WordButton(choices, "COSTUME_CHANGE_STYLE", ui::ButtonKind::Plain, {560, 128});
    menu._categoryButton = &WordButton(choices, "COSTUME_CHANGE_CATEGORY", ui::ButtonKind::Plain, {560, 128});
    menu._viewModeButton = &ViewModeButton(*menu._top);
    Categories(menu);
    Costumes(menu);
    auto& viewPage = AddPage<CostumeViewMode>(screen, "CostumeViewMode");
    viewPage._cameraController = &view;
    viewPage._hasCursor = false;
    // This page hides the menu's panels. Let the page fade out while the camera moves back, so that the
    // panels appear only when the camera has arrived.
    viewPage.object().GetRequired<StateAnimation>().Find("Out")->clip = FadeSheet(view._animationTime);
    // View mode can be opened from the top panel, the categories or the costumes, so it has to
    // cover all three.
    viewPage._covered = {menu._top, &menu._costumeCategorySelect->object(),
                         &menu._costumeSelectTop->object()};
    menu._viewMode = &viewPage;
    menu._popups = &ui::Area(screen, "Popups").object();
});
