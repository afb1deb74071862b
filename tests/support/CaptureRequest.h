#pragma once

#include "tests/support/Call.h"

// Sends the request of the endpoint that `make` creates, and returns the request as the server receives it.
localserver::ServerRequest CaptureRequest(Game& game,
                                          engine::FunctionRef<solvane::ClientAPI::EndpointPtr()> make);
