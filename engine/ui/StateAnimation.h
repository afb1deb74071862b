#pragma once

#include "engine/ui/Rect.h"

namespace engine {

enum class Wrap : uint8_t { Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 };
enum class Animated : uint8_t { Alpha, MoveX, MoveY, Scale, Rotation, Fill, Active };

struct AnimationKey {
    float time;
    float value;
};

// Animates one value of the object at `path`, which is a child of the animated object. An empty path stands
// for the animated object itself. `MoveX` and `MoveY` are relative to the object's usual position, and
// `Alpha` changes the `alpha` of its CanvasGroup.
struct AnimationTrack {
    std::string path;
    Animated what;
    std::vector<AnimationKey> keys;
    bool smooth = true;

    float At(float time) const;
};

struct AnimationSheet {
    float seconds = 0.25f;
    Wrap wrap = Wrap::Once;
    std::vector<AnimationTrack> tracks;
};

using SheetPtr = std::shared_ptr<const AnimationSheet>;

// The usual animations with which objects appear. Played backwards, they make the objects disappear.
SheetPtr FadeSheet(float seconds = 0.2f);
SheetPtr PopSheet(float seconds = 0.2f);
SheetPtr SlideSheet(glm::vec2 from, float seconds = 0.25f);

// Plays an object's named animations.
class StateAnimation final : public Behaviour {
public:
    struct State {
        std::string name;
        SheetPtr clip;
        float speed = 1;
        // 0 at the beginning of the clip, 1 at its end. Loops continue beyond 1.
        float normalizedTime = 0;
        bool playing = false;
    };

    StateAnimation& AddState(std::string name, SheetPtr clip, float speed = 1);
    // Adds two states: "In" plays the clip, and "Out" plays it backwards.
    StateAnimation& AddInOut(SheetPtr clip) { return AddState("In", clip).AddState("Out", clip, -1); }

    State* Find(std::string_view name);
    // Stops the other states, and plays this one from its `normalizedTime`.
    void Play(std::string_view name);
    void Stop(std::string_view name);
    void StopAll();
    bool IsPlaying(std::string_view name);
    // The sum of the lengths of all states, in seconds.
    float Seconds() const;
    // Applies the playing states at once instead of in the next frame.
    void Sample();
    // Applies the values that `sheet` has after `time` seconds. `sheet` needn't be the clip of a state.
    void Show(const AnimationSheet& sheet, float time);

protected:
    void OnFrame() override;

private:
    struct Rest {
        Rect* rect;
        glm::vec2 position;
    };
    void Apply(const State& state);
    std::list<State> states_;
    std::map<std::string, glm::vec2> rests_;
};

}
