#pragma once

#include "engine/audio/LipSync.h"
#include "engine/render/Renderer.h"

namespace solvane {

// Animates the face of a character in a story: the eyes blink, and the mouth follows what the character says.
class AdventureCharacterFaceController final : public Behaviour {
public:
    // The blend shapes of a face. `FindShapes` finds them by their names in the model.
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
        // Seconds until the next blink, drawn at random between `min` and `max`.
        float nexttime = 0, min = 3, max = 8;
        // In each 1/60 s, the eyelids move by this fraction of the distance that remains.
        float speed = 0.3f;
        bool Ignore = false;
    };
    // The indices of the blend shapes for a, i, u, e and o, as `LipSync` expects them.
    using LipsMorph = std::array<int, 5>;

    // Finds the face and its blend shapes. Call this again when the model has changed, for example for
    // another costume. If there is no face, this component is removed.
    void Initalize();
    const Ref<SkinnedMeshRenderer>& GetFaceMesh() const { return faceMesh; }
    // Returns the index of the face's blend shape for `slot` (a `ShapeType`), or -1 if the face has none.
    int ShapeGetIndex(int slot) const { return blendShape_Index.at(size_t(slot)); }
    void FaceMeshParamInit();

    // Prevents further blinks. A blink that has begun is completed.
    void SetIgnoreBlink(bool active) { BlinkInfo.Ignore = active; }
    // The weight at which the eyes are closed.
    void SetBlinkMax(float weight) { BlinkMax = weight; }
    // Sets the weight of all blend shapes whose names contain the key.
    void SetBlinkParam(std::string_view key, float weight);

    // Whether speaking moves this blend shape of the face.
    bool IslipsMorphIndex(int shape) const;
    void SetLipParam(int shape, float weight);
    float GetLipParam(int shape) const;
    // The mouth's blend shapes for speaking, and for shouting.
    LipsMorph GetCriLipsync() const { return MorphFrom(Mouth_A); }
    LipsMorph GetMorphBigCriLipsync() const { return MorphFrom(BigMouth_A); }
    // From now on the mouth follows this text, given as its reading in katakana. An empty text closes the
    // mouth.
    void SetTextLip(std::string_view reading);
    void LipsyncInit();
    // From now on the mouth follows a voice.
    void SetVoiceLipsDeformer(Ref<LipSync> criLips);
    // With false, the mouth closes, and stays closed until the character's next line.
    void CriLipEnable(bool active);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnRemove() override;

private:
    struct LipPower {
        // While `Time` falls from 1 to 0, the mouth opens to the weight `Value`. Then it closes.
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
    // The shapes of the mouth that are still to come, as values of `AdventureKATAKANA::MouthCord`.
    std::deque<int> mouth_shapes;
    bool textLipOn = false, lip_enabled = true;
    Ref<LipSync> lips;
    std::array<LipPower, 5> lipDirect;
    // Seconds until the next shape of the mouth.
    float next_shape_delay = 0;
};

}
