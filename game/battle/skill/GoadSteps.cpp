#include "engine/core/Random.h"
#include "game/battle/skill/SkillStep.h"

// Taunts. A script lists several clips, voices and effects. One clip is chosen at random, and played with the
// voice and the effect of the same index.
namespace solvane::skill {
namespace {

SKILL_SETUP(GordMotionSetting) { layer.gord_anim_data_list.push_back(AnimOf(param)); }
SKILL_SETUP(GordVoiceSetting) { layer.gord_voice_data_list.push_back(SoundOf(param, true)); }
SKILL_SETUP(GordEffectSetting) {
    layer.gord_effect_data_list.push_back(EffectOf(param));
    LoadEffect(layer, param.addressable_name);
}

class PlayGord final : public SkillLayer::State {
    void Enter() override {
        const auto& anims = layer().gord_anim_data_list;
        if (anims.empty()) return NextState();
        const size_t drawn = size_t(Random::Below(int(anims.size())));
        layer().PlayAnim(anims[drawn]);
        const auto& voices = layer().gord_voice_data_list;
        if (drawn < voices.size()) layer().PlayVoice(voices[drawn]);
        const auto& effects = layer().gord_effect_data_list;
        if (drawn >= effects.size() || effects[drawn].addressable_name.empty()) return NextState();
        PlayEffectOnBone(layer(), effects[drawn]);
    }
    // Only called if Enter has started an effect. Goes on to the next step without waiting for the effect's
    // end.
    void Update() override { NextState(); }
};
SKILL_SETUP(PlayGordState) {
    ++layer.anim_count;
    layer.AddState<PlayGord>();
}

}
}
