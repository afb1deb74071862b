#pragma once

#include "engine/core/Global.h"
#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemList.h"

namespace engine {
class TextInput;
struct StoreProduct;
}

namespace solvane {

class CommonTabBar;
class ItemIcon;
class TimeLimitInfo;
struct BillingShopItemMasterData;

// Something that costs real money, or that the player has bought.
struct GemShopGoods {
    MasterRow<BillingShopItemMasterData> row;
    // Until when it is on sale, or how long the player's own pass lasts; 0 for what has no end.
    int64_t closeDate = 0;
    bool isSoldOut = false;
    // 0 for what is on sale.
    int64_t purchasedDate = 0;
};

class GemShopCell final : public ItemCell<GemShopGoods> {
public:
    Ref<Image> _banner;
    Ref<Label> _name, _contents, _price;
    Ref<TimeLimitInfo> _time_limit;
    // What comes with the gems.
    std::vector<Ref<ItemIcon>> _bonus_icons;
    // Paler for what the player can't buy again.
    Ref<CanvasGroup> _look;

    void Show(const GemShopGoods& goods) override;

private:
    Latest picture_;
};

// The shop for gems, passes and sales that last for a while, which are paid for in the platform's shop.
class GemShopMenuScene final : public MenuSceneBase {
public:
    enum class Tab { Gems, Passes, TimeSales, History };
    // What became of the player's payments, for the developers.
    static Global<std::vector<std::string>> _iap_log_list;

    Ref<CommonTabBar> _tab_bar;
    Ref<ItemList<GemShopGoods>> _list;
    Ref<Label> _paid_gem_count, _free_gem_count;
    Ref<CustomButton> _funds_settlement_button, _specified_commercial_transactions_button;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> Load();
    Task<> ChangeTab();
    Task<> ShowTab();
    void ShowGems();
    Task<> Buy(GemShopGoods goods);
    // Whether the player's age and what he has spent this month allow it.
    Task<bool> MayBuy(int goods, int price, std::string currency);
    // Before he has spent much in a month.
    Task<bool> ConfirmSum(int sum);
    Task<bool> RegisterAge();
    // As the store sells it; none when that can't be used, of which the player has been told.
    Task<std::optional<StoreProduct>> FindInStore(std::string product, int kind);
    Task<> Pay(std::string product);
    // How long those last that the player has.
    Task<> RefreshPasses();
    Task<bool> Ask(std::string text, const char* yes) const;
    Task<> DeliverAndShow();
    Task<> SayFarewell();

    std::map<Tab, std::vector<GemShopGoods>> goods_;
};

// Asks when the player was born, as year and month in six digits.
class GemShopAgePopup final : public CommonWindow {
public:
    static constexpr const char* address = "GemShopMenu/AgePopup";

    Ref<TextInput> _field;

    using CommonWindow::Initialize;
    void Initialize(const WindowInitDataBase&);
    // Empty when he doesn't say.
    Task<std::string> AskMonth();

protected:
    void SetupController(ControllerData& data) override;
};

}
