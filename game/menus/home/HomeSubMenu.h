#pragma once

#include "engine/core/StateMachine.h"
#include "game/core/AudioMiddlewareManager.h"
#include "game/input/ListControllerData.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class BadgeButton;
class HomeCharacterAction;
class PlayerStatus;
class SubMenuGrid;
enum class MenuScene : int;
struct MenuSceneInitParameter;

// The side menu of the home screen and of the field. Its state machine has a state for each menu that it
// opens.
class HomeSubMenu final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    enum StateEvent {
        Next,
        Inventory,
        Profile,
        Gallery,
        AugmentedReality,
        Friend,
        Option,
        DataAndAccountLink,
        VariousSNS,
        UserGuide,
        SerialCode,
        Title,
        TermsOfUse,
        PrivacyPolicy,
        License,
        RequestAccountDelete,
        GemShop,
        LoginBonus
    };

    Ref<PlayerStatus> _playerStatus;
    // The menu's own buttons. Disabled while the player is in another menu.
    Ref<CanvasGroup> _topDisplay;
    Ref<SubMenuGrid> _homeSubMenuGrid;
    // The buttons that open another menu or window. The key is the event that a press of the button sends to
    // this menu's state machine. `_galleryButton` and `_friendButton` are also in this map.
    std::map<StateEvent, Ref<CustomButton>> _stateButtons;
    Ref<BadgeButton> _galleryButton, _friendButton;
    Ref<CustomButton> _achievementButton, _officialSiteButton, _variousSnsButton, _youTubeButton,
        _titleButton;
    Ref<CustomButton> _closeButton;
    // The parent of pop-ups that this menu opens.
    Ref<SceneObject> _popupRoot;

    // The home screen's characters, and a callback that hides the home screen while a menu covers it. Both
    // are null if this menu was opened in the field. The menu then shows no new gachas and no login bonuses.
    Ref<HomeCharacterAction> _homeCharacterAction;
    Callback<bool> _canvasEnabledEvent;

    void Initialize(const WindowInitDataBase& data = {}) override;
    void Open() override;
    void Close() override;
    bool StateMachineSendEvent(int event);
    void CloseSubMenu() { Close(); }

    // Called by the menu's states. The functions that open another menu or window send the event `Next` when
    // it has closed, which leads back to this menu.
    void LeaveMain();
    void ReturnToMain();
    Task<> VisitMenu(MenuScene menu, std::shared_ptr<MenuSceneInitParameter> parameter = nullptr);
    Task<> ShowGachas();
    Task<> ShowLoginBonus();
    Task<> ShowUserGuide();

protected:
    void FinishOpen() override;
    void OnFrame() override;
    void OnRemove() override;
    void OnBackKey() override;
    void OnController() override;

private:
    void BindButtons();
    void PressGems();
    void SetBrightness(bool enabled) const;
    Task<> UpdateButtonBadge();
    // Plays the music that was playing when the menu opened.
    void PlayBgm();

    Own<StateMachine<HomeSubMenu>> _stateMachine;
    // The button that gets the cursor when the player returns from another menu: the button that opened that
    // menu or, if a shortcut key opened the gem shop, the button where the cursor was.
    Ref<CustomButton> focusAfterMenu_;
    AudioMiddlewareManager::PlayingInfo bgm_;
    LatestRequest badgesRequest_;
};

}
