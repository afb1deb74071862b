#pragma once

#include "game/world/MapObjectGenerator.h"

namespace solvane {

// Creates the enemies or the drop item that the server lists for `generated_id`.
class DynamicObjectGenerator final : public MapObjectGenerator {
public:
    // Whether SetGenerateIdFromServer may change `generated_id`.
    bool auto_setting_server = true;
    int generated_id = 0;
    // Id of the group of spawn points that this generator uses.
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
