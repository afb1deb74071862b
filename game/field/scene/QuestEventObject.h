#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"
#include "game/data/MasterTable.h"

namespace solvane {

class FieldObject;
struct EventData;
struct QuestEventObjectData;

// A place in the field that starts the event of a quest step. The master data or the template sets the type
// of the event. Derived classes decide when the event starts.
class QuestEventObject : public Behaviour {
public:
    enum class EventType { Script, Timeline, Battle, Tutorial, GachaTutorial, TutorialStart, Seamless };
    enum class TutorialEventType { None, MoveTutorial, QuestNoticeTutorial, HomeTutorial };

    // Set by the object's template in content/. If `is_on_master` is true, SetData replaces the values from
    // `quest_id` to `start_fade_in` by those in the master data.
    bool is_on_master = true;
    int quest_id = 0, quest_step = 0;
    // Where the quest continues after this event.
    int next_field_id = 0, next_start_index = 0;
    EventType type{};
    TutorialEventType tutorial{};
    // The ID of the story script to play.
    int event_id = 0;
    // The template of a cut scene in the field.
    std::string timeline_addresable_name;
    bool start_fade_out = false, start_fade_in = false;
    // Keeps the speaker from turning to the player.
    bool IgnoreTurnObject = false;

    // Whether the player has finished this tutorial.
    static bool IsKnown(TutorialEventType in_tutorial);
    // The row in the master data that has set the values above; null if they are those of the template.
    const MasterRow<QuestEventObjectData>& param() const { return row; }
    // Applies the quest step's row in the master data. Called after the template was created, and before
    // `OnStart`.
    virtual void SetData(int in_quest_id, int in_step);

protected:
    void OnFrame() override;
    enum class Progress {
        // The quest isn't in progress, and the player can't accept it here.
        NotPlayed,
        // A sub quest that isn't in progress. The player can accept it here.
        NotAccepted,
        // The quest is in progress, but its current step isn't `quest_step`.
        OtherStep,
        // The quest is in progress, and its current step is `quest_step`.
        Here
    };
    // With `of_play`, the quest in `GameParameters::quest_id` counts as in progress, even if the list of
    // current quests doesn't contain it.
    Progress FindProgress(bool of_play = false) const;
    // Starts the event of this quest step. Before the first step of a sub quest, asks whether the player
    // accepts the quest, and calls `in_cancel` if the player declines.
    void StartQuestEvent(Callback<> in_cancel = {});

    // Set if the event is about the player's failure: the quest then stays at this step.
    bool is_failure = false;
    // The character who speaks in the event; may be missing.
    Ref<FieldObject> fieldObject;

private:
    Task<> StartSubQuest(Callback<> in_cancel);
    void CreateQuestEvent();
    void CreateStory();
    void CreateTutorial();
    void CreateBattle();
    // The parameters for the event of this step.
    EventData StepData() const;
    template <class Event> Event& Create();
    // Like `Create`, but if the quest continues in this field, the field isn't loaded again after the event.
    // Instead, the objects of the quest's next step replace those that were created together with this
    // object.
    template <class Event> Event& CreateHere();

    MasterRow<QuestEventObjectData> row;
    // Set while a tutorial waits until the player can move. OnFrame then calls this function once, to begin
    // the tutorial.
    Callback<> UpdateTutorial;
};

}
