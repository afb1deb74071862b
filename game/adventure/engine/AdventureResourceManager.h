#pragma once

#include "engine/animation/Clip.h"
#include "engine/audio/CueSheet.h"
#include "engine/render/Picture.h"
#include "engine/scene/Template.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Loads and keeps the assets that the blocks of a script need.
class AdventureResourceManager final : public SingletonBehaviour<AdventureResourceManager> {
public:
    using Pictures = std::map<int, std::shared_ptr<const Picture>>;

    // Loads the assets of all blocks that are still to be played. Assets that fail to load are logged and
    // left out.
    Task<> LoadResource(bool has_voices = true);
    // Return the picture with this id in its master table, or null if the picture couldn't be loaded.
    std::shared_ptr<const Picture> StillTextuer(int id) const { return Find(textuerStillRessource, id); }
    std::shared_ptr<const Picture> BGImageTextuer(int id) const { return Find(textuerBGImageRessource, id); }
    std::shared_ptr<const Picture> WindowCharaTextuer(int id) const {
        return Find(textuerCharaBustupRessource, id);
    }
    // Null if there is no such clip, as for a camera without an animation.
    ClipPtr CameraAnimClipRessource(const std::string& name) const {
        return Find(cameraAnimClipRessource, name);
    }
    // Returns the sequence for the `key` of a ScriptTimeline.
    std::shared_ptr<const Template> TimelineRessource(const std::string& key) const {
        return Find(timelineRessource, key);
    }
    std::shared_ptr<const CueSheet> CueSheetRessource(const std::string& key) const {
        return Find(cueSheetRessource, key);
    }
    // The template of a drawn face.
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
