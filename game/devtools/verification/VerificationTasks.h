#pragma once

#include "engine/assets/Assets.h"
#include "game/devtools/verification/VerificationScene.h"

namespace solvane {

class ModelGenerator;

// Something that the verification scene measures. Each task has a row in the scene's list.
class VerificationTask : public Object {
public:
    explicit VerificationTask(VerificationScene& owner) : owner(&owner) {}

    virtual std::string GetName() const = 0;
    // The buttons "enable" and "disable" in the task's row call these two functions.
    virtual void Inspection();
    virtual Task<> CleanUp() = 0;
    // The button "action" in the task's row calls this function with a number from 0 to 99.
    // ActionParamString says what the number means.
    virtual Task<> Action(int in_param) = 0;
    virtual std::string ActionParamString(int in_param) const { return std::to_string(in_param); }

    // Returns all tasks, in the order in which VerificationScene lists them.
    static std::vector<Own<VerificationTask>> All(VerificationScene& owner);

protected:
    void Log(const std::string& line) const { owner->AddLog(line); }
    void LogMemory(const std::string& what) const;
    // Places the object beside the previous one, in rows of ten.
    void Place(SceneObject& object);

    Ref<VerificationScene> owner;
    int count = 0;
};

// Loads several copies of the same character.
class VerificationTaskCharacter : public VerificationTask {
public:
    using VerificationTask::VerificationTask;
    std::string GetName() const override { return "character"; }
    Task<> CleanUp() override;
    Task<> Action(int in_param) override;
    std::string ActionParamString(int in_param) const override;

protected:
    virtual const char* Key() const { return "Enemy/Deputy"; }
};

class VerificationBgChara final : public VerificationTaskCharacter {
public:
    using VerificationTaskCharacter::VerificationTaskCharacter;
    std::string GetName() const override { return "bg chara"; }

private:
    const char* Key() const override { return "Npc/women_01"; }
};

class VerificationTaskMap final : public VerificationTask {
public:
    using VerificationTask::VerificationTask;
    ~VerificationTaskMap() override { field_scene_instance.Unload().Forget(); }
    std::string GetName() const override { return "map"; }
    void Inspection() override {}
    Task<> CleanUp() override;
    Task<> Action(int in_param) override;
    std::string ActionParamString(int in_param) const override;

private:
    Task<> Unload();

    SceneHandle field_scene_instance;
};

// Shows a character that is assembled from the parts of its costume.
class VerificationTaskParts final : public VerificationTask {
public:
    explicit VerificationTaskParts(VerificationScene& owner);
    ~VerificationTaskParts() override;
    std::string GetName() const override { return "parts"; }
    Task<> CleanUp() override;
    Task<> Action(int in_param) override;
    std::string ActionParamString(int in_param) const override;

private:
    std::vector<Ref<SceneObject>> created_objects;
    std::vector<Own<ModelGenerator>> model_generators;
};

class VerificationTaskDLSize final : public VerificationTask {
public:
    using VerificationTask::VerificationTask;
    std::string GetName() const override { return "dlsize"; }
    void Inspection() override;
    Task<> CleanUp() override;
    Task<> Action(int in_param) override;
};

}
