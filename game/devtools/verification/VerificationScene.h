#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "game/core/SceneRootBase.h"

namespace solvane {

class CustomButton;
class VerificationTask;

// Measures how long typical content takes to load, and how much memory it needs.
class VerificationScene final : public SceneRootBase {
public:
    // The widgets in the row of a VerificationTask.
    struct Row {
        Ref<SceneObject> object;
        Ref<Label> name, param;
        Ref<CustomButton> enable, disable, minus, plus, action;
    };

    // Objects of this scene, set when the scene is built.
    std::vector<Row> rows;
    Ref<SceneObject> button_group, log, stats;
    Ref<Label> log_text_mesh;
    Ref<Camera> main_camera;
    // The parent of all loaded objects.
    Ref<SceneObject> object_parent;
    Ref<SceneObject> sample;

    VerificationScene();
    ~VerificationScene() override;

    void AddLog(const std::string& in_log);
    // Creates an object from the template `in_name`. Returns null if that template can't be loaded.
    Task<Ref<SceneObject>> LoadAssetObject(const VerificationTask& in_task, std::string in_name);
    void ReleaseAssetObject(const VerificationTask& in_task);

    void PushButton() { Toggle("PushButton", *button_group); }
    void PushLog() { Toggle("PushLog", *log); }
    void PushStats() { Toggle("PushStats", *stats); }

protected:
    void OnStart() override { Begin().Forget(); }
    void OnRemove() override { SetCameraRenderType(Camera::RenderType::Base); }

private:
    Task<> Begin();
    void Bind(const Row& row, VerificationTask& task);
    void Toggle(const char* what, SceneObject& shown);
    // Sets the type of the UI's camera. Overlay draws the UI over this scene's picture. Base is for scenes in
    // which no other camera draws.
    void SetCameraRenderType(Camera::RenderType in_render_type);

    static constexpr size_t log_max = 22;
    std::deque<std::string> log_list;
    std::vector<Own<VerificationTask>> verification_task;
    std::vector<std::pair<std::string, Ref<SceneObject>>> loaded_objects;
};

}
