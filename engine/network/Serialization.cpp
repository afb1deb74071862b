/*
 * Turns values into the 32-bit words of a message and back. The writer appends to a vector and the
 * reader consumes a span from the front. Words carry no type, so both sides must use the same
 * order, types and float format. A read that needs more words than remain throws BadMessage.
 */
#include "engine/network/Serialization.h"

#include "engine/core/Numbers.h"
#include "engine/network/SessionRunner.h"

#include <cmath>

namespace engine {

// In thousandths, 1.5 becomes the word 1500, and infinity or NaN becomes 0. Otherwise the bits are
// sent unchanged, and TakeFloat rejects such values.
void MessageWriter::PutFloat(float value) {
    if (inThousandths_)
        // All peers must use this factor, 1 / 0.001f. With 1000, some values would be rounded differently.
        Put(uint32_t(SaturatingCast<int32_t>(std::isfinite(value) ? std::llround(value * 999.99994f) : 0)));
    else
        Put(std::bit_cast<uint32_t>(value));
}

// The reader doesn't copy the words, so they must outlive it.
MessageReader::MessageReader(std::span<const uint32_t> words, Ref<SessionRunner> runner, bool inThousandths)
    : words_(words), runner_(std::move(runner)), inThousandths_(inThousandths) {}

uint32_t MessageReader::Take() {
    if (words_.empty()) throw BadMessage("the message is too short");
    uint32_t word = words_.front();
    words_ = words_.subspan(1);
    return word;
}

float MessageReader::TakeFloat() {
    uint32_t word = Take();
    if (inThousandths_) return float(int32_t(word)) * 0.001f;
    float value = std::bit_cast<float>(word);
    if (!std::isfinite(value)) throw BadMessage("the message has a number that is infinite or NaN");
    return value;
}

int MessageReader::TakeCount(int most) {
    uint32_t count = Take();
    // The unsigned comparison also rejects words such as 0xFFFFFFFF, which would be -1 as an int.
    if (count > uint32_t(most)) throw BadMessage("the length {} is above the maximum {}", count, most);
    return int(count);
}

void MessageWriter::PutText(std::string_view text) {
    Put(uint32_t(text.size()));
    size_t first = words.size();
    // Rounds up to whole words and fills the rest with zeros: 5 bytes take 2 words after the
    // length.
    words.resize(first + (text.size() + 3) / 4);
    if (!text.empty()) std::memcpy(&words[first], text.data(), text.size());
}

std::string MessageReader::TakeText(int longest) {
    size_t length = size_t(TakeCount(longest));
    std::span<const uint32_t> words = TakeWords(int(length + 3) / 4);
    return std::string(reinterpret_cast<const char*>(words.data()), length);
}

std::span<const uint32_t> MessageReader::TakeWords(int count) {
    if (size_t(count) > words_.size()) throw BadMessage("the message is too short");
    std::span<const uint32_t> taken = words_.first(size_t(count));
    words_ = words_.subspan(size_t(count));
    return taken;
}

std::vector<uint32_t> MessageReader::TakeRest() {
    // Leaves the reader at its end.
    auto rest = std::exchange(words_, {});
    return {rest.begin(), rest.end()};
}

namespace detail {

void RecordWords::Add(const void*, const char*, std::initializer_list<WordPlace> fields) {
    // The order of FIELDS is the order in the message, so it must be the same on all peers.
    for (const WordPlace& field : fields)
        to ? field.write(field.value, *to) : field.read(field.value, *from);
}

void WriteInteger(int64_t value, size_t size, MessageWriter& to) {
    to.Put(uint32_t(value));
    if (size == 8) to.Put(uint32_t(uint64_t(value) >> 32));
}

int64_t ReadInteger(int64_t lowest, int64_t highest, size_t size, MessageReader& from) {
    uint32_t low = from.Take();
    if (size == 8) return int64_t(uint64_t(from.Take()) << 32 | low);
    // The word 0xFFFFFFFF is -1 for a signed type, but 4294967295 for an unsigned one.
    int64_t value = lowest < 0 ? int64_t(int32_t(low)) : int64_t(low);
    if (value < lowest || value > highest)
        throw BadMessage("{} is not in the range from {} to {}", value, lowest, highest);
    return value;
}

}
}
