/*
 * Deletes both generated and directly listed objects through the ObjectManager, all under one
 * object group, and does nothing once that manager is gone.
 */
#include "game/field/scene/QuestDestroyObject.h"

#include "game/world/StaticObjectGenerator.h"

namespace solvane {

void QuestDestroyObject::OnDisable() {
    const auto world = ObjectManager::instance();
    if (!world) return;
    for (const auto& place : _staticObjectGeneratorList)
        if (place) world->DeleteObject(place->Generated_Object(), _objectGroupType);
    for (const auto& made : _fieldObjectList)
        world->DeleteObject(made, _objectGroupType);
}

}
