#pragma once

#include "engine/ui/SpriteAtlas.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Loads what differs between platforms: the pictures of keys and buttons for use in texts.
class PlatformBase : public Object {
public:
    virtual Task<> Initialize();
    // The pictures of keys and buttons for use in texts. Null if they couldn't be loaded; texts are then
    // shown without them.
    std::shared_ptr<const SpriteAtlas> IconKeyGuide() const { return _icon_key_guide; }

protected:
    virtual Task<> LoadAssetKeyGuideSprite(std::string address);

private:
    std::shared_ptr<const SpriteAtlas> _icon_key_guide;
};

class PlatformManager final : public SingletonBehaviour<PlatformManager> {
public:
    Task<> Initialize();
    std::shared_ptr<const SpriteAtlas> IconKeyGuide() const {
        return _platform ? _platform->IconKeyGuide() : nullptr;
    }

private:
    Own<PlatformBase> _platform;
};

}
