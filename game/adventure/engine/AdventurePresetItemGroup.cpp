#include "game/adventure/engine/AdventurePresetItemGroup.h"

#include "engine/core/Numbers.h"

namespace solvane {

Ref<SceneObject> AdventurePresetItemGroup::GetPresetPotion(const std::string& number) const {
    int id = 0;
    return ReadNumber(number, id) ? Find(pointItemGroup, id) : nullptr;
}

}
