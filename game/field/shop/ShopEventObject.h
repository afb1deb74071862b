#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

// Sells something in the field; its id says what.
class ShopEventObject final : public FieldObjectIcon {
protected:
    void PlayerComes() override;

private:
    void OpenShop();
};

}
