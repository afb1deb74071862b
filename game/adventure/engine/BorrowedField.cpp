#include "game/adventure/engine/BorrowedField.h"

#include "game/adventure/player/BacckGroundAnimationParameter.h"
#include "game/battle/flow/BattleSetup.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/ObjectManager.h"

namespace solvane {

static const BattleBGMData story_music = {"Sound/bgm_event_no_sd", "sv_bgm_event_no_sd"};

// The music that a story has left playing at its end (`piece`), and the music from before that story.
struct LeftMusic {
    BattleMusic before;
    AudioMiddlewareManager::PlayingInfo piece;
};
static RunLocal<LeftMusic> left_music;

static Ref<BackgroundNpcManager> Crowd() {
    const auto hud = PlayerUI::instance();
    return hud && hud->owner ? hud->owner->background_npc_manager : nullptr;
}

BorrowedField::BorrowedField(Callback<> in_back_key) : back_key(std::move(in_back_key)) {
    using Input = SolvaneActionsAssessor;
    keep_action_map_id = Input::instance()->SetCurrentActionMap(Input::ActionMapID::ADV);
    AndroidBackKeyManager::instance()->AddEvent(back_key);
    if (const auto hud = PlayerUI::instance(); hud && hud->world_space_ui)
        if (SceneObject& layer = hud->world_space_ui->object(); layer.ActiveSelf()) {
            world_space_ui = &layer;
            layer.SetActive(false);
        }
    if (const auto objects = ObjectManager::instance())
        for (const auto& member : objects->GetObjectGroup(ObjectGroup::Player))
            if (member && !member->object().ActiveSelf()) hidden_before.emplace_back(&member->object());
    if (!GameDataAccessor::instance()->system->current_quest.empty()) HideCrowd();
}

void BorrowedField::PlayOrTakeOverMusic() {
    if (std::exchange(has_music, true)) return;
    const bool is_kept = std::exchange(GameDataAccessor::instance()->temp->is_adv_keep_bgm, false);
    if (is_kept && left_music->piece == SoundManager::instance()->GetPlayingInfo())
        music = left_music->before;
    else
        music.Play(story_music);
}

void BorrowedField::Hide(SceneObject* object) {
    if (!object || !object->ActiveSelf()) return;
    hidden_objects.emplace_back(object);
    object->SetActive(false);
}

void BorrowedField::LookThrough(Camera& camera) {
    const auto hud = PlayerUI::instance();
    if (!hud || !hud->camera_controller) return;
    const CameraController& field = *hud->camera_controller;
    camera.CopyLayersAndBackground(*field.main_camera);
    Hide(&field.main_camera->object());
    Hide(field.GetLockOnCamera());
    if (const auto background = BacckGroundAnimationParameter::instance()) background->SetMainCamera(&camera);
}

void BorrowedField::HideCrowd() {
    const auto crowd = Crowd();
    if (!crowd || is_crowd_hidden) return;
    crowd->DissembleObject();
    crowd->SetCreateEnables(false);
    is_crowd_hidden = true;
}

void BorrowedField::HideObjects(const Ref<FieldObject>& talker) const {
    const bool is_seen = talker && talker->object().ActiveSelf();
    SystemUtility::SetTagObjectActive(GameDefine::FIELD_OBJECT_TAG, false);
    if (is_seen) talker->object().SetActive(true);
}

void BorrowedField::HideCharacters() {
    are_characters_hidden = true;
    HideCrowd();
    if (const auto objects = ObjectManager::instance()) objects->SetObjectsActive(false);
}

BorrowedField::~BorrowedField() {
    if (const auto background = BacckGroundAnimationParameter::instance()) background->ResetMainCamera();
    for (const auto& object : hidden_objects)
        if (object) object->SetActive(true);
    // Show the field's characters again, because the story may have hidden them. Only party members that were
    // hidden before the story (`hidden_before`) stay hidden.
    if (const auto objects = ObjectManager::instance()) objects->SetObjectsActive(true);
    for (const auto& object : hidden_before)
        if (object) object->SetActive(false);
    SystemUtility::SetTagObjectActive(GameDefine::FIELD_OBJECT_TAG, true);
    if (const auto crowd = Crowd(); crowd && is_crowd_hidden) crowd->SetCreateEnables(true);
    if (world_space_ui) world_space_ui->SetActive(true);
    if (const auto sound = SoundManager::instance(); sound && has_music) {
        if (GameDataAccessor::instance()->temp->is_adv_keep_bgm)
            *left_music = {music, sound->GetPlayingInfo()};
        else
            music.Restore(story_music);
    }
    if (const auto keys = AndroidBackKeyManager::instance()) keys->RemoveEvent(back_key);
    if (const auto input = SolvaneActionsAssessor::instance()) input->SetCurrentActionMap(keep_action_map_id);
}

}
