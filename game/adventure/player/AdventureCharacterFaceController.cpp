/*
 * Moves the blend shapes of a story character's face. `Initalize` chooses the mesh and
 * `FindShapes` fills `blendShape_Index`, on which the eyes and the mouth depend. In each frame
 * `Action_Blink` advances a cycle of waiting, closing and opening, and while a text is spoken,
 * `Action_Lip` turns the queue that `SetTextLip` filled into mouth weights. For a voice, the
 * component just keeps the `LipSync` and switches it on or off.
 */
#include "game/adventure/player/AdventureCharacterFaceController.h"

#include "engine/core/Random.h"
#include "engine/core/Ranges.h"
#include "engine/core/Text.h"
#include "game/adventure/engine/AdventureKATAKANA.h"
#include "game/adventure/player/AdventureCharacterPartsSkinController.h"
#include "game/world/AutoBlink.h"
#include "game/world/PawnObject.h"

namespace solvane {

static bool Has(std::string_view name, std::string_view key) { return name.find(key) != name.npos; }

// Outside stories, other components control the face: AutoBlink, and the expressions of a PawnObject. They
// are switched off during a story.
static void LetFaceMove(const SceneObject& model, bool enabled) {
    if (const auto blink = model.GetInChildren<AutoBlink>(true)) blink->SetBlinkEnabled(enabled);
    if (const auto pawn = model.Get<PawnObject>()) pawn->SetFaceEnabled(enabled);
}

void AdventureCharacterFaceController::OnCreate() {
    LetFaceMove(object(), false);
    AdventureCharacterPartsSkinController::StraightenTwists(object());
    Initalize();
}

void AdventureCharacterFaceController::OnRemove() {
    FaceMeshParamInit();
    LetFaceMove(object(), true);
}

// Finding and setting the face's blend shapes

void AdventureCharacterFaceController::Initalize() {
    // Must be empty before the loop, which keeps the first mesh with blend shapes. Otherwise the
    // old mesh would stay after a change of costume.
    faceMesh = nullptr;
    for (const auto& mesh : object().GetAllInChildren<SkinnedMeshRenderer>(true))
        if (!faceMesh && mesh->BlendShapeCount() > 0) faceMesh = mesh;
    // This also clears `Ignore`, so a caller that has suppressed blinking must do so again after
    // `Initalize`.
    BlinkInfo = {};
    BlinkInfo.nexttime = Random::Range(BlinkInfo.min, BlinkInfo.max);
    BlinkMax = 120;
    if (!faceMesh) return SceneObject::Remove(this);
    FindShapes();
    // Open the eyes if a blink has half closed them. Otherwise they would stay so until the next blink.
    if (std::exchange(blinkState, BlinkState::stay) != BlinkState::stay)
        SetLipParam(blendShape_Index[Eye], 0);
}

void AdventureCharacterFaceController::FindShapes() {
    // The order must match `ShapeType`, because the position in this list is the slot. The names
    // for speaking and shouting don't collide: "_A_bigmouth" doesn't contain "_A_mouth".
    static constexpr std::array<std::string_view, Max> names = {
        "_Blink",  "_A_mouth",    "_I_mouth",    "_U_mouth",    "_E_mouth",    "_O_mouth",
        "eyebrow", "_A_bigmouth", "_I_bigmouth", "_U_bigmouth", "_E_bigmouth", "_O_bigmouth"};
    // -1 marks a slot without a shape. The functions that set weights skip such slots.
    blendShape_Index.fill(-1);
    const auto& shapes = faceMesh->GetMesh()->Data().shapes;
    // A simple face has at most two shapes: one for blinking, and one for the open mouth.
    const bool is_simple = shapes.size() < 3;
    bool has_names = false;
    for (int shape = 0; shape < int(shapes.size()); ++shape) {
        const std::string& name = shapes[size_t(shape)].name;
        for (size_t slot = 0; slot < Max && !is_simple; ++slot)
            if (Has(name, names[slot])) {
                // If several shapes fit a slot, the last one wins.
                blendShape_Index[slot] = shape;
                has_names = true;
            }
        if (is_simple && Has(name, "Blink")) blendShape_Index[Eye] = shape;
        // A shape with "_Open" serves as the mouth only if no earlier shape matched one of the
        // names. A later "_A_mouth" still replaces it.
        if (!has_names && Has(name, "_Open")) blendShape_Index[Mouth_A] = shape;
    }
}

void AdventureCharacterFaceController::FaceMeshParamInit() { SetBlinkParam("", 0); }

void AdventureCharacterFaceController::SetBlinkParam(std::string_view key, float weight) {
    if (!faceMesh) return;
    const auto& shapes = faceMesh->GetMesh()->Data().shapes;
    for (int shape = 0; shape < int(shapes.size()); ++shape)
        if (Has(shapes[size_t(shape)].name, key)) faceMesh->SetBlendShapeWeight(shape, weight);
}

// Eyes

void AdventureCharacterFaceController::OnFrame() {
    if (!faceMesh) return;
    Action_Blink(Time::Delta());
    if (textLipOn && lip_enabled) Action_Lip(Time::Delta());
}

void AdventureCharacterFaceController::Action_Blink(float seconds) {
    const int shape = blendShape_Index[Eye];
    if (shape < 0 || (BlinkInfo.Ignore && blinkState == BlinkState::stay)) return;
    // `nexttime` stays at or below 0 during a whole blink, so the countdown runs only between
    // blinks.
    if (BlinkInfo.nexttime > 0) {
        BlinkInfo.nexttime -= seconds;
        return;
    }
    if (blinkState == BlinkState::stay) {
        blinkState = BlinkState::close;
        return;
    }
    const bool closes = blinkState == BlinkState::close;
    // Aim beyond the weight at which the eyes are closed: the movement slows down, and would never reach that
    // weight.
    constexpr float beyond = 10, open = 3;
    // This makes the speed independent of the frame rate. With a speed of 0.3, a frame of 1/60 s
    // covers 0.3 of the distance, and one of 1/30 s covers 1 - 0.7 * 0.7 = 0.51, as much as two
    // short frames.
    const float part = 1 - std::pow(1 - BlinkInfo.speed, seconds * 60);
    const float weight = glm::mix(faceMesh->BlendShapeWeight(shape), closes ? BlinkMax + beyond : 0, part);
    faceMesh->SetBlendShapeWeight(shape, weight);
    // With a `BlinkMax` of 120, the aim is 130 and the turn comes at 110. From 0 at 60 frames per
    // second the weights are about 39, 66, 85, 99, 108 and 115, so the eyes begin to open after
    // the sixth step.
    if (closes && weight >= BlinkMax - beyond) blinkState = BlinkState::open;
    if (closes || weight >= open) return;
    // The weight only approaches 0, so below 3 it is set to 0 and the blink ends.
    faceMesh->SetBlendShapeWeight(shape, 0);
    blinkState = BlinkState::stay;
    BlinkInfo.nexttime = Random::Range(BlinkInfo.min, BlinkInfo.max);
}

// Mouth

AdventureCharacterFaceController::LipsMorph AdventureCharacterFaceController::MorphFrom(int slot) const {
    LipsMorph morph;
    // Relies on `ShapeType` listing a, i, u, e and o one after another from `slot`.
    std::copy_n(blendShape_Index.begin() + slot, morph.size(), morph.begin());
    return morph;
}

bool AdventureCharacterFaceController::IslipsMorphIndex(int shape) const {
    return Contains(GetCriLipsync(), shape) || Contains(GetMorphBigCriLipsync(), shape);
}

void AdventureCharacterFaceController::SetLipParam(int shape, float weight) {
    if (faceMesh && shape >= 0) faceMesh->SetBlendShapeWeight(shape, weight);
}

float AdventureCharacterFaceController::GetLipParam(int shape) const {
    return faceMesh && shape >= 0 ? faceMesh->BlendShapeWeight(shape) : 0;
}

// Clears the timers and the five shapes for speaking. The shapes for shouting and the queue
// `mouth_shapes` stay as they are.
void AdventureCharacterFaceController::LipsyncInit() {
    lipDirect = {};
    next_shape_delay = 0;
    for (const int shape : GetCriLipsync())
        SetLipParam(shape, 0);
}

void AdventureCharacterFaceController::SetTextLip(std::string_view reading) {
    mouth_shapes.clear();
    for (char32_t character : Decode(reading))
        mouth_shapes.push_back(AdventureKATAKANA::GetMouthCord(character));
    lip_enabled = true;
    lips = nullptr;
    // Closes the mouth only if a text was running and the new one is empty. One text that follows
    // another takes over without this reset.
    if (std::exchange(textLipOn, !reading.empty()) && !textLipOn) LipsyncInit();
}

void AdventureCharacterFaceController::SetVoiceLipsDeformer(Ref<LipSync> criLips) {
    SetTextLip("");
    // Store the voice after `SetTextLip`, which clears `lips`.
    lips = std::move(criLips);
}

void AdventureCharacterFaceController::CriLipEnable(bool active) {
    if (std::exchange(lip_enabled, active) == active) return;
    if (lips) lips->SetEnabled(active);
    if (!active) LipsyncInit();
}

void AdventureCharacterFaceController::SetlipType(int cord) {
    constexpr float open = 70;
    // The code is also the index into `lipDirect`, so the vowels must be numbered from 0 in the
    // order of `LipsMorph`. Other codes start no vowel, and the previous one runs out.
    if (cord >= AdventureKATAKANA::A && cord < AdventureKATAKANA::N) lipDirect[size_t(cord)] = {open, 1};
}

void AdventureCharacterFaceController::Action_Lip(float seconds) {
    constexpr float opening = 1 / 6.0f, seconds_per_shape = 0.1f;
    const LipsMorph morph = GetCriLipsync();
    for (size_t vowel = 0; vowel < morph.size(); ++vowel) {
        LipPower& lip = lipDirect[vowel];
        // The weight rises as `Time` falls: 0.1 s after the start, `Time` is 1 - 0.1 * 6 = 0.4,
        // and a `Value` of 70 gives 42. When `Time` reaches 0, the weight drops to 0.
        SetLipParam(morph[vowel], lip.Time > 0 ? lip.Value * (1 - lip.Time) : 0);
        lip.Time = std::max(lip.Time - seconds / opening, 0.0f);
    }
    next_shape_delay -= seconds;
    // A long frame takes several shapes at once to keep pace with the text. If the delay was 0 and
    // the frame lasts 0.25 s, three shapes are taken and 0.05 s remain.
    while (next_shape_delay <= 0 && !mouth_shapes.empty()) {
        SetlipType(mouth_shapes.front());
        mouth_shapes.pop_front();
        next_shape_delay += seconds_per_shape;
    }
    // Don't let the delay run below 0 while the queue is empty. Otherwise the next text would
    // begin with a burst of shapes.
    next_shape_delay = std::max(next_shape_delay, 0.0f);
}

}
