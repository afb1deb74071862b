/*
 * Builds a character model from a skeleton and up to seven parts, and swaps parts when costumes
 * change. Two tables share the work: `_equipCostumeList` holds the costume worn for each costume
 * type, and `_modelPartsDatas` holds what fills each slot of the model. Creating a model fills
 * both, loads the skeleton and only then the parts, while SetCostume edits both and loads just the
 * slots it has filled. Each finished part leads to Assemble, which waits for the last one, puts
 * the parts on the skeleton and calls back.
 */
#include "game/world/ModelGenerator.h"

#include "game/core/ResidentResourcesManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/PlayerCollection.h"
#include "game/world/LookAtTarget.h"

namespace solvane {
namespace {

// The constructor makes a loader and a table entry for exactly these slots, and the lookups with
// `at` rely on that.
const std::set<ModelType> allSlots = {ModelType::Style,   ModelType::TAndBSet, ModelType::Tops,
                                      ModelType::Bottoms, ModelType::Glasses,  ModelType::Head,
                                      ModelType::Face};

// For each slot: the slots that are cleared when this slot is filled.
const std::map<ModelType, std::set<ModelType>> replacedSlots = {
    {ModelType::Style, allSlots},
    {ModelType::TAndBSet, {ModelType::Style, ModelType::TAndBSet, ModelType::Tops, ModelType::Bottoms}},
    {ModelType::Tops, {ModelType::Style, ModelType::TAndBSet, ModelType::Tops}},
    {ModelType::Bottoms, {ModelType::Style, ModelType::TAndBSet, ModelType::Bottoms}},
    {ModelType::Glasses, {ModelType::Glasses}},
    {ModelType::Head, {ModelType::Style, ModelType::Head, ModelType::Face, ModelType::Glasses}},
    {ModelType::Face, {}}};

// The types of costumes that are taken off when a costume of the key's type is put on.
const std::map<CostumeType, std::set<CostumeType>> replacedCostumes = {
    {CostumeType::Style, {CostumeType::Head, CostumeType::Tops, CostumeType::Bottoms, CostumeType::TandB}},
    {CostumeType::TandB, {CostumeType::Style, CostumeType::Tops, CostumeType::Bottoms}},
    {CostumeType::Tops, {CostumeType::Style, CostumeType::TandB}},
    {CostumeType::Bottoms, {CostumeType::Style, CostumeType::TandB}},
    {CostumeType::Glasses, {}},
    {CostumeType::Head, {CostumeType::Style}}};

// A part of the character's default costume, such as the head or the top.
struct DefaultPart {
    CostumeType type;
    ModelType slot;
    // Points to the column of the costume's row that holds this part's model id, so that
    // GetDefaultModel can read different columns in one loop.
    int CharacterCostumeMasterData::* modelId;
};
// Face and glasses belong to the type Head, so a default head brings all three.
constexpr std::array defaultParts = {
    DefaultPart{CostumeType::Head, ModelType::Head, &CharacterCostumeMasterData::head},
    DefaultPart{CostumeType::Head, ModelType::Face, &CharacterCostumeMasterData::face},
    DefaultPart{CostumeType::Head, ModelType::Glasses, &CharacterCostumeMasterData::glasses},
    DefaultPart{CostumeType::Tops, ModelType::Tops, &CharacterCostumeMasterData::top},
    DefaultPart{CostumeType::Bottoms, ModelType::Bottoms, &CharacterCostumeMasterData::bottom}};
constexpr std::array defaultTypes = {CostumeType::Head, CostumeType::Tops, CostumeType::Bottoms};

// Size 2 gives "L_bone". Sizes below 1 or above 4 give "S_bone", the entry at 0.
std::string GetSizeBoneAddressableName(const AnotherCharacterMasterData& character) {
    static constexpr std::array names = {"S_bone", "M_bone", "L_bone", "X_bone", "G_bone"};
    return names[character.size > 0 && character.size < int(names.size()) ? size_t(character.size) : 0];
}

std::string OwnBone(int anotherCharacterId) { return fmt::format("bone_{}", anotherCharacterId); }

// Among the costumes of this type that the player owns and the character can wear, finds the one with the
// lowest id.
MasterRow<CharacterCostumeMasterData> FindDefaultCostume(CostumeType type, int anotherCharacterId) {
    auto master = MasterDataAccessor::instance();
    auto character = master->GetAnotherCharacterMaster(anotherCharacterId);
    // This is a reference, so the sort reorders the player's own list. After it, the first match
    // has the lowest id.
    std::vector<int>& owned = GameDataAccessor::instance()->system->costume;
    std::ranges::sort(owned);
    for (int id : owned)
        if (auto costume = master->GetCostumeMasterData(id);
            costume && costume->costumeType == type && SystemUtility::IsEquipableCostume(costume, character))
            return costume;
    return nullptr;
}

}

ModelGenerator::ModelGenerator(SceneObject& inParent, Completed inOnCompleted)
    : _parent(&inParent), _onCompleted(std::move(inOnCompleted)),
      _modelBaseLoader(Make<ModelBaseLoader>(Callback<ModelBaseLoader::Model, ModelBaseLoader::Controller>(
          this, &ModelGenerator::OnLoadedModelBase))) {
    for (ModelType slot : allSlots) {
        _modelLoaders[slot] =
            Make<ModelPartsLoader>(slot, ModelPartsLoader::Completed(this, &ModelGenerator::OnLoaded));
        _modelPartsDatas[slot];
    }
    // The keys of `replacedCostumes` are the types that can be worn. SetEquipCostumeParameter
    // ignores a type without an entry, such as NotEquip.
    for (auto& [type, replaced] : replacedCostumes)
        _equipCostumeList[type].costume_type = type;
}

const std::set<CostumeType>& ModelGenerator::ReplacedBy(CostumeType type) {
    return replacedCostumes.at(type);
}

// Conversion of saved costumes

ModelGenerator::CostumeParameters
ModelGenerator::CostumeDataToCostumeParameter(const CostumeDatas& inCostumeDatas) {
    CostumeParameters costumes;
    for (auto& [id, dress] : inCostumeDatas)
        if (auto row = MasterDataAccessor::instance()->GetCostumeMasterData(id))
            costumes.push_back({row->costumeType, id, dress});
    return costumes;
}

ModelGenerator::CostumeDatas
ModelGenerator::CostumeParameterToCostumeData(const CostumeParameters& inCostumeParameters) {
    CostumeDatas costumes;
    for (auto& [type, id, dress] : inCostumeParameters)
        if (id > 0) costumes.push_back({id, dress});
    return costumes;
}

// Building models

void ModelGenerator::CreateModel(int inStyleId, const CostumeParameters& inCostumeParameters,
                                 const std::string& inAnimatorControllerAddressable, bool inUseSizeBone,
                                 bool inForceGetDefaultModel) {
    // `inStyleId` must have a row in the master data. The row supplies the character and, if no
    // controller key is given, the motion.
    auto master = MasterDataAccessor::instance();
    auto style = master->GetStyleMaster(inStyleId);
    const int character = style->another_character_id();
    CreateModelInternal(character, style, inCostumeParameters,
                        inUseSizeBone
                            ? GetSizeBoneAddressableName(*master->GetAnotherCharacterMaster(character))
                            : OwnBone(character),
                        inAnimatorControllerAddressable.empty() ? style->overrideMotionAddressableName
                                                                : inAnimatorControllerAddressable,
                        inForceGetDefaultModel);
}

void ModelGenerator::CreateModel(int inStyleId, const CostumeDatas& inCostumeDatas,
                                 const std::string& inAnimatorControllerAddressable,
                                 bool inForceGetDefaultModel) {
    CreateModel(inStyleId, CostumeDataToCostumeParameter(inCostumeDatas), inAnimatorControllerAddressable,
                false, inForceGetDefaultModel);
}

void ModelGenerator::CreateModelFromAnotherCharacterId(int inAnotherCharacterId, int inCostumeId,
                                                       const std::string& inBoneAddressable,
                                                       const std::string& inAnimatorControllerAddressable) {
    auto master = MasterDataAccessor::instance();
    auto character = master->GetAnotherCharacterMaster(inAnotherCharacterId);
    std::string bone = inBoneAddressable.empty() ? OwnBone(inAnotherCharacterId) : inBoneAddressable;
    // `inBoneAddressable` counts only for a character whose `exclusiveBone` isn't 0. The others
    // use the skeleton of their size.
    if (character->exclusiveBone == 0) bone = GetSizeBoneAddressableName(*character);
    // A costume of type NotEquip fills slots but isn't recorded as worn. As there is no style here
    // either, SetStyleModel does nothing, and SetDefaultModel adds only the character's own face
    // and head where they are needed.
    CostumeParameters costumes;
    if (inCostumeId > 0)
        costumes = {{CostumeType::NotEquip, inCostumeId}};
    else if (auto gallery = master->GetCharacterGalleryMaster(inAnotherCharacterId))
        costumes = {{CostumeType::NotEquip, gallery->costumeId}};
    CreateModelInternal(inAnotherCharacterId, nullptr, costumes, bone, inAnimatorControllerAddressable,
                        false);
}

Task<Ref<SceneObject>> ModelGenerator::CreateStandingCharacter(int inAnotherCharacterId, int inCostumeId,
                                                               std::string inAnimatorControllerAddressable) {
    // Shared with the callback, which stays in the generator after this task has ended and may run
    // again when costumes change.
    const auto made = std::make_shared<Ref<SceneObject>>();
    SetOnCompleted([made](ModelGenerator&, SceneObject& model) {
        if (SceneObject* head = model.Find("jnt_head")) head->Add<LookAtTarget>();
        *made = &model;
    });
    CreateModelFromAnotherCharacterId(inAnotherCharacterId, inCostumeId, "", inAnimatorControllerAddressable);
    // Stop waiting if the generator or the parent is gone, since no model will come then. The
    // result is null in that case.
    co_await Until(
        [made, generator = Ref(this), parent = _parent] { return *made || !generator || !parent; });
    co_return *made;
}

// Starts a build from nothing. The worn costumes are recorded before the defaults are chosen,
// because IsGetDefaultModel reads them. The slots are filled before the skeleton is requested, and
// are loaded after it has arrived.
void ModelGenerator::CreateModelInternal(int inAnotherCharacterId, const MasterRow<StyleMasterData>& inStyle,
                                         const CostumeParameters& inCostumeParameters,
                                         const std::string& inBone, const std::string& inAnimatorController,
                                         bool inForceGetDefaultModel) {
    _styleMasterData = inStyle;
    // The cached default parts fit one character only.
    if (std::exchange(_anotherCharacterId, inAnotherCharacterId) != inAnotherCharacterId)
        _defaultModels.clear();
    Release();
    for (const CostumeParameter& costume : inCostumeParameters)
        SetEquipCostumeParameter(costume);
    // This looks the default parts up again even if they are cached, while SetDefaultModel only
    // looks up those that are absent. GetDefaultModel needs the style for its fallback.
    for (CostumeType type : defaultTypes)
        if (inStyle && (inForceGetDefaultModel || IsGetDefaultModel(type))) GetDefaultModel(type);
    SetModelPartsDatas(inCostumeParameters);
    // While this is true, LoadModels does nothing. Costumes that change in the meantime are only
    // recorded, and OnLoadedModelBase then loads every slot.
    _waitsForSkeleton = true;
    _modelBaseLoader->SetModelAddressable(inBone);
    _modelBaseLoader->SetAnimatorControllerAddressable(inAnimatorController);
    _modelBaseLoader->Load();
}

void ModelGenerator::Release() {
    _modelBaseLoader->Release();
    TakeOffAll();
}

void ModelGenerator::OnLoadedModelBase(ModelBaseLoader::Model inModel,
                                       ModelBaseLoader::Controller inController) {
    if (!inModel || !_parent) return;
    _waitsForSkeleton = false;
    SceneObject& model = inModel->Instantiate(*_parent);
    _avaterSetter = &model.GetOrAdd<AvaterSetter>();
    _avaterSetter->SetupRootBone("jnt_root");
    _avaterSetter->InitializeBoneDictionary();
    _autoBlink = model.Get<AutoBlink>();
    // A blink component that the skeleton brings along keeps its own setting; only a new one is
    // switched on.
    if (!_autoBlink) {
        _autoBlink = &model.Add<AutoBlink>();
        _autoBlink->SetAutoBlinkEnabled(true);
    }
    if (auto resources = ResidentResourcesManager::instance())
        _autoBlink->Initialize(resources->auto_blink_data);
    _avaterSetter->SetAnimatorController(inController);
    LoadModels(allSlots);
}

// Prepares every loader before the first one starts: a part that finishes early calls Assemble,
// which must see that the others are still due. Without any slots there is nothing to wait for, so
// the model is assembled directly and the callback still comes.
void ModelGenerator::LoadModels(const Slots& slots) {
    if (_waitsForSkeleton) return;
    for (ModelType slot : slots)
        _modelLoaders.at(slot)->PrepareLoad();
    for (ModelType slot : slots)
        _modelLoaders.at(slot)->Load(_modelPartsDatas.at(slot).addressable);
    if (slots.empty()) Assemble();
}

void ModelGenerator::OnLoaded(ModelType slot, std::shared_ptr<const Template> inParts) {
    _modelPartsDatas.at(slot).modelTemplate = std::move(inParts);
    Assemble();
}

// Runs after each loaded part, but goes on only when no loader is busy. It then rebuilds every
// slot: unchanged slots still hold their template, and cleared ones have none and so just lose
// their part.
void ModelGenerator::Assemble() {
    const bool isLoading =
        std::ranges::any_of(_modelLoaders, [](auto& entry) { return entry.second->isLoading(); });
    if (isLoading || !_avaterSetter) return;
    for (auto& [slot, parts] : _modelPartsDatas) {
        _avaterSetter->Remove(slot);
        if (parts.modelTemplate) _avaterSetter->Set(slot, *parts.modelTemplate);
    }
    SceneObject& model = _avaterSetter->object();
    // The animator must find the new face, as clips may move its blend shapes.
    if (auto animator = model.Get<Animator>()) animator->Rebind();
    _autoBlink->SetFaceMeshRenderer(FindFaceMesh(model));
    _autoBlink->StartBlink();
    // This comes last, so that the callback gets a model with its parts in place. It is called
    // after each costume change too, not only after the first build.
    _onCompleted(*this, model);
}

Ref<SkinnedMeshRenderer> ModelGenerator::FindFaceMesh(const SceneObject& inModel) {
    for (auto& mesh : inModel.GetAllInChildren<SkinnedMeshRenderer>())
        if (mesh->object().name == "msh_face") return mesh;
    return nullptr;
}

// Changing costumes

void ModelGenerator::SetAllCostume(const CostumeParameters& inCostumeParameters) {
    TakeOffAll();
    for (const CostumeParameter& costume : inCostumeParameters)
        SetEquipCostumeParameter(costume);
    SetModelPartsDatas(inCostumeParameters);
    LoadModels(allSlots);
}

// Puts on one costume, or takes off the type's costume if the id is 0. The steps build on each
// other: record what is worn, clear the slots that conflict, fill the new parts, restore glasses,
// and let the style and the defaults fill the gaps.
void ModelGenerator::SetCostume(const CostumeParameter& inCostumeParameter) {
    const auto [type, id, dress] = inCostumeParameter;
    const int worn = _equipCostumeList.at(type).id;
    if (id == worn) return;
    SetEquipCostumeParameter(inCostumeParameter);
    for (CostumeType other : ReplacedBy(type))
        _equipCostumeList.at(other).id = 0;

    // When a costume is taken off, the id is compared too, as SetDefaultModel may have given the
    // face the type None while keeping the costume's id.
    ClearModels([&](ModelType, const ModelPartsData& parts) {
        return parts.costumeType == type || (id == 0 && parts.costumeId == worn);
    });
    // For example, costume 7 fills Tops and Bottoms, and a new top is put on. Filling Tops clears
    // Style, TAndBSet and Tops, so `lost` contains 7, and the second ClearModels empties Bottoms
    // as well.
    Slots replaced;
    for (auto& [slot, model] : SystemUtility::GetCostumeModels(id))
        replaced.insert(replacedSlots.at(slot).begin(), replacedSlots.at(slot).end());
    // A costume that loses one part is taken off as a whole, unless only the glasses are replaced.
    std::set<int> lost;
    for (ModelType slot : replaced)
        if (type != CostumeType::Glasses) lost.insert(_modelPartsDatas.at(slot).costumeId);
    ClearModels([&](ModelType slot, const ModelPartsData& parts) {
        return replaced.contains(slot) || lost.contains(parts.costumeId);
    });

    Slots changed = SetModelPartsDatas(inCostumeParameter);
    // Taking off separate glasses brings back those of the worn head costume, if it has any.
    if (type == CostumeType::Glasses && id == 0 && IsEquip(CostumeType::Head))
        changed.merge(SetGlasses(_equipCostumeList.at(CostumeType::Head).id, CostumeType::Head));
    // The reverse case: glasses 30 are worn, and the new head costume 40 brings its own. The slot
    // now holds 40, so 30 is put back.
    const CostumeParameter& glasses = _equipCostumeList.at(CostumeType::Glasses);
    if (glasses.id != 0 && glasses.id != _modelPartsDatas.at(ModelType::Glasses).costumeId)
        changed.merge(SetModelPartsDatas(glasses));
    changed.merge(SetStyleModel());
    changed.merge(SetDefaultModel());
    // Slots that were only cleared aren't in `changed`. Their template is already gone, so
    // Assemble removes their parts without a load.
    LoadModels(changed);
}

void ModelGenerator::SetEquipCostumeParameter(const CostumeParameter& costume) {
    auto entry = _equipCostumeList.find(costume.costume_type);
    if (entry != _equipCostumeList.end()) entry->second.id = costume.id;
}

// Tells whether default parts must fill a gap of this type. With only a top worn, Head and Bottoms
// get defaults. With only a costume of type TandB, just Head does. With nothing worn, no type
// does, as SetStyleModel then uses the style's costume.
bool ModelGenerator::IsGetDefaultModel(CostumeType type) const {
    if (IsEquip(CostumeType::Style) || IsEquip(type)) return false;
    const bool isHalfDressed = IsEquip(CostumeType::Tops) || IsEquip(CostumeType::Bottoms);
    if (type == CostumeType::Head) return isHalfDressed || IsEquip(CostumeType::TandB);
    return !IsEquip(CostumeType::TandB) && (isHalfDressed || IsEquip(CostumeType::Head));
}

// Stores the result in `_defaultModels`, even null if there is no costume, so that SetDefaultModel
// doesn't repeat the search.
void ModelGenerator::GetDefaultModel(CostumeType type) {
    auto master = MasterDataAccessor::instance();
    auto costume = FindDefaultCostume(type, _anotherCharacterId);
    // If the player owns no costume of this type, use the style's own costume if it covers top and bottom.
    // The character would be half dressed otherwise.
    if (!costume && type != CostumeType::Head)
        if (auto own = master->GetCostumeMasterData(_styleMasterData->style_id);
            own && own->costumeTopType == ModelDivisionType::TAndB)
            costume = own;
    for (const DefaultPart& part : defaultParts)
        if (part.type == type)
            _defaultModels[part.slot] =
                costume ? master->GetCostumeModelMasterData((*costume).*part.modelId) : nullptr;
}

// Putting costumes on and taking them off

void ModelGenerator::TakeOffAll() {
    ClearModels([](auto...) { return true; });
    for (auto& [type, costume] : _equipCostumeList)
        costume.ResetValue();
}

// Cancels the slot's loader as well, since a late part would otherwise fill the slot again.
// Earlier slots are already empty when `which` is called, so it must judge a slot by its arguments
// alone.
void ModelGenerator::ClearModels(const std::function<bool(ModelType, const ModelPartsData&)>& which) {
    for (auto& [slot, parts] : _modelPartsDatas)
        if (which(slot, parts)) {
            parts = {};
            _modelLoaders.at(slot)->Cancel();
        }
}

// If `model` is null, the slot still records the costume but gets an empty key. SetDefaultModel
// can then put in the character's own head or face.
ModelGenerator::Slots ModelGenerator::SetModel(ModelType slot, int costumeId,
                                               const MasterRow<CostumeModelMasterData>& model,
                                               CostumeType type) {
    ModelPartsData& parts = _modelPartsDatas.at(slot);
    parts.costumeId = costumeId;
    parts.costumeType = type;
    parts.addressable = model ? model->addressable : "";
    return {slot};
}

ModelGenerator::Slots ModelGenerator::SetModelPartsDatas(const CostumeParameter& costume, bool skipsGlasses) {
    Slots filled;
    for (auto& [slot, model] : SystemUtility::GetCostumeModels(costume.id))
        if (!skipsGlasses || slot != ModelType::Glasses)
            filled.merge(SetModel(slot, costume.id, model, costume.costume_type));
    return filled;
}

ModelGenerator::Slots ModelGenerator::SetGlasses(int costumeId, CostumeType type) {
    auto models = SystemUtility::GetCostumeModels(costumeId);
    auto glasses = models.find(ModelType::Glasses);
    if (glasses == models.end()) return {};
    return SetModel(ModelType::Glasses, costumeId, glasses->second, type);
}

// The filled slots aren't returned, because CreateModelInternal and SetAllCostume lead to a load
// of all slots anyway.
void ModelGenerator::SetModelPartsDatas(const CostumeParameters& costumes) {
    auto isGlasses = [](const CostumeParameter& costume) {
        return costume.costume_type == CostumeType::Glasses;
    };
    for (const CostumeParameter& costume : costumes)
        if (costume.id != 0 && !isGlasses(costume)) SetModelPartsDatas(costume);
    // Set the glasses after all other costumes, so that they replace glasses that belong to another costume.
    if (auto glasses = std::ranges::find_if(costumes, isGlasses); glasses != costumes.end())
        SetModelPartsDatas(*glasses);
    // The style comes before the defaults, because SetStyleModel may clear all default parts.
    SetStyleModel();
    SetDefaultModel();
}

// Uses the style's costume if no main slot holds a costume with a positive id; face, glasses and
// default parts, whose id is 0, don't count. Glasses have their own rule at the end: a worn
// costume of type Style supplies them before the character's style does.
ModelGenerator::Slots ModelGenerator::SetStyleModel() {
    Slots filled;
    if (!_styleMasterData) return filled;
    auto isWorn = [this](ModelType slot) { return _modelPartsDatas.at(slot).costumeId > 0; };
    const int style = _styleMasterData->style_id;
    const int worn = _equipCostumeList.at(CostumeType::Style).id;
    if (std::ranges::none_of(std::array{ModelType::Style, ModelType::TAndBSet, ModelType::Tops,
                                        ModelType::Bottoms, ModelType::Head},
                             isWorn)) {
        // Remove default parts, which would be visible beside the style's own parts.
        ClearModels([](ModelType, const ModelPartsData& parts) { return parts.costumeId == 0; });
        filled = SetModelPartsDatas({CostumeType::Style, style}, true);
    }
    if (!isWorn(ModelType::Glasses)) filled.merge(SetGlasses(worn > 0 ? worn : style, CostumeType::Style));
    return filled;
}

// Fills gaps in two passes: first the default costumes' parts, stored with id 0, then the
// character's own face and head.
ModelGenerator::Slots ModelGenerator::SetDefaultModel() {
    Slots filled;
    for (const DefaultPart& part : defaultParts) {
        if (!_styleMasterData || !IsGetDefaultModel(part.type)) continue;
        // Glasses that are worn separately must not be overwritten by those of the default head.
        if (part.slot == ModelType::Glasses && IsEquip(CostumeType::Glasses)) continue;
        if (!_defaultModels.contains(part.slot)) GetDefaultModel(part.type);
        filled.merge(SetModel(part.slot, 0, _defaultModels.at(part.slot), part.type));
    }
    // Leaves the slot alone if it has a key or if a Style model is present. Otherwise character
    // 1001 gets "face_1001" or "head_1001". The costume's id is kept, so that SetCostume can still
    // clear the slot together with its costume; a negative id becomes 0.
    auto setOwn = [&](ModelType slot, const char* prefix, CostumeType type) {
        ModelPartsData& parts = _modelPartsDatas.at(slot);
        if (!parts.addressable.empty() || !_modelPartsDatas.at(ModelType::Style).addressable.empty()) return;
        parts = {std::max(parts.costumeId, 0), type, fmt::format("{}{}", prefix, _anotherCharacterId)};
        filled.insert(slot);
    };
    setOwn(ModelType::Face, "face_", CostumeType::None);
    setOwn(ModelType::Head, "head_", CostumeType::Head);
    return filled;
}

}
