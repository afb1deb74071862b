#pragma once

#include "game/world/ObjectManager.h"

namespace solvane {

class StaticObjectGenerator;

// Removes world objects together with the quest's place that brought them, or when that place is disabled.
class QuestDestroyObject final : public Behaviour {
public:
    ObjectGroup _objectGroupType = ObjectGroup::Neutral;
    std::vector<Ref<StaticObjectGenerator>> _staticObjectGeneratorList;
    std::vector<Ref<FieldObject>> _fieldObjectList;

protected:
    void OnDisable() override;
};

}
