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
enum class MenuScene;
struct MenuSceneInitParameter;

// The side menu of the home and of the field. A machine of its own leads to what it offers, and back.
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
    // What it offers; useless while the player is somewhere else.
    Ref<CanvasGroup> _topDisplay;
    Ref<SubMenuGrid> _homeSubMenuGrid;
    // These lead to states, and the others out of the game.
    std::map<StateEvent, Ref<CustomButton>> _stateButtons;
    Ref<BadgeButton> _galleryButton, _friendButton;
    Ref<CustomButton> _achievementButton, _officialSiteButton, _variousSnsButton, _youTubeButton,
        _titleButton;
    Ref<CustomButton> _closeButton;
    // Where the pop-ups of what it offers stand.
    Ref<SceneObject> _popupRoot;

    // Set by the home before `Initialize`: who stands there, and what hides it behind menus that cover the
    // screen. In the field there is neither, and the news of the day wait.
    Ref<HomeCharacterAction> _homeCharacterAction;
    Callback<bool> _canvasEnabledEvent;

    void Initialize(const WindowInitDataBase& data = {}) override;
    void Open() override;
    void Close() override;
    bool StateMachineSendEvent(int event);
    void CloseSubMenu() { Close(); }

    // What its states do. Each way out ends with the event that leads back.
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
    // What was heard when it opened.
    void PlayBgm();

    Own<StateMachine<HomeSubMenu>> _stateMachine;
    // What the player has pressed to get where he is; there he goes on.
    Ref<CustomButton> wayOut_;
    AudioMiddlewareManager::PlayingInfo bgm_;
    Latest badges_;
};

}
