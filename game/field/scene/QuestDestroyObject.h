#pragma once

#include "game/world/ObjectManager.h"

namespace solvane {

class StaticObjectGenerator;

// Removes the listed world objects, which belong to a quest step, when this object is disabled or removed.
class QuestDestroyObject final : public Behaviour {
public:
    ObjectGroup _objectGroupType = ObjectGroup::Neutral;
    std::vector<Ref<StaticObjectGenerator>> _staticObjectGeneratorList;
    std::vector<Ref<FieldObject>> _fieldObjectList;

protected:
    void OnDisable() override;
};

}
