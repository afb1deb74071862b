/*
 * Runs the submenu window, which opens on the home screen or over the field; a null
 * `_homeCharacterAction` marks the field. Its own state machine rests in a main state, and a
 * button's event moves it to a state that shows one menu and sends `Next` when that menu is done.
 * Most menus return through the gacha and login bonus states, whose windows appear only on the
 * home screen. LeaveMain disables the window and hides the characters on the way out, and
 * ReturnToMain restores both and puts the cursor back on the remembered button.
 */
#include "game/menus/home/HomeSubMenu.h"

#include "engine/device/PlatformServices.h"
#include "engine/ui/Canvas.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/DailyLogin.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/menus/home/HomeSubMenuDataAndAccountLink.h"
#include "game/menus/home/PlayerStatus.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/SceneHelpers.h"
#include "game/platform/SystemAchievements.h"
#include "game/title/UserGuidePopup.h"
#include "game/ui/Badge.h"
#include "game/ui/SubMenuGrid.h"

namespace solvane {
namespace {

using SubMenu = StateMachine<HomeSubMenu>;

struct HomeSubMenuMainState final : SubMenu::State {
    // Opens the inventory again when the player comes back from a scene that was opened from the inventory.
    void Update() override {
        // Clears the flag while reading it, so the inventory opens once and not again on each
        // return to this state. HomeConstructState::ChooseNext uses the same flag to open this
        // submenu.
        if (std::exchange(GameDataAccessor::instance()->temp->jump_inventry, false))
            context().StateMachineSendEvent(HomeSubMenu::Inventory);
    }
    // Every way out of the main state passes here. The counterpart, ReturnToMain, belongs to the
    // states that lead back.
    void Exit() override { context().LeaveMain(); }
};

// One state type per menu, with the menu fixed at compile time. VisitMenu sends `Next` when the
// menu closes, which ends the state.
template <MenuScene menu> struct HomeSubMenuMenuState final : SubMenu::State {
    void Enter() override { context().VisitMenu(menu).Forget(); }
};
using HomeSubMenuProfileState = HomeSubMenuMenuState<MenuScene::Profile>;
using HomeSubMenuGalleryState = HomeSubMenuMenuState<MenuScene::Gallery>;
using HomeSubMenuAugmentedRealityState = HomeSubMenuMenuState<MenuScene::CharacterSelect>;
using HomeSubMenuFriendState = HomeSubMenuMenuState<MenuScene::Friend>;
using HomeSubMenuOptionState = HomeSubMenuMenuState<MenuScene::Option>;
using HomeSubMenuSerialCodeState = HomeSubMenuMenuState<MenuScene::SerialCode>;
using HomeSubMenuGemShopState = HomeSubMenuMenuState<MenuScene::GemShop>;

struct HomeSubMenuInventoryState final : SubMenu::State {
    void Enter() override {
        // Takes the item and leaves an empty one behind, so a later visit from the button doesn't
        // start with an old item.
        const ItemData used = std::exchange(GameDataAccessor::instance()->temp->jump_inventry_item, {});
        context()
            .VisitMenu(MenuScene::Inventory, std::make_shared<InventoryMenuSceneInitParameter>(used))
            .Forget();
    }
};
// Needs no Exit of its own: the login bonus state always follows and calls ReturnToMain.
struct HomeSubMenuGachaInfoState final : SubMenu::State {
    void Enter() override { context().ShowGachas().Forget(); }
};
struct HomeSubMenuLoginBonusState final : SubMenu::State {
    void Enter() override { context().ShowLoginBonus().Forget(); }
    // The menus added with AddMenu all come back through this state, so the window is restored
    // here once for all of them.
    void Exit() override { context().ReturnToMain(); }
};
struct HomeSubMenuUserGuideState final : SubMenu::State {
    void Enter() override { context().ShowUserGuide().Forget(); }
    // The user guide skips the gacha and login bonus states, so it has to restore the window
    // itself.
    void Exit() override { context().ReturnToMain(); }
};

// Adds a state that opens a menu. After the menu, new gachas and login bonuses are shown.
template <class MenuState> void AddMenu(SubMenu& machine, HomeSubMenu::StateEvent event) {
    machine.AddTransition<HomeSubMenuMainState, MenuState>(event);
    machine.AddTransition<MenuState, HomeSubMenuGachaInfoState>(HomeSubMenu::Next);
}

// Opening the profile, for example, runs main, profile, gacha info, login bonus and main again.
// The user guide and the account link go straight back to main.
void AddTransitions(SubMenu& machine) {
    using Main = HomeSubMenuMainState;
    machine.SetStartState<Main>();
    AddMenu<HomeSubMenuInventoryState>(machine, HomeSubMenu::Inventory);
    AddMenu<HomeSubMenuProfileState>(machine, HomeSubMenu::Profile);
    AddMenu<HomeSubMenuGalleryState>(machine, HomeSubMenu::Gallery);
    AddMenu<HomeSubMenuAugmentedRealityState>(machine, HomeSubMenu::AugmentedReality);
    AddMenu<HomeSubMenuFriendState>(machine, HomeSubMenu::Friend);
    AddMenu<HomeSubMenuOptionState>(machine, HomeSubMenu::Option);
    AddMenu<HomeSubMenuSerialCodeState>(machine, HomeSubMenu::SerialCode);
    AddMenu<HomeSubMenuGemShopState>(machine, HomeSubMenu::GemShop);
    machine.AddTransition<HomeSubMenuGachaInfoState, HomeSubMenuLoginBonusState>(HomeSubMenu::Next);
    machine.AddTransition<HomeSubMenuLoginBonusState, Main>(HomeSubMenu::Next);
    machine.AddTransition<Main, HomeSubMenuUserGuideState>(HomeSubMenu::UserGuide);
    machine.AddTransition<HomeSubMenuUserGuideState, Main>(HomeSubMenu::Next);
    machine.AddTransition<Main, HomeSubMenuDataAndAccountLink>(HomeSubMenu::DataAndAccountLink);
    machine.AddTransition<HomeSubMenuDataAndAccountLink, Main>(HomeSubMenu::Next);
}

}

// Shows the platform's achievements. If the player has signed out meanwhile, or the platform refuses, shows
// an error.
static Task<> ShowAchievement() {
    // The sign-in is tested first, and the platform is asked only if it holds. Both failures end
    // in the same popup.
    if (PlatformAchivements::IsSignedIn() && co_await ShowAchievements()) co_return;
    CommonWindowInitData data("Menu", "ACHIEVEMENT_FAILED_TITLE", "ACHIEVEMENT_FAILED_BODY");
    data._button1Parameter = {._tableName = "Menu", ._key = "OK", ._cueName = "se_sys_menu_close"};
    data._button2Parameter._enable = false;
    UIManager::instance()->OpenPopup(std::move(data), CommonWindow::WindowType::Small);
}

void HomeSubMenu::Initialize(const WindowInitDataBase&) {
    _stateMachine = Make<SubMenu>(*this);
    // Connect the transitions before the buttons, because a click sends its event straight to this
    // machine.
    AddTransitions(*_stateMachine);
    BindButtons();
    // Start without badges; UpdateButtonBadge sets them when its reply arrives.
    for (const auto& button : {_galleryButton, _friendButton})
        button->SetActiveBadges(false);
    // Decided once, here. The player may sign out later, which is why ShowAchievement asks again.
    _achievementButton->object().SetActive(PlatformAchivements::IsSignedIn());
    // Adjust the grid after the achievement button was shown or hidden, so that the layout matches
    // the visible buttons.
    _homeSubMenuGrid->Adjust();
    object().SetActive(false);
}

void HomeSubMenu::BindButtons() {
    // The map ties each event to its button. StateMachineSendEvent looks up the same map to
    // remember the focus, so a new entry works for both, but it also needs a transition.
    for (const auto& [event, button] : _stateButtons)
        button->AddClickEvent({this, [this, event] { StateMachineSendEvent(event); }});
    const WebSettings& web = WebSettings::Get();
    // The list of pairs is temporary, so each handler captures its own `page` by value.
    for (const auto& [button, page] : {std::pair(_officialSiteButton, web.productSite),
                                       {_variousSnsButton, web.socialPage},
                                       {_youTubeButton, web.videoPage}})
        button->AddClickEvent([page] { UIManager::instance()->OpenWebBrowser(page); });
    _achievementButton->AddClickEvent([] { ShowAchievement().Forget(); });
    _titleButton->AddClickEvent(&SystemUtility::ToTitle);
    _closeButton->AddClickEvent({this, &HomeSubMenu::ClickToClose});
}

void HomeSubMenu::Open() {
    // Note the music before any menu can change it. PlayBgm starts this cue again after a visit.
    bgm_ = SoundManager::instance()->GetPlayingInfo();
    // Each opening starts at the inventory button. `at` throws if the map has no such entry, so it
    // must be assigned.
    object().GetOrAdd<PageCursor>().MoveTo(_stateButtons.at(Inventory));
    // Not awaited: the window opens at once, and the badges follow.
    UpdateButtonBadge().Forget();
    PopupTransition::Open();
}

Task<> HomeSubMenu::UpdateButtonBadge() {
    const auto marks = co_await badgesRequest_.Await(BadgeInfo::ConnectBadgeAPI());
    // Without a reply the badges stay as they are.
    if (!marks) co_return;
    // The gallery badge comes from the shared badge data, which may be null, while the friend
    // badge comes from the reply itself.
    const auto& seen = GameDataAccessor::instance()->badge->info;
    _galleryButton->SetBadge({._text = "NEW", ._active = seen && seen->gallery.Any()}, 0);
    _friendButton->SetBadge({._active = marks->friend_}, 0);
}

bool HomeSubMenu::StateMachineSendEvent(int event) {
    // A refused event returns before the focus changes. Otherwise the cursor could later jump to
    // the button of a menu that never opened.
    if (!_stateMachine->SendEvent(event)) return false;
    const auto button = _stateButtons.find(StateEvent(event));
    // Events without a button leave the remembered one alone, so it survives the `Next` events of
    // the way back.
    if (button != _stateButtons.end()) focusAfterMenu_ = button->second;
    return true;
}

// The correction goes off only when the window is fully open, and Close turns it on again before
// the window starts to leave.
void HomeSubMenu::FinishOpen() {
    PopupTransition::FinishOpen();
    SetBrightness(false);
}

void HomeSubMenu::Close() {
    SetBrightness(true);
    PopupTransition::Close();
}

// Switches the cameras' brightness correction, which is off while this menu is open. Does nothing on the home
// screen, where the correction is always off.
void HomeSubMenu::SetBrightness(bool enabled) const {
    if (!_homeCharacterAction) BrightnessManager::instance()->SetBrightnessEnabled(enabled);
}

// Uses the machine without a null test, so Initialize must have run before the first frame.
void HomeSubMenu::OnFrame() {
    PopupTransition::OnFrame();
    _stateMachine->Update();
}

void HomeSubMenu::OnRemove() {
    // Drop the request first, because UpdateButtonBadge would otherwise go on to use the buttons
    // of a removed window.
    badgesRequest_.Clear();
    PopupTransition::OnRemove();
}

// Closes this menu, unless the player has already chosen another one.
void HomeSubMenu::OnBackKey() {
    // `interactable` is false from LeaveMain until ReturnToMain. The pending test covers the short
    // time before that, when an event was accepted but the main state hasn't been left.
    if (_topDisplay->interactable && !_stateMachine->IsTransitionPending()) Close();
}

void HomeSubMenu::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::HomeSubMenu, "SubMenu");
    _controllerData->SetUICommonButton(Type::Cancel, _closeButton, &_closeButton->object());
    // Calls PressGems instead of binding the button directly, so that the cursor position survives
    // the visit to the shop.
    _controllerData->SetUICommonAction(Type::RightStickPress, {this, &HomeSubMenu::PressGems},
                                       &_stateButtons.at(GemShop)->object());
    _controllerData->SetFinished();
}

// Opens the gem shop after a press on the gamepad or keyboard. Afterwards the cursor is where it was before.
void HomeSubMenu::PressGems() {
    const auto& gems = _stateButtons.at(GemShop);
    // Read the focus before the click, which overwrites `focusAfterMenu_`. If the cursor is on the
    // friend button, the click sets `focusAfterMenu_` to the gem shop, and the last line sets it
    // back to the friend button.
    const SceneObject* focused = object().GetRequired<PageCursor>().Focused();
    gems->ClickEventController();
    if (focused && focusAfterMenu_ == gems) focusAfterMenu_ = focused->Get<CustomButton>();
}

// Opening other menus, and returning from them

// Lights the characters for a menu over the field if `is_menu` is set, and otherwise for the field itself.
static void ShadeForMenus(bool is_menu) {
    // Without a PlayerUI there is nothing to switch.
    if (const auto hud = PlayerUI::instance()) hud->SetCharaShaderActive(is_menu);
}

void HomeSubMenu::LeaveMain() {
    ShadeForMenus(true);
    // Also turns off the back key, since OnBackKey tests this flag.
    _topDisplay->interactable = false;
    // Over the field there are no home characters to stop or hide.
    if (!_homeCharacterAction) return;
    _homeCharacterAction->Stop(true);
    _homeCharacterAction->SetVisible(false);
}

void HomeSubMenu::ReturnToMain() {
    ShadeForMenus(false);
    // Reverses LeaveMain, so a change to one of the two methods usually needs its match in the
    // other.
    _topDisplay->interactable = true;
    if (_homeCharacterAction) {
        _homeCharacterAction->SetVisible(true);
    } else {
        // If the field was loaded again meanwhile, the back key and the inputs are no longer bound.
        HearBackKey();
        BindController();
    }
    // The player returns from another menu. Put the cursor back on the button that opened that menu, because
    // windows over this menu may have moved the cursor.
    object().GetRequired<PageCursor>().MoveTo(focusAfterMenu_);
    // The visited menu may have dealt with what a badge announced, so ask again.
    UpdateButtonBadge().Forget();
}

Task<> HomeSubMenu::VisitMenu(MenuScene menu, std::shared_ptr<MenuSceneInitParameter> parameter) {
    // Serial code entry doesn't cover the screen, so it gets no canvas callback and false as the
    // last argument. The gem shop gets the callback but also false, and the profile, like the
    // other menus, gets the callback and true.
    const bool covers = menu != MenuScene::SerialCode;
    co_await MenuManager::instance()->ShowMenuModal(menu, parameter, covers ? _canvasEnabledEvent : nullptr,
                                                    covers && menu != MenuScene::GemShop);
    // Sent only after the menu has closed; until then the machine waits in the menu's state.
    StateMachineSendEvent(Next);
}

Task<> HomeSubMenu::ShowGachas() {
    // Over the field, or with no pages to show, this step is skipped, but `Next` is still sent so
    // that the chain goes on.
    if (_homeCharacterAction && HomeGachaInfoWindow::HasPages())
        co_await HomeGachaInfoWindow::ShowPages(_popupRoot);
    // The visited menu may have changed the music, so it is restored here for the field as well.
    PlayBgm();
    StateMachineSendEvent(Next);
}

Task<> HomeSubMenu::ShowLoginBonus() {
    if (_homeCharacterAction) {
        co_await DailyLogin(this, _canvasEnabledEvent);
        // Restored a second time, because the login bonus comes after ShowGachas has already done
        // so.
        PlayBgm();
    }
    StateMachineSendEvent(Next);
}

Task<> HomeSubMenu::ShowUserGuide() {
    // The window slides out first and comes back at the end, so the guide is never shown on top of
    // it.
    co_await _animationPlayer->PlayToEnd("Out");
    const auto guide =
        co_await SystemUtility::InstantiateAssetObject<UserGuidePopup>("UI/UserGuidePopup", _popupRoot);
    // If the guide could not be created, skip it but still play "In" and send `Next`; otherwise
    // the submenu would stay out of sight.
    if (guide) {
        guide->Initialize();
        co_await guide->Ask();
        SceneObject::Remove(&guide->object());
    }
    co_await _animationPlayer->PlayToEnd("In");
    StateMachineSendEvent(Next);
}

void HomeSubMenu::PlayBgm() {
    // With no cue noted in Open, the sound is left as it is.
    if (!bgm_.cueName.empty())
        SoundManager::instance()->PlayStreamCRI(bgm_.cueName, bgm_.address, true, true, 1);
}

}
