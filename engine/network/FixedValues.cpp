/*
 * Converts bounded texts and lists to and from messages. A text takes as many words as its
 * capacity demands, whatever it holds, so that the values after it keep their positions. Its
 * characters are checked one by one when read, and a received list is put in order by following
 * its links, each checked before it serves as an index.
 */
#include "engine/network/FixedValues.h"

#include "engine/core/Text.h"

namespace engine {

AnyFixedText::AnyFixedText(std::string_view text, int capacity) : text_(text) {
    // Decode only texts of more than `capacity` bytes. Shorter texts can't have too many characters.
    if (text.size() > size_t(capacity)) text_ = Encode(Decode(text).substr(0, capacity));
}

void AnyFixedText::Write(MessageWriter& to, int capacity) const {
    std::u32string characters = Decode(text_);
    to.Put(uint32_t(characters.size()));
    characters.resize(capacity);
    for (char32_t character : characters)
        to.Put(character);
}

void AnyFixedText::Read(MessageReader& from, int capacity) {
    int length = from.TakeCount(capacity);
    text_.clear();
    for (int i = 0; i < capacity; ++i) {
        uint32_t character = from.Take();
        // Take the padding words too, so that the reader ends up behind the whole text.
        if (i >= length) continue;
        if (character == 0 || character > 0x10ffff || (character >= 0xd800 && character < 0xe000))
            throw BadMessage("{:#x} is no Unicode character", character);
        Append(text_, char32_t(character));
    }
}

void ThrowFull(int capacity) { throw Error("a list is full: its capacity is {}", capacity); }

namespace detail {

std::vector<int> FollowLinks(const std::vector<SlotLinks>& slots, int count, int first) {
    std::vector<int> order;
    std::vector<bool> isTaken(slots.size());
    // Slots count from 1, so the links 1, 3, 0 give the indices 0 and 2. Without `isTaken`, links
    // that form a ring would never reach 0.
    for (int slot = first; slot != 0; slot = slots[slot - 1].next) {
        if (slot < 0 || slot > int(slots.size()) || isTaken[slot - 1])
            throw BadMessage("a list's links are broken");
        isTaken[slot - 1] = true;
        order.push_back(slot - 1);
    }
    if (int(order.size()) != count)
        throw BadMessage("a list should have {} elements, but its links lead to {}", count, order.size());
    return order;
}

}
}
