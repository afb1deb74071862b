/*
 * Builds the windows that show details or settings: skill, equipment and memory details, sound
 * volumes, web pages, the user guide, account deletion and notices. Most builders start from
 * parts::Window, which returns a background, a column of rows and an animation, and they hand the
 * first and last to the component along with pointers to the labels and buttons. The three detail
 * pop-ups share DetailPopup and differ in the pictures they add. VolumeRows is open to other menus
 * too, and fills a SoundVolumes component that the caller supplies.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/title/UserGuidePopup.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/EquipPopup.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/SkillPopup.h"
#include "game/ui/SoundOptionPopup.h"

using namespace solvane;

namespace {

// Adds a button that closes the window. If `caption` isn't null, it receives the button's label, so that the
// window can set the label's text.
CustomButton& CloseButton(LayoutGroup& rows, Ref<Label>* caption = nullptr) {
    // The button starts without text. A caller that passes no `caption` gets no pointer to the
    // label and has to reach it through the button.
    auto& button = ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "");
    parts::ButtonGlyph(button);
    button.acbAssetAddress = "Sound/menu";
    button.cueName = "se_sys_menu_close";
    if (caption) *caption = button.object().GetInChildren<Label>();
    return button;
}

// A picture beside a name, with a longer text below.
struct DetailLook {
    LayoutGroup& pictures;
    Label& name;
    Label& text;
};
// Fills the fields that the detail pop-ups have in common, so `Popup` needs `_animationPlayer`,
// `_backgroundButton`, `_popupTitleLabel`, `_backButton` and `_closeButtonLabel`. The name, the
// text and the row for pictures are returned instead, because the pop-ups keep them in fields with
// different names.
template <class Popup> DetailLook DetailPopup(Popup& popup) {
    auto [background, rows, animation] = parts::Window(popup.object(), {1200, 720});
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._popupTitleLabel = &parts::Title(rows);
    auto& head = ui::Row(rows, "Head", {.spacing = 32});
    ui::Sized(head, {-1, 180});
    auto& pictures = ui::Row(head, "Pictures", {.spacing = 24});
    auto& name = ui::Text(head, "Name", "", {.size = theme.heading, .weight = FontWeight::Bold});
    // A long name shrinks to fit its space, and a short one doesn't grow beyond the heading size.
    name.autoSize = true;
    name.maxSize = theme.heading;
    ui::Sized(name, {-1, 120}, 1);
    // Texts may contain icons.
    auto& text = ui::Text<CustomRichText>(rows, "Text", "");
    text.vertical = Align::Start;
    text.autoSize = true;
    text.maxSize = theme.body;
    ui::Sized(text, {-1, 100}, 1);
    popup._backButton = &CloseButton(rows, &popup._closeButtonLabel);
    return {pictures, name, text};
}

}

// The references in DetailLook point into the scene, so their addresses stay valid after this
// builder returns.
static const AuthoredTemplate skillPopup("UI/SkillPopup", [](SceneObject& root) {
    auto& popup = root.Add<SkillPopup>();
    auto [pictures, name, text] = DetailPopup(popup);
    popup._skillNameLabel = &name;
    popup._skillTextLabel = &text;
    popup._skillSprite = &ui::Picture(pictures, "Icon", {128, 128});
    popup._skillSprite->color = Color(1);
});

static const AuthoredTemplate equipPopup("UI/EquipPopup", [](SceneObject& root) {
    auto& popup = root.Add<EquipPopup>();
    auto [pictures, name, text] = DetailPopup(popup);
    popup._equipNameLabel = &name;
    popup._equipTextLabel = &text;
    popup._equipSprite = &parts::Icon(pictures, "Icon");
});

static const AuthoredTemplate memoryPopup("UI/MemoryPopup", [](SceneObject& root) {
    auto& popup = root.Add<MemoryPopup>();
    auto [pictures, name, text] = DetailPopup(popup);
    popup._equipNameLabel = &name;
    popup._equipTextLabel = &text;
    popup._rarityIcon = &ui::Picture(pictures, "Rarity", {88, 56});
    popup._rarityIcon->color = Color(1);
    popup._rarityIcon->fit = PictureFit::Whole;
    // The icon is a template of its own. It must be registered under this name before the pop-up
    // is built, since the result of Find is used at once.
    popup._memorySoulSprite = &AuthoredTemplate::Find("UI/Common/MemorySoulIcon")
                                   ->Instantiate(pictures.object())
                                   .GetRequired<MemorySoulIcon>();
});

// Adds one row per volume. The index `i` ties a row's slider, icon and level text together in the
// arrays of `volumes`, so the order of `names` must match the order in which the component uses
// those arrays, and each array needs room for four entries.
void solvane::parts::VolumeRows(LayoutGroup& rows, SoundVolumes& volumes) {
    const char* names[] = {"BGM", "効果音", "システム音", "ボイス"};
    for (size_t i = 0; i < std::size(names); ++i) {
        auto& row = ui::Row(rows, names[i], {.spacing = 32});
        ui::Sized(row, {-1, 84});
        ui::Sized(ui::Text(row, "Name", names[i]), {220, 64});
        auto& mute = ui::Picture(row, "Mute", {64, 64});
        mute.color = Color(1);
        auto& slider = ui::Slide(row, "Slider", 0, SoundParameter::DEFAULT_VOLUME, 620);
        ui::Sized(slider, {-1, -1}, 1);
        slider.wholeNumbers = true;
        slider.step = 1;
        auto& icon = slider.object().Add<VolumeIcon>();
        icon._volume_button = &mute.object().Add<CustomButton>();
        // The value 40 is the round icon's radius of 32 plus 8, the same margin that the account
        // window adds to theme.radius.
        parts::ButtonCursor(*icon._volume_button, 40);
        // The position in this array is the icon's state: 0 is the crossed-out look, and 1 to 3
        // stand for small, medium and large. Reordering the looks would change what a state shows.
        const SpriteLook looks[] = {{.color = "#3A4663", .text = "×"},
                                    {.color = "#28324A", .text = "小"},
                                    {.color = "#3D6FC7", .text = "中"},
                                    {.color = "#2B66E0", .text = "大"}};
        for (size_t state = 0; state < std::size(looks); ++state) {
            // Works on a copy, as the shared size and radius are added to a constant entry. A
            // radius of 32 on a square of 64 gives a circle.
            SpriteLook look = looks[state];
            look.width = look.height = 64;
            look.radius = 32;
            icon._volume_icons[state] = Paint(look);
        }
        // The icon and the volumes component point to the same slider, so both work from one
        // value.
        icon._volume_slider = volumes._volume_slider[i] = &slider;
        icon._slider_image = &slider.fill->object().GetRequired<Image>();
        // Keeps the fill's original colour. It has to be read here, before anything tints the
        // fill, or there would be no normal colour to go back to.
        icon._slider_color = icon._slider_image->color;
        volumes._volume_icon[i] = &icon;
        auto& level = ui::Text(row, "Level", "", {.weight = FontWeight::Bold, .horizontal = Align::End});
        ui::Sized(level, {72, 64});
        volumes._volume_text[i] = &level;
    }
}

static const AuthoredTemplate soundPopup("Adventure/SoundPopup", [](SceneObject& root) {
    auto& popup = root.Add<SoundOptionPopup>();
    auto [background, rows, animation] = parts::Window(root, {1240, 760});
    popup._animationPlayer = &animation;
    // Unlike the other windows here, this pop-up keeps the background's Image and not its button.
    popup._backgroundImage = &background.object().GetRequired<Image>();
    parts::Title(rows).text = "サウンド設定";
    auto& volumes = root.Add<SoundVolumes>();
    popup.volumes = &volumes;
    parts::VolumeRows(rows, volumes);
    ui::Spacer(rows);
    auto& buttons = parts::Buttons(rows);
    // Reset is created first so that it stands before Close in the row, although it is stored as
    // the second button.
    popup._button2 = &ui::PushButton<CustomButton>(buttons, "Reset", "初期設定に戻す");
    popup._button1 = &ui::PushButton<CustomButton>(buttons, "Close", "閉じる", ui::ButtonKind::Main);
    for (auto& button : {popup._button1, popup._button2})
        parts::ButtonGlyph(*button);
});

static const AuthoredTemplate webViewWindow("UI/WebViewWindow", [](SceneObject& root) {
    auto& window = root.Add<WebViewWindow>();
    auto& room = parts::PopupFrame(window, {1560, 940});
    window._web_view = &parts::Page(room);
});

static const AuthoredTemplate userGuide("UI/UserGuidePopup", [](SceneObject& root) {
    auto& popup = root.Add<UserGuidePopup>();
    auto [background, rows, animation] = parts::Window(root, {1100, 700});
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    // Two cells and the gap between them take 482 + 28 + 482 = 992, which fits the window's width
    // of 1100. A third column would need 1502, so the six entries form three lines of two.
    auto& entries = ui::Grid(rows, "Entries", {482, 96}, {.spacing = 28, .padding = {6, 16}});
    ui::Sized(entries, {-1, 100}, 1);
    // Pairs the address of a field with the name of its object. The loop writes the new button
    // through that address, and the order of the pairs is the order in the grid. The captions stay
    // empty here.
    for (auto [button, name] : {std::pair(&popup._helpButton, "Help"),
                                {&popup._inquiryButton, "Inquiry"},
                                {&popup._termsOfUseButton, "Terms"},
                                {&popup._privacyPolicyButton, "Privacy"},
                                {&popup._licenseButton, "License"},
                                {&popup._requestAccountDeleteButton, "Delete"}})
        *button = &ui::PushButton<CustomButton>(entries, name, "");
    popup._button = &CloseButton(rows);
});

static const AuthoredTemplate accountDelete("Title/Popup/AccountDeletePopup", [](SceneObject& root) {
    auto& popup = root.Add<AccountDeletePopup>();
    // The height of 0 is a placeholder that goes with FitHeight below. The four texts can differ
    // in length, so the height follows the contents.
    auto [background, rows, animation] = parts::Window(root, {1320, 0});
    parts::FitHeight(animation);
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    popup._body1Label = &ui::Text(rows, "Body1", "", {.horizontal = Align::Middle});
    popup._body2Label = &ui::Text(rows, "Body2", "", {.horizontal = Align::Middle});
    popup._warning1Label =
        &ui::Text(rows, "Warning1", "", {.color = theme.warning, .horizontal = Align::Middle});
    popup._warning2Label =
        &ui::Text(rows, "Warning2", "", {.color = theme.warning, .horizontal = Align::Middle});
    ui::Spacer(rows);
    auto& row = ui::Row(rows, "Agreement", {.along = Align::Middle});
    ui::Sized(row, {-1, 64});
    // The toggle is put into the row before the text is made, which places it in front of the
    // sentence it belongs to.
    popup._toggle =
        &AuthoredTemplate::Find("UI/Common/Toggle")->Instantiate(row.object()).GetRequired<CustomToggle>();
    ui::Text(row, "Text", "上記を確認し、同意します");
    auto& buttons = parts::Buttons(rows);
    popup._canselButton = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    popup._okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Danger);
    for (auto& button : {popup._canselButton, popup._okButton}) {
        parts::ButtonGlyph(*button);
        parts::ButtonCursor(*button, theme.radius + 8);
    }
});

static const AuthoredTemplate infoCheck("System/InfoCheckPopup", [](SceneObject& root) {
    auto& popup = root.Add<InfoCheckWindow>();
    auto [background, rows, animation] = parts::Window(root, {1560, 980});
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._tilteLabel = &parts::Title(rows);
    popup._tab_bar = &parts::TabBar(rows, "Tabs", 2, {360, 64});
    popup._webView = &parts::Page(rows);
    // The error text has its own line below the page, so it can be shown without touching the web
    // view.
    popup._error_log = &ui::Text(rows, "Error", "", {.color = theme.warning, .horizontal = Align::Middle});
    auto& row = ui::Row(rows, "NotAgain", {.along = Align::Middle});
    ui::Sized(row, {-1, 56});
    // The row holds both the toggle and its label, so switching this one object hides or shows
    // them together.
    popup.toggleRow = &row.object();
    popup._toggle =
        &AuthoredTemplate::Find("UI/Common/Toggle")->Instantiate(row.object()).GetRequired<CustomToggle>();
    popup._toggle_label = &ui::Text(row, "Text", "");
    popup._button = &CloseButton(rows);
});
