#pragma once

#include "engine/core/Error.h"
#include "engine/core/Fields.h"

namespace solvane {

// A row of a master table, or none. Rows stay valid for whoever keeps them, also after their table was loaded
// anew.
template <class Row> class MasterRow {
public:
    MasterRow() = default;
    MasterRow(std::nullptr_t) {}
    MasterRow(std::shared_ptr<const Row> row) : row_(std::move(row)) {}
    // A row also counts as what it derives from.
    template <class Derived>
        requires(!std::same_as<Derived, Row> && std::convertible_to<const Derived*, const Row*>)
    MasterRow(const MasterRow<Derived>& row) : row_(row.row_) {}

    explicit operator bool() const { return row_ != nullptr; }
    const Row* operator->() const {
        if (!row_) throw engine::Error("there is no such {}", engine::InfoOf<Row>().name);
        return row_.get();
    }
    const Row& operator*() const { return *operator->(); }
    bool operator==(const MasterRow&) const = default;
    bool operator==(std::nullptr_t) const { return !row_; }

private:
    template <class> friend class MasterRow;
    std::shared_ptr<const Row> row_;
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

// The operation that every table offers to the download of the master data.
class ConvertMasterData {
public:
    const std::string masterTableName;

    // Reads a table's text on any thread. Its rows count once the returned call has run on the main thread.
    virtual std::function<void()> Convert(std::string_view masterBinary) = 0;
    void ConvertMaster(std::string_view masterBinary) { Convert(masterBinary)(); }

    // Every table there is, by its name in the master index.
    static ConvertMasterData* Find(std::string_view name);
    static std::vector<std::string> Names();

protected:
    explicit ConvertMasterData(std::string name);
    ~ConvertMasterData();
    virtual void Clear() = 0;

private:
    friend void ClearMasterTables();
};

namespace detail {

// Finds rows by key without looking at the others: each row knows the next with the same hash, in file order.
class KeyIndex {
public:
    void Build(size_t rows, const std::function<size_t(size_t)>& hashOf);
    static constexpr uint32_t none = ~0u;
    uint32_t First(size_t hash) const { return heads_.empty() ? none : heads_[hash & (heads_.size() - 1)]; }
    uint32_t Next(uint32_t row) const { return next_[row]; }

private:
    std::vector<uint32_t> heads_;
    std::vector<uint32_t> next_;
};

template <class... Key> size_t HashOf(const Key&... keys) {
    size_t hash = 0;
    ((hash = (hash ^ std::hash<Key>()(keys)) * 0x9e3779b97f4a7c15 ^ hash >> 29), ...);
    return hash ^ hash >> 32;
}

// Integers and enumerations of all kinds meet as one, texts as views.
template <class Key> auto Plain(const Key& key) {
    if constexpr (std::is_convertible_v<const Key&, std::string_view>)
        return std::string_view(key);
    else
        return int64_t(key);
}

void ConvertRows(std::string_view masterBinary, const engine::FieldType& listType, void* rows);

template <auto... Keys> inline constexpr char keyTag = 0;

}

// The rows of one table and the ways to find them. A table is one line beside its queries:
//
//     MasterTable<StyleMasterData> style("StyleMaster");
//     MasterRow<StyleMasterData> CharacterTables::GetStyleMaster(int id) { return
//     style.First<&StyleMasterData::style_id>(id); }
template <class Row> class MasterTable final : public ConvertMasterData {
public:
    using Rows = std::vector<Row>;
    explicit MasterTable(std::string name) : ConvertMasterData(std::move(name)) {}

    const Rows& data() const { return *rows_; }
    MasterRow<Row> At(size_t index) const {
        return index < rows_->size() ? MasterRow<Row>(std::shared_ptr<const Row>(rows_, &(*rows_)[index]))
                                     : nullptr;
    }

    // The first row, or all rows, in file order whose keys (members or getters of the row) have these values.
    template <auto... Keys, class... Values> MasterRow<Row> First(const Values&... values) const {
        MasterRow<Row> found;
        Each<Keys...>(
            [&](size_t row) {
                found = At(row);
                return false;
            },
            values...);
        return found;
    }
    template <auto... Keys, class... Values> MasterRows<Row> All(const Values&... values) const {
        MasterRows<Row> found;
        Each<Keys...>(
            [&](size_t row) {
                found.push_back(At(row));
                return true;
            },
            values...);
        return found;
    }
    // For conditions that are no keys; looks at every row.
    template <class Condition> MasterRow<Row> FirstWhere(Condition condition) const {
        for (size_t i = 0; i < rows_->size(); ++i)
            if (condition((*rows_)[i])) return At(i);
        return nullptr;
    }
    template <class Condition> MasterRows<Row> AllWhere(Condition condition) const {
        MasterRows<Row> found;
        for (size_t i = 0; i < rows_->size(); ++i)
            if (condition((*rows_)[i])) found.push_back(At(i));
        return found;
    }
    MasterRows<Row> AllRows() const {
        return AllWhere([](const Row&) { return true; });
    }

    std::function<void()> Convert(std::string_view masterBinary) override {
        auto rows = std::make_shared<Rows>();
        detail::ConvertRows(masterBinary, engine::FieldTypeOf<Rows>::type, rows.get());
        return [this, rows] { Set(rows); };
    }

    // Derived groupings of the rows compare this to know when to build themselves anew.
    int Version() const { return version_; }

private:
    void Clear() override { Set(std::make_shared<const Rows>()); }
    void Set(std::shared_ptr<const Rows> rows) {
        std::lock_guard lock(mutex_);
        rows_ = std::move(rows);
        indexes_.clear();
        ++version_;
    }

    template <auto... Keys, class Call, class... Values> void Each(Call call, const Values&... values) const {
        static_assert(sizeof...(Keys) == sizeof...(Values) && sizeof...(Keys) > 0);
        auto index = IndexOf<Keys...>();
        size_t hash = detail::HashOf(detail::Plain(values)...);
        for (uint32_t row = index->First(hash); row != detail::KeyIndex::none; row = index->Next(row)) {
            const Row& at = (*rows_)[row];
            if (((detail::Plain(std::invoke(Keys, at)) == detail::Plain(values)) && ...) && !call(row))
                return;
        }
    }

    // Made at the first query by these keys; worker tasks ask too.
    template <auto... Keys> std::shared_ptr<const detail::KeyIndex> IndexOf() const {
        std::lock_guard lock(mutex_);
        for (auto& [tag, index] : indexes_)
            if (tag == &detail::keyTag<Keys...>) return index;
        auto index = std::make_shared<detail::KeyIndex>();
        index->Build(rows_->size(), [&](size_t row) {
            return detail::HashOf(detail::Plain(std::invoke(Keys, (*rows_)[row]))...);
        });
        indexes_.emplace_back(&detail::keyTag<Keys...>, index);
        return index;
    }

    std::shared_ptr<const Rows> rows_ = std::make_shared<const Rows>();
    int version_ = 0;
    mutable std::mutex mutex_;
    mutable std::vector<std::pair<const char*, std::shared_ptr<const detail::KeyIndex>>> indexes_;
};

}
