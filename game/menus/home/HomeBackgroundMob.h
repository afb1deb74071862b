#pragma once

#include "engine/core/StateMachine.h"
#include "game/data/HomeBackgroundMobData.h"
#include "game/menus/home/HomeBackgroundMobImage.h"

namespace solvane {

// A place in the background of the home screen, which shows the picture of a person, and after a while that
// of another one.
class HomeBackgroundMob final : public Behaviour {
public:
    enum StateEvent { None, Next, Idle };

    Ref<HomeBackgroundMobImage> _image1, _image2;

    // `inSprites` contains the pictures from `inData` that could be loaded.
    void Initialize(const HomeBackgroundMobData::Data& inData, std::vector<Sprite> inSprites);

protected:
    void OnFrame() override;

private:
    struct InitializeState;
    struct WaitState;
    struct FadeState;
    struct IdleState;

    // The two images take turns. Shows the next picture in the other image, which becomes the current one.
    void ChangeImage();
    int GetSprite() const;

    Own<StateMachine<HomeBackgroundMob>> state_machine;
    std::vector<Sprite> _sprites;
    float _showTime = 0;
    Ref<HomeBackgroundMobImage> _currentImage, _prevImage;
    int _currentSpriteIndex = -1;
};

}
