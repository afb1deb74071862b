#pragma once

#include "game/menus/gacha/GachaInfo.h"
#include "game/menus/gacha/GachaResultData.h"
#include "game/ui/ItemList.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

class StyleIcon;

// The banner of an open gacha, which the player can choose.
class GachaBannerScrollViewCell final : public ItemCell<GachaInfo> {
public:
    Ref<Image> _banner_image;
    Ref<Label> _banner_text, _banner_remain_count_text;
    Ref<SceneObject> _banner_text_background, _banner_remain_count_text_background;

    void Show(const GachaInfo& gacha) override;

private:
    LatestRequest pictureRequest_;
};

// A button for a draw, with which the player buys one or several random styles. Shows the price.
class GachaButton final : public Behaviour {
public:
    GachaPurchaseType _gacha_purchase_type{};
    Ref<CustomButton> _button;
    Ref<Label> _main_text, _sub_text, _cost_count_text;
    Ref<SceneObject> _sub_back_ground, _cost_back_ground;
    Ref<Image> _cost_image;
    // A note that the draw takes only paid gems.
    Ref<SceneObject> _notation;

    // Hides the button if the gacha doesn't have this kind of draw.
    void UpdateData(const GachaInfo& gacha);

private:
    LatestRequest _texture_handler;
};

// Shows the gems and tickets with which the player can pay for draws, and opens the gem shop.
class UseItemInfo final : public Behaviour {
public:
    Ref<SceneObject> _gacha_ticket;
    Ref<Image> _gacha_ticket_image_icon;
    Ref<Label> _gacha_ticket_count_label, _free_gem_count_label, _paid_gem_count_label;
    Ref<CustomButton> _gem_shop_button;

    // Shows how many gems the player has. If the gacha takes tickets, also shows how many tickets.
    void UpdateUseItemInfo(const GachaInfo& gacha);

protected:
    void OnCreate() override;

private:
    void ShowCounts();

    int ticket_id_ = 0;
    LatestRequest ticketRequest_;
};

// A style that the player has got from a gacha, on the result page or in the history of draws.
class GachaItem final : public ItemCell<GachaResultData::StyleResultData> {
public:
    Ref<StyleIcon> _style_icon;
    Ref<Label> _style_name_label;
    Ref<Image> _piece_icon, _amulet_icon;
    Ref<Label> _piece_count_label, _amulet_count_label;
    Ref<SceneObject> _new_image, _amulet;

    void Show(const GachaResultData::StyleResultData& drawn) override;

private:
    LatestRequest _piece_texture_handle, amulet_picture_;
};

// Shows the details of a style. Returns when the player has closed them.
Task<> VisitStyleDetail(int style_id);

}
