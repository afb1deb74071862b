/*
 * Plays a story in the field and takes a picture at a chosen second of each of its sequences. The
 * story runs as a task beside this code, which steps the game, waits for the right moment and then
 * asks for the next script. The calls to `take` must therefore follow the order of the story.
 */
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureScriptMovieController.h"
#include "game/adventure/player/AdventureTimeline.h"
#include "game/field/events/FieldStory.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "tests/support/ClipStory.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

// The moments of a story's sequences.
static const Exhibit clips("clips-of-stories", [](Gallery& gallery) {
    if (gallery.visit) return;
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent(
        {"FieldMaster", "AdventureBGImageMaster", "AdventureStillMaster", "AdventureMovieMaster"});
    UseClipStory();
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    auto story = Make<FieldStory>();
    // Not awaited, because it is the loop of waits and pictures below that moves the story on.
    const Task<> played = story->Play(clip_story);
    const auto eye = hud->camera_controller->main_camera;
    eye->SetEnabled(false);
    // Looks the manager up on each call, since it doesn't exist yet when the story starts.
    const auto manager = [] { return AdventureManager::instance(); };
    game.Until([&] { return manager() && manager()->CurrentBlockData(); });
    const auto player = manager()->adventureSceneController;
    const SceneObject& parts = player->object();
    // At the moment of its sequence that tells most.
    const auto take = [&](const char* name, float seconds) {
        game.Until([&] { return !player->IsStepping() && !player->IsBlockRunning(); });
        // Also ends when there is no sequence or it has stopped, so a sequence shorter than
        // `seconds` can't hold the wait. The player is asked for its sequence each time, because a
        // script can replace it.
        game.Until([&] {
            const auto sequence = parts.Need<AdventureTimeline>().timelinePlayer;
            return !sequence || !sequence->IsPlaying() || sequence->Elapsed() >= seconds;
        });
        eye->SetEnabled(true);
        gallery.Take(name);
        eye->SetEnabled(false);
        player->NextScript(true);
        // Lets the next script begin, so that the next call doesn't take the finished one for its
        // own.
        game.Frames(2);
    };
    take("morning", 3);
    take("surprise", 0.3f);
    take("evening", 4);
    take("frame", 1.8f);
    take("vanish", 1.3f);
    take("remember", 1.3f);
    const auto& films = parts.Need<AdventureScriptMovieController>();
    // Waits on the film's own clock, so `take` gets 0 seconds.
    game.Until([&] { return films.movie_controller->Seconds() > 1; });
    take("film", 0);
    eye->SetEnabled(true);
    game.Run(story->End());
});
