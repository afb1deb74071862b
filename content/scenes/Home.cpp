/*
 * Builds the home screen: the stage with its characters, the player's status, the entrance
 * buttons, the banners, the submenus and the tutorial guide. The builder at the end creates
 * HomeScene first, and the helpers then add widgets under the safe area and store pointers to them
 * in HomeScene, HomeBadges and HomeBanners, which is how those components reach them. The order of
 * the calls matters, because some helpers read what earlier ones stored: Lock needs the button
 * from Ways, and AddTutorials needs the buttons and the mask organizer.
 */
#include "content/home/Stage.h"
#include "content/ui/TutorialSteps.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/menus/home/ADMovieReward.h"
#include "game/menus/home/HomeAdReward.h"
#include "game/menus/home/HomeBadges.h"
#include "game/menus/home/HomeBanners.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeMainStoryLabel.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/home/PlayerStatus.h"
#include "game/platform/CameraComponents.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/SafeAreaAdjuster.h"
#include "game/ui/TutorialMaskOrganizer.h"

using namespace solvane;

namespace {

// Translucent, so that the background can be seen through the buttons.
const Color plate = ParseColor("#141B2CD0"), edge = ParseColor("#FFFFFF38");

// The key is both the name of the button's object and the key of its caption among the Menu texts.
// The sign is the character painted on the icon, in a tile of the given color.
struct Entrance {
    const char* key;
    const char* sign;
    const char* color;
};

// A button with an icon and a name. On wide buttons the name is beside the icon, on others below it.
template <class Button = BadgeButton>
Button& EntranceButton(ui::Parent parent, const Entrance& look, glm::vec2 size, int badges = 1) {
    auto& back = ui::Panel(parent, look.key, size);
    back.color = plate;
    back.bottomColor = ParseColor("#1F2A44D8");
    back.shadow.a = 0;
    ui::Sized(back, size);
    parts::Shape(back, "Edge", edge, theme.radius, 2);
    auto& button = back.object().Add<Button>();
    button.acbAssetAddress = "Sound/menu";
    button.cueName = "se_sys_menu_decide_01";
    parts::ButtonCursor(button, theme.radius + 8);
    // The name goes beside the icon only if the width is more than one and a half times the
    // height. A 316 by 108 button passes, as 316 is above 162, and gets an icon of 64.8. One of
    // 152 by 132 does not, as 152 is below 198, and gets an icon of 66.
    const bool beside = size.x > size.y * 1.5f;
    const float sign = beside ? size.y * 0.6f : size.y * 0.5f;
    auto& icon = ui::Picture(
        back, "Sign", {sign, sign},
        Paint({.color = look.color, .text = look.sign, .width = 128, .height = 128, .radius = 36}));
    icon.hittable = false;
    auto& name = ui::Text(back, "Name", "",
                          {.size = beside ? theme.body : 22.0f,
                           .weight = FontWeight::Bold,
                           .horizontal = beside ? Align::Start : Align::Middle});
    name.autoSize = true;
    // Automatic sizing may shrink a long name but not enlarge it past its starting size. Ways
    // raises this limit for the story button.
    name.maxSize = name.fontSize;
    name.wrap = false;
    if (beside) {
        Rect::Of(icon.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {24, 0});
        // The left edge is the icon's inset of 24, its width and a gap of 20. In a 360 by 92
        // button the icon is 55.2 wide, so the name starts at 99.2.
        Rect::Of(name.object())->Fill(sign + 44, 0, 16, 0);
    } else {
        Rect::Of(icon.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -12});
        Rect::Of(name.object())->Fill(4, sign + 14, 4, 6);
    }
    parts::Localised(name, "Menu", look.key);
    // For any other button type this line is dropped at compile time, so the type need not have
    // _badges, and the badges argument has no effect.
    if constexpr (std::same_as<Button, BadgeButton>) button._badges = parts::CornerBadges(back, badges);
    return button;
}

PlayerStatus& Status(SceneObject& area) {
    auto& back = ui::Panel(area, "Status", {400, 96});
    Rect::Of(back.object())->AnchorAt({0, 1}, {0, 1}, {48, -32});
    back.color = plate;
    back.shadow.a = 0;
    auto& status = back.object().Add<PlayerStatus>();
    auto& word = ui::Text(back, "Word", "RANK", {.size = theme.tiny, .weight = FontWeight::Bold});
    Rect::Of(word.object())->AnchorAt({0, 1}, {0, 1}, {24, -14}).size = {100, 32};
    status._userRankLabel = &ui::Text(back, "Rank", "", {.size = theme.title, .weight = FontWeight::Bold});
    Rect::Of(status._userRankLabel->object())->AnchorAt({0, 1}, {0, 1}, {108, -8}).size = {260, 56};
    auto& bar = ui::Gauge(back, "Gauge", {352, 10}, theme.warning);
    status._userRankGauge = &bar;
    // ui::Gauge returns the bar inside the gauge, so it is the parent that has to be placed. At 24
    // from the left and 352 wide, it leaves 24 on the right of the 400 wide panel.
    Rect::Of(*bar.object().Parent())->AnchorAt({0, 0}, {0, 0}, {24, 14});
    auto& purse = AuthoredTemplate::Find("UI/Common/MoneyAndGemInfo")->Instantiate(area);
    // The offset of 184 is the submenu button's margin of 48, its width of 112 and a gap of 24, so
    // a change to that button has to be carried over to here.
    Rect::Of(purse)->AnchorAt({1, 1}, {1, 1}, {-184, -40});
    status._moneyAndGemInfo = &purse.GetRequired<MoneyAndGemInfo>();
    return status;
}

// The buttons for notices, presents, missions and the gem shop.
void News(HomeScene& home, HomeBadges& badges, SceneObject& area) {
    // The spacing leaves room for the badges above each button.
    auto& column = ui::Column(area, "News", {.spacing = 32, .fit = true});
    // The status panel ends 128 below the top, 32 for its offset and 96 for its height, so the
    // column starts 32 below it.
    Rect::Of(column.object())->AnchorAt({0, 1}, {0, 1}, {48, -160});
    constexpr glm::vec2 size = {124, 100};
    home._infoButton = badges.info = &EntranceButton(column, {"BUTTON_NORTICE", "報", "#3D6FC7"}, size);
    home._presentButton = badges.present = &EntranceButton(column, {"PRESENT", "贈", "#E5566D"}, size);
    home._missionButton = badges.mission = &EntranceButton(column, {"MISSION", "任", "#4CC38A"}, size, 2);
    home._diaShopButton = badges.gemShop = &EntranceButton(column, {"GEM_SHOP", "◆", "#8C5BD9"}, size);
}

// Makes a banner list from the shared template at half size. The corner is both anchor and pivot,
// so the position is the distance between that corner of the list and the same corner of its
// parent.
BannerList& Carousel(ui::Parent parent, const char* name, glm::vec2 corner, glm::vec2 position) {
    auto& banners = AuthoredTemplate::Find("UI/Common/BannerList")->Instantiate(parent.object);
    banners.name = name;
    Rect::Of(banners)->AnchorAt(corner, corner, position);
    banners.transform.SetLocalScale({0.5f, 0.5f, 1});
    return banners.GetRequired<BannerList>();
}

// The buttons that lead to the menus, the game modes and the story.
void Ways(HomeScene& home, HomeBadges& badges, SceneObject& area) {
    auto& rows = ui::Column(area, "Ways", {.spacing = 12, .fit = true});
    Rect::Of(rows.object())->AnchorAt({1, 0}, {1, 0}, {-48, 84});
    auto& menus = ui::Row(rows, "Menus", {.spacing = 12, .fit = true});
    // The widths make all three rows 644 wide: four small buttons and three gaps of 12 are 608 +
    // 36, two middle ones and a gap are 632 + 12, and the story button is 644 itself.
    constexpr glm::vec2 small = {152, 132}, middle = {316, 108};
    home._partyUpgradeButton = badges.partyUpgrade =
        &EntranceButton(menus, {"PARTY_UPGRADE", "強", "#F0B429"}, small);
    home._gachaButton = badges.gacha = &EntranceButton(menus, {"GACHA", "回", "#D96BFF"}, small, 3);
    home._shopButton = badges.shop = &EntranceButton(menus, {"SHOP", "換", "#2C8A6B"}, small);
    home._questListButton = badges.questList = &EntranceButton(menus, {"QUEST_LIST", "覧", "#6C8AB8"}, small);
    auto& modes = ui::Row(rows, "Modes", {.spacing = 12, .fit = true});
    home._storyContinuationButton =
        &EntranceButton<CustomButton>(modes, {"TO_FREE_MODE", "街", "#2E9BB5"}, middle);
    home._contentButton = badges.content = &EntranceButton(modes, {"CONTENTS", "遊", "#B5462E"}, middle, 2);

    auto& story = EntranceButton(rows, {"MAIN_STORY", "章", "#E5566D"}, {644, 156});
    home._mainStoryButton = badges.mainStory = &story;
    auto& look = story.object().GetRequired<Image>();
    look.color = ParseColor("#3D6FC7");
    look.bottomColor = ParseColor("#7A4BC9");
    // Looks up the caption by the name that EntranceButton gives it, so the two must stay the
    // same.
    auto& name = *Rect::Of(*story.object().Find("Name"));
    name.object().GetRequired<Label>().maxSize = theme.title;
    // The caption moves up to make room for the story label: it ends 68 above the button's lower
    // edge, and the label takes the space from 20 to 72 above that edge.
    name.Fill(164, 20, 24, 68);
    auto& next = ui::Area(story, "Next").Fill(164, 84, 24, 20).object().Add<HomeMainStoryLabel>();
    home._mainStoryLabel = &next;
    const auto text = [&](const char* part, float left) {
        auto& label = ui::Text(next, part, "", {.size = theme.body, .weight = FontWeight::Bold});
        Rect::Of(label.object())->Fill(left, 0, 0, 0);
        return &label;
    };
    next._storyNumberlabel = text("Number", 0);
    next._typeLabel = text("Type", 200);
    next._clearLabel = text("Clear", 0);
}

// Adds a lock over the button that starts free mode. The lock disappears when free mode is unlocked.
void Lock(HomeScene& home) {
    // The lock is a child of the button, so Ways must have made the button already.
    auto& lock = parts::Shape(*home._storyContinuationButton, "Lock", ParseColor("#05070CB0"), theme.radius);
    auto& sign =
        ui::Picture(lock, "Sign", {60, 60},
                    Paint({.color = "#3A4663", .text = "鍵", .width = 128, .height = 128, .radius = 64}));
    sign.hittable = false;
    Rect::Of(sign.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {26, 0});
    lock.object().Add<CanvasGroup>();
    auto release = std::make_shared<AnimationSheet>();
    release->seconds = 0.8f;
    // The lock swells to 1.1 and back within 0.3 seconds at full opacity, then grows to 1.3 while
    // it fades out by 0.8 seconds. That is also the length of the sheet, so the last keys and the
    // length have to be changed together.
    release->tracks = {{"", Animated::Alpha, {{0, 1}, {0.3f, 1}, {0.8f, 0}}},
                       {"", Animated::Scale, {{0, 1}, {0.15f, 1.1f}, {0.3f, 1}, {0.8f, 1.3f}}}};
    home._freeModeLockAnimationPlayer = &parts::AnimationPlayer(lock.object(), "Release", release);
}

void PartyMenus(HomeScene& home, HomeBadges& badges, SceneObject& area) {
    auto& column = ui::Column(area, "PartyMenus", {.spacing = 10, .fit = true});
    // The rows made by Ways start 84 above the lower edge and are 420 high, so they end at 504,
    // and this column starts 24 above them. The first banner list has the same corner and offset,
    // so the two share one place.
    Rect::Of(column.object())->AnchorAt({1, 0}, {1, 0}, {-48, 528});
    constexpr glm::vec2 size = {360, 92};
    home._memberButton = badges.member = &EntranceButton(column, {"MEMBER", "員", "#E5566D"}, size);
    home._styleButton = badges.style = &EntranceButton(column, {"STYLE", "型", "#3D6FC7"}, size);
    home._equipButton = badges.equip = &EntranceButton(column, {"EQUIP", "装", "#4CC38A"}, size);
    home._partyButton = &EntranceButton<CustomButton>(column, {"PARTY", "隊", "#F0B429"}, size);
    column.object().Add<CanvasGroup>();
    column.object().Add<StateAnimation>().AddInOut(FadeSheet(0.12f));
    home._partyUpgradeMenuAnimationPlayer = &column.object().Add<UISimpleAnimationPlayer>();
}

// The tutorials that lead the player to menus and modes when they are unlocked.
void AddTutorials(HomeScene& home) {
    const auto press = [](const Ref<CustomButton>& button, const char* text) {
        return parts::PressStep(button, text, true);
    };
    // The first step points to the party upgrade button and the second to an entry of the party
    // menus. Only the first text differs between these tutorials.
    const auto upgrade = [&](const char* id, const char* text, const Ref<BadgeButton>& menu) {
        return TutorialMaskOrganizer::TutorialMaskData(
            id, {press(home._partyUpgradeButton, text), press(menu, "HOME_PARTY_UPGRADE")});
    };
    const auto content = [&](const char* id, const char* text) {
        return TutorialMaskOrganizer::TutorialMaskData(id, {press(home._contentButton, text)});
    };
    home._tutorialMaskOrganizer->_tutorialMaskDataList = {
        upgrade("CharacterUpgrade", "HOME_CHARACTER_UPGRADE", home._memberButton),
        upgrade("StyleUpgrade", "HOME_STYLE_UPGRADE", home._styleButton),
        upgrade("SoulEquip", "HOME_SOUL_EQUIP", home._equipButton),
        content("DailyQuest", "HOME_DAILY_QUEST"),
        content("Arena", "HOME_ARENA"),
        content("TeamConflict", "HOME_TEAM_CONFLICT"),
        {"FreeMode", {press(home._storyContinuationButton, "HOME_FREE_MODE")}}};
}

}

static const AuthoredScene homeScene("Assets/Scenes/Home", [](Scene& scene) {
    auto& characters = parts::HomeStage(scene);
    auto& canvas = ui::Screen(scene, "Home");
    SceneObject& screen = canvas.object();
    auto& home = screen.Add<HomeScene>();
    screen.Add<CameraOverlaySetting>();
    home._canvasList = {&canvas};
    home._rootCanvas = &canvas;
    home._homeCharacterAction = &characters;

    auto& display = parts::MenuArea(screen);
    home._safe_area_adjuster = &display.object().GetRequired<SafeAreaAdjuster>();
    SceneObject& area = display.object();
    area.Add<CanvasGroup>();
    area.Add<StateAnimation>().AddInOut(FadeSheet());
    home._uiSimpleAnimationPlayer = &area.Add<UISimpleAnimationPlayer>();

    auto& badges = area.Add<HomeBadges>();
    home._badges = &badges;
    home._playerStatus = &Status(area);
    home._subMenuButton = badges.subMenu = &EntranceButton(area, {"SUB_MENU", "≡", "#3A4663"}, {112, 96});
    Rect::Of(home._subMenuButton->object())->AnchorAt({1, 1}, {1, 1}, {-48, -24});
    News(home, badges, area);
    auto& banners = area.Add<HomeBanners>();
    home._banners = &banners;
    banners.home = &home;
    auto& behind = ui::Area(area, "BehindPartyMenus");
    home._behindPartyUpgradeMenu = &behind.object();
    banners._bannerList = &Carousel(behind, "Banners", {1, 0}, {-48, 528});
    banners._eventBannerList = &Carousel(area, "EventBanners", {0, 0}, {48, 84});
    Ways(home, badges, area);
    Lock(home);
    PartyMenus(home, badges, area);

    home._adReward = &AuthoredTemplate::Find("Home/AdReward")->Instantiate(area).GetRequired<HomeAdReward>();
    home._adMovieReward = &home._adReward->object().GetRequired<ADMovieReward>();
    home._adRewardButton = &home._adReward->object().GetRequired<CustomButton>();
    // The offset of 196 is the news column's margin of 48, its width of 124 and a gap of 24, which
    // puts the reward beside the first news button.
    Rect::Of(home._adReward->object())->AnchorAt({0, 1}, {0, 1}, {196, -160});
    // Hidden until it is known whether there is a reward.
    home._adReward->object().SetActive(false);

    home._homeContentMenu =
        &AuthoredTemplate::Find("Home/ContentMenu")->Instantiate(screen).GetRequired<HomeContentMenu>();
    home._homeSubMenu =
        &AuthoredTemplate::Find("Home/SubMenu")->Instantiate(screen).GetRequired<HomeSubMenu>();
    home._popupRoot = &ui::Area(screen, "Popups").object();
    auto& guide = screen.Add<TutorialMaskOrganizer>();
    // Made after the popups and the menus, so that the guide lies above them.
    guide.SetParent(&ui::Area(screen, "Guide").object());
    home._tutorialMaskOrganizer = &guide;
    AddTutorials(home);
});
