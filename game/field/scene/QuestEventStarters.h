#pragma once

#include "game/field/scene/QuestEventObject.h"

namespace solvane {

class QuestNPCController;
class StaticObjectGenerator;

// Begins at once, with what the template says.
class StartingQuestEventObject final : public QuestEventObject {
protected:
    void OnCreate() override { StartQuestEvent(); }
};

// Begins when the player comes.
class CollisionQuestEventObject final : public QuestEventObject {
protected:
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;

private:
    // And nothing has come of it yet.
    bool has_come = false;
};

// Begins by itself, once whoever speaks then is there.
class MeetingQuestEventObject final : public QuestEventObject {
public:
    Ref<StaticObjectGenerator> object_generator;

protected:
    void OnFrame() override;
};

// Begins when a character of the quest comes.
class NPCCollisionQuestEventObject final : public QuestEventObject {
protected:
    void OnTriggerEnter(Collider& other) override;
};

// Sets a character of the quest going when the player comes. What ends well stands at the character's goal;
// here begins what follows when the player fails.
class StartNPCQuestEventObject final : public QuestEventObject {
public:
    Ref<QuestNPCController> npc_controller;
    // Without waiting for the player.
    bool playable_start = false;
    // Where the player then stands, also for each new try, and what he is told, as keys of "FieldSystem".
    Ref<SceneObject> player_start;
    std::vector<std::string> advice;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override { OnTriggerStay(other); }
    void OnTriggerStay(Collider& other) override;

private:
    void StatQuest();
    Task<> Prepare();
    void RetryQuestEvent(int in_event_id);
    bool is_started = false;
};

}
