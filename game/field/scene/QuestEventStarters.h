#pragma once

#include "game/field/scene/QuestEventObject.h"

namespace solvane {

class QuestNPCController;
class StaticObjectGenerator;

// Starts its event as soon as the object is created. SetData runs later, so the event uses the quest id, step
// and type from the template, not from the master data.
class StartingQuestEventObject final : public QuestEventObject {
protected:
    void OnCreate() override { StartQuestEvent(); }
};

// Starts its event when the player enters this object's trigger volume.
class CollisionQuestEventObject final : public QuestEventObject {
protected:
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;

private:
    // True after the player has entered the trigger volume, until this object has checked whether the event
    // may start. A battle delays the check.
    bool has_come = false;
};

// Starts its event as soon as the character who speaks in the event has loaded.
class MeetingQuestEventObject final : public QuestEventObject {
public:
    Ref<StaticObjectGenerator> object_generator;

protected:
    void OnFrame() override;
};

// Starts its event when a quest's NPC enters this object's trigger volume.
class NPCCollisionQuestEventObject final : public QuestEventObject {
protected:
    void OnTriggerEnter(Collider& other) override;
};

// Lets a quest's NPC begin to walk when the player enters this object's trigger volume. If the player must
// follow the NPC unseen but fails, this object starts the event for the failure. At the NPC's goal, another
// object continues the quest.
class StartNPCQuestEventObject final : public QuestEventObject {
public:
    Ref<QuestNPCController> npc_controller;
    // If true, the quest step starts at once, even if the player isn't in the trigger volume.
    bool playable_start = false;
    // Where the player is put when the quest step begins, and again after each failure. If null, the player
    // isn't moved, and `advice` isn't shown.
    Ref<SceneObject> player_start;
    // Texts that are shown each time the player is put at `player_start`, as keys of the table "FieldSystem".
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
