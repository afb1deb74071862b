#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/world/AutoBlink.h"
#include "game/world/AvaterSetter.h"
#include "game/world/ModelPartsLoader.h"

namespace engine {
class SkinnedMeshRenderer;
}

namespace solvane {

struct StyleMasterData;

// Builds a character's model from a skeleton and the parts of its style and costumes, and exchanges parts
// when the costumes change. A complete model works without its generator, which is then needed only to change
// costumes. The generator never removes a model.
class ModelGenerator final : public Object {
public:
    // Called when the model is complete and after each change of costumes, but never within CreateModel.
    using Completed = Callback<ModelGenerator&, SceneObject&>;
    using CostumeParameters = std::vector<CostumeParameter>;
    using CostumeDatas = std::vector<ClientAPI::UserInfo::CostumeData>;

    explicit ModelGenerator(SceneObject& inParent, Completed inOnCompleted = {});

    // `inAnimatorControllerAddressable` is an asset key. If it is empty, the model gets the controller of its
    // style or skeleton.
    void CreateModel(int inStyleId, const CostumeParameters& inCostumeParameters,
                     const std::string& inAnimatorControllerAddressable = "", bool inUseSizeBone = false,
                     bool inForceGetDefaultModel = false);
    void CreateModel(int inStyleId, const CostumeDatas& inCostumeDatas,
                     const std::string& inAnimatorControllerAddressable = "",
                     bool inForceGetDefaultModel = false);
    // Creates the model of an NPC or enemy. Without a costume id, the character wears the costume of its row
    // in CharacterGalleryMasterData.
    void CreateModelFromAnotherCharacterId(int inAnotherCharacterId, int inCostumeId = 0,
                                           const std::string& inBoneAddressable = "",
                                           const std::string& inAnimatorControllerAddressable = "");
    // Like CreateModelFromAnotherCharacterId, but returns the complete model, with a LookAtTarget on its
    // head. Returns null if this generator or its parent is removed before the model is complete.
    Task<Ref<SceneObject>> CreateStandingCharacter(int inAnotherCharacterId, int inCostumeId,
                                                   std::string inAnimatorControllerAddressable);
    void SetAllCostume(const CostumeParameters& inCostumeParameters);
    void SetAllCostume(const CostumeDatas& inCostumeDatas) {
        SetAllCostume(CostumeDataToCostumeParameter(inCostumeDatas));
    }
    // Puts on the costume with the parameter's id. The id 0 takes off the costume of the parameter's type.
    void SetCostume(const CostumeParameter& inCostumeParameter);
    // Releases the loaded assets. The model stays as it is.
    void Release();
    void SetOnCompleted(Completed inOnCompleted) { _onCompleted = std::move(inOnCompleted); }
    const std::map<CostumeType, CostumeParameter>& GetEquipCostumeList() const { return _equipCostumeList; }

    // Returns the types of costumes that are taken off when a costume of this type is put on.
    static const std::set<CostumeType>& ReplacedBy(CostumeType type);
    static CostumeParameters CostumeDataToCostumeParameter(const CostumeDatas& inCostumeDatas);
    static CostumeDatas CostumeParameterToCostumeData(const CostumeParameters& inCostumeParameters);
    static Ref<SkinnedMeshRenderer> FindFaceMesh(const SceneObject& inModel);

private:
    using Slots = std::set<ModelType>;
    struct ModelPartsData {
        // -1 if the model lacks this part, 0 for a part of the character's default costume.
        int costumeId = -1;
        // The type of the costume to which the part belongs.
        CostumeType costumeType = CostumeType::None;
        std::string addressable;
        std::shared_ptr<const Template> modelTemplate;
    };

    void CreateModelInternal(int inAnotherCharacterId, const MasterRow<StyleMasterData>& inStyle,
                             const CostumeParameters& inCostumeParameters, const std::string& inBone,
                             const std::string& inAnimatorController, bool inForceGetDefaultModel);
    void OnLoadedModelBase(ModelBaseLoader::Model inModel, ModelBaseLoader::Controller inController);
    void LoadModels(const Slots& slots);
    void OnLoaded(ModelType slot, std::shared_ptr<const Template> inParts);
    // Attaches all parts to the skeleton and calls `_onCompleted`. Does nothing while a part is still
    // loading.
    void Assemble();

    bool IsEquip(CostumeType type) const { return _equipCostumeList.at(type).id != 0; }
    void SetEquipCostumeParameter(const CostumeParameter& costume);
    bool IsGetDefaultModel(CostumeType type) const;
    void GetDefaultModel(CostumeType type);

    void TakeOffAll();
    void ClearModels(const std::function<bool(ModelType, const ModelPartsData&)>& which);
    // These functions return the slots that they have filled.
    Slots SetModel(ModelType slot, int costumeId, const MasterRow<CostumeModelMasterData>& model,
                   CostumeType type);
    Slots SetModelPartsDatas(const CostumeParameter& costume, bool skipsGlasses = false);
    Slots SetGlasses(int costumeId, CostumeType type);
    void SetModelPartsDatas(const CostumeParameters& costumes);
    Slots SetStyleModel();
    Slots SetDefaultModel();

    const Ref<SceneObject> _parent;
    Completed _onCompleted;
    Own<ModelBaseLoader> _modelBaseLoader;
    std::map<ModelType, Own<ModelPartsLoader>> _modelLoaders;
    std::map<ModelType, ModelPartsData> _modelPartsDatas;
    std::map<CostumeType, CostumeParameter> _equipCostumeList;
    std::map<ModelType, MasterRow<CostumeModelMasterData>> _defaultModels;
    Ref<AvaterSetter> _avaterSetter;
    Ref<AutoBlink> _autoBlink;
    MasterRow<StyleMasterData> _styleMasterData;
    int _anotherCharacterId = 0;
    // True while the skeleton is loading. The parts are loaded only afterwards.
    bool _waitsForSkeleton = false;
};

}
