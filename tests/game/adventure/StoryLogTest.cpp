/*
 * Checks the window that lists a story's past lines: its scrolling and focus with the gamepad, and
 * the replay of voices. `LogGame` instantiates the log from its template on a screen of its own,
 * without a running story, so the tests fill it directly with `AddLog`. They then open it and
 * compare the state of the line items with what a player would see or hear. Opening, closing and
 * loading a voice take several frames, so the tests wait for the result before they check it.
 */
#include "engine/input/Input.h"
#include "engine/ui/Build.h"
#include "game/adventure/engine/AdventureLogController.h"
#include "game/core/SoundManager.h"
#include "game/input/PageCursor.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

struct LogGame : Game {
    LogGame() {
        // The log below already exists at this point, because members are initialised before the
        // constructor's body runs.
        Input::ConnectGamepad(true);
        StepFrames(2);
    }
    // Holds the button for one frame and then releases it. The frames after the release let the
    // game notice it, so that the next press of the same button counts as a new one.
    void Press(const char* button) {
        Input::Set(fmt::format("<Gamepad>/{}", button), 1);
        StepFrames(1);
        Input::Set(fmt::format("<Gamepad>/{}", button), 0);
        StepFrames(2);
    }
    void Open() {
        log.Open();
        WaitForWindow<AdventureLogController>();
    }
    bool IsSeen(const AdventureLogItem& line) const {
        const Rect& view = log.scroll->object().GetRequired<Rect>();
        const glm::vec2 middle = view.FromScreen(Fingers::MiddleOf(line.object()));
        // Clamping leaves a point unchanged only if it is inside the view. A line thus counts as
        // seen if its middle is in the view, even if its edges are cut off.
        return middle == glm::clamp(middle, glm::vec2(0), view.ActualSize());
    }

    Scene& scene = Scene::Open("Story");
    AdventureLogController& log = AuthoredTemplate::Find("Adventure/Log")
                                      ->Instantiate(ui::Screen(scene, "Screen").object())
                                      .GetRequired<AdventureLogController>();
};

}

TEST_CASE("the log opens at the newest line, and the gamepad scrolls through it") {
    LogGame game;
    // An empty log can be opened and closed as well.
    game.Open();
    // Confirming and moving the focus must do no harm when there is no line to act on. The last
    // button closes the log.
    game.Press("buttonSouth");
    game.Press("dpad/up");
    game.Press("buttonEast");
    REQUIRE(game.Until([&] { return !game.log.IsActive(); }));
    // A line without text isn't added to the log.
    game.log.AddLog("ハル", "");
    CHECK(game.log.LogInfo().empty());
    // Twenty entries of two lines each are more than the view can show at once, so the oldest one
    // starts outside it.
    for (int line = 0; line < 20; ++line)
        game.log.AddLog("ハル", fmt::format("{}つめ。\nまだ続く。", line));
    game.Open();
    const auto& lines = game.log.LogInfo();
    CHECK(game.IsSeen(*lines.back()));
    CHECK_FALSE(game.IsSeen(*lines.front()));
    // The newest line is the last one, so the focus has nowhere to go and must stay there.
    game.Press("dpad/down");
    CHECK(lines.back()->cursorParent->IsActive());
    // 19 steps lead from the last line to the first. The other 6 must leave the focus there: if it
    // jumped back to the end, it would finish on another line.
    for (int step = 0; step < 25; ++step)
        game.Press("dpad/up");
    CHECK(game.IsSeen(*lines.front()));
    CHECK(lines.front()->cursorParent->IsActive());
    game.Press("buttonEast");
    REQUIRE(game.Until([&] { return !game.log.IsActive(); }));
    // Once closed, the log must no longer receive the input.
    CHECK_FALSE(SolvaneActionsAssessor::instance()->GetCurrentControllerData());
}

TEST_CASE("the story log can replay a line's voice if the voice has been downloaded") {
    LogGame game;
    const auto voice = FromJson<ScriptVoiceInfo>(
        R"({"addressableName": "Sound/voice_system", "id_string": "vo_greeting", "volume": 0.8})");
    game.log.AddLog("ハル", "声のない、ひとりごと。");
    game.log.AddLog("ハル", "ここが、桜町か。", voice);
    // The last argument marks this line's voice as not downloaded. The line still has a voice
    // button, but a click on it opens a notice instead of playing.
    game.log.AddLog("レン", "聞こえない声。", voice, true);
    game.Open();
    const auto& lines = game.log.LogInfo();
    CHECK_FALSE(lines[0]->voiceButton->IsActive());
    // The newest line has the focus. The line shows this with a frame of its own, so there is no PageCursor.
    CHECK(lines[2]->cursorParent->IsActive());
    CHECK(lines[2]->cursorParent->GetRequired<Rect>().ActualSize() ==
          lines[2]->object().GetRequired<Rect>().ActualSize());
    CHECK(FindAll<PageCursor>().empty());
    // The second click comes after the voice has started. It must not switch the voice off.
    for (int time = 0; time < 2; ++time) {
        game.fingers.Click(*lines[1]->voiceButton);
        CHECK(game.Until([&] { return lines[1]->IsPlaying(); }, 5));
    }
    CHECK(lines[1]->onText->IsActive());
    // Here the voice ends by itself, without another click.
    CHECK(game.Until([&] { return !lines[1]->IsPlaying(); }, 10));
    game.fingers.Click(*lines[2]->voiceButton);
    auto& notice = game.WaitForWindow<CommonWindow>();
    CHECK(notice._bodyLabel->text == "ボイスがDLされていません。");
    game.Press("buttonSouth");
    REQUIRE(game.Until([&] { return !notice.IsActive(); }));
    CHECK_FALSE(lines[2]->IsPlaying());
    // Closing the log stops a voice that is being replayed.
    game.fingers.Click(*lines[1]->voiceButton);
    REQUIRE(game.Until([&] { return lines[1]->IsPlaying(); }, 5));
    game.fingers.Click(*game.log.CloseButton);
    REQUIRE(game.Until([&] { return !game.log.IsActive(); }));
    CHECK_FALSE(lines[1]->IsPlaying());
}

TEST_CASE("the story log replays only one voice at a time") {
    LogGame game;
    const auto voice = FromJson<ScriptVoiceInfo>(
        R"({"addressableName": "Sound/voice_system", "id_string": "vo_greeting", "volume": 0.8})");
    for (const char* text : {"ここが、桜町か。", "空気が、ちょっと甘い。"})
        game.log.AddLog("ハル", text, voice);
    game.Open();
    const auto& lines = game.log.LogInfo();
    // The second line is chosen while the first one's voice still loads.
    for (const auto& line : lines)
        line->voiceButton->clicked.Raise();
    REQUIRE(game.Until([&] { return lines[1]->IsPlaying(); }, 5));
    // These extra frames would reveal the first voice if it started late, after its loading has
    // finished.
    game.StepFrames(5);
    CHECK_FALSE(lines[0]->IsPlaying());
    game.fingers.Click(*lines[0]->voiceButton);
    REQUIRE(game.Until([&] { return lines[0]->IsPlaying(); }, 5));
    CHECK_FALSE(lines[1]->IsPlaying());
}
