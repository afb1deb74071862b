#pragma once

#include "game/battle/ui/CutInUI.h"
#include "game/field/events/EventBase.h"
#include "game/field/main/ActionMappingStack.h"

namespace solvane {

class BattleController;
class PawnObject;

// A team attack, in which two party members attack together. The second member appears beside the first
// during the cut-in (TeamAttackCutInUI). After the attack, the player controls the second member.
class TeamAttackEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    // `in_end` runs once, also if the attack isn't possible, or if the player's character or the partner is
    // removed before the attack ends.
    void TeamAttackSkillFire(int in_partner_index, Callback<> in_end);
    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> Run();
    Task<> Stage();
    Task<> Play2DCutIn();
    Task<> CallPartner();
    void FindTarget();
    void PlayAttack();
    void HandOver();
    void SetInvincible(bool in_invincible) const;
    // Ends the attack and enables the buttons again. Also clears `end_action`: steps of the attack that are
    // still running stop when they find `end_action` empty.
    void Finish();

    Ref<PawnObject> player, partner;
    int ally_index = 0;
    // Overrides that block the player's actions during the attack.
    ActionMappingStack::Mappings override_action_mapping;
    // How many of the two characters have finished their attack.
    int end_count = 0;
    bool is_time_paused = false;
    Callback<> end_action;
};

// The cut-in: shows images of the two party members before they attack together.
class TeamAttackCutInUI final : public CutInUI {
public:
    // Set by the object's template in content/.
    Ref<Image> second_image;
    std::string se_addresable_name, se_cue_name;

    void PlayCutInAnim(std::shared_ptr<const Picture> in_first, std::shared_ptr<const Picture> in_second,
                       Callback<> in_end);
};

}
