/*
 * Plays real story scripts inside the field and checks that each of them can be finished, skipped
 * or left without a trace. `StoryGame` starts a script through `FieldStory` and calls a function
 * in each frame of the running story, and this function plays the part of the player: impatient,
 * idle, curious or with a gamepad. `PlayAll` does this for the whole list of scripts and compares
 * a text description of the field before and after. Other tests step through the blocks of one
 * script themselves, and end the story explicitly before they start another.
 */
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/files/Json.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureSelectController.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/FieldStory.h"
#include "game/field/main/CameraController.h"
#include "game/input/PageCursor.h"
#include "game/ui/SoundOptionPopup.h"
#include "game/ui/SystemUI.h"
#include "tests/support/ClipStory.h"
#include "tests/support/FieldGame.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

struct StoryGame : FieldGame {
    StoryGame() {
        UseMasterContent({"AdventureScriptMaster", "AdventureBGImageMaster", "AdventureStillMaster",
                          "AdventureCharacterMaster", "AdventureMovieMaster"});
        hud.SetController();
        PlayUntil([&] { return hud.visibility->IsWaiting(); });
    }
    // Plays a story, and calls `act` in every frame. Returns false if the story takes more than 300 seconds.
    bool Play(int script_id, FunctionRef<void()> act) {
        // The task is kept in a variable while the game runs, and tells when the story is over.
        // `act` is left out while there is no manager or the manager isn't updating, for example
        // before the story has begun.
        const Task<> played = story->Play(script_id);
        return PlayUntil(
            [&] {
                if (Manager() && Manager()->IsUpdate()) act();
                return played.IsDone();
            },
            300);
    }
    // Plays every story, and calls `act` in every frame. `player` describes the player's behaviour for
    // failure messages. Afterwards the field must be as before.
    void PlayAll(const char* player, FunctionRef<void()> act) {
        // `FieldGame::Play` has to be named in full, because the `Play` of this class hides it. It
        // takes a number of frames. They let the field settle before it is described.
        FieldGame::Play(60);
        // The description is made once, before the first story. Anything that a story leaves
        // behind therefore also shows up after the stories that follow it.
        const std::string before = Field();
        for (const std::string& script : scripts) {
            INFO(script, " for one who ", player);
            // A story that doesn't end stops the test here, because the next one couldn't start
            // properly. A difference in the field is only reported, and the loop goes on.
            REQUIRE(Play(std::stoi(script), act));
            // Half a second, converted to whole frames: at 0.2 seconds per frame, 2.5 is cut to 2.
            FieldGame::Play(int(0.5f / frameSeconds));
            CHECK(Field() == before);
        }
    }
    // Holds the W key for 20 frames and tells whether the player has moved by more than 0.1. This
    // shows that the field has really got the controls back, which the description in `Field`
    // can't prove.
    bool PlayerWalks() {
        const glm::vec3 place = PlayersPlace();
        Input::Set("<Keyboard>/w", 1);
        FieldGame::Play(20);
        Input::Set("<Keyboard>/w", 0);
        return glm::distance(PlayersPlace(), place) > 0.1f;
    }
    // Null while no story exists, so callers have to check it unless they know that one is
    // running.
    static Ref<AdventureManager> Manager() { return AdventureManager::instance(); }
    // An empty result can mean that there is no message window, that it is hidden, or that its
    // text is empty.
    std::string Shown() {
        const auto* window = Find<AdventureMessageWindow>();
        return window && window->messageWindow->IsActive() ? window->messageText->text : "";
    }
    // Taps on an empty part of the screen. While a choice is shown, about one tap in three hits an
    // answer instead, so choices also have to withstand taps beside them.
    void Tap() {
        auto* choice = Find<AdventureSelectButton>();
        if (choice && Random::Below(3) == 0)
            fingers.Click(*choice->button);
        else
            fingers.Click({20, 300});
    }
    // Returns where the head of the story's character `figure` is on the screen, from (0, 0) in the upper
    // left corner to (1, 1). Returns (-1, -1) if the head is behind the camera.
    glm::vec2 SeenAt(int figure) {
        // The character must take part in the current story, because the result is used without a
        // check.
        const auto actor =
            Find<AdventureCharacters>()->FindCharaModelDatas(ScriptCharaModelInfo::eBindType::PRESET, figure);
        const Camera& eye = *hud.camera_controller->main_camera;
        // Use a point 1.4 m above the feet as the head, because the character has no model in this test.
        const glm::vec3 seen = eye.WorldToScreen(actor->body->transform.Position() + glm::vec3(0, 1.4f, 0));
        return seen.z > 0 ? glm::vec2(seen) / glm::vec2(GraphicsDevice::Size()) : glm::vec2(-1);
    }
    // Returns the positions and directions of the story's first two characters and of the camera.
    std::string Places() {
        std::string all;
        // Rounds positions to one decimal and directions to whole numbers, so that tiny
        // differences between two runs don't count.
        const auto add = [&](const Transform& thing) {
            const glm::vec3 place = thing.Position();
            all += fmt::format("{:.1f} {:.1f} {:.1f}, {:.0f}; ", place.x, place.y, place.z,
                               Heading(thing.Forward()));
        };
        // A character who isn't there is left out. The text then gets shorter, so a missing
        // character is noticed as well.
        for (const int who : {0, 1})
            if (const auto actor = Find<AdventureCharacters>()->FindCharaModelDatas(
                    ScriptCharaModelInfo::eBindType::PRESET, who))
                add(actor->body->transform);
        add(hud.camera_controller->main_camera->transform());
        return all;
    }
    // Everything that a player notices of the field, as text.
    std::string Field() {
        std::string look;
        const auto add = [&](std::string_view what, auto value) {
            look += fmt::format("{} {}\n", what, value);
        };
        for (const auto& root : Scene::FindOpen("Field")->Roots())
            root->Visit([&](const SceneObject& object) {
                // Only hidden objects are listed. The text changes if a story leaves an object
                // switched off that was visible before, or the other way round.
                if (!object.IsActive()) add("hidden", object.name);
                return object.IsActive();
            });
        const auto input = SolvaneActionsAssessor::instance();
        add("input", int(input->GetCurrentActionMapID()));
        add("steered by", input->GetCurrentControllerData()->GetKey());
        add("buttons", CustomButton::InputEnabled());
        add("fade", int(UIManager::instance()->GetFadeState()));
        add("music", SoundManager::instance()->GetPlayingInfo().cueName);
        add("loading", UIManager::instance()->SystemUI()->_loadUICtrl->IsShown());
        const Transform& player = hud.GetPlayerTransform()->transform;
        add("player", fmt::format("{:.1f} {:.1f}", player.Position().x, player.Position().z));
        // The address of the animation's output stands for whatever moves the player. It differs
        // if the story's own animation is still connected afterwards. It has no meaning beyond one
        // run.
        if (const auto animator = hud.GetPlayerTransform()->GetInChildren<Animator>(true))
            add("moved by", fmt::ptr(animator->graph().output));
        const Camera& eye = *hud.camera_controller->main_camera;
        const auto [place, way] = std::pair(eye.transform().Position(), eye.transform().Forward());
        add("seen from", fmt::format("{:.1f} {:.1f} {:.1f}", place.x, place.y, place.z));
        add("towards", fmt::format("{:.1f} {:.1f} {:.1f}", way.x, way.y, way.z));
        add("through", fmt::format("{} {} {} {}", eye.viewport.z, eye.clearance, eye.postProcessing,
                                   eye.target != nullptr));
        // Counts the cameras stacked on the interface's camera. A story that adds one has to
        // remove it again.
        add("cameras over it", UIManager::instance()->uiCamera()->stack.size());
        return look;
    }

    Own<FieldStory> story = Make<FieldStory>();
    std::vector<std::string> scripts = MasterColumn("AdventureScriptMaster.id");
};

}

TEST_CASE("every story ends and returns to the field, even if the player taps quickly or skips the story") {
    StoryGame game;
    // Very short frames with a tap in each of them: many taps arrive before the story has reacted
    // to the first.
    game.frameSeconds = 1 / 144.0f;
    game.PlayAll("is impatient", [&] { game.Tap(); });
    game.frameSeconds = 1 / 30.0f;
    game.PlayAll("taps now and then", [&] {
        // On average this makes almost four taps per second, since 30 / 8 = 3.75.
        if (Random::Below(8) == 0) game.Tap();
    });
    game.PlayAll("skips", [&] {
        // Tries to skip about once per second, at any point of the story. Choices still need an
        // answer, which is why the next line taps while one is shown.
        if (Random::Below(30) == 0) Game::Find<AdventureSceneProcessController>()->Skip();
        if (Game::Find<AdventureSelectButton>()) game.Tap();
    });
    CHECK(game.PlayerWalks());
}

TEST_CASE("every story plays to its end in automatic mode and in fast-forward mode") {
    StoryGame game;
    game.frameSeconds = 0.2f;
    for (const bool is_quick : {false, true})
        game.PlayAll(is_quick ? "hurries" : "only watches", [&] {
            // Answers a choice as soon as it appears, with the first button that is found.
            if (const auto* choice = Game::Find<AdventureSelectButton>()) game.fingers.Click(*choice->button);
            const auto* menu = Game::Find<AdventureMenu>();
            // Once the mark shows that the mode is on, the buttons are left alone. Another click
            // could switch the mode off again.
            if (!menu || (is_quick ? menu->speed_mark : menu->auto_mark)->ActiveSelf()) return;
            // The fast-forward button can't be clicked while it is hidden, so `CloseButton` has to
            // bring it out first.
            if (is_quick && !menu->SpeedButton->IsActive()) game.fingers.Click(*menu->CloseButton);
            game.fingers.Click(is_quick ? *menu->SpeedButton : *menu->AutoButton);
        });
    CHECK(game.PlayerWalks());
}

TEST_CASE("every story reaches its end, even if the player presses random buttons") {
    StoryGame game;
    game.frameSeconds = 1 / 30.0f;
    UseClipStory();
    // The additional story is played by the same loop as the others, because `PlayAll` goes
    // through `scripts`.
    game.scripts.push_back(std::to_string(clip_story));
    game.PlayAll("is curious", [&] {
        // Click only buttons that are on the screen: the HUD's buttons have moved out of it.
        std::vector<glm::vec2> points;
        // Clamping leaves a point unchanged only if it lies on the screen, so the comparison keeps
        // just those buttons whose middle is visible.
        for (const auto& button : FindAll<CustomButton>())
            if (const glm::vec2 point = Fingers::MiddleOf(button->object());
                point == glm::clamp(point, glm::vec2(0), glm::vec2(GraphicsDevice::Size())))
                points.push_back(point);
        // The list can be empty, for instance while no button is on the screen, and then there is
        // nothing to choose from.
        if (!points.empty()) game.fingers.Click(points.at(size_t(Random::Below(int(points.size())))));
    });
    CHECK(game.PlayerWalks());
}

TEST_CASE("every story can be played to its end with the gamepad alone") {
    StoryGame game;
    Input::ConnectGamepad(true);
    game.FieldGame::Play(10);
    game.frameSeconds = 1 / 30.0f;
    game.PlayAll("has a gamepad", [&] {
        // "buttonSouth" is listed twice, so it is pressed in 2 of 10 cases on average, and each
        // other button in 1 of 10.
        constexpr const char* buttons[] = {"buttonSouth", "buttonSouth",  "buttonEast", "buttonNorth",
                                           "leftTrigger", "rightTrigger", "dpad/up",    "dpad/down",
                                           "dpad/left",   "dpad/right"};
        const auto button = fmt::format("<Gamepad>/{}", buttons[Random::Below(int(std::size(buttons)))]);
        Input::Set(button, 1);
        // Lets the game run while the button is down. Without this the button would be released
        // before any frame had seen it pressed.
        game.FieldGame::Play();
        Input::Set(button, 0);
    });
    CHECK(game.PlayerWalks());
}

TEST_CASE("the character who speaks is visible in the picture, above the message window") {
    StoryGame game;
    // Maps the speaker's name to the number of the character's model. Lines of speakers who aren't
    // listed here are not checked.
    const std::map<std::string, int> cast = {{"ハル", 0}, {"レン", 1}, {"ソラ", 2}, {"おばあさん", 8}};
    const auto manager = [] { return StoryGame::Manager(); };
    for (const int script : {90001, 90002, 90005, 90006, 90007, 90031}) {
        const Task<> played = game.story->Play(script);
        REQUIRE(game.PlayUntil([&] { return manager() && manager()->CurrentBlockData(); }));
        // The loop ends when the manager or its current block is gone, which means that the story
        // is over.
        while (const BlockPtr block = manager() ? manager()->CurrentBlockData() : nullptr) {
            const auto player = manager()->adventureSceneController;
            // Finish the block's movements, so that characters and camera are at their destinations.
            if (player->IsBlockRunning()) player->NextScript();
            game.FieldGame::Play(3);
            if (const auto speaker = cast.find(block->messengerName); speaker != cast.end()) {
                const glm::vec2 place = game.SeenAt(speaker->second);
                CAPTURE(block->messegeText);
                // Allows x from 0.05 to 0.95 and y from 0.05 to 0.75, which leaves out the lower
                // quarter of the screen. A head behind the camera gives (-1, -1) and fails both
                // checks.
                CHECK(std::abs(place.x - 0.5f) < 0.45f);
                CHECK(std::abs(place.y - 0.4f) < 0.35f);
            }
            // Such a block leads on through an answer or by itself, so stepping through this
            // script stops here.
            if (!block->select.empty() || !block->autoNextDataList.empty()) break;
            player->NextScript();
            game.FieldGame::Play(3);
        }
        // The loop may have stopped in the middle of the story. It has to be over before the next
        // script starts.
        game.Run(game.story->End());
        game.FieldGame::Play(10);
    }
}

TEST_CASE("no matter when the player skips a story, the characters stand in the same places at the end") {
    StoryGame game;
    // The characters' places after the whole story was played. A skip must lead to the same places.
    std::string places;
    const auto manager = [] { return StoryGame::Manager(); };
    // The first round advances 17 times before it skips, and its result is the standard for the
    // others. Each later round skips one block earlier, down to a skip in the very first block.
    for (int block = 17; block >= 0; --block) {
        CAPTURE(block);
        const Task<> played = game.story->Play(90001);
        REQUIRE(game.PlayUntil([&] { return manager() && manager()->CurrentBlockData(); }));
        const auto player = manager()->adventureSceneController;
        for (int i = 0; i < block; ++i) {
            player->NextScript(true);
            game.FieldGame::Play(2);
        }
        player->Skip();
        // A second request to skip, right after the first, must not change the outcome.
        player->Skip();
        REQUIRE(game.PlayUntil([] { return Game::Find<AdventureSelectButton>(); }, 3));
        // Wait before tapping a choice: new choices ignore taps for a moment.
        game.FieldGame::Play(30);
        const std::string now = game.Places();
        if (places.empty()) places = now;
        CHECK(now == places);
        // Odd rounds take the second answer, which leads to story 90006, and even rounds take the
        // first, which leads to 90005. Both branches are thus tried after skips from different
        // places.
        game.fingers.Click(*FindAll<AdventureSelectButton>().at(size_t(block % 2))->button);
        CHECK(game.PlayUntil([&] { return manager()->masterId == 90005 + block % 2; }, 3));
        game.Run(game.story->End());
    }
}

TEST_CASE("if a character fails to load, the story's other characters still appear") {
    StoryGame game;
    const Task<> played = game.story->Play(90005);
    REQUIRE(game.PlayUntil([] { return StoryGame::Manager() && StoryGame::Manager()->CurrentBlockData(); }));
    auto& characters = *Game::Find<AdventureCharacters>();
    // The character in the last record has to appear in spite of the records before it. The
    // look-at target of that record doesn't matter until the record is executed.
    const auto block = std::make_shared<AdventureScriptBlock>(FromJson<AdventureScriptBlock>(
        R"({"bgImageInfos": [{"adventureBGImageMasterID": 1}],
            "characterModelInfos": [{"bindCharacter": 1, "modelID": 77},
                                    {"bindCharacter": 1, "modelID": 3, "renderLayerId": 9},
                                    {"bindCharacter": 1, "modelID": 2, "executeTime": 1,
                                     "lookAt": {"targetNo": 99}}]})"));
    // Created after the story has started, so that it collects only the errors from here on.
    LoggedErrors errors;
    const Task<> ready = characters.Prepare(block);
    REQUIRE(game.PlayUntil([&] { return ready.IsDone(); }));
    // Two errors are reported while the characters are prepared. Neither of them may keep
    // character 2 from being ready, which the next check looks at.
    CHECK(errors.texts.size() == 2);
    CHECK(characters.FindCharaModelDatas(ScriptCharaModelInfo::eBindType::PRESET, 2)->is2dRender);
    // A record whose look-at target doesn't exist is reported as well.
    characters.Execute({block, &block->characterModelInfos.back()});
    CHECK(errors.texts.size() == 3);
    game.Run(game.story->End());
}

TEST_CASE("a choice waits for the player, and only the last of several quick answers counts") {
    StoryGame game;
    const Task<> played = game.story->Play(90001);
    // The comma operator taps first and then returns whether the story is over, so there is a tap
    // in each frame.
    const auto tap = [&] { return game.fingers.Click({20, 300}), played.IsDone(); };
    // Even 40 seconds of tapping beside the answers must not end the story, because it needs a
    // choice.
    CHECK_FALSE(game.PlayUntil(tap, 40));
    const auto choices = FindAll<AdventureSelectButton>();
    REQUIRE(choices.size() == 2);
    // Skipping must not answer the choice or remove it, since both answers are clicked afterwards.
    Game::Find<AdventureSceneProcessController>()->Skip();
    // Clicks both answers in turn. The second one leads to story 90006, and the checks below
    // expect that one.
    for (const auto& choice : choices)
        game.fingers.Click(*choice->button);
    bool is_loading = false;
    const auto answer_is_told = [&] {
        // Remembers whether the loading sign was shown in any frame, not just in the last one.
        is_loading |= UIManager::instance()->SystemUI()->_loadUICtrl->IsShown();
        const BlockPtr block = StoryGame::Manager()->CurrentBlockData();
        // The block's key shows that the new story is really being told. The number of the story
        // alone wouldn't prove that.
        return block && block->key.starts_with("adventure/Script_90006");
    };
    CHECK(game.PlayUntil(answer_is_told, 3));
    CHECK(StoryGame::Manager()->masterId == 90006);
    // The part that follows the choice was loaded before the player chose.
    CHECK_FALSE(is_loading);
    CHECK(game.PlayUntil(tap, 40));
}

TEST_CASE("a player who leaves a story while a choice is shown can walk in the field afterwards") {
    StoryGame game;
    const Task<> played = game.story->Play(90001);
    REQUIRE(game.PlayUntil([&] { return game.fingers.Click({20, 300}), Game::Find<AdventureSelectButton>(); },
                           40));
    game.Run(game.story->End());
    // The story was left in the middle, so the test hands the controls back to the field itself,
    // as the constructor did.
    game.hud.SetController();
    CHECK(game.PlayerWalks());
}

TEST_CASE("a character hidden during a story reappears when needed again or when the story ends") {
    StoryGame game;
    SceneObject& player = *game.hud.GetPlayerTransform();
    auto& partner = player.scene()->Add("Partner").Add<FieldObject>();
    game.objects.AddObject(partner, ObjectGroup::Neutral);
    // Player and partner take part in `greeting`, but not in `without_them`.
    constexpr int greeting = 90067, without_them = 90065;
    // The first round continues with a story that doesn't need the two, and the second with one
    // that does.
    for (const int next : {without_them, greeting}) {
        CAPTURE(next);
        const Task<> played = game.story->Play(greeting, &partner);
        // Waits until the script has a current block and the controller has finished stepping.
        // Before that, it isn't settled who is visible.
        const auto plays = [&](int script) {
            return game.PlayUntil([&] {
                const auto manager = StoryGame::Manager();
                return manager && manager->masterId == script && manager->IsUpdate() &&
                       manager->CurrentBlockData() && !manager->adventureSceneController->IsStepping();
            });
        };
        REQUIRE(plays(greeting));
        CHECK(player.IsActive());
        StoryGame::Manager()->HideField();
        CHECK_FALSE(player.IsActive());
        // Starts the next script without waiting for the task. `plays` below waits for its effect
        // instead.
        StoryGame::Manager()->StartScriptTask(next, {}, true).Forget();
        REQUIRE(plays(next));
        CHECK(player.IsActive() == (next == greeting));
        // Both must be visible exactly when the next script is `greeting`, although the field was
        // hidden just before.
        CHECK(partner.IsActive() == (next == greeting));
        // After the story the partner is visible again, even if the last script has hidden the partner.
        game.Run(game.story->End());
        game.FieldGame::Play(5);
        CHECK(partner.IsActive());
        CHECK(game.PlayerWalks());
    }
}

TEST_CASE("after the player chooses an answer, the speaking character has the scripted facial expression") {
    StoryGame game;
    auto& father = game.hud.GetPlayerTransform()->scene()->Add("Father").Add<FieldObject>();
    father.object().AddChild("jnt_head").transform.SetLocalPosition({0, 1.4f, 0});
    father.transform().SetPosition({3, 0, 0});
    MeshData form = forms::Box({1, 1, 1});
    // Each shape needs one offset per vertex. The size of the offset doesn't matter, because the
    // test reads only the weights. "eyebrow" comes first and so has the index 0 in the checks
    // below.
    for (const char* shape : {"eyebrow", "sorrow", "Blink"})
        form.shapes.push_back({shape, std::vector(form.vertices.size(), glm::vec3(0, 0.01f, 0))});
    auto& face = father.object().AddChild("msh_face").Add<SkinnedMeshRenderer>();
    face.SetMesh(std::make_shared<Mesh>(form));
    const Task<> played = game.story->Play(90062, &father, true);
    const auto tap = [&] { return game.fingers.Click({20, 300}), played.IsDone(); };
    // The taps lead up to the choice, and the story then waits there instead of ending.
    CHECK_FALSE(game.PlayUntil(tap, 40));
    game.fingers.Click(*FindAll<AdventureSelectButton>().at(1)->button);
    REQUIRE(game.PlayUntil([] { return StoryGame::Manager()->masterId == 90064; }));
    // Gives the facial expression time to reach its full weight.
    game.FieldGame::Play(60);
    CHECK(face.BlendShapeWeight(0) == 50);
    CHECK(Heading(father.transform().Forward()) == 0);
    game.Run(game.story->End());
    game.FieldGame::Play(2);
    // The face belongs to an object of the field, so it must look as before when the story has
    // ended.
    CHECK(face.BlendShapeWeight(0) == 0);
}

TEST_CASE("if the player still taps to attack after a battle, the next story's first line isn't skipped") {
    StoryGame game;
    const Task<> played = game.story->Play(90021);
    // Taps once and returns the current block, or null if there is none. Blocks are compared by
    // identity, so a new result means that the story has moved on.
    const auto strike = [&] {
        game.fingers.Click({20, 300});
        return StoryGame::Manager() ? StoryGame::Manager()->CurrentBlockData() : nullptr;
    };
    REQUIRE(game.PlayUntil([&] { return strike() && game.Shown() != ""; }));
    const BlockPtr first = strike();
    // The taps go on in each frame, but the first line must stay for one second. Within the next 3
    // seconds a tap has to count again, or the player would be stuck.
    CHECK_FALSE(game.PlayUntil([&] { return strike() != first; }, 1));
    CHECK(game.PlayUntil([&] { return strike() != first; }, 3));
    game.Run(game.story->End());

    // Only stories that may follow a battle ignore the first taps. This story starts when the player talks to
    // somebody, so its first tap must count.
    const Task<> talk =
        game.story->Play(90021, &game.hud.GetPlayerTransform()->scene()->Add("Somebody").Add<FieldObject>());
    REQUIRE(game.PlayUntil([&] { return strike() && game.Shown() != ""; }));
    const BlockPtr said = strike();
    CHECK(game.PlayUntil([&] { return strike() != said; }, 1));
}

TEST_CASE("the warning that a tap had no effect disappears when the story continues") {
    StoryGame game;
    const Task<> played = game.story->Play(90003);
    const auto block = [] {
        return StoryGame::Manager() ? StoryGame::Manager()->CurrentBlockData() : nullptr;
    };
    REQUIRE(game.PlayUntil(block));
    // Steps to the first block that continues by itself. A tap has no effect in such a block, and
    // this brings up the warning.
    while (!block()->autoNextBlock.enable) {
        StoryGame::Manager()->adventureSceneController->NextScript(true);
        game.FieldGame::Play(3);
    }
    const BlockPtr alone = block();
    const auto& sign = *Game::Find<AdventureMessageWindow>()->invalidIcon;
    // The sign can be active while it is still almost transparent, so its alpha counts too.
    const auto is_seen = [&] { return sign.IsActive() && sign.color.a > 0.5f; };
    // This block of the story begins with a flash. Wait until the flash is over.
    game.FieldGame::Play(45);
    CHECK(game.Shown() == "");
    game.fingers.Click({20, 300});
    CHECK(game.PlayUntil(is_seen, 0.5));
    // There is no further tap here. The block has to end by itself.
    REQUIRE(game.PlayUntil([&] { return block() != alone; }, 5));
    game.FieldGame::Play(12);
    CHECK_FALSE(is_seen());
    game.Run(game.story->End());
}

TEST_CASE("a story's automatic mode waits during fades and pop-ups, and while the interface is hidden") {
    StoryGame game;
    const Task<> played = game.story->Play(90021);
    const auto is_playing = [] { return StoryGame::Manager() && StoryGame::Manager()->CurrentBlockData(); };
    REQUIRE(game.PlayUntil(is_playing));
    game.FieldGame::Play(60);
    const auto block = [] { return StoryGame::Manager()->CurrentBlockData(); };
    const auto& menu = *Game::Find<AdventureMenu>();
    // Returns true if the story remains at the same block for the given time, without any input.
    const auto stays = [&](double seconds) {
        const BlockPtr before = block();
        return !game.PlayUntil([&] { return block() != before; }, seconds);
    };
    // Without automatic mode the story must wait. This shows that the progress seen below really
    // comes from that mode.
    CHECK(stays(8));
    game.fingers.Click(*menu.AutoButton);
    CHECK_FALSE(stays(8));
    // Automatic mode waits while the screen is faded out.
    UIManager::instance()->FadeOut(9);
    CHECK(stays(8));
    UIManager::instance()->FadeIn(0);
    CHECK_FALSE(stays(8));
    game.fingers.Click(*menu.CloseButton);
    game.fingers.Click(*menu.FullScreenButton);
    CHECK(game.Shown() == "");
    CHECK(stays(8));
    // A tap in this state only brings the interface back.
    game.fingers.Click(*menu.Adv_TapArea);
    CHECK(game.Shown() != "");
    PressKey(game, "<Keyboard>/upArrow");
    auto& cursor = menu.uiCanvas->GetRequired<PageCursor>();
    // Moves the focus with the arrow keys until it reaches the button. The rest of this part needs
    // it there, so the test stops if that fails.
    REQUIRE(MoveFocusTo(&cursor, menu.FullScreenButton->object(), [&](std::string_view way) {
        PressKey(game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
    }));
    // The first press of the full-screen button with the keyboard hides the interface, and the second press
    // shows the interface again. The button keeps the focus.
    for (const bool is_full : {true, false}) {
        PressKey(game, "<Keyboard>/enter");
        CHECK((game.Shown() == "") == is_full);
    }
    game.FieldGame::Play(10);
    CHECK(cursor.Focused() == &menu.FullScreenButton->object());
    // When the menu is opened again, its first button has the focus.
    Input::ConnectGamepad(true);
    // The first press closes the menu, and then nothing has the focus. The second press opens it
    // again.
    for (const bool is_open : {false, true}) {
        PressKey(game, "<Gamepad>/buttonNorth");
        game.FieldGame::Play(10);
        CHECK(cursor.Focused() == (is_open ? &menu.LogButton->object() : nullptr));
    }
    Input::ConnectGamepad(false);
    game.fingers.Click(*menu.VolumeOption);
    auto& volumes = game.WaitForWindow<SoundOptionPopup>();
    CHECK(stays(8));
    game.fingers.Click(*volumes._button1);
    CHECK_FALSE(stays(8));
    // The first round declines the question and the second agrees. The story waits while the
    // question is open, and it ends within 2 seconds only if the player agrees.
    for (const bool agrees : {false, true}) {
        game.fingers.Click(*menu.SkipButton);
        auto& question = game.WaitForWindow<CommonWindow>();
        CHECK(stays(8));
        game.fingers.Click(agrees ? *question._button2 : *question._button1);
        CHECK(game.PlayUntil([&] { return played.IsDone(); }, 2) == agrees);
    }
}
