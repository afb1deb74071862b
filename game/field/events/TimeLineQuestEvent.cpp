/*
 * Plays a cut scene as a quest step. StartEvent waits for the field, covers the screen if asked
 * and loads the scene while it is inactive. Play then puts the scene in place of the field's
 * characters, camera and HUD. EndEvent and Exit both go through RestoreField, which undoes what
 * Play did and may run twice.
 */
#include "game/field/events/TimeLineQuestEvent.h"

#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/adventure/engine/BorrowedField.h"
#include "game/adventure/engine/StoryFailure.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/FieldStory.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/DemoControls.h"

namespace solvane {

TimeLineQuestEvent::TimeLineQuestEvent() = default;
TimeLineQuestEvent::~TimeLineQuestEvent() = default;

Task<> TimeLineQuestEvent::Load() {
    for (const char* table : {"DemoCutScene", "CharacterName"})
        co_await LocalizeManager::instance()->LoadStringTableAsync(table);
    const auto made = co_await SystemUtility::CreateAssetObject(addresable_name, nullptr);
    playable_director = made ? made->Get<SequencePlayer>() : nullptr;
    // Hide the scene until `Play`.
    if (made) made->SetActive(false);
    if (playable_director && !IsDestroyed()) co_return;
    // Nothing will use the loaded object on either path, so it is removed before throwing.
    // Destruction is tested first, so that an abandoned event counts as cancelled and not as a
    // missing scene.
    SceneObject::Remove(made.Get());
    if (IsDestroyed()) throw Cancelled();
    throw Error("there is no scene {} to play", addresable_name);
}

Task<> TimeLineQuestEvent::StartEvent() {
    co_await FieldStory::WaitForField();
    if (IsDestroyed()) throw Cancelled();
    // Cover the screen first, so that the player doesn't see the field's characters vanish.
    if (start_fade_out) co_await UIManager::instance()->Cover();
    // Load removes its object before it throws, so every attempt starts afresh. If the player
    // declines to try again, the event is cancelled.
    while (!co_await StoryFailure::Succeeds(Load()))
        if (!co_await StoryFailure::AskToTryAgain()) throw Cancelled();
    // If the check for voices fails, the scene plays without them.
    co_await StoryFailure::Succeeds(AdventureDownloadVoice::CheckAdvVoiceDL(nullptr));
    if (!IsDestroyed()) Play();
}

void TimeLineQuestEvent::Play() {
    SceneObject& scene = playable_director->object();
    menu = Make<TimeLineMenu>(playable_director);
    // The callback points to the menu, so the menu has to be made first.
    field = std::make_unique<BorrowedField>(Callback<>(menu.Get(), &TimeLineMenu::PushPauseButton));
    field->HideObjects(nullptr);
    field->HideCharacters();
    scene.SetActive(true);
    if (const auto view = scene.GetInChildren<DemoCameraController>()) field->LookThrough(*view->demoCamera);
    if (const auto hud = PlayerUI::instance()) {
        hud->Out();
        // `Out` takes some frames, but the HUD has to be hidden at once.
        hud->SetCanvasEnabled(false);
    }
    SoundManager::instance()->ReloadSoundVolume();
    playable_director->Play();
    menu->Begin().Forget();
}

void TimeLineQuestEvent::RestoreField() {
    menu = nullptr;
    if (playable_director) SceneObject::RemoveNow(&playable_director->object());
    // A non-null `field` marks that Play has run. Clearing it here lets the HUD return only once
    // when Exit follows EndEvent, and leaves the HUD alone if Play was never reached.
    if (!std::exchange(field, nullptr)) return;
    if (const auto hud = PlayerUI::instance()) {
        hud->SetCanvasEnabled(true);
        hud->In();
    }
    SoundManager::instance()->ReloadSoundVolume();
}

Task<> TimeLineQuestEvent::EndEvent() {
    // The screen stays dark until it is clear where the quest continues.
    UIManager::instance()->FadeOut(0);
    RestoreField();
    co_return;
}

void TimeLineQuestEvent::Exit() {
    QuestBaseEvent::Exit();
    RestoreField();
    // Lifts the darkness left by EndEvent, or by StartEvent if the event is left while the scene
    // loads.
    if (HasBegun() && !IsFieldLeft() && UIManager::instance()->GetFadeState() != Fade::State::Idle)
        UIManager::instance()->FadeIn();
}

}
