#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

class GachaAppealCanvas;
class GachaTopView;

// The background of the gacha menu. Each gacha has one or more background pages, which are shown in turn.
class GachaBackGround final : public Behaviour {
public:
    Ref<GachaTopView> _view;
    Ref<GachaAppealCanvas> _appeal_canvas;
    // How long a page stays visible, in seconds.
    float _interval = 10;

    // Shows the background pages of this gacha. If the player has seen some of the pages before, begins with
    // the next page. Does nothing if this gacha is visible already.
    void SetBackground(int gacha_id);
    // Hides the background until SetBackground is called again.
    void Stop();

protected:
    void OnRemove() override { turning_.Clear(); }

private:
    Task<> Turn(int gacha_id);

    // The id of the visible gacha; 0 for none.
    int _gacha_id = 0;
    // For each gacha id, the number of pages that have been shown. This number selects the next page.
    std::map<int, size_t> _gacha_top_index_list;
    LatestRequest turning_;
};

}
