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

// Filters the menus' lists of styles and equipment. Each bit of a filter stands for a value, such as a
// rarity. A set bit hides the cells with that value (see StyleFilter and EquipFilter). The cells of a list
// are records or pointers to records. Cells of styles need a `_styleMasterData` or `master_data`; cells of
// equipment need `equipMasterData`, `parameter()` and `extraAbilityMasterDatas`. The functions
// with a `bitFlag` also leave out equipment that the player no longer owns.
class EnumerableExtension {
public:
    using BitFlag = std::vector<uint8_t>;

    // Filters a list of styles (cells without `equipMasterData`). Throws if the list is empty.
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

    // Filters a list of equipment (cells with `equipMasterData`).
    template <class Cell>
        requires requires(const Cell& cell) { detail::RecordAt(cell).equipMasterData; }
    static std::vector<Cell> Filter(const std::vector<Cell>& source, const BitFlag& bitFlag) {
        std::vector<bool> bits = ToBits(bitFlag);
        return Where(source, [&](const auto& cell) { return !ChekcFilter(cell, bits); });
    }
    // Filters equipment, and leaves out the piece with the instance id `inInstanceId`, which is being
    // upgraded.
    template <class Cell> static std::vector<Cell> Filter(const std::vector<Cell>& source,
                                                          const BitFlag& bitFlag, int64_t inInstanceId) {
        std::vector<bool> bits = ToBits(bitFlag);
        return Where(source, [&](const auto& cell) {
            return !IsPiece(cell.parameter(), inInstanceId) && !ChekcFilter(cell, bits);
        });
    }
    // Returns the pieces of equipment with the id `equipId`, except the piece with the instance id
    // `inInstanceId`.
    template <class Cell>
    static std::vector<Cell> Filter(const std::vector<Cell>& source, int equipId, int64_t inInstanceId) {
        return Where(source, [&](const auto& cell) {
            return !IsPiece(cell.parameter(), inInstanceId) && cell.equipMasterData->equipId == equipId;
        });
    }

    // Whether the filter hides a piece of equipment.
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
