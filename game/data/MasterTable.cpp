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
        table->Set(table->kind_.create());
}

static const PhaseStep clearTables(Phase::Start, &ClearMasterTables);

void ThrowNoRow(const std::type_info& row) { throw Error("there is no such {}", ClassName(row)); }

ConvertMasterData::ConvertMasterData(std::string name, const RowsKind& kind)
    : masterTableName(std::move(name)), kind_(kind), rows_(kind.create()) {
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

std::function<void()> ConvertMasterData::Convert(std::string_view masterBinary) {
    std::shared_ptr<void> rows = kind_.create();
    detail::ConvertRows(masterBinary, kind_.type, rows.get());
    return [this, rows] { Set(rows); };
}

void ConvertMasterData::Set(std::shared_ptr<const void> rows) {
    std::lock_guard lock(mutex_);
    rows_ = std::move(rows);
    indexes_.clear();
    ++version_;
}

namespace detail {

// Finds rows by key without looking at the others: each row knows the next with the same hash, in file order.
class KeyIndex {
public:
    static constexpr uint32_t none = ~0u;

    explicit KeyIndex(const std::vector<size_t>& hashes) : next_(hashes.size(), none) {
        size_t size = 16;
        while (size < 2 * hashes.size())
            size *= 2;
        heads_.assign(size, none);
        // Backwards, so that each chain runs in file order.
        for (size_t row = hashes.size(); row-- > 0;)
            next_[row] = std::exchange(heads_[hashes[row] & (size - 1)], uint32_t(row));
    }
    uint32_t First(size_t hash) const { return heads_[hash & (heads_.size() - 1)]; }
    uint32_t Next(uint32_t row) const { return next_[row]; }

private:
    std::vector<uint32_t> heads_;
    std::vector<uint32_t> next_;
};

static size_t HashOf(std::span<const KeyValue> values) {
    size_t hash = 0;
    for (const KeyValue& value : values) {
        size_t own = value.text.empty() ? size_t(value.number) : std::hash<std::string_view>()(value.text);
        hash = (hash ^ own) * 0x9e3779b97f4a7c15 ^ hash >> 29;
    }
    return hash ^ hash >> 32;
}

}

// Made at the first query by these keys; worker tasks ask too.
std::shared_ptr<const detail::KeyIndex> ConvertMasterData::IndexOf(ReadKeys readKeys, size_t keys) const {
    std::lock_guard lock(mutex_);
    for (auto& [read, index] : indexes_)
        if (read == readKeys) return index;
    std::vector<detail::KeyValue> values(keys);
    std::vector<size_t> hashes(kind_.count(rows_.get()));
    for (size_t row = 0; row < hashes.size(); ++row) {
        readKeys(kind_.at(rows_.get(), row), values.data());
        hashes[row] = detail::HashOf(values);
    }
    return indexes_.emplace_back(readKeys, std::make_shared<detail::KeyIndex>(hashes)).second;
}

std::vector<size_t> ConvertMasterData::Search(ReadKeys readKeys,
                                              std::initializer_list<detail::KeyValue> wanted,
                                              size_t atMost) const {
    auto index = IndexOf(readKeys, wanted.size());
    std::vector<size_t> found;
    std::vector<detail::KeyValue> values(wanted.size());
    for (uint32_t row = index->First(detail::HashOf(wanted));
         row != detail::KeyIndex::none && found.size() < atMost; row = index->Next(row)) {
        readKeys(kind_.at(rows_.get(), row), values.data());
        if (std::ranges::equal(values, wanted)) found.push_back(row);
    }
    return found;
}

namespace detail {

static std::vector<std::string_view> SplitLines(std::string_view text) {
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        size_t end = std::min(text.find_first_of("\r\n"), text.size());
        lines.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + (text.substr(end).starts_with("\r\n") ? 2 : 1), text.size()));
    }
    return lines;
}

void ConvertRows(std::string_view text, const FieldType& listType, void* rows) {
    if (text.starts_with("\xef\xbb\xbf")) text.remove_prefix(3);
    std::vector<std::string_view> lines = SplitLines(text);
    if (lines.empty()) return;
    const RecordInfo& record = listType.element->record();
    std::vector<std::string_view> cells;
    SplitCsvLine(lines[0], cells);
    std::vector<Column> columns = MatchColumns(record, cells);
    for (size_t cell = 0; cell < cells.size(); ++cell)
        if (std::ranges::find(columns, cell, &Column::cell) == columns.end())
            log::Debug("{} has no field for the column {}", record.name, cells[cell]);

    char* row = static_cast<char*>(listType.list->resize(rows, lines.size() - 1));
    for (size_t line = 1; line < lines.size(); ++line, row += listType.element->size) {
        SplitCsvLine(lines[line], cells);
        for (const Column& column : columns) {
            if (column.cell >= cells.size())
                throw Error("line {} ends before its column {}", line + 1, column.field->name);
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
