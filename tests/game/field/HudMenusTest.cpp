/*
 * Opens menus over the field with simulated clicks and key presses, and checks what state the
 * field is in once they have closed. Waits poll a condition while frames run, so a menu that never
 * opens or closes fails the test. An open menu counts as a running event: `CheckEvent()` turns
 * false only when the player has control again, and `lastSentEvent` then tells whether the field
 * was left. The tests compare the server's account with the client's `PlayerData()`, because a
 * reload copies from the first to the second.
 */
#include "game/field/events/HudMenus.h"
#include "game/core/MenuScene.h"

#include "engine/input/Input.h"
#include "engine/scene/SceneOverride.h"
#include "engine/ui/Build.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/core/MenuManager.h"
#include "game/core/SoundManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/MenuEvent.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/menus/options/PictureSettings.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/modes/ar/CharacterSelectMenu.h"
#include "game/title/UserGuidePopup.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "tests/support/FieldGame.h"
#include "tests/support/FreeField.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

TEST_CASE("if a menu can't be opened, a message appears and the player can continue playing") {
    // The override makes this scene throw when it is opened. It is declared before the game so
    // that it is in place when the event asks for the menu.
    const SceneOverride broken("Assets/Scenes/Menu/ARFunctionSelectMenu",
                               [](engine::Scene&) { throw Error("broken"); });
    FieldGame game;
    const LoggedErrors errors;
    GameDataAccessor::instance()->game->quest_id = 1001;
    // This is false both before the toast exists and after it has finished, so the same condition
    // serves for the wait until it appears and the wait until it is gone.
    const auto is_told = [] { return Game::Find<Toast>() && Game::Find<Toast>()->IsBusy(); };
    MenuEvent::Create("to a menu", MenuScene::ARFunctionSelect);
    CHECK(game.events.CheckEvent());
    CHECK(game.PlayUntil(is_told));
    CHECK(game.PlayUntil([&] { return !game.events.CheckEvent(); }));
    CHECK(game.PlayUntil([&] { return !is_told(); }));
    // `None` means that the failed menu didn't make the field change to another state.
    CHECK(game.lastSentEvent == MainStateEvent::None);
    // The HUD's buttons still work after the error.
    ButtonActionMapping pushed{};
    // Replacing the handler records the action instead of performing it, so no second menu opens
    // here.
    game.hud.push_action = [&](ButtonActionMapping action) { pushed = action; };
    game.hud.PushAction(ButtonActionMapping::MiniMap);
    CHECK(pushed == ButtonActionMapping::MiniMap);
}

TEST_CASE("the side menu opens over the field, and leads to other menus and back") {
    FieldGame game;
    const auto sound = SoundManager::instance();
    sound->PlayStreamCRI("sv_bgm_field", "Sound/bgm_field", true);
    OpenHudMenu(PlayerUI::MenuButtonID::Menu);
    auto& menu = game.WaitForWindow<HomeSubMenu>();
    // The side menu stays in existence beneath the menus it opens. Its top display is interactable
    // only while the side menu itself takes input.
    const auto is_back = [&] { return menu._topDisplay->interactable; };
    const auto press = [&](HomeSubMenu::StateEvent entry) {
        game.fingers.Click(*menu._stateButtons.at(entry));
        // Without this wait, a later wait for `is_back` could succeed before the other menu had
        // even opened.
        REQUIRE(game.PlayUntil([&] { return !is_back(); }));
    };
    // The key is held and then released for two frames each, so that the next call counts as a new
    // press.
    const auto back_key = [&] {
        Input::Set("<Keyboard>/escape", 1);
        game.Play(2);
        Input::Set("<Keyboard>/escape", 0);
        game.Play(2);
    };
    press(HomeSubMenu::Option);
    // This press comes while the options are still opening. It must not cancel them, as the next
    // wait shows.
    back_key();
    REQUIRE(game.PlayUntil([] { return Game::Find<SoundSetting>(); }));
    game.Play(60);
    game.fingers.Click(*Game::Find<OptionMenuScene>()->_backButton->_button);
    REQUIRE(game.PlayUntil(is_back));
    press(HomeSubMenu::AugmentedReality);
    REQUIRE(game.PlayUntil([] { return Game::Find<CharacterSelectMenu>(); }));
    game.Play(60);
    back_key();
    REQUIRE(game.PlayUntil(is_back));

    press(HomeSubMenu::UserGuide);
    auto& guide = game.WaitForWindow<UserGuidePopup>();
    game.fingers.Click(*guide._termsOfUseButton);
    REQUIRE(game.PlayUntil([] { return Game::Find<WebViewPopup>(); }));
    game.Play(30);
    // The web view lies over the guide, so it takes two presses to return to the side menu.
    // Waiting in between shows that the first press closes the web view.
    back_key();
    REQUIRE(game.PlayUntil([] { return !Game::Find<WebViewPopup>(); }));
    back_key();
    REQUIRE(game.PlayUntil(is_back));
    // The field's music is still the current cue, and no menu on the way has made the player log
    // in again.
    CHECK(sound->GetPlayingInfo().cueName == "sv_bgm_field");
    CHECK(game.server.api.CountRequests("/user/login") == 0);
    // The side menu is itself still open, so the event is still running. Only the next press ends
    // it.
    CHECK(game.events.CheckEvent());
    game.Play(20);
    back_key();
    CHECK(game.PlayUntil([&] { return !game.events.CheckEvent(); }));
    CHECK(game.lastSentEvent == MainStateEvent::None);
}

TEST_CASE("closing a menu reloads the field only if the player has changed the party in the menu") {
    FreeField game;
    const auto data = GameDataAccessor::instance();
    auto& account = game.server.accounts.GetBySession(PlayerData().web.session_token);
    CompleteTutorials(account);
    account.info.tutorialFlagList.push_back(int(TipsType::TutorialFreeModeUI));
    PlayerData().tutorial = account.info.tutorialFlagList;
    account.info.currentQuestList = {{1001, int(QuestTypes::Main), 2, 0},
                                     {20001, int(QuestTypes::Sub), 1, 0}};
    constexpr int ability = 10018;
    account.info.characterList.at(0).passiveSkillList = {{ability, 1}};
    account.info.partyList.at(0).detailList.at(0).passiveSkillIdList = {ability};
    Refresh(game);
    PlayerData().current_quest = {{20001, int(QuestTypes::Sub), 1, 0}};
    // The HUD can be missing while the field reloads, so it is tested before anything is read from
    // it.
    const auto is_walking = [] {
        const auto hud = PlayerUI::instance();
        return hud && hud->GetPlayerTransform() && !EventManager::instance()->CheckEvent();
    };
    const auto is_heard = [] {
        return SoundManager::FieldMusic()->player.GetStatus() == SoundPlayer::Status::Playing;
    };
    const auto look_at_party = [&](FunctionRef<void()> change) {
        OpenHudMenu(PlayerUI::MenuButtonID::Team);
        // The scene can exist before its back button accepts a click, so both are awaited.
        REQUIRE(game.Until([&] {
            const auto* party = Game::Find<PartyMenuScene>();
            return party && party->_backButton->GetButton()->IsUsable();
        }));
        game.StepFrames(60);
        CHECK_FALSE(is_heard());
        // Load the player's data again, as the game does after a refused request.
        Refresh(game);
        // The change comes after the reload, so that the reload can't overwrite it.
        change();
        game.fingers.Click(*Game::Find<PartyMenuScene>()->_backButton->GetButton());
        // Further presses of the back key don't open the pop-up that asks whether to leave the field.
        for (int press = 0; press < 8; ++press) {
            // `press % 2` gives 0, 1, 0, 1 and so on, so eight steps make four presses. The last
            // one leaves the key down, and the first step of the next call releases it.
            Input::Set("<Keyboard>/escape", float(press % 2));
            game.StepFrames(2);
        }
        REQUIRE(game.Until([&] { return !Game::Find<PartyMenuScene>() && is_walking(); }));
        CHECK_FALSE(Game::Find<CommonWindow>());
        CHECK(data->IsFreeMode());
    };
    // A `Ref` tests as false once its object is destroyed. While `player` holds, the field has not
    // been reloaded.
    const Ref<SceneObject> player = PlayerUI::instance()->GetPlayerTransform();
    // This place differs from the start of the field, so the last check of the test can tell that
    // a reload puts the player back here.
    PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos({3, 0, 4});
    look_at_party([] {});
    CHECK(player);
    CHECK(is_heard());

    // After a menu, the HUD's cursor starts at the button that opened the menu.
    const SceneObject& styles = PlayerUI::instance()->buttons->style->object();
    const auto is_on_styles = [&] {
        game.StepFrames(3);
        // `list` is null while no list has the cursor, and then the answer is simply false.
        const auto list = SolvaneActionsAssessor::instance()->GetCurrentControllerData()->ListControllData();
        return list && list->GetCell(list->GetCurrentIndex())->GetMainObject() == &styles;
    };
    PressKey(game, "<Keyboard>/u");
    // If the cursor started on this button anyway, the check after the menu would prove nothing.
    REQUIRE_FALSE(is_on_styles());
    // The limit of nine steps ends the loop even if the button is never reached. The wait for the
    // style menu then fails.
    for (int steps = 0; steps < 9 && !is_on_styles(); ++steps)
        PressKey(game, "<Keyboard>/rightArrow");
    PressKey(game, "<Keyboard>/enter");
    REQUIRE(game.Until([] { return Game::Find<StyleMenuScene>(); }));
    CHECK(game.Until([&] {
        // The condition presses the key each time it is evaluated while the menu exists, so a
        // press that comes too early is followed by another.
        if (Game::Find<StyleMenuScene>()) PressKey(game, "<Keyboard>/backspace");
        return !Game::Find<StyleMenuScene>() && is_walking();
    }));
    PressKey(game, "<Keyboard>/u");
    CHECK(is_on_styles());
    PressKey(game, "<Keyboard>/u");

    OpenHudMenu(PlayerUI::MenuButtonID::Menu);
    auto& menu = game.WaitForWindow<HomeSubMenu>();
    // This flag is set while the side menu is open. It must be gone after the return, with free
    // mode still on, even though the data is reloaded in between.
    CHECK(data->IsFreemodeContenued());
    Refresh(game);
    game.StepFrames(20);
    game.fingers.Click(*menu._closeButton);
    REQUIRE(game.Until(is_walking));
    CHECK(data->IsFreeMode());
    CHECK_FALSE(data->IsFreemodeContenued());

    const auto& leader = data->game->party.at(0);
    // The number is copied, because the leader's HP is about to change.
    const int hp = leader->current_hp();
    look_at_party([] {
        for (auto& character : PlayerData().character)
            character.level += 20;
    });
    // Higher levels are applied to the existing characters without a reload: the player object
    // survives, the HP rises, and the HP bar stays full.
    CHECK(player);
    CHECK(leader->current_hp() > hp);
    CHECK(leader->GetHpRatioBuffContainValue() == 1);
    const auto hud = PlayerUI::instance();
    for (const auto& member : data->game->party) {
        const auto& bar = member == leader ? hud->player_hp_bar : hud->party_buttons->Of(*member)->hp_bar;
        member->SetCurrentHp(member->GetMaxHpBuffContainValue() / 2);
        game.StepFrames(1);
        // The tolerance allows for a maximum that can't be halved exactly: 50 of 101 HP fills
        // 0.495 of the bar.
        CHECK(bar->fill_image->fillAmount == doctest::Approx(0.5).epsilon(0.01));
    }

    const auto learn = [] { PlayerData().character.at(0).abilities = {{ability, 2}}; };
    const auto choose = [] {
        PlayerData()
            .party.at(size_t(PlayerData().user.party_index))
            .party_style_parameters.at(0)
            .ability_ids = {1};
    };
    // Each lambda has its own type, so both are wrapped in `FunctionRef` to fit into one list.
    for (const FunctionRef<void()> change : {FunctionRef<void()>(learn), FunctionRef<void()>(choose)}) {
        const Ref<SceneObject> before = PlayerUI::instance()->GetPlayerTransform();
        look_at_party(change);
        // The player may be able to walk for a moment before the reload begins, so the test waits
        // until the old object is gone.
        REQUIRE(game.Until([&] { return !before; }));
        WaitForField(game);
        CHECK(glm::distance(PlayersPlace(), glm::vec3(3, 0, 4)) < 0.5f);
    }
}

TEST_CASE("while the party buttons are disabled, the player can't switch to another party member") {
    FieldGame game;
    game.Play(60);
    game.hud.SetPartyButtonActive(false);
    // Leaving a field calls this function, which must not enable the party buttons.
    game.hud.ClearOverrideActionMapping();
    const auto change = [&] {
        const auto before = game.hud.battle_parameter();
        game.hud.PushAction(ButtonActionMapping::OnCharacterChangeUp);
        game.Play(30);
        return game.hud.battle_parameter() != before;
    };
    CHECK_FALSE(change());
    game.hud.SetPartyButtonActive(true);
    // The same action works once the buttons are enabled, so the earlier refusal was due to the
    // disabled buttons.
    CHECK(change());
}

TEST_CASE("a daily quest can be given up from the field") {
    FieldGame game;
    UseMasterContent({"DailyQuestMaster", "QuestStepMaster"});
    auto& account = game.server.accounts.GetBySession(PlayerData().web.session_token);
    account.info.currentQuestList = {{30001, int(QuestTypes::Daily), 1, 0}};
    Refresh(game);
    // The id must match the entry in `currentQuestList`, since this is the quest that the window
    // describes.
    GameDataAccessor::instance()->game->quest_id = 30001;
    const auto answer = [&](bool retires) {
        OpenHudMenu(PlayerUI::MenuButtonID::Information);
        auto& window = game.WaitForWindow<CommonWindow>();
        CHECK(window._titleLabel->text == "クリア条件");
        CHECK(window._bodyLabel->text == "初級の特訓\n制限時間内に敵をすべて倒す");
        // The colour is read and the button pressed only after the opening animation.
        game.PlayUntil([&] { return window.IsActive() && !window.IsOpening(); });
        // The highlighted button continues the quest.
        CHECK(window._button1->object().GetRequired<Image>().color == theme.action);
        if (retires) game.fingers.Click(*window._button2);
        // The first press only focuses a button, and the second one presses it.
        for (int i = 0; i < 2 && !retires; ++i)
            PressKey(game, "<Keyboard>/enter");
        CHECK(game.PlayUntil([&] { return !game.events.CheckEvent(); }));
    };
    // Continuing is tested first, because giving up removes the quest from the account.
    answer(false);
    CHECK(game.lastSentEvent == MainStateEvent::None);
    CHECK(account.info.currentQuestList.size() == 1);
    answer(true);
    CHECK(game.lastSentEvent == MainStateEvent::Menu);
    CHECK(account.info.currentQuestList.empty());
    // The quest must disappear from the client's data as well as from the server's.
    CHECK(PlayerData().current_quest.empty());
}
