#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/audio/MoviePlayer.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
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
    ui::Text(rows, "Body", "以下のアイテムを受け取りました", {.horizontal = Align::Middle});
    auto& icons = ui::Row(rows, "Items", {.spacing = 24, .along = Align::Middle, .grow = 1});
    window._content = &icons.object();
    window._iconTemplate = {"ItemIcon", [](SceneObject& icon) {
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
    ui::Sized(*window._birthday_text, {-1, 100}, 1);
    auto& buttons = parts::Buttons(rows);
    window._back_button = &ui::PushButton<CustomButton>(buttons, "Back", "");
    window._view_button = &ui::PushButton<CustomButton>(buttons, "View", "", ui::ButtonKind::Main);
    for (auto& button : {window._back_button, window._view_button})
        parts::ButtonGlyph(*button);
});

static const AuthoredTemplate styleNamePlate("Gacha/GachaStyleNamePlate", [](SceneObject& root) {
    parts::SizedRoot(root, {640, 168});
    auto& plate = root.Add<GachaStyleNamePlate>();
    auto& back = root.Add<Image>();
    back.color = Faded(theme.background, 0.8f);
    back.radius = theme.radius;
    back.hittable = false;
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {32, 16}});
    auto icon = [&](const char* name, glm::vec2 size) {
        auto& picture = ui::Picture(row, name, size);
        picture.color = Color(1);
        picture.fit = PictureFit::Whole;
        return &picture;
    };
    plate._type_image = icon("Type", {88, 88});
    auto& names =
        ui::Column(row, "Names", {.spacing = 4, .along = Align::Middle, .stretch = true, .grow = 1});
    plate._style_name_label = &ui::Text(names, "Style", "", {.color = theme.warning});
    plate._character_name_label =
        &ui::Text(names, "Character", "", {.size = theme.title, .weight = FontWeight::Bold});
    plate._rarity_image = icon("Rarity", {120, 72});
});

// Rise over the picture, one after the other.
static UISimpleAnimationPlayer& GachaSparks(SceneObject& root) {
    constexpr int count = 32;
    constexpr float seconds = 6, rise = 2.4f;
    auto& sparks = ui::Area(root, "Sparks");
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->wrap = Wrap::Loop;
    for (int i = 0; i < count; ++i) {
        const std::string name = fmt::format("Spark{}", i);
        const float size = 8 + float(i * 5 % 11), place = float(i * 37 % 97) / 97;
        auto& spark = ui::Picture(sparks, name, {size, size});
        Rect::Of(spark.object())->At({place, 0}, {0.5f, 0.5f}, {0, float(i * 53 % 500)});
        spark.color = i % 3 == 0 ? Color(1) : theme.warning;
        spark.radius = size / 2;
        spark.hittable = false;
        const float start = (seconds - rise) * float(i) / count;
        sheet->tracks.push_back({name, Animated::MoveY, {{start, 0}, {start + rise, 560}}});
        sheet->tracks.push_back(
            {name, Animated::Alpha, {{start, 0}, {start + rise / 3, 1}, {start + rise, 0}}});
    }
    return parts::AnimationPlayer(sparks.object(), "Loop", sheet);
}

static const AuthoredTemplate gachaInfo("Home/HomeGachaInfoWindow", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& window = root.Add<HomeGachaInfoWindow>();
    ui::Fill(root, "Background", theme.background);
    auto picture = [&](const char* name, Color color) -> Image& {
        auto& made = ui::Fill(root, name, color);
        made.fit = PictureFit::Whole;
        return made;
    };
    window._still_image = &picture("Still", Color(1));
    window._particle = &GachaSparks(root);
    auto& film = picture("Movie", Color(1));
    window._movie_controller = &film.object().Add<MoviePlayer>();
    window._movie_animation = &parts::AnimationPlayer(film.object(), "In", FadeSheet(0.25f));
    film.object().Need<StateAnimation>().AddState("Out", FadeSheet(0.25f), -1);
    auto& cover = picture("Cover", theme.background);
    cover.hittable = false;
    window._cover_animation = &parts::AnimationPlayer(cover.object(), "In", FadeSheet(0.25f));
    cover.object().Need<StateAnimation>().AddState("Out", FadeSheet(0.25f), -1);

    auto& plate = AuthoredTemplate::Find("Gacha/GachaStyleNamePlate")->Instantiate(root);
    Rect::Of(plate)->At({0, 0}, {0, 0}, {96, 96});
    window._style_name_plate = &plate.Need<GachaStyleNamePlate>();
    window._skip_button =
        &ui::PushButton<CustomButton>(root, "Skip", "次へ", ui::ButtonKind::Plain, {280, 80});
    Rect::Of(window._skip_button->object())->At({1, 0}, {1, 0}, {-96, 96});
    parts::ButtonGlyph(*window._skip_button);
    root.SetActive(false);
});
