/*
 * Builds a character by instantiating a skeleton template, hanging four costume parts below it and
 * handing them to the skin controller.
 */
#include "content/character/Figure.h"

#include "game/adventure/player/DemoCharacterPartsSkinController.h"

namespace solvane::parts {

SceneObject& Figure(SceneObject& root, const char* skeleton, int costume_id) {
    SceneObject& body = AuthoredTemplate::Find(skeleton)->Instantiate(root);
    const auto wear = [&](const char* part) {
        // Costume 511 gives "head_511", for example. A template of that name must exist.
        return &AuthoredTemplate::Find(fmt::format("{}_{}", part, costume_id))->Instantiate(body);
    };
    auto& skin = body.Add<DemoCharacterPartsSkinController>();
    skin.mdl_hair = wear("head");
    skin.mdl_face = wear("face");
    skin.mdl_top = wear("top");
    skin.mdl_bottom = wear("bottom");
    return body;
}

}
