#include "engine/audio/LipSync.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

struct Terrace {
    Game game;
    Ref<HomeCharacterAction> party;

    explicit Terrace(EngineOptions options = {}) : game(std::move(options)) {
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster",
                          "CostumeModelMaster", "HomeTalkMaster", "HomeActionMaster", "SystemVoiceMaster"});
        party = AuthoredTemplate::Find("Home/Characters")
                    ->Instantiate(Scene::Open("Terrace"))
                    .Get<HomeCharacterAction>();
    }
    void Come(int style) {
        bool is_there = false;
        party->CreateCharacterModel(style, {}, [&] { is_there = true; });
        REQUIRE(game.Until([&] { return is_there; }));
    }
    size_t Models(const CharacterViewBase& view) const { return view._character_root->Children().size(); }
    bool IsTalking() const { return party->_main_character->_talk_window->ActiveSelf(); }
    // Runs the game until the character talks, or is silent if `is_talking` is false. Returns the seconds
    // that this took; at most a minute.
    double Seconds(bool is_talking) {
        const double start = Time::Now();
        while (IsTalking() != is_talking && Time::Now() < start + 60)
            game.engine.Step(0.1);
        return Time::Now() - start;
    }
};

}

TEST_CASE("at most three characters of the party appear on the home screen") {
    Terrace terrace;
    HomeCharacterAction& party = *terrace.party;
    const CharacterViewBase &main = *party._main_character, &left = *party._sub_character_list[0],
                            &right = *party._sub_character_list[1];
    for (int style : {2001, 1001, 3001})
        terrace.Come(style);
    for (const CharacterViewBase* view : {&main, &left, &right})
        CHECK(terrace.Models(*view) == 1);
    // The game stores which character stands in the middle, because the sound options play this character's
    // voice.
    CHECK(PlayerData().home_center_another_character_id == 201);

    // All three places are taken, so a fourth character doesn't appear.
    const auto never = [] { FAIL("he came"); };
    party.CreateCharacterModel(4001, {}, never);
    party.ClearData();
    // A character that is still loading when ClearData is called doesn't appear either.
    party.CreateCharacterModel(1002, {}, never);
    terrace.game.StepFrames(2);
    party.ClearData();
    terrace.Come(4001);
    terrace.game.StepFrames(5);
    CHECK(terrace.Models(main) == 1);
    CHECK(terrace.Models(left) + terrace.Models(right) == 0);
    CHECK(PlayerData().home_center_another_character_id == 401);
}

TEST_CASE("the character in the middle of the home screen speaks at regular intervals") {
    Terrace terrace;
    HomeCharacterAction& party = *terrace.party;
    // A line with two motions, which are played one after the other.
    SetMasterRows("HomeTalkMaster",
                  "characterId,systemVoiceId,costumeId,textId,motionId1,motionWait,motionId2\n"
                  "101,100101,1001,HOME_TALK_101_1001_1,character/motion/HomeTell,2,"
                  "character/motion/HomeThink\n");
    terrace.Come(1001);
    CHECK(terrace.Seconds(true) > 59);
    party.Continue();
    CHECK(terrace.IsTalking());
    // The lips move with the voice.
    const auto lips = terrace.game.Find<LipSync>();
    const auto opens = [&] { return lips && std::ranges::max(lips->Weights()) > 0.1f; };
    CHECK(terrace.game.Until(opens, 5));
    CHECK(party._main_character->_talk_window->GetInChildren<CustomRichText>()->text.starts_with("この道"));
    CHECK(terrace.Seconds(false) == doctest::Approx(4).epsilon(0.5));
    // The next line is due after 30 seconds. Idle motions pause the timer for about 8 seconds.
    CHECK(terrace.Seconds(true) == doctest::Approx(38).epsilon(0.2));

    party.Stop(false);
    CHECK(terrace.IsTalking());
    CHECK(terrace.Seconds(false) < 6);
    CHECK(terrace.Seconds(true) > 59);
    party.Continue();
    CHECK(terrace.Seconds(true) < 46);
    // The spoken line takes about 4 seconds, even if the conversation is stopped and continued meanwhile.
    party.Stop(false);
    party.Continue();
    CHECK(terrace.Seconds(false) < 6);

    party.OnClick();
    CHECK(terrace.IsTalking());
    party.Stop(true);
    CHECK_FALSE(terrace.IsTalking());
    CHECK_FALSE(opens());
    CHECK(terrace.Seconds(true) > 59);
}

TEST_CASE("the character pictures on the home screen get a higher resolution when the window grows") {
    Terrace terrace({.pictures = true, .size = {960, 540}});
    terrace.Come(1001);
    const Camera& camera = *terrace.party->_main_character->_character_camera;
    const int height = camera.target->Size().y;
    GraphicsDevice::SetFullScreen({1920, 1080});
    terrace.game.StepFrames(1);
    CHECK(camera.target->Size().y > 1.7 * height);
}

TEST_CASE("a character without action data appears on the home screen, but doesn't speak") {
    Terrace terrace;
    SetMasterRows("HomeActionMaster", "characterId,positionId\n1,0\n");
    terrace.Come(1001);
    terrace.party->Continue();
    terrace.party->OnClick();
    CHECK(terrace.Seconds(true) > 59);
    CHECK(terrace.Models(*terrace.party->_main_character) == 1);
}
