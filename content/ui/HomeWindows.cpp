/*
 * Builds three windows of the home screen: one that lists received items, one for a birthday and
 * one that presents a style from the gacha. The first two put their contents into the rows of the
 * common parts::Window, while the third covers the whole screen and arranges its parts itself.
 * Each template attaches the game component to the root and stores in it the images, labels and
 * buttons that it has to fill or listen to. Only the gacha window is switched off at the end of
 * its builder.
 */
#include "content/ui/GachaParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/gacha/GachaTopView.h"
#include "game/menus/home/BirthdayPageWindow.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/ui/ItemSendWindow.h"

using namespace solvane;

static const AuthoredTemplate itemSend("Home/ItemSendPopup", [](SceneObject& root) {
    auto& window = root.Add<ItemSendWindow>();
    auto [background, rows, animation] = parts::Window(root, {1080, 560});
    window._animationPlayer = &animation;
    window._back_ground_button = &background;
    parts::Title(rows).text = "プレゼント";
    ui::Text(rows, "Body", "次のアイテムを受け取りました。", {.horizontal = Align::Middle});
    // The parent of the rows is the window's frame, as opposed to the root, which also holds the
    // background.
    window._windowObject = rows.object().Parent();
    window._content = &ui::Scroll(rows, "Items");
    // The rows bring their own padding, so the list adds no gap between them.
    window._content->content->object().GetRequired<LayoutGroup>().spacing = 0;
    ui::Sized(*window._content, {-1, 100}, 1);
    window._rowTemplate = {"Row", [](SceneObject& root) {
                               // The height is the icon's 160 plus the padding of 12 above and
                               // below.
                               parts::SizedRoot(root, {920, 184});
                               auto& row = root.Add<LayoutGroup>();
                               row.flow = Flow::Row;
                               row.spacing = 24;
                               row.padding = {0, 12};
                               row.along = row.across = Align::Middle;
                               row.stretch = false;
                           }};
    window._iconTemplate = {"ItemIcon", [](SceneObject& icon) {
                                // IconLook calls SizedRoot, which finds this Rect and uses it
                                // instead of adding a second one.
                                icon.Add<Rect>().size = {160, 160};
                                parts::IconLook(icon.Add<ItemIcon>());
                            }};
    window._window_button =
        &ui::PushButton<CustomButton>(parts::Buttons(rows), "Ok", "OK", ui::ButtonKind::Main);
    parts::ButtonGlyph(*window._window_button);
});

static const AuthoredTemplate birthdayPage("Home/BirthdayPagePopup", [](SceneObject& root) {
    auto& window = root.Add<BirthdayPageWindow>();
    auto [background, rows, animation] = parts::Window(root, {1160, 900});
    window._animationPlayer = &animation;
    window._birthday_image = &ui::Picture(rows, "Picture", {1064, 532});
    window._birthday_image->color = Color(1);
    window._birthday_image->fit = PictureFit::Whole;
    window._birthday_text = &ui::Text(
        rows, "Text", "", {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // The text takes the height left over by the picture and the buttons.
    ui::Sized(*window._birthday_text, {-1, 100}, 1);
    auto& buttons = parts::Buttons(rows);
    // Both buttons start without a text, so the window has to label them.
    window._back_button = &ui::PushButton<CustomButton>(buttons, "Back", "");
    window._view_button = &ui::PushButton<CustomButton>(buttons, "View", "", ui::ButtonKind::Main);
    for (auto& button : {window._back_button, window._view_button})
        parts::ButtonGlyph(*button);
});

static const AuthoredTemplate gachaInfo("Home/HomeGachaInfoWindow", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& window = root.Add<HomeGachaInfoWindow>();
    ui::Fill(root, "Background", theme.background);
    window._view = &parts::GachaPicture(root);
    // GachaPicture has already created the name plate. The window keeps a pointer to the same
    // object, not to a second plate.
    window._style_name_plate = window._view->_style_name_plate;
    SceneObject& safe = parts::SafeArea(root).object();
    SceneObject& plate = window._style_name_plate->object();
    // Moves the plate out of the picture, which fills the screen, into the safe area. Its old
    // anchors belong to the former parent, so it is placed anew right after this.
    plate.SetParent(&safe, false);
    Rect::Of(plate)->AnchorAt({0, 0}, {0, 0}, {96, 96});
    // The window shows a character's style that the gacha offers. Without this text, players might think that
    // they have won the style.
    auto& news = ui::Text(safe, "News", "ガチャに登場中！",
                          {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    news.plate = theme.plate;
    Rect::Of(news.object())->AnchorAt({0, 1}, {0, 1}, {96, -72}).size = {900, 80};
    window._skip_button =
        &ui::PushButton<CustomButton>(safe, "Skip", "次へ", ui::ButtonKind::Plain, {280, 80});
    Rect::Of(window._skip_button->object())->AnchorAt({1, 0}, {1, 0}, {-96, 96});
    parts::ButtonGlyph(*window._skip_button);
    // Hidden until the window is opened. The view and the plate must be connected before this
    // point.
    root.SetActive(false);
});
