/*
 * Keeps one character on display as a child of its object. Show compares the request with the
 * current one: for the same style it only passes the costumes to the generator, otherwise it tears
 * everything down and starts a new generator. The generator reports to OnModel, which creates the
 * motion player, and OnReady raises `shown` once the clips have loaded. `style_id_` and
 * `costumes_` therefore hold the request at once, while `model_` and `is_ready_` lag behind until
 * loading ends.
 */
#include "game/world/ModelStage.h"

#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/VoicePlayer.h"

namespace solvane {

void ModelStage::Show(int style_id, ModelGenerator::CostumeDatas costumes, Motions motions) {
    // Costumes are compared pair by pair, so the same costumes in another order count as a change.
    const auto is_same = [](const auto& a, const auto& b) {
        return a.costumeId == b.costumeId && a.dress == b.dress;
    };
    if (style_id == style_id_) {
        if (std::ranges::equal(costumes, costumes_, is_same)) return;
        costumes_ = std::move(costumes);
        // There is no generator while the place is empty. The costumes are then only recorded.
        if (generator_) generator_->SetAllCostume(costumes_);
        return;
    }
    Leave();
    style_id_ = style_id;
    costumes_ = std::move(costumes);
    motion_infos_ = std::move(motions);
    if (style_id_ <= 0) return;
    generator_ = Make<ModelGenerator>(
        object(), ModelGenerator::Completed(this, [this](auto&, SceneObject& model) { OnModel(model); }));
    generator_->CreateModel(style_id_, costumes_);
}

void ModelStage::OnModel(SceneObject& model) {
    SystemUtility::SetObjectToMenuLightingLayer(model);
    // SetVisible may have been called before there was a model, so its last value is applied here.
    model.SetActive(visible_);
    // After a change of costumes the generator reports the same object, and the motion player is
    // kept. If the motions are still loading, OnReady will raise `shown` later, so raising it here
    // would be too early.
    if (&model == model_.Get()) {
        if (is_ready_) shown.Raise();
        return;
    }
    model_ = &model;
    animator_ = model.Get<Animator>();
    motion_player_ = Make<MotionPlayer>(animator_, 0);
    motion_player_->Load(motion_infos_, {this, &ModelStage::OnReady});
}

void ModelStage::OnReady() {
    is_ready_ = true;
    shown.Raise();
}

// Leaves `style_id_` and `costumes_` as they are; Show overwrites them afterwards.
void ModelStage::Leave() {
    Hush();
    is_ready_ = false;
    if (motion_player_) motion_player_->Unload();
    motion_player_ = nullptr;
    if (generator_) generator_->Release();
    generator_ = nullptr;
    animator_ = nullptr;
    model_ = nullptr;
    // Remove all children, not only the model: `model_` is null until all parts of the model are loaded.
    for (const auto& model : object().Children())
        SceneObject::Remove(model.Get());
}

void ModelStage::SetVisible(bool visible) {
    visible_ = visible;
    if (model_) model_->SetActive(visible);
}

void ModelStage::OnFrame() {
    // OnModel sets `motion_player_` together with `model_`, and Leave clears both, so testing the
    // model covers both. While hidden, motion and voice updates pause too.
    if (!model_ || !visible_) return;
    if (animator_) animator_->Evaluate(Time::Delta());
    motion_player_->Update(Time::Delta());
    if (voice_player_) voice_player_->Update(Time::Delta());
}

std::vector<int> ModelStage::CostumeIds() const {
    std::vector<int> ids;
    for (const auto& costume : costumes_)
        if (costume.costumeId > 0) ids.push_back(costume.costumeId);
    // The type matters only for a single costume. If costume 12 is glasses and the style is 5, the
    // result is {12, 5}; with a second costume, 5 is not added.
    const auto worn =
        ids.size() == 1 ? MasterDataAccessor::instance()->GetCostumeMasterData(ids[0]) : nullptr;
    // Without a costume, or with only glasses, the character wears the default clothes of the character
    // style. The voice lines about these clothes are listed under the style's id.
    if (ids.empty() || (worn && worn->costumeType == CostumeType::Glasses)) ids.push_back(style_id_);
    return ids;
}

void ModelStage::Say(SoundManager::SystemVoiceType type) {
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(style_id_);
    // The voice player needs the model for its lip sync, so nothing is said before the model has
    // loaded.
    if (!model_ || !style) return;
    voice_player_ = Make<VoicePlayer>(style->another_character_id());
    // Lines for joining a party depend only on the style, not on the costumes.
    voice_player_->Load(type, type == SoundManager::SystemVoiceType::PartySet ? std::vector{style_id_}
                                                                              : CostumeIds());
    voice_player_->SetLipSyncComponent(*model_);
    voice_player_->Play(0);
}

bool ModelStage::IsTalking() const {
    return voice_player_ && !voice_player_->IsMute() &&
           (voice_player_->IsPlaying() || voice_player_->IsHeard());
}

}
