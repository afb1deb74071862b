#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/SelectableIcon.h"

// The icons and marks that menus put on their cells.
namespace solvane {

struct AnotherCharacterMasterData;
struct EnemyDataMasterData;
enum class FunctionReleaseType : uint8_t;

// The icon of a playable character.
class CharacterIcon final : public SelectableIcon {
public:
    void SetData(const MasterRow<AnotherCharacterMasterData>& character);
};

class EnemyIcon : public Behaviour {
public:
    // Shown while the thumbnail is loading; may be null.
    Ref<Image> _loading;
    Ref<Image> _thumbnail;
    // The frame. Its picture depends on the enemy's style type.
    Ref<Image> _base;

    // Hides the icon if `enemy` is null.
    virtual void SetData(const MasterRow<EnemyDataMasterData>& enemy, bool boss);
    Task<> LoadThumbnail(std::string address);
    void SetBaseSprite(int enemyId);
    void Release();
    void SetLoading(bool shown);

private:
    LatestRequest _textureHandler;
};

// Marks equipment that the selected character style, or another style, already uses.
class EquippedStyleIcon final : public Behaviour {
public:
    Ref<Image> _icon;
    Sprite _selfSprite, _otherSprite;

    void SetIcon(bool shown, bool own);
};

class ExtraAbilityLevelIcon : public Behaviour {
public:
    Ref<Label> _levelLabel;

    virtual void SetLevel(int level) { _levelLabel->text = std::to_string(level); }
};

class DifficultyUI final : public Behaviour {
public:
    Ref<Label> _label;
    Ref<Image> _image;

    // Hides the object if there is no such difficulty.
    void SetDifficulty(int type);
    Task<> Load(std::string address);
    void RelaseImage() { _spriteHandle.Clear(); }

private:
    LatestRequest _spriteHandle;
};

// An overlay for the button of a feature that the player hasn't unlocked yet. Says how to unlock the feature.
class FunctionReleaseConditionText final : public Behaviour {
public:
    Ref<Image> _image;
    Ref<Label> _label;

    void Initialize(FunctionReleaseType type);
};

}
