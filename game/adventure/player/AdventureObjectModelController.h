#pragma once

#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"
#include "game/adventure/player/StoryWay.h"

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
    void Finish() override { PlayableUpdate(std::numeric_limits<float>::infinity()); }
    void EndScript() override { moveList.clear(); }

private:
    void ObjectModelInitialize();
    // Within its parent.
    struct Move {
        Ref<SceneObject> model;
        StoryWay way;
        // Of the whole, whatever its legs take.
        float seconds = 0;

        // False when it is there.
        bool Step(float in_delta_time);
    };
    static Move MoveOf(const ScriptObjectModelInfo& record, const AdventurePresetItemGroup& preset);
    void AttachStart(SceneObject& model, const ScriptObjectModelInfo& record) const;
    static void SetParent(SceneObject& model, const Ref<SceneObject>& parent, glm::vec3 position);

    std::vector<Move> moveList;
};

}
