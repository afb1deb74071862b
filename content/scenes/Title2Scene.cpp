/*
 * Builds the title screen from back to front: gradient, film, tap area, game name, information
 * texts, corner buttons, popups and finally the logos, which cover the rest at the start. The
 * builder only creates the parts and stores pointers to them in Title2Scene and
 * TitleScreenInformation, which run the screen afterwards. The order in which the parts are added
 * decides what lies in front, so moving a call can hide a part or block its touches.
 */
#include "game/title/Title2Scene.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"

using namespace solvane;

namespace {

// The logo fades in, stays for a moment and fades out.
SheetPtr LogoSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    // The keys give 0.4 seconds of fading in, 0.8 at full strength and 0.4 of fading out. The last
    // key lies exactly at the end of the sheet, so a logo finishes invisible and leaves room for
    // the next.
    sheet->seconds = 1.6f;
    sheet->tracks = {{"", Animated::Alpha, {{0, 0}, {0.4f, 1}, {1.2f, 1}, {1.6f, 0}}}};
    return sheet;
}

// Each entry becomes a separate area with its own player, and `splash_parameter` keeps them in the
// order of this list. To add a logo, add a string here.
void Logos(Title2Scene& title, SceneObject& screen) {
    auto& canvas = ui::Fill(screen, "Logos", Color(1));
    title.logo_canvas = &canvas.object();
    for (const char* name :
         {"桜町製作所", "この物語はフィクションです。\n実在の人物や団体とは関係ありません。"}) {
        auto& logo = ui::Area(canvas, "Logo").object();
        ui::Text(logo, "Text", name,
                 {.size = theme.title, .color = ParseColor("#1A2340"), .horizontal = Align::Middle});
        // All logos lie in the same place, so each starts invisible. Otherwise their texts would
        // show on top of each other before their animations play.
        logo.Add<CanvasGroup>().alpha = 0;
        logo.Add<StateAnimation>().AddState("LogoInOut", LogoSheet());
        // The state name must be the same as in AddState above, since the player finds the
        // animation by it.
        title.splash_parameter.push_back({&logo.Add<UISimpleAnimationPlayer>(), "LogoInOut"});
    }
}

// The film behind these texts changes colour all the time, so a dark outline, about three quarters
// opaque, keeps light letters readable.
void OverFilm(Label& label) {
    label.outline = 2;
    label.outlineColor = ParseColor("#1A2340C0");
}

TitleScreenInformation& Information(Title2Scene& title, SceneObject& area) {
    auto& information = area.AddChild("Information").Add<TitleScreenInformation>();
    information.object().Add<Rect>().Fill(48, 32, 48, 32);
    // `corner` serves as anchor and pivot at once and also picks the alignment, so text grows away
    // from its edge. For "App", {1, 0} with {-92, 40} puts the lower right corner of the box 92
    // units left of and 40 above that corner of the area, with the text aligned to the end.
    auto text = [&](const char* name, glm::vec2 corner, glm::vec2 at, float size = theme.small) {
        auto& label = ui::Text(information, name, "",
                               {.size = size,
                                .horizontal = corner.x == 1   ? Align::End
                                              : corner.x == 0 ? Align::Start
                                                              : Align::Middle});
        OverFilm(label);
        Rect::Of(label.object())->AnchorAt(corner, corner, at).size = {720, 44};
        return &label;
    };
    // The distance of 92 from the right edge leaves room for the loading spinner.
    information.app_text = text("App", {1, 0}, {-92, 40});
    information.res_text = text("Res", {1, 0}, {-92, 0});
    information.tap_text = text("Tap", {0.5f, 0}, {0, 120}, theme.heading);
    // The button is on the same object as the label, so the text itself can be pressed, apart from
    // the large tap area behind it.
    information.tap_button = &information.tap_text->object().Add<CustomButton>();
    auto& idButton =
        ui::PushButton<CustomButton>(information, "PlayerId", "", ui::ButtonKind::Quiet, {560, 56});
    Rect::Of(idButton.object())->AnchorAt({0, 0}, {0, 0}, {0, 0});
    title.player_id_button = &idButton;
    // The id has no label of its own: it is written into the label that the button already
    // contains.
    information.player_id_text = idButton.object().GetInChildren<Label>();
    information.player_id_text->color = theme.text;
    OverFilm(*information.player_id_text);
    // Keep the player's id from turning pale: a disabled button makes its `caption` pale, and this button is
    // disabled while it shows the id.
    idButton.caption = nullptr;
    information.copyIdButton =
        &ui::PushButton<CustomButton>(information, "Copy", "コピー", ui::ButtonKind::Plain, {180, 56});
    // The id button is 560 wide and starts at 0, so 580 leaves a gap of 20 between the two.
    Rect::Of(information.copyIdButton->object())->AnchorAt({0, 0}, {0, 0}, {580, 0});
    parts::ButtonGlyph(*information.copyIdButton);
    for (CustomButton* button : {&idButton, information.copyIdButton.Get()})
        parts::ButtonCursor(*button, theme.radius + 8);
    return information;
}

}

static const AuthoredScene titleScene("Assets/Scenes/Title2", [](Scene& scene) {
    auto& canvas = ui::Screen(scene, "Title2Scene");
    SceneObject& screen = canvas.object();
    auto& title = screen.Add<Title2Scene>();
    auto& back = ui::Fill(screen, "Background", ParseColor("#1A2340"));
    back.bottomColor = ParseColor("#E5566D");
    auto& film = ui::Fill(screen, "Movie", Color(1));
    film.fit = PictureFit::Cover;
    title.movie_controller = &film.object().Add<MoviePlayer>();
    title.movie_controller->loop = true;
    film.object().SetActive(false);
    // Practically invisible, but it fills the screen, so a tap anywhere reaches the button. It is
    // added before the information and the corner buttons, which therefore lie in front and get
    // their own taps.
    auto& tap = ui::Fill(screen, "Tap", {0, 0, 0, 0.01f});
    title.tap_screen = &tap.object().Add<CustomButton>();
    title.tap_screen->_buttonAnimation = false;
    auto& name = ui::Text(screen, "Name", "桜町クロニクル",
                          {.size = 128, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    name.outline = 6;
    name.outlineColor = ParseColor("#1A2340");
    // The 240 units left free at the bottom move the middle of the name's area 120 units above the
    // middle of the screen.
    Rect::Of(name.object())->Fill(0, 0, 0, 240);
    SceneObject& corners = parts::SafeArea(screen).object();
    title.information = &Information(title, corners);
    // Places a button at the top right, where `x` is the offset of its right edge. The menu button
    // covers 48 to 308 units from the edge, so -328 puts the next one 20 units further left.
    auto corner = [&](const char* objectName, const char* text, float x) {
        auto& button =
            ui::PushButton<CustomButton>(corners, objectName, text, ui::ButtonKind::Plain, {260, 72});
        Rect::Of(button.object())->AnchorAt({1, 1}, {1, 1}, {x, -32});
        parts::ButtonCursor(button, theme.radius + 8);
        return &button;
    };
    title.menu_button = corner("Menu", "メニュー", -48);
    parts::ButtonGlyph(*title.menu_button);
    title.dmm_menu_button = corner("Portal", "ポータル", -328);
    parts::ButtonGlyph(*title.dmm_menu_button);
    title.popup_parent = &ui::Area(screen, "Popups").object();
    Logos(title, screen);
});
