#include "engine/core/Global.h"

namespace engine {
namespace {

// Null where one is gone, so that the others keep their places.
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
            // The old value goes only after the new one is in place: its destructor may look here.
            std::shared_ptr<void> other = global->New();
            global->value_.swap(other);
        }
}

void GlobalValues::Exchange() {
    // A value may need a Global that nobody has used before.
    for (size_t i = 0; i < Globals().size(); ++i) {
        if (i == values_.size()) values_.emplace_back();
        if (Globals()[i] && !values_[i]) values_[i] = Globals()[i]->New();
    }
    for (size_t i = 0; i < values_.size(); ++i)
        if (Globals()[i]) Globals()[i]->value_.swap(values_[i]);
}

}
