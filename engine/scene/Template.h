#pragma once

#include "engine/scene/Scene.h"

namespace engine {

// A tree of objects that can be created any number of times. `build` adds everything to the new root.
class Template {
public:
    using Build = std::function<void(SceneObject& root)>;
    Template(std::string name, Build build) : name(std::move(name)), build_(std::move(build)) {}

    const std::string name;
    SceneObject& Instantiate(SceneObject& parent) const;
    SceneObject& Instantiate(Scene& scene) const;
    // An instance of the template that never runs, from which sizes and settings can be read.
    const SceneObject& Prototype() const;

private:
    Own<SceneObject> Make() const;
    Build build_;
    mutable Own<SceneObject> prototype_;
};

// A template whose root has a behaviour of class T.
template <class T> class TemplateOf {
public:
    TemplateOf() = default;
    TemplateOf(std::shared_ptr<const Template> made) : template_(std::move(made)) {}
    TemplateOf(std::string name, Template::Build build)
        : template_(std::make_shared<Template>(std::move(name), std::move(build))) {}

    explicit operator bool() const { return template_ != nullptr; }
    const T* operator->() const { return &Get().Prototype().template GetRequired<T>(); }
    T& Instantiate(SceneObject& parent) const { return Get().Instantiate(parent).template GetRequired<T>(); }

private:
    const Template& Get() const {
        if (!template_) throw Error("a template reference is not set");
        return *template_;
    }
    std::shared_ptr<const Template> template_;
};

// Registers authored content under its asset key:
//     const AuthoredTemplate button("UI/Button", [](SceneObject& root) { … });
struct AuthoredTemplate {
    AuthoredTemplate(std::string_view key, void (*build)(SceneObject& root));
    static std::shared_ptr<const Template> Find(std::string_view key);
};

struct AuthoredScene {
    AuthoredScene(std::string_view key, void (*build)(Scene& scene));
    static void (*Find(std::string_view key))(Scene& scene);
};

}
