#include "engine/core/Global.h"

namespace engine {
namespace {

std::vector<GlobalBase*>& Globals() {
    static auto* globals = new std::vector<GlobalBase*>;
    return *globals;
}

}

GlobalBase::GlobalBase() { Globals().push_back(this); }

GlobalBase::~GlobalBase() { std::erase(Globals(), this); }

void ResetGlobals() {
    auto globals = Globals();
    for (auto global = globals.rbegin(); global != globals.rend(); ++global)
        (*global)->Reset();
}

}
