#pragma once

#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// Clips for facial expressions in a story's sequence. A `Key` is a text that selects all blend shapes whose
// names contain this text.
namespace solvane {

// Shows one expression. If the clip overlaps the previous one, the face blends between the two.
class AdvPlayableClip_CharacterFacial final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    // Selects the blend shapes to change: those whose names contain this text. After the blend-in, the clip
    // doesn't change the shapes that lip sync moves, unless `Key` contains "_Open".
    std::string Key;
    // The weight of the selected shapes. Despite its name, it is also used for shapes other than blinking.
    float BlinkMax = 0;
    bool IgnoreBlink = false;

protected:
    void Begin(SceneObject& character) override;
    void Step(SceneObject& character, float time) override;

private:
    bool IsBlink() const;
    void ChangeFrom(const AdvPlayableClip_CharacterFacial& before, AdventureCharacterFaceController& face,
                    float part) const;
};

// Shows several expressions at once. The face changes to them gradually from its current expression.
class AdvPlayableClip_CharacterFacialEx final
    : public AdvPlayableClip_On<AdvTrackAssetObject, AdventureCharacterFaceController> {
public:
    // `Key` selects blend shapes of the face, and `valMax` is their weight. If the key contains "_Open", the
    // setting doesn't change shapes that lip sync moves.
    struct FaceSetting {
        std::string Key;
        float valMax = 0;
    };
    std::vector<FaceSetting> faceSettingsList;
    // The weight of the eyes' blend shapes when a blink closes the eyes. Also applies after the clip, until
    // another clip changes the weight.
    float BlinkParam = 120;
    bool IgnoreBlink = false;
    // Makes the face neutral when the clip begins. Set this only for clips with a blend-in: without a
    // blend-in, the face stays neutral during the whole clip.
    bool StartInit = false;

protected:
    void Begin(AdventureCharacterFaceController& face) override;
    void Step(AdventureCharacterFaceController& face, float time) override;

private:
    // The weights of all blend shapes at the clip's start, in the order of the mesh's shapes.
    std::vector<float> morphList;
};

}
