/*
 * Builds a playable field without the main scene and drives it frame by frame. The constructor
 * opens the field, fetches its contents from the server and creates the party. After that, time
 * passes through `Play`, on which `Press`, `PlayUntil` and `Fight` are built. Enemies have to be
 * added with `AddEnemies` before `Fight` can start a battle with them.
 */
#include "tests/support/FieldGame.h"

#include "engine/input/Input.h"
#include "engine/navigation/NavMesh.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PartyButtons.h"
#include "game/field/main/PartyPawns.h"
#include "game/net/api/FieldAPI.h"
#include "tests/support/Playground.h"

using namespace engine;
using namespace solvane;

static EventManager& OpenField(Game& game) {
    NewPlayer(game);
    Scene& scene = OpenPlayField();
    scene.Add("NavMesh").Add<NavMesh>().layers = Layers::Mask({"BG"});
    UseCameraRig();
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
    return scene.Add("Events").Add<EventManager>();
}

// `events` is declared first in the class, so `OpenField` runs before the other references are
// taken from their `instance()` functions. Moving `events` down in the class would change that
// order.
FieldGame::FieldGame(EngineOptions options)
    : Game(std::move(options)), events(OpenField(*this)), battle(*BattleManager::instance()),
      objects(*ObjectManager::instance()), hud(*PlayerUI::instance()) {
    Run(battle.battle_data_assessor->LoadAsyncAssets());
    const auto field = Call(*this, NewRequest<ClientAPI::FieldMoveAPI>(2, std::vector<int>()));
    Temp().field_move_parameter.enemyDatas = field->enemyDatas;
    Temp().field_move_parameter.fieldObjects = field->fieldObjects;
    MainUtility::CreatePartyParameter(true);
    // `Forget` lets the buttons load without waiting, whereas `Run` below waits for the pawn.
    hud.party_buttons->ResetPartyButtonData(GameDataAccessor::instance()->game->party).Forget();
    Run(PartyPawns::CreatePartyCharaPawn(0, {0, 0, 0}, {1, 0, 0, 0}));
}

void FieldGame::Play(int frames) {
    for (; frames > 0; --frames) {
        // While an event is running, it has the frame to itself: battle and objects stand still,
        // but the engine steps on. `None` isn't recorded, so `lastSentEvent` keeps the last real
        // request.
        if (const auto event = events.FrameUpdate()) {
            if (*event != MainStateEvent::None) lastSentEvent = *event;
        } else {
            battle.PlayableUpdate(frameSeconds);
            objects.PlayableUpdate(frameSeconds);
        }
        engine.Step(frameSeconds);
    }
}

void FieldGame::Press(const std::string& control) {
    // Takes two frames, one with the control down and one with it up, so that the game sees both
    // changes.
    for (const bool is_down : {true, false}) {
        Input::Set(control, is_down);
        Play();
    }
}

bool FieldGame::PlayUntil(FunctionRef<bool()> condition, double seconds) {
    // The condition is checked before the first frame, so nothing is played if it holds already.
    // At 60 frames per second, the default limit of 20 seconds is about 1200 frames.
    for (const double end = Time::UnscaledNow() + seconds; !condition(); Play())
        if (Time::UnscaledNow() > end) return false;
    return true;
}

SceneObject& FieldGame::AddEnemies(int generate_id, glm::vec3 position) {
    SceneObject& place = Scene::FindOpen("Field")->Add("Place");
    // Set the position before spawning, because the generator receives the object as the place for
    // the group.
    place.transform.SetPosition(position);
    Run(objects.object_generator->CreateObject({generate_id, 1, &place}, {}, false, {}));
    return place;
}

std::vector<Ref<BattleController>> FieldGame::Enemies(int generate_id) const {
    return objects.object_generator->GetCreateObjectController<BattleController>(generate_id);
}

void FieldGame::Fight(int generate_id) {
    // `at(0)` throws if the group hasn't been spawned.
    if (!battle.TargetNotice(Enemies(generate_id).at(0)->GetOwner())) throw Error("the battle was refused");
    if (!PlayUntil([&] { return battle.IsBattleState(); })) throw Error("the battle did not begin");
}
