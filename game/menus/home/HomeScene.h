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

// The home screen, where the player is between quests. Everything that the player can do here is a state of
// its state machine. Nearly all states lead back through those that show new gachas, login bonuses and
// notices.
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

    // Moves the whole display in and out, with "In" and "Out".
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
    // Shows and hides the group with the next four buttons.
    Ref<BadgeButton> _partyUpgradeButton;
    Ref<UISimpleAnimationPlayer> _partyUpgradeMenuAnimationPlayer;
    Ref<BadgeButton> _memberButton, _styleButton, _equipButton;
    Ref<CustomButton> _partyButton;
    // Stands in that group's place, and is hidden while the group is open.
    Ref<SceneObject> _behindPartyUpgradeMenu;
    // Leads into the field, where the player can walk about.
    Ref<CustomButton> _storyContinuationButton;
    // Covers that button while free mode is locked.
    Ref<UISimpleAnimationPlayer> _freeModeLockAnimationPlayer;

    // Blocks input until the home is ready, and while the group of buttons appears or disappears.
    std::shared_ptr<const void> _held;

    // What the next menu opens with. `_transitionValue` is the id of a gacha, an event's schedule or a
    // birthday, and `_transitionUrl` a page of the notices.
    int _transitionValue = 0;
    std::string _transitionUrl;
    // The daily quest from which the player comes back; 0 for none.
    int _lastDairyQuestId = 0;
    // Whether the player comes back from the co-op lobby, to which the content menu leads.
    bool IsBackFromContentMenu = false;

    // Ignored until the home is ready, and by states without a transition for this event.
    void StateMachineSendEvent(StateEvent event) {
        if (state_machine) state_machine->SendEvent(int(event));
    }
    // Whether the player can use the home's buttons now.
    bool IsIdle() const;
    void SetCanvasEnabled(bool enabled);
    void SetRootCanvasEnabled(bool enabled);
    void PlayBgm();
    // Loads the characters of the present party, one after the other.
    Task<> SetHomeCharacterModel();
    void SetActivePartyAndUpgradeButtonGroup(bool shown);
    // Binds the home's inputs. The cursor stays where the player has left it.
    void SetHomeDefaultController() { SetController(KeyGuideType::Home); }
    bool IsUnlockFreeMode() const;
    void FreeModeButtonLock();
    // Like FreeModeButtonLock, but celebrates if free mode has been unlocked since the player came.
    void ShowFreeMode();
    // Begins the first tutorial about a menu that is due, if this visit has had no other one.
    void TutorialStart();
    void TutorialEnd();
    // Returns whether this visit has room for the tutorial. Each visit has one at most; the others wait for
    // the next visit.
    bool ClaimTutorial(const MenuTutorial& tutorial);

protected:
    void OnStart() override { Begin().Forget(); }
    void OnFrame() override;
    void OnRemove() override;

private:
    Task<> Begin();
    Ref<CustomButton> WayBack() const;
    void ReleaseFreeMode();
    // Moves the cursor to `first`, if it is set.
    void SetController(KeyGuideType guide, const Ref<CustomButton>& first = nullptr);
    void BindShortcuts(ControllerData& data);

    Own<StateMachine<HomeScene>> state_machine;
    const MenuTutorial* tutorial_ = nullptr;
};

// A state of the home: something that the player does there.
class HomeState : public StateMachine<HomeScene>::State {
protected:
    using Event = HomeScene::StateEvent;
    HomeScene& home() const { return context(); }
    void Go(Event event) const { home().StateMachineSendEvent(event); }
};

}
