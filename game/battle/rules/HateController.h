#pragma once

#include "game/battle/control/BattleController.h"

namespace solvane::Battle {

// Whom of several players an enemy hates, by their user ids.
class HateController {
public:
    struct Data {
        Ref<BattleController> controller;
        std::string id;
        float action_hate = 0;
    };

    // Nothing changes for somebody whom it knows.
    void AddData(std::string in_id, Ref<BattleController> in_battle_controller, float hate) {
        if (!Find(in_id)) hate_list.push_back({std::move(in_battle_controller), std::move(in_id), hate});
    }
    // False for somebody whom it doesn't know.
    bool AddActionHate(const std::string& in_id, float in_action_hate) {
        Data* data = Find(in_id);
        if (data) data->action_hate += in_action_hate;
        return data;
    }
    void DecreaseActionHate(const std::string& in_id, float in_action_hate) {
        if (Data* data = Find(in_id)) data->action_hate = std::max(0.0f, data->action_hate - in_action_hate);
    }
    const std::vector<Data>& GetHateList() const { return hate_list; }

private:
    Data* Find(const std::string& id) {
        auto data = std::ranges::find(hate_list, id, &Data::id);
        return data != hate_list.end() ? &*data : nullptr;
    }

    std::vector<Data> hate_list;
};

}
