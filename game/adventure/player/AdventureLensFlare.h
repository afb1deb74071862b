#pragma once

#include "engine/ui/Graphic.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// How the sun shines into the lens, for blocks that want it and look its way.
class AdventureLensFlare final : public StoryPart {
public:
    // Set by the scene, before the whole picture. They lie on the line from the sun, where the first two
    // are, through the middle.
    std::vector<Ref<Image>> ghosts;

    void SetActiveLensFlare(bool active);

    void Begin(const AdventureScriptBlock& block) override { SetActiveLensFlare(block.lensFlareOn); }
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override { SetActiveLensFlare(false); }

protected:
    void OnCreate() override { EndScript(); }

private:
    // From the middle of the picture, in its own pixels; none when it isn't before the camera.
    std::optional<glm::vec2> FindSun() const;
    bool is_wanted = false;
};

}
