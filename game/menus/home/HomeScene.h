#pragma once

#include "engine/core/StateMachine.h"
#include "game/core/SceneRootBase.h"
#include "game/ui/Badge.h"
#include "game/ui/KeyGuideType.h"

namespace engine {
class Canvas;
}

namespace solvane {

class ADMovieReward;
class ControllerData;
class CustomButton;
class HomeAdReward;
class HomeBadges;
class HomeBanners;
class HomeCharacterAction;
class HomeContentMenu;
class HomeMainStoryLabel;
class HomeSubMenu;
struct MenuTutorial;
class PlayerStatus;
class SafeAreaAdjuster;
class TutorialMaskOrganizer;
class UISimpleAnimationPlayer;

// The home screen, which the player sees between quests. Each menu or action that it offers is a state of its
// state machine. When the player comes back from one of them, the home screen usually first shows new gachas,
// login bonuses and notices.
class HomeScene final : public SceneRootBase {
public:
    enum class StateEvent {
        None,
        Next,
        ExitGame,
        SubMenu,
        Story,
        LoginBonus,
        Info,
        Mission,
        Shop,
        Gacha,
        Member,
        Style,
        EquipUpgrade,
        Party,
        Event,
        DailyQuest,
        StartInfo,
        GachaInfo,
        QuestList,
        MainQuest,
        Present,
        BirthdayEvent,
        GemShop,
        EventTeamConflict,
        DiaShop,
        AdReward
    };

    // Moves the whole home screen in and out, with the animations "In" and "Out".
    Ref<UISimpleAnimationPlayer> _uiSimpleAnimationPlayer;
    std::vector<Ref<Canvas>> _canvasList;
    Ref<Canvas> _rootCanvas;
    Ref<SceneObject> _popupRoot;

    Ref<PlayerStatus> _playerStatus;
    Ref<HomeBadges> _badges;
    Ref<HomeBanners> _banners;
    Ref<HomeMainStoryLabel> _mainStoryLabel;
    Ref<TutorialMaskOrganizer> _tutorialMaskOrganizer;
    Ref<SafeAreaAdjuster> _safe_area_adjuster;
    Ref<HomeCharacterAction> _homeCharacterAction;
    Ref<HomeSubMenu> _homeSubMenu;
    Ref<HomeContentMenu> _homeContentMenu;
    Ref<HomeAdReward> _adReward;
    Ref<ADMovieReward> _adMovieReward;

    Ref<BadgeButton> _infoButton, _presentButton, _missionButton, _subMenuButton, _questListButton;
    Ref<BadgeButton> _gachaButton, _shopButton, _contentButton, _mainStoryButton;
    Ref<CustomButton> _diaShopButton, _adRewardButton;
    // Opens and closes the party upgrade menu, which contains the next four buttons.
    Ref<BadgeButton> _partyUpgradeButton;
    Ref<UISimpleAnimationPlayer> _partyUpgradeMenuAnimationPlayer;
    Ref<BadgeButton> _memberButton, _styleButton, _equipButton;
    Ref<CustomButton> _partyButton;
    // The banners behind the party upgrade menu. Hidden while this menu is open.
    Ref<SceneObject> _behindPartyUpgradeMenu;
    // Despite its name, starts free mode.
    Ref<CustomButton> _storyContinuationButton;
    // Covers the button for free mode while free mode is locked.
    Ref<UISimpleAnimationPlayer> _freeModeLockAnimationPlayer;

    // Blocks input until the home screen is ready, and while the party upgrade menu opens or closes.
    std::shared_ptr<const void> _inputLock;

    // Parameters for the next menu. `_transitionValue` is the id of a gacha, of an event's schedule or of a
    // birthday, and `_transitionUrl` the address of a page with notices.
    int _transitionValue = 0;
    std::string _transitionUrl;
    // The daily quest from which the player comes back; 0 for none.
    int _lastDairyQuestId = 0;
    // Whether the player comes back from the co-op lobby, to which the content menu leads.
    bool IsBackFromContentMenu = false;

    // Sends an event to the state machine. Ignored until the home screen is ready, and by states without a
    // transition for this event.
    void StateMachineSendEvent(StateEvent event) {
        if (state_machine) state_machine->SendEvent(int(event));
    }
    // Whether the player can use the home screen's buttons now.
    bool IsIdle() const;
    void SetCanvasEnabled(bool enabled);
    void SetRootCanvasEnabled(bool enabled);
    void PlayBgm();
    // Loads the characters of the present party, one after the other.
    Task<> SetHomeCharacterModel();
    void SetActivePartyAndUpgradeButtonGroup(bool shown);
    // Binds the home screen's inputs. The cursor stays where the player has left it.
    void SetHomeDefaultController() { SetController(KeyGuideType::Home); }
    bool IsUnlockFreeMode() const;
    void FreeModeButtonLock();
    // Shows or hides the lock on the button for free mode. If free mode was unlocked since the home screen
    // opened, also plays an animation and shows a message.
    void ShowFreeMode();
    // Begins the first due tutorial about a menu, unless another tutorial was shown since the home screen
    // opened.
    void TutorialStart();
    void TutorialEnd();
    // Call this before a tutorial starts. Returns false if the tutorial must not start, because a different
    // tutorial has already started since the home screen opened.
    bool ClaimTutorial(const MenuTutorial& tutorial);

protected:
    void OnStart() override { Begin().Forget(); }
    void OnFrame() override;
    void OnRemove() override;

private:
    Task<> Begin();
    Ref<CustomButton> InitialFocus() const;
    void ReleaseFreeMode();
    // Binds the inputs for `guide`, and moves the cursor to `first` unless that is null.
    void SetController(KeyGuideType guide, const Ref<CustomButton>& first = nullptr);
    void BindShortcuts(ControllerData& data);

    Own<StateMachine<HomeScene>> state_machine;
    const MenuTutorial* tutorial_ = nullptr;
};

// The base class of the home screen's states. Each state is a menu or an action that the home screen offers.
class HomeState : public StateMachine<HomeScene>::State {
protected:
    using Event = HomeScene::StateEvent;
    HomeScene& home() const { return context(); }
    void Go(Event event) const { home().StateMachineSendEvent(event); }
};

}
