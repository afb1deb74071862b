#include "game/battle/skill/SkillStep.h"

// Steps that play sounds and voices. Steps without a cue name are ignored.
namespace solvane::skill {
namespace {

// Sounds that are played when the skill's clock reaches their `play_time`

void AddTimed(SkillLayer& layer, const SkillSEData& sound) {
    if (!sound.cue_name.empty()) layer.se_data_list.push_back(sound);
}

SKILL_SETUP(SettingSkillSE) { AddTimed(layer, SoundOf(param)); }
SKILL_SETUP(SettingLoopSkillSE) { AddTimed(layer, SoundOf(param, false, true)); }
SKILL_SETUP(SettingSkillVoice) { AddTimed(layer, SoundOf(param, true)); }

// Steps of a skill's script that play a sound at once

bool IsHeard(const SkillLayer& layer, const SkillScriptParam& param) {
    return !param.cue_name.empty() && !(param.skip_not_play_cutin && layer.skill->skip_not_play_cut);
}

SKILL_SETUP(PlaySEState) {
    if (!param.cue_name.empty()) layer.state_se_data_list.push_back(SoundOf(param));
}
SKILL_STEP(PlaySEState) {
    if (IsHeard(layer, param)) layer.PlaySE(SoundOf(param));
}

SKILL_SETUP(PlayVoiceState) {
    if (!param.cue_name.empty()) layer.state_voice_data_list.push_back(SoundOf(param, true));
}
SKILL_STEP(PlayVoiceState) {
    if (IsHeard(layer, param)) layer.PlayVoice(SoundOf(param, true));
}

// Sounds of grapples

SKILL_SETUP(GrappleSuccessVoiceSetting) {
    if (!param.cue_name.empty()) layer.skill->grapple_success_voice_data = SoundOf(param, true);
}
SKILL_SETUP(ThrowTechSettingSE) {
    if (!param.cue_name.empty()) layer.skill->throw_tech_se = SoundOf(param);
}

}
}
