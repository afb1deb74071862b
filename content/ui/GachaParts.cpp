/*
 * Builds the pieces that gacha menus share: a plate with a character style's names, a layered
 * picture with film and sparks, and a row of ticket and gem counts. The builders create the
 * objects and store pointers to them in the components GachaStyleNamePlate, GachaTopView and
 * UseItemInfo, which are returned or fetched to be driven from elsewhere. GachaPicture gets its
 * plate through the template registry, so the string given to Find must equal the one the plate is
 * registered under.
 */
#include "content/ui/GachaParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/audio/MoviePlayer.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/gacha/GachaTopView.h"
#include "game/menus/gacha/GachaWidgets.h"
#include "game/ui/StyleIcon.h"

using namespace solvane;

static const AuthoredTemplate styleNamePlate("Gacha/GachaStyleNamePlate", [](SceneObject& root) {
    parts::SizedRoot(root, {800, 168});
    auto& plate = root.Add<GachaStyleNamePlate>();
    auto& back = root.Add<Image>();
    back.color = Faded(theme.background, 0.8f);
    back.radius = theme.radius;
    // The background takes no hits, so of the plate's parts the info button is the one meant to
    // react to a tap.
    back.hittable = false;
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {32, 16}});
    auto icon = [&](const char* name, glm::vec2 size) {
        auto& picture = ui::Picture(row, name, size);
        picture.color = Color(1);
        picture.fit = PictureFit::Whole;
        return &picture;
    };
    plate._type_image = icon("Type", {88, 88});
    // The names column has the row's only grow factor, so it takes the width left between the
    // fixed type icon, rarity icon and button.
    auto& names =
        ui::Column(row, "Names", {.spacing = 4, .along = Align::Middle, .stretch = true, .grow = 1});
    plate._style_name_label = &ui::Text(names, "Style", "", {.color = theme.warning});
    plate._character_name_label =
        &ui::Text(names, "Character", "", {.size = theme.title, .weight = FontWeight::Bold});
    plate._rarity_image = icon("Rarity", {120, 72});
    plate._info_button = &ui::PushButton<CustomButton>(row, "Info", "詳細", ui::ButtonKind::Plain, {200, 80});
    parts::ButtonGlyph(*plate._info_button);
});

// Adds sparks that rise over `parent`, one after the other.
static UISimpleAnimationPlayer& GachaSparks(ui::Parent parent) {
    constexpr int count = 32;
    constexpr float seconds = 6, rise = 2.4f;
    auto& sparks = ui::Area(parent, "Sparks");
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->wrap = Wrap::Loop;
    // Start times are spread over seconds - rise = 3.6 s, so spark i starts at 0.1125 * i. The
    // last one, i = 31, starts at about 3.49 s and ends at about 5.89 s, before the sheet loops at
    // 6 s. A longer rise keeps this true as long as it stays below seconds.
    for (int i = 0; i < count; ++i) {
        const std::string name = fmt::format("Spark{}", i);
        // Multiplying and taking the remainder scatters the sparks without a random generator, so
        // each build looks the same. For i = 2 the size is 8 + 10 = 18 and the place 74 / 97,
        // about 0.76 of the width. As 37 and 97 share no factor, no two of the 32 sparks get the
        // same place.
        const float size = 8 + float(i * 5 % 11), place = float(i * 37 % 97) / 97;
        auto& spark = ui::Picture(sparks, name, {size, size});
        Rect::Of(spark.object())->AnchorAt({place, 0}, {0.5f, 0.5f}, {0, float(i * 53 % 500)});
        spark.color = i % 3 == 0 ? Color(1) : theme.warning;
        spark.radius = size / 2;
        spark.hittable = false;
        const float start = (seconds - rise) * float(i) / count;
        // A track finds its target by name, so it must use the same string as the picture made
        // above.
        sheet->tracks.push_back({name, Animated::MoveY, {{start, 0}, {start + rise, 560}}});
        // Alpha is 0 at both ends of the rise and reaches 1 after a third of it, 0.8 s, so that a
        // spark doesn't pop in or out.
        sheet->tracks.push_back(
            {name, Animated::Alpha, {{start, 0}, {start + rise / 3, 1}, {start + rise, 0}}});
    }
    return parts::AnimationPlayer(sparks.object(), "Loop", sheet);
}

GachaTopView& parts::GachaPicture(ui::Parent parent) {
    auto& area = ui::Area(parent, "GachaPicture");
    auto& view = area.object().Add<GachaTopView>();
    const auto layer = [&](const char* name, Color color) -> Image& {
        auto& made = ui::Fill(area, name, color);
        made.fit = PictureFit::Cover;
        // The size of the picture's important middle part, as fractions of the picture's width and height.
        // The width is what a 16:9 screen shows beside the gacha menu's banners.
        made.core = {0.73f, 0.75f};
        made.hittable = false;
        return made;
    };
    // AnimationPlayer must come first: it leaves a StateAnimation on the object, which GetRequired
    // then needs in order to add the second state. Both states use a fade of 0.25 s, and -1 turns
    // the second one round.
    const auto fades = [](Image& image) {
        auto& player = parts::AnimationPlayer(image.object(), "In", FadeSheet(0.25f));
        image.object().GetRequired<StateAnimation>().AddState("Out", FadeSheet(0.25f), -1);
        return &player;
    };
    // The order of creation is the stacking order: still image, sparks, film, cover, name plate.
    // The cover can therefore hide the film and everything below it while the names stay readable.
    view._still_image = &layer("Still", Color(1));
    view._particle = &GachaSparks(area);
    auto& film = layer("Movie", Color(1));
    view._movie_controller = &film.object().Add<MoviePlayer>();
    view._movie_animation = fades(film);
    view._cover_animation = fades(layer("Cover", theme.background));
    auto& plate = AuthoredTemplate::Find("Gacha/GachaStyleNamePlate")->Instantiate(area.object());
    view._style_name_plate = &plate.GetRequired<GachaStyleNamePlate>();
    return view;
}

UseItemInfo& parts::GachaHoldings(ui::Parent screen) {
    auto& row = ui::Row(screen, "Holdings", {.spacing = 16, .along = Align::End, .fit = true});
    Rect::Of(row.object())->AnchorAt({1, 1}, {1, 1}, {-64, -32});
    auto& info = row.object().Add<UseItemInfo>();
    // Makes one rounded counter and returns its inner row, not the panel, so that a caller can add
    // to the contents. The count label comes back through the reference parameter, and a null
    // caption leaves the caption out.
    const auto purse = [&](const char* name, const char* caption, Label*& count) -> LayoutGroup& {
        auto& back = ui::Panel(row, name, {280, 72});
        back.color = Faded(theme.background, 0.86f);
        // Half of the height of 72, which makes the ends of the panel semicircles.
        back.radius = 36;
        back.shadow.a = 0;
        back.hittable = false;
        auto& line = ui::Row(back, "Row", {.spacing = 12, .padding = {20, 0, 24, 0}});
        if (caption) ui::Text(line, "Caption", caption, {.size = theme.tiny, .color = theme.faint});
        // The spacer takes the free width and so pushes the count to the right end.
        ui::Spacer(line);
        count = &ui::Text(line, "Count", "0", {.weight = FontWeight::Bold});
        return line;
    };
    Label *tickets = nullptr, *free = nullptr, *paid = nullptr;
    auto& ticket = purse("Tickets", nullptr, tickets);
    auto& icon = ui::Picture(ticket, "Icon", {52, 52});
    // purse has already added the spacer and the count, so the icon would land at the right end.
    // Index 0 moves it to the front.
    icon.object().SetSiblingIndex(0);
    icon.color = Color(1);
    icon.fit = PictureFit::Whole;
    // ticket is the inner row, so its parent is the whole panel. Storing the parent lets the panel
    // be handled together with its background.
    info._gacha_ticket = ticket.object().Parent();
    // Without a caption the ticket counter needs less room than the 280 that purse gives each
    // panel.
    Rect::Of(*ticket.object().Parent())->size.x = 200;
    info._gacha_ticket_image_icon = &icon;
    purse("Free", "無償ダイヤ", free);
    purse("Paid", "有償ダイヤ", paid);
    info._gacha_ticket_count_label = tickets;
    info._free_gem_count_label = free;
    info._paid_gem_count_label = paid;
    info._gem_shop_button = &ui::PushButton<CustomButton>(row, "Shop", "＋", ui::ButtonKind::Main, {88, 72});
    return info;
}
