/*
 * Registers a template whose root holds a sound source and a component pointing to it.
 */
#include "game/world/Sound3DComponent.h"

using namespace solvane;

static const AuthoredTemplate sound3DComponent("Sound3DComponent", [](SceneObject& root) {
    root.Add<Sound3DComponent>().audio_source = &root.Add<SoundSource>();
});
