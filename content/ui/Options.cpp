/*
 * Builds the options menu: a tab bar, five panels of settings, a separate page for the brightness
 * and two confirmation popups. AddPanel makes the frame of a panel, PanelRows puts a column into
 * it, and OptionRow adds lines with a control at the right end. The setting components get
 * pointers to their controls and the lists of choices. The scene builder must set the back button,
 * the reset button and the tab bar and make the graphics panel before the brightness page, which
 * uses all four.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/menus/options/PictureSettings.h"
#include "game/menus/options/PlaySettings.h"

using namespace solvane;

namespace {

// The name is both the object's name and the text on the left. The spacer takes the free width, so
// a control that the caller adds to the returned row ends up at the right edge.
LayoutGroup& OptionRow(LayoutGroup& rows, const char* name) {
    auto& row = ui::Row(rows, name, {.spacing = 32});
    ui::Sized(row, {-1, 76});
    ui::Sized(ui::Text(row, "Name", name), {460, 56});
    ui::Spacer(row);
    return row;
}

// Makes two plates of the same size in the same place, one for each state, and gives both to the
// SwitchButton. The button itself is on their transparent parent, and the plates let the pointer
// through to it.
SwitchButton& OptionSwitch(LayoutGroup& rows, const char* name) {
    auto& look = ui::Picture(OptionRow(rows, name), "Switch", {180, 60});
    look.color = {0, 0, 0, 0};
    auto& made = look.object().Add<SwitchButton>();
    auto state = [&](const char* text, Color color) {
        auto& image = ui::Fill(look, text, color);
        image.radius = 30;
        image.hittable = false;
        ui::Text(image, "Text", text,
                 {.color = ui::TextColorOn(color), .weight = FontWeight::Bold, .horizontal = Align::Middle});
        return &image;
    };
    made._on_image = state("ON", theme.chosen);
    made._off_image = state("OFF", theme.line);
    made._button = &look.object().Add<CustomButton>();
    // The plates have a radius of 30. The cursor's frame lies 8 outside, as on the other buttons
    // here, so its radius is 38.
    parts::ButtonCursor(*made._button, 38);
    return made;
}

// Buttons and drop-downs share this width, so the controls of a panel line up on both sides.
constexpr float optionWidth = 420;

CustomButton& OptionButton(LayoutGroup& row, const char* name, const char* text) {
    auto& made = ui::PushButton<CustomButton>(row, name, text, ui::ButtonKind::Plain, {optionWidth, 64});
    parts::ButtonCursor(made, theme.radius + 8);
    return made;
}

// Builds the closed button and, as its child, the list that opens below it. The options themselves
// are not made here: the component gets an empty column and the template of one option.
CustomOptionDropDown& OptionDropDown(LayoutGroup& row) {
    SceneObject& object = ui::Area(row, "DropDown").object();
    auto& caption = ui::AddButtonGraphics(object, "", ui::ButtonKind::Plain, {optionWidth, 64});
    auto& made = object.Add<CustomOptionDropDown>();
    made.caption = &caption;
    auto& arrow =
        ui::Text(object, "Arrow", "▼", {.size = theme.tiny, .color = theme.faint, .horizontal = Align::End});
    Rect::Of(arrow.object())->Fill(24, 0, 24, 0);
    parts::ButtonCursor(made, theme.radius + 8);
    auto& list = ui::Area(object, "Dropdown List").object();
    list.Add<Canvas>();
    auto& outside = ui::Fill(list, "Outside", {0, 0, 0, 0});
    // This invisible button is far larger than the screen, so a tap beside the open list lands on
    // it wherever the row stands.
    Rect::Of(outside.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = {8000, 8000};
    made.outside = &outside.object().Add<Button>();
    auto& panel = ui::Panel(list, "Panel", {optionWidth, 100});
    // The upper edge of the panel hangs 8 below the lower edge of the button.
    Rect::Of(panel.object())->AnchorAt({0.5f, 0}, {0.5f, 1}, {0, -8});
    made.items = &ui::Column(panel, "Items", {.spacing = 8, .padding = 12, .stretch = true});
    // Describes one option of the list. The margin of 56 on the right keeps a long text clear of
    // the mark, which takes up the last 40.
    made.item = TemplateOf<Toggle>("Option", [](SceneObject& root) {
        root.Add<Rect>().size = {300, 60};
        auto& look = root.Add<Image>();
        look.color = Color(1);
        look.radius = 12;
        auto& label = ui::Text(root, "Text", "");
        Rect::Of(label.object())->Fill(24, 0, 56, 0);
        auto& mark = ui::Picture(root, "Mark", {20, 20});
        mark.color = theme.chosen;
        mark.radius = 10;
        mark.hittable = false;
        Rect::Of(mark.object())->AnchorAt({1, 0.5f}, {1, 0.5f}, {-20, 0});
        auto& toggle = root.Add<Toggle>();
        // The background is white, so that these tints appear as they are.
        toggle.tints = {theme.raised, theme.line, theme.line, theme.line, theme.surface};
        toggle.mark = &mark.object();
    });
    made.list = &list;
    // The list stays hidden until the drop-down opens it, but its parts are already connected.
    list.SetActive(false);
    return made;
}

// Makes a hidden panel with its component. Panels derived from SettingBase are also added to
// menu._panels, in the order in which the scene builder calls the functions below, so a changed
// call order changes that list too.
template <class Panel> Panel& AddPanel(OptionMenuScene& menu, const char* name) {
    // The panel is as wide as the lists on other pages, and as high as its rows.
    auto& frame = ui::Panel(menu, name, {-128, 0});
    Rect& place = Rect::Of(frame.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -220});
    place.anchorMin.x = 0;
    place.anchorMax.x = 1;
    // The frame starts with a height of 0 and takes its real height from the rows.
    frame.object().Add<LayoutGroup>().fitHeight = true;
    auto& panel = frame.object().Add<Panel>();
    if constexpr (std::derived_from<Panel, SettingBase>) menu._panels.emplace_back(&panel);
    frame.object().SetActive(false);
    return panel;
}

// Accepts a plain frame as well as a setting component, which lets the brightness page use the
// same margins.
LayoutGroup& PanelRows(const Behaviour& panel) {
    return ui::Column(panel, "Rows", {.spacing = 16, .padding = {64, 40}, .stretch = true});
}

void SoundPanel(OptionMenuScene& menu) {
    auto& panel = AddPanel<SoundSetting>(menu, "Sound");
    panel.volumes = &panel.object().Add<SoundVolumes>();
    parts::VolumeRows(PanelRows(panel), *panel.volumes);
}

// Returns the panel, because the brightness page has to be connected to it afterwards.
GraphicsSetting& GraphicsPanel(OptionMenuScene& menu) {
    auto& panel = AddPanel<GraphicsSetting>(menu, "Graphics");
    auto& rows = PanelRows(panel);
    panel._graphic_quality = &OptionDropDown(OptionRow(rows, "画質"));
    panel._brightness_open = &OptionButton(OptionRow(rows, "画面の明るさ"), "Open", "調整する");
    auto& rate = OptionRow(rows, "フレームレート");
    // The whole row is kept beside its drop-down, so that name and control can be treated as one.
    // The language and device rows do the same.
    panel._framerate_cell = &rate.object();
    panel._frame_rate = &OptionDropDown(rate);
    panel._frame_rate_list = {30, 60, 120};
    return panel;
}

// Builds the page that lies over the menu while the player adjusts the brightness. It does not go
// through AddPanel, so it is not in menu._panels and is reached through the graphics panel.
BrightnessSetting& BrightnessPage(OptionMenuScene& menu, GraphicsSetting& graphics) {
    SceneObject& root = ui::Area(menu, "BrightnessPage").object();
    auto& page = root.Add<BrightnessSetting>();
    graphics._brightness = &page;
    page._backButton = &parts::MenuBackButton(root);
    // The parts of the menu that share the screen with this page. The pointers used here must be
    // set already, which fixes the order of calls in the scene builder.
    page._covered = {&menu._backButton->object(), &menu._tab_bar->object(), &menu._reset_button->object(),
                     &graphics.object()};
    root.SetActive(false);
    auto& frame = ui::Panel(root, "Brightness", {1640, 720});
    Rect::Of(frame.object())->position = {0, -40};
    auto& rows = PanelRows(frame);
    page._title_label = &ui::Text(rows, "Title", "", {.horizontal = Align::Middle});
    auto& steps = ui::Row(rows, "Steps", {.spacing = 0, .along = Align::Middle});
    ui::Sized(steps, {-1, 240});
    page._postprocessingController = &steps.object().Add<PostProcessingController>();
    // Five grey squares from nearly black to white let the player judge the setting. They are
    // stored from dark to light, in the order in which they stand on the screen.
    for (float light : {0.04f, 0.12f, 0.3f, 0.6f, 1.0f}) {
        auto& picture = ui::Picture(steps, "Step", {200, 200});
        picture.color = Color(light, light, light, 1);
        page._postprocessingController->pictures.push_back(&picture);
    }
    page._brightness_label = &ui::Text(rows, "Explanation", "", {.horizontal = Align::Middle});
    auto& line = ui::Row(rows, "Line", {.spacing = 32, .along = Align::Middle});
    ui::Sized(line, {-1, 80});
    auto button = [](LayoutGroup& row, const char* name, float width,
                     ui::ButtonKind kind = ui::ButtonKind::Plain) {
        return &ui::PushButton<CustomButton>(row, name, "", kind, {width, 72});
    };
    page._slider_value_sub = button(line, "Darker", 200);
    page._brightness_slider = &ui::Slide(line, "Slider", 0, 2, 640);
    // With a range from 0 to 2, whole numbers leave three positions: 0, 1 and 2.
    page._brightness_slider->wholeNumbers = true;
    page._slider_value_add = button(line, "Brighter", 200);
    ui::Spacer(rows);
    auto& buttons = parts::Buttons(rows);
    page._brightness_reset_button = button(buttons, "Reset", 406);
    page._OK_button = button(buttons, "OK", 406, ui::ButtonKind::Main);
    parts::ButtonGlyph(*page._brightness_reset_button);
    parts::ButtonGlyph(*page._OK_button);
    return page;
}

void DownloadPanel(OptionMenuScene& menu) {
    auto& panel = AddPanel<DownloadSetting>(menu, "Download");
    auto& rows = PanelRows(panel);
    panel.is_voice_download = &OptionSwitch(rows, "ストーリーのボイス");
    panel.all_data_download = &OptionButton(OptionRow(rows, "すべてのデータ"), "All", "ダウンロード");
}

void LanguagePanel(OptionMenuScene& menu) {
    auto& panel = AddPanel<LanguageSetting>(menu, "Language");
    auto& rows = PanelRows(panel);
    auto& language = OptionRow(rows, "言語");
    panel._language_cell = &language.object();
    panel._language = &OptionDropDown(language);
    // Japanese is the single entry, so the drop-down has one choice.
    panel._language_list = {"ja"};
    panel._push_notice_button = &OptionSwitch(rows, "プッシュ通知");
    panel._alert_button = &OptionSwitch(rows, "購入額の注意表示");
}

void OperationPanel(OptionMenuScene& menu) {
    auto& panel = AddPanel<OperationSetting>(menu, "Operation");
    auto& rows = PanelRows(panel);
    panel.flip_vertical = &OptionSwitch(rows, "カメラの上下反転");
    panel.flip_horizonal = &OptionSwitch(rows, "カメラの左右反転");
    panel.camera_shake = &OptionDropDown(OptionRow(rows, "画面の揺れ"));
    panel.camera_shake_data_list = {{0, "SHAKE_OFF"}, {1, "SHAKE_WEAK"}, {2, "SHAKE_NORMAL"}};
    panel.camera_rotation = &OptionDropDown(OptionRow(rows, "カメラの回転速度"));
    // The numbers do not follow the speed: 0 is normal, 1 is fast and 2 is slow. In the shake list
    // above they do rise with the strength.
    panel.camera_rotation_data_list = {{0, "ROTATION_NORMAL"}, {1, "ROTATION_FAST"}, {2, "ROTATION_SLOW"}};
    auto& device = OptionRow(rows, "操作方法");
    panel._device_cell = &device.object();
    panel.use_device = &OptionDropDown(device);
    panel.device_data_list = {{0, "DEVICE_TOUCH"}, {1, "DEVICE_GAMEPAD"}};
    auto& keys = ui::Row(rows, "Keys", {.spacing = 24, .along = Align::Middle});
    ui::Sized(keys, {-1, 80});
    // Each line has the name of the action, the text on the button and the index of the default
    // key. The five indices differ, so no two actions start with the same key.
    const std::tuple<const char*, const char*, int> actions[] = {{"Take", "攻撃", 3},
                                                                 {"Defense", "ガード", 0},
                                                                 {"Skill1", "スキル", 2},
                                                                 {"Skill2", "投げ", 1},
                                                                 {"Special", "必殺技", 5}};
    for (auto [action, text, key] : actions) {
        auto& button = ui::PushButton<CustomButton>(keys, action, text, ui::ButtonKind::Plain, {270, 72});
        // Sets the size again with a share of the free width, so the five buttons fill the row
        // evenly.
        ui::Sized(button, {270, 72}, 1);
        // The key picture starts at 12 and is 84 wide, so the text begins at 104 and leaves a gap
        // of 8.
        Rect::Of(button.object().GetInChildren<Label>()->object())->Fill(104, 4, 12, 4);
        parts::ButtonCursor(button, theme.radius + 8);
        auto& picture = ui::Picture(button, "Key", {84, 48});
        picture.fit = PictureFit::Whole;
        Rect::Of(picture.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {12, 0});
        picture.color = Color(1);
        picture.hittable = false;
        auto& choice = button.object().Add<KeyButton>();
        choice._action = action;
        choice.DEFAULT_KEY_INDEX = key;
        choice._key_image = &picture;
        choice._button = &button;
        panel.key_buttons.push_back(&choice);
    }
    panel._key_config = &panel.object().Add<KeyConfig>();
}

// Serves both questions of this menu. Title, description and button texts start empty, because the
// code that opens the popup has to supply them.
void ConfirmedPopup(SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1160, 480});
    auto& popup = root.Add<OptionConfirmedPopup>();
    popup._animationPlayer = &animation;
    popup._background_button = &background;
    popup._title_label = &parts::Title(rows);
    popup._description_label = &ui::Text(rows, "Description", "", {.horizontal = Align::Middle});
    ui::Spacer(rows);
    auto& buttons = parts::Buttons(rows);
    popup._cancel_button = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    popup._ok_button = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    parts::ButtonGlyph(*popup._cancel_button);
    parts::ButtonGlyph(*popup._ok_button);
}

}

// Both templates use the same builder. The separate names let each question be opened on its own.
static const AuthoredTemplate brightnessQuestion("OptionMenu/BrightnessConfirmedPopup", &ConfirmedPopup);
static const AuthoredTemplate downloadQuestionOfOptions("OptionMenu/AllDownloadConfirmedPopup",
                                                        &ConfirmedPopup);

static const AuthoredScene optionMenu("Assets/Scenes/Menu/OptionMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<OptionMenuScene>(scene, "OptionMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    menu._reset_button = &ui::PushButton<CustomButton>(screen, "Reset", "", ui::ButtonKind::Plain, {360, 72});
    Rect::Of(menu._reset_button->object())->AnchorAt({1, 1}, {1, 1}, {-64, -32});
    parts::ButtonGlyph(*menu._reset_button);
    auto& tabs = ui::Area(screen, "Tabs").AnchorAt({0, 1}, {0, 1}, {64, -120});
    // Five tabs with the step of 292 that the mission menu also uses, less the last gap: 5 * 292 -
    // 12 = 1448.
    tabs.size = {1448, 72};
    menu._tab_bar = &parts::TabBar(tabs, "TabBar", 5);
    SoundPanel(menu);
    auto& graphics = GraphicsPanel(menu);
    OperationPanel(menu);
    DownloadPanel(menu);
    LanguagePanel(menu);
    auto& brightness = BrightnessPage(menu, graphics);
    // The menu and the brightness page open their popups in the same area. It is made last, after
    // the panels and the page.
    menu._popups = brightness._popups = &ui::Area(screen, "Popups").object();
});
