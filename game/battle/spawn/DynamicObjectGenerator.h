#pragma once

#include "game/world/MapObjectGenerator.h"

namespace solvane {

// Makes what stands in a spawn slot: enemies or a drop item.
class DynamicObjectGenerator final : public MapObjectGenerator {
public:
    // Whether the server may name another slot.
    bool auto_setting_server = true;
    int generated_id = 0;
    // Of the spawn points.
    int pos_group_id = 0;

    void SetGenerateIdFromServer(int i_generated_id) {
        if (auto_setting_server) generated_id = i_generated_id;
    }

protected:
    void OnStart() override;
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;
    bool UpdateObject() override;
    bool IsResetAllowed() const override;
};

}
