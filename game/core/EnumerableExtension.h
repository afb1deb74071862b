#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct EquipMasterData;
struct EquipParameter;
struct ExtraAbilityMasterData;
struct StyleMasterData;

namespace detail {

template <class T> const auto& RecordAt(const T& cell) {
    if constexpr (requires { *cell; })
        return *cell;
    else
        return cell;
}

}

// Narrows the lists of the menus. A set bit of the filter hides what it stands for (see StyleFilter and
// EquipFilter). Cells are records or pointers to records; any that has the members read here will do:
// `_styleMasterData` or `master_data` for styles; `equipMasterData`, `parameter()` and
// `extraAbilityMasterDatas` for equipment, which must still be owned.
class EnumerableExtension {
public:
    using BitFlag = std::vector<uint8_t>;

    // Styles. The list must not be empty.
    template <class Cell>
        requires(!requires(const Cell& cell) { detail::RecordAt(cell).equipMasterData; })
    static std::vector<Cell> Filter(const std::vector<Cell>& source, const BitFlag& bitFlag) {
        if (source.empty()) throw engine::Error("Cannot compute for a null or empty set.");
        std::vector<bool> bits = ToBits(bitFlag);
        return Where(source, [&](const auto& cell) {
            if constexpr (requires { cell._styleMasterData; })
                return ShowsStyle(*cell._styleMasterData, bits);
            else
                return ShowsStyle(*cell.master_data, bits);
        });
    }

    // Equipment.
    template <class Cell>
        requires requires(const Cell& cell) { detail::RecordAt(cell).equipMasterData; }
    static std::vector<Cell> Filter(const std::vector<Cell>& source, const BitFlag& bitFlag) {
        std::vector<bool> bits = ToBits(bitFlag);
        return Where(source, [&](const auto& cell) { return !ChekcFilter(cell, bits); });
    }
    // Without the piece that is being upgraded.
    template <class Cell> static std::vector<Cell> Filter(const std::vector<Cell>& source,
                                                          const BitFlag& bitFlag, int64_t inInstanceId) {
        std::vector<bool> bits = ToBits(bitFlag);
        return Where(source, [&](const auto& cell) {
            return !IsPiece(cell.parameter(), inInstanceId) && !ChekcFilter(cell, bits);
        });
    }
    // The other pieces of its kind.
    template <class Cell>
    static std::vector<Cell> Filter(const std::vector<Cell>& source, int equipId, int64_t inInstanceId) {
        return Where(source, [&](const auto& cell) {
            return !IsPiece(cell.parameter(), inInstanceId) && cell.equipMasterData->equipId == equipId;
        });
    }

    // True for what the filter hides.
    template <class Cell> static bool ChekcFilter(const Cell& cell, const std::vector<bool>& bits) {
        return HidesEquip(*cell.equipMasterData, cell.parameter(), cell.extraAbilityMasterDatas, bits);
    }

private:
    template <class Cell, class Condition>
    static std::vector<Cell> Where(const std::vector<Cell>& source, Condition condition) {
        std::vector<Cell> passed;
        for (const Cell& cell : source)
            if (condition(detail::RecordAt(cell))) passed.push_back(cell);
        return passed;
    }
    static std::vector<bool> ToBits(const BitFlag& bitFlag);
    static bool ShowsStyle(const StyleMasterData& style, const std::vector<bool>& bits);
    static bool IsPiece(const EquipParameter* piece, int64_t instanceId);
    static bool HidesEquip(const EquipMasterData& equip, const EquipParameter* piece,
                           const MasterRows<ExtraAbilityMasterData>& abilities,
                           const std::vector<bool>& bits);
};

}
