#pragma once

#include "engine/ui/Graphic.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Shows the pictures of a story, behind its characters or over everything. A picture is hidden when the next
// step of the script has no picture.
class AdventurePictures final : public StoryPart,
                                public RecordHandler<ScriptBGImageInfo>,
                                public RecordHandler<ScriptStillInfo> {
public:
    // Set by the scene.
    Ref<Image> stillStage, stillStageEx;

    void Begin(const AdventureScriptBlock& block) override;
    void Execute(std::shared_ptr<const ScriptBGImageInfo> background) override;
    void Execute(std::shared_ptr<const ScriptStillInfo> still) override;
    void End() override;

protected:
    void OnCreate() override { End(); }

private:
    static void Show(Image& stage, std::shared_ptr<const Picture> picture, Color color);
};

}
