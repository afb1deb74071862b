#pragma once

#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// What somebody's face shows in a story's sequence. Shapes are known by a part of their names; those that
// speaking moves are left alone, unless a key with "_Open" wants them.
namespace solvane {

// One expression. Where it overlaps the one before, the face changes gently.
class AdvPlayableClip_CharacterFacial final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    std::string Key;
    // Their weight, whatever the key.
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

// Several at once, which come from whatever the face showed.
class AdvPlayableClip_CharacterFacialEx final
    : public AdvPlayableClip_On<AdvTrackAssetObject, AdventureCharacterFaceController> {
public:
    struct FaceSetting {
        std::string Key;
        float valMax = 0;
    };
    std::vector<FaceSetting> faceSettingsList;
    // The weight at which his eyes are closed from now on.
    float BlinkParam = 120;
    bool IgnoreBlink = false;
    // From a calm face, which it keeps when the clip doesn't overlap the one before.
    bool StartInit = false;

protected:
    void Begin(AdventureCharacterFaceController& face) override;
    void Step(AdventureCharacterFaceController& face, float time) override;

private:
    // What the shapes showed before, by their numbers.
    std::vector<float> morphList;
};

}
