#pragma once

#include "engine/core/RunLocal.h"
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

// A product that costs real money, in the shop's list or in the player's purchase history.
struct GemShopGoods {
    MasterRow<BillingShopItemMasterData> row;
    // When the shop stops selling the product or, for a pass that the player has bought, when the pass
    // expires. Milliseconds since 1970; 0 for never.
    int64_t closeDate = 0;
    bool isSoldOut = false;
    // When the player bought the product, in milliseconds since 1970. 0 if the product is for sale, and not
    // an entry of the purchase history.
    int64_t purchasedDate = 0;
};

class GemShopCell final : public ItemCell<GemShopGoods> {
public:
    Ref<Image> _banner;
    Ref<Label> _name, _contents, _price;
    Ref<TimeLimitInfo> _time_limit;
    // Items that come with the gems.
    std::vector<Ref<ItemIcon>> _bonus_icons;
    // Fades products that the player can't buy again.
    Ref<CanvasGroup> _look;

    void Show(const GemShopGoods& goods) override;

private:
    LatestRequest pictureRequest_;
};

// The shop for gems, passes and limited sales, which are paid for in the platform's store.
class GemShopMenuScene final : public MenuSceneBase {
public:
    enum class Tab { Gems, Passes, TimeSales, History };
    // Results of the player's payments, for the developers' tools.
    static RunLocal<std::vector<std::string>> _iap_log_list;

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
    // Asks the server whether the player may buy the product. This depends on the player's age, spending this
    // month, gems and passes. If the purchase isn't allowed, tells the player.
    Task<bool> MayBuy(int goods, int price, std::string currency);
    // Asks for confirmation, once a month, if `sum` is high. `sum` is what the player has spent this month,
    // including the new purchase.
    Task<bool> ConfirmSum(int sum);
    Task<bool> RegisterAge();
    // Returns the product with the store's current data. If the store can't be used, tells the player and
    // returns nullopt.
    Task<std::optional<StoreProduct>> FindInStore(std::string product, int kind);
    Task<> Pay(std::string product);
    // Asks the server how long the player's passes last.
    Task<> RefreshPasses();
    Task<bool> Ask(std::string text, const char* yes) const;
    Task<> DeliverAndShow();
    Task<> ShowServiceEnd();

    std::map<Tab, std::vector<GemShopGoods>> goods_;
};

// Asks for the year and month in which the player was born.
class GemShopAgePopup final : public CommonWindow {
public:
    static constexpr const char* address = "GemShopMenu/AgePopup";

    Ref<TextInput> _field;

    using CommonWindow::Initialize;
    void Initialize(const WindowInitDataBase&);
    // Asks for the player's month of birth. Returns year and month in six digits, such as "199804", or an
    // empty string if the player cancels.
    Task<std::string> AskMonth();

protected:
    void SetupController(ControllerData& data) override;
};

}
