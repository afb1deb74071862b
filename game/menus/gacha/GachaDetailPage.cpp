/*
 * Shows a gacha's description and featured styles on one tab, and its drop rates on the other.
 * Load requests the rates, fills both tabs and opens the first one. The rates become one flat list
 * of GachaRate lines, in which GachaRateCell tells headings from rates by whether the heading is
 * empty. Setup must have loaded the texts before Load uses them.
 */
#include "game/menus/gacha/GachaDetailPage.h"

#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/gacha/GachaRequest.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/StyleIcon.h"

namespace solvane {
namespace {

// Chooses the text that says which draws the normal rates apply to. A single draw has no separate
// text for gachas with a fixed rarity.
const char* HeadingKey(const GachaMasterData& gacha) {
    using Way = GachaMasterData::LotteryType;
    const bool is_fixed = gacha.fix_rarity != 0;
    switch (Way(gacha.lottery_num_type)) {
    case Way::One:
        return "ONE_ONLY_NORMAL_PERCENTAGE_OF_OFFER";
    case Way::Ten:
        return is_fixed ? "FIX_TEN_ONLY_NORMAL_PERCENTAGE_OF_OFFER" : "TEN_ONLY_NORMAL_PERCENTAGE_OF_OFFER";
    case Way::Both:
        break;
    }
    // Reached for Way::Both, and also for a number that matches no case.
    return is_fixed ? "FIX_NORMAL_PERCENTAGE_OF_OFFER" : "NORMAL_PERCENTAGE_OF_OFFER";
}

// Returns the rates sorted by rarity, the rarest first. Within a rarity they keep the server's order.
template <class Rate> std::vector<Rate> Sorted(std::vector<Rate> rates) {
    // A plain sort could reorder rates of equal rarity, so the sort must be stable.
    std::ranges::stable_sort(rates, std::greater(), &Rate::rarity);
    return rates;
}

// Formats a rate that is given in thousandths of a percent.
std::string Percent(float rate, bool is_exact) {
    // A rate of 1500 becomes "1.500%" if exact, and "1.5%" otherwise.
    return is_exact ? fmt::format("{:.3f}%", rate / 1000) : fmt::format("{:g}%", rate / 1000);
}

}

void GachaRateCell::Show(const GachaRate& rate) {
    const bool is_heading = !rate.heading.empty();
    // Sets both objects for either kind of line, so that a cell can change from a heading to a
    // rate and back.
    _heading_label->object().SetActive(is_heading);
    _line->SetActive(!is_heading);
    _heading_label->text = rate.heading;
    if (is_heading) return;
    _rarity_image->sprite =
        UIManager::instance()->GetRaritySprite(rate.rarity, UIManager::RarityIconType::Type01);
    _rarity_image->SetEnabled(bool(_rarity_image->sprite));
    _style_name_text->text = rate.style_name;
    _rate_text->text = rate.rate;
}

void GachaPickupStyleItem::Show(const GachaResultData::StyleResultData& style) {
    const auto row = MasterDataAccessor::instance()->GetStyleMaster(style.style_id);
    _style_icon->SetData(nullptr, row);
    _style_name_label->text = SystemUtility::GetStyleCharacterName(row);
}

void GachaDetailPage::OnCreate() {
    _pickup_style_list->chosen = {this, [this](const GachaResultData::StyleResultData& style) {
                                      RunExclusive([&] { return VisitStyleDetail(style.style_id); });
                                  }};
    _common_tab_bar->SetCallback({this, [this](int tab) { ShowTab(TabIndex(tab)); }});
}

void GachaDetailPage::ShowTab(TabIndex tab) const {
    _detail_tab->SetActive(tab == TabIndex::GachaDetail);
    _rate_tab->SetActive(tab == TabIndex::OfferRatio);
    // Scroll both lists back to their top.
    _pickup_style_list->MoveCursor(0);
    _rate_list->MoveCursor(0);
    // controls_ is empty until SetupController has run. The guide then stays as Setup chose it,
    // which suits the first tab.
    if (const auto controls = controls_.lock())
        controls->ChangeKeyGuide(tab == TabIndex::GachaDetail ? KeyGuideType::GachaDetail
                                                              : KeyGuideType::GachaRate);
}

Task<> GachaDetailPage::Setup() {
    co_await Prepare(KeyGuideType::GachaDetail, {"GachaMenu", "GachaText"}, "GACHA_DETAIL_AND_RATIO");
    // The texts must be in the order of TabIndex, because the tab bar's number is cast to that
    // type.
    _common_tab_bar->SetTextList({Text("GACHA_DETAIL"), Text("OFFER_RATIO")});
}

Task<bool> GachaDetailPage::Load(GachaInfo gacha) {
    const auto api = std::make_shared<ClientAPI::GachaDetailAPI>(gacha.Id());
    // The labels and lists are filled only after this point, so a failure leaves them as they
    // were.
    if (!co_await SendGachaRequest(gacha, api)) co_return false;
    const auto reply = api->response();
    const auto master = MasterDataAccessor::instance();
    // The reference stays valid across the function because gacha is the task's own copy.
    const GachaMasterData& row = *gacha.gacha_master_data;

    _period_label->text = gacha.Period();
    _period->SetActive(!_period_label->text.empty());
    _gacha_outline_info_label->text =
        LocalizeManager::instance()->GetLocalizedString("GachaText", row.description_id);
    std::vector<GachaResultData::StyleResultData> pickup;
    for (const auto& style : master->GetGachaLineupMasters(gacha.Id()))
        if (style->is_pickup != 0) pickup.push_back({.style_id = style->style_id});
    _pickup->SetActive(!pickup.empty());
    _pickup_style_list->Set(std::move(pickup));

    std::vector<GachaRate> lines;
    const auto add_heading = [&](const char* subject, const char* draws) {
        lines.push_back({.heading = Text(subject) + "　" + Text(draws)});
    };
    const auto add_rarities = [&](const char* draws, const std::vector<RarityRateData>& rates) {
        // Without rates the heading is left out too, so a gacha without special ten-draw rates
        // gets no empty section.
        if (rates.empty()) return;
        add_heading("PERCENTAGE_OF_GACHA_OFFERS", draws);
        for (const RarityRateData& rate : Sorted(rates))
            lines.push_back({.rarity = rate.rarity, .rate = Percent(rate.gachaRate, false)});
    };
    const auto add_styles = [&](const char* draws, std::vector<StyleRateData> rates) {
        if (rates.empty()) return;
        add_heading("PERCENTAGE_OF_INDIVIDUAL_OFFERS", draws);
        // Sorted needs the rarity, so it is looked up before sorting. A style without master data
        // keeps the rarity from the reply.
        for (StyleRateData& rate : rates)
            if (const auto style = master->GetStyleMaster(rate.styleId)) rate.rarity = style->rarity;
        for (const StyleRateData& rate : Sorted(std::move(rates)))
            lines.push_back(
                {.rarity = rate.rarity,
                 .style_name = SystemUtility::GetStyleCharacterName(master->GetStyleMaster(rate.styleId)),
                 .rate = Percent(rate.gachaRate, true)});
    };
    // The order of these calls is the order on the page: rates by rarity first, then by style,
    // each with the normal rates before those for ten draws.
    add_rarities(HeadingKey(row), reply->normalRarityRateList);
    add_rarities("TEN_DRAWS_PERCENTAGE_OF_OFFER", reply->fixRarityRateList);
    add_styles(HeadingKey(row), reply->normalStyleRateList);
    add_styles("TEN_DRAWS_PERCENTAGE_OF_OFFER", reply->fixStyleRateList);
    _rate_list->Set(std::move(lines));
    _common_tab_bar->Select(int(TabIndex::GachaDetail));
    // Runs after both lists have their new content, so that they start at the top.
    ShowTab(TabIndex::GachaDetail);
    co_return true;
}

void GachaDetailPage::SetupController(ControllerData& data) {
    data.SetTabs(_common_tab_bar);
    // Held weakly, so that the page does not keep the controls alive.
    controls_ = data.weak_from_this();
}

}
