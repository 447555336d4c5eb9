// Logs words of the title's memory that a developer has asked for.
//
// RECOMP_PEEK=0x1000,...         these words
// RECOMP_PEEK_CHAIN=0x1000,8,... the word behind these pointers: the first address, then offsets
// RECOMP_FIND_NAN                matrices without numbers
// RECOMP_FIND_QUAD               sizes of the screen, once
#include <algorithm>
#include <bit>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <vector>

#include "guest/memory.h"
#include "nv2a/chip/push_buffer_report.h"

namespace nv2a {

namespace {

// Anything lower counts as a null pointer, perhaps with a small offset added, and the searches
// start here too.
constexpr u32 lowest_pointer = 0x1000;

// Checks nothing itself: callers first make sure that the address lies in the title's memory, by
// is_pointer or by the bound of their loop.
const u32& word_at(u32 address) {
    return *guest::host<u32>(address);
}

// Takes 64 bits so that a pointer plus an offset cannot wrap round to a low address that would
// pass: 0xFFFFFFFF + 0x2001 stays too large.
bool is_pointer(u64 address) {
    return address >= lowest_pointer && address + sizeof(u32) <= guest::ram_size;
}

/// Numbers with commas between them, as the environment has them.
std::vector<u32> numbers(const char* variable) {
    constexpr std::size_t longest = 255;
    const char* const text = std::getenv(variable);
    const std::string list = text ? std::string(text).substr(0, longest) : "";
    std::vector<u32> result;
    for (const char* at = list.c_str(); *at;) {
        char* end;
        // Base 0 lets each number choose its own notation: 0x10 is 16, 010 is 8 and 10 is 10.
        result.push_back(static_cast<u32>(std::strtoul(at, &end, 0)));
        // Where no number can be read, strtoul gives 0 and does not move, so one character is
        // skipped or the loop would never end. The 0 stays in the list: "0x10,,8" becomes 16, 0,
        // 8.
        at = end == at ? at + 1 : end;
        at += *at == ',';
    }
    return result;
}

void peek() {
    for (const u32 address : numbers("RECOMP_PEEK")) {
        if (is_pointer(address)) {
            const u32 word = word_at(address);
            std::fprintf(stderr, "  [PEEK] 0x%08X = %08X  (%g)\n", address, word, std::bit_cast<f32>(word));
        }
    }
}

void follow_chain() {
    const std::vector<u32> chain = numbers("RECOMP_PEEK_CHAIN");
    if (chain.empty()) {
        return;
    }
    u32 value = chain[0];
    std::fprintf(stderr, "  [CHAIN] start 0x%08X\n", value);
    // With 0x2000,8,4 this reads the word at 0x2008, then the word 4 bytes behind the address
    // found there.
    for (u32 step = 1; step < chain.size(); ++step) {
        // The pointer is tested without its offset as well, since a null pointer with a large
        // offset would otherwise pass for a good address.
        if (value < lowest_pointer || !is_pointer(u64{value} + chain[step])) {
            std::fprintf(stderr, "  [CHAIN] step %u: 0x%08X is not a guest pointer -- chain ends\n", step, value);
            return;
        }
        value = word_at(value + chain[step]);
        std::fprintf(stderr, "  [CHAIN] step %u: deref +0x%X -> 0x%08X\n", step, chain[step], value);
    }
    if (is_pointer(value)) {
        std::fprintf(stderr, "  [CHAIN] final value at 0x%08X = 0x%08X\n", value, word_at(value));
    }
}

/// Prints `shown` words wherever `matches` finds something, `most` times at most. Returns how often that was.
template <class Matches>
u32 search(u32 shown, u32 most, Matches matches) {
    u32 found = 0;
    // The whole window has to fit into memory, as `matches` may look at each of its words.
    for (u32 address = lowest_pointer; address + 4 * shown <= guest::ram_size && found < most; address += 4) {
        const std::span words(&word_at(address), shown);
        if (!matches(words)) {
            continue;
        }
        ++found;
        std::fprintf(stderr, "  [GPU]   0x%08X:", address);
        for (const u32 word : words) {
            std::fprintf(stderr, " %08X", word);
        }
        std::fputc('\n', stderr);
        // Goes on behind the printed words, so that findings do not overlap and use up `most` on
        // one place.
        address += 4 * shown;
    }
    return found;
}

void find_missing_numbers() {
    std::fputs("[GPU] searching guest RAM for NaN matrices...\n", stderr);
    const auto has_none = [](std::span<const u32> words) {
        constexpr u32 not_a_number = 0xFFC0'0000;
        // Compares bits, as a NaN is unequal even to itself as a float. Other NaN patterns are not
        // found.
        return words[0] == not_a_number && words[1] == not_a_number && words[2] == not_a_number;
    };
    if (!search(16, 10, has_none)) {
        std::fputs("  [GPU]   none in RAM -- the NaNs are computed into registers, not stored\n", stderr);
    }
}

void find_screen_sizes() {
    std::fputs("[GPU] searching guest RAM for 640.0f/480.0f pairs...\n", stderr);
    const auto has_size = [](std::span<const u32> words) {
        constexpr u32 width = std::bit_cast<u32>(640.0f), height = std::bit_cast<u32>(480.0f);
        // The window has to start with one of the two sizes, while the other may stand anywhere in
        // its eight words, as in 640, 0, 1, 480.
        return (words[0] == width || words[0] == height) && std::ranges::count(words, width) &&
               std::ranges::count(words, height);
    };
    if (!search(8, 12, has_size)) {
        std::fputs("  [GPU]   none found -- the quad is not in RAM in that form\n", stderr);
    }
}

}  // namespace

void report_memory() {
    peek();
    follow_chain();
    if (std::getenv("RECOMP_FIND_NAN")) {
        find_missing_numbers();
    }
    // Reading through all memory is slow, so this search runs in one call only, whereas the one
    // for NaNs is repeated in each call.
    static bool has_searched = false;
    if (!has_searched && std::getenv("RECOMP_FIND_QUAD")) {
        has_searched = true;
        find_screen_sizes();
    }
}

}  // namespace nv2a
