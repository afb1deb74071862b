/*
 * Builds the AR menus: a page to select a character, a page to choose what to do with it, and the
 * page that shows the character over the picture of the phone's camera. Two templates supply the
 * favourite cell and the popup that lists favourites. Shared helpers make the localised buttons,
 * the large figure and the character lists, so the pages look and behave alike. The builders
 * create objects and fill in the menus' fields, and several read a field that an earlier call has
 * set, so the order of the calls matters.
 */
#include "content/ui/PartyParts.h"
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "game/core/SoundManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/menus/styles/CostumePages.h"
#include "game/menus/styles/StylePreview.h"
#include "game/modes/ar/ARCameraState.h"
#include "game/modes/ar/ARFavorites.h"
#include "game/modes/ar/ARFunctionSelectMenuScene.h"
#include "game/modes/ar/ARIconList.h"
#include "game/modes/ar/ARMenuScene.h"
#include "game/modes/ar/ARObjectController.h"
#include "game/modes/ar/ARTemporaryState.h"
#include "game/modes/ar/CharacterSelectMenu.h"
#include "game/platform/CameraComponents.h"
#include "game/ui/ScreenShot.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/WebCamera.h"

using namespace solvane;

// A cell for one favourite, used by the popup below and by the favourites list of the character
// page. It contains the parts for both a filled and an empty slot, and the cell component switches
// between them.
static const AuthoredTemplate favoriteCell("ARMenu/Favorite", [](SceneObject& root) {
    parts::SizedRoot(root, {212, 284});
    auto& cell = root.Add<CharacterSelectMenuFavoriteIconScrollViewCell>();
    auto& back = parts::Shape(root, "Back", theme.raised, theme.radius);
    // The button on the root has no picture of its own, so the back is what receives its touches.
    back.hittable = true;
    cell._button = &root.Add<CustomButton>();
    cell._label = &ui::Text(root, "Label", "",
                            {.size = theme.tiny, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    cell._label->wrap = false;
    Rect::Of(cell._label->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -10}).size = {196, 40};
    // The character covers 16 to 228 units from the bottom. The label covers 234 to 274, so they
    // do not overlap in the height of 284.
    auto& place = ui::Area(root, "Character").AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 16});
    place.size = {200, 212};
    cell._image = &parts::ScaledCopy<CharacterIcon>(place, "UI/Common/CharacterIcon", {192, 192}, 1);
    // The icon brings its own button. It is disabled so that a press on the picture counts as a
    // press on the whole cell, and the same goes for the costume icon below.
    cell._image->_button->object().GetRequired<CustomButton>().SetEnabled(false);
    auto& costume = ui::Area(root, "Costume").AnchorAt({1, 0}, {1, 0}, {-6, 12});
    costume.size = {80, 80};
    // The icon is built at 200 units and scaled by 0.4, which gives exactly the 80 of its area.
    cell._costumeIcon = &parts::ScaledCopy<CostumeSelectIcon>(costume, "CostumeMenu/Icon", {200, 200}, 0.4f);
    cell._costumeIcon->_button->SetEnabled(false);
    auto& empty = ui::Text(root, "Empty", "登録されて\nいません",
                           {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle});
    Rect::Of(empty.object())->Fill(8, 48, 8, 8);
    // The field takes the object of a text, not of an image. Only its active state matters for
    // showing that the slot is empty.
    cell._emptyImage = &empty.object();
    cell._chosenMark = &parts::Shape(root, "Chosen", theme.chosen, theme.radius, 6).object();
});

static const AuthoredTemplate favoritePopUp("ARMenu/FavoritePopUp", [](SceneObject& root) {
    auto& popup = root.Add<FavoritePopUp>();
    auto& rows = parts::PopupFrame(popup, {1240, 620});
    // The number of columns is the largest number of favourites, so all of them fit into a single
    // row.
    popup._favorite_list = &parts::Items<CharacterSelectMenuFavoriteIconScrollViewCellData>(
        rows, "Favorites", "ARMenu/Favorite", AR_FAVORITE_MAX);
    popup._favorite_list->_choosesOnFocus = true;
    // The -1 leaves the width to the layout. The height of 300 holds one row of cells, which are
    // 284 high, with 16 to spare.
    ui::Sized(*popup._favorite_list->_scroller, {-1, 300}, 1);
});

namespace {

// Shared by the figure, its name, the guide text and the place of the decide button, so that they
// stay lined up when it changes.
constexpr float figureWidth = 760;

// `key` is both the name of the object and the key of its text in the "ARMenu" table, so a new
// button needs an entry there. The label starts empty and gets its text from Localised.
CustomButton* ARButton(ui::Parent parent, const char* key, glm::vec2 size,
                       ui::ButtonKind kind = ui::ButtonKind::Plain) {
    auto& button = ui::PushButton<CustomButton>(parent, key, "", kind, size);
    parts::Localised(*button.object().GetInChildren<Label>(), "ARMenu", key);
    parts::ButtonCursor(button, theme.radius + 8);
    return &button;
}

// Gives a button the sound for confirming. Buttons that only select something on the page keep the common
// sound.
CustomButton* Deciding(CustomButton* button) {
    // The cue is looked up in this sheet, so change the two together. The same pointer is returned
    // so that the call can be wrapped around the making of a button.
    button->acbAssetAddress = SoundManager::MENU_SHEET;
    button->cueName = "se_sys_menu_decide_01";
    return button;
}

// A character with a name label, `right` units from the right edge of the screen.
StylePreview* ARFigure(Scene& scene, int number, MenuSceneBase& menu, float right, Ref<Label>& name) {
    parts::StyleBackdrop(parts::Behind(menu));
    auto& place = ui::Area(menu, "Figure");
    // Both anchors lie on the right edge and span the full height, so a height of 0 means as high
    // as the screen. With `right` at 1000, the area covers 1000 to 1760 units from the right edge.
    place.anchorMin = {1, 0};
    place.anchorMax = {1, 1};
    place.pivot = {1, 0};
    place.position = {-right, 0};
    place.size = {figureWidth, 0};
    StylePreview& figure = parts::StyleFigure(scene, number, place, 20, -0.28f);
    // `name` is a reference to the menu's own field, so this assignment also gives the menu its
    // label.
    name = &ui::Text(place, "Name", "",
                     {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    name->plate = theme.plate;
    Rect::Of(name->object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 200}).size = {figureWidth, 72};
    return &figure;
}

// Makes a scrolling list on the left half of the character page. Both lists of that page come from
// here and so have exactly the same area.
template <class Item>
ItemList<Item>* People(CharacterSelectMenu& menu, const char* name, const char* cell, int columns) {
    auto& list = parts::Items<Item>(menu, name, cell, columns);
    // Fill stretches the list in both directions, with 212 units free at the top and 84 at the
    // bottom. The next lines keep the vertical part but pin the list to the left edge with a fixed
    // width: its middle is at 64 + 514 = 578, so it covers 64 to 1092. They must come after Fill,
    // which would overwrite them.
    Rect& area = Rect::Of(list.object())->Fill(64, 212, 0, 84);
    area.anchorMax.x = 0;
    area.size.x = 1028;
    area.position.x = 64 + 1028 / 2;
    list._choosesOnFocus = true;
    return &list;
}

}

static const AuthoredScene characterSelect("Assets/Scenes/Menu/CharacterSelectMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<CharacterSelectMenu>(scene, "CharacterSelectMenu");
    menu._preview = ARFigure(scene, 9, menu, 24, menu._name_text);
    menu._backButton = &parts::MenuBackButton(menu);
    auto& tabs = ui::Area(menu, "Tabs").AnchorAt({0, 1}, {0, 1}, {64, -120});
    // Two tabs at steps of 292, less the gap of 12 that is not needed after the last one: 572
    // units.
    tabs.size = {2 * 292 - 12, 72};
    menu._tab_bar = &parts::TabBar(tabs, "TabBar", 2);
    // This list and the favourites below cover the same area, so only one of them may be active at
    // a time. The tabs choose between them.
    menu._character_scroll_view = People<MasterRow<AnotherCharacterMasterData>>(
        menu, "Characters", "CharacterUpgradeMenu/Character", 5);
    menu._character_scroll_view->_empty->Get<Label>()->text = "表示できるスタイルがありません";
    menu._favorite_scroll_view =
        People<CharacterSelectMenuFavoriteIconScrollViewCellData>(menu, "Favorites", "ARMenu/Favorite", 4);
    parts::Localised(*menu._favorite_scroll_view->_empty->Get<Label>(), "ARMenu", "FAVORITE_EMPTY");
    auto& guide = ui::Text(menu, "Guide", "", {.horizontal = Align::Middle});
    parts::Localised(guide, "ARMenu", "SELECT_GUIDE");
    // The guide has the same width and the same distance from the right edge as the figure, so it
    // appears where the character would stand.
    Rect::Of(guide.object())->AnchorAt({1, 0.5f}, {1, 0.5f}, {-24, 0}).size = {figureWidth, 120};
    menu._guide = &guide.object();
    menu._determination_button =
        Deciding(&parts::TextButton(menu, "Decide", "DECISION", {420, 88}, ui::ButtonKind::Main));
    menu._determination_button->object().GetInChildren<Label>()->maxSize = theme.body;
    // The pivot is the middle of the button, so it has to be half a figure's width further from
    // the edge: 24 + 380 = 404 units, directly below the character.
    Rect::Of(menu._determination_button->object())->AnchorAt({1, 0}, {0.5f, 0}, {-24 - figureWidth / 2, 92});
    // Both lists use the same button, so confirming works alike whichever tab is open.
    menu._character_scroll_view->_decideButton = menu._favorite_scroll_view->_decideButton =
        menu._determination_button;
    menu._popups = &ui::Area(menu, "Popups").object();
});

static const AuthoredScene functionSelect("Assets/Scenes/Menu/ARFunctionSelectMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<ARFunctionSelectMenuScene>(scene, "ARFunctionSelectMenu");
    // The choices are 640 wide and end 200 units from the right edge, so they reach to 840. The
    // figure starts at 1000, which leaves 160 between them.
    menu._preview = ARFigure(scene, 10, menu, 1000, menu._name_text);
    menu._backButton = &parts::MenuBackButton(menu);
    auto& choices = ui::Column(menu, "Choices", {.spacing = 24, .fit = true});
    Rect::Of(choices.object())->AnchorAt({1, 0.5f}, {1, 0.5f}, {-200, 0});
    menu._style_change_button = Deciding(ARButton(choices, "MENU_STYLE", {640, 120}));
    menu._fashion_change_button = Deciding(ARButton(choices, "MENU_FASHION", {640, 120}));
    menu._favorite_change_button = Deciding(ARButton(choices, "MENU_FAVORITE", {640, 120}));
    menu._ar_button = Deciding(ARButton(choices, "MENU_AR", {640, 136}, ui::ButtonKind::Main));
    menu._popups = &ui::Area(menu, "Popups").object();
    // The popup is built once with the page and kept inactive, rather than made each time it
    // opens. Its parent `_popups` has to exist before this call.
    auto& favorites = AuthoredTemplate::Find("ARMenu/FavoritePopUp")->Instantiate(*menu._popups);
    menu._favorite_pop = &favorites.GetRequired<FavoritePopUp>();
    favorites.SetActive(false);
});

namespace {

// The stage on which the character stands. The picture of the stage's camera is drawn over the picture of the
// phone's camera.
void ARStage(Scene& scene, ARMenuScene& menu) {
    SceneObject& place = scene.Add("Stage");
    place.transform.SetLocalPosition({440, -900, 0});
    SceneObject& eye = place.AddChild("Camera");
    eye.Add<ARCameraController>();
    auto& camera = eye.Add<Camera>();
    eye.Add<FitRenderScaleControler>();
    camera.layers = Layers::Mask({"MenuLighting"});
    camera.fieldOfView = 40;
    camera.farPlane = 100;
    // An alpha of 0 leaves the picture transparent wherever no character is drawn, so the phone's
    // camera shows through there.
    camera.background = {0, 0, 0, 0};
    // LookAt takes a point, not a direction, so the light's own position is added. For "Front" on
    // this stage that is about (440.4, -900.5, 1). Without it the lights would turn towards a
    // point near the world's origin. The layers are copied from the camera, so set those first.
    const auto shine = [&](const char* name, glm::vec3 direction, const char* color, float intensity) {
        auto& light = place.AddChild(name).Add<Light>();
        light.transform().LookAt(light.transform().Position() + direction);
        light.layers = camera.layers;
        light.color = ParseColor(color);
        light.intensity = intensity;
        light.castsShadow = false;
    };
    shine("Front", {0.4f, -0.5f, 1}, "#FFF1DE", 0.1f);
    shine("Edge", {-0.7f, -0.6f, -1}, "#CFE2FF", 0.35f);
    SceneObject& figure = place.AddChild("Figure");
    figure.Add<ModelStage>();
    // The capsule is 2 high with its middle at 1, so it stands with its lower end on the figure's
    // origin, at the feet.
    auto& body = figure.Add<CapsuleCollider>();
    body.height = 2;
    body.center = {0, 1, 0};
    body.radius = 0.25f;
    menu._obj_parent = &figure.Add<ARObjectController>();
    menu._obj_parent->_body = &body;

    SceneObject& behind = parts::Behind(menu);
    auto& seen = ui::Area(behind, "PhoneCamera").AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0});
    menu._web_camera_image = &ui::Fill(seen, "Picture", Color(1));
    menu._web_camera_image->hittable = false;
    // ARMenuScene::SetCameraSize rounds the picture's size down to a multiple of 16 by 9, so make the picture
    // half a step larger on each side.
    Rect::Of(menu._web_camera_image->object())->Fill(-8, -4.5f, -8, -4.5f);
    // The WebCamera is on the parent, not on the picture, so it stays active while the picture is
    // hidden, as it is at the start.
    menu._web_camera = &seen.object().Add<WebCamera>();
    menu._web_camera->_rawImage = menu._web_camera_image;
    menu._web_camera->_rawImageParentRT = &seen;
    menu._web_camera_image->object().SetActive(false);
    // Added after the phone's picture, so the character is drawn in front of it. Neither picture
    // is hittable, which lets touches reach the tap area below.
    auto& picture = ui::Fill(behind, "Figure", Color(1));
    picture.hittable = false;
    picture.object().Add<CameraRenderTexture>().main_camera = &camera;
    menu._chara_create_button = &parts::TapAnywhere(behind);
    // The state is on the same object as the tap area, and it gets the stage's camera and the
    // character's controller, so it can turn touches into movements of the character.
    menu._view = &menu._chara_create_button->object().Add<ARCameraState>();
    menu._view->_object_camera = &camera;
    menu._view->_obj_parent = menu._obj_parent;
}

ARIconList& PoseList(ui::Parent parent) {
    // The height is that of four buttons of 84, three gaps of 12 and a padding of 24 at both ends:
    // 420 units. Raise the 4 and the 3 when a pose is added.
    auto& back = ui::Panel(parent, "Poses", {340, 4 * 84 + 3 * 12 + 48});
    Rect::Of(back.object())->AnchorAt({1, 0}, {1, 0}, {-64, 200});
    back.color = Faded(theme.background, 0.78f);
    auto& column = ui::Column(back, "Buttons", {.spacing = 12, .padding = {24, 24}, .stretch = true});
    SceneObject& root = back.object();
    auto& list = root.Add<ARIconList>();
    // The position of a key here becomes the index of its entry in `_button_list`, so a new order
    // also changes which index belongs to which pose.
    for (const char* key : {"POSE_NORMAL", "POSE_JOY", "POSE_ANGER", "POSE_SORROW"}) {
        auto* button = ARButton(column, key, {292, 84});
        list._button_list.push_back(
            {&parts::Shape(*button, "Chosen", theme.chosen, theme.radius, 6).object(), button});
    }
    root.Add<CanvasGroup>();
    // One kind of fade serves both states: ListOut runs it backwards. It needs the CanvasGroup to
    // fade the panel together with its buttons.
    root.Add<StateAnimation>().AddState("ListIn", FadeSheet()).AddState("ListOut", FadeSheet(), -1);
    list._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    root.SetActive(false);
    return list;
}

void ARControls(ARMenuScene& menu) {
    // Everything the player uses while aiming is below this one object, so it can be hidden in a
    // single step. PhotographPage relies on that.
    auto& controls = ui::Area(menu, "Controls");
    menu._main_canvas = &controls.object();
    auto& guide = ui::Panel(controls, "Guide", {1100, 72});
    Rect::Of(guide.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -124});
    guide.color = Faded(theme.background, 0.78f);
    // Half the height of 72, which gives the panel fully round ends.
    guide.radius = 36;
    guide.hittable = false;
    menu._create_key = &ui::Area(guide, "Key").object();
    parts::ButtonGlyph(*menu._create_key);
    menu._toast_text = &ui::Text(guide, "Text", "", {.horizontal = Align::Middle});
    menu._toast_text->autoSize = true;
    menu._toast_text->maxSize = theme.body;
    // The 72 units on each side keep the text clear of the button glyph. Longer messages shrink to
    // fit, because the size adjusts itself up to that of body text.
    Rect::Of(menu._toast_text->object())->Fill(72, 4, 72, 4);
    auto& buttons = ui::Row(controls, "Buttons", {.spacing = 24, .fit = true});
    Rect::Of(buttons.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 84});
    menu._reset_button = ARButton(buttons, "RESET", {300, 88});
    menu._character_move_on_Button = ARButton(buttons, "MOVE", {300, 88});
    menu._screenshot_button = Deciding(ARButton(buttons, "SHOOT", {400, 104}, ui::ButtonKind::Main));
    menu._pose_change_button = ARButton(buttons, "POSE", {300, 88});
    // The colour is read from the finished button, so leaving the move mode restores its normal
    // look even if the theme changes.
    menu._move_off_color = menu._character_move_on_Button->object().GetRequired<Image>().color;
    menu._move_on_color = theme.alert;
    menu._pose_icon_list = &PoseList(controls);
}

void PhotographPage(ARMenuScene& menu) {
    auto& page = parts::Page<ARTemporaryState>(menu, "Photograph");
    parts::Backdrop(page);
    auto& paper = ui::Panel(page, "Paper", {0, 0});
    // The buttons below reach up to 84 + 88 = 172 units, so the 200 left free at the bottom keeps
    // the paper above them.
    Rect::Of(paper.object())->Fill(280, 124, 280, 200);
    paper.color = theme.surface;
    page._save_image = &ui::Fill(paper, "Picture", Color(1));
    // Shows the photograph uncropped, whatever its proportions, since the player has to judge
    // exactly what will be saved or shared.
    page._save_image->fit = PictureFit::Whole;
    Rect::Of(page._save_image->object())->Fill(16, 16, 16, 16);
    auto& buttons = ui::Row(page, "Buttons", {.spacing = 32, .fit = true});
    Rect::Of(buttons.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 84});
    page._share_button = Deciding(ARButton(buttons, "SHARE", {400, 88}));
    page._save_button = Deciding(ARButton(buttons, "SAVE", {400, 88}, ui::ButtonKind::Main));
    page._backButton = &parts::MenuBackButton(page);
    // The page covers the controls, so it is given their object. ARControls must have set
    // `_main_canvas` before this, or the list would hold a null pointer.
    page._covered = {menu._main_canvas};
    menu._photograph = &page;
}

}

// ARStage comes first, so that the camera pictures exist before the controls, and ARControls comes
// before PhotographPage, which uses its result.
static const AuthoredScene arMenu("Assets/Scenes/Menu/ARMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<ARMenuScene>(scene, "ARMenu");
    ARStage(scene, menu);
    menu._backButton = &parts::MenuBackButton(menu);
    ARControls(menu);
    auto& rights = ui::Text(menu, "Rights", "", {.size = theme.small, .horizontal = Align::End});
    rights.plate = theme.plate;
    Rect::Of(rights.object())->AnchorAt({1, 0}, {1, 0}, {-32, 24}).size = {900, 40};
    menu._rights_notation_text = &rights;
    // Points to the object of the label itself. The plate belongs to the label too, so one switch
    // shows or hides the notice as a whole.
    menu._rights_notation_image = &rights.object();
    rights.object().SetActive(false);
    PhotographPage(menu);
    auto& flash = ui::Fill(parts::Behind(menu), "Flash", Color(1));
    flash.hittable = false;
    // The flash is white but fully transparent until it plays. The reversed fade then starts at
    // full strength and vanishes within 0.25 seconds. It is not hittable, since it covers the
    // screen even while invisible.
    flash.object().Add<CanvasGroup>().alpha = 0;
    flash.object().Add<StateAnimation>().AddState("Play", FadeSheet(0.25f), -1);
    menu._screen_shot = &menu.object().Add<ScreenShot>();
    menu._screen_shot->_animationPlayer = {&flash.object().Add<UISimpleAnimationPlayer>()};
    menu._popups = &ui::Area(menu, "Popups").object();
});
