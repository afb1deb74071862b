#pragma once

#include "engine/core/Error.h"
#include "engine/core/Fields.h"

namespace solvane {

[[noreturn]] void ThrowNoRow(const std::type_info& row);

// A row of a master table, or none. Rows stay valid for whoever keeps them, also after their table was loaded
// anew.
template <class Row> class MasterRow {
public:
    MasterRow() = default;
    MasterRow(std::nullptr_t) {}
    MasterRow(std::shared_ptr<const Row> row) : row_(std::move(row)) {}
    // One of several that `owner` keeps.
    MasterRow(const std::shared_ptr<const void>& owner, const Row* row) : row_(owner, row) {}
    // A row also counts as what it derives from.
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
    bool operator==(std::nullptr_t) const { return !row_; }

private:
    template <class> friend class MasterRow;
    // Of no type, so that all kinds of rows share its code.
    std::shared_ptr<const void> row_;
};

template <class Row> using MasterRows = std::vector<MasterRow<Row>>;

// The last of the rows that the amount has reached, up to the first that it has not.
template <class Row, class Threshold>
MasterRow<Row> Reached(const MasterRows<Row>& rows, Threshold Row::* threshold, int64_t amount) {
    MasterRow<Row> reached;
    for (const MasterRow<Row>& row : rows) {
        if (int64_t((*row).*threshold) > amount) break;
        reached = row;
    }
    return reached;
}

namespace detail {

class KeyIndex;

// What a row has under one key. Integers and enumerations of all kinds meet as one.
struct KeyValue {
    KeyValue() = default;
    template <class Value> KeyValue(const Value& value) {
        if constexpr (std::is_convertible_v<const Value&, std::string_view>)
            text = value;
        else
            number = int64_t(value);
    }
    bool operator==(const KeyValue&) const = default;

    int64_t number = 0;
    std::string_view text;
};

void ConvertRows(std::string_view masterBinary, const engine::FieldType& listType, void* rows);

}

// The operation that every table offers to the download of the master data, and what tables do without
// knowing their rows.
class ConvertMasterData {
public:
    const std::string masterTableName;

    // Reads a table's text on any thread. Its rows count once the returned call has run on the main thread.
    std::function<void()> Convert(std::string_view masterBinary);
    void ConvertMaster(std::string_view masterBinary) { Convert(masterBinary)(); }
    // Derived groupings of the rows compare this to know when to build themselves anew.
    int Version() const { return version_; }

    // Every table there is, by its name in the master index.
    static ConvertMasterData* Find(std::string_view name);
    static std::vector<std::string> Names();

protected:
    struct RowsKind {
        const engine::FieldType& type;
        std::shared_ptr<void> (*create)();
        size_t (*count)(const void* rows);
        const void* (*at)(const void* rows, size_t index);
    };
    // Fills in what a row has under the keys of one kind of query.
    using ReadKeys = void (*)(const void* row, detail::KeyValue* values);

    ConvertMasterData(std::string name, const RowsKind& kind);
    ~ConvertMasterData();
    // The places, in file order, of the rows with these values.
    std::vector<size_t> Search(ReadKeys readKeys, std::initializer_list<detail::KeyValue> wanted,
                               size_t atMost = -1) const;
    const std::shared_ptr<const void>& rows() const { return rows_; }

private:
    friend void ClearMasterTables();
    void Set(std::shared_ptr<const void> rows);
    std::shared_ptr<const detail::KeyIndex> IndexOf(ReadKeys readKeys, size_t keys) const;

    const RowsKind& kind_;
    std::shared_ptr<const void> rows_;
    int version_ = 0;
    mutable std::mutex mutex_;
    mutable std::vector<std::pair<ReadKeys, std::shared_ptr<const detail::KeyIndex>>> indexes_;
};

// The rows of one table and the ways to find them. A table is one line beside its queries:
//
//     MasterTable<StyleMasterData> style("StyleMaster");
//     MasterRow<StyleMasterData> CharacterTables::GetStyleMaster(int id) { return
//     style.First<&StyleMasterData::style_id>(id); }
template <class Row> class MasterTable final : public ConvertMasterData {
public:
    using Rows = std::vector<Row>;
    explicit MasterTable(std::string name) : ConvertMasterData(std::move(name), kind) {}

    const Rows& data() const { return *static_cast<const Rows*>(rows().get()); }
    MasterRow<Row> At(size_t index) const {
        return index < data().size() ? MasterRow<Row>(rows(), &data()[index]) : nullptr;
    }

    // The first row, or all rows, in file order whose keys (members or getters of the row) have these values.
    template <auto... Keys, class... Values> MasterRow<Row> First(const Values&... values) const {
        static_assert(sizeof...(Keys) == sizeof...(Values) && sizeof...(Keys) > 0);
        auto found = Search(&Read<Keys...>, {values...}, 1);
        return found.empty() ? nullptr : At(found[0]);
    }
    template <auto... Keys, class... Values> MasterRows<Row> All(const Values&... values) const {
        static_assert(sizeof...(Keys) == sizeof...(Values) && sizeof...(Keys) > 0);
        MasterRows<Row> found;
        for (size_t row : Search(&Read<Keys...>, {values...}))
            found.push_back(At(row));
        return found;
    }
    // For conditions that are no keys; looks at every row.
    template <class Condition> MasterRow<Row> FirstWhere(Condition condition) const {
        for (const Row& row : data())
            if (condition(row)) return MasterRow<Row>(rows(), &row);
        return nullptr;
    }
    template <class Condition> MasterRows<Row> AllWhere(Condition condition) const {
        MasterRows<Row> found;
        for (const Row& row : data())
            if (condition(row)) found.push_back(MasterRow<Row>(rows(), &row));
        return found;
    }
    MasterRows<Row> AllRows() const {
        return AllWhere([](const Row&) { return true; });
    }

private:
    static size_t Count(const void* rows) { return static_cast<const Rows*>(rows)->size(); }
    static const void* RowAt(const void* rows, size_t index) {
        return &(*static_cast<const Rows*>(rows))[index];
    }
    static constexpr RowsKind kind = {engine::FieldTypeOf<Rows>::type, &engine::NewValue<Rows>, &Count,
                                      &RowAt};

    template <auto Key> static detail::KeyValue ValueOf(const Row& row) {
        if constexpr (std::is_member_function_pointer_v<decltype(Key)>) {
            static_assert(!std::same_as<decltype((row.*Key)()), std::string>, "its text would be gone");
            return (row.*Key)();
        } else {
            return row.*Key;
        }
    }
    template <auto... Keys> static void Read(const void* row, detail::KeyValue* values) {
        ((*values++ = ValueOf<Keys>(*static_cast<const Row*>(row))), ...);
    }
};

}
