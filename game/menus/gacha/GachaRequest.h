#pragma once

#include "game/menus/gacha/GachaInfo.h"
#include "game/net/api/ClientAPIManager.h"

namespace solvane {

// Asks the server for something of a gacha. False when there is no answer: the player has then been told, in
// plain words when the gacha has ended meanwhile, and his data is as the server has it.
Task<bool> AskOfGacha(GachaInfo gacha, ClientAPI::EndpointRef api);

}
