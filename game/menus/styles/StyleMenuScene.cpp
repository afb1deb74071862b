/*
 * Lists the player's styles and opens the upgrade menu for the selected one. While styles_ holds
 * all owned styles, the list shows them sorted and filtered, and chosenStyleId_ keeps the
 * selection when the list is filled again. A new order or filter leads to ShowStyles, a selected
 * cell to SetCursor, and UpdateStyles brings in the data that the upgrade menu may have changed.
 */
#include "game/menus/styles/StyleMenuScene.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/menus/party/MemberSelectInfo.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StylePreview.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

static bool IsTutorialDue() { return MenuTutorial::About(MenuScene::Style)->IsDue(); }

Task<> StyleMenuScene::Begin() {
    co_await Prepare(KeyGuideType::Profile_CharacterChange,
                     {"Menu", "CharacterName", "StyleName", "StyleName_Sort"}, "STYLE_MENU_TITLE");
    styles_ = OwnedStyle::All();
    _scroll_view->id = &OwnedStyle::sortStyleId;
    _scroll_view->chosen = {this, &StyleMenuScene::SetCursor};
    _determination_button->AddClickEvent(
        {this, [this] { RunExclusive([this] { return OpenStyleUpgradeScene(); }); }});
    // SetupController uses this object without a check, so it must exist before the inputs are
    // bound.
    order_ = Make<StyleListOrder>(*this, _sort_filter_buttons, Callback<>(this, &StyleMenuScene::ShowStyles));
    order_->ShowChoice();
    ShowStyles();
    PlayMusic("sv_bgm_style", "Sound/bgm_style");
    Open();
}

void StyleMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    if (IsTutorialDue()) RunTutorial().Forget();
}

void StyleMenuScene::ShowStyles() {
    // The tutorial needs styles in the list, so ignore the player's filter during the tutorial.
    _scroll_view->Set(IsTutorialDue() ? styles_ : StyleSort::InOrder(styles_));
    // If the chosen style isn't in the list, for example because the filter hides it, the first
    // cell is selected instead.
    if (!_scroll_view->MoveTo(chosenStyleId_)) _scroll_view->MoveCursor(0);
    const OwnedStyle* style = _scroll_view->Current();
    // The pointer is null if the list is empty, so the upgrade menu can't be opened without a
    // listed style.
    _determination_button->interactable = style;
    // If the filter hides all styles, the previous one stays selected.
    if (style) SetCursor(*style);
}

void StyleMenuScene::SetCursor(const OwnedStyle& style) {
    chosenStyleId_ = style.sortStyleId;
    _preview->Show(chosenStyleId_);
    _memberSelectInfo->object().SetActive(true);
    _memberSelectInfo->SetData({style._styleParameter, style._styleMasterData});
}

Task<> StyleMenuScene::OpenStyleUpgradeScene() {
    // The tutorial ends by waiting for a press of the button that runs this method, so its
    // completion is reported here and not in RunTutorial.
    if (IsTutorialDue())
        co_await TutorialMaskOrganizer::Utility::TutorialComplete(TipsType::TutorialStyleUpgradeEnd);
    const auto parameter = std::make_shared<StyleUpgradeMenuSceneInitParameter>();
    parameter->_styleId = chosenStyleId_;
    co_await ShowMenuOver(this, MenuScene::StyleUpgrade, parameter, {this, &StyleMenuScene::UpdateStyles});
}

void StyleMenuScene::UpdateStyles() {
    // Both copies need the new data: styles_ is the source for the next ShowStyles, while the
    // listed styles are changed in place. A style whose level has risen therefore keeps its
    // position until the list is next filled.
    styles_ = OwnedStyle::All();
    _scroll_view->Change([](OwnedStyle& style) {
        const StyleParameter& owned = GameDataAccessor::instance()->RequireStyle(style.sortStyleId);
        style = OwnedStyle(owned, style._styleMasterData);
    });
    // The list has a current style here, because the button that leads to the upgrade menu is off
    // while the list is empty.
    SetCursor(_scroll_view->RequireCurrent());
}

// In this tutorial, the player selects another style, and then opens the menu that strengthens it.
Task<> StyleMenuScene::RunTutorial() {
    const auto mask = co_await OpenTutorialMask();
    co_await mask->Explain(Rect::Of(_scroll_view->object()), "STYLE_CHOOSE");
    _scroll_view->_scroller->KeepInView(0);
    // Picks a cell other than the selected one: cursor 0 gives cell 1, and any other cursor gives
    // cell 0.
    const auto another = _scroll_view->CellAt(_scroll_view->CursorIndex() == 0 ? 1 : 0);
    // A player with a single style has no second cell to press, so this step is skipped instead of
    // waiting forever.
    if (another && another->IsActive()) co_await mask->WaitForPress(another->_button);
    co_await mask->Explain(Rect::Of(_determination_button->object()), "STYLE_DECIDE");
    co_await mask->WaitForPress(_determination_button);
    UIManager::instance()->ReleaseTutorialMask(mask);
}

}
