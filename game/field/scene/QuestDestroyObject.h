#pragma once

#include "game/world/ObjectManager.h"

namespace solvane {

class StaticObjectGenerator;

// Takes world objects along when the step of a quest goes that brought them.
class QuestDestroyObject final : public Behaviour {
public:
    ObjectGroup _objectGroupType = ObjectGroup::Neutral;
    std::vector<Ref<StaticObjectGenerator>> _staticObjectGeneratorList;
    std::vector<Ref<FieldObject>> _fieldObjectList;

protected:
    void OnRemove() override;
};

}
