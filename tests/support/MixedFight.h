#pragma once

#include <cstdint>
#include <string>

// One to four members of the party against one to six enemies, drawn from a seed. All act by themselves until one
// side has fallen, and then everything is cleared away. Answers with what went wrong, and nothing when all went
// well: somebody who neither fights nor falls, or something that is left over.
std::string FightOut(uint64_t seed);
