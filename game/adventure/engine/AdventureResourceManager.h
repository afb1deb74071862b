#pragma once

#include "engine/animation/Clip.h"
#include "engine/audio/CueSheet.h"
#include "engine/render/Picture.h"
#include "engine/scene/Template.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Loads and keeps the assets that a story's script needs.
class AdventureResourceManager final : public SingletonBehaviour<AdventureResourceManager> {
public:
    using Pictures = std::map<int, std::shared_ptr<const Picture>>;

    // Loads the assets for all blocks that haven't been played yet. Assets that fail to load are logged and
    // left out.
    Task<> LoadResource(bool has_voices = true);
    // Return a picture, or null if the picture couldn't be loaded. Stills, backgrounds and portraits have
    // separate master tables, so the same `id` stands for a different picture in each function.
    std::shared_ptr<const Picture> StillTextuer(int id) const { return Find(textuerStillRessource, id); }
    std::shared_ptr<const Picture> BGImageTextuer(int id) const { return Find(textuerBGImageRessource, id); }
    std::shared_ptr<const Picture> WindowCharaTextuer(int id) const {
        return Find(textuerCharaBustupRessource, id);
    }
    // Returns the animation of a camera, or null if there is no clip with this name.
    ClipPtr CameraAnimClipRessource(const std::string& name) const {
        return Find(cameraAnimClipRessource, name);
    }
    // Returns the template of an animated sequence. `key` is the value of ScriptTimeline::key.
    std::shared_ptr<const Template> TimelineRessource(const std::string& key) const {
        return Find(timelineRessource, key);
    }
    std::shared_ptr<const CueSheet> CueSheetRessource(const std::string& key) const {
        return Find(cueSheetRessource, key);
    }
    // Returns the template of a speaker's 2D portrait.
    std::shared_ptr<const Template> Adv2dFacePrefabs(const std::string& key) const {
        return Find(adv2dFacePrefabs, key);
    }

private:
    template <class Map>
    static typename Map::mapped_type Find(const Map& all, const typename Map::key_type& id) {
        const auto found = all.find(id);
        return found == all.end() ? nullptr : found->second;
    }
    std::map<std::string, ClipPtr> cameraAnimClipRessource;
    std::map<std::string, std::shared_ptr<const Template>> timelineRessource, adv2dFacePrefabs;
    std::map<std::string, std::shared_ptr<const CueSheet>> cueSheetRessource;
    Pictures textuerStillRessource, textuerBGImageRessource, textuerCharaBustupRessource;
};

}
