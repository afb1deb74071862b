#include "engine/scene/Template.h"
#include "game/adventure/engine/AdventureCharacter.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdvCharacterEyesInfo.h"

using namespace solvane;

namespace {

// Each waits in the wings until a block calls him; his number is his place in the list.
void Cast(AdventurePresetItemGroup& preset, std::initializer_list<int> another_character_ids) {
    for (const int id : another_character_ids) {
        SceneObject& figure = preset.object().AddChild(fmt::format("Character{}", id));
        figure.Add<AdventureCharacter>().another_character_id = id;
        figure.Add<AdvCharacterEyesInfo>();
        figure.SetActive(false);
        preset.charaItemGroup.emplace_back(&figure);
        // Where others look.
        SceneObject& face = figure.AddChild("Face");
        face.transform.SetLocalPosition({0, 1.42f, 0.05f});
        preset.LookAtGroup.emplace_back(&face);
    }
}

}

// Those who live in the town, as `CAST` in make.py has them.
static const AuthoredTemplate town("adventure/Preset_Town", [](SceneObject& root) {
    Cast(root.Add<AdventurePresetItemGroup>(), {101, 201, 301, 401});
});
