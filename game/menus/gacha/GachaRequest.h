#pragma once

#include "game/menus/gacha/GachaInfo.h"
#include "game/net/api/ClientAPIManager.h"

namespace solvane {

// Sends a request about a gacha to the server. If the request fails, tells the player (with a special text if
// the gacha has ended or changed), loads the player's data again, and returns false.
Task<bool> SendGachaRequest(GachaInfo gacha, ClientAPI::EndpointPtr api);

}
