#pragma once

#include "game/adventure/engine/BlockInfo.h"

namespace solvane {

// Places, moves and shakes one of the story's cameras, and sets its post-processing.
struct ScriptCameraInfo : BlockInfo {
    enum class SelectCamera { MainCamera, SubCamera1, SubCamera2, SubCamera3 };
    // `None` leaves the setting as it is.
    enum class EnableType { None, Enable, Disable };
    struct SubCameraEnable {
        EnableType camera1{}, camera2{}, camera3{};
        FIELDS(SubCameraEnable, camera1, camera2, camera3)
    };
    struct AnimationParam {
        // The key of a clip; empty for none.
        std::string animationName;
        bool autoDelete = false;
        FIELDS(AnimationParam, animationName, autoDelete)
    };
    struct TargetParam {
        bool enable = false;
        glm::vec3 position = {0, 0, 0};
        FIELDS(TargetParam, enable, position)
    };
    struct MoveParam {
        glm::vec3 endPos = {0, 0, 0};
        float executeTime = 0;
        FIELDS(MoveParam, endPos, executeTime)
    };
    struct CameraParam {
        bool IgnoreStartTransform = false;
        TransformParam startTransform;
        bool moveEnable = false;
        MoveParam move;
        FIELDS(CameraParam, IgnoreStartTransform, startTransform, moveEnable, move)
    };
    // An area of the picture, in fractions of the picture's size. `x` and `y` are the left and lower edge.
    struct Area {
        float x = 0, y = 0, width = 0, height = 0;
        FIELDS(Area, x, y, width, height)
    };
    struct ViewportRect {
        bool enable = false;
        Area rect;
        FIELDS(ViewportRect, enable, rect)
    };
    // Shows the camera's picture on the screen, with a border around the picture.
    struct RenderTexture {
        EnableType type{};
        // The asset key of the image that is drawn as the border.
        std::string sprite;
        Area rect;
        FIELDS(RenderTexture, type, sprite, rect)
    };
    struct CameraShake {
        bool enable = false, oneShake = false;
        glm::vec2 shakeSize = {0, 0};
        // In frames, unlike `executeTime`, which is in seconds.
        int shakeInterval = 1;
        int executeTime = 0;
        FIELDS(CameraShake, enable, oneShake, shakeSize, shakeInterval, executeTime)
    };
    struct EffectDof {
        EnableType Enable{};
        float Distance = 0, Aperture = 0, FocalLenght = 0;
        FIELDS(EffectDof, Enable, Distance, Aperture, FocalLenght)
    };
    struct EffectBloom {
        EnableType Enable{};
        float intensity = 0, knee = 0;
        FIELDS(EffectBloom, Enable, intensity, knee)
    };
    struct EffectVignette {
        EnableType Enable{};
        BlockColor color;
        float Intensity = 0, Smoothness = 0;
        FIELDS(EffectVignette, Enable, color, Intensity, Smoothness)
    };
    struct EffectColorAdjust {
        EnableType Enable{};
        BlockColor color;
        float Saturation = 0;
        FIELDS(EffectColorAdjust, Enable, color, Saturation)
    };
    struct EffectGrain {
        EnableType Enable{};
        int Filme = 0;
        float Intensity = 0, Respones = 0;
        FIELDS(EffectGrain, Enable, Filme, Intensity, Respones)
    };
    struct EffectMotionBlur {
        EnableType Enable{};
        int Type = 0;
        float Intensity = 0, Clamp = 0;
        FIELDS(EffectMotionBlur, Enable, Type, Intensity, Clamp)
    };
    struct CameraEffect {
        EnableType Enable{};
        EffectDof Dof;
        EffectBloom Bloom;
        EffectVignette Vignette;
        EffectColorAdjust ColorAdjust;
        EffectGrain Grain;
        EffectMotionBlur MotionBlur;
        FIELDS(CameraEffect, Enable, Dof, Bloom, Vignette, ColorAdjust, Grain, MotionBlur)
    };

    SelectCamera camera{};
    SubCameraEnable subCameraEnable;
    // Ends the story's own view and returns to the field's camera.
    bool dispose = false;
    AnimationParam animationParam;
    TargetParam lookAt;
    CameraParam cameraTranseform;
    ViewportRect viewportRect;
    RenderTexture renderTexture;
    CameraShake cameraShake;
    CameraEffect cameraEffect;

    DERIVED_FIELDS(ScriptCameraInfo, BlockInfo, camera, subCameraEnable, dispose, animationParam, lookAt,
                   cameraTranseform, viewportRect, renderTexture, cameraShake, cameraEffect)
};

}
