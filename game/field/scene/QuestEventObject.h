#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"
#include "game/data/MasterTable.h"

namespace solvane {

class FieldObject;
struct EventData;
struct QuestEventObjectData;

// A place in the field where a step of a quest becomes an event. What kind of event that is says the master
// data, or the template itself; when it begins says the class.
class QuestEventObject : public Behaviour {
public:
    enum class EventType { Script, Timeline, Battle, Tutorial, GachaTutorial, TutorialStart, Seamless };
    enum class TutorialEventType { None, MoveTutorial, QuestNoticeTutorial, HomeTutorial };

    // Set by the template; with `is_on_master` the row of the quest's step takes their place.
    bool is_on_master = true;
    int quest_id = 0, quest_step = 0;
    // Where the quest goes on afterwards.
    int next_field_id = 0, next_start_index = 0;
    EventType type{};
    TutorialEventType tutorial{};
    // Of a story.
    int event_id = 0;
    // Of a scene that plays in the field.
    std::string timeline_addresable_name;
    bool start_fade_out = false, start_fade_in = false;
    // Whoever speaks then goes on looking where he looks.
    bool IgnoreTurnObject = false;

    // Whether the player has had that lesson.
    static bool IsKnown(TutorialEventType in_lesson);
    // The row that was taken; none when there is none.
    const MasterRow<QuestEventObjectData>& param() const { return row; }
    // Once the template has been made, and before the object starts.
    virtual void SetData(int in_quest_id, int in_step);

protected:
    void OnFrame() override;
    // How far the player is with the quest of this place.
    enum class Progress { NotPlayed, NotAccepted, OtherStep, Here };
    // With `of_play`, the quest for which he came into the field counts even when it is in no list.
    Progress FindProgress(bool of_play = false) const;
    // Asks whether he accepts a sub quest before its first step. `in_cancel` runs when he doesn't.
    void StartQuestEvent(Callback<> in_cancel = {});

    // The player has failed here, and what begins tells of it: the quest stays at this step.
    bool is_failure = false;
    // Who speaks then.
    Ref<FieldObject> fieldObject;

private:
    Task<> StartSubQuest(Callback<> in_cancel);
    void CreateQuestEvent();
    void CreateStory();
    void CreateLesson();
    void CreateBattle();
    // Of this step.
    EventData StepData() const;
    template <class Event> Event& Create();
    // The next step can then take the place of this one's template.
    template <class Event> Event& CreateHere();

    MasterRow<QuestEventObjectData> row;
    // A lesson that waits until nothing else moves.
    Callback<> UpdateTutorial;
};

}
