#pragma once

#include "engine/async/Latest.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

class GachaAppealCanvas;
class GachaTopView;

// Behind the gacha menu: what the chosen gacha is about, one page after the other.
class GachaBackGround final : public Behaviour {
public:
    Ref<GachaTopView> _view;
    Ref<GachaAppealCanvas> _appeal_canvas;
    // How long a page stays, in seconds.
    float _interval = 10;

    // Goes on where the gacha's pages were left. What is shown already stays.
    void SetBackground(int gacha_id);
    // While something else is before it.
    void Stop();

protected:
    void OnRemove() override { turning_.Clear(); }

private:
    Task<> Turn(int gacha_id);

    // What is shown; 0 for none.
    int _gacha_id = 0;
    // The next page, by gacha.
    std::map<int, size_t> _gacha_top_index_list;
    Latest turning_;
};

}
