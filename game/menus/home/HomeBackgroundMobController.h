#pragma once

#include "engine/assets/AssetRef.h"
#include "game/menus/home/HomeBackgroundMob.h"

namespace solvane {

// Fills the background of the home screen with people.
class HomeBackgroundMobController final : public Behaviour {
public:
    AssetRef<HomeBackgroundMobData> _data;
    TemplateOf<HomeBackgroundMob> _homeBackgroundMobTemplate;

    // Does nothing if there are people already.
    void Initialize();

protected:
    void OnStart() override { Initialize(); }
    void OnFrame() override;

private:
    Task<> Create(std::shared_ptr<const HomeBackgroundMobData> inData);

    std::vector<Ref<HomeBackgroundMob>> _homeBackgroundMobs;
    LatestRequest _creation;
};

}
