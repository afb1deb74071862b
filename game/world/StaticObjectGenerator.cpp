/*
 * Creates a field object through ObjectManager, puts it in place and adds a model if one is
 * configured.
 */
#include "game/world/StaticObjectGenerator.h"

#include "game/platform/GameDefine.h"
#include "game/world/ObjectManager.h"

namespace solvane {

Task<> StaticObjectGenerator::CreateObject(Callback<> in_end_action) {
    if (parameter.type == FieldObjectType::Pawn || parameter.type == FieldObjectType::Item) {
        log::Error("静的に生成できないタイプが設定されています:{}", EnumName(parameter.type));
        co_return;
    }
    const auto world = ObjectManager::instance();
    const auto shown = co_await world->CreateObject<FieldObject>(
        std::make_shared<const FieldObjectParameter>(parameter), ObjectGroup::Neutral);
    // The generator may have been destroyed during the wait. `generated_object` isn't set yet, so
    // the new object must be deleted here. The end action isn't called in this case.
    if (IsDestroyed()) {
        world->DeleteObject(shown, ObjectGroup::Neutral);
        co_return;
    }
    generated_object = shown;
    SceneObject& made = shown->object();
    if (parameter.type != FieldObjectType::FieldNPC) made.tag = GameDefine::FIELD_OBJECT_TAG;
    PutHere(made);
    if (character_id != 0 && costume_id != 0)
        co_await CreateModel(made, character_id, costume_id, animator_controller_addressable_name);
    // Called only after the model's task has finished, or at once if there is no model.
    in_end_action();
}

void StaticObjectGenerator::DeleteObject() {
    // The model goes first, while the object that it was made for still exists.
    ReleaseModel();
    ObjectManager::instance()->DeleteObject(generated_object, ObjectGroup::Neutral);
}

}
