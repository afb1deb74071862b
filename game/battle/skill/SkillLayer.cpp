/*
 * Runs a skill's script as a queue of states, together with its movement and timed sounds. The
 * constructor prepares the states, Enter() resets the run, Update() moves it on, and Exit() leaves
 * the last state and undoes the registered changes. A state ends by raising `state_count` through
 * NextState(); RunStates() then leaves it and enters the next one. The skill's layers also affect
 * one another: taking changes back by type reaches all of them, and the end of the animations is
 * reported only when none has a clip left.
 */
#include "game/battle/skill/SkillLayer.h"

#include "engine/core/CatchAndLog.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/skill/ActiveSkill.h"
#include "game/battle/skill/SkillStep.h"

#include <ranges>

namespace solvane::skill {

namespace {

// A step that ends at once.
class Instant final : public SkillLayer::State {
public:
    Instant(StepKind::Call run, const SkillScriptParam& param) : run(run), param(param) {}

private:
    void Enter() override {
        run(layer(), param);
        NextState();
    }
    const StepKind::Call run;
    // A reference is enough, because the layer shares ownership of the script that holds the
    // parameter.
    const SkillScriptParam& param;
};

}

// Creating the states that run the script's steps

SkillLayer::SkillLayer(ActiveSkill& in_skill, std::shared_ptr<const SkillScript> in_script)
    : skill(&in_skill), script(std::move(in_script)) {
    for (size_t i = 0; i < script->skill_state_list.size(); ++i) {
        const SkillScriptState& step = script->skill_state_list[i];
        step_name = fmt::format("{}, step {} ({})", script->name, i + 1, EnumName(step.state_type));
        CatchAndLog(step_name, [&] { AddStep(step.state_type, step.param); });
    }
    // With this idle state, the layer ends at least two frames after the script's last step. RunStates() also
    // needs at least one state, even if the script is empty.
    static const SkillScriptParam nothing;
    AddStep(SkillStateType::IdleState, nothing);
}

SkillLayer::~SkillLayer() = default;

void SkillLayer::AddStep(SkillStateType type, const SkillScriptParam& param) {
    const StepKind& kind = StepKind::Find(type);
    if (!kind.setup && !kind.run)
        throw Error("switch文に用意していないスキルステートを追加しようとしています -> state_type{}",
                    EnumName(type));
    // `setup` runs once, while the layer is built; `run` runs each time the skill reaches the
    // step. A kind may have both.
    if (kind.setup) kind.setup(*this, param);
    if (kind.run) AddState<Instant>(kind.run, param);
}

void SkillLayer::AddState(Own<State> state) {
    state->owner_layer = this;
    state->name = step_name;
    states.push_back(std::move(state));
}

// Running the states

void SkillLayer::Enter() {
    // If the last run hasn't been ended, end it now and undo its changes.
    Exit();
    skill->onomatope_id = {};
    anims_left = anim_count;
    // With a start of 0, SEAction() would skip sounds whose `play_time` is 0, because it plays
    // only those after the last time.
    se_time = -std::numeric_limits<float>::infinity();
    state_count = 0;
    is_finish_ = false;
}

void SkillLayer::Update() {
    // States come first, so a movement started by a step takes effect in the same frame. After
    // Finish(), this call does nothing, but the movement goes on until StopMove().
    RunStates();
    MoveUpdate();
    SEAction();
}

// A frame either updates the entered state or enters new ones. If states 0 and 1 end at once and 2
// lasts, the first call enters all three, and the next updates 2. If 2 ends in that update, state
// 3 is entered one frame later.
void SkillLayer::RunStates() {
    if (is_finish_) return;
    // If the state `state_count` has been entered already, update the state.
    if (current_state == state_count) return Call(&State::Update);
    // Enter the state `state_count`. If this state ends at once, `state_count` rises, and the loop enters the
    // next state in the same frame.
    while (current_state != state_count && !is_finish_) {
        LeaveState();
        // Set this before Enter(), because NextState() ignores a state that isn't the current one.
        current_state = state_count;
        Call(&State::Enter);
    }
}

void SkillLayer::Call(void (State::*part)()) {
    State& state = *states[*current_state];
    try {
        (state.*part)();
    } catch (...) {
        // An error in a step ends only that step.
        LogCurrentException(state.name);
        NextState(state);
    }
}

void SkillLayer::NextState(const State& ended) {
    // After state 0 has ended, `state_count` is 1 while `current_state` is still 0, so a second
    // call for it doesn't skip a state.
    const bool isCurrent = current_state == state_count && states[state_count].Get() == &ended;
    if (is_finish_ || !isCurrent) return;
    if (++state_count == states.size()) Finish();
}

void SkillLayer::LeaveState() {
    if (!current_state) return;
    // `current_state` is cleared before the state's Exit(), so a nested call can't leave the state
    // twice.
    State& left = *states[*std::exchange(current_state, {})];
    CatchAndLog(left.name, [&] { left.Exit(); });
}

void SkillLayer::Finish() {
    if (std::exchange(is_finish_, true)) return;
    // Steps that won't run any more start no clips, so the other layers mustn't wait for them. A
    // clip that is already playing still counts.
    anims_left = 0;
    EndAnim();
}

bool SkillLayer::WillStrike() const {
    return !is_finish_ && std::ranges::any_of(states | std::views::drop(state_count),
                                              [](const Own<State>& state) { return state->IsStrike(); });
}

void SkillLayer::Exit() {
    is_finish_ = true;
    is_anim_playing = false;
    LeaveState();
    StopMove();
    aim = nullptr;
    // Done after LeaveState(), so that changes made by the state's Exit() are undone too. The
    // exchange makes a second Exit() find nothing to undo.
    TakeBack(std::exchange(changes, {}));
}

// Functions that the skill's steps call

PawnObject& SkillLayer::owner() const { return *skill->owner; }
BattlePawnActionStateMachine& SkillLayer::owner_state_machine() const { return *skill->owner_state_machine; }
BattleController& SkillLayer::owner_battle_contrller() const {
    return *skill->owner_state_machine->battle_controller;
}

void SkillLayer::AddChange(SkillStateType in_by, Callback<> in_take_back) {
    changes.push_back({in_by, std::move(in_take_back)});
}

bool SkillLayer::HasChanged(SkillStateType in_by) const {
    return std::ranges::find(changes, in_by, &Change::by) != changes.end();
}

void SkillLayer::TakeBack(SkillStateType in_by) {
    for (const Own<SkillLayer>& layer : skill->skill_layer_list()) {
        std::vector<Change>& all = layer->changes;
        const auto mine =
            std::ranges::stable_partition(all, [&](auto& change) { return change.by != in_by; });
        // Take them out of the list before the callbacks run, so that a callback can change the
        // list without disturbing the loop.
        std::vector<Change> taken(mine.begin(), mine.end());
        all.erase(mine.begin(), mine.end());
        TakeBack(taken);
    }
}

// The last change is undone first. If one step sets a value from A to B and another from B to C,
// this restores B and then A; the other order would leave B. A callback that throws doesn't keep
// the rest from running.
void SkillLayer::TakeBack(const std::vector<Change>& changes) {
    for (const Change& change : changes | std::views::reverse)
        CatchAndLog(EnumName(change.by), [&] { change.take_back(); });
}

// Playing animations

void SkillLayer::PlayAnim(const PlayAnimParameter& in_parameter) {
    // The clip now counts through `is_anim_playing` instead. The check keeps the unsigned count
    // from wrapping below 0, for example after Finish() has cleared it.
    if (anims_left > 0) --anims_left;
    // Set this before PlayClip(), because a missing clip ends at once, and ClipEnd() must find the
    // flag set.
    is_anim_playing = true;
    PlayClip(in_parameter.attack_st, in_parameter, {this, [this, in_parameter] {
                                                        if (in_parameter.attack_ed.empty()) return ClipEnd();
                                                        PlayClip(in_parameter.attack_ed, in_parameter,
                                                                 {this, &SkillLayer::ClipEnd});
                                                    }});
}

// Calls `end` at once if the clip is missing.
void SkillLayer::PlayClip(const std::string& name, const PlayAnimParameter& how, Callback<> end) {
    owner_state_machine().insert_anim().AnimPlay({.clip = BattleData().GetAnimClip(name),
                                                  .blend_in_normalized_time = how.blend_in_normalized_time,
                                                  .blend_out_normalized_time = how.blend_out_normalized_time,
                                                  .blend_out_time = how.blend_out_time,
                                                  .blend_curve = how.anim_curve,
                                                  .no_blend_out = how.no_blend_out,
                                                  .end = std::move(end)});
}

void SkillLayer::ClipEnd() {
    // If the skill has ended before its clip, Exit() has cleared `is_anim_playing`, and the end of the clip
    // is ignored.
    if (std::exchange(is_anim_playing, false)) EndAnim();
}

// Calls `battle_anim_end` when no layer has a clip left to play. The owner's action state waits for this
// call.
void SkillLayer::EndAnim() {
    const auto plays = [](const Own<SkillLayer>& layer) {
        return layer->is_anim_playing || layer->anims_left > 0;
    };
    if (std::ranges::any_of(skill->skill_layer_list(), plays)) return;
    const Callback<> end = owner_state_machine().battle_anim_end;
    end();
}

// Movement

void SkillLayer::StartMove(glm::vec3 in_param, Curve in_speed) { move = {in_param, std::move(in_speed)}; }

void SkillLayer::StopMove() {
    if (std::exchange(move, {}) && skill->owner) skill->owner->AddPosition({0, 0, 0});
}

void SkillLayer::MoveUpdate() {
    if (!move) return;
    constexpr float reach = 1.2f, haste = 3;
    const float hitStop = owner().GetHitStopVelue();
    // The hit stop value scales the curve's clock as well as the velocity below, so at 0 the
    // movement holds still and later goes on from the same point of the curve.
    move->current_move_time += hitStop * Time::Delta();
    const bool is_far =
        aim && glm::distance(aim->transform.Position(), owner().transform().Position()) > reach;
    // With a forward `param` of 4, a curve value of 1 and a hit stop value of 0.5, the owner moves
    // at 2, or at 6 while the target is more than 1.2 away.
    owner().AddPosition(FromAxesOf(owner(), move->param) * move->speed.At(move->current_move_time) * hitStop *
                        (is_far ? haste : 1));
}

// Sounds

void SkillLayer::SEAction() {
    // Each frame covers the time after `from` up to and including `se_time`. Going from 0.30 to
    // 0.33, a sound at 0.33 plays now and not again in the next frame.
    const float from = std::exchange(se_time, skill->current_time());
    for (const SkillSEData& sound : se_data_list) {
        const bool isDue = sound.play_time > from && sound.play_time <= se_time;
        if (!isDue || (sound.is_cut_in_skip && skill->skip_not_play_cut)) continue;
        if (sound.is_voice)
            PlayVoice(sound);
        else
            PlaySE(sound);
    }
}

void SkillLayer::PlaySE(const SkillSEData& in_sound) {
    const auto sheet = BattleData().GetAcbFile(in_sound.acb_addressable_name);
    BattlePawnActionStateMachine& machine = owner_state_machine();
    machine.PlaySE(in_sound.attach_bone, in_sound.offset, sheet, in_sound.cue_name, in_sound.pitch,
                   in_sound.volume, in_sound.is_loop);
    // A loop doesn't end by itself, so stopping it is registered as a change to undo.
    if (in_sound.is_loop)
        AddChange(SkillStateType::SettingLoopSkillSE,
                  {&machine, [&machine, sheet, cue = in_sound.cue_name] { machine.StopSE(sheet, cue); }});
}

void SkillLayer::PlayVoice(const SkillSEData& in_sound) {
    owner_state_machine().PlayVoice(in_sound.acb_addressable_name, in_sound.cue_name, in_sound.pitch,
                                    in_sound.volume);
}

// Assets that must be loaded before a battle

std::vector<PlayAnimParameter> SkillLayer::GetBattleAnimDataList() const {
    std::vector<PlayAnimParameter> all = battle_anim_data_list;
    for (int group : override_damage_animgroup_id_list)
        all.push_back({.damage_anim_group_id = group});
    std::ranges::copy(gord_anim_data_list, std::back_inserter(all));
    return all;
}

std::vector<SkillSEData> SkillLayer::Sounds() const {
    std::vector<SkillSEData> all;
    // The order of the lists matters: GetVoiceAddressableName() returns the first voice in it,
    // whatever its `play_time`.
    for (const auto* list : {&se_data_list, &state_se_data_list, &state_voice_data_list})
        std::ranges::copy(*list, std::back_inserter(all));
    for (const auto& sound : {skill->grapple_success_voice_data, skill->throw_tech_se})
        if (sound) all.push_back(*sound);
    std::ranges::copy(gord_voice_data_list, std::back_inserter(all));
    return all;
}

std::vector<std::string> SkillLayer::GetLoaSoundNameList() const {
    std::vector<std::string> names;
    for (const SkillSEData& sound : Sounds()) {
        const std::string& name = sound.acb_addressable_name;
        // Each sheet is listed once, where it first appears: a, b, a gives a, b.
        if (!name.empty() && std::ranges::find(names, name) == names.end()) names.push_back(name);
    }
    return names;
}

std::string SkillLayer::GetVoiceAddressableName() const {
    for (const SkillSEData& sound : Sounds())
        if (sound.is_voice && !sound.acb_addressable_name.empty()) return sound.acb_addressable_name;
    return "";
}

std::optional<AttackCollider::ColliderData> SkillLayer::GetFirstColliderData() const {
    if (collider_list.empty()) return {};
    return collider_list.front();
}

}
