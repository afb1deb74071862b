/*
 * Shuffles a list in place with the Fisher-Yates method; empty lists are left alone.
 */
#pragma once

#include "engine/core/Random.h"

namespace solvane::ShuffleExtensions {

// Every order is equally likely.
template <class List> void Shuffle(List& list) {
    for (int last = int(list.size()) - 1; last > 0; --last)
        std::swap(list[size_t(last)], list[size_t(Random::Below(last + 1))]);
}

}
