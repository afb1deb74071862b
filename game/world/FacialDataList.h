#pragma once

#include "engine/assets/AssetRef.h"
#include "game/world/FaceEmotionController.h"

namespace solvane::Battle {

// One expression of a face.
struct FacialDataList {
    std::string memo;
    FaceEmotionController::Tracks list;
    // Length in seconds. If 0, GetFacialAnimEnd computes it from the curves.
    mutable float time = 0;
    FIELDS(FacialDataList, memo, list, time)

    float GetFacialAnimEnd() const;
};

struct FacialData {
    std::string memo;
    int id = 0;
    FacialDataList Face_data;
    FIELDS(FacialData, memo, id, Face_data)
};

// The expressions of one character, or of several with the same face.
struct CharacterFacialData {
    std::vector<FacialData> data;
    FIELDS(CharacterFacialData, data)
};

struct BattleFaceEmotion {
    // Expressions by character id.
    std::map<int, AssetRef<CharacterFacialData>> dic;
    FIELDS(BattleFaceEmotion, dic)

    // Null for a character without expressions.
    std::shared_ptr<const CharacterFacialData> Find(int character_id) const;
};

}
