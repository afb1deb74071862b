#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "engine/ui/Rect.h"
#include "game/battle/pawn/BattleCameraSettings.h"

// Small behaviours for objects in fields.
namespace engine {
class CameraPath;
class Light;
}

namespace solvane {

class CameraController;

// Keeps a virtual camera at a fixed height above the object that it follows.
class LockCameraY final : public CameraModifier {
public:
    float m_YPosition = 10;

    PipelineStep GetPipelineStep() const override { return PipelineStep::Body; }
    void Apply(CameraState& state, float seconds) override;
};

// While enabled, shades characters for a menu over the field, and switches the field's ambient light off.
class CharaShader_Controller final : public Behaviour {
public:
    float _Shaded_default = 0.6f, _LightPower_default = 0.8f;
    float _Shaded = 0, _LightPower = 1;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

// While the player's character is in this volume, the area's light replaces the main light.
class AreaLightChanger final : public Behaviour {
public:
    Ref<Light> main_light, area_light;

protected:
    void OnTriggerEnter(Collider& other) override { Change(other, true); }
    void OnTriggerExit(Collider& other) override { Change(other, false); }

private:
    void Change(const Collider& other, bool is_inside) const;
};

// While the player's character is in this volume, `virtual_camera` follows the character.
class OverrideCameraObject final : public Behaviour {
public:
    Ref<VirtualCamera> virtual_camera;

protected:
    void OnTriggerEnter(Collider& other) override { Change(other, true); }
    void OnTriggerExit(Collider& other) override { Change(other, false); }

private:
    void Change(const Collider& other, bool is_inside) const;
};

// Base class for camera settings of a field. They are applied once the camera follows the player, and the
// component is then removed.
class FieldCameraSetting : public Behaviour {
protected:
    void OnStart() override { TellCamera().Forget(); }
    virtual void Apply(CameraController& camera) const = 0;

private:
    Task<> TellCamera();
};

class FieldMainCameraSettingComponent final : public FieldCameraSetting {
public:
    CameraParameters parameter;

private:
    void Apply(CameraController& camera) const override;
};

// Moves the field's camera along `path`.
class FieldDollyCameraSettingComponent final : public FieldCameraSetting {
public:
    Ref<CameraPath> path;

private:
    void Apply(CameraController& camera) const override;
};

// While the story is played, hides an object that is only for free mode.
class AbsentInStory final : public Behaviour {
protected:
    void OnCreate() override;
};

// Turns its object so that it always faces the camera.
class Billboard final : public Behaviour {
public:
    float GetDistance() const;

protected:
    void OnLateFrame() override;
};

// Shows a picture over the whole screen, under the HUD, until the field closes.
class FlareImage final : public Behaviour {
public:
    Ref<Rect> rect_transform;

protected:
    void OnStart() override;
    void OnRemove() override;
};

}
