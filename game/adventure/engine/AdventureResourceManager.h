#pragma once

#include "engine/animation/Clip.h"
#include "engine/render/Picture.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// What the blocks of a script show, loaded before it begins.
class AdventureResourceManager final : public SingletonBehaviour<AdventureResourceManager> {
public:
    using Pictures = std::map<int, std::shared_ptr<const Picture>>;

    // For the blocks that are still to be played. What can't be had is logged and left out.
    Task<> LoadResource();
    // By the numbers in their master tables; none when it could not be loaded.
    std::shared_ptr<const Picture> StillTextuer(int id) const { return Find(textuerStillRessource, id); }
    std::shared_ptr<const Picture> BGImageTextuer(int id) const { return Find(textuerBGImageRessource, id); }
    std::shared_ptr<const Picture> WindowCharaTextuer(int id) const {
        return Find(textuerCharaBustupRessource, id);
    }
    // None for a camera that stands still.
    ClipRef CameraAnimClipRessource(const std::string& name) const {
        const auto found = cameraAnimClipRessource.find(name);
        return found == cameraAnimClipRessource.end() ? nullptr : found->second;
    }

private:
    std::map<std::string, ClipRef> cameraAnimClipRessource;
    static std::shared_ptr<const Picture> Find(const Pictures& pictures, int id) {
        const auto found = pictures.find(id);
        return found == pictures.end() ? nullptr : found->second;
    }
    Pictures textuerStillRessource, textuerBGImageRessource, textuerCharaBustupRessource;
};

}
