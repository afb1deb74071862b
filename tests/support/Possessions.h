#pragma once

// Returns a text that lists what the player owns according to the client: everything that the server's
// replies can give or take away.
std::string Possessions();
