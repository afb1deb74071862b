#include "engine/animation/Sequence.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "game/battle/control/PlayerController.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/ui/DemoControls.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

// Takes a picture of the cutscene every 12 seconds, or with `SECONDS=2` every 2 seconds.
static const Exhibit cutScene("cut-scene", [](Gallery& gallery) {
    if (gallery.visit) return;
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster"});
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = 1003;
    data->system->current_quest = {{1003, int(QuestTypes::Main), 1, 0}};
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    WaitForField(game);
    const auto sequence = [] {
        const auto* view = Game::Find<DemoCameraController>();
        return view ? view->object().GetInParents<SequencePlayer>() : nullptr;
    };
    // Let the player go to the character who waits at the quest's place, and talk to that character.
    const bool begins = game.Until(
        [&] {
            const auto* place = Game::Find<QuestEventObject>();
            if (place && !EventManager::instance()->CheckEvent())
                PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(
                    place->transform().Position());
            const auto begins = [&] { return sequence() && sequence()->IsPlaying(); };
            // Stop pressing as soon as the cutscene plays: another press would skip its opening.
            for (const bool pressed : {true, false}) {
                Input::Set("<Keyboard>/enter", pressed && !begins());
                for (int i = 0; i < 10 && !begins(); ++i)
                    game.StepFrames(1);
            }
            return begins();
        },
        30);
    if (!begins) throw Error("the scene did not begin");
    const char* wanted = std::getenv("SECONDS");
    const float step = wanted ? float(std::atof(wanted)) : 12;
    for (float time = step; sequence() && time < sequence()->Duration(); time += step) {
        // Gallery::Take lets one second pass before the picture.
        sequence()->SkipTo(time - 1);
        gallery.Take(fmt::format("{:02.0f}", time));
    }
    data->game->quest_id = 0;
    data->system->current_quest.clear();
});
