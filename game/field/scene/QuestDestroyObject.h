#pragma once

#include "game/world/ObjectManager.h"

namespace solvane {

class StaticObjectGenerator;

// Takes world objects along when the place of a quest that brought them goes, or is used up.
class QuestDestroyObject final : public Behaviour {
public:
    ObjectGroup _objectGroupType = ObjectGroup::Neutral;
    std::vector<Ref<StaticObjectGenerator>> _staticObjectGeneratorList;
    std::vector<Ref<FieldObject>> _fieldObjectList;

protected:
    void OnDisable() override;
};

}
