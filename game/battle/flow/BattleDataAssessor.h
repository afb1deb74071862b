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

// The battle's store of data. Its scene says what it refers to, and awaits the load before play; fighters
// load their own sounds, clips and cameras into it. A file that can't be read is reported and leaves the
// defaults.
//
// Lookups give nothing, 0 or an empty record for what isn't there. What they point to stays until the
// release.
class BattleDataAssessor final : public Behaviour {
public:
    static constexpr const char* default_se_acb_file = "Sound/battle";
    // What the finish camera sounds like; from the common sheet without one of its own.
    std::string finish_camera_cue_name, finish_camera_acb_file;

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
    // Which camera battles ask for, and the one that they get when there is none of that number.
    int battle_camera_parameter_index = 1;
    CameraParameters default_camera_parameter;
    float chara_change_angle = 45;
    // Of the battle; none before the first one.
    Ref<BattleArea> battle_area;

    // Empty before the load.
    std::shared_ptr<const BattleActionData> battle_action_data_obj;
    std::shared_ptr<const skill::SkillScriptData> skill_script_obj;
    std::shared_ptr<const StatusEffectData> status_effect_data_obj;
    std::shared_ptr<const EnemyGroupAISetting> enemy_group_ai_setting_obj;
    std::shared_ptr<const EnemyGroupAIListData> enemy_group_ai_list_data_obj,
        multi_play_enemy_group_ai_list_data_obj;
    std::shared_ptr<const TeamAttackSkillData> team_attack_skill_data_obj;
    std::shared_ptr<const NumberData> number_data_obj;
    ClipRef chara_change_anim_in, chara_change_anim_out;
    // A character's picture, to be put on the canvas of cut-ins.
    std::shared_ptr<const Template> cut_in;

    BattleDataAssessor();
    ~BattleDataAssessor() override;

    // All that every battle needs. Who asks while it loads waits for the same load.
    Task<> LoadAsyncAssets();
    void UnLoadAssets();
    bool is_load() const { return loaded; }
    bool is_Loading() const { return bool(loading); }

    // Each loads once; who asks again doesn't wait. The first is false then, and for what can't be loaded.
    Task<bool> LoadSEACB(std::string in_acb_addressable_name);
    Task<> LoadBattleAnimClip(std::string in_addressable_name);
    // All clips of a group of damage animations.
    Task<> LoadBattleAnimClip(int in_group_id);
    Task<> LoadSkillScript();
    void LoadSkillCutInCamera(int in_skill_cutIn_id);

    // Hits. Other players are told positions in these lists, which are the same everywhere.
    const HitSE* GetHitSEData(int in_hit_se_id) const;
    int GetHitSEDataIndex(int in_hit_se_id) const;
    int GetHitSEDataId(int in_index) const;
    // Any of the group.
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
    // Below the parent, which should be the bone that the data name.
    Ref<SceneObject> CreateGuardParticle(SceneObject& in_parent) const;
    Ref<SceneObject> CreateGuardBreakParticle(SceneObject& in_parent) const;
    Ref<CollateralBlownAwayCollider> CreateCollateralBlownAwayCollider(SceneObject& in_parent) const;
    std::shared_ptr<const CueSheet> GetAcbFile(const std::string& in_acb_addressable_name) const;
    // Any of the group.
    const Onomatope* GetOnomatope(int in_group_id) const;

    // Bodies and faces.
    std::vector<DamageAnim> GetDamageAnimList(int in_group_id) const;
    DamageAnim GetDamageAnimList(int in_group_id, PawnSize in_size) const;
    Curve GetDamageAnimBlendCurve() const;
    float GetDamageAnimBlendInNormalizedTime() const;
    float GetDamageAnimBlendOutNormalizedTime() const;
    float GetDamageAnimBlendOutTime() const;
    ClipRef GetAnimClip(const std::string& in_addressable_name) const;
    const StatusEffectData* GetStatusEffectData() const { return status_effect_data_obj.get(); }
    const PawnOffset* GetIKOffset(int in_id, PawnSize in_attack_size, PawnSize in_defense_size) const;
    std::shared_ptr<const Battle::CharacterFacialData> GetCharacterFacialData(int in_key) const;
    float GetFacialBlendTime(BattleFacialBlendData::Type in_type) const;
    // As the moment asks for: faces take their time in the last hit's slow motion.
    float GetFacialBlendTime() const;

    // Cameras.
    CameraParameters GetCameraParameters(int index) const;
    const IntervalLockOnCameraParameter* GetIntervalLockOnCameraParameter() const;
    std::optional<BattleCameraDistanceSetting::CameraRigRadius> GetCameraRigRadius(int in_enemy_count) const;
    const Curve* GetCameraRigRadiusBlendTime() const;
    std::optional<BattleCameraShakeSettingData> GetBattleCameraShakeSettingData(int in_id) const;
    std::shared_ptr<const CameraNoise> GetCameraBaseNoise(int in_id) const;
    // None while it loads; `IsSkillCutInCamera` knows of it already.
    std::shared_ptr<const Template> GetSkillCamera(int in_skill_cutIn_id) const;
    bool IsSkillCutInCamera(int in_skill_cutIn_id) const;
    // Where cut-ins are shown, made when it is first asked for.
    Ref<SceneObject> GetCutInCanvasTransform();
    void ClearCutInCanvas();
    // Puts the camera of that number around a place, until it is switched off.
    void EnableFinishCamera(int in_id, glm::vec3 in_place, glm::quat in_rotation);
    void DisableFinishCamera();
    // Made when it is first asked for.
    Ref<BattleArea> GetBattleArea();

    // Enemies.
    const EnemyRouteData* GetEnemyRoute(int in_route_id) const;
    std::vector<AttackConditionType> GetCheckAttackConditionList() const;
    EnemyAttackActionData GetEnemyAttackActionList(int in_generate_id, int in_enemy_id) const;
    std::optional<EnemyGroupAISettingData> GetEnemyGroupAISetting(int in_generate_id,
                                                                  bool is_default_data) const;
    GoadData GetGoadData() const;
    // A new one, which its caller owns, for the enemies of a spawn slot.
    Task<Ref<EnemyGroupAI>> GetEnemyGroupAI(int in_generate_id);
    Task<Ref<EnemyGroupAI>> GetMultiPlayEnemyGroupAI(int in_generate_id);
    std::shared_ptr<const Battle::AngerCheck> GetAngerCheckData(int in_id) const;

protected:
    void OnRemove() override { UnLoadAssets(); }

private:
    // An asset's key and kind, and what stands for it when it can't be read; nothing does for a template.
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

    // What to do when the data go, in the order in which they came.
    std::vector<Callback<>> un_load_action_list;
    Task<> loading;
    bool loaded = false;
    // Of the bulk load, so that one that was given up doesn't end the next.
    int load_round = 0;
};

}
