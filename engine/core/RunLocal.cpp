#include "engine/core/RunLocal.h"

namespace engine {
namespace {

// Destroyed RunLocals are replaced by null, so that the others keep their indexes.
std::vector<RunLocalBase*>& RunLocals() {
    static auto* all = new std::vector<RunLocalBase*>;
    return *all;
}

}

RunLocalBase::RunLocalBase() { RunLocals().push_back(this); }

RunLocalBase::~RunLocalBase() { std::ranges::replace(RunLocals(), this, nullptr); }

void ResetRunLocals() {
    for (size_t i = RunLocals().size(); i-- > 0;)
        if (RunLocalBase* value = RunLocals()[i]) {
            // The old value's destructor may use this RunLocal, so put the new value in place before the old
            // value is freed.
            std::shared_ptr<void> other = value->New();
            value->value_.swap(other);
        }
}

void RunLocalValues::Exchange() {
    // Use an index, as creating a value may register another RunLocal, which makes the list longer.
    for (size_t i = 0; i < RunLocals().size(); ++i) {
        if (i == values_.size()) values_.emplace_back();
        if (RunLocals()[i] && !values_[i]) values_[i] = RunLocals()[i]->New();
    }
    for (size_t i = 0; i < values_.size(); ++i)
        if (RunLocals()[i]) RunLocals()[i]->value_.swap(values_[i]);
}

}
