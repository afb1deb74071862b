#include "game/field/scene/QuestEventStarters.h"

#include "engine/physics/Physics.h"
#include "game/field/scene/QuestNPCController.h"
#include "game/platform/GameDefine.h"

namespace solvane {

void CollisionQuestEventObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag != GameDefine::PLAYER_TAG) return;
    const Progress progress = FindProgress(true);
    if (progress != Progress::Here && progress != Progress::NotAccepted) return;
    // Lessons wait here for a quiet moment.
    const bool is_lesson = type == EventType::GachaTutorial || type == EventType::TutorialStart;
    if (progress == Progress::NotAccepted || !is_lesson) object().SetActive(false);
    StartQuestEvent();
}

void NPCCollisionQuestEventObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag != GameDefine::QUESTNPC_TAG) return;
    const Progress progress = FindProgress(true);
    if (progress != Progress::Here && progress != Progress::NotAccepted) return;
    object().SetActive(false);
    StartQuestEvent();
}

void StartNPCQuestEventObject::OnStart() {
    if (playable_start) StatQuest();
}

void StartNPCQuestEventObject::OnFrame() {
    QuestEventObject::OnFrame();
    if (!npc_controller || !npc_controller->Npc()) return;
    // What marks this place leads to the character, until he is at his goal.
    const QuestNPCObject& npc = *npc_controller->Npc();
    transform().SetPosition(npc.transform().Position());
    if (npc.GetEventEnd()) SceneObject::Remove(&object());
}

void StartNPCQuestEventObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG && !is_started) StatQuest();
}

void StartNPCQuestEventObject::StatQuest() {
    const Progress progress = FindProgress(true);
    if (progress != Progress::Here && progress != Progress::NotAccepted) return;
    is_started = true;
    if (progress == Progress::Here)
        npc_controller->caution_retry_action = {this, &StartNPCQuestEventObject::RetryQuestEvent};
    npc_controller->SetQuestStart();
}

void StartNPCQuestEventObject::RetryQuestEvent(int in_event_id) {
    type = EventType::Script;
    event_id = in_event_id;
    is_failure = true;
    StartQuestEvent();
}

}
