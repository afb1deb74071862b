#include "tests/support/CoopQuest.h"

#include "engine/sessions/Transport.h"
#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/coop/MultiBattleUpdateEvent.h"
#include "game/battle/rules/coop/ReinforcementMCCreateEnemyComponent.h"
#include "game/core/SceneManager.h"
#include "game/field/main/PartyPawns.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"

using namespace engine;
using namespace solvane;
using namespace solvane::ClientAPI;

// On his own server each player is the host of a team.
static void EnterQuest(FieldGame& game, int quest_id) {
    const std::string user = game.server.accounts.OfSession(PlayerData().web.session_token).userId;
    const auto key =
        Call(game, Asking<MultiCoopCreateCoopKeyApi>(quest_id, CoopPartyData{.hostUser = {user}}));
    if (!key || !Call(game, Asking<MultiCoopQuestStartApi>(quest_id, key->coopKey, "room")))
        throw Error("the quest did not begin");
    GameDataAccessor::instance()->game->quest_id = quest_id;
    GameDataAccessor::instance()->game->multiplay2 = true;
}

static void UseCoopContent() {
    UseMasterContent({"MultiCoopQuestMaster", "MultiCoopEnemyGroupMaster", "MultiCoopEnemyPointMaster",
                      "MultiCoopRankIconMaster", "OccurrencesEnemyPointMaster", "ItemMaster",
                      "PlayerRankMaster"});
    SetMasterRows(
        "OccurrencesPointMaster",
        "occurrencesPointId,fieldId,xCoordinate,yCoordinate,zCoordinate\n201,2,0,0,5\n202,2,-4,0,5\n");
}

CoopQuest::CoopQuest(int players, const char* place, int quest_id) {
    for (int i = 0; i < players; ++i) {
        FieldGame& game = *games.emplace_back(std::make_unique<FieldGame>());
        UseCoopContent();
        EnterQuest(game, quest_id);
        PlayerData().user.user_id = fmt::format("player{}", i);
        places.push_back(&AuthoredTemplate::Find(place)->Instantiate(*Scene::FindOpen("Field")));
    }
    std::string session;
    for (size_t i = 0; i < games.size(); ++i) {
        (*this)[i];
        if (i == 0)
            MultiManager::instance()->CreateSession("lobby", {}, players, {});
        else
            MultiManager::instance()->JoinSession("lobby", session, {});
        const auto isThere = [&] {
            (*this)[i];
            if (!MultiManager::instance()->GetRoom()) return false;
            return bool(Room(0).GetMultiPlayer(fmt::format("player{}", i)));
        };
        if (!Until(isThere)) throw Error("player {} did not get into the room", i);
        (*this)[0];
        session = MultiManager::instance()->GetSessionInfo()->name;
    }
    Step();
    (*this)[0];
    MultiManager::instance()->GameStart();
    AddPlayers();
}

// Everybody's party is the same: one character of each player.
void CoopQuest::AddPlayers() {
    std::vector<Task<Ref<PlayerController>>> parties;
    for (size_t i = 0; i < games.size(); ++i) {
        (*this)[i].objects.DeleteObject(ObjectGroup::Player);
        auto& party = GameDataAccessor::instance()->game->party;
        party.resize(games.size());
        for (size_t j = 0; j < party.size(); ++j)
            party[j]->user_id = fmt::format("player{}", j);
        parties.push_back(PartyPawns::CreatePartyCharaPawn(int(i), {0, 0, 0}, {1, 0, 0, 0}));
    }
    const auto areThere = [&] {
        return std::ranges::all_of(parties, [](const auto& party) { return party.IsDone(); });
    };
    if (!Until(areThere)) throw Error("the players have no characters");
}

FieldGame& CoopQuest::operator[](size_t index) {
    FieldGame& game = *games.at(index);
    game.engine.MakeCurrent();
    return game;
}

MultiRoom& CoopQuest::Room(size_t index) {
    (*this)[index];
    return *MultiManager::instance()->GetRoom();
}

void CoopQuest::Step() {
    for (size_t i = 0; i < games.size(); ++i)
        (*this)[i].Play();
}

bool CoopQuest::Until(FunctionRef<bool()> condition, double seconds) {
    for (int frames = int(seconds * 60); !condition(); --frames) {
        if (frames <= 0) return false;
        Step();
    }
    return true;
}

void CoopQuest::Begin() {
    for (size_t i = 0; i < games.size(); ++i) {
        Room(i).wave_list = {{1, {{201, 50003}}}, {2, {{202, 50002}}}};
        games[i]->events.CreateEvent<Battle::MultiBattleUpdateEvent>(EventData("MultiBattleUpdateEvent"));
        if (const auto waves = places[i]->Get<Battle::BattleContext::ReinforcementMCCreateEnemyComponent>())
            waves->default_add_enemy_time = 1;
        places[i]->Need<BattleContextComponent>().StartBattle({}).Forget();
    }
}

Ref<BattleController> CoopQuest::Boss() {
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<MultiplayEnemyController>(ObjectGroup::Enemy))
        if (enemy->GetEnemyType() == EnemyController::EnemyType::Boss) return enemy;
    throw Error("there is no boss");
}

void CoopQuest::BeatBoss() {
    (*this)[0];
    const auto boss = Boss();
    boss->GetBattleParameter()->current_hp_gauge = 1;
    boss->ReceiveCurrentHPCalculation(1000000, 0);
}

void CoopQuest::CloseResult(size_t index) {
    MultiQuestResultPopup* popup = nullptr;
    const auto isOpen = [&] {
        (*this)[index];
        popup = Game::Find<MultiQuestResultPopup>();
        return popup && !popup->IsOpening();
    };
    if (!Until(isOpen)) throw Error("player {} sees no result", index);
    if (popup->_skipButton->IsActive()) (*this)[index].fingers.Click(*popup->_skipButton);
    if (!Until([&] { return popup->_closeButton->IsActive(); })) throw Error("the result can't be closed");
    (*this)[index].fingers.Click(*popup->_closeButton);
}

void CoopQuest::Disturb(size_t index, const RemoteCallBase& call, int times) {
    // How a call begins on the wire.
    constexpr uint32_t kind = 7;
    const auto object = uint32_t(call.owner().networkedObject().Id());
    const auto number = uint32_t(call.Number());
    (*this)[index];
    Transport::SetFilter([=](Transport::Event event) {
        const auto& words = event.words;
        const bool isIt = words.size() > 3 && words[0] == kind && words[1] == object && words[3] == number;
        return std::vector(size_t(isIt ? times : 1), event);
    });
}

bool CoopQuest::IsInLobby(size_t index) {
    (*this)[index];
    return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
           SceneManager::Scene::MULTI_COOP;
}
