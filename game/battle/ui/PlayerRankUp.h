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

// Celebrates a new rank of the player, and what it adds to the party. It closes by a tap anywhere.
class PlayerRankUp final : public WindowBase<PlayerRankUpInitData, PopupTransition> {
public:
    // What changed; hidden where nothing did.
    struct Bonus {
        Ref<SceneObject> row;
        Ref<Label> before, after;
    };
    Ref<Label> _title, _beforePlayerRank, _newPlayerRank, _tapLabel;
    Ref<CustomButton> _screenButton;
    Bonus hp, attack, defense;

    // Done when a new rank, if this has brought one, has been celebrated, for which it needs a parent.
    static Task<> Celebrate(ExpGain in_exp, Ref<SceneObject> in_parent);
    void Initialize(const PlayerRankUpInitData& data) override;
    void Open() override;

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void OnController() override;
};

}
