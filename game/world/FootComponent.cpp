/*
 * Turns the step events of animation clips into sounds and effects that suit the floor.
 * Initialized stores the feet and the floor data and starts Load, which fetches the cue sheets and
 * creates a sound source for each foot. Walk, Run and BattleWalk pass their events to Step, which
 * casts a ray down from the foot, matches the tag of what it hits with the floor data, and gives
 * the result to PlayStepSE and PlayEffect.
 */
#include "game/world/FootComponent.h"

#include "engine/physics/Physics.h"
#include "game/data/FieldFloorData.h"
#include "game/world/Sound3DComponent.h"

namespace solvane {

void FootComponent::Initialized(Ref<SceneObject> in_owner_trans, Ref<SceneObject> in_right_trans,
                                Ref<SceneObject> in_left_trans,
                                const AssetRef<FieldFloorData>& in_floor_data) {
    owner_trans = std::move(in_owner_trans);
    right_trans = std::move(in_right_trans);
    left_trans = std::move(in_left_trans);
    floor_data = in_floor_data.Get();
    if (floor_data) Load().Forget();
}

Task<> FootComponent::Load() {
    auto acb = [](const std::string& key) { return key.empty() ? Acb() : Acb(key); };
    walk_acb_asset = acb(floor_data->walk_acb_asset);
    run_acb_asset = acb(floor_data->run_acb_asset);
    battle_walk_acb_asset = acb(floor_data->battle_walk_acb_asset);

    auto sound = co_await LoadAsset<Template>("Sound3DComponent").WhenLoaded();
    // The component may have been removed while the template was loading.
    if (IsDestroyed()) co_return;
    // After a change of costumes this function runs again, and the sources exist already.
    if (!atom_sources[0])
        atom_sources = {&sound->Instantiate(*right_trans).GetRequired<Sound3DComponent>(),
                        &sound->Instantiate(*left_trans).GetRequired<Sound3DComponent>()};
    mask = Layers::Mask({floor_data->hit_layer});

    co_await LoadSounds(walk_acb_asset, "");
    co_await LoadSounds(run_acb_asset, "run_acb_asset");
    co_await LoadSounds(battle_walk_acb_asset, "");
}

Task<> FootComponent::LoadSounds(Acb acb_asset, std::string traced) {
    if (!acb_asset.IsValid()) co_return;
    auto acb = co_await acb_asset.WhenLoaded();
    // The sheet may have been requested elsewhere already. There is no need to wait for it here,
    // because PlayStepSE checks whether it is loaded.
    if (acb->LoadRequested()) co_return;
    const Task<> loading = acb->Load();
    if (!traced.empty()) log::Info("{}.LoadAsync", traced);
    co_await loading;
    if (!traced.empty()) log::Info("{}.Loaded == true", traced);
}

void FootComponent::OnRemove() {
    // A task that is still running or has failed has no object to remove, so its result isn't
    // read.
    for (auto& [key, effect] : std::exchange(effect_handle_dic, {}))
        if (effect.IsDone() && !effect.HasFailed()) SceneObject::Remove(effect.Result().Get());
}

void FootComponent::OnAnimationEvent(const ClipEvent& in_event) {
    if (in_event.function == "Walk") Walk(in_event);
    if (in_event.function == "Run") Run(in_event);
    if (in_event.function == "BattleWalk") BattleWalk(in_event);
}

void FootComponent::Walk(const ClipEvent& in_event) {
    Step(in_event, walk_acb_asset, floor_data->walk_cue_sheet_name);
}

void FootComponent::Run(const ClipEvent& in_event) {
    Step(in_event, run_acb_asset, floor_data->run_cue_sheet_name);
}

void FootComponent::BattleWalk(const ClipEvent& in_event) {
    // Unlike in Step, a repeated foot also resets `call_bone`, so a third report plays again:
    // events 0, 0, 0 give a step, silence and a step.
    if (in_event.number == call_bone)
        call_bone = -1;
    else
        Step(in_event, battle_walk_acb_asset,
             in_event.text.empty() ? floor_data->battle_walk_defult_cue_name : in_event.text);
}

std::optional<FootComponent::Floor> FootComponent::FindFloor(glm::vec3 from, float length) const {
    const RayOptions options{.length = length, .layers = mask, .hitsBackFaces = true};
    for (const RayHit& hit : Physics::RayCastAll(from, {0, -1, 0}, options)) {
        auto kind = std::ranges::find(floor_data->floor_data, hit.collider->object().tag, &FieldFloor::tag);
        // Hits with a tag that isn't in the floor data are passed over, so such an object doesn't
        // hide the floor.
        if (kind != floor_data->floor_data.end()) return Floor{&*kind, hit.point};
    }
    return std::nullopt;
}

glm::vec3 FootComponent::GetFloorPos(glm::vec3 in_start_pos) const {
    const auto floor = floor_data ? FindFloor(in_start_pos, 10) : std::nullopt;
    return floor ? floor->point : in_start_pos;
}

void FootComponent::Step(const ClipEvent& in_event, const Acb& in_acb, const std::string& in_cue_name) {
    const int foot = in_event.number;
    if (foot == call_bone) return;
    const glm::vec3 position = (foot == 0 ? right_trans : left_trans)->transform.Position();
    const auto floor = FindFloor(position, 20);
    // `call_bone` stays unchanged here, so a second report of this step is tried again.
    if (!floor) return;
    call_bone = foot;
    if (in_acb.IsValid())
        PlayStepSE(foot == 0, in_acb, in_cue_name, *floor->kind);
    else
        log::Warning("no acb asset");
    PlayEffect(position, floor->kind->effect, foot == 0 ? "right" : "left").Forget();
}

void FootComponent::PlayStepSE(bool right, const Acb& in_acb, const std::string& in_cue_name,
                               const FieldFloor& floor) {
    if (in_acb.Status() != LoadStatus::Succeeded || !in_acb.Result()->IsLoaded()) return;
    Sound3DComponent& sound = *atom_sources[right ? 0 : 1];
    sound.SetPos((right ? right_trans : left_trans)->transform.Position());
    sound.Play(in_acb.Result(), in_cue_name,
               floor.override_selector.empty() ? floor_data->default_selector : floor.override_selector,
               floor.label, 0, 1, false);
}

Task<Ref<SceneObject>> FootComponent::MakeEffect(std::string effect) {
    auto made = co_await LoadAsset<Template>(std::move(effect)).WhenLoaded();
    // Created in the scene, not under the foot, so that the effect stays where the step was.
    co_return &made->Instantiate(*object().scene());
}

Task<> FootComponent::PlayEffect(glm::vec3 position, std::string effect, std::string foot_name) {
    if (effect.empty()) co_return;
    // Each foot has its own instance: "dust" gives the keys "dustright" and "dustleft", so one
    // foot's step doesn't move the other's effect.
    const auto [entry, isNew] = effect_handle_dic.try_emplace(effect + foot_name);
    // The map holds the task itself, so steps during loading wait for the same instance instead of
    // creating another.
    if (isNew) entry->second = MakeEffect(std::move(effect));
    Ref<SceneObject> made;
    try {
        made = co_await entry->second;
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        // A failed task stays in the map, so later steps with this key end here too, but only the
        // first logs it.
        if (isNew) log::Warning("エフェクト生成中にマップ遷移等で破棄されました。 : {0}", error.what());
        co_return;
    }
    made->transform.SetPosition(position);
    made->transform.SetRotation(owner_trans->transform.Rotation());
    // A reused instance is switched off and on to restart it, which a new one doesn't need.
    if (isNew) co_return;
    made->SetActive(false);
    made->SetActive(true);
}

}
