/*
 * Builds the banners that announce the start and the end of a battle, and the opening message.
 * BannerLook creates the band, its edges and two lines of text, and animation tracks then move
 * these children by name, so a name must be the same in both places. A track with an empty name
 * acts on the root and so on the whole banner. Most banners run one sheet from entrance to fade,
 * while others have separate "In" and "Out" states. The "In" player must be made before "Out" is
 * added, as its StateAnimation is looked up on the root.
 */
#include "game/battle/ui/BattleBanners.h"
#include "content/ui/BattleParts.h"
#include "engine/core/Random.h"
#include "game/battle/ui/OpeningMessageUI.h"

using namespace solvane;

namespace {

using Keys = std::vector<AnimationKey>;

// `color` tints the edges and the lower line, while the large word keeps the theme's text color.
// `cue` names a sound in the sheet that BannerLook sets.
struct BannerWords {
    const char* text;
    const char* below;
    Color color;
    const char* cue;
};

// Large letters on a dark band with light edges. Taps go through the banner.
template <class Banner> Banner& BannerLook(SceneObject& root, const BannerWords& words) {
    root.Add<Rect>().Fill();
    root.Add<CanvasGroup>().blocksPointers = false;
    // AnchorAt pins both anchors to the left edge. Moving the right anchor to 1 afterwards
    // stretches the bar, which has a width of 0 of its own, over the full width of the root. The
    // fill from the left is what the Fill tracks open.
    const auto bar = [&](const char* name, float height, float y, Color color) {
        auto& shown = ui::Picture(root, name, {0, height});
        Rect& place = *Rect::Of(shown.object());
        place.AnchorAt({0, 0.5f}, {0.5f, 0.5f}, {0, y});
        place.anchorMax.x = 1;
        shown.color = color;
        shown.fill = FillKind::FromLeft;
    };
    bar("Band", 250, 0, {0.02f, 0.03f, 0.05f, 0.8f});
    // The edges are centered on the band's borders: half of its height of 250 is 125.
    bar("Upper", 6, 125, words.color);
    bar("Lower", 6, -125, words.color);
    // The box and the outline grow with the text: size 120 gets a box 192 high, and size 34 one of
    // 54.4.
    const auto line = [&](const char* name, const char* text, float size, float y, Color color) {
        auto& label =
            ui::Text(root, name, text,
                     {.size = size, .color = color, .weight = FontWeight::Bold, .horizontal = Align::Middle});
        Rect::Of(label.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, y}).size = {1600, size * 1.6f};
        label.outline = size / 14;
    };
    line("Word", words.text, 120, 22, theme.text);
    line("Below", words.below, 34, -82, words.color);
    auto& banner = root.Add<Banner>();
    banner.cue_sheet = "Sound/result";
    banner.cue_name = words.cue;
    return banner;
}

// The band opens from the left, and the words meet in its middle.
std::vector<AnimationTrack> ComingIn() {
    // Each key is a time in seconds and a value. The last one is at 0.5, so a sheet that uses
    // these tracks must last at least that long for the words to arrive. The words start at alpha
    // 0, which hides them until they begin to move.
    return {{"Band", Animated::Fill, {{0, 0}, {0.25f, 1}}},
            {"Upper", Animated::Fill, {{0.05f, 0}, {0.3f, 1}}},
            {"Lower", Animated::Fill, {{0.1f, 0}, {0.35f, 1}}},
            {"Word", Animated::MoveX, {{0.1f, 420}, {0.45f, 0}}},
            {"Word", Animated::Alpha, {{0.1f, 0}, {0.3f, 1}}},
            {"Below", Animated::MoveX, {{0.15f, -420}, {0.5f, 0}}},
            {"Below", Animated::Alpha, {{0.15f, 0}, {0.35f, 1}}}};
}

SheetPtr BannerSheet(float seconds, std::vector<AnimationTrack> tracks) {
    return std::make_shared<AnimationSheet>(AnimationSheet{seconds, Wrap::Once, std::move(tracks)});
}

// Returns the animation of a banner that appears, stays, and has faded out after `seconds`.
SheetPtr WholeSheet(float seconds) {
    auto tracks = ComingIn();
    // The fade takes the last 0.3 seconds: a banner of 1.6 seconds is opaque until 1.3. Below 0.8
    // seconds in all, the fade would begin before the words have arrived.
    tracks.push_back({"", Animated::Alpha, {{0, 1}, {seconds - 0.3f, 1}, {seconds, 0}}});
    return BannerSheet(seconds, std::move(tracks));
}

// For banners that need no second state: the single "In" sheet also takes the banner away.
template <class Banner> void WholeBanner(SceneObject& root, const BannerWords& words, float seconds) {
    BannerLook<Banner>(root, words).simple_anim = &parts::AnimationPlayer(root, "In", WholeSheet(seconds));
}

const BannerWords start = {"戦闘開始", "BATTLE START", theme.accent, "se_btl_banner_start"};
const BannerWords lose = {"敗北", "DEFEAT", parts::battleRed, "se_btl_banner_lose"};
const BannerWords timeUp = {"時間切れ", "TIME UP", theme.warning, "se_btl_banner_time_up"};
const BannerWords over = {"決着", "BATTLE OVER", theme.warning, "se_btl_banner_clear"};
const BannerWords clear = {"勝利", "BATTLE CLEAR", theme.warning, "se_btl_banner_clear"};

// Adds pieces of paper that fly out from behind the band and sink.
void Confetti(SceneObject& root, std::vector<AnimationTrack>& tracks) {
    constexpr int count = 48;
    const Color colors[] = {theme.accent, theme.warning, theme.good, parts::battleRed};
    // Returns a number between 0 and 1 for piece `i`. The numbers are spread evenly, but in no visible order.
    const auto part = [](int i, float step) { return std::fmod(float(i + 1) * step, 1.0f); };
    for (int i = 0; i < count; ++i) {
        // The tracks find their piece by name, so each piece needs a name of its own.
        const std::string name = fmt::format("Paper{}", i);
        auto& paper = ui::Picture(root, name, {10 + 8 * part(i, 0.37f), 18 + 14 * part(i, 0.53f)});
        // Moves the piece to the front of the list of children, which puts it behind the band. The
        // band must therefore exist already.
        paper.object().SetSiblingIndex(0);
        paper.color = colors[i % 4];
        paper.radius = 3;
        // `way` runs from -1 to 1 and sets both side and distance. For piece 0 it is 0.618 * 2 - 1
        // = 0.236, a short flight to the right, and `high` is 150 + 330 * 0.414, about 287.
        const float way = part(i, 0.618f) * 2 - 1, high = 150 + 330 * part(i, 0.414f);
        // Pieces start between 0.15 and 0.4 seconds. Even the latest one has its middle keys at
        // 1.0 and 1.3, well before the last key at 2.4, so the keys stay in order.
        const float begin = 0.15f + 0.25f * part(i, 0.71f);
        tracks.push_back(
            {name, Animated::MoveX, {{begin, way * 200}, {begin + 0.9f, way * 880}, {2.4f, way * 960}}});
        // A piece peaks 0.6 seconds after its start and then sinks to 500 below that peak.
        tracks.push_back(
            {name, Animated::MoveY, {{begin, 0}, {begin + 0.6f, high}, {2.4f, high - 500}}, false});
        tracks.push_back({name, Animated::Rotation, {{0, 0}, {2.4f, 700 * way + 200}}, false});
        tracks.push_back({name, Animated::Alpha, {{begin, 0}, {begin + 0.1f, 1}, {1.9f, 1}, {2.4f, 0}}});
    }
}

}

static const AuthoredTemplate moveStart("Battle/Move/MoveStart", [](SceneObject& root) {
    WholeBanner<BattleNormalStartAnimation>(root, start, 1.6f);
});

static const AuthoredTemplate moveStartInOut("Battle/Move/MoveStartInOut", [](SceneObject& root) {
    auto& banner = BannerLook<BattleNormalStartAnimation>(root, start);
    banner.simple_anim = &parts::AnimationPlayer(root, "In", BannerSheet(0.9f, ComingIn()));
    // The words leave in the direction in which they came: the large one entered from the right
    // and goes on to the left, the lower one the other way round. "In" has no fade, so the banner
    // stays until this state plays.
    root.GetRequired<StateAnimation>().AddState(
        "Out", BannerSheet(0.3f, {{"", Animated::Alpha, {{0, 1}, {0.3f, 0}}},
                                  {"Word", Animated::MoveX, {{0, 0}, {0.3f, -300}}},
                                  {"Below", Animated::MoveX, {{0, 0}, {0.3f, 300}}}}));
});

static const AuthoredTemplate moveLose("Battle/Move/MoveLose", [](SceneObject& root) {
    WholeBanner<BattleNormalLoseAnimation>(root, lose, 2.4f);
});

static const AuthoredTemplate moveTimeUp("Battle/Move/MoveTimeUp", [](SceneObject& root) {
    WholeBanner<BattleNormalTimeUpAnimation>(root, timeUp, 2);
});

// The banner at the end of a team conflict. It doesn't say who has won.
static const AuthoredTemplate conflictEnd("Battle/Move/ConflictEnd", [](SceneObject& root) {
    // Uses the same component, color and length as the time-up banner. Only the words and the
    // sound differ.
    WholeBanner<BattleNormalTimeUpAnimation>(root, over, 2);
});

static const AuthoredTemplate resultClear("Main/Result/BattleResultClear", [](SceneObject& root) {
    auto& banner = BannerLook<BattleResultClear>(root, clear);
    // Place the banner above the winner's head. If it were lower, it would cover the loser, who lies at the
    // winner's feet.
    constexpr float higher = 620;
    // BannerLook has already made the root fill its parent, so this must come after it. Raising
    // the lower edge by 620 moves the root's middle, and the band with it, up by 310.
    Rect::Of(root)->Fill(0, 0, 0, higher);
    auto tracks = ComingIn();
    // Has the same key times as the word's sideways move, so that it shrinks to its normal size
    // just as it arrives.
    tracks.push_back({"Word", Animated::Scale, {{0.1f, 1.8f}, {0.45f, 1}}});
    tracks.push_back({"", Animated::Alpha, {{0, 1}, {1.7f, 1}, {2, 0}}});
    // Adds child objects as well as tracks, so it has to run after BannerLook and before `tracks`
    // is moved into the sheet. The root's fade ends at 2 seconds, while the pieces are still
    // sinking.
    Confetti(root, tracks);
    banner.simple_anim = &parts::AnimationPlayer(root, "In", BannerSheet(2, std::move(tracks)));
});

// The message is above the player's HP, where it covers neither the enemies nor the buttons.
static const AuthoredTemplate openingMessage("Main/Battle/OpeningMessage", [](SceneObject& root) {
    parts::SizedRoot(root, {900, 190}).AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 150});
    root.Add<CanvasGroup>().blocksPointers = false;
    auto& message = root.Add<OpeningMessageUI>();
    parts::Shape(root, "Plate", parts::battlePlate, theme.radius);
    parts::Shape(root, "Edge", parts::battleEdge, theme.radius, 2);
    message.text_label =
        &ui::Text(root, "Text", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    message.text_label->autoSize = true;
    message.text_label->maxSize = theme.subheading;
    Rect::Of(message.text_label->object())->Fill(40, 16, 40, 16);
    message.ui_player = &parts::AnimationPlayer(root, "In", SlideSheet({0, 80}, 0.25f));
    // Uses the same slide as "In" and differs in the last argument. If the distance or the time
    // changes, change both calls to keep entrance and exit alike.
    root.GetRequired<StateAnimation>().AddState("Out", SlideSheet({0, 80}, 0.25f), -1);
});
