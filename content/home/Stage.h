#pragma once

#include "engine/ui/Build.h"

namespace engine {
class ParticleSystem;
}

namespace solvane {
class CharacterViewBase;
class HomeCharacterAction;
class SimpleTextTyper;
class UISimpleAnimationPlayer;
}

namespace solvane::parts {

// Adds the background of the home screen: a terrace in the light of the player's local time of day,
// passers-by, and the party, which stands still until HomeCharacterAction::Continue.
HomeCharacterAction& HomeStage(Scene& scene);

// Adds cherry petals that fall from `sky`.
ParticleSystem& FallingPetals(SceneObject& sky);

// Adds a place where a character's model stands in front of its own camera. Each place needs a different
// `number`.
SceneObject& CharacterStage(SceneObject& root, CharacterViewBase& view, int number, Color sunlight);
// Adds an image of the character, filmed by the camera of `view`, at the lower edge of the screen.
void CharacterPicture(ui::Parent screen, CharacterViewBase& view, float aside, glm::vec2 size);

// A window for what a character says, with space for two lines.
struct SpeechWindow {
    SceneObject& window;
    SimpleTextTyper& typer;
    // Has the animations "In" and "Out".
    UISimpleAnimationPlayer& animation;
};
SpeechWindow TalkWindow(ui::Parent screen, glm::vec2 place);

}
