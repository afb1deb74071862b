#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

// A shop in the field. The object's id selects its goods.
class ShopEventObject final : public FieldObjectIcon {
protected:
    void OnPlayerEnter() override;

private:
    void OpenShop();
};

}
