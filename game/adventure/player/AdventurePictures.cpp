/*
 * Puts background pictures on `stillStage` and stills on `stillStageEx`. `Begin` first clears the
 * stages that the new block doesn't fill at once, and the `Execute` methods fill them when their
 * records are carried out.
 */
#include "game/adventure/player/AdventurePictures.h"

#include "game/adventure/engine/AdventureResourceManager.h"

namespace solvane {

template <class Record> static bool IsFast(const std::vector<Record>& records) {
    // Only the first record counts. With a delay of 0, the old picture stays until it is replaced.
    // With 0.5 s, it is hidden in `Begin`, and the stage stays empty until the record is carried
    // out.
    return !records.empty() && records.front().delayTime <= 0;
}

void AdventurePictures::Begin(const AdventureScriptBlock& block) {
    // Hide the old pictures. But keep a picture that the block replaces at once (`IsFast`), to avoid a gap.
    if (!IsFast(block.bgImageInfos)) stillStage->object().SetActive(false);
    if (!IsFast(block.stillInfos)) stillStageEx->object().SetActive(false);
}

void AdventurePictures::Show(Image& stage, std::shared_ptr<const Picture> picture, Color color) {
    stage.sprite = {std::move(picture)};
    stage.color = color;
    stage.object().SetActive(true);
}

void AdventurePictures::Execute(std::shared_ptr<const ScriptBGImageInfo> background) {
    const int id = background->adventureBGImageMasterID;
    // These special IDs need no picture, only a plain colour. Transparent has alpha 0, so the
    // stage is active but shows nothing.
    if (id == ScriptBGImageInfo::Transparent) return Show(*stillStage, nullptr, {1, 1, 1, 0});
    if (id == ScriptBGImageInfo::Black) return Show(*stillStage, nullptr, {0, 0, 0, 1});
    if (id == ScriptBGImageInfo::White) return Show(*stillStage, nullptr, Color(1));
    // If no picture is found, the stage keeps its present state.
    if (auto picture = AdventureResourceManager::instance()->BGImageTextuer(id))
        Show(*stillStage, std::move(picture), Color(1));
}

void AdventurePictures::Execute(std::shared_ptr<const ScriptStillInfo> still) {
    if (auto picture = AdventureResourceManager::instance()->StillTextuer(still->adventureStillMasterID))
        Show(*stillStageEx, std::move(picture), Color(1));
}

void AdventurePictures::End() {
    stillStage->object().SetActive(false);
    stillStageEx->object().SetActive(false);
}

}
