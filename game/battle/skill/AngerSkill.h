#pragma once

#include "engine/core/Random.h"
#include "game/battle/skill/ActiveSkill.h"
#include "game/world/PawnObject.h"

namespace solvane::skill {

// Starts an enemy's rage, which continues after the skill. One effect is shown during the rage, and another
// at its end.
class AngerSkill final : public ActiveSkill {
public:
    std::optional<AttachmentEffectParameter> anger_loop_effect_parameter, anger_ed_effect_parameter;
    Ref<SceneObject> anger_loop_effec_obj, anger_ed_effec_obj;
    // The rim light during the rage; -1 for none.
    int anger_lim_light_id = -1;

    void SetAngerTime(float in_min_time, float in_max_time) {
        min_anger_time = in_min_time;
        max_anger_time = in_max_time;
    }
    float GetAngerTime() const { return Random::Range(min_anger_time, max_anger_time); }

protected:
    void OnDestroyed() override {
        for (auto& effect : {anger_loop_effec_obj, anger_ed_effec_obj})
            if (effect) SceneObject::Remove(effect.Get());
        if (owner && owner->IsLimLightData(anger_lim_light_id)) owner->RemoveLimLightData(anger_lim_light_id);
        ActiveSkill::OnDestroyed();
    }

private:
    float min_anger_time = 0;
    float max_anger_time = 0;
};

}
