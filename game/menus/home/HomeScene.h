#pragma once

#include "game/core/SceneRootBase.h"

namespace engine {
class Label;
}

namespace solvane {

class CustomButton;

// Where the player is between quests.
class HomeScene final : public SceneRootBase {
public:
    // Into the field, where the story goes on.
    Ref<CustomButton> _mainStoryButton;
    // What comes next there.
    Ref<Label> _mainStoryLabel;
    Ref<CustomButton> _partyButton;

protected:
    void OnStart() override { Begin().Forget(); }
    void OnRemove() override;

private:
    Task<> Begin();
    Task<> ShowStory();
    void PlayNextStory();
    void SetHomeDefaultController() const;

    // 0 when the story is over, as far as it is told.
    int _nextStory = 0;
    Task<bool> _leaving;
};

}
