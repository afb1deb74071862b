#include "engine/core/Global.h"

namespace engine {
namespace {

// Destroyed Globals are replaced by null, so that the others keep their indexes.
std::vector<GlobalBase*>& Globals() {
    static auto* globals = new std::vector<GlobalBase*>;
    return *globals;
}

}

GlobalBase::GlobalBase() { Globals().push_back(this); }

GlobalBase::~GlobalBase() { std::ranges::replace(Globals(), this, nullptr); }

void ResetGlobals() {
    for (size_t i = Globals().size(); i-- > 0;)
        if (GlobalBase* global = Globals()[i]) {
            // Free the old value only after the new one is in place, as its destructor may use this Global.
            std::shared_ptr<void> other = global->New();
            global->value_.swap(other);
        }
}

void GlobalValues::Exchange() {
    // Creating a value may register another Global, which makes the list longer.
    for (size_t i = 0; i < Globals().size(); ++i) {
        if (i == values_.size()) values_.emplace_back();
        if (Globals()[i] && !values_[i]) values_[i] = Globals()[i]->New();
    }
    for (size_t i = 0; i < values_.size(); ++i)
        if (Globals()[i]) Globals()[i]->value_.swap(values_[i]);
}

}
