#pragma once

#include "engine/async/Errand.h"
#include "engine/async/Latest.h"
#include "game/data/MasterTable.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

struct QuestStepMasterData;

// Asks whether the player wants to go where a quest goes on.
class StoryDestinationPopup final : public Behaviour {
public:
    // Set by the template.
    Ref<Image> quest_icon;
    Ref<CommonWindow> window;
};

// Tells what to do next in the main story and in a sub quest, and where. A press leads there.
class StoryProgressUI final : public Behaviour {
public:
    // What it shows of one of them.
    struct Story {
        // Set by the template.
        Ref<SceneObject> block;
        Ref<CustomButton> button;
        Ref<Image> icon;
        Ref<Label> text, destination_text;

        MasterRow<QuestStepMasterData> step;
    };
    Story main_story, sub_story;
    Ref<StoryDestinationPopup> popup;

    // Shows the quests in progress as they are now. Nothing while the panel is hidden.
    void Initialize();
    // The panel then only tells.
    void RemoveButtonEvent();
    // What to do, by its key in "QuestStepExplanation".
    void SetStoryProgressText(const std::string& in_key) const { SetText(main_story, in_key); }
    void SetSubProgressText(const std::string& in_key) const { SetText(sub_story, in_key); }

private:
    static void SetText(const Story& story, const std::string& key);
    Task<> Fill();
    static void Show(Story& story, MasterRow<QuestStepMasterData> step);
    void Hide() const;
    Task<> AskToMove(Story story);
    // The goal, if the player is there nearly as soon as from the start to which he would be moved.
    static std::optional<glm::vec3> GoalNearby(const QuestStepMasterData& step);
    Task<> Move(MasterRow<QuestStepMasterData> step, bool is_main);

    Latest texts_;
    Errand errand_;
};

}
