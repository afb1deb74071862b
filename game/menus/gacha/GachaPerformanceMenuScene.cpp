#include "game/menus/gacha/GachaPerformanceMenuScene.h"

#include "engine/animation/Sequence.h"
#include "engine/ui/Label.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/DebugSwitches.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/gacha/GachaBikeLight.h"
#include "game/menus/gacha/GachaMoveBackground.h"
#include "game/menus/gacha/GachaMoveNameTag.h"
#include "game/menus/styles/StylePreview.h"
#include "game/ui/CustomButton.h"
#include "game/ui/Digits.h"

namespace solvane {

using debug_sub_menu::gacha_load_check;
using debug_sub_menu::GachaCheck;

static constexpr const char* CONTROLLER_NAME = "GachaPerformance";
static constexpr const char* musicSheet = "Sound/bgm_gacha";
static constexpr const char* soundSheet = "Sound/gacha";

// Returns the name of the camera shot in which a UR style appears. Some UR styles have no such shot: Play
// then does nothing.
static std::string EntranceOf(int style_id) {
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(style_id);
    return fmt::format("Gacha_09_02 _TL_c{}_{}", style ? style->another_character_id() : 0, style_id);
}

Task<> GachaPerformanceMenuScene::Begin() {
    // Block the back key during the animation. The callback is removed with this scene.
    AndroidBackKeyManager::instance()->AddEvent(
        {this, [] { UIManager::instance()->ShowInoperableMessage(); }});
    if (const auto parameter = MenuManager::instance()->GetSceneInitParameter<InitParameter>())
        drawnStyles_ = parameter->_gacha_result_data.gacha_style_result_data_list;
    std::erase_if(drawnStyles_, [](const StyleResultData& drawn) {
        return !MasterDataAccessor::instance()->GetStyleMaster(drawn.style_id);
    });
    log::Info("GACHA LOAD TYPE:{}", EnumName(gacha_load_check()));
    if (drawnStyles_.empty() || gacha_load_check() == GachaCheck::NO_ALL) co_return Close();
    _any_input_button->AddClickEvent({this, [this] { is_tapped_ = true; }});
    _skip_button->AddClickEvent({this, [this] { skipSource_.request_stop(); }});
    co_await Load();
    Open();
    PlayMusic("sv_bgm_gacha", musicSheet);
    SetControllerData();
    // Don't use `co_await show`, which throws if the animation fails or the player skips it: the scene must
    // close in any case.
    const Task<> show = Perform();
    co_await Until([show] { return show.IsDone(); });
    _skip_button->object().SetActive(false);
    Close();
}

void GachaPerformanceMenuScene::SetControllerData() {
    auto data = ControllerData::New(KeyGuideType::None, CONTROLLER_NAME);
    data->SetUICommonButton(ControllerData::UICommonType::Decide, _any_input_button);
    data->SetUICommonButton(ControllerData::UICommonType::Sort, _skip_button, &_skip_button->object());
    data->SetFinished();
}

void GachaPerformanceMenuScene::OnFrame() {
    if (face_) face_->Update(Time::Delta());
}

void GachaPerformanceMenuScene::OnRemove() {
    if (const auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(CONTROLLER_NAME);
    // Unload only the sounds: the music continues until other music replaces it.
    if (const auto sound = SoundManager::instance()) sound->UnloadCRI(soundSheet);
    field_.Unload().Forget();
    MenuSceneBase::OnRemove();
}

// Loads everything except the models of the drawn characters in advance, so that there are no pauses between
// the camera shots.
Task<> GachaPerformanceMenuScene::Load() {
    for (const char* table : {"GachaCutin", "StyleName", "CharacterName"})
        co_await LocalizeManager::instance()->LoadStringTableAsync(table);
    for (const char* sheet : {musicSheet, soundSheet})
        SoundManager::instance()->LoadCRI(sheet);
    co_await _move_background->Load();
    for (const StyleResultData& drawn : drawnStyles_)
        rarities_.push_back(MasterDataAccessor::instance()->GetStyleMaster(drawn.style_id)->rarity);
    hints_.emplace(_ratio_data_list, rarities_);
    for (size_t i = 0; i < drawnStyles_.size() && gacha_load_check() == GachaCheck::CHARA_FIRST; ++i)
        co_await LoadCharacter(drawnStyles_[i].style_id);

    std::set<std::string> shots = {"Gacha_1_1",
                                   "Gacha_2_1",
                                   "Gacha_3_1",
                                   "Gacha_6_1",
                                   "Gacha_7_2",
                                   "Gacha_10_1",
                                   drawnStyles_.size() == 1 ? "Gacha_7_3" : "Gacha_7_1",
                                   fmt::format("Gacha_4_{}", hints_->flow_4_pattern)};
    for (size_t i = 0; i < drawnStyles_.size(); ++i) {
        if (const int pattern = hints_->PromotionPattern(i)) shots.insert(fmt::format("Gacha_8_{}", pattern));
        if (rarities_[i] < GachaHints::UR) continue;
        shots.insert("Gacha_9_1");
        shots.insert(EntranceOf(drawnStyles_[i].style_id));
    }
    for (const std::string& shot : shots) {
        AddShot(shot);
        co_await NextFrame();
    }
    if (gacha_load_check() == GachaCheck::NO_BG) co_return;
    field_ = LoadScene("3dbg_9001_321_01_gacha");
    co_await field_.WhenOpened();
}

void GachaPerformanceMenuScene::AddShot(const std::string& key) {
    const auto shot = AuthoredTemplate::Find(key);
    if (!shot) return;
    // The shot stays inactive until it is played.
    SceneObject& place = _sequence_root->AddChild(key);
    place.SetActive(false);
    shot->Instantiate(place);
}

// Playing the animation, one camera shot after another

ModelStage& GachaPerformanceMenuScene::stage() const { return _preview->object().GetRequired<ModelStage>(); }

Task<> GachaPerformanceMenuScene::Perform() {
    const std::vector<int> hint = {hints_->flow_2_rarity}, lights = hints_->style_rarity_list;
    // Load the first character now, so that it is ready when it must appear.
    if (gacha_load_check() != GachaCheck::NO_CHARA) _preview->Show(drawnStyles_[0].style_id);
    co_await Play("Gacha_1_1");
    PlaySound(fmt::format("se_gacha_hint_{}", hint[0]));
    co_await Play("Gacha_2_1", hint);
    co_await Play("Gacha_3_1", hint);
    co_await Play(fmt::format("Gacha_4_{}", hints_->flow_4_pattern), hint);
    co_await Play("Gacha_6_1", hint);
    co_await Play(lights.size() == 1 ? "Gacha_7_3" : "Gacha_7_1", lights);
    co_await Play("Gacha_7_2", {lights[0]});
    for (size_t i = 0; i < drawnStyles_.size(); ++i)
        co_await Reveal(i);
}

Task<> GachaPerformanceMenuScene::Play(std::string key, std::vector<int> lights) {
    if (!_sequence_root->Find(key)) co_return;
    Show(key, lights);
    const auto sequence = shot_->GetInChildren<SequencePlayer>();
    is_tapped_ = false;
    co_await Until([this, sequence] { return is_tapped_ || !sequence->IsPlaying(); },
                   skipSource_.get_token());
}

void GachaPerformanceMenuScene::Show(const std::string& key, const std::vector<int>& lights) {
    // Hide the previous camera shot only now, so that the screen isn't empty between two shots.
    if (shot_) shot_->SetActive(false);
    shot_ = _sequence_root->Find(key);
    // Shots with an object "AtHead" show the face of the character that the player has won, without the scene
    // `field_`. All other shots show that scene.
    SceneObject* eyes = shot_->Find("AtHead");
    if (eyes) eyes->transform.SetLocalPosition({0, _preview->HeadHeight().value_or(1.4f), 0});
    if (engine::Scene* field = field_.IsValid() ? field_.scene() : nullptr)
        for (const auto& root : field->Roots())
            root->SetActive(!eyes);
    shot_->SetActive(true);
    if (const auto group = shot_->GetInChildren<GachaBikeLightGroup>()) group->SetLight(lights);
    shot_->GetInChildren<SequencePlayer>()->Play();
}

Task<> GachaPerformanceMenuScene::Reveal(size_t number) {
    const StyleResultData drawn = drawnStyles_[number];
    const int rarity = rarities_[number];
    if (number > 0) co_await _flash->PlayToEnd("In");
    co_await LoadCharacter(drawn.style_id);
    if (number > 0) _flash->Play("Out");
    if (const int pattern = hints_->PromotionPattern(number)) {
        // Play the light's sound here only for pattern 1. Shots with other patterns play the sound
        // themselves, when their light changes.
        if (pattern == 1) PlaySound(fmt::format("se_gacha_light_{}", rarity));
        co_await Play(fmt::format("Gacha_8_{}", pattern), {rarity});
    }
    if (rarity == GachaHints::UR) {
        if (gacha_load_check() != GachaCheck::NO_VOICE)
            stage().Say(SoundManager::SystemVoiceType::GachaCutin);
        _flow_9_1_text_appear_fade->_label->text =
            LocalizeManager::instance()->GetLocalizedString("GachaCutin", std::to_string(drawn.style_id));
        _flow_9_1->SetActive(true);
        co_await Play("Gacha_9_1", {rarity});
        _flow_9_1->SetActive(false);
        co_await Play(EntranceOf(drawn.style_id), {rarity});
    }
    co_await Introduce(drawn, rarity);
}

Task<> GachaPerformanceMenuScene::LoadCharacter(int style_id) {
    face_ = nullptr;
    if (gacha_load_check() == GachaCheck::NO_CHARA) co_return;
    _preview->Show(style_id);
    // Wait for the character, but at most this many seconds: a character that fails to load must not keep the
    // others from appearing.
    constexpr double patience = 10;
    const double end = Time::UnscaledNow() + patience;
    co_await Until([this, end] { return stage().GetMotionPlayer() || Time::UnscaledNow() > end; },
                   skipSource_.get_token());
    if (stage().GetMotionPlayer()) ShowFace(style_id);
}

void GachaPerformanceMenuScene::ShowFace(int style_id) {
    const auto master = MasterDataAccessor::instance();
    const auto action = master->GetGachaStyleActionMasterData(style_id);
    if (!action) return;
    const auto faces = _face_emotion_data_ref->Find(master->GetStyleMaster(style_id)->another_character_id());
    face_ = Make<FacialBlender>(*stage().Model(), faces.get(), std::vector{action->faceId});
    face_->Play(action->faceId);
}

// Shows the style with its name and the items that came with it, until the player taps.
Task<> GachaPerformanceMenuScene::Introduce(StyleResultData drawn, int rarity) {
    PlaySound(fmt::format("se_gacha_appear_{}", rarity));
    _flash->Play("Out");
    _move_background->object().SetActive(true);
    _move_background->SetRarityBackgroundSprite(rarity);
    _move_background->Play();
    _name_tag->object().SetActive(true);
    _name_tag->SetNew(drawn.is_new);
    _name_tag->SetData(drawn.style_id, drawn.piece.itemNum, drawn.amulet.itemNum);
    _name_tag->PlayAnim();
    Show("Gacha_10_1", {rarity});
    is_tapped_ = false;
    co_await Until([this] { return is_tapped_; }, skipSource_.get_token());
    _name_tag->object().SetActive(false);
    _move_background->object().SetActive(false);
}

void GachaPerformanceMenuScene::PlaySound(const std::string& cue) {
    SoundManager::instance()->PlayCRI(cue, soundSheet, false);
}

}
