/*
 * Compares the player's belongings, written out as text, across a restart. Each run starts a game
 * in a folder of its own, interrupts or completes the request, saves the server's accounts and
 * destroys the game; `ComeBack` then starts another in the same folder. The first two runs supply
 * the two texts that are compared with, `before` and `done`.
 */
#include "tests/support/InterruptedRequest.h"

#include "game/data/SaveDataManager.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"

using namespace solvane;

// Everything that the player owns, with the parties and what their members carry.
static std::string Everything() {
    // Each party and each piece of equipment gets its own line, so that a failed comparison shows
    // just the entry that differs.
    std::string text = fmt::format("{}\nparty {}", Possessions(), PlayerData().user.party_index);
    for (const PartyParameter& party : PlayerData().party) {
        text += fmt::format("\n{}:", party.name);
        for (const PartyStyleParameter& member : party.party_style_parameters) {
            text += fmt::format(" {} [{}] [{}] [", member.style_id, fmt::join(member.equip_instance_ids, " "),
                                fmt::join(member.ability_ids, " "));
            for (const auto& costume : member.costume_datas)
                text += fmt::format(" {}", costume.costumeId);
            text += "]";
        }
    }
    for (const EquipParameter& piece : PlayerData().equipments)
        text += fmt::format("\n{}: {}", piece.instance_id, fmt::join(piece.partyUseStatus, " "));
    return text;
}

std::unique_ptr<Game> ComeBack(const KeptFolder& folder) {
    auto game = std::make_unique<Game>(EngineOptions{.dataFolder = folder.path});
    UseAllMasterContent();
    // Loads what the earlier run saved in the folder before asking for a session, and fetches the
    // player's data only once that request has succeeded.
    SaveDataManager::instance()->Load();
    REQUIRE(Call(*game, NewRequest<ClientAPI::GenerateSessionAPI>()));
    Refresh(*game);
    return game;
}

void CheckInterruptedRequest(const char* path,
                             FunctionRef<std::shared_ptr<Game>(engine::EngineOptions)> begin,
                             FunctionRef<void(Game&)> change) {
    // When the program ends: before the server handles the request, after the reply, or between the two.
    enum class End { Unheard, Answered, Unanswered };
    std::string before, done;
    // The order matters. `Unheard` fills `before` and `Answered` fills `done`; `Unanswered`
    // records nothing and is compared with `done`, because the server has handled its request and
    // the effect must be there after the restart.
    for (const End end : {End::Unheard, End::Answered, End::Unanswered}) {
        CAPTURE(int(end));
        // Declared outside the inner block, so that the files outlive the first game and are there
        // for the second.
        KeptFolder folder;
        {
            const auto game = begin({.dataFolder = folder.path});
            UseAllMasterContent();
            SaveDataManager::instance()->Save();
            // Fetch what the server has added to the new player's data, so that it doesn't count as a change
            // later.
            Refresh(*game);
            // Counted after the refresh, so that only a request that `change` causes ends the wait
            // below.
            const size_t asked = game->server.api.CountRequests(path);
            if (end != End::Answered)
                game->server.api.InjectFault(
                    {.path = path, .cut = 0, .body = end == End::Unheard ? "{}" : ""});
            change(*game);
            REQUIRE(game->Until([&] { return game->server.api.CountRequests(path) > asked; }));
            const auto client = ClientAPI::ClientAPIManager::instance();
            // The count only shows that the server got the request. The answered run also waits
            // until the client has none open, so that `Everything` sees the effect of the reply.
            if (end == End::Answered) REQUIRE(game->Until([&] { return !client->isRequestExist(); }));
            if (end != End::Unanswered) (end == End::Unheard ? before : done) = Everything();
            // Held while the accounts are saved, and released before the game is destroyed, since
            // locals go in reverse order.
            const auto held = game->server.api.LockCalls();
            game->server.accounts.Save();
        }
        const auto later = ComeBack(folder);
        std::stringstream left(end == End::Unheard ? before : done), found(Everything());
        for (std::string had, has; std::getline(left, had) && std::getline(found, has);)
            CHECK(had == has);
    }
    // A request without any effect would pass the comparisons above, so the two texts must differ.
    CHECK(done != before);
}
