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
thread_local FreedStretch looked_for;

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
    looked_for = take_freed_stretch();
    for (const auto& [address, size] : held_words()) {
        forget_released(items(Ptr<Ptr<void>>{address}, size / sizeof(Ptr<void>)));
    }
    for (const auto forget : record_walks()) {
        forget();
    }
}

void forget_released(std::span<Ptr<void>> words) {
    constexpr u32 alignment = 4;  // of things; other words there are flags and colours
    const auto may_lead_there = [stretch = looked_for](Ptr<void> word) {
        return word.address - stretch.begin < stretch.end - stretch.begin;
    };
    if (std::ranges::count_if(words, may_lead_there) == 0) {
        return;  // as nearly always: counting takes several words at a time
    }
    for (Ptr<void>& word : words) {
        if (may_lead_there(word) && word.address % alignment == 0) {
            heap_clear_words_to_free({&word, 1});
        }
    }
}

void forget_released_in_block(Ptr<void> block) {
    forget_released(items(block.as<Ptr<void>>(), heap_block_size(block) / sizeof(Ptr<void>)));
}

}  // namespace title
