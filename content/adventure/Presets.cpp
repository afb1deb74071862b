#include "engine/render/Effects.h"
#include "engine/render/Particles.h"
#include "engine/ui/Build.h"
#include "game/adventure/engine/AdventureCharacter.h"
#include "game/adventure/engine/AdventureLookatControl.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdvCharacterEyesInfo.h"

using namespace solvane;

namespace {

// Each waits in the wings until a block calls him; his number is his place in the list.
void Cast(AdventurePresetItemGroup& preset, std::initializer_list<int> another_character_ids) {
    for (const int id : another_character_ids) {
        SceneObject& figure = preset.object().AddChild(fmt::format("Character{}", id));
        figure.Add<AdventureCharacter>().another_character_id = id;
        figure.Add<AdventureLookatControl>().SetEnabled(false);
        figure.Add<AdvCharacterEyesInfo>();
        figure.SetActive(false);
        preset.charaItemGroup.emplace_back(&figure);
        // Where others look.
        SceneObject& face = figure.AddChild("Face");
        face.transform.SetLocalPosition({0, 1.42f, 0.05f});
        preset.LookAtGroup.emplace_back(&face);
    }
}

// Switched on by sequences, which know it by its place in the list.
void AddLight(AdventurePresetItemGroup& preset, const char* name, ColorAdjustments look) {
    SceneObject& object = preset.object().AddChild(name);
    object.Add<EffectsVolume>().profile =
        std::make_shared<EffectsProfile>(EffectsProfile{.colorAdjustments = look});
    object.SetActive(false);
    preset.volumeItemGroup.emplace_back(&object);
}

void AddPetals(AdventurePresetItemGroup& preset) {
    SceneObject& object = preset.object().AddChild("Petals");
    object.transform.SetRotation(LookRotation({-0.4f, -1, 0}));
    auto& petals = object.Add<ParticleSystem>();
    petals.loop = true;
    petals.shape = ParticleSystem::Shape::Ball;
    petals.radius = 2.4f;
    petals.rate = 16;
    petals.lifetime = {3, 5};
    petals.speed = {0.2f, 0.5f};
    petals.size = {0.025f, 0.06f};
    petals.colorOverLifetime = {{{{1, 0.78f, 0.86f}, 0}}, {{0, 0}, {0.9f, 0.2f}, {0, 1}}};
    object.SetActive(false);
    preset.frontEffectItemGroup.emplace_back(&object);
}

// Hangs over somebody for a moment.
void AddMark(AdventurePresetItemGroup& preset, const char* text, Color color) {
    SceneObject& mark = preset.object().AddChild("Mark");
    mark.Add<Rect>().Fill();
    auto& sign =
        ui::Text(mark, "Sign", text,
                 {.size = 190, .color = color, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    sign.outline = 10;
    sign.outlineColor = {1, 1, 1, 1};
    Rect::Of(sign.object())->size = {240, 240};
    mark.SetActive(false);
    preset.objectModelGroup.emplace_back(&mark);
}

}

// Those who live in the town, as `CAST` in make.py has them.
static const AuthoredTemplate town("adventure/Preset_Town", [](SceneObject& root) {
    auto& preset = root.Add<AdventurePresetItemGroup>();
    Cast(preset, {101, 201, 301, 401});
    AddLight(preset, "Evening",
             {.postExposure = -0.25f, .colorFilter = {1, 0.74f, 0.52f, 1}, .saturation = 10});
    AddPetals(preset);
    AddMark(preset, "！", theme.danger);
});
