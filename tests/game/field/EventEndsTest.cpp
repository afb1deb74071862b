/*
 * Checks that field events give control back to the player, whatever interrupts them. The table
 * `kinds` tells how to start each event. A test starts one with `Begin`, removes its objects,
 * unloads its template or makes the server fail, and then lets `Ends` press keys and buttons until
 * no event stops the world. `CheckFieldIs` compares the keys and the HUD with a description taken
 * before the first event. Most of the loops share one `BusyField` among the kinds, so whatever one
 * event leaves behind would also disturb the next.
 */
#include "content/cutscene/CutScene.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/battle/ui/BattlePauseMenuEvent.h"
#include "game/battle/ui/GameOverEvent.h"
#include "game/battle/ui/MainBattleResultEvent.h"
#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/AdvQuestEvent.h"
#include "game/field/events/ArenaShareMenuEvent.h"
#include "game/field/events/BirthdayAdvEvent.h"
#include "game/field/events/FieldTutorials.h"
#include "game/field/events/HudMenus.h"
#include "game/field/events/MainStoryResultEvent.h"
#include "game/field/events/MapjumpEvent.h"
#include "game/field/events/MenuEvent.h"
#include "game/field/events/PlayerRankUpEvent.h"
#include "game/field/events/QuestEvent.h"
#include "game/field/events/QuestResultEvent.h"
#include "game/field/events/TalkEvent.h"
#include "game/field/events/TimeLineQuestEvent.h"
#include "game/field/events/TutorialEndEvent.h"
#include "game/field/shop/ShopEvent.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemSendWindow.h"
#include "game/ui/SystemUI.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

// Marks the tested event's object in the field.
struct EventPlace final : Behaviour {};
// `Begin` loads this template by its name and then finds the object through its `EventPlace`.
const AuthoredTemplate event_place("Test/EventPlace", [](SceneObject& root) { root.Add<EventPlace>(); });

// A short cutscene for the entry "scene of a step", which refers to it by name.
const AuthoredTemplate glimpse("Test/Glimpse", [](SceneObject& root) {
    parts::CutScene scene(root, 0.5f);
    scene.Cut(0, {{0, 1.5f, 0}, {0, 1.4f, 3}});
});

// A field with its HUD in use, plus the steps for starting an event, leading it to its end and
// comparing the field before and after.
struct BusyField : FieldGame {
    BusyField() {
        UseMasterContent({"AdventureScriptMaster", "MainStoryQuestMaster", "QuestStepMaster",
                          "SubQuestMaster", "DailyQuestMaster", "ItemMaster", "PlayerRankMaster",
                          "ShopItemMaster", "FieldBuffItemMaster", "BattleChallengeGroupMaster",
                          "FieldMaster", "BirthdayAdvMaster", "BirthdayAdvRewardMaster"});
        hud.Load();
        PlayUntil([&] { return hud.visibility->IsWaiting(); });
        hud.SetController();
        BeginAnew();
        hud.SetFieldMenusActive(true);
        // `State` presses Escape and reads from this counter whether the press arrived here. The
        // handler keeps `this`, so the game object must stay where it was built.
        AndroidBackKeyManager::instance()->AddEvent([this] { ++went_back; });
    }

    // The order matters. `lastSentEvent` is cleared so that a change of field seen later belongs
    // to this event. The place is loaded before the objects are listed in `before`, so only what
    // the event itself adds counts as new.
    void Begin(FunctionRef<void(BusyField&)> begin) {
        lastSentEvent = {};
        BeginAnew();
        Run(events.LoadEvent("Test/EventPlace"));
        place = &Find<EventPlace>()->object();
        before = Things();
        begin(*this);
        // A quest step begins only some frames after its event was created.
        Play(5);
    }
    // The objects in the HUD and at the field's root, where events add theirs.
    std::vector<Ref<SceneObject>> Things() const {
        std::vector<Ref<SceneObject>> things;
        for (const auto& parent : {hud.player_ui_canvas, hud.SafeAreaObject, hud.resultParent})
            for (const auto& child : parent->Children())
                things.emplace_back(child.Get());
        for (const auto& root : Scene::FindOpen("Field")->Roots())
            things.emplace_back(root.Get());
        return things;
    }
    // Removes what has appeared since `Begin`. The list is made first, so removing one object can
    // take a later one with it; the test of `thing` skips those. The place is already in `before`,
    // so the loop passes it over and it is removed separately at the end.
    void RemoveObjects() {
        for (const auto& thing : Things())
            if (thing && std::ranges::find(before, thing) == before.end()) SceneObject::Remove(thing.Get());
        SceneObject::Remove(place.Get());
    }
    // Skips stories, closes messages, and agrees to every question.
    void LeadOn() {
        if (const auto story = Find<AdventureSceneProcessController>()) story->Skip();
        // The window with received items covers any question pop-up, so close that window first.
        if (const auto presents = Find<ItemSendWindow>()) {
            fingers.Click(*presents->_window_button);
            return Play(5);
        }
        if (const auto window = Find<CommonWindow>()) {
            // A click is sent only when the window is neither opening nor closing; otherwise the
            // call just lets some time pass. The second button, if shown, is the one that agrees.
            // A plain message has only the first.
            if (!window->IsOpening() && !window->IsClosing())
                fingers.Click(window->_button2->IsActive() ? *window->_button2 : *window->_button1);
            return Play(5);
        }
        // In the side menu, each Enter would only open another menu.
        if (!Find<HomeSubMenu>()) Press("<Keyboard>/enter");
        // Enter may just have opened a question. Escape could then dismiss it before the next call
        // agrees to it.
        if (!Find<CommonWindow>()) Press("<Keyboard>/escape");
        Play(10);
    }
    // Plays until no event stops the world any more. False if that takes longer than `seconds` of game time.
    bool Ends(double seconds = 30) {
        // The condition also acts: it leads the event on while one is running, then asks again,
        // because that step may have ended it.
        const auto has_ended = [this] {
            if (events.CheckEvent()) LeadOn();
            return !events.CheckEvent();
        };
        return PlayUntil(has_ended, seconds);
    }
    // Resets the player to the beginning of a daily quest.
    void BeginAnew() {
        auto& account = server.accounts.GetBySession(PlayerData().web.session_token);
        account.info.currentQuestList = {{30001, int(QuestTypes::Daily), 1, 0},
                                         {1001, int(QuestTypes::Main), 1, 0}};
        PlayerData().current_quest = {{30001, int(QuestTypes::Daily), 1, 0},
                                      {1001, int(QuestTypes::Main), 1, 0}};
        PlayerData().tutorial.clear();
        GameDataAccessor::instance()->game->quest_id = 30001;
    }
    // Removes `offer`, and completes a change of field that has begun. Then checks that State() returns
    // `state` again.
    void CheckFieldIs(const std::string& state) {
        // Kinds that make no offer come through here too, with an empty `offer` or one that is
        // already gone. The call must do nothing then.
        events.DestroyEvent(offer);
        if (lastSentEvent != MainStateEvent::None) Arrive();
        events.UnLoadEvent();
        // The HUD may need a moment to come back, so up to 3 seconds are allowed. Each look calls
        // `State`, which also presses Escape.
        PlayUntil([&] { return State() == state; }, 3);
        CHECK(State() == state);
    }
    // Restores the screen and the HUD, as the beginning of the next field does.
    void Arrive() {
        // A field change leaves the screen dark and the buttons off, and no next field is loaded
        // here to undo that. Without these steps, `State` would differ after a successful change.
        const auto ui = UIManager::instance();
        ui->SystemUI()->DisplayLoadScreen(false);
        ui->SetButtonEnabled(true);
        ui->FadeIn(0);
        hud.In();
    }
    // Only growth of this number matters: a further entry means that the game has moved to another
    // scene.
    static size_t Scenes() { return SceneManager::instance()->GetSceneHistories().size(); }

    // Describes what the player's keys do, and what the HUD shows.
    std::string State() {
        using enum ButtonActionMapping;
        const auto input = SolvaneActionsAssessor::instance();
        const auto driven = input->GetCurrentControllerData();
        std::string state =
            fmt::format("map {}, {}, fade {}, buttons {}, menu {}, display {}, moves {}:",
                        int(input->GetCurrentActionMapID()), driven ? driven->GetKey() : "nothing",
                        int(UIManager::instance()->GetFadeState()), CustomButton::InputEnabled(),
                        hud.buttons->menu->IsActive(), hud.visibility->IsWaiting(), hud.IsPlayerMove);
        for (const auto button : {SubMenu, Pause, AutoBattle, MiniMap, Hume, Toast, Take, Skill2})
            state += fmt::format(" {}", int(hud.ResolveAction(button)));
        // Escape comes last because it can change what the rest describes. The text ends in `back
        // 1` if the press ran the counter's handler once, and in `back 0` if it didn't run.
        const int times = went_back;
        Press("<Keyboard>/escape");
        return state + fmt::format(", back {}", went_back - times);
    }

    Ref<SceneObject> place;
    // An event that doesn't end by itself, such as the offer of a talk. CheckFieldIs removes this event.
    Ref<IEvent> offer;
    // What `Things` returned just before the current event began. `RemoveObjects` spares these
    // objects.
    std::vector<Ref<SceneObject>> before;
    int went_back = 0;
};

// One row of the table. `asking` selects the server tests: the retry test takes `AtOnce` and
// `Later`, while the refusal test takes only `AtOnce`, because it waits for the error window right
// after the start.
struct EventKind {
    const char* name;
    // A plain function pointer, so the lambdas in the table can't capture anything and get the
    // place and the event manager from the game they are given.
    void (*begin)(BusyField&);
    // When the event sends a request to the server.
    enum Asking { Never, AtOnce, Later } asking = Never;
};

EventData To(int field) {
    EventData data("map jump");
    data.field_id = field;
    return data;
}

// `BreakOffAll` and the retry test run these rows in order in a single game. A new kind must
// therefore work after the ones above it, and must set `offer` if it leaves an event that doesn't
// end by itself.
const EventKind kinds[] = {
    {"map jump", [](BusyField& game) { game.events.CreateEvent<MapjumpEvent>(To(2)); }, EventKind::AtOnce},
    {"map", [](BusyField&) { OpenHudMenu(PlayerUI::MenuButtonID::MiniMap); }},
    {"menu", [](BusyField&) { MenuEvent::Create("menu", MenuScene::EventTeamConflict); }},
    {"home", [](BusyField&) { OpenHudMenu(PlayerUI::MenuButtonID::Home); }},
    {"sub menu", [](BusyField&) { OpenHudMenu(PlayerUI::MenuButtonID::Menu); }},
    {"information", [](BusyField&) { OpenHudMenu(PlayerUI::MenuButtonID::Information); }, EventKind::Later},
    {"result of a quest", [](BusyField&) { QuestResultEvent::Create(QuestTypes::Daily).Forget(); },
     EventKind::AtOnce},
    {"shared ticket",
     [](BusyField& game) {
         ArenaShareMenuEventData data("ticket");
         data.friend_ticket_info.ticketId = "1";
         // The menu gets the place as its parent, so the last step of `RemoveObjects` takes that
         // parent away.
         data.ui_parent = game.place;
         game.events.CreateEvent<ArenaShareMenuEvent>(std::move(data));
     }},
    {"end of the first play",
     [](BusyField& game) { game.events.CreateEvent<TutorialEndEvent>(EventData("tutorial end")); },
     EventKind::AtOnce},
    {"new rank", [](BusyField&) { PlayerRankUpEvent::Create({90, 110}).Forget(); }},
    {"shop",
     [](BusyField& game) {
         ShopEventData data("shop");
         data.shop_id = 6;
         game.events.CreateEvent<ShopEvent>(std::move(data));
     }},
    {"result of a story",
     [](BusyField& game) { game.events.CreateEvent<MainStoryResultEvent>(EventData("quest end", 1003)); }},
    {"result of a battle",
     [](BusyField& game) {
         game.events.CreateEvent<MainBattleResultEvent>(EventData("quest end", 1003))
             ->Start({.questId = 1003, .battleChallengeList = {1, 2}});
     }},
    {"opening message",
     [](BusyField& game) {
         game.events.CreateEvent<OpeningMessageEvent>(EventData())->Start({{1, {"攻撃力アップ"}}}, {});
     }},
    {"pause",
     [](BusyField& game) { game.events.CreateEvent<BattlePauseMenuEvent>(EventData("open pause menu")); }},
    {"game over", [](BusyField& game) { game.events.CreateEvent<GameOverEvent>(EventData("game over")); }},
    {"lost quest of the day",
     [](BusyField& game) {
         // The same event as in the row above, but for the daily quest 30001. With a quest of this
         // type it is expected to send a request at once.
         game.events.CreateEvent<GameOverEvent>(EventData("game over", 30001, int(QuestTypes::Daily)));
     },
     EventKind::AtOnce},
    {"talk",
     [](BusyField& game) {
         // The script is set before the button press that accepts the talk. After the talk, the
         // offer itself may stay, so it is kept in `offer` for `CheckFieldIs` to remove.
         const auto talk = game.events.CreateEvent<TalkEvent>(EventData("talk"));
         talk->SetScrpitID(90021);
         game.offer = talk;
         game.events.Reaction(ButtonActionMapping::Check);
     }},
    {"story",
     [](BusyField& game) {
         game.events.CreateEvent<QuestEvent>(EventData("story", 1001, int(QuestTypes::Main)))
             ->SetScrpitID(90021);
     }},
    {"story of a step",
     [](BusyField& game) {
         game.events.CreateEvent<AdvQuestEvent>(EventData("quest", 1001, int(QuestTypes::Main)))
             ->SetScrpitID(90021);
     },
     EventKind::Later},
    {"birthday",
     [](BusyField& game) {
         // The birthday data is set before the event is created, and the script before
         // `StartEvent`, so both are in place when the event starts. Both use 90031.
         GameDataAccessor::instance()->game->birthday = {true, 90031};
         const auto event = game.events.CreateEvent<BirthdayAdvEvent>(EventData("Birthday"));
         event->SetScrpitID(90031);
         event->StartEvent();
     },
     EventKind::Later},
    {"scene of a step",
     [](BusyField& game) {
         const auto event = game.events.CreateEvent<TimeLineQuestEvent>(EventData("quest"));
         event->SetAddresableName("Test/Glimpse");
         // With both fades on, a break-off can come while the screen is dark. `State` includes the
         // fade, so a screen left dark would be noticed.
         event->start_fade_out = event->start_fade_in = true;
     }},
    {"way home",
     [](BusyField& game) { game.offer = game.events.CreateEvent<HomeTutorialEvent>(EventData("tutorial")); }},
    {"tutorial", [](BusyField& game) { game.events.CreateEvent<MoveTutorialEvent>(EventData("tutorial")); },
     EventKind::Later},
};

// Starts each kind, lets it run briefly so that it has something to lose, and calls `break_off` in
// the middle. The event must then end, and the field must look as it did before the first kind.
void BreakOffAll(void (*break_off)(BusyField&)) {
    BusyField game;
    const std::string state = game.State();
    for (const EventKind& kind : kinds) {
        CAPTURE(kind.name);
        game.Begin(kind.begin);
        game.Play(15);
        break_off(game);
        CHECK(game.Ends());
        game.CheckFieldIs(state);
    }
}

}

TEST_CASE("every kind of field event ends if its objects are removed") {
    BreakOffAll([](BusyField& game) { game.RemoveObjects(); });
}

// `CheckFieldIs` unloads the templates once more, so unloading twice in a row has to work as well.
TEST_CASE("all running field events end when the event manager unloads the event templates") {
    BreakOffAll([](BusyField& game) { game.events.UnLoadEvent(); });
}

TEST_CASE("every kind of field event still ends if server requests fail at first and are retried") {
    BusyField game;
    const std::string state = game.State();
    for (const EventKind& kind : kinds) {
        if (kind.asking == EventKind::Never) continue;
        CAPTURE(kind.name);
        const size_t asked = game.server.api.CountRequests("");
        // The first two requests fail. With 10 requests counted before, the check below needs at
        // least 13: the two failures and one more that gets through.
        game.server.api.InjectFault({.times = 2, .cut = 0});
        game.Begin(kind.begin);
        CHECK(game.Ends(60));
        CHECK(game.server.api.CountRequests("") > asked + 2);
        game.CheckFieldIs(state);
    }
}

TEST_CASE("if the server refuses a field event's request, the game returns to the title screen") {
    for (const EventKind& kind : kinds) {
        if (kind.asking != EventKind::AtOnce) continue;
        CAPTURE(kind.name);
        // A new game for each kind, because this one leaves the field for the title screen and
        // can't be used again.
        BusyField game;
        game.server.api.InjectFault({.code = "1002"});
        game.Begin(kind.begin);
        game.WaitForWindow<CommonWindow>().Close();
        // Counted after the window is closed, so the new scene must come from the steps that
        // follow.
        const size_t scenes = BusyField::Scenes();
        CHECK(game.Until([&] { return BusyField::Scenes() > scenes; }, 10));
    }
}

TEST_CASE("if the player goes home right after a daily quest, the quest's result is shown first") {
    BusyField game;
    game.Begin([](BusyField&) {
        QuestResultEvent::Create(QuestTypes::Daily).Forget();
        MenuEvent::CreateToHome();
    });
    REQUIRE(game.PlayUntil([] { return Game::Find<QuestResultPopup>(); }, 10));
    // Gives the trip home time to darken the screen if it wrongly started beside the result. An
    // idle fade shows that it is still waiting its turn.
    game.Play(60);
    CHECK(UIManager::instance()->GetFadeState() == Fade::State::Idle);
    CHECK(game.Ends());
}

TEST_CASE("a rank-up during a field change is shown in the next field") {
    BusyField game;
    PlayerRankUpEvent::Create({90, 110}).Forget();
    game.Play(30);
    // Make the screen dark, as at the beginning of the next field. PlayerRankUpEvent pauses the field, so the
    // event must fade in the screen itself.
    UIManager::instance()->FadeOut(0);
    CHECK(game.PlayUntil([] { return UIManager::instance()->GetFadeState() == Fade::State::Idle; }, 5));
    // The event must still be running once the screen is bright, or the player would miss the new
    // rank.
    CHECK(game.events.CheckEvent());
    CHECK(game.Ends());
}
