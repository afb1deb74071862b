/*
 * Creates the verification tasks once the system root is ready, and connects each one to a row of
 * buttons through which the developer runs it. The tasks call back into the scene to write log
 * lines and to create objects, which are remembered under the task's name until that task releases
 * them. The UI's camera is stacked on the scene's camera meanwhile.
 */
#include "game/devtools/verification/VerificationScene.h"

#include "game/core/UIManager.h"
#include "game/devtools/verification/VerificationTasks.h"

namespace solvane {

VerificationScene::VerificationScene() = default;
VerificationScene::~VerificationScene() = default;

Task<> VerificationScene::Begin() {
    co_await SystemRootInitializeTask();
    verification_task = VerificationTask::All(*this);
    // Tasks and rows are matched by index. `at` throws if the scene was built with fewer rows than
    // there are tasks.
    for (size_t i = 0; i < verification_task.size(); ++i)
        Bind(rows.at(i), *verification_task[i]);
    SetCameraRenderType(Camera::RenderType::Overlay);
}

void VerificationScene::Bind(const Row& row, VerificationTask& task) {
    row.name->text = task.GetName();
    // The handlers below outlive this call and must see the same number, so they share it through
    // this pointer.
    const auto param = std::make_shared<int>(0);
    const auto set = [&task, param, text = row.param](int value) {
        *param = std::clamp(value, 0, 99);
        text->text = task.ActionParamString(*param);
    };
    set(0);
    // The task is also passed as the first member of each handler, beside the function that uses
    // it.
    row.enable->AddClickEvent({&task, [&task] { task.Inspection(); }});
    row.disable->AddClickEvent({&task, [&task] { task.CleanUp().Forget(); }});
    row.minus->AddClickEvent({&task, [set, param] { set(*param - 1); }});
    row.plus->AddClickEvent({&task, [set, param] { set(*param + 1); }});
    row.action->AddClickEvent({&task, [&task, param] { task.Action(*param).Forget(); }});
}

void VerificationScene::SetCameraRenderType(Camera::RenderType in_render_type) {
    const auto ui = UIManager::instance();
    if (!ui) return;
    ui->uiCamera()->renderType = in_render_type;
    if (!main_camera) return;
    // Clearing first keeps the UI's camera from being stacked twice when Overlay is set again.
    main_camera->stack.clear();
    if (in_render_type == Camera::RenderType::Overlay) main_camera->stack.push_back(ui->uiCamera());
}

void VerificationScene::AddLog(const std::string& in_log) {
    log_list.push_back(in_log);
    // The 23rd line pushes out the oldest one, so the label never shows more than 22.
    if (log_list.size() > log_max) log_list.pop_front();
    std::string text;
    for (const std::string& line : log_list)
        text += line + "\n";
    log_text_mesh->text = text;
}

void VerificationScene::Toggle(const char* what, SceneObject& shown) {
    shown.SetActive(!shown.ActiveSelf());
    const std::string line = fmt::format("{} ⇒ {}", what, shown.ActiveSelf() ? "True" : "False");
    log::Info("{}", line);
    AddLog(line);
}

Task<Ref<SceneObject>> VerificationScene::LoadAssetObject(const VerificationTask& in_task,
                                                          std::string in_name) {
    // Copied before the first wait, so that the code after it doesn't need the task any more.
    const std::string name = in_task.GetName();
    try {
        const auto made = co_await LoadAsset<Template>(in_name).WhenLoaded();
        const Ref<SceneObject> object = &made->Instantiate(*object_parent);
        // Registered before the wait below, so that a release during that frame finds the object
        // too. The reference is then null, and the caller gets null.
        loaded_objects.emplace_back(name, object);
        // Some objects hide themselves in their first frame, so show the object after that.
        co_await NextFrame();
        if (object) object->SetActive(true);
        co_return object;
    } catch (const DeadReference&) {
        // Passed on to the caller instead of being logged as a failed load.
        throw;
    } catch (const Error& error) {
        log::Error("Asset:{}⇒Key=[{}] {}", name, in_name, error.what());
        co_return nullptr;
    }
}

void VerificationScene::ReleaseAssetObject(const VerificationTask& in_task) {
    for (const auto& [name, object] : loaded_objects)
        if (name == in_task.GetName() && object) SceneObject::Remove(object.Get());
    // Also drops entries whose object had already gone before the release.
    std::erase_if(loaded_objects, [&](const auto& entry) { return entry.first == in_task.GetName(); });
}

}
