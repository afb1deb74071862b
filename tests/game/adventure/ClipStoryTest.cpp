/*
 * Plays whole stories inside a running field game and checks the text, music, sounds, pictures and
 * characters that result. `Begin` starts a story and waits for its first block, `Next` taps on to
 * the following block, and `End` returns to the field. Several tests play a second story in the
 * same game, so anything that the first one leaves behind would show. Others jump along the
 * story's timeline or resize the window.
 */
#include "tests/support/ClipStory.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/render/Effects.h"
#include "engine/render/GraphicsDevice.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureBlockList.h"
#include "game/adventure/player/AdventureOverlays.h"
#include "game/adventure/player/AdventureRenderLayerController.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureScriptMovieController.h"
#include "game/adventure/player/AdventureTimeline.h"
#include "game/adventure/tracks/DemoClips.h"
#include "game/adventure/tracks/SoundClips.h"
#include "game/core/SoundManager.h"
#include "game/field/events/FieldStory.h"
#include "tests/support/FieldGame.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

namespace {

struct ClipGame : FieldGame {
    explicit ClipGame(EngineOptions options = {}) : FieldGame(std::move(options)) {
        UseMasterContent({"AdventureBGImageMaster", "AdventureStillMaster", "AdventureMovieMaster"});
        UseClipStory();
        hud.SetController();
        PlayUntil([&] { return hud.visibility->IsWaiting(); });
    }
    void Begin(int script_id = clip_story) {
        played = story->Play(script_id);
        // The manager doesn't exist until the story has loaded, so it is tested before its block.
        // `Text` and `Player` use both without a test and are valid only after this wait.
        REQUIRE(PlayUntil(
            [] { return AdventureManager::instance() && AdventureManager::instance()->CurrentBlockData(); }));
    }
    static AdventureSceneProcessController& Player() {
        return *AdventureManager::instance()->adventureSceneController;
    }
    static std::string Text() { return AdventureManager::instance()->CurrentBlockData()->messegeText; }
    static std::string Music() { return SoundManager::instance()->GetPlayingInfo().cueName; }
    void Next() {
        Player().NextScript(true);
        PlayUntil([] { return !Player().IsStepping(); });
    }
    // Plays the story up to its movie. Returns what earlier clips have left active: music, light, overlays
    // and sounds.
    std::string ActiveAtMovie(bool waits) {
        Begin();
        // `Next` also runs after the round that sets `is_last`. This last tap leads from the final
        // text to the movie.
        for (bool is_last = false; !is_last; Next()) {
            // With `waits`, let each sequence of clips play to its end before the story continues.
            PlayUntil([&] {
                // A block without clips may have no sequence. Without `waits`, the story goes on
                // as soon as a block is prepared, which cuts the clips short.
                const auto sequence = Player().object().GetRequired<AdventureTimeline>().timelinePlayer;
                return !Player().IsStepping() && !(waits && sequence && sequence->IsPlaying());
            });
            is_last = Text() == "思い出した。";
        }
        const auto light = EffectsVolume::CombinedEffects().colorAdjustments;
        const auto& overlays = Player().object().GetRequired<AdventureOverlays>();
        // The result reads, for example, "sv_bgm_story_evening 0.82 true se_story_birds": the
        // music, the blue part of the light, whether the effect picture is active, then any
        // pictures and sounds. Without a colour adjustment, blue counts as 1.
        std::string left = fmt::format("{} {} {}", Music(), light ? light->colorFilter.b : 1,
                                       overlays.EffectRender->IsActive());
        for (const auto& image : overlays.VFXRender)
            left += image->IsActive() ? " picture" : "";
        // The list of sounds can also contain the music, which is already in the result, so only
        // cues with this prefix are added.
        for (const std::string& cue : PlayingSounds())
            if (cue.starts_with("se_")) left += " " + cue;
        return left;
    }
    Own<FieldStory> story = Make<FieldStory>();
    Task<> played;
};

}

TEST_CASE("if the player taps through a story sequence, the correct music and sounds play afterwards") {
    ClipGame game;
    const std::string before = game.Music();
    const std::string waited = game.ActiveAtMovie(true);
    CHECK(waited == "sv_bgm_story_evening 0.82 true se_story_birds");
    game.Run(game.story->End());
    game.Play(10);
    CHECK(game.Music() == before);
    CHECK_FALSE(EffectsVolume::CombinedEffects().colorAdjustments);
    CHECK(PlayingSounds().size() <= 1);
    // The second run taps through the story and has to leave exactly the same things active as the
    // run that waited for each sequence.
    CHECK(game.ActiveAtMovie(false) == waited);
}

TEST_CASE("a story's next text appears only after the movie has finished") {
    ClipGame game;
    game.ActiveAtMovie(false);
    const auto& films = ClipGame::Player().object().GetRequired<AdventureScriptMovieController>();
    game.Play(2);
    CHECK(films.isPlaying());
    // The first wait has to run out and the second to succeed. The movie therefore keeps the text
    // back for longer than one limit of 4, but not for two.
    CHECK_FALSE(game.PlayUntil([] { return ClipGame::Text() == "つづく。"; }, 4));
    CHECK(game.PlayUntil([] { return ClipGame::Text() == "つづく。"; }, 4));
    // The movie is started again by hand, to check that a tap also stops it while it is playing.
    films.movie_controller->object().SetActive(true);
    films.movie_controller->Play();
    CHECK(films.isPlaying());
    game.Next();
    CHECK_FALSE(films.isPlaying());
}

TEST_CASE("a story can be played from any point of the story's timeline") {
    ClipGame game;
    game.Begin();
    const auto list = Game::Find<AdventureBlockList>()->BlockListTimeLine;
    CHECK(list->Duration() == 9);
    // The second time lies before the first, so this covers a jump back as well as a jump forward.
    for (const auto& [time, text] : {std::pair(3.5f, "四角い、光が見える。"), {1.5f, "あっ！"}}) {
        list->Play(time);
        CHECK(
            game.PlayUntil([&] { return ClipGame::Text() == text && !ClipGame::Player().IsStepping(); }, 3));
    }
    // There must be exactly one, so the two jumps haven't left an additional one behind.
    CHECK(ClipGame::Player().object().GetRequired<AdventureOverlays>().Manpu->Children().size() == 1);
    // After a jump, tapping goes on from the new place in the story.
    game.Next();
    CHECK(ClipGame::Text() == "もう、夕方だ。");
    list->Play(4.5f);
    const auto& layers =
        ClipGame::Player().object().GetRequired<AdventureRenderLayerController>().renderLayers;
    CHECK(game.PlayUntil([&] { return layers.at(1).rawImage->IsActive(); }, 3));
    // The layer's image is active before its fade has ended, so the opacity is read only after
    // some more time.
    game.Play(60);
    CHECK(layers.at(0).rawImage->color.a == 1);
    CHECK(layers.at(1).rawImage->color.a == doctest::Approx(0.5f).epsilon(0.1));
    CHECK(layers.at(1).modelPivot->Children().at(0)->IsActive());
}

TEST_CASE("a story's cameras render at the window's size, also after the window was resized") {
    ClipGame game({.pictures = true, .size = {960, 720}});
    game.Begin();
    Game::Find<AdventureBlockList>()->BlockListTimeLine->Play(4.5f);
    const auto& player = ClipGame::Player().object();
    const auto& layer = player.GetRequired<AdventureRenderLayerController>().renderLayers.at(1);
    const auto& overlays = player.GetRequired<AdventureOverlays>();
    // Both cameras must already be in use, because the loop reads their targets without testing
    // for null.
    REQUIRE(
        game.PlayUntil([&] { return layer.rawImage->IsActive() && overlays.EffectRender->IsActive(); }, 3));
    for (const glm::ivec2 size : {glm::ivec2(960, 720), {1280, 720}}) {
        GraphicsDevice::SetFullScreen(size);
        // The cameras take over the new size while the game runs, not within the call above.
        game.Play(1);
        for (const auto& [camera, image] :
             {std::pair(layer.camera, layer.rawImage), {overlays.EffectCamera, overlays.EffectRender}}) {
            CHECK(camera->target->Size() == size);
            // An image that still showed the target from before the resize would fail here, even
            // if the camera's new target had the right size.
            CHECK(image->sprite.picture == camera->target);
        }
    }
}

// The music of this sequence continues after the story and through the next story. Then the field's music
// returns.
static const AuthoredTemplate left_on("adventure/Sequence_LeftOn", [](SceneObject& root) {
    auto& music = root.Add<SequencePlayer>().AddClip<AdvKeepBgmClip>("Music", 0, 1);
    music._addressableName = "Sound/bgm_story";
    music._awbName = "sv_bgm_story_comic";
    // With this flag, the music outlasts the sequence and the story that started it.
    music._isKeepBgm = true;
});

TEST_CASE("when a story begins, the field's music changes directly to the story's own music") {
    constexpr int evening_story = 90004;
    ClipGame game;
    std::set<std::string> heard = {game.Music()};
    game.played = game.story->Play(evening_story);
    // `insert` reports success only for a cue that wasn't heard before, so the wait ends at the
    // first change. An empty name or some other music in between would also count as a change, and
    // the next check would fail.
    REQUIRE(game.PlayUntil([&] { return heard.insert(game.Music()).second; }));
    CHECK(game.Music().starts_with("sv_bgm_story"));
}

TEST_CASE("music from a story can continue after the story's end and during the next story") {
    ClipGame game;
    const std::string before = game.Music();
    game.Begin();
    // Wait until the story's first block is prepared. Clips can't begin earlier.
    REQUIRE(game.PlayUntil([] { return !ClipGame::Player().IsStepping(); }));
    auto sequence = AuthoredTemplate::Find("adventure/Sequence_LeftOn");
    sequence->Instantiate(ClipGame::Player().object()).GetRequired<SequencePlayer>().Play();
    REQUIRE(game.PlayUntil([] { return ClipGame::Music() == "sv_bgm_story_comic"; }));
    game.Run(game.story->End());
    game.Play(5);
    CHECK(ClipGame::Music() == "sv_bgm_story_comic");
    // The next story keeps the music too. Only the end of that second story brings the field's
    // music back.
    game.Begin();
    CHECK(ClipGame::Music() == "sv_bgm_story_comic");
    game.Run(game.story->End());
    game.Play(5);
    CHECK(ClipGame::Music() == before);
}

TEST_CASE("field characters that were hidden during a story are visible again after the story") {
    ClipGame game;
    const auto seen = [&] {
        int count = 0;
        for (const ObjectGroup group :
             {ObjectGroup::None, ObjectGroup::Player, ObjectGroup::Enemy, ObjectGroup::Neutral})
            for (const auto& object : game.objects.GetObjectGroup(group))
                count += object->IsActive();
        return count;
    };
    // With a second player character active, the count also covers characters other than the
    // leading one. This has to happen before `all` is taken.
    game.objects.GetObjectGroup(ObjectGroup::Player).at(1)->object().SetActive(true);
    const int all = seen();
    // `clip_story` hides the field's characters when the story begins. `remembered_summer` doesn't: there,
    // only the clips below hide the characters.
    constexpr int remembered_summer = 90021;
    for (const int script_id : {clip_story, remembered_summer}) {
        CAPTURE(script_id);
        game.Begin(script_id);
        // The first clip has to show the characters, even where the story has hidden them, and the
        // second hides them. So they are hidden when the story ends, and the last check sees
        // whether the end restores them.
        for (const bool active : {true, false}) {
            auto& sequence = ClipGame::Player().object().AddChild("Scene").Add<SequencePlayer>();
            sequence.AddClip<PlayableCharacterClip_Active>("Field", 0, 0.1f).active = active;
            sequence.Play();
            game.Play(10);
            CHECK(seen() == (active ? all : 0));
        }
        game.Run(game.story->End());
        game.Play(5);
        CHECK(seen() == all);
    }
}
