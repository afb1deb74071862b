#pragma once

#include "game/world/FieldObject.h"

namespace solvane {

class FieldOffer;

// Something in the field that has a story to tell whoever comes near.
class TalkObject final : public FieldObject {
public:
    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;

protected:
    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;

private:
    Ref<FieldOffer> offer;
};

}
