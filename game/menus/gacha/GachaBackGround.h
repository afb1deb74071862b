#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

class GachaAppealCanvas;
class GachaTopView;

// The background of the gacha menu. It shows the pages of the chosen gacha one after the other.
class GachaBackGround final : public Behaviour {
public:
    Ref<GachaTopView> _view;
    Ref<GachaAppealCanvas> _appeal_canvas;
    // How long a page stays visible, in seconds.
    float _interval = 10;

    // Shows the gacha's pages, beginning after the page that was shown last. Does nothing if this gacha's
    // pages are shown already.
    void SetBackground(int gacha_id);
    // Hides the page and shows no more pages, for example while the gacha menu is hidden.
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
