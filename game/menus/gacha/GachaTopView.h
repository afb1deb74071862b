#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace engine {
class Image;
class MoviePlayer;
}

namespace solvane {

class GachaStyleNamePlate;
struct GachaTopMasterData;

// Shows a page of a gacha: its film, if there is one, and then a picture with the name of the presented
// style.
class GachaTopView final : public Behaviour {
public:
    // `_still_image` lies behind the film. `_cover_animation` hides both until they have loaded.
    Ref<Image> _still_image;
    Ref<UISimpleAnimationPlayer> _movie_animation, _cover_animation, _particle;
    Ref<MoviePlayer> _movie_controller;
    Ref<GachaStyleNamePlate> _style_name_plate;
    // In the tutorial, pictures are shown without particles.
    bool _is_tutorial = false;

    // Returns true when the page's picture is visible, and false if meanwhile another page was shown or
    // `Stop` was called.
    Task<bool> Show(MasterRow<GachaTopMasterData> page);
    // Fades in the cover that hides picture and film. Returns false if `Show` or `Stop` was called meanwhile.
    Task<bool> Cover();
    void Stop();

protected:
    void OnRemove() override { _playback.Clear(); }

private:
    Task<bool> Play(std::string film);

    LatestRequest _playback;
};

}
