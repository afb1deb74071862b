#pragma once

#include "game/data/MasterTable.h"
#include "game/world/FacialBlender.h"
#include "game/world/ModelGenerator.h"
#include "game/world/MotionPlayer.h"

namespace engine {
class Camera;
class Image;
}

namespace solvane {

struct HomeActionMasterData;

// A member of the party on the home screen. A camera of its own shows the character's model, which plays an
// idle motion now and then.
class CharacterViewBase : public Object {
public:
    using GetCharacterFacialData = std::function<const Battle::CharacterFacialData*(int in_character_id)>;

    // The character's place on the home screen. HomeActionMasterData has a row for each character and place,
    // with the camera and the motions.
    int _position_id = 0;
    Ref<Camera> _character_camera;
    // The parent of the model.
    Ref<SceneObject> _character_root;
    Ref<Image> _character_image;

    virtual void Initialize(GetCharacterFacialData in_get_character_facial_data,
                            float in_blend_out_normalized_time);
    virtual void Update(float in_delta_time);
    virtual void Release();
    virtual void ClearData();

    // Loads a character, which stands still at first. The callback runs once its motions have loaded.
    void Load(const MasterRow<StyleMasterData>& in_style_master_data,
              const ModelGenerator::CostumeDatas& in_costume_data_list, Callback<> in_on_loaded_action);
    void SetVisible(bool in_active);
    // Whether a character has been chosen for this place on the home screen.
    bool IsResistStyleId() const { return _is_resist_style_id; }

protected:
    virtual void PlayLoopIdleMotion();
    virtual void OnCreatedModel(const StyleMasterData& in_style_master_data);
    virtual std::vector<int> GetFaceIdList() const;
    virtual std::vector<MotionPlayer::MotionInfo> GetMotionInfoList() const;
    virtual void DoOperation();
    virtual bool CheckCanOperation() const { return bool(_home_action_master_data); }

    // Whether the character may begin a motion by itself.
    bool IsFree() const { return _can_operation && !_is_stop_order; }
    void PlayIdleMotion(Callback<> in_finished_event);
    void ShowIdleFace();

    MasterRow<HomeActionMasterData> _home_action_master_data;
    Ref<SceneObject> _model;
    Own<MotionPlayer> _motion_player;
    Own<FacialBlender> _facial_blender;
    Cycler _idle_cycler;
    // Set while the character must stand still.
    bool _is_stop_order = true;
    // Whether the character can play motions: the motions have loaded, and no master data is missing.
    bool _can_operation = false;

private:
    void OnModel(const MasterRow<StyleMasterData>& in_style_master_data, SceneObject& in_model);
    void OnLoadedMotion();

    GetCharacterFacialData _get_character_facial_data;
    float _blend_out_normalized_time = 0;
    bool _is_resist_style_id = false;
    Own<ModelGenerator> _model_generator;
    Ref<Animator> _animator;
    Callback<> _on_loaded_action;
};

}
