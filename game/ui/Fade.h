#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// The graphic that covers the screen during a fade. Without a mask, it covers the whole screen evenly. With a
// mask, the places where the mask is dark are covered first.
class FadeUI final : public Graphic {
public:
    std::shared_ptr<const Picture> _maskTexture;

    // From 0 (clear) to 1 (covered).
    float fadeValue() const { return _fadeValue; }
    void fadeValue(float value);
    void Draw(DrawList& list, glm::vec2 area) override;

private:
    float _fadeValue = 0;
};

// Fades the whole screen out to a colour, and in again.
class Fade final : public Behaviour {
public:
    enum class State { Idle, FadeIn, FadeOut, Fade };

    Ref<FadeUI> _fade;

    // While a fade runs, a request of the same kind is ignored, and its callback never runs. A request of the
    // other kind replaces the running fade, whose callback then runs at once.
    void FadeOut(float seconds, Callback<> callback) { FadeOut({0, 0, 0, 1}, seconds, std::move(callback)); }
    void FadeOut(Color color, float seconds, Callback<> callback) {
        Start(State::FadeOut, color, seconds, std::move(callback));
    }
    void FadeIn(float seconds, Callback<> callback) { FadeIn({0, 0, 0, 1}, seconds, std::move(callback)); }
    void FadeIn(Color color, float seconds, Callback<> callback) {
        Start(State::FadeIn, color, seconds, std::move(callback));
    }
    void SetFadeColor(Color color) { _fade->color = color; }
    State GetFadeState() const { return _state; }

protected:
    void OnLateFrame() override;

private:
    void Start(State state, Color color, float seconds, Callback<> callback);

    State _state = State::Idle;
    Callback<> _callback;
    float seconds_ = 0;
    double end_ = 0;
};

}
