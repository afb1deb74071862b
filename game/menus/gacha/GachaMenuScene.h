#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/gacha/GachaInfo.h"
#include "game/menus/gacha/GachaResultData.h"
#include "game/ui/ItemList.h"

namespace solvane {

class GachaBackGround;
class GachaButton;
class GachaDetailPage;
class GachaExchangePage;
class GachaHistoryPage;
class GachaResultUI;
class UseItemInfo;

// Where the player draws styles. It opens for `temp.gacha_menu_paramater`, and leads on from there. His first
// draw is a lesson.
class GachaMenuScene final : public MenuSceneBase {
public:
    Ref<GachaBackGround> _gacha_back_ground;
    Ref<ItemList<GachaInfo>> _banner_list;
    Ref<UseItemInfo> _use_item_info;
    // Of the chosen gacha. Its name stands there until it has a logo.
    Ref<Image> _logo_image;
    Ref<Label> _name_label, _period_label;
    Ref<GachaButton> _once_a_day_gacha_button, _one_gacha_button, _ten_gacha_button;
    Ref<SceneObject> _exchange_point;
    Ref<Label> _exchange_point_num_label;
    Ref<CustomButton> _exchange_lineup_button, _gacha_history_button, _gacha_detail_button;
    // What stays away in the lesson.
    std::vector<Ref<SceneObject>> _besides;
    Ref<GachaResultUI> _result_ui;
    Ref<GachaDetailPage> _details;
    Ref<GachaExchangePage> _exchange;
    Ref<GachaHistoryPage> _history;
    // Where explanations stand, over everything else.
    Ref<SceneObject> _tutorial_root;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void GoBack() override { Leave().Forget(); }
    void SetupController(ControllerData& data) override;

private:
    void BindButtons();
    std::vector<Ref<GachaButton>> DrawButtons() const;
    // Shows what is open now. False when nothing is, or the server doesn't tell.
    Task<bool> Refresh();
    // After something has changed: with what is open now, or back when nothing is.
    Task<> GoOn();
    void Select(const GachaInfo& gacha);
    Task<> ShowLogo(std::string logo_id);
    void ShowKeyGuide() const;
    // The frame goes from the banners to what draws from the shown one.
    void LeadToDraw() const;

    // Asks whether the player pays, and leads to more gems when he has too few.
    Task<bool> AskToPay(GachaPurchaseData purchase);
    Task<> DrawAndShow(GachaPurchaseType type);
    Task<> DrawAgain();
    // False when it was refused.
    Task<bool> Draw(GachaPurchaseData purchase);
    // Plays the draw, and then shows on the result's page what it has brought.
    Task<> Perform(GachaResultData result, int points_before);
    Task<> ShowResult(GachaResultData result, int points_before);
    Task<> BuyGems();
    Task<> ShowDetails();
    Task<> ShowExchange();
    Task<> ShowHistory();
    // Of gachas that have ended.
    Task<> TellOfMedals();
    Task<> Teach();
    Task<> Leave();

    GachaInfo _select_gacha_info;
    Latest logo_;
    GachaPurchaseType _last_purchase{};
    std::weak_ptr<ControllerData> controls_;
    bool _is_tutorial = false;
};

}
