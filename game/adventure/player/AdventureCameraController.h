#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/render/Effects.h"
#include "engine/ui/Graphic.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/engine/AdvFieldCameraController.h"
#include "game/adventure/player/BorrowedCamera.h"
#include "game/adventure/player/StoryPart.h"

namespace engine {
class VirtualCamera;
}

namespace solvane {

// Controls the cameras of a story. The field's camera keeps its view until the script sets a new view.
class AdventureCameraController final : public StoryPart, public RecordHandler<ScriptCameraInfo> {
public:
    // The following members are set by the scene. Each camera is a child of an AdvFieldCameraController,
    // which moves the camera.

    // The story's main view. The field's camera shows this view while `controllCamera` is active.
    Ref<VirtualCamera> controllCamera;
    // Up to three cameras that draw over the main view. They are switched off at first.
    std::vector<Ref<Camera>> SubCameraList;
    // A border on the screen (`image`), and inside the border the view of one of the cameras (`rawImage`).
    Ref<Image> image, rawImage;
    // The story's post-processing effects. The script's camera commands change them.
    Ref<EffectsVolume> volume;

    // Despite its name, switches to the story's camera (if `active` is true) or to the field's camera.
    void GetCameraObjectActive(bool active);
    // Jumps to the end of the cameras' animations. Called when the player skips a part of the story.
    void CameraSkip();

    void Execute(std::shared_ptr<const ScriptCameraInfo> record) override;
    void PlayableUpdate(float in_delta_time) override;
    void Finish() override;
    void End() override;

protected:
    void OnRemove() override { End(); }

private:
    using Info = ScriptCameraInfo;
    std::vector<Ref<AdvFieldCameraController>> AllCameras() const;
    // Returns the field's camera, which is null without a field, followed by the cameras of `SubCameraList`.
    std::vector<Ref<Camera>> Lenses() const;
    void ChangeEnableSubCamera(const Info::SubCameraEnable& enable) const;
    void ExecuteRenderTexture(const Info& record);
    Task<> ShowFrame(std::string sprite);
    void OnCameraEffect(const Info::CameraEffect& effect) const;

    std::optional<BorrowedCamera> field;
    std::shared_ptr<Picture> texture;
    LatestRequest frame_request;
};

}
