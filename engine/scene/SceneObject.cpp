/*
 * Keeps trees of objects and runs the hooks of their behaviours as these become active or go away.
 * Adding, moving and switching objects all lead to UpdateActive, which passes the state down the
 * tree, to an object's behaviours before its children. Remove only queues; RunRemovals later calls
 * Retire, so that OnDisable and OnRemove run while the tree is still whole, and then gives up
 * ownership. The searches by class go through Cast.
 */
#include "engine/scene/SceneObject.h"

#include "engine/async/Async.h"
#include "engine/core/CatchAndLog.h"
#include "engine/core/ClassName.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/scene/FrameList.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

struct Removals {
    std::vector<Ref<SceneObject>> objects;
    std::vector<Ref<Behaviour>> behaviours;
};

RunLocal<Removals> removals;

// Does the same as `test`, which uses dynamic_cast and is too slow for every frame. Remembers the offset of
// the wanted class within the object, which is the same in all objects of the same type.
void* Cast(FoundBehaviour::Tester test, Behaviour* behaviour) {
    // One slot of the table. An empty `place` records that the type doesn't match, so failed
    // searches are remembered too.
    struct Known {
        const std::type_info* type = nullptr;
        FoundBehaviour::Tester test = nullptr;
        std::optional<ptrdiff_t> place;
    };
    thread_local std::array<Known, 1024> all;
    const std::type_info* type = &typeid(*behaviour);
    // Two pairs of type and test may share a slot. The later one then overwrites the earlier,
    // which costs another dynamic_cast but gives no wrong result, as both parts are compared.
    Known& known = all[(size_t(type) / 16 + size_t(test) / 16) % all.size()];
    char* begin = reinterpret_cast<char*>(behaviour);
    if (known.type != type || known.test != test) {
        void* target = test(behaviour);
        known = {type, test, target ? std::optional(static_cast<char*>(target) - begin) : std::nullopt};
    }
    return known.place ? begin + *known.place : nullptr;
}

// When the delay ends, the object joins the normal queue, so it goes with the next RunRemovals and
// not in the middle of other work.
Task<> RemoveLater(Ref<SceneObject> object, double seconds) {
    co_await Delay(seconds, {}, TimeKind::Scaled);
    SceneObject::Remove(object.Get());
}

}

Transform& Behaviour::transform() const { return object().transform; }

std::string Behaviour::DebugName() const {
    return IsDestroyed() ? ClassName(*this) : fmt::format("{} ({})", ClassName(*this), object_->name);
}

void Behaviour::SetEnabled(bool enabled) {
    enabled_ = enabled;
    UpdateActive();
}

// OnCreate runs as soon as the object is active, even if the behaviour itself is disabled. The
// flags are set before the hooks are called, so a hook that leads back here isn't called twice.
void Behaviour::UpdateActive() {
    if (object_->active_ && !created_) {
        created_ = true;
        GetFrameList().Add(*this);
        CatchAndLog(*this, [&] { OnCreate(); });
    }
    // Work this out after OnCreate, which may have disabled the behaviour or its object.
    bool active = object_->active_ && enabled_ && !IsDestroyed();
    if (active == active_) return;
    active_ = active;
    if (active) GetFrameList().QueueOnStart(*this);
    CatchAndLog(*this, [&] { active ? OnEnable() : OnDisable(); });
}

// Calls OnDisable only for an active behaviour, and OnRemove only for one that was created. As the
// flags are cleared, a later call, such as the one from OnDestroyed, doesn't repeat the hooks.
void Behaviour::Retire() {
    GetFrameList().MarkRetired();
    if (std::exchange(active_, false)) CatchAndLog(*this, [&] { OnDisable(); });
    if (std::exchange(created_, false)) CatchAndLog(*this, [&] { OnRemove(); });
}

SceneObject::SceneObject(std::string name) : name(std::move(name)), transform(*this) {}

SceneObject& SceneObject::AddChild(std::string name) { return AddChild(Make<SceneObject>(std::move(name))); }

SceneObject& SceneObject::AddChild(Own<SceneObject> child) {
    SceneObject& added = *child;
    if (IsDestroyed()) throw Error("{} was added to {}, which is destroyed", added.name, name);
    added.parent_ = this;
    children_.push_back(std::move(child));
    added.transform.dirty_ = false;
    added.transform.MarkChanged();
    added.UpdateActive();
    return added;
}

// Takes the object out of its parent or scene and hands its ownership to the caller. The object
// must have one of the two. `active_` stays as it is, so an object that moves between two active
// places gets no OnDisable or OnEnable.
Own<SceneObject> SceneObject::Detach() {
    auto& siblings = parent_ ? parent_->children_ : scene_->roots_;
    auto at = std::ranges::find(siblings, this, &Own<SceneObject>::Get);
    Own<SceneObject> self = std::move(*at);
    siblings.erase(at);
    parent_ = nullptr;
    scene_ = nullptr;
    return self;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace) {
    if (parent == parent_) return;
    for (SceneObject* above = parent; above; above = above->parent_)
        if (above == this)
            throw Error("{} can't become a child of {}, which is below it", name, parent->name);
    // Read the scene and the world place now, as Detach clears the links to the parent and the
    // scene.
    Scene* home = scene();
    if (!parent && !home) throw Error("{} is in no scene", name);
    glm::vec3 position = transform.Position();
    glm::quat rotation = transform.Rotation();
    Own<SceneObject> self = Detach();
    if (parent)
        parent->AddChild(std::move(self));
    else
        home->Add(std::move(self));
    if (!keepWorldPlace) return;
    transform.SetPosition(position);
    transform.SetRotation(rotation);
}

int SceneObject::SiblingIndex() const {
    auto& siblings = parent_ ? parent_->children_ : scene_->roots_;
    return int(std::ranges::find(siblings, this, &Own<SceneObject>::Get) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = parent_ ? parent_->children_ : scene_->roots_;
    auto from = siblings.begin() + SiblingIndex();
    auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
    // In A B C D, moving A to index 2 gives B C A D, and moving D to index 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

SceneObject* SceneObject::Find(std::string_view path) const { return FindIn(children_, path); }

// A match that starts at this level wins over one further down. The rest of a path is searched at
// all levels below the match, so "Window/Close" also finds Window/Buttons/Close.
SceneObject* SceneObject::FindIn(const std::vector<Own<SceneObject>>& objects, std::string_view path) {
    size_t slash = path.find('/');
    for (auto& object : objects) {
        if (object->name != path.substr(0, slash)) continue;
        if (slash == std::string_view::npos) return object.Get();
        if (SceneObject* found = object->Find(path.substr(slash + 1))) return found;
    }
    for (auto& object : objects)
        if (SceneObject* found = object->Find(path)) return found;
    return nullptr;
}

Scene* SceneObject::scene() const {
    const SceneObject* root = this;
    while (root->parent_)
        root = root->parent_;
    return root->scene_;
}

void SceneObject::SetActive(bool active) {
    activeSelf_ = active;
    UpdateActive();
}

void SceneObject::UpdateActive() {
    bool above = parent_ ? parent_->active_ : scene_ && scene_->running_;
    bool active = activeSelf_ && above && !IsDestroyed();
    // Below an inactive object everything is inactive already, so there is nothing to pass on.
    if (!active && !active_) return;
    active_ = active;
    // Use indexes, as OnEnable and other hooks may add to both lists. Stop if a hook has activated or
    // deactivated the object itself.
    for (size_t i = 0; i < behaviours_.size() && active_ == active; ++i)
        behaviours_[i]->UpdateActive();
    for (size_t i = 0; i < children_.size() && active_ == active; ++i)
        children_[i]->UpdateActive();
}

void SceneObject::Attach(Own<Behaviour> behaviour, bool hasFrame, bool hasLateFrame) {
    if (IsDestroyed()) throw Error("{} was added to {}, which is destroyed", ClassName(*behaviour), name);
    Behaviour& added = *behaviour;
    added.object_ = this;
    // FrameList::Add reads these flags once, when the behaviour is created, so set them before
    // UpdateActive.
    added.hasFrame_ = hasFrame;
    added.hasLateFrame_ = hasLateFrame;
    behaviours_.push_back(std::move(behaviour));
    added.UpdateActive();
}

void SceneObject::Retire() {
    // Cleared first, so that behaviours or children that a hook adds here don't become active.
    active_ = false;
    for (size_t i = 0; i < behaviours_.size(); ++i)
        behaviours_[i]->Retire();
    for (size_t i = 0; i < children_.size(); ++i)
        children_[i]->Retire();
}

void SceneObject::OnDestroyed() {
    Retire();
    // Empty the lists before their contents are destroyed, so that destructors don't find half-destroyed
    // lists.
    auto children = std::exchange(children_, {});
    // Locals are destroyed in reverse order, so the behaviours go before the children.
    auto behaviours = std::exchange(behaviours_, {});
}

FoundBehaviour SceneObject::Search(FoundBehaviour::Tester test) const {
    for (auto& behaviour : behaviours_)
        if (void* target = Cast(test, behaviour.Get()); target && !behaviour->IsDestroyed())
            return {behaviour.Get(), target};
    return {};
}

void* SceneObject::SearchRequired(FoundBehaviour::Tester test, const std::type_info& type) const {
    if (void* target = Search(test).target) return target;
    throw Error("{} has no {}", name, ClassName(type));
}

FoundBehaviour SceneObject::SearchParents(FoundBehaviour::Tester test) const {
    for (const SceneObject* object = this; object; object = object->parent_)
        if (FoundBehaviour found = object->Search(test); found.target) return found;
    return {};
}

static void Gather(const SceneObject& from, FoundBehaviour::Tester test, bool inactiveToo,
                   std::vector<FoundBehaviour>& found) {
    // This looks at the object's own switch and not at IsActive, so the search also works in a
    // tree that isn't in a scene yet.
    if (!inactiveToo && !from.ActiveSelf()) return;
    for (auto& behaviour : from.Behaviours())
        if (void* target = Cast(test, behaviour.Get())) found.push_back({behaviour.Get(), target});
    for (auto& child : from.Children())
        Gather(*child, test, inactiveToo, found);
}

std::vector<FoundBehaviour> SceneObject::SearchChildren(FoundBehaviour::Tester test, bool inactiveToo) const {
    std::vector<FoundBehaviour> found;
    Gather(*this, test, inactiveToo, found);
    return found;
}

void SceneObject::Remove(SceneObject* object, double afterSeconds) {
    if (!object) return;
    if (afterSeconds > 0)
        RemoveLater(object, afterSeconds).Forget();
    else
        removals->objects.push_back(object);
}

void SceneObject::Remove(Behaviour* behaviour) {
    if (behaviour) removals->behaviours.push_back(behaviour);
}

void SceneObject::RemoveNow(SceneObject* object) {
    if (!object || object->IsDestroyed() || (!object->parent_ && !object->scene_)) return;
    // The hooks still see the object's parent and scene here. The Own that Detach returns is
    // dropped at once, which destroys the object.
    object->Retire();
    object->Detach();
}

void SceneObject::Visit(const std::function<bool(const SceneObject&)>& visitor) const {
    if (!visitor(*this)) return;
    for (size_t i = 0; i < children_.size(); ++i)
        children_[i]->Visit(visitor);
}

void SceneObject::RunRemovals() {
    // Repeat until nothing is left, as OnDisable and OnRemove may remove further objects.
    while (!removals->objects.empty() || !removals->behaviours.empty()) {
        // A behaviour that a hook removes meanwhile goes into the new list, for the next round of
        // the outer loop.
        for (auto& behaviour : std::exchange(removals->behaviours, {})) {
            if (!behaviour) continue;
            behaviour->Retire();
            auto& siblings = behaviour->object_->behaviours_;
            std::erase_if(siblings, [&](auto& sibling) { return sibling.Get() == behaviour.Get(); });
        }
        for (auto& object : std::exchange(removals->objects, {}))
            RemoveNow(object.Get());
    }
}

}
