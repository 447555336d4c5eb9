// Looks for words that lead into free memory: they are out of date, whatever they named.
#include "title/system/released.h"

#include <utility>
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

int release_depth = 0;
u32 bytes_before = 0;  // in use when the outermost scope began
FreedStretch looked_for;

u32 bytes_in_use() {
    return *default_heap ? (*default_heap)->bytes_in_use : 0;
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
        bytes_before = bytes_in_use();
    }
}

Release::~Release() {
    if (--release_depth > 0 || bytes_in_use() == bytes_before) {
        return;  // most have nothing to release
    }
    looked_for = std::exchange(freed_stretch, {});
    for (const auto& [address, size] : held_words()) {
        forget_released(items(Ptr<Ptr<void>>{address}, size / sizeof(Ptr<void>)));
    }
    for (const auto forget : record_walks()) {
        forget();
    }
}

void forget_released(std::span<Ptr<void>> words) {
    constexpr u32 alignment = 4;  // of things; other words there are flags and colours
    const u32 size = looked_for.end - looked_for.begin;
    for (Ptr<void>& word : words) {
        if (word.address - looked_for.begin < size && word.address % alignment == 0) {
            heap_clear_words_to_free({&word, 1});
        }
    }
}

void forget_released_in_block(Ptr<void> block) {
    forget_released(items(block.as<Ptr<void>>(), heap_block_size(block) / sizeof(Ptr<void>)));
}

}  // namespace title
