#pragma once

#include "engine/animation/Sequence.h"

namespace engine {
class Camera;
}

namespace solvane {

class PawnObject;

// Base of the cut-ins that show a character with a camera of their own, and run an action at their end.
class SkillCutIn : public Behaviour {
public:
    // Set by the object's template in content/. Enabled only while the cut-in plays.
    Ref<Camera> cinema_camera;
    // Whether the object is removed at the end of the cut-in.
    bool is_auto_destroy = true;
    // Whether the HUD stays visible during the cut-in.
    bool is_player_ui_canvas_enabled = false;

    virtual void Play(Callback<> in_end);
    // Moves the cut-in to the character's current position and rotation.
    virtual void SetLookAt(PawnObject& in_pawn);
    virtual float GetPlayEndTime() const { return 0; }
    // Sets the priority of the cut-in's camera. If this priority isn't higher than the main camera's, the
    // cut-in's camera is disabled.
    void SetCameraPriority(int in_priority);
    // Lets the cut-in's camera see the same layers and the same sky as the main camera.
    void SetCullingMask(const Camera& in_main_camera);
    // Ends the cut-in, even before its time is over, and runs the callback that Play was given. Does nothing
    // if the cut-in has already ended.
    void CutInEnd();

protected:
    virtual void OnCutInEnd() {}
    bool IsPlaying() const { return is_playing; }

private:
    void ShowCamera();

    Callback<> anim_end;
    int priority = 0;
    bool is_playing = false;
};

// Plays a sequence at the character's position. Its tracks are bound to parts of the character.
class SkillCutInTimeLine final : public SkillCutIn {
public:
    enum class BindingType { Anim, Face, Voice, SpringBone, Pawn };
    struct BindingData {
        std::string track_name;
        BindingType binding_type{};
    };

    // Set by the object's template in content/.
    Ref<SequencePlayer> director;
    std::vector<BindingData> binding_data_list;

    void Play(Callback<> in_end) override;
    void SetLookAt(PawnObject& in_pawn) override;
    float GetPlayEndTime() const override { return director ? director->Duration() : 0; }

protected:
    void OnCreate() override;
    void OnCutInEnd() override;
};

// Shows a character for a number of seconds. The cameras keep looking at the character.
class SkillCutInVirtualCamera final : public SkillCutIn {
public:
    // Set by the object's template in content/.
    std::vector<Ref<Camera>> look_at_camera_list;
    float cut_in_emd_time = 0;

    void SetLookAt(PawnObject& in_pawn) override;
    float GetPlayEndTime() const override { return cut_in_emd_time; }

protected:
    void OnLateFrame() override;

private:
    Ref<PawnObject> target;
};

}
