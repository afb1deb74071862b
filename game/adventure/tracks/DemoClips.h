#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/engine/AdventureMessageText.h"
#include "game/adventure/player/DemoCharacterEyesInfo.h"
#include "game/adventure/player/DemoLookatControl.h"

namespace engine {
class Label;
}

// What only scenes have that play in the field.
namespace solvane {

// Types a line into a message window, which it shows; bound to the window, whose label is its "MessageText".
class DemoMessageWindow_Clip final : public SequenceClip {
public:
    // In the tables "DemoCutScene" and "CharacterName"; the second may be empty.
    std::string LocalizMessageKey, LocalizCharaNameKey;
    // Milliseconds for a letter.
    int TypingTime = 0;

    // For those who read it again.
    std::string Message() const;
    std::string Name() const;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    AdventureMessageText text;
    Ref<Label> messageRichText;
};

// Moves somebody's eyes aside; bound to his object.
class DemoCharacterEye_Clip final : public SequenceClip {
public:
    float ValueX = 0, ValueY = 0, ValueZ = 0;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    Ref<DemoCharacterEyesInfo> eyes;
    glm::vec3 from = {0, 0, 0};
};

// Lets somebody look at something; bound to his object.
class DemoCharacterLookAt_Clip final : public SequenceClip {
public:
    Ref<SceneObject> sourceObject;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;
    void OnEnd(const Ref<Object>& target) override;

private:
    Ref<DemoLookatControl> control;
};

// Shows or hides all who are in the field. They stay so afterwards.
class PlayableCharacterClip_Active final : public SequenceClip {
public:
    bool active = true;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

}
