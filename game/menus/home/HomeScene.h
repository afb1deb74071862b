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
struct MenuLesson;
class PlayerStatus;
class SafeAreaAdjuster;
class TutorialMaskOrganizer;
class UISimpleAnimationPlayer;

// Where the player is between quests. Everything he can do here is a state of its machine, and nearly all of
// them lead back through what the day brings: gachas, the login, notices.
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

    // The whole display: "In" and "Out".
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
    // Shows the group of the next four, and hides it.
    Ref<BadgeButton> _partyUpgradeButton;
    Ref<UISimpleAnimationPlayer> _partyUpgradeMenuAnimationPlayer;
    Ref<BadgeButton> _memberButton, _styleButton, _equipButton;
    Ref<CustomButton> _partyButton;
    // Stands in that group's place, and is hidden while the group is open.
    Ref<SceneObject> _behindPartyUpgradeMenu;
    // Into the field, to walk about.
    Ref<CustomButton> _storyContinuationButton;
    // Covers that button until the player may.
    Ref<UISimpleAnimationPlayer> _freeModeLockAnimationPlayer;

    // Keeps the player from using the home before it is ready, and while some of its buttons come and go.
    std::shared_ptr<const void> _held;

    // What the next menu opens with: a gacha, an event's schedule or a birthday, and the page of the notices.
    int _transitionValue = 0;
    std::string _transitionUrl;
    // The daily quest that the player comes back from.
    int _lastDairyQuestId = 0;
    // He comes back from the co-op lobby, which the content menu leads to.
    bool IsBackFromContentMenu = false;

    // Refused by states that don't lead there, and until the home is ready.
    void StateMachineSendEvent(StateEvent event) {
        if (state_machine) state_machine->SendEvent(int(event));
    }
    // The player may use what he sees.
    bool IsIdle() const;
    void SetCanvasEnabled(bool enabled);
    void SetRootCanvasEnabled(bool enabled);
    void PlayBgm();
    // Those of the present party, one after the other.
    Task<> SetHomeCharacterModel();
    void SetActivePartyAndUpgradeButtonGroup(bool shown);
    // The frame stays where the player has left it.
    void SetHomeDefaultController() { SetController(KeyGuideType::Home); }
    bool IsUnlockFreeMode() const;
    void FreeModeButtonLock();
    // The same, and the player hears of it if the way has opened since he came.
    void ShowFreeMode();
    // The first lesson about a menu that is due, if this visit has none yet.
    void TutorialStart();
    void TutorialEnd();
    // Each visit has one lesson at most; the others wait for the next visit.
    bool Teaches(const MenuLesson& lesson);

protected:
    void OnStart() override { Begin().Forget(); }
    void OnFrame() override;
    void OnRemove() override;

private:
    Task<> Begin();
    Ref<CustomButton> WayBack() const;
    void ReleaseFreeMode();
    // The frame goes to that button, if there is one.
    void SetController(KeyGuideType guide, const Ref<CustomButton>& first = nullptr);
    void BindShortcuts(ControllerData& data);

    Own<StateMachine<HomeScene>> state_machine;
    const MenuLesson* lesson_ = nullptr;
};

// One thing that the player does at home.
class HomeState : public StateMachine<HomeScene>::State {
protected:
    using Event = HomeScene::StateEvent;
    HomeScene& home() const { return context(); }
    void Go(Event event) const { home().StateMachineSendEvent(event); }
};

}
