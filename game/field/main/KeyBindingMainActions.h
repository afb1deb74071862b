/*
 * Maps each input action to a button id or a stick value of the HUD. Most handlers are one-line
 * calls of a Push variant, which decides by the phase of the input whether
 * PlayerUI::PushActionButton is called. The sticks instead write their values into PlayerUI, and
 * the move stick also feeds the flick detection.
 */
#pragma once

#include "game/battle/control/ButtonActionMapping.h"
#include "game/input/SolvaneActions.h"

namespace solvane {

class Flick;
// Only declared here, so handlers that use members of `hud` are defined in the .cpp file.
class PlayerUI;

// Passes input of gamepad and keyboard to PlayerUI, which treats it like input of its own buttons and sticks.
class KeyBindingMainActions final : public Object, public SolvaneActions::IMainActions {
public:
    explicit KeyBindingMainActions(PlayerUI& in_hud) : hud(&in_hud) {}

private:
    using Context = const ActionContext&;
    using Button = ButtonActionMapping;
    // Reacts only when the input starts, so holding a key doesn't push the button again.
    void Push(Context context, Button button) const;
    // Triggers `pressed` when the key is pressed, and `released` when it is released.
    void Push(Context context, Button pressed, Button released) const;
    // Like Push, but does nothing until the player has finished all tutorials.
    void PushAfterTutorial(Context context, Button button) const;
    void CheckFlick(Flick& flick, Context context) const;

    // Pressing sends Take, and letting go sends AttackHoldEnd.
    void OnTake(Context context) override { Push(context, Button::Take, Button::AttackHoldEnd); }
    void OnCheck(Context context) override { Push(context, Button::Check); }
    void OnDefense(Context context) override { Push(context, Button::GuardStarted, Button::GuardEnd); }
    void OnMenu(Context context) override { PushAfterTutorial(context, Button::SubMenu); }
    void OnHome(Context context) override;
    void OnArena(Context context) override { PushAfterTutorial(context, Button::Arena); }
    // Skill is sent on release here, after SkillStarted on press, while OnSkill2 sends Skill2
    // right on press.
    void OnSkill1(Context context) override { Push(context, Button::SkillStarted, Button::Skill); }
    void OnSkill2(Context context) override { Push(context, Button::Skill2); }
    void OnSpecial(Context context) override { Push(context, Button::Special); }
    void OnCharacterMove(Context context) override;
    void OnCameraMove(Context context) override;
    void OnMiniMap(Context context) override { Push(context, Button::MiniMap); }
    void OnInformation(Context context) override;
    void OnTeamAttack1(Context context) override { Push(context, Button::TeamAttackUp); }
    void OnTeamAttack2(Context context) override { Push(context, Button::TeamAttackDown); }
    void OnAutoBattle(Context context) override { Push(context, Button::AutoBattle); }
    void OnCharacterChangeUp(Context context) override { Push(context, Button::OnCharacterChangeUp); }
    void OnCharacterChangeDown(Context context) override { Push(context, Button::OnCharacterChangeDown); }
    void OnCursorMode(Context context) override { Push(context, Button::CursorMode); }
    void OnMenu2(Context context) override { PushAfterTutorial(context, Button::SubMenu2); }

    // Handlers use this without a test, so PlayerUI must exist for as long as input arrives.
    Ref<PlayerUI> hud;
};

}
