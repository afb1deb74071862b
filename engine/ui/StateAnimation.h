#pragma once

#include "engine/ui/Rect.h"

namespace engine {

enum class Wrap : uint8_t { Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 };
enum class Animated : uint8_t { Alpha, MoveX, MoveY, Scale, Rotation, Fill, Active };

struct AnimationKey {
    float time;
    float value;
};

// One value of an object below the animated one (an empty path is the object itself). Moves are relative to
// where it was placed; alpha is that of its CanvasGroup.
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

using SheetRef = std::shared_ptr<const AnimationSheet>;

// The usual ways to come in; played backwards they lead out.
SheetRef FadeSheet(float seconds = 0.2f);
SheetRef PopSheet(float seconds = 0.2f);
SheetRef SlideSheet(glm::vec2 from, float seconds = 0.25f);

// Plays an object's named animations.
class StateAnimation final : public Behaviour {
public:
    struct State {
        std::string name;
        SheetRef clip;
        float speed = 1;
        // 0 at the first frame, 1 at the last; loops count on.
        float normalizedTime = 0;
        bool playing = false;
    };

    StateAnimation& AddState(std::string name, SheetRef clip, float speed = 1);
    // "In" and "Out" of one sheet.
    StateAnimation& AddInOut(SheetRef clip) { return AddState("In", clip).AddState("Out", clip, -1); }

    State* Find(std::string_view name);
    // Ends the others; the state goes on from its normalised time.
    void Play(std::string_view name);
    void Stop(std::string_view name);
    void StopAll();
    bool IsPlaying(std::string_view name);
    // Of all its animations together.
    float Seconds() const;
    // Shows the playing states' present pose at once.
    void Sample();
    // One moment of a sheet that is no state of its own.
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
