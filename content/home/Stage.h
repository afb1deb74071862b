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

// What lies behind the buttons of the home screen: a terrace at the player's hour, the people who pass by,
// and the party, which stands still until somebody lets it go on.
HomeCharacterAction& HomeStage(Scene& scene);

// Blossoms that come down from there.
ParticleSystem& FallingPetals(SceneObject& sky);

// Where the model of somebody stands before his camera; each has a number of his own.
SceneObject& CharacterStage(SceneObject& root, CharacterViewBase& view, int number, Color sunlight);
// Shows him at the lower edge of the screen.
void CharacterPicture(ui::Parent screen, CharacterViewBase& view, float aside, glm::vec2 size);

// For two lines of what he says.
struct SpeechWindow {
    SceneObject& window;
    SimpleTextTyper& typer;
    // "In" and "Out".
    UISimpleAnimationPlayer& animation;
};
SpeechWindow TalkWindow(ui::Parent screen, glm::vec2 place);

}
