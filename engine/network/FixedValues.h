#pragma once

#include "engine/network/Serialization.h"

namespace engine {

// The part of FixedText that does not depend on its capacity.
class AnyFixedText {
public:
    const std::string& Text() const { return text_; }
    bool empty() const { return text_.empty(); }
    operator const std::string&() const { return text_; }
    operator std::string_view() const { return text_; }
    friend bool operator==(const AnyFixedText& a, const AnyFixedText& b) { return a.text_ == b.text_; }
    friend bool operator==(const AnyFixedText& a, std::string_view b) { return a.text_ == b; }
    friend bool operator==(const AnyFixedText& a, const std::string& b) { return a.text_ == b; }
    friend bool operator==(const AnyFixedText& a, const char* b) { return a.text_ == b; }

protected:
    AnyFixedText() = default;
    AnyFixedText(std::string_view text, int capacity);
    void Write(MessageWriter& to, int capacity) const;
    void Read(MessageReader& from, int capacity);

private:
    std::string text_;
};

// A text of at most `capacity` characters; longer texts are cut.
template <int capacity> class FixedText : public AnyFixedText {
public:
    FixedText() = default;
    FixedText(std::string_view text) : AnyFixedText(text, capacity) {}
    FixedText(const std::string& text) : AnyFixedText(text, capacity) {}
    FixedText(const char* text) : AnyFixedText(text, capacity) {}

    void Write(MessageWriter& to) const { AnyFixedText::Write(to, capacity); }
    void Read(MessageReader& from) { AnyFixedText::Read(from, capacity); }
};

[[noreturn]] void ThrowFull(int capacity);

// A list of at most `capacity` elements; adding an element to a full list throws an error.
template <class T, int capacity> class FixedList {
public:
    using value_type = T;

    FixedList() = default;
    FixedList(std::initializer_list<T> elements) {
        for (const T& element : elements)
            push_back(element);
    }

    auto begin() { return elements_.begin(); }
    auto end() { return elements_.end(); }
    auto begin() const { return elements_.begin(); }
    auto end() const { return elements_.end(); }
    int size() const { return int(elements_.size()); }
    bool empty() const { return elements_.empty(); }
    bool IsFull() const { return size() >= capacity; }
    T& operator[](size_t index) { return elements_.at(index); }
    const T& operator[](size_t index) const { return elements_.at(index); }

    void push_back(T element) {
        if (IsFull()) ThrowFull(capacity);
        elements_.push_back(std::move(element));
    }
    auto erase(typename std::vector<T>::iterator at) { return elements_.erase(at); }
    void clear() { elements_.clear(); }

    void Write(MessageWriter& to) const;
    void Read(MessageReader& from);

private:
    std::vector<T> elements_;
};

// A map of at most `capacity` entries, in the order in which they were added.
template <class K, class T, int capacity> class FixedMap {
public:
    struct Entry {
        K key{};
        T value{};
        FIELDS(Entry, key, value)
    };

    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }
    int size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }

    const T* Find(const K& key) const {
        auto at = std::ranges::find(entries_, key, &Entry::key);
        return at == entries_.end() ? nullptr : &at->value;
    }
    // Adds an entry, or replaces the value if the key exists.
    void Set(const K& key, T value) {
        auto at = std::ranges::find(entries_, key, &Entry::key);
        if (at == entries_.end())
            entries_.push_back({key, std::move(value)});
        else
            at->value = std::move(value);
    }
    void Remove(const K& key) {
        auto at = std::ranges::find(entries_, key, &Entry::key);
        if (at != entries_.end()) entries_.erase(at);
    }
    void clear() { entries_.clear(); }

    void Write(MessageWriter& to) const { entries_.Write(to); }
    void Read(MessageReader& from) { entries_.Read(from); }

private:
    FixedList<Entry, capacity> entries_;
};

namespace detail {

// In messages, a list is a doubly linked list of slots, which are numbered from 1. These are the numbers of
// the slots before and after an element; 0 means that there is none.
struct SlotLinks {
    int previous = 0, next = 0;
    FIELDS(SlotLinks, previous, next)
};
// Follows the links from slot number `first`, and returns the indices of the slots in this order. Throws if
// the links don't lead to `count` different slots.
std::vector<int> FollowLinks(const std::vector<SlotLinks>& slots, int count, int first);

}

// Writes the list's length, the numbers of its first and last slot (from 1 on; 0 if the list is empty), and
// then each slot's element and SlotLinks. Other builds with the same `sessionProtocol` rely on this format.
template <class T, int capacity> void FixedList<T, capacity>::Write(MessageWriter& to) const {
    for (int number : {size(), empty() ? 0 : 1, size()})
        Serialize(number, to);
    for (int i = 0; i < capacity; ++i) {
        Serialize(i < size() ? elements_[i] : T(), to);
        Serialize(i < size() ? detail::SlotLinks{i, i + 1 < size() ? i + 2 : 0} : detail::SlotLinks(), to);
    }
}

template <class T, int capacity> void FixedList<T, capacity>::Read(MessageReader& from) {
    int count = from.TakeCount(capacity), first = from.TakeCount(capacity);
    from.TakeCount(capacity);
    std::vector<T> elements(capacity);
    std::vector<detail::SlotLinks> slots(capacity);
    for (int i = 0; i < capacity; ++i) {
        Deserialize(elements[i], from);
        Deserialize(slots[i], from);
    }
    elements_.clear();
    for (int slot : detail::FollowLinks(slots, count, first))
        elements_.push_back(std::move(elements[slot]));
}

}
