/*
 * Registers the first living instance; a later one is only logged, and stays unregistered.
 */
#include "game/core/SingletonBehaviour.h"

void SingletonBase::Register(Registered& registered) {
    if (!*registered)
        *registered = this;
    else
        log::Error("{}: new instance {}, current instance {}", ClassName(*this), object().name,
                   (*registered)->object().name);
}
