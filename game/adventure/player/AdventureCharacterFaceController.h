#pragma once

#include "engine/audio/LipSync.h"
#include "engine/render/Renderer.h"

namespace solvane {

// The face of somebody in a story: his eyes blink now and then, and his mouth follows what he says.
class AdventureCharacterFaceController final : public Behaviour {
public:
    // What a face can do, each with a blend shape whose name tells so.
    enum ShapeType {
        Eye,
        Mouth_A,
        Mouth_I,
        Mouth_U,
        Mouth_E,
        Mouth_O,
        Eyebrow,
        BigMouth_A,
        BigMouth_I,
        BigMouth_U,
        BigMouth_E,
        BigMouth_O,
        Max
    };
    enum class BlinkState { stay, close, open };
    struct Blink {
        // Seconds to the next one, which are drawn between the other two.
        float nexttime = 0, min = 3, max = 8;
        // Of the way that is left, in a frame of 1/60 s.
        float speed = 0.3f;
        bool Ignore = false;
    };
    // The blend shapes of a, i, u, e and o, as `LipSync` wants them.
    using LipsMorph = std::array<int, 5>;

    // Looks the face up, as after a change of clothes. Without one this is of no use, and goes.
    void Initalize();
    const Ref<SkinnedMeshRenderer>& GetFaceMesh() const { return faceMesh; }
    // -1 for what the face can't do.
    int ShapeGetIndex(int slot) const { return blendShape_Index.at(size_t(slot)); }
    void FaceMeshParamInit();

    // No other blink begins.
    void SetIgnoreBlink(bool active) { BlinkInfo.Ignore = active; }
    // The weight at which the eyes are closed.
    void SetBlinkMax(float weight) { BlinkMax = weight; }
    // Of all shapes whose names contain the key.
    void SetBlinkParam(std::string_view key, float weight);

    // Whether speaking moves this shape.
    bool IslipsMorphIndex(int shape) const;
    void SetLipParam(int shape, float weight);
    float GetLipParam(int shape) const;
    // As the mouth speaks, or as it shouts.
    LipsMorph GetCriLipsync() const { return MorphFrom(Mouth_A); }
    LipsMorph GetMorphBigCriLipsync() const { return MorphFrom(BigMouth_A); }
    // What he says moves the mouth from now on, by its reading in katakana; an empty one closes it.
    void SetTextLip(std::string_view reading);
    void LipsyncInit();
    // A voice does so.
    void SetVoiceLipsDeformer(Ref<LipSync> criLips);
    // Whatever speaks, the mouth stays as it is; until he begins to say something else.
    void CriLipEnable(bool active);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnRemove() override;

private:
    struct LipPower {
        // Opens to this weight while the time runs from 1 to 0.
        float Value = 0, Time = 0;
    };
    void FindShapes();
    LipsMorph MorphFrom(int slot) const;
    void Action_Blink(float seconds);
    void Action_Lip(float seconds);
    void SetlipType(int cord);

    Ref<SkinnedMeshRenderer> faceMesh;
    std::array<int, Max> blendShape_Index = {};
    float BlinkMax = 120;
    Blink BlinkInfo;
    BlinkState blinkState{};
    // Forms of the mouth that are still to come, as `AdventureKATAKANA` has them.
    std::deque<int> mouth_cords;
    bool textLipOn = false, lip_enabled = true;
    Ref<LipSync> lips;
    std::array<LipPower, 5> lipDirect;
    // To the next form of the mouth.
    float next_cord = 0;
};

}
