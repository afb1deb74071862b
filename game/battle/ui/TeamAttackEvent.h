#pragma once

#include "game/battle/ui/CutInUI.h"
#include "game/field/events/EventBase.h"
#include "game/field/main/ActionMappingStack.h"

namespace solvane {

class BattleController;
class PawnObject;

// Two members attack together: their pictures come in, while the one who waited takes a place beside the
// other. Afterwards he is the one whom the player steers.
class TeamAttackEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    // The end is told once, also when one of them is gone before, or there is nobody for it.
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
    // Nothing goes on after that.
    void Finish();

    Ref<PawnObject> player, partner;
    int ally_index = 0;
    // What the player can't do meanwhile.
    ActionMappingStack::Mappings override_action_mapping;
    // Whose attacks have ended.
    int end_count = 0;
    bool is_time_paused = false;
    Callback<> end_action;
};

// The pictures of both.
class TeamAttackCutInUI final : public CutInUI {
public:
    // Set by the template.
    Ref<Image> second_image;
    std::string se_addresable_name, se_cue_name;

    void PlayCutInAnim(std::shared_ptr<const Picture> in_first, std::shared_ptr<const Picture> in_second,
                       Callback<> in_end);
};

}
