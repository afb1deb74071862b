/*
 * Swaps the open field scene for another, found by field id or by asset key.
 */
#include "game/field/scene/FieldScene.h"

#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

Task<> FieldScene::LoadFieldScene(int in_field_id) {
    const auto row = MasterDataAccessor::instance()->GetFieldMaster(in_field_id);
    // Thrown before anything changes, so the current field stays open and ID() keeps its value.
    if (!row) throw Error("there is no field {}", in_field_id);
    field_id = in_field_id;
    log::Info("field id[{}] load map:{}", in_field_id, row->field_addressable_name);
    co_await LoadFieldScene(row->field_addressable_name);
}

Task<> FieldScene::LoadFieldScene(std::string in_scene_key) {
    co_await UnloadFieldScene();
    // The component may be destroyed during the unload; then nothing new is loaded.
    if (IsDestroyed()) throw Cancelled();
    field_scene_instance = LoadScene(in_scene_key);
    co_await field_scene_instance.WhenOpened();
    Scene::SetActive(*field_scene_instance.scene());
}

}
