/*
 * Carries out the script's records for story objects: each record either moves an object or
 * attaches it to a character or a preset point. `Execute` finds the object in the current preset,
 * drops its old movement, and then calls `AttachStart` or adds a `Move` to `moveList`.
 * `PlayableUpdate` steps these movements, and `Finish` takes the same path with an infinite time
 * step. Positions are local to the object's parent, so a new parent changes what they mean.
 */
#include "game/adventure/player/AdventureObjectModelController.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

using AttachParam = ScriptObjectModelInfo::AttachParam;

void AdventureObjectModelController::ObjectModelInitialize() {
    if (const auto story = AdventureManager::instance()) preset = story->CurrentPresetItemGroup();
}

void AdventureObjectModelController::Execute(std::shared_ptr<const ScriptObjectModelInfo> record) {
    ObjectModelInitialize();
    const auto model = preset ? preset->Find(preset->objectModelGroup, record->modelID) : nullptr;
    if (!model) return log::Warning("Id{}番のオブジェクトモデルが存在しません", record->modelID);
    // Without this, the old movement would keep overwriting the position that the new movement or
    // attachment sets.
    std::erase_if(moveList, [&](const Move& move) { return move.model == model; });
    if (record->attachSetting.attachTaype == AttachParam::Type::NONE)
        moveList.push_back(MoveOf(*record, *preset));
    else
        AttachStart(*model, *record);
}

// Attaching objects

void AdventureObjectModelController::AttachStart(SceneObject& model,
                                                 const ScriptObjectModelInfo& record) const {
    const AttachParam& setting = record.attachSetting;
    const auto holder = [&]() -> Ref<SceneObject> {
        // `modelID` is the object's index in `objectModelGroup`. The character that holds the object has the
        // same index in `charaItemGroup`.
        if (setting.attachTaype == AttachParam::Type::PRESETModel)
            return preset->Find(preset->charaItemGroup, record.modelID);
        if (setting.attachTaype == AttachParam::Type::PLAYERModel) return PlayerCharacter();
        return nullptr;
    };
    if (setting.attachTaype == AttachParam::Type::PRESETPoint) {
        // Here `id` is an index in `attachPointGroup`. If it is out of range, the object stays as
        // it is.
        if (setting.id >= 0 && setting.id < int(preset->attachPointGroup.size()))
            SetParent(model, preset->attachPointGroup[size_t(setting.id)], setting.localTransform.pos);
        return;
    }
    // Indexed by `attachiPoint`, so the order must match that enum. The lookup with `at` throws
    // for a value above 3.
    static constexpr std::array<const char*, 4> joints = {"", HEAD_NAME, HAND_R_NAME, HAND_L_NAME};
    if (const auto who = holder(); who && setting.attachiPoint != AttachParam::Point::NONE)
        if (const Ref<SceneObject> joint = who->Find(joints.at(size_t(setting.attachiPoint)))) {
            SetParent(model, joint, setting.localTransform.pos);
            // A story can't know which way the player faces, so the object turns with the player.
            if (setting.attachTaype == AttachParam::Type::PLAYERModel)
                model.transform.SetRotation(who->transform.Rotation());
        }
}

void AdventureObjectModelController::SetParent(SceneObject& model, const Ref<SceneObject>& parent,
                                               glm::vec3 position) {
    if (!parent) log::Warning("親オブジェクトが見つかりませんでした。");
    if (parent == &model)
        return log::Warning("オブジェクトを同じオブジェクトの子供に設定することは不可能です。");
    model.SetParent(parent.Get());
    // Set this after the parent, because the offset is measured from the new parent.
    model.transform.SetLocalPosition(position);
}

// Moving objects

AdventureObjectModelController::Move
AdventureObjectModelController::MoveOf(const ScriptObjectModelInfo& record,
                                       const AdventurePresetItemGroup& preset) {
    const auto place = [&](const TransformParam& authored, const std::string& number) {
        // A preset point that exists takes precedence over the authored position. An empty number
        // means that no point was chosen, so it causes no warning.
        const auto point = preset.GetPresetPotion(number);
        if (!point && !number.empty()) log::Warning("プリセット{}番は存在しません。", number);
        return point ? point->transform.LocalPosition() : authored.pos;
    };
    // `model` isn't checked before it is used below, because `Execute` has already found an object
    // with this ID.
    Move move{.model = preset.Find(preset.objectModelGroup, record.modelID), .seconds = record.executeTime};
    move.way.from = move.model->transform.LocalPosition();
    float left = record.executeTime;
    for (const auto& stop : record.routePoints) {
        move.way.legs.push_back({place(stop.point, stop.presetPointID), stop.executeTime});
        left -= stop.executeTime;
    }
    // The last leg gets the time that the stops leave over. With 3 s in all and stops of 1 s and
    // 1.5 s, it takes 0.5 s. With two stops of 2 s, `left` is -1, so the leg gets 0 s, and `Step`
    // ends the movement after 3 s although the stops add up to 4 s.
    move.way.legs.push_back({place(record.endTransform, record.presetEndPointID), std::max(left, 0.0f)});
    return move;
}

bool AdventureObjectModelController::Move::Step(float in_delta_time) {
    seconds -= in_delta_time;
    // The movement ends when the way is complete or the whole time is up, whichever comes first.
    // An infinite step makes `seconds` negative, so it ends the movement in one call.
    if (!way.Step(in_delta_time) || seconds <= 0) way.Finish();
    if (model) model->transform.SetLocalPosition(way.Place());
    return !way.legs.empty();
}

void AdventureObjectModelController::PlayableUpdate(float in_delta_time) {
    std::erase_if(moveList, [&](Move& move) { return !move.Step(in_delta_time); });
}

}
