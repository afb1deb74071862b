#pragma once

#include "engine/async/Latest.h"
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

// From where a story is seen. Until a block says so, the field's camera goes on. Up to three further cameras
// show something over its picture.
class AdventureCameraController final : public StoryPart, public Carries<ScriptCameraInfo> {
public:
    // Set by the scene; each hangs below its AdvFieldCameraController. The first goes before those of the
    // field, and is seen through the field's camera. The others are off.
    Ref<VirtualCamera> controllCamera;
    std::vector<Ref<Camera>> SubCameraList;
    // A frame over the picture, and in it what a camera sees that doesn't draw to the screen.
    Ref<Image> image, rawImage;
    // What blocks do to the colours.
    Ref<EffectsVolume> volume;

    // Whether the story has a view of its own.
    void GetCameraObjectActive(bool active);
    // The block was cut short, and with it the clips of its cameras.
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
    // The main one first; none without a field.
    std::vector<Ref<Camera>> Lenses() const;
    void ChangeEnableSubCamera(const Info::SubCameraEnable& enable) const;
    void ExecuteRenderTexture(const Info& record);
    Task<> ShowFrame(std::string sprite);
    void OnCameraEffect(const Info::CameraEffect& effect) const;

    std::optional<BorrowedCamera> field;
    std::shared_ptr<Picture> texture;
    Latest frame;
};

}
