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

// Shows what a gacha is about: its film, if there is one, and then a picture with the name of the style.
class GachaTopView final : public Behaviour {
public:
    // The picture, above it the film, and above both what covers them while neither is there.
    Ref<Image> _still_image;
    Ref<UISimpleAnimationPlayer> _movie_animation, _cover_animation, _particle;
    Ref<MoviePlayer> _movie_controller;
    Ref<GachaStyleNamePlate> _style_name_plate;
    // Pictures don't sparkle then.
    bool _is_tutorial = false;

    // Done when its picture is to be seen. False when another page was shown meanwhile, or none any more.
    Task<bool> Show(MasterRow<GachaTopMasterData> page);
    // Covers the page softly.
    Task<bool> Cover();
    void Stop();

protected:
    void OnRemove() override { _playback.Clear(); }

private:
    Task<bool> Play(std::string film);

    Latest _playback;
};

}
