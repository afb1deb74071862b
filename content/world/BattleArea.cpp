#include "game/battle/flow/BattleArea.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"

namespace solvane {

static const AuthoredTemplate battleArea("Battle/BattleArea", [](SceneObject& root) {
    auto& area = root.Add<BattleArea>();
    SceneObject& effect = root.AddChild("Effect");
    effect.Add<MeshRenderer>().Set(forms::Cylinder(1, 0.02f),
                                   std::make_shared<Material>(Color(0.5f, 0.75f, 1, 0.25f)));
    area.area_effect_obj = &effect;
});

}
