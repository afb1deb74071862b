#include "game/field/scene/QuestEventStarters.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattleRestart.h"
#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestNPCController.h"
#include "game/platform/GameDefine.h"
#include "game/ui/Notices.h"
#include "game/world/StaticObjectGenerator.h"

namespace solvane {

void CollisionQuestEventObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG) has_come = true;
    OnTriggerStay(other);
}

void CollisionQuestEventObject::OnTriggerStay(Collider& other) {
    // Do nothing during a battle. This function is called again while the player stays in the trigger volume,
    // so the event starts after the battle.
    if (!has_come || other.object().tag != GameDefine::PLAYER_TAG || BattleManager::IsAnyBattle()) return;
    has_come = false;
    const Progress progress = FindProgress(true);
    if (progress != Progress::Here && progress != Progress::NotAccepted) return;
    // Deactivate this object, so that the event starts only once. The tutorial of an accepted quest still
    // needs the object: StartQuestEvent only prepares the tutorial, and OnFrame starts the tutorial later.
    const bool is_tutorial = type == EventType::GachaTutorial || type == EventType::TutorialStart;
    if (progress == Progress::NotAccepted || !is_tutorial) object().SetActive(false);
    StartQuestEvent();
}

void MeetingQuestEventObject::OnFrame() {
    QuestEventObject::OnFrame();
    const auto& who = object_generator->Generated_Object();
    const bool is_seen = who && who->object().GetInChildren<Animator>();
    if (!is_seen || FindProgress(true) != Progress::Here) return;
    fieldObject = who;
    SetEnabled(false);
    StartQuestEvent();
}

void NPCCollisionQuestEventObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag != GameDefine::QUESTNPC_TAG) return;
    const Progress progress = FindProgress(true);
    if (progress != Progress::Here && progress != Progress::NotAccepted) return;
    fieldObject = other.object().Get<FieldObject>();
    object().SetActive(false);
    StartQuestEvent();
}

void StartNPCQuestEventObject::OnStart() {
    if (playable_start) StatQuest();
}

void StartNPCQuestEventObject::OnFrame() {
    QuestEventObject::OnFrame();
    if (!npc_controller || !npc_controller->Npc()) return;
    // Until the character reaches its goal, move this object along with it, so that the quest's markers lead
    // the player to the character.
    const QuestNPCObject& npc = *npc_controller->Npc();
    transform().SetPosition(npc.transform().Position());
    if (npc.GetEventEnd()) SceneObject::Remove(&object());
}

void StartNPCQuestEventObject::OnTriggerStay(Collider& other) {
    // Do nothing during a battle. This function is called again while the player stays in the trigger volume,
    // so the quest step starts after the battle.
    if (other.object().tag == GameDefine::PLAYER_TAG && !is_started && !BattleManager::IsAnyBattle())
        StatQuest();
}

void StartNPCQuestEventObject::StatQuest() {
    const Progress progress = FindProgress(true);
    if (progress != Progress::Here && progress != Progress::NotAccepted) return;
    is_started = true;
    if (progress == Progress::Here)
        npc_controller->caution_retry_action = {this, &StartNPCQuestEventObject::RetryQuestEvent};
    if (player_start)
        Prepare().Forget();
    else
        npc_controller->SetQuestStart();
}

Task<> StartNPCQuestEventObject::Prepare() {
    const auto hold = BattleManager::instance()->BlockFieldBattles();
    OpeningMessageEvent::Messages words;
    for (const std::string& key : advice)
        words.push_back(
            {0, {co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString("FieldSystem", key)}});
    const auto ui = UIManager::instance();
    // Wait until the player has a character, and the screen is either completely dark or completely visible.
    co_await Until([ui] {
        const Fade::State fade = ui->GetFadeState();
        return (fade == Fade::State::Idle || fade == Fade::State::Fade) &&
               PlayerUI::instance()->GetPlayerController();
    });
    const Transform& start = player_start->transform;
    const BattleRestart::StartPlace behind{start.Position(), start.Rotation()};
    if (ui->GetFadeState() != Fade::State::Idle) behind.PutPlayerBack();
    // Wait until no event is running and the quest's notice has gone, because the notice would cover the
    // texts of `advice`. After 10 seconds, no longer wait for the notice.
    co_await Until([this, end = Time::Now() + 10] {
        if (IsDestroyed()) return true;
        const bool is_told = !NoticeManager::instance()->HasNotice(quest_id) || Time::Now() > end;
        return is_told && !EventManager::instance()->CheckEvent();
    });
    // The player may have gone to another field meanwhile.
    if (IsDestroyed()) co_return;
    if (glm::distance(PlayerCharacter()->transform.Position(), behind.pos) > 1) {
        co_await ui->Cover();
        behind.PutPlayerBack();
        ui->FadeIn();
    }
    PlayerUI::instance()->TemporarySave();
    co_await Until([ui] { return ui->GetFadeState() == Fade::State::Idle; });
    EventManager::instance()
        ->CreateEvent<OpeningMessageEvent>(EventData())
        ->Start(std::move(words), {npc_controller.Get(), &QuestNPCController::SetQuestStart});
}

void StartNPCQuestEventObject::RetryQuestEvent(int in_event_id) {
    // If the player has lost sight of the character to follow, the story shows only the player.
    const bool is_lost = in_event_id == npc_controller->caution_parameter.tracking_limit_event_id;
    fieldObject = is_lost ? PlayerCharacter()->Get<FieldObject>() : Ref<FieldObject>(npc_controller->Npc());
    type = EventType::Script;
    event_id = in_event_id;
    is_failure = true;
    StartQuestEvent();
}

}
