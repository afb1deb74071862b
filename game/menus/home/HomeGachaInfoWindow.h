#pragma once

#include "engine/async/Latest.h"
#include "game/data/MasterTable.h"
#include "game/ui/WindowBase.h"

namespace engine {
class Image;
class MoviePlayer;
class Picture;
}

namespace solvane {

class GachaStyleNamePlate;
struct GachaTopMasterData;

struct HomeGachaInfoInitData : WindowInitDataBase {
    MasterRows<GachaTopMasterData> gacha_top_master_data_list;
};

// Presents new gachas: each with its film, and then with a picture of the style that it is about.
class HomeGachaInfoWindow final : public WindowBase<HomeGachaInfoInitData, PopupTransition> {
public:
    // The picture, above it the film, and above both what covers them while neither is there.
    Ref<Image> _still_image;
    Ref<UISimpleAnimationPlayer> _movie_animation, _cover_animation;
    Ref<UISimpleAnimationPlayer> _particle;
    Ref<MoviePlayer> _movie_controller;
    Ref<GachaStyleNamePlate> _style_name_plate;
    Ref<CustomButton> _skip_button;

    // Whether there are films that the player hasn't seen yet.
    static bool HasPages();
    // Shows them; done when the player has closed the window.
    static Task<> ShowPages(Ref<SceneObject> parent);

    void Initialize(const HomeGachaInfoInitData& data) override;
    void Open() override;

protected:
    void OnCreate() override;
    void OnController() override;
    void OnRemove() override;

private:
    Task<> Load();
    void UpdateContent();
    Task<> Play(std::string background_id);

    MasterRows<GachaTopMasterData> _gacha_top_master_data_list;
    // Of the next page.
    size_t _gacha_top_index = 0;
    std::map<std::string, std::shared_ptr<const Picture>> _textures;
    Latest _playback;
};

}
