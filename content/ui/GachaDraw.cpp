/*
 * Builds two parts of the display of a gacha draw: a background with a strip at its upper and
 * lower edge, and a name tag for the drawn style. Each template stores its pictures, labels and
 * animation player in the fields of its component, and the contents that depend on the draw are
 * left blank.
 */
#include "content/ui/Widgets.h"
#include "game/menus/gacha/GachaMoveBackground.h"
#include "game/menus/gacha/GachaMoveNameTag.h"

using namespace solvane;

// The position in this array becomes the position in `_rarity_effects`, so a change of order
// changes which outline belongs to which index.
static const char* const rarityColors[] = {"#6C8AB8", "#E3B341", "#D96BFF"};

// A background that fills its parent. The pictures at its upper and lower edges show the rarity.
static const AuthoredTemplate moveBackground("Gacha/GachaMoveBackground", [](SceneObject& root) {
    // The canvas group is on the root, so its alpha applies to both strips at once.
    root.Add<Rect>().Fill();
    auto& background = root.Add<GachaMoveBackground>();
    background._canvasGroup = &root.Add<CanvasGroup>();
    // Makes a strip 40 high along one edge, where 1 is the top and 0 the bottom. Fill first gives
    // it the full width. Then anchors and pivot move to the same edge, so the strip extends
    // inwards: with 1, it hangs down from the top.
    const auto line = [&](const char* name, float edge) {
        auto& image = ui::Fill(root, name, Color(1));
        image.hittable = false;
        Rect& place = Rect::Of(image.object())->Fill();
        place.anchorMin.y = place.anchorMax.y = place.pivot.y = edge;
        place.size.y = 40;
        return &image;
    };
    background._rarityBackgroundTopImage = line("Top", 1);
    background._rarityBackgroundBottomImage = line("Bottom", 0);
    background._rarityBackgroundAnimationPlayer = &parts::AnimationPlayer(root, "In", FadeSheet(0.4f));
});

static const AuthoredTemplate moveNameTag("Gacha/GachaMoveNameTag", [](SceneObject& root) {
    parts::SizedRoot(root, {880, 260});
    auto& tag = root.Add<GachaMoveNameTag>();
    tag._canvas_group = &root.Add<CanvasGroup>();
    auto& back = parts::Shape(root, "Back", Faded(theme.background, 0.82f), theme.radius);
    // An outline is made for every colour and hidden, so showing a rarity means switching on one
    // entry of the list.
    for (const char* color : rarityColors) {
        auto& edge = parts::Shape(back, "Rarity", ParseColor(color), theme.radius, 5);
        edge.object().SetActive(false);
        tag._rarity_effects.push_back(&edge.object());
    }
    auto& rows = ui::Column(root, "Rows", {.spacing = 12, .padding = {36, 24}, .stretch = true});
    const auto picture = [](ui::Parent row, const char* name, glm::vec2 size) {
        auto& image = ui::Picture(row, name, size);
        image.color = Color(1);
        image.fit = PictureFit::Whole;
        return &image;
    };
    // The names take the height that the gains leave: 260 less 48 of padding, 64 for the gains and
    // a gap of 12 is 136, enough for the 120 of the words.
    auto& names = ui::Row(rows, "Names", {.spacing = 24, .grow = 1});
    tag._type_image = picture(names, "Type", {88, 88});
    auto& words = ui::Column(names, "Words", {.spacing = 0, .along = Align::Middle, .stretch = true});
    ui::Sized(words, {-1, 120}, 1);
    tag._style_name_label = &parts::Line(words, "Style", 44, {.color = theme.warning});
    tag._character_name_label =
        &parts::Line(words, "Character", 68, {.size = theme.title, .weight = FontWeight::Bold});
    tag._rarity_image = picture(names, "Rarity", {120, 72});
    auto& gains = ui::Row(rows, "Gains", {.spacing = 16});
    ui::Sized(gains, {-1, 64});
    tag._piece_icon = picture(gains, "Piece", {60, 60});
    ui::Text(gains, "Times", "×", {.size = theme.small, .color = theme.faint});
    tag._piece_num_label = &ui::Text(gains, "Pieces", "", {.weight = FontWeight::Bold});
    // The amulet's icon, sign and count have a row of their own, so they can be hidden as one. The
    // distance of 32 from the pieces is padding of this row and disappears with it.
    auto& amulet = ui::Row(gains, "Amulet", {.spacing = 16, .padding = {32, 0, 0, 0}, .fit = true});
    tag._amulet_icon = picture(amulet, "Icon", {60, 60});
    ui::Text(amulet, "Times", "×", {.size = theme.small, .color = theme.faint});
    tag._amulet_num_label = &ui::Text(amulet, "Count", "", {.weight = FontWeight::Bold});
    tag._amulet = &amulet.object();
    // The mark is added to the root after the rows, so it lies in front of them.
    tag._new = &parts::NewMark(root).object();
    tag._ui_simple_animation_player = &parts::AnimationPlayer(root, "In", SlideSheet({-80, 0}, 0.3f));
});
