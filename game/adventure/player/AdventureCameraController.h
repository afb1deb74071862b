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

// Controls the cameras of a story. The field's camera keeps its view until a script block sets a new view. Up
// to three sub cameras can draw over the picture of the field's camera.
class AdventureCameraController final : public StoryPart, public RecordHandler<ScriptCameraInfo> {
public:
    // Set by the scene. Each camera is a child of its AdvFieldCameraController. `controllCamera` has priority
    // over the field's virtual cameras, so the field's camera shows what `controllCamera` sees. The sub
    // cameras are switched off at first.
    Ref<VirtualCamera> controllCamera;
    std::vector<Ref<Camera>> SubCameraList;
    // A picture frame on the screen (`image`), and in it the view of one of the cameras (`rawImage`).
    Ref<Image> image, rawImage;
    // The post-processing effects, which the script's blocks set.
    Ref<EffectsVolume> volume;

    // Switches to the story's own view, or back to the field's.
    void GetCameraObjectActive(bool active);
    // Jumps to the end of the cameras' clips. Called when a block is cut short.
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
    LatestRequest frame;
};

}
