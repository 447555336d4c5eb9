// Looks for words that lead to where things were freed: they are out of date, whatever they named.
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
thread_local std::vector<FreedStretch> freed;  // since the outermost scope began

/// Puts them in the order of their places, and joins those that touch.
void join_freed() {
    std::ranges::sort(freed, {}, &FreedStretch::begin);
    std::size_t count = 0;
    for (const FreedStretch next : freed) {
        if (count && next.begin <= freed[count - 1].end) {
            freed[count - 1].end = std::max(freed[count - 1].end, next.end);
        } else {
            freed[count++] = next;
        }
    }
    freed.resize(count);
}

/// Whether an address lies inside of what was freed. At its very begin, the block before may end.
bool was_freed(Ptr<void> word) {
    const auto next = std::ranges::lower_bound(freed, word.address, {}, &FreedStretch::begin);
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
        freed.clear();
        freed_here = &freed;
    }
}

Release::~Release() {
    if (--release_depth > 0) {
        return;
    }
    freed_here = nullptr;
    if (freed.empty()) {
        return;  // most have nothing to release
    }
    join_freed();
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
            word = nullptr;  // whoever has that memory by now: other threads load files meanwhile
        }
    }
}

void forget_released_in_block(Ptr<void> block) {
    forget_released(items(block.as<Ptr<void>>(), heap_block_size(block) / sizeof(Ptr<void>)));
}

}  // namespace title
