#pragma once

#include "game/menus/gacha/GachaInfo.h"
#include "game/net/api/ClientAPIManager.h"

namespace solvane {

// Sends a request about a gacha to the server. Returns false if it fails. In that case the player has seen an
// error message, which also tells if the gacha has ended or changed, and the player's data has been loaded
// again.
Task<bool> SendGachaRequest(GachaInfo gacha, ClientAPI::EndpointPtr api);

}
