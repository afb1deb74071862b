/*
 * Fills small menu icons from master data rows or from the player's progress, and hides or empties
 * them when there is nothing to show. Setters apply at once what needs no loading, and start
 * picture loads that finish later through ShowPicture. Each loading icon passes its own request
 * object to that call.
 */
#include "game/ui/SmallIcons.h"

#include "engine/ui/SpriteAtlas.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/SkillTexts.h"

namespace solvane {

void CharacterIcon::SetData(const MasterRow<AnotherCharacterMasterData>& character) {
    Show(character ? character->character_id : 0, character ? character->iconId : "");
}

void EnemyIcon::SetData(const MasterRow<EnemyDataMasterData>& enemy, bool) {
    object().SetActive(bool(enemy));
    // Besides hiding the object, this clears the request and the old thumbnail, so a reused cell
    // doesn't keep the previous enemy's picture.
    if (!enemy) return Release();
    LoadThumbnail(enemy->icon_addressable_name).Forget();
    SetBaseSprite(enemy->enemy_id);
}

Task<> EnemyIcon::LoadThumbnail(std::string address) {
    co_await ShowPicture(_textureHandler, std::move(address), _thumbnail, _loading, WhenMissing::HideLoading);
}

void EnemyIcon::SetBaseSprite(int enemyId) {
    auto atlas = UIManager::instance()->GetSpriteAtlas(SpriteAtlasNameEnum::CommonSpriteAtlas);
    // Without the atlas, the frame keeps the picture it had.
    if (!atlas) return;
    auto status = MasterDataAccessor::instance()->GetEnemyStatusMaster(enemyId);
    int type = status ? status->style_type : 1;
    // Only types 2 and 3 have their own frame here: type 3 gives "Icon_Enemybase_03", while type 5
    // or a missing status row gives "Icon_Enemybase_01".
    _base->sprite = atlas->GetSprite(fmt::format("Icon_Enemybase_0{}", type == 2 || type == 3 ? type : 1));
}

void EnemyIcon::Release() {
    _textureHandler.Clear();
    _thumbnail->sprite = {};
    _thumbnail->SetEnabled(false);
}

void EnemyIcon::SetLoading(bool shown) {
    if (_loading) _loading->SetEnabled(shown);
}

void EquippedStyleIcon::SetIcon(bool shown, bool own) {
    object().SetActive(shown);
    _icon->sprite = own ? _selfSprite : _otherSprite;
}

void DifficultyUI::SetDifficulty(int type) {
    auto difficulty = MasterDataAccessor::instance()->GetDifficultyTypeMasterData(type);
    object().SetActive(bool(difficulty));
    if (!difficulty) return;
    _label->text = LocalizeManager::instance()->GetLocalizedString("Difficulty", difficulty->name);
    Load(difficulty->imageAddressable).Forget();
}

Task<> DifficultyUI::Load(std::string address) {
    co_await ShowPicture(_spriteHandle, std::move(address), _image);
}

void FunctionReleaseConditionText::Initialize(FunctionReleaseType type) {
    bool locked = !GameDataAccessor::instance()->IsFunctionRelease(type);
    _image->SetEnabled(locked);
    _label->SetEnabled(locked);
    // The text is looked up only while the feature is locked, as the label is disabled otherwise.
    if (locked) _label->text = SystemUtility::GetFunctionReleaseConditionText(type);
}

}
