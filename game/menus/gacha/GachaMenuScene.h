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

// The menu in which the player draws styles. `temp.gacha_menu_paramater` selects the gacha to begin with, and
// the scene that follows the menu. The player's first draw is a tutorial.
class GachaMenuScene final : public MenuSceneBase {
public:
    Ref<GachaBackGround> _gacha_back_ground;
    Ref<ItemList<GachaInfo>> _banner_list;
    Ref<UseItemInfo> _use_item_info;
    // The logo of the chosen gacha. `_name_label` is shown in its place until it has loaded.
    Ref<Image> _logo_image;
    Ref<Label> _name_label, _period_label;
    Ref<GachaButton> _once_a_day_gacha_button, _one_gacha_button, _ten_gacha_button;
    Ref<SceneObject> _exchange_point;
    Ref<Label> _exchange_point_num_label;
    Ref<CustomButton> _exchange_lineup_button, _gacha_history_button, _gacha_detail_button;
    // Everything that is hidden during the tutorial.
    std::vector<Ref<SceneObject>> _besides;
    Ref<GachaResultUI> _result_ui;
    Ref<GachaDetailPage> _details;
    Ref<GachaExchangePage> _exchange;
    Ref<GachaHistoryPage> _history;
    // Contains the tutorial's explanations, over everything else.
    Ref<SceneObject> _tutorial_root;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void GoBack() override { Leave().Forget(); }
    void SetupController(ControllerData& data) override;

private:
    void BindButtons();
    std::vector<Ref<GachaButton>> DrawButtons() const;
    // Loads and shows the available gachas. Returns false if there are none or the request fails.
    Task<bool> Refresh();
    // Call this when other gachas may be available than before, for example after a draw. Shows the available
    // gachas, or leaves the menu if there are none or the request fails.
    Task<> RefreshOrLeave();
    void Select(const GachaInfo& gacha);
    Task<> ShowLogo(std::string logo_id);
    void ShowKeyGuide() const;
    // Moves the cursor from the banners to the first draw button that can be pressed.
    void LeadToDraw() const;

    // Returns whether the player agrees to pay. If there are too few gems, offers to buy some.
    Task<bool> AskToPay(GachaPurchaseData purchase);
    Task<> DrawAndShow(GachaPurchaseType type);
    Task<> DrawAgain();
    // Returns false if the server didn't carry out the draw.
    Task<bool> Draw(GachaPurchaseData purchase);
    // Plays the draw's animation, and then shows the result page.
    Task<> Perform(GachaResultData result, int points_before);
    Task<> ShowResult(GachaResultData result, int points_before);
    Task<> BuyGems();
    Task<> ShowDetails();
    Task<> ShowExchange();
    Task<> ShowHistory();
    // Tells the player how many medals the points of ended gachas were converted to.
    Task<> TellOfMedals();
    Task<> RunTutorial();
    Task<> Leave();

    GachaInfo _select_gacha_info;
    LatestRequest logoRequest_;
    GachaPurchaseType _last_purchase{};
    std::weak_ptr<ControllerData> controls_;
    bool _is_tutorial = false;
};

}
