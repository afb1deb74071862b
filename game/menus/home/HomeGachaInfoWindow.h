#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/WindowBase.h"

namespace engine {
class Picture;
}

namespace solvane {

class GachaStyleNamePlate;
class GachaTopView;
struct GachaTopMasterData;

struct HomeGachaInfoInitData : WindowInitDataBase {
    MasterRows<GachaTopMasterData> gacha_top_master_data_list;
};

// Introduces new gachas: for each, a film and then a picture of the style that the gacha presents.
class HomeGachaInfoWindow final : public WindowBase<HomeGachaInfoInitData, PopupTransition> {
public:
    Ref<GachaTopView> _view;
    Ref<GachaStyleNamePlate> _style_name_plate;
    Ref<CustomButton> _skip_button;

    // Whether there are gachas that the window hasn't introduced to the player yet.
    static bool HasPages();
    // Shows the window, and returns when the player has closed it.
    static Task<> ShowPages(Ref<SceneObject> parent);

    void Initialize(const HomeGachaInfoInitData& data) override;
    void Open() override;

protected:
    void OnCreate() override;
    void OnController() override;

private:
    Task<> Load();
    void UpdateContent();

    MasterRows<GachaTopMasterData> _gacha_top_master_data_list;
    // The index of the next page.
    size_t _gacha_top_index = 0;
    // The pages' pictures. All are loaded before the first page begins, so that no page has to wait.
    std::map<std::string, std::shared_ptr<const Picture>> _textures;
};

}
