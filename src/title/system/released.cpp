// Looks for words that lead into free memory: they are out of date, whatever they named.
#include "title/system/released.h"

#include <algorithm>
#include <vector>

#include "title/system/free_blocks.h"

namespace title {

namespace {

struct Words {
    u32 address, size;
};

// Made when they are first needed, since other files fill them before main runs.
std::vector<Words>& held_words() {
    static std::vector<Words> words;
    return words;
}

std::vector<void (*)()>& record_walks() {
    static std::vector<void (*)()> walks;
    return walks;
}

// Each thread releases for itself.
thread_local int release_depth = 0;
thread_local u32 freed_before = 0;  // blocks, when the outermost scope began
thread_local std::vector<FreedStretch> freed;

bool was_freed(Ptr<void> word) {
    const auto next = std::ranges::upper_bound(freed, word.address, {}, &FreedStretch::begin);
    return next != freed.begin() && word.address < next[-1].end;
}

/// Whether one of the words leads between two places.
bool leads_into(std::span<const Ptr<void>> words, FreedStretch stretch) {
    const u32 size = stretch.end - stretch.begin;
    u32 found = 0;  // as wide as the words: so the compiler compares several at a time
    for (const Ptr<void>& word : words) {
        found |= word.address - stretch.begin < size;
    }
    return found;
}

/// Whether one of the words may lead to what was freed: for nearly all records this is all that is asked.
bool may_lead_to_freed(std::span<const Ptr<void>> words) {
    constexpr std::size_t few = 8;
    return freed.size() <= few
               ? std::ranges::any_of(freed, [&](const FreedStretch& stretch) { return leads_into(words, stretch); })
               : leads_into(words, {freed.front().begin, freed.back().end});
}

}  // namespace

Holder::Holder(u32 address, u32 size) {
    held_words().push_back({address, size});
}

Holder::Holder(void (*forget)()) {
    record_walks().push_back(forget);
}

Release::Release() {
    if (release_depth++ == 0) {
        freed_before = blocks_freed_here;
    }
}

Release::~Release() {
    if (--release_depth > 0 || blocks_freed_here == freed_before) {
        return;  // most have nothing to release
    }
    freed = take_freed_stretches();
    for (const auto& [address, size] : held_words()) {
        forget_released(items(Ptr<Ptr<void>>{address}, size / sizeof(Ptr<void>)));
    }
    for (const auto forget : record_walks()) {
        forget();
    }
}

void forget_released(std::span<Ptr<void>> words) {
    constexpr u32 alignment = 4;  // of things; other words there are flags and colours
    if (!may_lead_to_freed(words)) {
        return;
    }
    for (Ptr<void>& word : words) {
        if (word.address % alignment == 0 && was_freed(word)) {
            heap_clear_words_to_free({&word, 1});
        }
    }
}

void forget_released_in_block(Ptr<void> block) {
    forget_released(items(block.as<Ptr<void>>(), heap_block_size(block) / sizeof(Ptr<void>)));
}

}  // namespace title
