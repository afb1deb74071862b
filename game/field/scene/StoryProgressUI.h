#pragma once

#include "engine/async/ExclusiveTask.h"
#include "engine/async/LatestRequest.h"
#include "game/data/MasterTable.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

struct QuestStepMasterData;

// Asks whether the player wants to go to the place where a quest continues.
class StoryDestinationPopup final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Image> quest_icon;
    Ref<CommonWindow> window;
};

// Shows what to do next in the main story and in a sub quest, and in which field. A press offers to move the
// player there, or to show the way if the place is near.
class StoryProgressUI final : public Behaviour {
public:
    // The part of the panel for one quest.
    struct Story {
        // Set by the object's template in content/.
        Ref<SceneObject> block;
        Ref<CustomButton> button;
        Ref<Image> icon;
        Ref<Label> text, destination_text;

        MasterRow<QuestStepMasterData> step;
    };
    Story main_story, sub_story;
    Ref<StoryDestinationPopup> popup;

    // Updates the panel, so that it shows the quests in progress. Does nothing while the panel is hidden.
    void Initialize();
    // Disables presses on the panel until the next Initialize.
    void RemoveButtonEvent();
    // Set the text that says what to do, by its key in the table "QuestStepExplanation".
    void SetStoryProgressText(const std::string& in_key) const { SetText(main_story, in_key); }
    void SetSubProgressText(const std::string& in_key) const { SetText(sub_story, in_key); }

private:
    static void SetText(const Story& story, const std::string& key);
    Task<> Fill();
    static void Show(Story& story, MasterRow<QuestStepMasterData> step);
    void Hide() const;
    Task<> AskToMove(Story story);
    // Returns the goal of the quest step if the player should walk there, because teleporting to the step's
    // start position would hardly shorten the way. Otherwise returns nothing.
    static std::optional<glm::vec3> GoalNearby(const QuestStepMasterData& step);
    Task<> Move(MasterRow<QuestStepMasterData> step, bool is_main);

    LatestRequest textRequest_;
    ExclusiveTask task_;
};

}
