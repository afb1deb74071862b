/*
 * Parses master tables from CSV text and answers queries on them by key. Each table registers
 * itself by name when it is constructed. Convert parses the text into one block of rows, and the
 * function it returns swaps that block in and drops the old indexes. Search then builds a hash
 * index for each new set of keys and caches it. Results share ownership of the whole block, so
 * rows already handed out outlive a reload.
 */
#include "game/data/MasterTable.h"

#include "engine/core/Values.h"
#include "engine/files/Csv.h"

namespace solvane {
namespace {

std::map<std::string, ConvertMasterData*, std::less<>>& Tables() {
    // Created at the first call, so global tables in other source files can register in any order
    // of initialization. It is never deleted, so their destructors can still use it at exit.
    static auto* tables = new std::map<std::string, ConvertMasterData*, std::less<>>;
    return *tables;
}

// The position of a field's cell in each line of the table.
struct Column {
    // Points into the record's own list of fields, which must outlive this object.
    const Field* field;
    size_t cell;
};

// Finds each field's column by its name in the header. Upper and lower case don't matter, nor do underscores
// in the field's name.
std::vector<Column> MatchColumns(const RecordInfo& record, const std::vector<std::string_view>& header) {
    auto lower = [](std::string_view text, bool dropUnderscores) {
        std::string result;
        for (char c : text)
            if (c != '_' || !dropUnderscores) result += char(tolower(c));
        return result;
    };
    std::vector<Column> columns;
    for (const Field& field : record.fields) {
        // The field style_id becomes "styleid" and matches the header "StyleId". The header
        // "style_id" keeps its underscore and doesn't match.
        std::string name = lower(field.name, true);
        for (size_t cell = 0; cell < header.size(); ++cell)
            if (lower(header[cell], false) == name) {
                columns.push_back({&field, cell});
                // If two headers match, the first one wins. A field without a match gets no column
                // and keeps its default value.
                break;
            }
    }
    return columns;
}

}

void ThrowNoRow(const std::type_info& row) {
    throw Error("a row of {} was used that is not in the master data", ClassName(row));
}

ConvertMasterData::ConvertMasterData(std::string name, const RowKind& kind)
    : masterTableName(std::move(name)), kind_(kind) {
    // The names must be unique, because Find could reach only one of two tables with the same
    // name.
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
    // The parsing happens now, and only Set is delayed. If ReadRows throws, the table keeps its
    // present rows. The returned function refers to this table, which must still exist when it is
    // called.
    return [this, rows = ReadRows(masterBinary, kind_)] { Set(rows); };
}

void ConvertMasterData::Set(RowArray rows) {
    std::lock_guard lock(contents_->mutex);
    contents_->rows = std::move(rows);
    // The indexes hold row numbers of the old block, so they must go together with it.
    contents_->indexes.clear();
}

// A hash index, which finds rows by key. The rows of a hash bucket are linked in file order.
class KeyIndex {
public:
    static constexpr uint32_t none = ~0u;

    explicit KeyIndex(const std::vector<size_t>& hashes) : next_(hashes.size(), none) {
        // The size is a power of two, so that a mask can replace the division, and at least twice
        // the number of rows, to keep chains short. For 100 rows it grows from 16 to 256.
        size_t size = 16;
        while (size < 2 * hashes.size())
            size *= 2;
        heads_.assign(size, none);
        // Insert the rows backwards, so that each chain is in file order.
        for (size_t row = hashes.size(); row-- > 0;)
            next_[row] = std::exchange(heads_[hashes[row] & (size - 1)], uint32_t(row));
    }
    // Returns the start of the bucket's chain, or none. Rows with other hashes can share the
    // bucket, so the caller must compare the keys.
    uint32_t First(size_t hash) const { return heads_[hash & (heads_.size() - 1)]; }
    uint32_t Next(uint32_t row) const { return next_[row]; }

private:
    std::vector<uint32_t> heads_;
    std::vector<uint32_t> next_;
};

static size_t HashOf(std::span<const KeyValue> values) {
    size_t hash = 0;
    for (const KeyValue& value : values) {
        // An empty text hashes like the number 0. Equal keys still get equal hashes, which is all
        // that the index needs.
        size_t own = value.text.empty() ? size_t(value.number) : std::hash<std::string_view>()(value.text);
        hash = (hash ^ own) * 0x9e3779b97f4a7c15 ^ hash >> 29;
    }
    // Mixes the high bits into the low ones, because KeyIndex picks the bucket by the low bits
    // alone.
    return hash ^ hash >> 32;
}

// Builds the index for these keys at the first query. Worker threads run queries as well, hence the lock.
std::shared_ptr<const KeyIndex> ConvertMasterData::IndexOf(ReadKeys readKeys, size_t keys) const {
    std::lock_guard lock(contents_->mutex);
    // The address of the key function identifies the index, since each combination of row type and
    // keys has its own ReadKeysOf.
    for (auto& [read, index] : contents_->indexes)
        if (read == readKeys) return index;
    std::vector<KeyValue> values(keys);
    std::vector<size_t> hashes(rows().count);
    for (size_t row = 0; row < hashes.size(); ++row) {
        readKeys(rows().At(row), values.data());
        hashes[row] = HashOf(values);
    }
    return contents_->indexes.emplace_back(readKeys, std::make_shared<KeyIndex>(hashes)).second;
}

std::vector<SharedRow> ConvertMasterData::Search(ReadKeys readKeys, std::initializer_list<KeyValue> wanted,
                                                 size_t atMost) const {
    auto index = IndexOf(readKeys, wanted.size());
    std::vector<SharedRow> found;
    std::vector<KeyValue> values(wanted.size());
    for (uint32_t row = index->First(HashOf(wanted)); row != KeyIndex::none && found.size() < atMost;
         row = index->Next(row)) {
        readKeys(rows().At(row), values.data());
        // The bucket may also hold rows with other keys, so only this comparison decides. Chains
        // are in file order, so a limit of 1 gives the first matching row of the file.
        if (std::ranges::equal(values, wanted)) found.push_back(Keep(rows().At(row)));
    }
    return found;
}

SharedRow ConvertMasterData::SearchFirst(ReadKeys readKeys, std::initializer_list<KeyValue> wanted) const {
    auto found = Search(readKeys, wanted, 1);
    return found.empty() ? nullptr : found[0];
}

std::vector<SharedRow> ConvertMasterData::Every() const {
    std::vector<SharedRow> all;
    for (size_t row = 0; row < rows().count; ++row)
        all.push_back(Keep(rows().At(row)));
    return all;
}

// There is room for one value per row, so `key` must read exactly one key. Numbers are compared
// first. For text keys they are 0 on both sides, so the text decides.
void RowList::Sort(ReadKeys key, bool falls) {
    std::ranges::stable_sort(rows_, [&](const SharedRow& a, const SharedRow& b) {
        KeyValue first, second;
        key(a.get(), &first);
        key(b.get(), &second);
        // Falling order swaps the operands instead of reversing the result, so rows with equal
        // values keep their order here too.
        return falls ? second < first : first < second;
    });
}

SharedRow RowList::FindLastReached(ReadKeys threshold, int64_t amount) const {
    SharedRow reached;
    for (const SharedRow& row : rows_) {
        KeyValue value;
        threshold(row.get(), &value);
        // Stops at the first higher threshold, hence the need for sorted rows. With thresholds 0,
        // 100 and 300, an amount of 250 gives the row with 100, and an amount of 300 the last row.
        // An amount below the first threshold gives null.
        if (value.number > amount) break;
        reached = row;
    }
    return reached;
}

// The results are views into `text`, which must outlive them. "\r\n" counts as one break, and a
// break at the end adds no line: "a\r\n\r\nb\n" gives "a", an empty line and "b".
static std::vector<std::string_view> SplitLines(std::string_view text) {
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        size_t end = std::min(text.find_first_of("\r\n"), text.size());
        lines.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + (text.substr(end).starts_with("\r\n") ? 2 : 1), text.size()));
    }
    return lines;
}

RowArray ReadRows(std::string_view text, const RowKind& kind) {
    // Skips the UTF-8 byte order mark, which would otherwise become part of the first header name.
    if (text.starts_with("\xef\xbb\xbf")) text.remove_prefix(3);
    std::vector<std::string_view> lines = SplitLines(text);
    if (lines.empty()) return {};
    const RecordInfo& record = kind.type.record();
    std::vector<std::string_view> cells;
    SplitCsvLine(lines[0], cells);
    std::vector<Column> columns = MatchColumns(record, cells);
    // Columns without a field are only logged, so a table may have more columns than the game
    // reads.
    for (size_t cell = 0; cell < cells.size(); ++cell)
        if (std::ranges::find(columns, cell, &Column::cell) == columns.end())
            log::Debug("{} has no field for the column {}", record.name, cells[cell]);

    std::shared_ptr<void> first = kind.create(lines.size() - 1);
    // The line count includes the header, hence one row less. A file with only a header gives an
    // empty table.
    RowArray rows = {first, kind.type.size, lines.size() - 1};
    for (size_t line = 1; line < lines.size(); ++line) {
        SplitCsvLine(lines[line], cells);
        void* row = static_cast<char*>(first.get()) + (line - 1) * kind.type.size;
        for (const Column& column : columns) {
            if (column.cell >= cells.size())
                throw Error("line {} ends before its column {}", line + 1, column.field->name);
            std::string_view cell = cells[column.cell];
            // An empty cell keeps the field's default value, without a warning.
            if (cell.empty()) continue;
            const TypeInfo& type = *column.field->type;
            // If the cell doesn't fit the column's type, the field keeps its default value. A bool must be
            // written as "true" or "false".
            if (!StoreText(type, column.field->In(row), cell))
                log::Warning("Master Convert Error => type:{},value:{}", type.name, cell);
        }
    }
    return rows;
}

}
