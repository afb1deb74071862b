/*
 * Snaps a slider to tenths in each frame, shows the level as a whole number and picks the speaker
 * icon for it.
 */
#include "game/ui/SlideBarItem.h"

#include "game/ui/CustomRichText.h"

namespace solvane {

void SlideBarItem::OnFrame() {
    // Tenths can't be stored exactly: the slider's value for 0.7 may be slightly lower.
    int level = int(std::floor(slider->Value() * 10 + 1e-3f));
    if (slider->Value() != float(level) / 10) slider->SetValue(float(level) / 10);
    parameterLabel->text = std::to_string(level);
    // The exchange stores the new level at once, so a slider at rest starts no further task.
    if (std::exchange(valInt_, level) != level) Value(float(level)).Forget();
}

Task<> SlideBarItem::Value(float level) {
    std::string key = level >= 8   ? speakerKeyLv3
                      : level >= 4 ? speakerKeyLv2
                      : level >= 1 ? speakerKeyLv1
                                   : speakerKeyOff;
    // Levels 4 to 7 share a key, so a move from 5 to 6 loads nothing.
    if (key == keepTextrue) co_return;
    keepTextrue = key;
    if (auto picture = co_await speakerRequest_.Await(LoadAsset<Picture>(key).WhenLoaded()))
        speakerIcon->sprite = {*picture};
}

}
