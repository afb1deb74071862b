#pragma once

#include "engine/core/Reflection.h"
#include "engine/core/RunLocal.h"

namespace solvane {

[[noreturn]] void ThrowNoRow(const std::type_info& row);

// A row of any type.
using SharedRow = std::shared_ptr<const void>;

// The value of one key of a row. A key is a column by which rows are searched or sorted. Integers and
// enumerations of all types are stored as int64_t.
struct KeyValue {
    KeyValue() = default;
    template <class Value> KeyValue(const Value& value) {
        if constexpr (std::is_convertible_v<const Value&, std::string_view>)
            text = value;
        else
            number = int64_t(value);
    }
    auto operator<=>(const KeyValue&) const = default;

    int64_t number = 0;
    std::string_view text;
};

// A function that copies some keys (members or getters) of a row to `values`. The template ReadKeysOf creates
// such a function for the given keys.
using ReadKeys = void (*)(const void* row, KeyValue* values);

template <class Row, class Value> KeyValue ReadKey(const std::type_identity_t<Row>& row, Value Row::* key) {
    if constexpr (std::is_function_v<Value>) {
        static_assert(!std::same_as<decltype((row.*key)()), std::string>, "its text would be gone");
        return (row.*key)();
    } else {
        return row.*key;
    }
}
// The type of row to which a key (a member or getter) belongs.
template <class Row, class Value> Row OwnerOf(Value Row::*);
template <auto Key> using RowOf = decltype(OwnerOf(Key));

template <class Row, auto... Keys> void ReadKeysOf(const void* row, KeyValue* values) {
    ((*values++ = ReadKey(*static_cast<const Row*>(row), Keys)), ...);
}

// The type of a table's rows, and a function that creates them. ReadRows uses both.
struct RowKind {
    const engine::TypeInfo& type;
    std::shared_ptr<void> (*create)(size_t count);
};

template <class Row> void DeleteRows(void* rows) { delete[] static_cast<Row*>(rows); }
template <class Row> std::shared_ptr<void> NewRows(size_t count) {
    return {static_cast<void*>(new Row[count]()), &DeleteRows<Row>};
}
template <class Row> constexpr RowKind rowKind = {engine::TypeInfoOf<Row>::type, &NewRows<Row>};

// All rows of a table, in file order.
struct RowArray {
    const void* At(size_t index) const { return static_cast<const char*>(first.get()) + index * rowSize; }

    SharedRow first;
    size_t rowSize = 0;
    size_t count = 0;
};
RowArray ReadRows(std::string_view text, const RowKind& kind);

// The part of MasterRows that doesn't depend on the type of the rows.
class RowList {
public:
    bool empty() const { return rows_.empty(); }
    size_t size() const { return rows_.size(); }
    void clear() { rows_.clear(); }
    const SharedRow* end() const { return rows_.data() + rows_.size(); }

protected:
    struct Place {
        bool operator==(const SharedRow* other) const { return row == other; }
        const SharedRow* row;
    };

    RowList() = default;
    explicit RowList(std::vector<SharedRow> rows) : rows_(std::move(rows)) {}
    void Sort(ReadKeys key, bool falls);
    SharedRow FindLastReached(ReadKeys threshold, int64_t amount) const;

    std::vector<SharedRow> rows_;
};

// A row of a master table, or null. The row stays valid as long as this object exists, even if the table is
// loaded again.
template <class Row> class MasterRow {
public:
    MasterRow() = default;
    MasterRow(std::nullptr_t) {}
    // Copies a row that isn't in a table.
    explicit MasterRow(const Row& row) {
        std::shared_ptr<void> copy = NewRows<Row>(1);
        *static_cast<Row*>(copy.get()) = row;
        row_ = copy;
    }
    // Converts from a row of a derived class.
    template <class Derived>
        requires(!std::same_as<Derived, Row> && std::convertible_to<const Derived*, const Row*>)
    MasterRow(const MasterRow<Derived>& row)
        : row_(row.row_, static_cast<const Row*>(static_cast<const Derived*>(row.row_.get()))) {}

    explicit operator bool() const { return row_ != nullptr; }
    const Row* operator->() const {
        if (!row_) ThrowNoRow(typeid(Row));
        return static_cast<const Row*>(row_.get());
    }
    const Row& operator*() const { return *operator->(); }
    bool operator==(const MasterRow&) const = default;

private:
    template <class> friend class MasterRow;
    template <class> friend class MasterRows;
    template <class> friend class MasterTable;
    explicit MasterRow(SharedRow row) : row_(std::move(row)) {}

    SharedRow row_;
};

// Some rows of a table. The rows stay valid as long as this list exists.
template <class Row> class MasterRows : public RowList {
public:
    struct Iterator : Place {
        using value_type = MasterRow<Row>;
        using difference_type = ptrdiff_t;
        MasterRow<Row> operator*() const { return MasterRow<Row>(*row); }
        Iterator& operator++() {
            ++row;
            return *this;
        }
        void operator++(int) { ++row; }
    };

    MasterRows() = default;
    explicit MasterRows(std::vector<SharedRow> rows) : RowList(std::move(rows)) {}
    Iterator begin() const { return {rows_.data()}; }
    MasterRow<Row> operator[](size_t index) const { return MasterRow<Row>(rows_[index]); }
    MasterRow<Row> at(size_t index) const { return MasterRow<Row>(rows_.at(index)); }
    MasterRow<Row> front() const { return MasterRow<Row>(rows_.front()); }
    MasterRow<Row> back() const { return MasterRow<Row>(rows_.back()); }
    void push_back(const MasterRow<Row>& row) { rows_.push_back(row.row_); }

    // Sort by a member or getter of the row. Rows with equal values keep their order.
    template <auto Key> void SortBy() { Sort(&ReadKeysOf<Row, Key>, false); }
    template <auto Key> void SortDownBy() { Sort(&ReadKeysOf<Row, Key>, true); }
    template <class Condition> void EraseIf(const Condition& condition) {
        MasterRows kept;
        for (auto row : *this)
            if (!condition(*row)) kept.push_back(row);
        rows_ = std::move(kept.rows_);
    }
    // Returns the last row whose threshold is at most `amount`, or null. The rows must be sorted by
    // threshold, with the lowest first.
    template <auto Threshold> MasterRow<Row> LastReached(int64_t amount) const {
        return MasterRow<Row>(RowList::FindLastReached(&ReadKeysOf<Row, Threshold>, amount));
    }
};

// All rows of a table. The rows stay valid as long as this object exists.
template <class Row> class TableRows {
public:
    explicit TableRows(RowArray rows) : rows_(std::move(rows)) {}
    const Row* begin() const { return static_cast<const Row*>(rows_.first.get()); }
    const Row* end() const { return begin() + size(); }
    size_t size() const { return rows_.count; }
    bool empty() const { return size() == 0; }
    const Row& at(size_t index) const {
        if (index >= size()) ThrowNoRow(typeid(Row));
        return begin()[index];
    }

private:
    RowArray rows_;
};

class KeyIndex;

// The base of all master tables, with everything that doesn't depend on the type of the rows.
class ConvertMasterData {
public:
    const std::string masterTableName;

    // Parses `masterBinary`, the table as CSV text. May be called on any thread. The returned function stores
    // the rows in the table, and must be called on the main thread.
    std::function<void()> Convert(std::string_view masterBinary);
    void ConvertMaster(std::string_view masterBinary) { Convert(masterBinary)(); }

    // Find looks a table up by its name in the master index, and returns null if there is none. Names returns
    // the names of all tables.
    static ConvertMasterData* Find(std::string_view name);
    static std::vector<std::string> Names();

protected:
    ConvertMasterData(std::string name, const RowKind& kind);
    ~ConvertMasterData();
    // Finds rows whose keys have the wanted values, in file order.
    std::vector<SharedRow> Search(ReadKeys readKeys, std::initializer_list<KeyValue> wanted,
                                  size_t atMost = -1) const;
    SharedRow SearchFirst(ReadKeys readKeys, std::initializer_list<KeyValue> wanted) const;
    std::vector<SharedRow> Every() const;
    const RowArray& rows() const { return contents_->rows; }
    // Returns a pointer to a row. While the pointer exists, all rows of the table stay alive.
    SharedRow Keep(const void* row) const { return {rows().first, row}; }

private:
    // The data that one run of the game has loaded. A test program runs the game several times, and each run
    // begins with an empty table.
    struct Contents {
        RowArray rows;
        std::mutex mutex;
        std::vector<std::pair<ReadKeys, std::shared_ptr<const KeyIndex>>> indexes;
    };

    void Set(RowArray rows);
    std::shared_ptr<const KeyIndex> IndexOf(ReadKeys readKeys, size_t keys) const;

    const RowKind& kind_;
    engine::RunLocal<Contents> contents_;
};

// The rows of one table and the ways to find them. Tables are defined beside their queries:
//
//     MasterTable<StyleMasterData> style("StyleMaster");
//     MasterRow<StyleMasterData> CharacterTables::GetStyleMaster(int id) {
//         return style.First<&StyleMasterData::style_id>(id);
//     }
template <class Row> class MasterTable final : public ConvertMasterData {
public:
    explicit MasterTable(std::string name) : ConvertMasterData(std::move(name), rowKind<Row>) {}

    TableRows<Row> data() const { return TableRows<Row>(rows()); }
    MasterRow<Row> At(size_t index) const {
        return index < rows().count ? MasterRow<Row>(Keep(rows().At(index))) : nullptr;
    }

    // `First` returns the first row whose `Keys` (members or getters) have the given `values`, or null. `All`
    // returns all such rows, in file order.
    template <auto... Keys, class... Values> MasterRow<Row> First(const Values&... values) const {
        static_assert(sizeof...(Keys) == sizeof...(Values) && sizeof...(Keys) > 0);
        return MasterRow<Row>(SearchFirst(&ReadKeysOf<Row, Keys...>, {values...}));
    }
    template <auto... Keys, class... Values> MasterRows<Row> All(const Values&... values) const {
        static_assert(sizeof...(Keys) == sizeof...(Values) && sizeof...(Keys) > 0);
        return MasterRows<Row>(Search(&ReadKeysOf<Row, Keys...>, {values...}));
    }
    MasterRows<Row> AllRows() const { return MasterRows<Row>(Every()); }
    // `FirstWhere` and `AllWhere` accept any condition. They are slower than `First` and `All`, because they
    // check every row.
    template <class Condition> MasterRow<Row> FirstWhere(const Condition& condition) const {
        for (const Row& row : data())
            if (condition(row)) return MasterRow<Row>(Keep(&row));
        return nullptr;
    }
    template <class Condition> MasterRows<Row> AllWhere(const Condition& condition) const {
        MasterRows<Row> found;
        for (const Row& row : data())
            if (condition(row)) found.push_back(MasterRow<Row>(Keep(&row)));
        return found;
    }
};

}
