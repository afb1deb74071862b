/*
 * Turns clip settings into blend shape weights on a character's face. Outside the blend-in of a
 * single expression, shapes are chosen by a substring search, so one key can move several of them.
 * A single expression fades over from the previous clip's key and then writes fixed weights. A mix
 * of expressions records the weights in `Begin` and starts from that record in each `Step`, so
 * repeated steps don't add up.
 */
#include "game/adventure/tracks/FaceClips.h"

namespace solvane {

static bool Has(std::string_view name, std::string_view key) { return name.find(key) != name.npos; }

// The result is a reference, so the empty list is static and outlives the call. For a face without
// a mesh, callers loop over no shapes.
static const std::vector<BlendShape>& ShapesOf(const AdventureCharacterFaceController& face) {
    static const std::vector<BlendShape> none;
    if (face.GetFaceMesh()) return face.GetFaceMesh()->GetMesh()->Data().shapes;
    log::Warning("このモデルには表情パラメータがありません");
    return none;
}

// Clips with a single facial expression

bool AdvPlayableClip_CharacterFacial::IsBlink() const { return Has(Key, "_blink") || Has(Key, "_Blink"); }

void AdvPlayableClip_CharacterFacial::Begin(SceneObject& character) {
    character.GetOrAdd<AdventureCharacterFaceController>().Initalize();
}

void AdvPlayableClip_CharacterFacial::ChangeFrom(const AdvPlayableClip_CharacterFacial& before,
                                                 AdventureCharacterFaceController& face, float part) const {
    // With the same key, fading out and in separately would set one key twice, so the weight moves
    // directly: from 40 to 80, a `part` of 0.25 gives 50.
    if (IsBlink() || before.Key == Key)
        return face.SetBlinkParam(Key, glm::mix(before.BlinkMax, BlinkMax, part));
    face.SetBlinkParam(before.Key, before.BlinkMax * (1 - part));
    face.SetBlinkParam(Key, BlinkMax * part);
}

void AdvPlayableClip_CharacterFacial::Step(SceneObject& character, float time) {
    const auto face = character.Get<AdventureCharacterFaceController>();
    if (!face) return;
    face->SetIgnoreBlink(IgnoreBlink || IsBlink());
    const bool follows = BlendIn() > 0;
    if (follows && time <= BlendIn()) {
        if (const auto* before = BeforeAs<AdvPlayableClip_CharacterFacial>())
            ChangeFrom(*before, *face, Blend(time));
        // The loop below sets full weights, so it must not run until the blend-in is over.
        return;
    }
    const auto& shapes = ShapesOf(*face);
    for (int shape = 0; shape < int(shapes.size()); ++shape) {
        if (face->IslipsMorphIndex(shape) && !Has(Key, "_Open")) continue;
        const bool is_shown = Has(shapes[size_t(shape)].name, Key);
        // Set the shapes that `Key` selects. A clip with a blend-in (`follows`) also clears the previous
        // expression, by resetting all other shapes except those for lip sync.
        if (is_shown || (follows && !face->IslipsMorphIndex(shape)))
            face->SetLipParam(shape, is_shown ? BlinkMax : 0);
    }
}

// Clips that mix several facial expressions

void AdvPlayableClip_CharacterFacialEx::Begin(AdventureCharacterFaceController& face) {
    morphList.clear();
    for (int shape = 0; shape < int(ShapesOf(face).size()); ++shape) {
        // Reset before recording, so that with `StartInit` the mix starts from 0 and not from the
        // previous expression. Lip sync shapes are recorded too, because `morphList` is read by
        // the mesh's shape index.
        if (StartInit && !face.IslipsMorphIndex(shape)) face.SetLipParam(shape, 0);
        morphList.push_back(face.GetLipParam(shape));
    }
}

void AdvPlayableClip_CharacterFacialEx::Step(AdventureCharacterFaceController& face, float time) {
    face.SetIgnoreBlink(IgnoreBlink);
    face.SetBlinkMax(BlinkParam);
    const bool follows = BlendIn() > 0;
    if (StartInit && !follows) return;
    const auto& shapes = ShapesOf(face);
    // The smaller count keeps both indices valid if the number of shapes has changed since
    // `Begin`.
    for (size_t shape = 0; shape < std::min(shapes.size(), morphList.size()); ++shape)
        for (const FaceSetting& setting : faceSettingsList) {
            const bool speaks = Has(setting.Key, "_Open") && face.IslipsMorphIndex(int(shape));
            // If several settings select a shape, the last one wins, because each starts from the
            // recorded weight. A recorded 20 and a `valMax` of 100 give 60 at a blend of 0.5.
            if (!speaks && Has(shapes[shape].name, setting.Key))
                face.SetLipParam(int(shape), glm::mix(morphList[shape], setting.valMax, Blend(time)));
        }
}

}
