#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/gacha/GachaWidgets.h"

namespace solvane {

class GachaHistoryScrollViewCell final : public ItemCell<GachaHistoryData> {
public:
    Ref<Label> _date_text, _gacha_name_text, _paid_gem_text, _free_gem_text;

    void Show(const GachaHistoryData& use) override;
};

// Shows one earlier draw of a gacha: what the player paid, and which styles the player got.
class GachaHistoryDetailPage final : public MenuPage {
public:
    Ref<Label> _gacha_name_label, _date_label, _use_item_count_label;
    Ref<Image> _use_item_image;
    Ref<ItemList<GachaResultData::StyleResultData>> _style_list;

    Task<> Setup();
    void Show(const GachaHistoryData& use);

protected:
    void OnCreate() override;

private:
    LatestRequest _ticket_texture_handle;
};

// The page that lists the player's earlier draws, the latest first.
class GachaHistoryPage final : public MenuPage {
public:
    Ref<ItemList<GachaHistoryData>> _list;
    Ref<GachaHistoryDetailPage> _details;

    // Loads the texts of this page and of the page `_details`. Call it once, before anything else.
    Task<> Setup();
    // Loads the list from the server. Returns false if the request fails.
    Task<bool> Load();

protected:
    void OnCreate() override;

private:
    Task<> ShowDetails(GachaHistoryData use);
};

}
