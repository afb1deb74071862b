#pragma once

#include "engine/async/ExclusiveTask.h"
#include "game/menus/daily/DailyQuestTexts.h"
#include "game/menus/gacha/GachaInfo.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

// Buttons that open the legal texts. These must be available wherever gems are spent or bought.
class LegalTextButtons final : public Behaviour {
public:
    Ref<CustomButton> _funds_settlement_button, _specified_commercial_transactions_button;

    void SetController(ControllerData& data) const;

protected:
    void OnCreate() override;

private:
    ExclusiveTask pageTask_;
};

// Asks whether to pay for a draw with gems.
class GemGachaPurchasePopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/GachaMenu/GemGachaPurchasePopup.prefab";

    HoldingLabels _paid_gem_count, _free_gem_count;
    // Hidden for a gacha without an end date.
    Ref<SceneObject> _period;
    Ref<Label> _period_label;
    Ref<LegalTextButtons> _legal_texts;

    struct InitData {
        GachaPurchaseData purchase;
        std::string period;
    };
    using CommonWindow::Initialize;
    void Initialize(const InitData& data);

protected:
    void SetupController(ControllerData& data) override { _legal_texts->SetController(data); }
};

// Tells the player that there are too few gems, and offers to open the gem shop.
class GemPurchasePopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/GachaMenu/GemPurchasePopup.prefab";

    struct InitData {
        // Whether the draw takes only paid gems.
        bool is_use_paid_gem = false;
        // The text table and the key of the title. The default title is for draws from a gacha.
        std::string table_name = "GachaMenu", table_key = "GACHA_CONFIRMATION";
    };

    Ref<Label> _paid_gem_count_label, _free_gem_count_label, _alert_label;
    Ref<LegalTextButtons> _legal_texts;

    // Shows the pop-up. Returns when the player has closed it or is back from the gem shop.
    static Task<> Offer(Ref<SceneObject> popups, InitData data);
    using CommonWindow::Initialize;
    void Initialize(const InitData& data);

protected:
    void SetupController(ControllerData& data) override { _legal_texts->SetController(data); }
};

// Asks whether to pay for a draw with tickets.
class TiketGachaPurchasePopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/GachaMenu/TiketGachaPurchasePopup.prefab";

    Ref<Image> _ticket_icon;
    HoldingLabels _ticket_count;

    using CommonWindow::Initialize;
    void Initialize(const GachaPurchaseData& purchase);

private:
    LatestRequest _ticket_texture_handle;
};

}
