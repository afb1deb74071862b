/*
 * Builds the chain counter in the upper right corner: a number with its title, a line for the
 * current buff, and a boost plate. Each part is an object with its own component, and small
 * helpers give it labels, pictures and ready-made sequences to play. A sequence moves the part
 * through its StateAnimation and can also play a sound or trigger the change of values. The
 * template at the end joins the three parts under one ChainUI.
 */
#include "content/ui/BattleParts.h"
#include "engine/ui/SheetClip.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/ui/ChainUI.h"

using namespace solvane;
using namespace solvane::Battle;

namespace {

using Keys = std::vector<AnimationKey>;

// Adds an animation of the object's parts. `change` is the time in seconds at which the animation calls
// IChainUI::CallAction, which shows the new values.
SequencePlayer& Motion(SceneObject& object, float seconds, std::vector<AnimationTrack> tracks,
                       std::optional<float> change = {}) {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->tracks = std::move(tracks);
    // Each call adds another SequencePlayer, so one object can hold several motions, which the
    // caller keeps in separate fields. They all share one StateAnimation.
    auto& sequence = object.Add<SequencePlayer>();
    sequence.AddClip<SheetClip>("Look", 0, seconds).sheet = std::move(sheet);
    sequence.Bind("Look", &object.GetOrAdd<StateAnimation>());
    // This asks whether a time was given, not whether it is above zero. Boost passes 0.0f and
    // still gets the clip, at the very start.
    if (!change) return sequence;
    sequence.AddClip<ChainPlayableAsset>("Chain", *change, 0.05f);
    // The object's chain component must be added before Motion is called with a change time, or
    // there is nothing to bind here.
    sequence.Bind("Chain", object.Get<IChainUI>().As<Behaviour>());
    return sequence;
}

// Returns the sequence it was given, so that it can wrap a call to Motion. The sound starts
// together with the movement.
SequencePlayer& Sounding(SequencePlayer& sequence, const char* cue) {
    sequence.AddClip<ChainCue>("Sound", 0, 0.05f).cue_name = cue;
    return sequence;
}

CanvasGroup& Untouched(SceneObject& object) {
    auto& group = object.Add<CanvasGroup>();
    group.blocksPointers = false;
    return group;
}

ChainNum& Number(ui::Parent parent) {
    constexpr glm::vec2 digit = {58, 92};
    // The negative spacing makes the digits overlap: each takes 58 - 22 = 36 of the row, so four
    // need 4 * 58 - 3 * 22 = 166 of its 300.
    auto& row = ui::Row(parent, "Number", {.spacing = -22, .along = Align::End});
    Rect::Of(row.object())->AnchorAt({1, 1}, {1, 1}, {-118, 0}).size = {300, 100};
    auto& number = row.object().Add<ChainNum>();
    // The sprites are added from 0 to 9, so the index in the list is the digit itself. They are
    // painted at 116 by 184, twice the size at which they are shown.
    for (int value = 0; value < 10; ++value)
        number.num_sprite_list.push_back(Paint({.color = "#00000000",
                                                .textColor = "#FFFFFF",
                                                .text = std::to_string(value),
                                                .width = 116,
                                                .height = 184,
                                                .radius = 0,
                                                .outline = 8}));
    // Four places are enough for values up to 9999. For 123, the first three entries of `num_list`
    // stand for 3, 2 and 1, and the fourth isn't needed. All of them start hidden.
    for (int place = 0; place < 4; ++place) {
        auto& shown = ui::Picture(row, "Digit", digit);
        shown.color = theme.warning;
        shown.hittable = false;
        shown.object().SetActive(false);
        // Put each new digit to the left of the others, because `num_list` begins with the last digit.
        shown.object().SetSiblingIndex(0);
        number.num_list.push_back(&shown);
    }
    number.count_up_anim =
        &Motion(row.object(), 0.3f, {{"", Animated::Scale, Keys{{0, 1}, {0.08f, 1.35f}, {0.3f, 1}}}}, 0.05f);
    return number;
}

Label& Words(ui::Parent parent, const char* name, float size, Color color) {
    auto& words = ui::Text(parent, name, "", {.size = size, .color = color, .weight = FontWeight::Bold});
    words.outline = 4;
    return words;
}

ChainBuffUI& Buff(ui::Parent parent) {
    SceneObject& object = ui::Area(parent, "Buff").object();
    Rect::Of(object)->AnchorAt({1, 1}, {1, 1}, {0, -104}).size = {240, 52};
    auto& buff = object.Add<ChainBuffUI>();
    // The group sits on the object itself, because the alpha tracks below have an empty path and
    // fade the whole line. Tracks with the path "Row" move only the icon and text.
    buff.canvas_group = &Untouched(object);
    auto& row = ui::Row(object, "Row", {.spacing = 10, .padding = {14, 0}, .along = Align::End});
    buff.icon = &ui::Picture(row, "Icon", {40, 40});
    buff.icon->color = Color(1);
    buff.icon->hittable = false;
    buff.text = &Words(row, "Text", theme.body, theme.text);
    // This label is a child of the object and not of the row, so the row's layout doesn't make
    // room for it.
    buff.effect_text = &Words(object, "Shine", theme.body, theme.warning);
    buff.effect_text->object().SetActive(false);
    buff.first_anim = &Sounding(Motion(object, 0.3f,
                                       {{"", Animated::Alpha, Keys{{0, 0}, {0.3f, 1}}},
                                        {"Row", Animated::MoveX, Keys{{0, 60}, {0.3f, 0}}}}),
                                "se_btl_chain");
    // The single alpha key holds the line fully visible, whatever an earlier fade left behind,
    // while only the row shrinks from 1.3 to its normal size.
    buff.anim = &Sounding(
        Motion(object, 0.3f,
               {{"", Animated::Alpha, Keys{{0, 1}}}, {"Row", Animated::Scale, Keys{{0, 1.3f}, {0.3f, 1}}}}),
        "se_btl_chain");
    buff.fade_out_anim = &Motion(object, 0.3f, {{"", Animated::Alpha, Keys{{0, 1}, {0.3f, 0}}}});
    return buff;
}

ChainBoostUI& Boost(ui::Parent parent) {
    auto& plate = ui::Panel(parent, "Boost", {540, 84});
    plate.color = {0.75f, 0.16f, 0.22f, 0.88f};
    plate.radius = 8;
    plate.hittable = false;
    SceneObject& object = plate.object();
    // The buff line ends at 104 + 52 = 156 below the top, so this plate starts 14 below it. It
    // ends at 170 + 84 = 254, inside the root's height of 270.
    Rect::Of(object)->AnchorAt({1, 1}, {1, 1}, {0, -170});
    auto& boost = object.Add<ChainBoostUI>();
    boost.canvas_group = &Untouched(object);
    auto& row = ui::Row(object, "Row", {.spacing = 14, .padding = {22, 0}});
    boost.count_text = &Words(row, "Count", theme.heading, theme.warning);
    Words(row, "Title", theme.small, theme.text).text = "CHAIN BOOST";
    ui::Spacer(row);
    boost.icon = &ui::Picture(row, "Icon", {44, 44});
    boost.icon->color = Color(1);
    boost.icon->hittable = false;
    boost.buff_text = &Words(row, "Value", theme.body, theme.text);
    boost.chain_boost_anim =
        &Sounding(Motion(object, 0.5f,
                         {{"", Animated::Alpha, Keys{{0, 0}, {0.12f, 1}}},
                          {"", Animated::Scale, Keys{{0, 1.5f}, {0.2f, 0.96f}, {0.5f, 1}}}},
                         0.0f),
                  "se_btl_chain_boost");
    boost.chain_boost_fade_out_anim = &Motion(object, 0.4f, {{"", Animated::Alpha, Keys{{0, 1}, {0.4f, 0}}}});
    return boost;
}

}

static const AuthoredTemplate chain("ChainUI", [](SceneObject& root) {
    root.Add<Rect>().AnchorAt({1, 1}, {1, 1}, {-36, -150}).size = {560, 270};
    auto& chain = root.Add<ChainUI>();
    chain.canvas_group = &Untouched(root);
    chain.chain_num = &Number(root);
    auto& title = Words(root, "Title", theme.heading, theme.text);
    // The title takes the 112 at the right edge. Number keeps its row 118 away from that edge,
    // which leaves a gap of 6, so change both together.
    Rect::Of(title.object())->AnchorAt({1, 1}, {1, 1}, {0, -34}).size = {112, 56};
    title.text = "連撃";
    title.object().SetActive(false);
    chain.chain_num->title = &title.object();
    chain.chain_buff = &Buff(root);
    chain.chain_boost = &Boost(root);
});
