/*
 * Keeps one scene object per asset key and replays it, so that repeated calls restart the same
 * effect instead of creating copies. The first PlayParticle for a key adds an empty entry to
 * `data_list` and starts Load, which fills that entry later. Further calls move or reparent the
 * object and go through Data::Restart. Load runs across an await, so it checks what has gone in
 * the meantime before it touches the map, which OnDestroyed clears.
 */
#include "game/battle/pawn/BattlePawnParticleData.h"

#include "game/battle/rules/BattleUtility.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/ParticleComponent.h"
#include "game/world/PawnObject.h"

namespace solvane {

void BattlePawnParticleData::Data::Restart(const Look& look) const {
    if (!obj) return;
    // Going through inactive restarts an effect that is still active, which switching it on alone
    // would not change.
    obj->SetActive(false);
    obj->SetActive(true);
    if (!particle_component || !look.pawn) return;
    particle_component->AttachParticleMesh(look.pawn.Get());
    particle_component->ChangeColorOverLifeTime(look.color_id, look.style_type);
}

void BattlePawnParticleData::PlayParticle(const std::string& in_asset_key, glm::vec3 in_position,
                                          glm::quat in_rotation, Look in_look) {
    if (in_asset_key.empty()) return;
    // Leaves an existing entry untouched, so `isNew` is true for exactly one call per key. A call
    // during the load finds the entry with a null `obj`, and Restart returns at once.
    auto [known, isNew] = data_list.try_emplace(in_asset_key);
    if (isNew) return Load(in_asset_key, nullptr, in_position, in_rotation, std::move(in_look)).Forget();
    if (SceneObject* obj = known->second.obj.Get()) {
        obj->transform.SetPosition(in_position);
        obj->transform.SetRotation(in_rotation);
    }
    known->second.Restart(in_look);
}

void BattlePawnParticleData::PlayParticle(const std::string& in_asset_key, SceneObject& in_attach,
                                          Look in_look) {
    if (in_asset_key.empty()) return;
    auto [known, isNew] = data_list.try_emplace(in_asset_key);
    // The empty position tells Load to leave the transform alone, so the rotation passed here
    // isn't used.
    if (isNew) return Load(in_asset_key, &in_attach, {}, {1, 0, 0, 0}, std::move(in_look)).Forget();
    // The effect may have been attached to another object before.
    if (SceneObject* obj = known->second.obj.Get()) {
        obj->SetParent(&in_attach, false);
        obj->transform.SetLocalPosition({0, 0, 0});
        obj->transform.SetLocalRotation({1, 0, 0, 0});
    }
    known->second.Restart(in_look);
}

// Loads an effect and plays it once. While the effect loads, PlayParticle ignores further calls for the same
// effect.
Task<> BattlePawnParticleData::Load(std::string asset_key, Ref<SceneObject> attach,
                                    std::optional<glm::vec3> position, glm::quat rotation, Look look) {
    // `attach` can become null during the await. This remembers whether there was a parent at all,
    // so that a lost parent can be told from an effect placed in the world.
    const bool rides = bool(attach);
    const Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(asset_key, attach);
    if (!made) co_return;
    if (IsDestroyed() || (rides && !attach)) {
        // The object isn't in `data_list` yet, so OnDestroyed can't remove it.
        SceneObject::Remove(made.Get());
        co_return;
    }
    if (position) {
        made->transform.SetPosition(*position);
        made->transform.SetRotation(rotation);
    }
    const int layer = rides && look.pawn ? look.pawn->object().layer : 0;
    Battle::BattleUtility::SetLayerRecursively(*made, layer);
    // PlayParticle added the key before it started this task, and only OnDestroyed removes keys,
    // so `at` finds it.
    Data& data = data_list.at(asset_key);
    data = {made, made->Get<ParticleComponent>()};
    data.Restart(look);
}

bool BattlePawnParticleData::IsLoaded(const std::string& in_asset_key) const {
    auto data = data_list.find(in_asset_key);
    // The entry exists from the first PlayParticle on, but `obj` is set only after the load.
    // IsData is already true in between.
    return data != data_list.end() && data->second.obj;
}

bool BattlePawnParticleData::ActiveSelf(const std::string& in_asset_key) const {
    return IsLoaded(in_asset_key) && data_list.at(in_asset_key).obj->ActiveSelf();
}

void BattlePawnParticleData::SetActive(const std::string& in_asset_key, bool in_active) {
    if (IsLoaded(in_asset_key)) data_list.at(in_asset_key).obj->SetActive(in_active);
}

void BattlePawnParticleData::Hide(const std::string& in_asset_key) {
    if (!IsLoaded(in_asset_key)) return;
    const Data& data = data_list.at(in_asset_key);
    if (data.particle_component)
        data.particle_component->Stop();
    else
        data.obj->SetActive(false);
}

void BattlePawnParticleData::StopAllPartice() {
    for (auto& [key, data] : data_list)
        if (data.obj) data.obj->SetActive(false);
}

void BattlePawnParticleData::OnDestroyed() {
    for (auto& [key, data] : data_list)
        if (data.obj) SceneObject::Remove(data.obj.Get());
    data_list.clear();
}

}
