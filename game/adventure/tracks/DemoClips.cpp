#include "game/adventure/tracks/DemoClips.h"

#include "engine/ui/Label.h"
#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/core/LocalizeManager.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/world/ObjectManager.h"

namespace solvane {

static std::string LineOf(const char* table, const std::string& key) {
    return key.empty() ? "" : LocalizeManager::instance()->GetLocalizedString(table, key);
}

std::string DemoMessageWindow_Clip::Message() const { return LineOf("DemoCutScene", LocalizMessageKey); }
std::string DemoMessageWindow_Clip::Name() const { return LineOf("CharacterName", LocalizCharaNameKey); }

int DemoMessageWindow_Clip::Typed(float time) const {
    const bool is_typed = TypingTime > 0 && !is_complete;
    return is_typed ? std::min(int(time * 1000 / float(TypingTime)), text.Steps()) : text.Steps();
}

bool DemoMessageWindow_Clip::IsTyping() const {
    const float now = sequence().Elapsed();
    return now >= start && now < EndTime() && Typed(now - start) < text.Steps();
}

void DemoMessageWindow_Clip::Begin(SceneObject& window) {
    text = AdventureMessageText(Message(), false);
    is_complete = false;
    window.SetActive(true);
}

void DemoMessageWindow_Clip::Step(SceneObject& window, float time) {
    if (const SceneObject* label = window.Find("MessageText"))
        label->GetRequired<Label>().text = text.Typed(Typed(time));
}

void DemoCharacterEye_Clip::Step(DemoCharacterEyesInfo& eyes, float time) {
    const auto* before = BeforeAs<DemoCharacterEye_Clip>();
    const glm::vec3 from = before ? glm::vec3(before->ValueX, before->ValueY, before->ValueZ) : glm::vec3(0);
    const glm::vec3 aside = glm::mix(from, glm::vec3(ValueX, ValueY, ValueZ), Blend(time));
    for (auto& eye : eyes.ObjectEyes)
        eye.MoveVector = eye.DefautlPos + aside;
}

void DemoCharacterLookAt_Clip::Begin(DemoLookatControl& control) {
    control.InitializeAngle();
    control.lookatTarget = sourceObject;
}

void PlayableCharacterClip_Active::OnStep(const Ref<Object>&, float) {
    if (const auto objects = ObjectManager::instance()) objects->SetObjectsActive(active);
    // SetObjectsActive shows only objects that it has hidden before. Something else may have hidden the
    // player's character, so show or hide the character here.
    if (const auto player = PlayerCharacter()) player->SetActive(active);
}

// Sounds

void DemoSound_Clip::OnSequenceStart(const Ref<Object>&) {
    sheet = LoadAsset<CueSheet>(sound.addressableName);
}

void DemoSound_Clip::OnBegin(const Ref<Object>& target) {
    is_due = !target || AdventureDownloadVoice::IsDownloaded();
}

void DemoSound_Clip::OnStep(const Ref<Object>&, float) {
    // Wait until the cue sheet has loaded or failed to load. Until then, its status is `None`.
    if (!is_due || sheet.Status() == LoadStatus::None) return;
    is_due = false;
    // Don't start the sound after the clip's end, nor more than a second late. Both can happen if a part of
    // the scene is skipped.
    constexpr float latest = 1;
    if (sequence().Elapsed() > start + std::min(length, latest) || sheet.Status() != LoadStatus::Succeeded)
        return;
    player.SetCue(sheet.Result(), sound.id_string);
    player.SetFade(int(BlendIn() * 1000), int(BlendOut() * 1000));
    player.Start();
}

}
