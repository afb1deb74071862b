#pragma once

#include "engine/core/StateMachine.h"
#include "game/data/HomeBackgroundMobData.h"
#include "game/menus/home/HomeBackgroundMobImage.h"

namespace solvane {

// Shows pictures of people, one after the other, at one place in the background of the home screen.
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

    // Exchanges `_currentImage` and `_prevImage`, and shows the next sprite in `_currentImage`.
    void ChangeImage();
    int GetSprite() const;

    Own<StateMachine<HomeBackgroundMob>> state_machine;
    std::vector<Sprite> _sprites;
    float _showTime = 0;
    Ref<HomeBackgroundMobImage> _currentImage, _prevImage;
    int _currentSpriteIndex = -1;
};

}
