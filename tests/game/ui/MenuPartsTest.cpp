/*
 * Checks small parts of menus and of the battle display: status values, timers and counters, title
 * icons, a tab and the tips button. The parts are created from their authored templates on an
 * empty screen and driven through their methods, and then the labels, colours and pictures are
 * compared with the expected ones. Parts that load pictures or open windows need a whole `Game`
 * whose frames run until loading is done. The others make do with a `GameState`.
 */
#include "engine/animation/Animator.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/ui/Build.h"
#include "game/battle/ui/EventQuestBattleUI.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/MenuTab.h"
#include "game/ui/StatusItemCells.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/TitleIcon.h"
#include "tests/support/Game.h"
#include "tests/support/GameState.h"
#include "tests/support/MasterRows.h"

using namespace solvane;

namespace {

SceneObject& OpenScreen() { return ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object(); }

// The template must exist and carry a `T`. The new object is placed in the screen, so don't use
// the reference after the screen is gone.
template <class T> T& MakeIn(SceneObject& screen, const char* key) {
    return AuthoredTemplate::Find(key)->Instantiate(screen).GetRequired<T>();
}

}

TEST_CASE("the colour of a changed status value tells whether the value rises or falls") {
    GameState state;
    SceneObject& screen = OpenScreen();
    auto& cell = MakeIn<CharacterUpgradeStatusItemCell>(screen, "UI/Common/CharacterUpgradeStatusItemCell");
    cell.SetNonData("攻撃力");
    CHECK(cell._statusCountLabel->text == "---");
    // The cases below are compared with this 1000: 1500 rises, 900 falls, and 1000 is unchanged
    // and keeps the normal colour, there formatted as a percentage with two decimals.
    cell.SetData("攻撃力", 1000);
    struct {
        int value;
        bool percentage;
        const char* text;
        Color color;
    } cases[] = {{1500, false, "1,500", cell._upgradeTextColor},
                 {900, false, "900", cell._downgradeTextColor},
                 {1000, true, "1,000.00%", cell._normalTextColor}};
    for (auto& [value, percentage, text, color] : cases) {
        cell.SetChangeData(value, percentage);
        CHECK(cell._statusCountLabel->text == text);
        CHECK(cell._statusCountLabel->color == color);
    }
    auto& added = MakeIn<StatusAddItemCell>(screen, "UI/Common/StatusAddItemCell");
    added.SetData("攻撃力", 5, 1200);
    CHECK(added._statusCountLabel->text == "5%(1,200)");
    // The new percentage is shown alone, without the number in brackets.
    added.SetUpgradeData("攻撃力", 6);
    CHECK(added._statusCountLabel->text == "6%");
    CHECK(added._statusCountLabel->color == added._upgradeTextColor);
}

TEST_CASE("an event battle's display counts the time, enemies and points") {
    GameState state{"DailyQuestMenu"};
    auto& battle = MakeIn<EventQuestBattleUI>(OpenScreen(), "EventQuestBattleUI");
    state.engine.Step();
    CHECK_FALSE(battle.recovery_timer_ui->IsActive());
    // Reads a number back from pictures: the index of the shown picture in `num_sprite_list` is
    // the digit. Inactive digits are skipped, so unused places add nothing.
    auto digits = [](const std::vector<Ref<NumUI>>& row) {
        std::string text;
        for (auto& digit : row)
            for (size_t n = 0; digit->IsActive() && n < digit->num_sprite_list.size(); ++n)
                if (digit->num_image->sprite.picture == digit->num_sprite_list[n].picture)
                    text += char('0' + n);
        return text;
    };
    auto& points = battle.event_point_ui->enemy_event_point_ui->num_ui_list;
    // The points add up to 340 + 12 = 352. The list starts with the ones, so reading it in order
    // gives "253".
    battle.event_point_ui->AddEventPoint(340);
    battle.event_point_ui->AddEventPoint(12);
    CHECK(digits(points) == "253");

    int enemies = 3;
    battle.enemy_count_ui->SetNowEnemyCountFunc([&] { return enemies; });
    battle.enemy_count_ui->EnemyCountUpdate();
    CHECK(battle.enemy_count_ui->count_text->text == "3");

    TimerUI& timer = *battle.timer_ui;
    int up = 0;
    timer.SetTimerCount(61, [&] { ++up; });
    // TimerUpdate has to be called by hand after each step of the engine. 60 steps count as one
    // second.
    auto seconds = [&](int count) {
        for (int i = 0; i < count * 60; ++i) {
            state.engine.Step();
            timer.TimerUpdate();
        }
    };
    seconds(1);
    // The 5 seconds during which the timer is stopped must not count, so 61 - 1 = 60 are left.
    timer.TimerStop();
    seconds(5);
    timer.TimerResume();
    CHECK(timer.GetTimerCount() == doctest::Approx(60).epsilon(0.001));
    CHECK(timer.timer_text->color != timer.time_alert_color);
    // Leaves 60 - 55 = 5 seconds. After one more second, 4 are left and the text has the alert
    // colour. The 5 seconds after that run past zero, and the callback must still run only once.
    timer.SetAdditionalTimerCount(-55);
    battle.recovery_timer_ui->SetAdditionalTimerCount(-55);
    CHECK(battle.recovery_timer_ui->additional_timer_text->text == "-00:55");
    battle.recovery_timer_ui->PlayEndDisable();
    seconds(1);
    CHECK(timer.timer_text->color == timer.time_alert_color);
    CHECK(battle.recovery_timer_ui->IsActive());
    seconds(5);
    CHECK(up == 1);
    CHECK_FALSE(battle.recovery_timer_ui->IsActive());
}

TEST_CASE("the icon for a player's honorary title shows a placeholder if the title isn't available") {
    Game game({.pictures = true});
    SetMasterRows("HonourMaster", "titleId,nameId,frameType,imageId,fontSizeType\n"
                                  "1,HONOUR_NAME_17000004,TitleFrame_1,,Normal\n"
                                  "2,HONOUR_NAME_17000002,TitleFrame_1,NoSuchPicture,Normal\n"
                                  "3,HONOUR_NAME_17000002,TitleFrame_1,,Small\n"
                                  "4,HONOUR_NAME_17000002,NoSuchPicture,,Normal\n");
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("HonourName"));
    // The player owns only title 1, so SetDataMyTitle(2) must show the placeholder although
    // SetData(2) shows the title.
    GameDataAccessor::instance()->system->title = {1};
    auto& icon = MakeIn<TitleIcon>(OpenScreen(), "UI/Common/TitleIcon");
    game.StepFrames(1);
    // `size` is the expected font size, and 0 stands for the placeholder. Titles 1 and 2 both have
    // the type Normal but get 35 and 44, so the type alone doesn't decide the size.
    struct {
        int id;
        bool owned;
        const char* text;
        float size;
    } cases[] = {{1, true, "みんなの頼れる仲間", 35},
                 {2, false, "喧嘩上等", 44},
                 {3, false, "喧嘩上等", 35},
                 {2, true, "称号なし", 0},
                 {9, false, "称号なし", 0}};
    for (auto& [id, owned, text, size] : cases) {
        INFO(id, " ", text);
        owned ? icon.SetDataMyTitle(id) : icon.SetData(id);
        REQUIRE(game.Until([&] { return !icon.IsLoading(); }));
        const Label& shown = size > 0 ? *icon._title_label : *icon._unkonw_text;
        CHECK(shown.IsActive());
        CHECK(shown.text == text);
        if (size > 0) CHECK(shown.fontSize == size);
    }
    // Title 4 has no picture of a frame, so the title's text is shown on the plain plate `_unkonw_label`.
    icon.SetData(4);
    REQUIRE(game.Until([&] { return !icon.IsLoading(); }));
    CHECK(icon._title_label->IsActive());
    CHECK(icon._frame_image->color.a == 0);
    CHECK(icon._unkonw_label->IsActive());
    CHECK(icon._unkonw_text->text.empty());
    game.Run(icon.SetData(MasterDataAccessor::instance()->GetHonourMasterData(1), false));
    CHECK_FALSE(icon._title_label->IsActive());
    CHECK(icon._unkonw_text->text == "？？？");
}

TEST_CASE("the tips button opens the tips for the current menu") {
    Game game;
    REQUIRE(game.Until([] { return UIManager::instance() && UIManager::instance()->uiCamera(); }));
    SceneObject& screen = OpenScreen();
    auto& tab = MakeIn<MenuTab>(screen, "UI/Common/MenuTab");
    int chosen = 0;
    tab.Initialize({.tab_text_key = "強化", .on_event = [&] { ++chosen; }});
    game.StepFrames(2);
    game.fingers.Click(tab);
    CHECK(chosen == 1);
    CHECK(tab._select_image->IsActive());
    CHECK(tab._text->fontSize == tab._select_text_size);
    tab.RemoveEvent();
    tab.object().SetActive(false);

    auto& tips = MakeIn<TipsButton>(screen, "UI/Common/TipsButton");
    game.StepFrames(2);
    // The button hasn't been initialized with any tips yet, so the click must not open a window.
    game.fingers.Click(tips);
    game.StepFrames(30);
    CHECK_FALSE(Game::Find<TipsWindow>());
    // Some menus play their own sound when the tips close.
    tips.Initialize(210003,
                    [] { SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Close); });
    game.fingers.Click(tips);
    const auto& close = game.WaitForWindow<TipsWindow>()._close_button;
    // Wait for silence, so that the list of sounds below holds nothing from opening the window.
    // Comparing the whole list also proves that closing plays a single sound.
    game.Until([] { return PlayingSounds().empty(); });
    close->ClickEventController();
    game.StepFrames(1);
    CHECK(PlayingSounds() == std::vector<std::string>{"se_sys_menu_close"});
}
