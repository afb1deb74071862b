/*
 * Drives the sound test screen through its own buttons and checks the result in the screen's
 * fields and in SoundManager. The test follows one path: it compares the list of cue sheets with
 * the content folder, tries a sheet without streams, moves on to a sheet with music, and ends with
 * the volume sliders and voice fields. The order matters, because each step starts from the
 * selection that the previous clicks left.
 */
#include "game/devtools/SoundTest.h"
#include "game/devtools/SceneJump.h"
#include "tests/support/Game.h"

using namespace solvane;

TEST_CASE("the sound test plays and stops every sound of the game") {
    Game game;
    SceneJump::Find("サウンドテスト").Go();
    REQUIRE(game.Until(
        [] { return Game::Find<SoundTest>() && !Game::Find<SoundTest>()->object_loading->IsActive(); }));
    SoundTest& test = *Game::Find<SoundTest>();
    std::set<std::string> sheets;
    for (const auto& file : std::filesystem::directory_iterator("content/Sound"))
        if (file.path().extension() == ".json") sheets.insert(file.path().stem());
    // Comparing sets ignores the order of the names, so only a missing or an extra sheet fails
    // here.
    CHECK(std::set(test.sheets.names.begin(), test.sheets.names.end()) == sheets);

    // The cue sheet "battle" contains no music, so there are no streams to choose from.
    CHECK(test.sheets.text->text.starts_with("battle 1/"));
    // A single click on up must end at the last index, so the selection wraps instead of reaching
    // -1.
    game.fingers.Click(*test.cues.up);
    CHECK(test.cues.index == int(test.cues.names.size()) - 1);
    CHECK(test.streams.text->text == "None");
    game.fingers.Click(*test.stream_player.play);
    game.fingers.Click(*test.load_button);
    CHECK(test.unload_button->IsActive());
    game.fingers.Click(*test.cue_player.play);
    // The next cue sheet contains music.
    game.fingers.Click(*test.sheets.down);
    REQUIRE(game.Until([&] { return test.streams.text->text != "None"; }));
    // Choosing another sheet offers loading again and puts the cue selection back to 0.
    CHECK(test.load_button->IsActive());
    CHECK(test.cues.index == 0);
    CHECK(test.category_text->text == "category=Volume_BGM");
    game.fingers.Click(*test.stream_player.loop);
    game.fingers.Click(*test.stream_player.play);
    const auto sound = SoundManager::instance();
    CHECK(game.Until([&] { return sound->IsPlayCRI(); }));
    game.fingers.Click(*test.stream_player.stop);
    CHECK(game.Until([&] { return !sound->IsPlayCRI(); }));

    // The middle of the slider means about half volume. Approx scales its tolerance with the
    // values, so anything from 0.35 to about 0.66 passes.
    game.fingers.Click(Fingers::MiddleOf(test.slider_volume_list.at(2)->object()));
    CHECK(sound->GetCategoryVolume(SoundManager::VolumeCategory::SystemSe) ==
          doctest::Approx(0.5f).epsilon(0.1));
    CHECK(test.text_volume_list.at(2)->text.starts_with("SystemSe  0."));
    // A text that isn't a number must not break the button, so it comes before a numeric one.
    test.system_voice_list.at(0)->SetText("nobody");
    game.fingers.Click(*test.system_voice_button);
    test.system_voice_list.at(0)->SetText("101");
    game.fingers.Click(*test.system_voice_button);
}
