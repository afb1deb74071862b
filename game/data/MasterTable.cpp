#include "game/data/MasterTable.h"

#include "engine/core/Phases.h"
#include "engine/core/Values.h"
#include "engine/files/Csv.h"

namespace solvane {
namespace {

std::map<std::string, ConvertMasterData*, std::less<>>& Tables() {
    static auto* tables = new std::map<std::string, ConvertMasterData*, std::less<>>;
    return *tables;
}

// Where each field of a row finds its cell.
struct Column {
    const Field* field;
    size_t cell;
};

// A header cell fills the field of its name, whatever the letters' case and the field's underscores.
std::vector<Column> MatchColumns(const RecordInfo& record, const std::vector<std::string_view>& header) {
    auto lower = [](std::string_view text, bool dropUnderscores) {
        std::string result;
        for (char c : text)
            if (c != '_' || !dropUnderscores) result += char(tolower(c));
        return result;
    };
    std::vector<Column> columns;
    for (const Field& field : record.fields) {
        std::string name = lower(field.name, true);
        for (size_t cell = 0; cell < header.size(); ++cell)
            if (lower(header[cell], false) == name) {
                columns.push_back({&field, cell});
                break;
            }
    }
    return columns;
}

}

void ClearMasterTables() {
    for (auto& [name, table] : Tables())
        table->Clear();
}

static const PhaseStep clearTables(Phase::Start, &ClearMasterTables);

ConvertMasterData::ConvertMasterData(std::string name) : masterTableName(std::move(name)) {
    if (Tables().emplace(masterTableName, this).second) return;
    fmt::print(stderr, "error: two master tables are called {}\n", masterTableName);
    std::abort();
}

ConvertMasterData::~ConvertMasterData() { Tables().erase(masterTableName); }

ConvertMasterData* ConvertMasterData::Find(std::string_view name) {
    auto at = Tables().find(name);
    return at == Tables().end() ? nullptr : at->second;
}

std::vector<std::string> ConvertMasterData::Names() {
    std::vector<std::string> names;
    for (auto& [name, table] : Tables())
        names.push_back(name);
    return names;
}

namespace detail {

void KeyIndex::Build(size_t rows, const std::function<size_t(size_t)>& hashOf) {
    size_t size = 16;
    while (size < 2 * rows)
        size *= 2;
    heads_.assign(size, none);
    next_.assign(rows, none);
    // Backwards, so that each chain runs in file order.
    for (size_t row = rows; row-- > 0;) {
        uint32_t& head = heads_[hashOf(row) & (size - 1)];
        next_[row] = std::exchange(head, uint32_t(row));
    }
}

void ConvertRows(std::string_view text, const FieldType& listType, void* rows) {
    if (text.starts_with("\xef\xbb\xbf")) text.remove_prefix(3);
    const RecordInfo& record = listType.element->record();
    std::vector<std::string_view> cells;
    std::vector<Column> columns;
    for (int line = 1; !text.empty(); ++line) {
        size_t end = std::min(text.find_first_of("\r\n"), text.size());
        SplitCsvLine(text.substr(0, end), cells);
        text.remove_prefix(std::min(end + (text.substr(end).starts_with("\r\n") ? 2 : 1), text.size()));
        if (line == 1) {
            columns = MatchColumns(record, cells);
            for (size_t cell = 0; cell < cells.size(); ++cell)
                if (std::ranges::find(columns, cell, &Column::cell) == columns.end())
                    log::Debug("{} has no field for the column {}", record.name, cells[cell]);
            continue;
        }
        void* row = listType.container->add(rows, {});
        for (const Column& column : columns) {
            if (column.cell >= cells.size())
                throw Error("line {} ends before its column {}", line, column.field->name);
            std::string_view cell = cells[column.cell];
            if (cell.empty()) continue;
            const FieldType& type = *column.field->type;
            // A bool is a word here, never a digit.
            if (!StoreText(type, column.field->In(row), cell))
                log::Warning("Master Convert Error => type:{},value:{}", type.name, cell);
        }
    }
}

}
}
