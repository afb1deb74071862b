/*
 * Shows a ring that grows and fades where the screen was touched, in one look for buttons and one
 * for anywhere else. `TapLook` builds the ring and its animation, and `TapMark` moves the object
 * on creation and plays the animation on start.
 */
#include "content/ui/Widgets.h"
#include "engine/input/Input.h"

using namespace solvane;

namespace {

constexpr float seconds = 0.35f;

// Plays an effect where the finger touched the screen.
class TapMark final : public Behaviour {
public:
    Ref<UISimpleAnimationPlayer> player;

protected:
    // Reads the position at once, as the finger may be lifted a frame later.
    void OnCreate() override {
        const Rect& screen = *Rect::Of(*object().Parent());
        if (const auto finger = Input::PressedPoint()) {
            const glm::vec2 point = screen.FromScreen(*finger), area = screen.ActualSize();
            // Changes a point measured from the top left, with y down, to one measured from the
            // centre, with y up. In an area of 1920 by 1080, (100, 50) becomes (-860, 490).
            Rect::Of(object())->position = {point.x - area.x / 2, area.y / 2 - point.y};
        }
    }
    // `TapLook` sets `player` only after `Add` has returned, so it can't be relied on in
    // `OnCreate`.
    void OnStart() override { player->Play("Tap"); }
};

SheetPtr TapSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    // Keys are pairs of time and value. The first 0.35 is a scale and only happens to equal the
    // duration.
    sheet->tracks = {{"", Animated::Scale, {{0, 0.35f}, {seconds, 1}}},
                     {"", Animated::Alpha, {{0, 0.9f}, {seconds, 0}}}};
    return sheet;
}

void TapLook(SceneObject& root, float size, Color color) {
    parts::SizedRoot(root, {size, size});
    parts::Shape(root, "Ring", color, size / 2, 5);
    root.Add<CanvasGroup>().blocksPointers = false;
    root.Add<TapMark>().player = &parts::AnimationPlayer(root, "Tap", TapSheet());
}

}

static const AuthoredTemplate onButton("UI/TapOnButton",
                                       [](SceneObject& root) { TapLook(root, 120, theme.accent); });
static const AuthoredTemplate elsewhere("UI/TapElsewhere",
                                        [](SceneObject& root) { TapLook(root, 72, Faded(Color(1), 0.7f)); });
