#include "game/adventure/tracks/DemoClips.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/world/ObjectManager.h"

namespace solvane {

template <class T> static Ref<T> PartOf(const Ref<Object>& target) {
    const auto object = target.As<SceneObject>();
    return object ? object->Get<T>() : nullptr;
}

// Messages

static std::string Line(const char* table, const std::string& key) {
    return key.empty() ? "" : LocalizeManager::instance()->GetLocalizedString(table, key);
}

std::string DemoMessageWindow_Clip::Message() const { return Line("DemoCutScene", LocalizMessageKey); }
std::string DemoMessageWindow_Clip::Name() const { return Line("CharacterName", LocalizCharaNameKey); }

void DemoMessageWindow_Clip::OnBegin(const Ref<Object>& target) {
    const auto window = target.As<SceneObject>();
    const SceneObject* label = window ? window->Find("MessageText") : nullptr;
    messageRichText = label ? label->Get<Label>() : nullptr;
    text = AdventureMessageText(Message());
    if (window) window->SetActive(true);
}

void DemoMessageWindow_Clip::OnStep(const Ref<Object>&, float time) {
    if (!messageRichText) return;
    const int typed = TypingTime > 0 ? int(time * 1000 / float(TypingTime)) : text.Steps();
    messageRichText->text = text.Typed(typed);
}

// Eyes and heads

void DemoCharacterEye_Clip::OnBegin(const Ref<Object>& target) {
    eyes = PartOf<DemoCharacterEyesInfo>(target);
    if (eyes) from = eyes->MoveVector;
}

void DemoCharacterEye_Clip::OnStep(const Ref<Object>&, float time) {
    if (eyes) eyes->MoveVector = glm::mix(from, glm::vec3(ValueX, ValueY, ValueZ), Blend(time));
}

void DemoCharacterLookAt_Clip::OnBegin(const Ref<Object>& target) {
    control = PartOf<DemoLookatControl>(target);
    if (!control) return;
    control->InitializeAngle();
    control->lookatTarget = sourceObject;
}

void DemoCharacterLookAt_Clip::OnStep(const Ref<Object>&, float time) {
    if (control) control->Time = Blend(time);
}

void DemoCharacterLookAt_Clip::OnEnd(const Ref<Object>&) {
    if (control) control->lookatTarget = nullptr;
}

// The field's people

void PlayableCharacterClip_Active::OnStep(const Ref<Object>&, float) {
    if (const auto objects = ObjectManager::instance()) objects->SetObjectsActive(active);
}

}
