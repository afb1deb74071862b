#include "engine/core/Object.h"

#include "engine/core/ClassName.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

// Destroyed objects that no Hold keeps in memory any more. Reclaim() deletes them.
std::vector<Object*>& Graveyard() {
    static auto* objects = new std::vector<Object*>;
    return *objects;
}

}

Object::~Object() {
    if (holds_ != 0) {
        log::Error("{} was deleted while a coroutine or an owner holds it; create it with Make",
                   typeid(*this).name());
        std::abort();
    }
    if (!life_) return;
    life_->alive = false;
    if (--life_->refs == 0) delete life_;
}

std::string Object::DebugName() const { return ClassName(*this); }

Life* Object::ShareLife() const {
    if (!life_) {
        life_ = new Life;
        life_->alive = !destroyed_;
    }
    ++life_->refs;
    return life_;
}

void Object::Destroy(Object* object) {
    if (object->destroyed_) return;
    object->OnDestroyed();
    object->destroyed_ = true;
    if (object->life_) object->life_->alive = false;
}

void Hold::Release() {
    Object* object = std::exchange(object_, nullptr);
    if (!object || --object->holds_ != 0 || !object->destroyed_ || object->buried_) return;
    object->buried_ = true;
    Graveyard().push_back(object);
}

void Reclaim() {
    // Freeing one object may release others, which are then added to the list.
    while (!Graveyard().empty())
        for (Object* object : std::exchange(Graveyard(), {})) {
            object->buried_ = false;
            // Keep the object if one of its coroutines has started since the object was added to the list.
            // When that coroutine ends, the object is added again.
            if (object->holds_ == 0) delete object;
        }
}

void ThrowDeadReference(const std::type_info& type, bool wasSet) {
    throw DeadReference("{} {}", ClassName(type), wasSet ? "was used after it was destroyed" : "is not set");
}

}
