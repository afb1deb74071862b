#pragma once

#include "engine/ui/Graphic.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// The pictures of a story: behind its characters, or in place of everything. A block that doesn't name one at
// its start has none.
class AdventurePictures final : public StoryPart,
                                public Carries<ScriptBGImageInfo>,
                                public Carries<ScriptStillInfo> {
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
