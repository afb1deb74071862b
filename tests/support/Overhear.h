#pragma once

#include "tests/support/Call.h"

// What the game sends for the endpoint that `make` gives, as its server gets it.
localserver::ServerRequest Overhear(Game& game, engine::FunctionRef<solvane::ClientAPI::EndpointRef()> make);
