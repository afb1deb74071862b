#pragma once

#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Moves the things of a story's preset, and gives them to those who take part in it.
class AdventureObjectModelController final : public StoryPart, public Carries<ScriptObjectModelInfo> {
public:
    // The joints that hold things.
    static constexpr const char *HEAD_NAME = "jnt_head", *HAND_R_NAME = "jnt_hand_r",
                                *HAND_L_NAME = "jnt_hand_l";

    // Whose things these are: the story's, if there is one.
    Ref<AdventurePresetItemGroup> preset;

    void Execute(std::shared_ptr<const ScriptObjectModelInfo> record) override;
    void PlayableUpdate(float in_delta_time) override;
    void Finish() override;
    void EndScript() override;

protected:
    void OnRemove() override { EndScript(); }

private:
    void ObjectModelInitialize();
    struct Leg {
        glm::vec3 goal;
        float seconds;
    };
    // Within its parent.
    struct Move {
        Ref<SceneObject> model;
        std::deque<Leg> legs;
        // Of the leg that it is on, and of the whole.
        glm::vec3 from = {0, 0, 0};
        float time = 0, left = 0;

        // False when it is there.
        bool Step(float in_delta_time);
        void Finish();
    };
    static Move MoveOf(const ScriptObjectModelInfo& record, const AdventurePresetItemGroup& preset);
    void AttachStart(SceneObject& model, const ScriptObjectModelInfo& record) const;
    static void SetParent(SceneObject& model, const Ref<SceneObject>& parent, glm::vec3 position);

    std::vector<Move> moveList;
};

}
