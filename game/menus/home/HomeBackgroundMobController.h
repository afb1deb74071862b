#pragma once

#include "engine/assets/AssetRef.h"
#include "game/menus/home/HomeBackgroundMob.h"

namespace solvane {

// Fills the background of the home screen with people.
class HomeBackgroundMobController final : public Behaviour {
public:
    AssetRef<HomeBackgroundMobData> _data;
    TemplateOf<HomeBackgroundMob> _homeBackgroundMobTemplate;

    // Creates the people in the background, unless they exist already.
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
