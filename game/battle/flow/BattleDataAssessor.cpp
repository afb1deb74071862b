/*
 * Loads the data, sounds, clips and templates that battles share, and answers lookups from them.
 * Callers of LoadAsyncAssets share one run of LoadAll. What gets loaded registers its own undo
 * step in `un_load_action_list`, which UnLoadAssets runs from front to back. `load_round` ties a
 * run to its data: UnLoadAssets raises it, and a run that finds a different number cancels itself.
 * Getters answer from what is present at that moment, with null, zero or a default for what is
 * missing, while the canvas, the battle area and the finish camera are created from their
 * templates when first needed.
 */
#include "game/battle/flow/BattleDataAssessor.h"

#include "engine/core/Random.h"
#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/BattleFinishCamera.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/CollateralBlownAwayCollider.h"
#include "game/battle/pawn/EnemyAISettings.h"
#include "game/battle/pawn/HitPresentationData.h"
#include "game/battle/rules/AngerCheck.h"
#include "game/battle/skill/SkillScriptData.h"
#include "game/battle/ui/CutInCanvasComponent.h"
#include "game/core/LocalizeManager.h"
#include "game/data/EnemyRoute.h"
#include "game/data/StatusEffectData.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/FacialDataList.h"

namespace solvane {

BattleDataAssessor::BattleDataAssessor() = default;
BattleDataAssessor::~BattleDataAssessor() = default;

// Lookups treat a record that isn't loaded as empty.
template <class T> static const T& OrEmpty(const std::shared_ptr<const T>& record) {
    // One empty object per type lives until the program ends, so the returned reference is valid
    // even without a record.
    static const T empty;
    return record ? *record : empty;
}

// Returns the first match as a pointer into the list, or null. The pointer becomes invalid when
// the record is unloaded.
template <class T, class Key> static const T* Find(const std::vector<T>& list, Key T::* key, const Key& id) {
    const auto found = std::ranges::find(list, id, key);
    return found == list.end() ? nullptr : &*found;
}

// An unknown id gives 0, which is also the index of the first entry, so the result alone doesn't
// tell whether the id exists.
template <class T> static int IndexOf(const std::vector<T>& list, int T::* key, int id) {
    const T* found = Find(list, key, id);
    return found ? int(found - list.data()) : 0;
}

// The reverse of IndexOf. With the ids 10 and 20, index 1 gives 20, while index 2 or -1 gives 0.
// The sign is checked first, as the cast would turn a negative index into a huge one.
template <class T> static int IdAt(const std::vector<T>& list, int T::* key, int index) {
    return index >= 0 && size_t(index) < list.size() ? list[size_t(index)].*key : 0;
}

template <class T> static std::shared_ptr<const T> Loaded(const std::map<std::string, AssetHandle<T>>& loads,
                                                          const std::string& key) {
    const auto found = loads.find(key);
    // The result is read only after a successful load. A key that was never requested, is still
    // loading or has failed gives null.
    if (found == loads.end() || found->second.Status() != LoadStatus::Succeeded) return nullptr;
    return found->second.Result();
}

// Loading

// The replacement for an unreadable file. For clips and templates there is none.
template <class T> static std::shared_ptr<void> DefaultOf() { return NewValue<T>(); }
template <> std::shared_ptr<void> DefaultOf<AnimationClip>() { return nullptr; }
template <> std::shared_ptr<void> DefaultOf<Template>() { return nullptr; }

template <class T>
Task<> BattleDataAssessor::Load(const AssetRef<T>& reference, std::shared_ptr<const T>& record) {
    // Packs the typed reference into an untyped Source, so that one function handles errors and
    // unloading for all types. The lambda holds `record` by reference and is used again at
    // unloading, so `record` must stay at the same address until then. Pass members or entries of
    // a member map, never a local variable.
    return Load({reference.Key(), typeid(T), &AssetKind<T>::Load, &DefaultOf<T>},
                [&record](const AnyAsset& asset) { record = std::static_pointer_cast<const T>(asset); });
}

// Both parameters are taken by value, because the coroutine goes on after the caller's temporaries
// are gone.
Task<> BattleDataAssessor::Load(Source source, Keep keep) {
    // An empty key means that nothing is assigned. The record stays as it is, and no undo step is
    // registered.
    if (source.key.empty()) co_return;
    AnyAsset asset;
    try {
        asset = co_await ShareLoad(source.type, source.load, source.key);
    } catch (const Cancelled&) {
        // A cancelled load is not a broken file, so it must reach the caller instead of being
        // replaced by a default.
        throw;
    } catch (const std::exception& error) {
        log::Error("{}: {}", source.key, error.what());
        // One unreadable file doesn't stop the whole load: the record gets default values, or null
        // for clips and templates.
        asset = source.newValue();
    }
    keep(asset);
    // Calling `keep` with null resets the record, which drops this object's share of the asset.
    un_load_action_list.push_back([keep] { keep(nullptr); });
}

Task<> BattleDataAssessor::LoadAsyncAssets() {
    // If the last load has failed, unload its data before the next attempt.
    if (loading.HasFailed()) UnLoadAssets();
    // `loading` is empty before the first load and after UnLoadAssets. Otherwise the caller gets
    // the task that is already running or done. If `load_round` is 3, this run gets 4; an
    // UnLoadAssets during the run makes it 5, and the run notices the difference.
    if (!loading) loading = LoadAll(++load_round);
    return loading;
}

Task<> BattleDataAssessor::LoadAll(int round) {
    // These loads overlap and may finish in any order, so none may rely on the record of another.
    // A load that needs a record first, such as the sounds named in it, awaits that record within
    // its own function.
    co_await WhenAll({
        Load(camera_parameter_data, camera_parameter_data_obj),
        LoadSounds({default_se_acb_file, finish_camera_acb_file}),
        LoadHitSEList(),
        Load(onomatope_data, onomatope_data_obj),
        Load(number_data, number_data_obj),
        Load(damage_anim_data, damage_anim_data_obj),
        Load(skill_cut_in_data, skill_cut_in_data_obj),
        LoadBattleActionData(),
        LoadSkillScript(),
        LoadHitParticleData(),
        Load(collateral_blown_away_collider, collateral_blown_away_collider_obj),
        Load(enemy_route, enemy_route_obj),
        LoadStatusEffectData(),
        Load(hit_voice_data, hit_voice_data_obj),
        Load(ik_offset_data, ik_offset_data_obj),
        Load(team_attack_skill_data, team_attack_skill_data_obj),
        Load(chara_change_anim_in_data, chara_change_anim_in),
        Load(chara_change_anim_out_data, chara_change_anim_out),
        Load(enemy_action_setting, enemy_action_setting_obj),
        Load(enemy_group_ai_setting, enemy_group_ai_setting_obj),
        Load(enemy_group_ai_list_data, enemy_group_ai_list_data_obj),
        Load(multi_play_enemy_group_ai_list_data, multi_play_enemy_group_ai_list_data_obj),
        Load(battle_face_emotion_data, battle_face_emotion_data_obj),
        LoadBattleCameraShakeSetting(),
        Load(cut_in_canvas_obj, cut_in_canvas),
        Load(battle_area_obj, area_template),
        Load(finish_camera, finish_camera_template),
        Load(cut_in_obj, cut_in),
        LoadBattleStringTable(),
        Load(battle_camera_distance_setting, battle_camera_distance_setting_obj),
        Load(anger_check_data, anger_check_data_obj),
        Load(battle_facial_blend, battle_facial_blend_data),
    });
    // UnLoadAssets may have been called during the load, for example at the scene's end. Then cancel the
    // callers, which would otherwise use data that no longer exists.
    if (round != load_round) throw Cancelled();
    // This has to follow the loads above, as it needs two of their records: the action data for
    // the id, and the damage animations in which the clips of that group are looked up.
    if (battle_action_data_obj) co_await LoadBattleAnimClip(battle_action_data_obj->guard_break_anim_id);
    // The wait for the clips gave UnLoadAssets another chance to run, so the round is checked
    // again before the data counts as loaded.
    if (round != load_round) throw Cancelled();
    loaded = true;
}

void BattleDataAssessor::UnLoadAssets() {
    // The list is taken out before its steps run, so it is empty for the next load and a step that
    // registers another can't disturb the loop.
    for (const Callback<>& un_load : std::exchange(un_load_action_list, {}))
        un_load();
    ClearCutInCanvas();
    if (battle_finish_camera) SceneObject::Remove(&battle_finish_camera->object());
    // An empty task makes the next LoadAsyncAssets start afresh.
    loading = {};
    loaded = false;
    // A run of LoadAll that is still waiting sees the new number and cancels its callers.
    ++load_round;
}

// Returns true if this call has loaded the sheet, even when its sounds are still on their way
// after the wait below. An empty key, a key that was requested before and a failed load give
// false. A repeated request returns at once, even while the first is still loading.
Task<bool> BattleDataAssessor::LoadSEACB(std::string in_acb_addressable_name) {
    if (in_acb_addressable_name.empty() || skill_sound_dic.contains(in_acb_addressable_name)) co_return false;
    // The first sheet registers one undo step for the whole dictionary. That step empties the
    // dictionary, so the first sheet of the next load registers it again.
    if (skill_sound_dic.empty())
        un_load_action_list.push_back([this] {
            // Only a sheet that has loaded has a result to unload.
            for (auto& [key, sheet] : std::exchange(skill_sound_dic, {}))
                if (sheet.Status() == LoadStatus::Succeeded) sheet.Result()->Unload();
        });
    const AssetHandle<CueSheet> sheet = LoadAsset<CueSheet>(in_acb_addressable_name);
    // Stored before the first wait, so that a second request for the same key finds it and doesn't
    // load the sheet twice.
    skill_sound_dic[in_acb_addressable_name] = sheet;
    Task<> sounds;
    try {
        // This takes two stages: the sheet itself is awaited here, while the loading of its sounds
        // is only started and gets its limited wait below.
        sounds = (co_await sheet.WhenLoaded())->Load();
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        log::Error("{}: {}", in_acb_addressable_name, error.what());
        // The failed entry stays in the dictionary, so the sheet isn't tried again before
        // UnLoadAssets, and GetAcbFile returns null for it.
        co_return false;
    }
    // Wait at most a second: the battle can begin without its sounds.
    const double start = Time::UnscaledNow();
    co_await Until([=] { return sounds.IsDone() || Time::UnscaledNow() - start > 0.999; });
    log::Debug("{0} ロード速度 :{1}ms 状態: {2}", in_acb_addressable_name,
               int((Time::UnscaledNow() - start) * 1000), sounds.IsDone() ? "Loaded" : "Loading");
    co_return true;
}

// The waits of the sheets overlap, so the limit of about a second for the sounds doesn't add up
// with the number of sheets. Duplicate addresses do no harm, as LoadSEACB skips a key it knows.
Task<> BattleDataAssessor::LoadSounds(std::vector<std::string> addresses) {
    std::vector<Task<bool>> loads;
    for (const std::string& address : addresses)
        loads.push_back(LoadSEACB(address));
    co_await WhenAll(loads);
}

// A clip that was requested before is skipped without waiting for it, so it may still be loading
// when this returns.
Task<> BattleDataAssessor::LoadBattleAnimClip(std::string in_addressable_name) {
    if (in_addressable_name.empty() || battle_anim_dic.contains(in_addressable_name)) co_return;
    // As with the sounds, the first clip registers the undo step for the whole dictionary.
    if (battle_anim_dic.empty()) un_load_action_list.push_back([this] { battle_anim_dic.clear(); });
    const AssetHandle<AnimationClip> clip = LoadAsset<AnimationClip>(in_addressable_name);
    battle_anim_dic[in_addressable_name] = clip;
    // IsDone also becomes true on failure. The failure is then logged, and GetAnimClip returns
    // null for the clip.
    co_await Until([clip] { return clip.IsDone(); });
    if (clip.Status() == LoadStatus::Failed) log::Error("{} can't be loaded", in_addressable_name);
}

// Loads the clips of every entry in the group, whatever its size: a group with 3 entries requests
// 15 names. Empty names are skipped by the overload above, and an unknown group loads nothing. The
// damage animation record must be loaded first.
Task<> BattleDataAssessor::LoadBattleAnimClip(int in_group_id) {
    std::vector<Task<>> loads;
    for (const DamageAnim& anim : GetDamageAnimList(in_group_id))
        for (const std::string& clip :
             {anim.damage_anim_name_st, anim.damage_anim_name_lp, anim.damage_anim_name_ed,
              anim.down_anim_name_lp, anim.down_anim_name_ed})
            loads.push_back(LoadBattleAnimClip(clip));
    co_await WhenAll(loads);
}

Task<> BattleDataAssessor::LoadSkillScript() {
    // A second pass would register the release of the scripts twice.
    if (skill_script_obj) co_return;
    co_await Load(skill_script, skill_script_obj);
    // Null means that no script is assigned, as an unreadable file would have left an empty table.
    if (!skill_script_obj) co_return;
    // The step holds its own pointer to the table. The step registered by Load runs earlier and
    // clears `skill_script_obj`, so reading the member here would find null.
    un_load_action_list.push_back([table = skill_script_obj] {
        for (const skill::ActiveSkillScript& entry : table->active_skill)
            entry.Release();
    });
}

// Starts the load and returns without waiting. Until the camera has arrived, GetSkillCamera
// returns null for this id. Nothing happens if the id has no camera or the cut-in data isn't
// loaded.
void BattleDataAssessor::LoadSkillCutInCamera(int in_skill_cutIn_id) {
    if (!skill_cut_in_data_obj || skill_cutIn_dic.contains(in_skill_cutIn_id)) return;
    const auto& data = skill_cut_in_data_obj->data;
    const auto camera = std::ranges::find(data, in_skill_cutIn_id, &SkillCameraData::id);
    if (camera != data.end() && !camera->skill_camera_addressable_name.empty())
        LoadCutInCamera(in_skill_cutIn_id, camera->skill_camera_addressable_name).Forget();
}

// The key is taken by value, as the caller doesn't wait and its data may be gone before the load
// ends.
Task<> BattleDataAssessor::LoadCutInCamera(int id, std::string key) {
    const auto camera = co_await LoadAsset<Template>(key).WhenLoaded();
    if (skill_cutIn_dic.empty()) un_load_action_list.push_back([this] { skill_cutIn_dic.clear(); });
    // If the same id was requested twice before its camera arrived, `emplace` keeps the first one.
    skill_cutIn_dic.emplace(id, camera);
}

Task<> BattleDataAssessor::LoadBattleActionData() {
    co_await Load(battle_action_data, battle_action_data_obj);
    // The keys of these sounds are in the record, so it has to be loaded first.
    if (battle_action_data_obj)
        co_await LoadSounds(
            {battle_action_data_obj->fear_se_asset_key, battle_action_data_obj->guard_break_se_asset_key});
}

Task<> BattleDataAssessor::LoadHitSEList() {
    co_await Load(hit_se_data, hit_se_data_obj);
    std::vector<std::string> sheets;
    // Several hits may name the same sheet; LoadSEACB loads it once.
    for (const HitSE& sound : OrEmpty(hit_se_data_obj).data)
        sheets.push_back(sound.cue_sheet_asset_key);
    co_await LoadSounds(sheets);
}

Task<> BattleDataAssessor::LoadStatusEffectData() {
    co_await Load(status_effect_data, status_effect_data_obj);
    std::vector<std::string> sheets;
    for (const StatusEffectDirectData& effect : OrEmpty(status_effect_data_obj).data)
        sheets.push_back(effect.acb_addressable_name);
    co_await LoadSounds(sheets);
}

Task<> BattleDataAssessor::LoadHitParticleData() {
    // GetHitParticleAddressableName calls this for each request, so it returns early once the
    // record is there.
    if (hit_particle_data_obj) co_return;
    co_await Load(hit_particle_data, hit_particle_data_obj);
    // The keys of both guard effects come from the record that has just been loaded.
    co_await Load<Template>(GetGuardParticleData().asset_key, gurd_particle);
    co_await Load<Template>(GetGuardBreakParticleData().asset_key, gurd_break_particle);
}

Task<> BattleDataAssessor::LoadBattleCameraShakeSetting() {
    co_await Load(battle_camera_shake_setting, battle_camera_shake_setting_obj);
    // Load the camera noise for all shake strengths, as the player may change the strength during the battle.
    std::vector<Task<>> noises;
    // Indexing the dictionary creates an empty entry, which the load fills later through a
    // reference. A shake without noise keeps null there, and GetCameraBaseNoise returns null for
    // it just as for an unknown id.
    for (const auto& group : OrEmpty(battle_camera_shake_setting_obj).group_datas)
        for (const BattleCameraShakeSettingData& shake : group.data)
            noises.push_back(Load(shake.base_noise, camera_shake_noise_setting_dic[shake.id]));
    co_await WhenAll(noises);
}

Task<> BattleDataAssessor::LoadBattleStringTable() {
    const Ref<LocalizeManager> texts = LocalizeManager::instance();
    if (!texts) co_return;
    for (const std::string& table : load_string_table_name_list)
        co_await texts->LoadStringTableAsync(table);
    // The step copies the names, so it unloads the same tables even if the member list changes in
    // the meantime. It asks for the manager again, because that may be gone by the time of
    // unloading.
    un_load_action_list.push_back([tables = load_string_table_name_list] {
        if (const Ref<LocalizeManager> texts = LocalizeManager::instance())
            for (const std::string& table : tables)
                texts->UnloadStringTable(table);
    });
}

// Hits

const HitSE* BattleDataAssessor::GetHitSEData(int in_hit_se_id) const {
    return Find(OrEmpty(hit_se_data_obj).data, &HitSE::id, in_hit_se_id);
}

// An index and an id are converted into each other by this function and the next. Both depend on
// the order of the loaded table, so an index has a meaning only for the same data.
int BattleDataAssessor::GetHitSEDataIndex(int in_hit_se_id) const {
    return IndexOf(OrEmpty(hit_se_data_obj).data, &HitSE::id, in_hit_se_id);
}

int BattleDataAssessor::GetHitSEDataId(int in_index) const {
    return IdAt(OrEmpty(hit_se_data_obj).data, &HitSE::id, in_index);
}

const HitVoice* BattleDataAssessor::GetHitVoiceData(int in_id) const {
    return OrEmpty(hit_voice_data_obj).GetHitVoice(in_id);
}

int BattleDataAssessor::GetHitVoiceDataIndex(int in_id) const {
    return OrEmpty(hit_voice_data_obj).GetHitVoiceDataIndex(in_id);
}

int BattleDataAssessor::GetHitVoiceDataId(int in_index) const {
    return OrEmpty(hit_voice_data_obj).GetHitVoiceDataId(in_index);
}

// Waits for the particle data itself, so it can be called before LoadAll has finished. An unknown
// id gives an empty name.
Task<std::string> BattleDataAssessor::GetHitParticleAddressableName(int in_id) {
    co_await LoadHitParticleData();
    const auto* hit = Find(OrEmpty(hit_particle_data_obj).data, &PlayHitParticleData::id, in_id);
    co_return hit ? hit->asset_key : "";
}

// Tries three names in order: the hit's own critical effect, the default critical effect, then the
// plain effect. A hit without its own one gets the default if that is set, and so does an unknown
// id. The plain name is fetched first because that call also loads the record read afterwards.
Task<std::string> BattleDataAssessor::GetCriticalDamageParticleAddressableName(int in_id) {
    const std::string plain = co_await GetHitParticleAddressableName(in_id);
    const HitParticleData& hits = OrEmpty(hit_particle_data_obj);
    const auto* hit = Find(hits.data, &PlayHitParticleData::id, in_id);
    if (hit && !hit->override_critical_asset_key.empty()) co_return hit->override_critical_asset_key;
    co_return hits.default_critical_damage.empty() ? plain : hits.default_critical_damage;
}

// The index is turned into an id before the wait for the particle data, so the table must already
// be loaded when this is called. The same holds for the critical variant below.
Task<std::string> BattleDataAssessor::GetHitParticleAddressableNameFromIndex(int in_index) {
    return GetHitParticleAddressableName(GetHitParticleDataId(in_index));
}

Task<std::string> BattleDataAssessor::GetCriticalDamageParticleAddressableNameFromIndex(int in_index) {
    return GetCriticalDamageParticleAddressableName(GetHitParticleDataId(in_index));
}

int BattleDataAssessor::GetHitParticleDataId(int in_index) const {
    return IdAt(OrEmpty(hit_particle_data_obj).data, &PlayHitParticleData::id, in_index);
}

int BattleDataAssessor::GetHitParticleDataIndex(int in_id) const {
    return IndexOf(OrEmpty(hit_particle_data_obj).data, &PlayHitParticleData::id, in_id);
}

PlayGuardParticleData BattleDataAssessor::GetGuardParticleData() const {
    return OrEmpty(hit_particle_data_obj).defense_gurd_particle;
}

PlayGuardParticleData BattleDataAssessor::GetGuardBreakParticleData() const {
    return OrEmpty(hit_particle_data_obj).guard_break_particle;
}

// Returns null if the template isn't loaded. The place is relative to `parent`, so the effect
// moves along with it.
static Ref<SceneObject> CreateAt(const std::shared_ptr<const Template>& effect, SceneObject& parent,
                                 const PlayGuardParticleData& place) {
    if (!effect) return nullptr;
    SceneObject& made = effect->Instantiate(parent);
    made.transform.SetLocalPosition(place.position);
    made.transform.SetLocalRotation(place.rotation);
    return &made;
}

Ref<SceneObject> BattleDataAssessor::CreateGuardParticle(SceneObject& in_parent) const {
    return CreateAt(gurd_particle, in_parent, GetGuardParticleData());
}

Ref<SceneObject> BattleDataAssessor::CreateGuardBreakParticle(SceneObject& in_parent) const {
    return CreateAt(gurd_break_particle, in_parent, GetGuardBreakParticleData());
}

Ref<CollateralBlownAwayCollider>
BattleDataAssessor::CreateCollateralBlownAwayCollider(SceneObject& in_parent) const {
    if (!collateral_blown_away_collider_obj) return nullptr;
    return collateral_blown_away_collider_obj->Instantiate(in_parent).Get<CollateralBlownAwayCollider>();
}

std::shared_ptr<const CueSheet>
BattleDataAssessor::GetAcbFile(const std::string& in_acb_addressable_name) const {
    // Null also while the sheet is still loading; this never starts a load.
    return Loaded(skill_sound_dic, in_acb_addressable_name);
}

// Picks one word of the group at random, so repeated hits can show different words. The pointer
// leads into the loaded record and is valid until that is unloaded.
const Onomatope* BattleDataAssessor::GetOnomatope(int in_group_id) const {
    std::vector<const Onomatope*> group;
    for (const Onomatope& word : OrEmpty(onomatope_data_obj).data)
        if (word.group_id == in_group_id) group.push_back(&word);
    // The check for an empty group comes first, as there is no index to draw from zero words. With
    // 3 words, the index is 0, 1 or 2.
    if (!group.empty()) return group[size_t(Random::Below(int(group.size())))];
    log::Error("指定したgroup_idがOnomatopeDataに設定されいません group_id -> {}", in_group_id);
    return nullptr;
}

// Animations and faces

std::vector<DamageAnim> BattleDataAssessor::GetDamageAnimList(int in_group_id) const {
    // The entries are copied, so the result stays usable after the record is unloaded. An unknown
    // group gives an empty list.
    std::vector<DamageAnim> group;
    std::ranges::copy_if(OrEmpty(damage_anim_data_obj).data, std::back_inserter(group),
                         [=](const DamageAnim& anim) { return anim.group_id == in_group_id; });
    return group;
}

// Takes the first entry of the given size. If the group has none, the result is a default
// DamageAnim, not an entry of another size.
DamageAnim BattleDataAssessor::GetDamageAnimList(int in_group_id, PawnSize in_size) const {
    const std::vector<DamageAnim> group = GetDamageAnimList(in_group_id);
    const auto anim = std::ranges::find(group, in_size, &DamageAnim::size);
    // Returned by value, because `group` is a local copy that ends with this function.
    return anim == group.end() ? DamageAnim() : *anim;
}

Curve BattleDataAssessor::GetDamageAnimBlendCurve() const { return OrEmpty(damage_anim_data_obj).blend; }

float BattleDataAssessor::GetDamageAnimBlendInNormalizedTime() const {
    return OrEmpty(damage_anim_data_obj).blend_in_normalized_time;
}

float BattleDataAssessor::GetDamageAnimBlendOutNormalizedTime() const {
    return OrEmpty(damage_anim_data_obj).blend_out_normalized_time;
}

float BattleDataAssessor::GetDamageAnimBlendOutTime() const {
    return OrEmpty(damage_anim_data_obj).blend_out_time;
}

ClipPtr BattleDataAssessor::GetAnimClip(const std::string& in_addressable_name) const {
    // LoadBattleAnimClip must have finished for this name; otherwise the result is null.
    return Loaded(battle_anim_dic, in_addressable_name);
}

// The id and both sizes must match exactly. There is no fallback to a similar size, so callers
// must handle null.
const PawnOffset* BattleDataAssessor::GetIKOffset(int in_id, PawnSize in_attack_size,
                                                  PawnSize in_defense_size) const {
    for (const PawnOffset& offset : OrEmpty(ik_offset_data_obj).offset_data)
        if (offset.id == in_id && offset.attack_size == in_attack_size &&
            offset.defense_size == in_defense_size)
            return &offset;
    return nullptr;
}

std::shared_ptr<const Battle::CharacterFacialData>
BattleDataAssessor::GetCharacterFacialData(int in_key) const {
    return OrEmpty(battle_face_emotion_data_obj).Find(in_key);
}

float BattleDataAssessor::GetFacialBlendTime(BattleFacialBlendData::Type in_type) const {
    return OrEmpty(battle_facial_blend_data).GetBlendTime(in_type);
}

float BattleDataAssessor::GetFacialBlendTime() const {
    const Ref<BattleManager> battle = BattleManager::instance();
    // The blend time of the finish camera applies while a last hit is being staged. Without a
    // BattleManager, the default one is used.
    return GetFacialBlendTime(battle && battle->last_hit_direction->is_last_hit_direction
                                  ? BattleFacialBlendData::Type::FinishCamera
                                  : BattleFacialBlendData::Type::Default);
}

// Cameras

CameraParameters BattleDataAssessor::GetCameraParameters(int index) const {
    const auto& list = OrEmpty(camera_parameter_data_obj).camera_parameter_list;
    // With three entries, the indices 0 to 2 read the list, while 3 or -1 gives
    // `default_camera_parameter`. An unloaded record counts as an empty list.
    return index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : default_camera_parameter;
}

const IntervalLockOnCameraParameter* BattleDataAssessor::GetIntervalLockOnCameraParameter() const {
    // Unlike GetCameraParameters, this has no default: null tells the caller that the record isn't
    // loaded.
    return camera_parameter_data_obj ? &camera_parameter_data_obj->interval_lock_on_camera_parameter
                                     : nullptr;
}

std::optional<BattleCameraDistanceSetting::CameraRigRadius>
BattleDataAssessor::GetCameraRigRadius(int in_enemy_count) const {
    // An empty result means that no distance setting is loaded.
    if (!battle_camera_distance_setting_obj) return {};
    return battle_camera_distance_setting_obj->GetCameraRigRadius(in_enemy_count);
}

const Curve* BattleDataAssessor::GetCameraRigRadiusBlendTime() const {
    return battle_camera_distance_setting_obj ? &battle_camera_distance_setting_obj->blend_time : nullptr;
}

std::optional<BattleCameraShakeSettingData>
BattleDataAssessor::GetBattleCameraShakeSettingData(int in_id) const {
    return OrEmpty(battle_camera_shake_setting_obj).GetData(in_id);
}

std::shared_ptr<const CameraNoise> BattleDataAssessor::GetCameraBaseNoise(int in_id) const {
    const auto noise = camera_shake_noise_setting_dic.find(in_id);
    return noise == camera_shake_noise_setting_dic.end() ? nullptr : noise->second;
}

std::shared_ptr<const Template> BattleDataAssessor::GetSkillCamera(int in_skill_cutIn_id) const {
    const auto camera = skill_cutIn_dic.find(in_skill_cutIn_id);
    return camera == skill_cutIn_dic.end() ? nullptr : camera->second;
}

// Tells whether the cut-in is listed, not whether its camera is ready: GetSkillCamera can still
// return null for the same id.
bool BattleDataAssessor::IsSkillCutInCamera(int in_skill_cutIn_id) const {
    return Find(OrEmpty(skill_cut_in_data_obj).data, &SkillCameraData::id, in_skill_cutIn_id);
}

// The first call creates the canvas, and later calls reuse it until ClearCutInCanvas removes it.
// Returns null if the template isn't loaded.
Ref<SceneObject> BattleDataAssessor::GetCutInCanvasTransform() {
    if (!cut_in_canvas_component) {
        if (!cut_in_canvas) return nullptr;
        cut_in_canvas_component = cut_in_canvas->Instantiate(*object().scene()).Get<CutInCanvasComponent>();
    }
    return cut_in_canvas_component->canvas_trans;
}

// Creates the battle area when it is first requested and returns the same one afterwards, or null
// as long as there is no template.
Ref<BattleArea> BattleDataAssessor::GetBattleArea() {
    if (!battle_area && area_template)
        battle_area = area_template->Instantiate(*object().scene()).Get<BattleArea>();
    return battle_area;
}

// One camera serves every finish and is created at the first. Without its template, the call does
// nothing.
void BattleDataAssessor::EnableFinishCamera(int in_id, glm::vec3 in_place, glm::quat in_rotation) {
    if (!battle_finish_camera) {
        if (!finish_camera_template) return;
        battle_finish_camera =
            finish_camera_template->Instantiate(*object().scene()).Get<BattleFinishCamera>();
    }
    // The camera still stands where the previous finish left it, so it is moved before it is
    // enabled.
    battle_finish_camera->transform().SetPosition(in_place);
    battle_finish_camera->transform().SetRotation(in_rotation);
    battle_finish_camera->EnableFinishCamera(in_id, battle_finish_camera->object());
}

void BattleDataAssessor::DisableFinishCamera() {
    if (battle_finish_camera) battle_finish_camera->DisableFinishCamera();
}

void BattleDataAssessor::ClearCutInCanvas() {
    if (cut_in_canvas_component) SceneObject::Remove(&cut_in_canvas_component->object());
    // Reset so that the next GetCutInCanvasTransform creates a new canvas instead of using the
    // removed one.
    cut_in_canvas_component = nullptr;
}

// Enemies

const EnemyRouteData* BattleDataAssessor::GetEnemyRoute(int in_route_id) const {
    // Null if the route is unknown or the routes aren't loaded.
    return Find(OrEmpty(enemy_route_obj).data, &EnemyRouteData::route_id, in_route_id);
}

std::vector<AttackConditionType> BattleDataAssessor::GetCheckAttackConditionList() const {
    return OrEmpty(enemy_action_setting_obj).check_attack_condition_list;
}

EnemyAttackActionData BattleDataAssessor::GetEnemyAttackActionList(int in_generate_id,
                                                                   int in_enemy_id) const {
    return OrEmpty(enemy_action_setting_obj).GetAttackActionList(in_generate_id, in_enemy_id);
}

std::optional<EnemyGroupAISettingData>
BattleDataAssessor::GetEnemyGroupAISetting(int in_generate_id, bool is_default_data) const {
    return OrEmpty(enemy_group_ai_setting_obj).GetSettingData(in_generate_id, is_default_data);
}

GoadData BattleDataAssessor::GetGoadData() const { return OrEmpty(enemy_group_ai_setting_obj).goad_data; }

// Creates a new object at each call, without a parent. The single-player and multiplayer getters
// below differ only in the list they pass. If the object can't be created, the error is logged and
// the result is null, which callers must expect.
static Task<Ref<EnemyGroupAI>> CreateGroupAI(std::shared_ptr<const EnemyGroupAIListData> list,
                                             int generate_id) {
    // The key is copied, as the error message needs it after the wait, when the record may have
    // been unloaded.
    const std::string key = OrEmpty(list).GetEnemyGroupAIData(generate_id).asset_key;
    const Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(key, nullptr);
    if (made) co_return made->Get<EnemyGroupAI>();
    log::Error("{}のオブジェクトのロードに失敗しました。", key);
    co_return nullptr;
}

Task<Ref<EnemyGroupAI>> BattleDataAssessor::GetEnemyGroupAI(int in_generate_id) {
    return CreateGroupAI(enemy_group_ai_list_data_obj, in_generate_id);
}

Task<Ref<EnemyGroupAI>> BattleDataAssessor::GetMultiPlayEnemyGroupAI(int in_generate_id) {
    return CreateGroupAI(multi_play_enemy_group_ai_list_data_obj, in_generate_id);
}

// Returns a share in the check, so a caller that keeps it can go on using it after UnLoadAssets.
std::shared_ptr<const Battle::AngerCheck> BattleDataAssessor::GetAngerCheckData(int in_id) const {
    for (auto& check : OrEmpty(anger_check_data_obj).data)
        if (check->id == in_id) return check;
    return nullptr;
}

}
