#pragma once

#include "engine/ui/Label.h"
#include "game/battle/flow/BattleSetup.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The texts of a BattleRetirePopUp, as keys of the table "Battle", and the pop-up's template.
struct BattlePopUpData {
    const char* pop_up_addressable_name;
    const char* body_key;
    const char* button1_key;
};

// Asks whether the player really wants to leave or restart the battle: `Ok` confirms it, `Other` continues
// the battle. If the player closes the pop-up, the pause menu stays open.
class BattleRetirePopUp final : public WindowBase<BattlePopUpData, PopupTransition> {
public:
    static constexpr BattlePopUpData retire_data = {"BattleRetirePopUp", "BODY_RETIRE", "RETIRE"};
    // For battles after which the player must begin the quest again.
    static constexpr BattlePopUpData story_retire_data = {"BattleRetirePopUp", "STORY_RETIRE_BODY", "RETIRE"};
    static constexpr BattlePopUpData free_retire_data = {"BattleRetirePopUp", "FREEMODE_RETIRE_BODY",
                                                         "RETIRE"};
    static constexpr BattlePopUpData retry_data = {"BattleRetryPopUp", "BODY_RETRY", "RETRY"};

    Ref<CustomButton> _backgroundButton, _button1, _button2;
    Ref<Label> _titleLabel, _bodyLabel;

    void Initialize(const BattlePopUpData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

// Explains the rules of a battle.
class BattleInfoPopUp final : public WindowBase<BattleInfoData, PopupTransition> {
public:
    Ref<CustomButton> background_button, close_button;
    Ref<Label> title_text, sub_title_text, body_text;

    void Initialize(const BattleInfoData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
