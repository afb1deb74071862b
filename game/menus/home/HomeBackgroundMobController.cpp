/*
 * Creates one HomeBackgroundMob from the template for each data entry, after loading that entry's
 * pictures one by one, and scales them all through this object's transform. Existing mobs prevent
 * a second creation.
 */
#include "game/menus/home/HomeBackgroundMobController.h"

#include "engine/ui/Canvas.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void HomeBackgroundMobController::Initialize() {
    if (_homeBackgroundMobTemplate && _homeBackgroundMobs.empty()) Create(_data.Get()).Forget();
}

// Scale the people with the height of the screen, whatever its width.
void HomeBackgroundMobController::OnFrame() {
    transform().SetLocalScale(glm::vec3(Rect::Of(object())->ActualSize().y / designSize.y));
}

Task<> HomeBackgroundMobController::Create(std::shared_ptr<const HomeBackgroundMobData> inData) {
    for (const HomeBackgroundMobData::Data& entry : inData->datas) {
        std::vector<Sprite> sprites;
        for (const std::string& key : entry.mobImages) {
            const auto picture = co_await _creation.Await(TryPicture(key));
            // An empty result means that this creation was stopped. A null picture inside the
            // result only means that this one picture is left out.
            if (!picture) co_return;
            if (*picture) sprites.push_back({*picture});
        }
        // Initialize needs at least one sprite.
        if (sprites.empty()) continue;
        auto& mob = _homeBackgroundMobTemplate.Instantiate(object());
        mob.Initialize(entry, std::move(sprites));
        _homeBackgroundMobs.emplace_back(&mob);
    }
}

}
