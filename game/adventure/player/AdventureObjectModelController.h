#pragma once

#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"
#include "game/adventure/player/StoryWay.h"

namespace solvane {

// Moves the objects that were created for a story, and attaches them to characters.
class AdventureObjectModelController final : public StoryPart, public RecordHandler<ScriptObjectModelInfo> {
public:
    // The joints that can hold objects.
    static constexpr const char *HEAD_NAME = "jnt_head", *HAND_R_NAME = "jnt_hand_r",
                                *HAND_L_NAME = "jnt_hand_l";

    // The characters and objects that were created for the story. Set by Execute.
    Ref<AdventurePresetItemGroup> preset;

    void Execute(std::shared_ptr<const ScriptObjectModelInfo> record) override;
    void PlayableUpdate(float in_delta_time) override;
    void Finish() override { PlayableUpdate(std::numeric_limits<float>::infinity()); }
    void EndScript() override { moveList.clear(); }

private:
    void ObjectModelInitialize();
    // The movement of an object, in the coordinates of its parent.
    struct Move {
        Ref<SceneObject> model;
        StoryWay way;
        // Seconds until the movement ends, even if `way` would take longer.
        float seconds = 0;

        // Returns false when the object has arrived.
        bool Step(float in_delta_time);
    };
    static Move MoveOf(const ScriptObjectModelInfo& record, const AdventurePresetItemGroup& preset);
    void AttachStart(SceneObject& model, const ScriptObjectModelInfo& record) const;
    static void SetParent(SceneObject& model, const Ref<SceneObject>& parent, glm::vec3 position);

    std::vector<Move> moveList;
};

}
