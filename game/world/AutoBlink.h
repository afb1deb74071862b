#pragma once

#include "engine/animation/BlendShapes.h"
#include "game/data/AutoBlinkData.h"

namespace solvane {

// Lets a face blink at random intervals. While automatic blinking is disabled, the face blinks only if the
// owner calls ManualUpdate in every frame.
class AutoBlink final : public Behaviour {
public:
    // Factor for the speed of automatic blinking.
    float timeScale = 1;

    void Initialize(std::shared_ptr<const AutoBlinkData> inData) { _data = std::move(inData); }
    void SetFaceMeshRenderer(Ref<BlendShapes> inRenderer);
    void StartBlink();
    // Advances the blinking. Does nothing while automatic blinking is enabled.
    void ManualUpdate(float inDeltaTime);

    bool autoBlinkEnabled() const { return _autoBlinkEnabled; }
    void SetAutoBlinkEnabled(bool inEnabled);
    bool blinkEnabled() const { return _blinkEnabled; }
    void SetBlinkEnabled(bool inEnabled);
    float intervalMin() const { return _data ? _data->intervalMin : 0; }
    float intervalMax() const { return _data ? _data->intervalMax : 0; }
    float consecutiveRatio() const { return _data ? _data->consecutiveRatio : 0; }
    float consecutiveInterval() const { return _data ? _data->consecutiveInterval : 0; }

protected:
    void OnFrame() override;

private:
    struct BlinkShape {
        // Index of the blend shape in the face's mesh, or -1 if the mesh lacks this blend shape.
        int index;
        Curve animationCurve;
    };
    void Reset();
    void WaitInterval(float seconds);
    void Blink(float seconds);
    void WaitConsecutive(float seconds);
    void StartPhase(void (AutoBlink::*inPhase)(float));

    bool _autoBlinkEnabled = false;
    bool _blinkEnabled = true;
    std::shared_ptr<const AutoBlinkData> _data;
    Ref<BlendShapes> _renderer;
    std::vector<BlinkShape> _blinkShapes;
    float _timer = 0;
    float _blinkIntervalTime = 0;
    float _blinkTime = 0;
    // Whether the next blink is followed by a second one, and whether the latest blink was such a second one.
    bool _consecutive = false;
    bool _isLastConsecutive = false;
    bool _start = false;
    void (AutoBlink::*_onUpdteBlink)(float) = nullptr;
};

}
