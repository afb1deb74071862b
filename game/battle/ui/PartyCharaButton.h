#pragma once

#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// The HUD button of a party member, with portrait, HP and status effects.
class PartyCharaButton : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<CustomButton> button;
    Ref<Image> chara_icon;
    Ref<HPBar> hp_bar;
    Ref<StatusEffectIconList> status_effect_icon_list;
    // Shows the HP up to which the member recovers by itself. May be null.
    Ref<HPBar> auto_recovery_hp_bar;

    void SetMaxHP(int in_max_hp);
    void SetAutoRecoveryHp(int in_hp);
    void SetActive(bool in_active) { object().SetActive(in_active); }
    void PlayableUpdate(float in_delta_time) { status_effect_icon_list->PlayableUpdate(in_delta_time); }

protected:
    void SetMember(const Sprite& portrait, const Sprite& element, int max_hp, int current_hp);
    bool IsDead() const { return hp_bar->GetCurrentValue() <= 0; }
};

}
