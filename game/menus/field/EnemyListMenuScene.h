#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/FieldRecords.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EnemyIcon;

// An enemy of a field, in the list of enemies. Once defeated, it returns after some time.
struct MainEnemyListMenuScrollCellData {
    int generateId = 0, fieldId = 0;
    // When a defeated enemy returns, in milliseconds since 1970; 0 if the enemy is in its field.
    int64_t nextAt = 0;
    bool isNamed = false;

    bool IsWaiting() const;
};

class MainEnemyListMenuScrollCellView final : public ItemCell<MainEnemyListMenuScrollCellData> {
public:
    Ref<EnemyIcon> _enemyIcon;
    Ref<Image> _namedMark;
    Ref<Label> _fieldNameLabel, _repopCountdownLabel, _button_label;
    // The badge on the button that leads to the enemy's field. Shown if the enemy is there now.
    Ref<SceneObject> _moveFieldButtonBadge;

    void Show(const MainEnemyListMenuScrollCellData& enemy) override;

protected:
    void OnFrame() override;

private:
    void ShowState();

    MainEnemyListMenuScrollCellData enemy_;
    bool is_waiting_ = false;
    int64_t shown_seconds_ = -1;
};

// Lists the enemies of all open fields. The player can travel to an enemy's field, and can pay gems to bring
// back defeated enemies early.
class MainEnemyListMenuScene final : public MenuSceneBase {
public:
    Ref<ItemList<MainEnemyListMenuScrollCellData>> _list;
    Ref<CustomButton> _resetAllButton, _gemButton;
    Ref<Label> _freeDiaLabel, _paidDiaLabel;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void SetupController(ControllerData& data) override;

private:
    // Loads the list of enemies. Returns false if the server doesn't answer.
    Task<bool> Load();
    void ShowGems();
    Task<> VisitGemShop();
    void MoveMap(int fieldId);
    // Tells the player that an enemy has already come back, and loads the list again.
    Task<> TellAlreadyBack();
    // Brings back one defeated enemy, or with `isAll` all of them, if the player agrees to pay.
    Task<> Repop(std::vector<ClientAPI::IoRepopEnemyData> enemies, bool isAll);

    std::vector<ClientAPI::IoRepopEnemyData> defeatedEnemies_;
    bool is_loaded_ = false;
};

// Asks whether to pay gems to bring back defeated enemies.
class EnemyRepopPopup final : public CommonWindow {
public:
    static constexpr const char* address = "EnemyList/EnemyRepopPopup";
    struct InitData {
        int cost = 0;
        bool isAll = false;
    };

    HoldingLabels _freeDia, _paidDia;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);
};

// Shows how many gems the player has paid to bring back enemies. For a single enemy, a button leads to its
// field.
class EnemyRepopResultPopup final : public CommonWindow {
public:
    static constexpr const char* address = "EnemyList/EnemyRepopResultPopup";
    struct InitData {
        int freeSpent = 0, paidSpent = 0;
        bool isAll = false;
    };

    HoldingLabels _freeDia, _paidDia;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);
};

}
