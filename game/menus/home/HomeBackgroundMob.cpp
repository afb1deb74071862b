/*
 * Cycles through a list of sprites by cross-fading two images, driven by a small state machine.
 * After InitializeState shows the first sprite, WaitState and FadeState alternate, while a single
 * sprite leads to IdleState for good. Each change goes through ChangeImage, which swaps the roles
 * of the two images and picks the next sprite.
 */
#include "game/menus/home/HomeBackgroundMob.h"

#include "engine/core/Random.h"

namespace solvane {

using MobState = StateMachine<HomeBackgroundMob>::State;

struct HomeBackgroundMob::InitializeState final : MobState {
    void Enter() override {
        HomeBackgroundMob& mob = context();
        mob.ChangeImage();
        mob._currentImage->SetEnabled(true);
        mob._prevImage->SetEnabled(false);
        stateMachine().SendEvent(mob._sprites.size() < 2 ? Idle : Next);
    }
};

struct HomeBackgroundMob::WaitState final : MobState {
    void Enter() override { _timer = 0; }
    void Update() override {
        _timer += Time::Delta();
        if (_timer >= context()._showTime) stateMachine().SendEvent(Next);
    }
    float _timer = 0;
};

struct HomeBackgroundMob::FadeState final : MobState {
    void Enter() override {
        HomeBackgroundMob& mob = context();
        // Set the counter before starting the fades, so that a callback that comes early still
        // counts down from 2.
        _fades = 2;
        mob.ChangeImage();
        mob._currentImage->FadeIn({this, &FadeState::OnEndFade});
        mob._prevImage->FadeOut({this, &FadeState::OnEndFade});
    }
    void Update() override {
        if (_fades == 0) stateMachine().SendEvent(Next);
    }
    void OnEndFade() { --_fades; }
    int _fades = 0;
};

// Used if there is only one picture, which never changes.
struct HomeBackgroundMob::IdleState final : MobState {};

// `inSprites` must not be empty, because GetSprite divides by its size. Call this once per object,
// as the offset is added to the current position.
void HomeBackgroundMob::Initialize(const HomeBackgroundMobData::Data& inData, std::vector<Sprite> inSprites) {
    _sprites = std::move(inSprites);
    _showTime = inData.showTime;
    object().GetRequired<Rect>().position += inData.offset;
    state_machine = Make<StateMachine<HomeBackgroundMob>>(*this);
    state_machine->AddTransition<InitializeState, WaitState>(Next);
    state_machine->AddTransition<InitializeState, IdleState>(Idle);
    state_machine->AddTransition<WaitState, FadeState>(Next);
    state_machine->AddTransition<FadeState, WaitState>(Next);
    state_machine->SetStartState<InitializeState>();
}

void HomeBackgroundMob::OnFrame() {
    if (state_machine) state_machine->Update();
}

int HomeBackgroundMob::GetSprite() const {
    const int count = int(_sprites.size());
    // The start index of -1 gives 0 here. Two pictures then simply alternate: 0, 1, 0.
    if (count <= 2) return (_currentSpriteIndex + 1) % count;
    // Never show the same picture twice in a row.
    const int index = Random::Below(count);
    // With three pictures and picture 2 on show, drawing 2 again gives (2 + 1) % 3 = 0.
    return index == _currentSpriteIndex ? (index + 1) % count : index;
}

void HomeBackgroundMob::ChangeImage() {
    // On the first call `_currentImage` is still null, so `_image1` is chosen.
    const bool is_first = _currentImage != _image1;
    _currentImage = is_first ? _image1 : _image2;
    _prevImage = is_first ? _image2 : _image1;
    _currentSpriteIndex = GetSprite();
    _currentImage->SetSprite(_sprites.at(size_t(_currentSpriteIndex)));
}

}
