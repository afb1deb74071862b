/*
 * Cycles through a gacha's background pages together with their advertisements. SetBackground
 * stops the old cycle and starts Turn, which covers the view, shows a page and waits, until
 * turning_ is cleared. A gacha without pages ends the cycle at once.
 */
#include "game/menus/gacha/GachaBackGround.h"

#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/gacha/GachaAppealCanvas.h"
#include "game/menus/gacha/GachaTopView.h"

namespace solvane {

void GachaBackGround::SetBackground(int gacha_id) {
    if (gacha_id == _gacha_id) return;
    Stop();
    // Must follow Stop, which resets the id to 0.
    _gacha_id = gacha_id;
    Turn(gacha_id).Forget();
}

void GachaBackGround::Stop() {
    _gacha_id = 0;
    turning_.Clear();
    _view->Stop();
}

Task<> GachaBackGround::Turn(int gacha_id) {
    _appeal_canvas->SetGachaAppeal(0);
    auto pages = MasterDataAccessor::instance()->GetGachaTopMaster(gacha_id);
    pages.SortBy<&GachaTopMasterData::display_order>();
    for (bool is_first = true; !pages.empty(); is_first = false) {
        if (!is_first && !co_await turning_.Await(_view->Cover())) co_return;
        // The counter keeps growing and is wrapped here: with 3 pages, a count of 4 selects
        // pages[1].
        const auto page = pages[_gacha_top_index_list[gacha_id]++ % pages.size()];
        _appeal_canvas->SetGachaAppeal(page->gacha_top_id);
        const auto is_shown = co_await turning_.Await(_view->Show(page));
        if (!is_shown || !*is_shown) co_return;
        // If the gacha has only this picture, no other page follows.
        if (pages.size() == 1 && page->background_type == GachaTopMasterData::BackgroundType::Image)
            co_return;
        if (!co_await turning_.Await(Delay(_interval))) co_return;
    }
}

}
