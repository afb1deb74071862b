#pragma once

#include "engine/ui/SpriteAtlas.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// What differs from platform to platform: the pictures of its buttons, for texts to show.
class PlatformBase : public Object {
public:
    virtual Task<> Initialize();
    // None when they could not be loaded; texts then go without.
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
