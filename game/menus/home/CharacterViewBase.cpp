/*
 * Shows a character model that plays idle motions from time to time. Initialize comes first, then
 * Load, which works in stages: the generator delivers the model to OnModel, OnCreatedModel builds
 * the facial blender and the motion player, and OnLoadedMotion starts the idle cycle and reports
 * completion. Update advances whichever parts exist so far. ClearData takes everything down again,
 * even in the middle of loading.
 */
#include "game/menus/home/CharacterViewBase.h"

#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

// Must be called before Load, because OnCreatedModel calls the function stored here. Release drops
// that function, so a view needs Initialize again before it is reused.
void CharacterViewBase::Initialize(GetCharacterFacialData in_get_character_facial_data,
                                   float in_blend_out_normalized_time) {
    _get_character_facial_data = std::move(in_get_character_facial_data);
    _blend_out_normalized_time = in_blend_out_normalized_time;
}

void CharacterViewBase::Release() {
    ClearData();
    _idle_cycler.Release();
    _get_character_facial_data = nullptr;
}

void CharacterViewBase::SetVisible(bool in_active) {
    _character_camera->object().SetActive(in_active);
    _character_root->SetActive(in_active);
    _character_image->object().SetActive(in_active);
}

// Loading the character

void CharacterViewBase::Load(const MasterRow<StyleMasterData>& in_style_master_data,
                             const ModelGenerator::CostumeDatas& in_costume_data_list,
                             Callback<> in_on_loaded_action) {
    // Kept until the motions are loaded, and dropped by ClearData, so an abandoned load doesn't
    // report completion.
    _on_loaded_action = std::move(in_on_loaded_action);
    const int character_id = in_style_master_data->another_character_id();
    _home_action_master_data =
        MasterDataAccessor::instance()->GetHomeActionMasterData(character_id, _position_id);
    // Without a row, the camera and the character keep their present placement and the model is
    // still loaded.
    if (const auto& row = _home_action_master_data) {
        _character_camera->transform().SetLocalPosition(
            {row->camera_pos_x, row->camera_pos_y, row->camera_pos_z});
        _character_root->transform.SetLocalRotation(FromDegrees({0, row->chara_rotate, 0}));
    } else {
        log::Info("HomeActionMasterDataが見つかりませんでした。 character_id: {}, position_id: {}",
                  character_id, _position_id);
    }
    _model_generator = Make<ModelGenerator>(
        *_character_root,
        ModelGenerator::Completed(this, [this, in_style_master_data](ModelGenerator&, SceneObject& model) {
            OnModel(in_style_master_data, model);
        }));
    _is_resist_style_id = true;
    _model_generator->CreateModel(in_style_master_data->style_id, in_costume_data_list);
}

void CharacterViewBase::OnModel(const MasterRow<StyleMasterData>& in_style_master_data,
                                SceneObject& in_model) {
    SetVisible(true);
    _model = &in_model;
    SystemUtility::SetObjectToMenuLightingLayer(in_model);
    _animator = in_model.Get<Animator>();
    OnCreatedModel(*in_style_master_data);
}

void CharacterViewBase::OnCreatedModel(const StyleMasterData& in_style_master_data) {
    _facial_blender = Make<FacialBlender>(
        *_model, _get_character_facial_data(in_style_master_data.another_character_id()), GetFaceIdList());
    _motion_player = Make<MotionPlayer>(_animator, _blend_out_normalized_time);
    _motion_player->Load(GetMotionInfoList(), {this, &CharacterViewBase::OnLoadedMotion});
}

std::vector<int> CharacterViewBase::GetFaceIdList() const {
    // Without a row, the list still holds one id, the face 0, whereas the list of motions below is
    // empty.
    return {_home_action_master_data ? _home_action_master_data->face_id : 0};
}

std::vector<MotionPlayer::MotionInfo> CharacterViewBase::GetMotionInfoList() const {
    if (!_home_action_master_data) return {};
    return {{MotionPlayer::UseType::Norm, _home_action_master_data->motion_id}};
}

void CharacterViewBase::OnLoadedMotion() {
    _can_operation = CheckCanOperation();
    if (_can_operation) DoOperation();
    // Clears the member before the call, so the action runs only once. If it calls Load again, the
    // new action isn't overwritten afterwards.
    std::exchange(_on_loaded_action, nullptr)();
}

// Unloads the motions and releases the generator before dropping them, and lets go of the model
// last. It copes with parts that don't exist yet, so it can be called at any stage of loading.
void CharacterViewBase::ClearData() {
    _is_resist_style_id = _can_operation = false;
    _is_stop_order = true;
    _idle_cycler.Stop();
    _on_loaded_action = nullptr;
    _facial_blender = nullptr;
    if (_motion_player) _motion_player->Unload();
    _motion_player = nullptr;
    if (_model_generator) _model_generator->Release();
    _model_generator = nullptr;
    _animator = nullptr;
    _model = nullptr;
    // A model that is still loading must be removed as well.
    if (_character_root)
        for (const auto& model : _character_root->Children())
            SceneObject::Remove(model.Get());
}

// Idle motions

// From now on, the character plays an idle motion about every ten seconds.
void CharacterViewBase::DoOperation() {
    // The delays vary, so that the characters don't all move at once.
    constexpr float interval = 10, difference = 1;
    // The first motion comes after 0 to 10 seconds. That callback then sets the lasting interval,
    // between 9 and 11 seconds, drawn once: a character might start after 4 seconds and then wait
    // 10.4 each time.
    _idle_cycler.Set(Random::Range(0.0f, interval),
                     {this, [this] {
                          _idle_cycler.Set(interval + Random::Range(-difference, difference),
                                           {this, &CharacterViewBase::PlayLoopIdleMotion});
                          // Comes after the new interval is set, because this call stops the
                          // cycler and starts it again when the motion ends.
                          PlayLoopIdleMotion();
                      }});
    _idle_cycler.Start();
}

void CharacterViewBase::PlayLoopIdleMotion() {
    // The cycler rests while the motion plays, so the pause is counted from the end of one motion
    // to the start of the next.
    _idle_cycler.Stop();
    if (!IsFree()) return;
    PlayIdleMotion({this, [this] {
                        // Something else may have occupied the character during the motion, so
                        // this is checked again before the next wait begins.
                        if (IsFree()) _idle_cycler.Start();
                    }});
    ShowIdleFace();
}

void CharacterViewBase::PlayIdleMotion(Callback<> in_finished_event) {
    _motion_player->PlayNormal(_home_action_master_data->motion_id, std::move(in_finished_event));
}

void CharacterViewBase::ShowIdleFace() { _facial_blender->Play(_home_action_master_data->face_id); }

// The parts appear one after another during loading and vanish in ClearData, hence the separate
// checks. The idle timer only runs once OnLoadedMotion has allowed it.
void CharacterViewBase::Update(float in_delta_time) {
    if (_animator) _animator->Evaluate(in_delta_time);
    if (_motion_player) _motion_player->Update(in_delta_time);
    if (_can_operation) _idle_cycler.Update(in_delta_time);
    if (_facial_blender) _facial_blender->Update(in_delta_time);
}

}
