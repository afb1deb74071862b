#pragma once

#include "engine/animation/Clip.h"
#include "engine/assets/AssetRef.h"
#include "engine/assets/Assets.h"
#include "engine/audio/CueSheet.h"
#include "game/battle/pawn/BattleCameraSettings.h"
#include "game/battle/pawn/BattleFacialBlendData.h"

namespace solvane {

namespace Battle {
struct AngerCheck;
struct AngerCheckData;
struct BattleFaceEmotion;
struct CharacterFacialData;
}
namespace skill {
struct SkillScriptData;
}
class BattleArea;
class BattleFinishCamera;
class CollateralBlownAwayCollider;
class CutInCanvasComponent;
class EnemyGroupAI;
enum class AttackConditionType;
struct BattleActionData;
struct EnemActionSetting;
struct EnemyAttackActionData;
struct EnemyGroupAIListData;
struct EnemyGroupAISetting;
struct EnemyGroupAISettingData;
struct EnemyRoute;
struct EnemyRouteData;
struct GoadData;
struct HitParticleData;
struct HitSE;
struct HitSEData;
struct HitVoice;
struct HitVoiceData;
struct NumberData;
struct Onomatope;
struct OnomatopeData;
struct PlayGuardParticleData;
struct StatusEffectData;

// Loads and holds the data for all battles. If a file can't be read, the error is logged and default values
// are used.
//
// For an unknown id, lookups return null, 0 or an empty record. Returned pointers are valid until
// UnLoadAssets.
class BattleDataAssessor final : public Behaviour {
public:
    static constexpr const char* default_se_acb_file = "Sound/battle";
    // The sound of the finish camera. If `finish_camera_acb_file` is empty, the sound is taken from
    // `default_se_acb_file`.
    std::string finish_camera_cue_name, finish_camera_acb_file;

    // The assets to load. Set by the template of each scene that has battles.
    AssetRef<HitParticleData> hit_particle_data;
    AssetRef<HitSEData> hit_se_data;
    AssetRef<HitVoiceData> hit_voice_data;
    AssetRef<SkillCutInData> skill_cut_in_data;
    AssetRef<OnomatopeData> onomatope_data;
    AssetRef<NumberData> number_data;
    AssetRef<DamageAnimData> damage_anim_data;
    AssetRef<BattleActionData> battle_action_data;
    AssetRef<skill::SkillScriptData> skill_script;
    AssetRef<EnemyRoute> enemy_route;
    AssetRef<StatusEffectData> status_effect_data;
    AssetRef<IkOffsetData> ik_offset_data;
    AssetRef<EnemActionSetting> enemy_action_setting;
    AssetRef<EnemyGroupAIListData> enemy_group_ai_list_data, multi_play_enemy_group_ai_list_data;
    AssetRef<EnemyGroupAISetting> enemy_group_ai_setting;
    AssetRef<TeamAttackSkillData> team_attack_skill_data;
    AssetRef<AnimationClip> chara_change_anim_in_data, chara_change_anim_out_data;
    AssetRef<Battle::BattleFaceEmotion> battle_face_emotion_data;
    AssetRef<BattleCameraShakeSetting> battle_camera_shake_setting;
    AssetRef<BattleCameraDistanceSetting> battle_camera_distance_setting;
    AssetRef<CameraParameterData> camera_parameter_data;
    AssetRef<BattleFacialBlendData> battle_facial_blend;
    AssetRef<Battle::AngerCheckData> anger_check_data;
    AssetRef<Template> collateral_blown_away_collider, cut_in_canvas_obj, cut_in_obj, battle_area_obj,
        finish_camera;
    std::vector<std::string> load_string_table_name_list = {"Battle", "Status_Effect", "BonusBuff",
                                                            "FieldSystem", "ItemName"};
    // The index of the camera parameters for battles, and the parameters to use if an index doesn't exist.
    int battle_camera_parameter_index = 1;
    CameraParameters default_camera_parameter;
    float chara_change_angle = 45;
    // Null until GetBattleArea creates it.
    Ref<BattleArea> battle_area;

    // Null until loaded.
    std::shared_ptr<const BattleActionData> battle_action_data_obj;
    std::shared_ptr<const skill::SkillScriptData> skill_script_obj;
    std::shared_ptr<const StatusEffectData> status_effect_data_obj;
    std::shared_ptr<const EnemyGroupAISetting> enemy_group_ai_setting_obj;
    std::shared_ptr<const EnemyGroupAIListData> enemy_group_ai_list_data_obj,
        multi_play_enemy_group_ai_list_data_obj;
    std::shared_ptr<const TeamAttackSkillData> team_attack_skill_data_obj;
    std::shared_ptr<const NumberData> number_data_obj;
    ClipPtr chara_change_anim_in, chara_change_anim_out;
    // Template for a character's picture on the cut-in canvas.
    std::shared_ptr<const Template> cut_in;

    BattleDataAssessor();
    ~BattleDataAssessor() override;

    // Loads the data that every battle needs. Scenes wait for this before play begins. A second call during
    // the load waits for the same load.
    Task<> LoadAsyncAssets();
    void UnLoadAssets();
    bool is_load() const { return loaded; }
    bool is_Loading() const { return bool(loading); }

    // LoadSEACB and LoadBattleAnimClip return at once if an earlier call has already begun to load the same
    // asset. LoadSEACB returns true only if this call has loaded the cue sheet.
    Task<bool> LoadSEACB(std::string in_acb_addressable_name);
    Task<> LoadBattleAnimClip(std::string in_addressable_name);
    // Loads all clips of a group of damage animations.
    Task<> LoadBattleAnimClip(int in_group_id);
    // Waits if an earlier call is still loading the skill script.
    Task<> LoadSkillScript();
    void LoadSkillCutInCamera(int in_skill_cutIn_id);

    // Sounds, voices and particle effects of hits. Co-op messages contain indices into the lists of sounds,
    // voices and effects instead of ids, because an index needs fewer bits.
    const HitSE* GetHitSEData(int in_hit_se_id) const;
    int GetHitSEDataIndex(int in_hit_se_id) const;
    int GetHitSEDataId(int in_index) const;
    // Returns a random voice of the group `in_id`.
    const HitVoice* GetHitVoiceData(int in_id) const;
    int GetHitVoiceDataIndex(int in_id) const;
    int GetHitVoiceDataId(int in_index) const;
    Task<std::string> GetHitParticleAddressableName(int in_id);
    Task<std::string> GetCriticalDamageParticleAddressableName(int in_id);
    Task<std::string> GetHitParticleAddressableNameFromIndex(int in_index);
    Task<std::string> GetCriticalDamageParticleAddressableNameFromIndex(int in_index);
    int GetHitParticleDataId(int in_index) const;
    int GetHitParticleDataIndex(int in_id) const;
    PlayGuardParticleData GetGuardParticleData() const;
    PlayGuardParticleData GetGuardBreakParticleData() const;
    // `in_parent` should be the bone that GetGuardParticleData or GetGuardBreakParticleData names.
    Ref<SceneObject> CreateGuardParticle(SceneObject& in_parent) const;
    Ref<SceneObject> CreateGuardBreakParticle(SceneObject& in_parent) const;
    Ref<CollateralBlownAwayCollider> CreateCollateralBlownAwayCollider(SceneObject& in_parent) const;
    std::shared_ptr<const CueSheet> GetAcbFile(const std::string& in_acb_addressable_name) const;
    // Returns a random onomatopoeia (such as "BAM!") from the group `in_group_id`. Null if the group is
    // empty.
    const Onomatope* GetOnomatope(int in_group_id) const;

    // Animations and faces.
    std::vector<DamageAnim> GetDamageAnimList(int in_group_id) const;
    DamageAnim GetDamageAnimList(int in_group_id, PawnSize in_size) const;
    Curve GetDamageAnimBlendCurve() const;
    float GetDamageAnimBlendInNormalizedTime() const;
    float GetDamageAnimBlendOutNormalizedTime() const;
    float GetDamageAnimBlendOutTime() const;
    ClipPtr GetAnimClip(const std::string& in_addressable_name) const;
    const StatusEffectData* GetStatusEffectData() const { return status_effect_data_obj.get(); }
    const PawnOffset* GetIKOffset(int in_id, PawnSize in_attack_size, PawnSize in_defense_size) const;
    std::shared_ptr<const Battle::CharacterFacialData> GetCharacterFacialData(int in_key) const;
    float GetFacialBlendTime(BattleFacialBlendData::Type in_type) const;
    // Returns how many seconds a face takes to change its expression. This time has a different value while
    // the death of a boss or of the last enemy is shown.
    float GetFacialBlendTime() const;

    // Cameras.
    CameraParameters GetCameraParameters(int index) const;
    const IntervalLockOnCameraParameter* GetIntervalLockOnCameraParameter() const;
    std::optional<BattleCameraDistanceSetting::CameraRigRadius> GetCameraRigRadius(int in_enemy_count) const;
    const Curve* GetCameraRigRadiusBlendTime() const;
    std::optional<BattleCameraShakeSettingData> GetBattleCameraShakeSettingData(int in_id) const;
    std::shared_ptr<const CameraNoise> GetCameraBaseNoise(int in_id) const;
    // GetSkillCamera returns null until the cut-in's camera is loaded. IsSkillCutInCamera tells whether the
    // cut-in has a camera at all.
    std::shared_ptr<const Template> GetSkillCamera(int in_skill_cutIn_id) const;
    bool IsSkillCutInCamera(int in_skill_cutIn_id) const;
    // The canvas for cut-ins. The first call creates it.
    Ref<SceneObject> GetCutInCanvasTransform();
    void ClearCutInCanvas();
    // Shows the death of an enemy at `in_place` with a finish camera, until DisableFinishCamera is called.
    // `in_id` selects a group of finish cameras, of which a random camera with a good view is used.
    void EnableFinishCamera(int in_id, glm::vec3 in_place, glm::quat in_rotation);
    void DisableFinishCamera();
    // The first call creates the area.
    Ref<BattleArea> GetBattleArea();

    // Enemies.
    const EnemyRouteData* GetEnemyRoute(int in_route_id) const;
    std::vector<AttackConditionType> GetCheckAttackConditionList() const;
    EnemyAttackActionData GetEnemyAttackActionList(int in_generate_id, int in_enemy_id) const;
    std::optional<EnemyGroupAISettingData> GetEnemyGroupAISetting(int in_generate_id,
                                                                  bool is_default_data) const;
    GoadData GetGoadData() const;
    // Create an object with the AI for the enemy group `in_generate_id`. The caller must remove the object.
    // The first function is for single-player battles, the second function for co-op.
    Task<Ref<EnemyGroupAI>> GetEnemyGroupAI(int in_generate_id);
    Task<Ref<EnemyGroupAI>> GetMultiPlayEnemyGroupAI(int in_generate_id);
    std::shared_ptr<const Battle::AngerCheck> GetAngerCheckData(int in_id) const;

protected:
    void OnRemove() override { UnLoadAssets(); }

private:
    // An asset's key, type and loader. `newValue` creates a default asset, which replaces an unreadable file.
    // For types without a default, `newValue` returns null.
    struct Source {
        std::string key;
        std::type_index type;
        Task<AnyAsset> (*load)(std::string key);
        std::shared_ptr<void> (*newValue)();
    };
    using Keep = Callback<const AnyAsset&>;
    Task<> Load(Source source, Keep keep);
    template <class T> Task<> Load(const AssetRef<T>& reference, std::shared_ptr<const T>& record);
    Task<> LoadAll(int round);
    Task<> LoadSounds(std::vector<std::string> addresses);
    Task<> LoadBattleActionData();
    Task<> LoadHitSEList();
    Task<> LoadHitParticleData();
    Task<> LoadStatusEffectData();
    Task<> LoadBattleCameraShakeSetting();
    Task<> LoadBattleStringTable();
    Task<> LoadCutInCamera(int id, std::string key);

    std::shared_ptr<const HitParticleData> hit_particle_data_obj;
    std::shared_ptr<const HitSEData> hit_se_data_obj;
    std::shared_ptr<const HitVoiceData> hit_voice_data_obj;
    std::shared_ptr<const SkillCutInData> skill_cut_in_data_obj;
    std::shared_ptr<const OnomatopeData> onomatope_data_obj;
    std::shared_ptr<const DamageAnimData> damage_anim_data_obj;
    std::shared_ptr<const EnemyRoute> enemy_route_obj;
    std::shared_ptr<const IkOffsetData> ik_offset_data_obj;
    std::shared_ptr<const EnemActionSetting> enemy_action_setting_obj;
    std::shared_ptr<const BattleCameraDistanceSetting> battle_camera_distance_setting_obj;
    std::shared_ptr<const BattleCameraShakeSetting> battle_camera_shake_setting_obj;
    std::shared_ptr<const CameraParameterData> camera_parameter_data_obj;
    std::shared_ptr<const BattleFacialBlendData> battle_facial_blend_data;
    std::shared_ptr<const Battle::BattleFaceEmotion> battle_face_emotion_data_obj;
    std::shared_ptr<const Battle::AngerCheckData> anger_check_data_obj;
    std::shared_ptr<const Template> collateral_blown_away_collider_obj, cut_in_canvas, area_template,
        finish_camera_template, gurd_particle, gurd_break_particle;
    std::map<std::string, AssetHandle<CueSheet>> skill_sound_dic;
    std::map<std::string, AssetHandle<AnimationClip>> battle_anim_dic;
    std::map<int, std::shared_ptr<const Template>> skill_cutIn_dic;
    std::map<int, std::shared_ptr<const CameraNoise>> camera_shake_noise_setting_dic;
    Ref<CutInCanvasComponent> cut_in_canvas_component;
    Ref<BattleFinishCamera> battle_finish_camera;

    // Called by UnLoadAssets, in this order.
    std::vector<Callback<>> un_load_action_list;
    Task<> loading;
    bool loaded = false;
    // Counts the calls of LoadAll and UnLoadAssets, so that an interrupted load doesn't mark the next load as
    // finished.
    int load_round = 0;
};

}
