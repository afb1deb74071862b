#pragma once

#include "engine/ui/Label.h"
#include "game/data/MasterTable.h"
#include "game/net/api/CommonRecords.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct PlayerRankMasterData;

struct PlayerRankUpInitData : WindowInitDataBase {
    MasterRow<PlayerRankMasterData> _currentExpData, _newExpData;
};

// Celebrates a new player rank, and shows what the rank adds to the party's values. A tap anywhere closes it.
class PlayerRankUp final : public WindowBase<PlayerRankUpInitData, PopupTransition> {
public:
    // One line of the pop-up: a bonus, with its value at the old rank and at the new one. The line is hidden
    // if the value hasn't changed.
    struct Bonus {
        Ref<SceneObject> row;
        Ref<Label> before, after;
    };
    Ref<Label> _title, _beforePlayerRank, _newPlayerRank, _tapLabel;
    Ref<CustomButton> _screenButton;
    Bonus hp, attack, defense;

    // If the player has reached a new rank with `in_exp`, shows the pop-up as a child of `in_parent` and
    // waits until it's closed. Does nothing without a parent.
    static Task<> Celebrate(ExpGain in_exp, Ref<SceneObject> in_parent);
    void Initialize(const PlayerRankUpInitData& data) override;
    void Open() override;

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void OnController() override;
};

}
