#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/skill/SkillStep.h"

// Sounds and voices. Those without a cue are left out.
namespace solvane::skill {
namespace {

// When the skill's clock reaches their time

template <bool is_voice, bool is_loop>
constexpr StepCalls timed = {.build = [](SkillLayer& layer, auto& param) {
    if (!param.cue_name.empty()) layer.se_data_list.push_back(SoundOf(param, is_voice, is_loop));
}};
const StepKind timedSound(SkillStateType::SettingSkillSE, timed<false, false>);
const StepKind timedLoop(SkillStateType::SettingLoopSkillSE, timed<false, true>);
const StepKind timedVoice(SkillStateType::SettingSkillVoice, timed<true, false>);

// Between other steps

bool IsHeard(const SkillLayer& layer, const SkillScriptParam& param) {
    return !param.cue_name.empty() && !(param.skip_not_play_cutin && layer.skill->skip_not_play_cut);
}

const StepKind sound(SkillStateType::PlaySEState,
                     {.build =
                          [](SkillLayer& layer, auto& param) {
                              if (!param.cue_name.empty()) layer.state_se_data_list.push_back(SoundOf(param));
                          },
                      .run =
                          [](SkillLayer& layer, auto& param) {
                              if (IsHeard(layer, param)) layer.PlaySE(SoundOf(param));
                          }});

const StepKind voice(SkillStateType::PlayVoiceState,
                     {.build =
                          [](SkillLayer& layer, auto& param) {
                              if (!param.cue_name.empty())
                                  layer.state_voice_data_list.push_back(SoundOf(param, true));
                          },
                      .run =
                          [](SkillLayer& layer, auto& param) {
                              if (IsHeard(layer, param))
                                  layer.owner_state_machine().PlayVoice(
                                      BattleData().GetAcbFile(param.addressable_name), param.cue_name,
                                      param.pitch, param.volume);
                          }});

// Of grapples

const StepKind grappleVoice(SkillStateType::GrappleSuccessVoiceSetting,
                            {.build = [](SkillLayer& layer, auto& param) {
                                if (!param.cue_name.empty())
                                    layer.skill->grapple_success_voice_data = SoundOf(param, true);
                            }});
const StepKind throwTechSound(SkillStateType::ThrowTechSettingSE,
                              {.build = [](SkillLayer& layer, auto& param) {
                                  if (!param.cue_name.empty()) layer.skill->throw_tech_se = SoundOf(param);
                              }});

}
}
