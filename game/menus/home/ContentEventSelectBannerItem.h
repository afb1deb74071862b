#pragma once

#include "engine/async/LatestRequest.h"
#include "game/data/MasterTable.h"
#include "game/ui/CustomButton.h"

namespace solvane {

struct EventQuestScheduleMasterData;

// An event with its banner, its name and the time until which it can be played.
class ContentEventSelectBannerItem final : public Behaviour {
public:
    Ref<Image> _loading, _bannerImage;
    Ref<CustomButton> _button;
    Ref<Label> _nameLabel, _schedule_text;
    Ref<SceneObject> _schedule;

    void Initialize(Callback<int> callback, const EventQuestScheduleMasterData& schedule, bool shows_time);
    const Ref<CustomButton>& GetButton() const { return _button; }

private:
    LatestRequest _bannerRequest;
};

}
