#include "game/field/scene/FieldScene.h"

#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

Task<> FieldScene::LoadFieldScene(int in_field_id) {
    const auto row = MasterDataAccessor::instance()->GetFieldMaster(in_field_id);
    if (!row) throw Error("there is no field {}", in_field_id);
    co_await UnloadFieldScene();
    if (IsDestroyed()) throw Cancelled();
    log::Info("field id[{}] load map:{}", in_field_id, row->field_addressable_name);
    field_id = in_field_id;
    field_scene_instance = LoadScene(row->field_addressable_name);
    co_await field_scene_instance.Opened();
    Scene::SetActive(*field_scene_instance.scene());
}

}
