#pragma once

#include "engine/ui/Graphic.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Shows lens flares while the camera looks towards the sun, in those blocks of the story's script that enable
// them.
class AdventureLensFlare final : public StoryPart {
public:
    // Set by the scene. The first two are drawn on the sun, and the others along the line from the sun
    // through the middle of the screen.
    std::vector<Ref<Image>> ghosts;

    void SetActiveLensFlare(bool active);

    void Begin(const AdventureScriptBlock& block) override { SetActiveLensFlare(block.lensFlareOn); }
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override { SetActiveLensFlare(false); }

protected:
    void OnCreate() override { EndScript(); }

private:
    // Returns the sun's offset from the middle of the screen, in UI pixels. Empty if the sun isn't in view,
    // or if `is_wanted` is false.
    std::optional<glm::vec2> FindSun() const;
    bool is_wanted = false;
};

}
