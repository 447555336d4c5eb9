// An additive generator over eleven words: each number joins the word at one index with the word at another.
#include "title/maths/random_numbers.h"

#include <bit>

namespace title {

namespace {

constexpr Number fraction_unit{0x20D404, 0.00003051851};

constexpr u32 word_count = 11;
constexpr Ptr<u32> lagging_index{0x359FE8};
constexpr Ptr<u32> leading_index{0x359FF0};
constexpr Ptr<u32> words{0x359FF4};
constexpr Ptr<b8> is_seeded{0x35A020};

/// Steps down; 0 and whatever damaged data holds lead back to the last word.
void step(u32& index) {
    index = index - 1 < word_count ? index - 1 : word_count - 1;
}

}  // namespace

GUEST_FUNCTION(sub_00159D00, random_u32);
u32 random_u32() {
    u32& word = words[*leading_index % word_count];
    word = std::rotl(word + words[*lagging_index % word_count], 3);
    const u32 number = word;
    step(*leading_index);
    step(*lagging_index);
    return number;
}

GUEST_FUNCTION(sub_0015A120, random_f32);
f64 random_f32() {
    return static_cast<f64>(random_u32() & 0x7FFFFF) / 0x800000;
}

void random_seed() {
    u32 word = 0x3E01F;
    words[0] = word;
    for (u32 i = 1; i < word_count; ++i) {
        word ^= word << 13;
        word ^= word >> 17;
        word ^= word << 5;
        words[i] = word;
    }
    *leading_index = 0;
    *lagging_index = 7;
    *is_seeded = true;
}

GUEST_FUNCTION(sub_00141CB0, game_random_next);
u32 game_random_next() {
    *game_random_seed = *game_random_seed * 214013 + 2531011;
    return *game_random_seed >> 16 & 0x7FFF;
}

GUEST_FUNCTION(sub_00141CD0, game_random_fraction);
f64 game_random_fraction() {
    return game_random_next() * fraction_unit;
}

GUEST_FUNCTION(sub_00141D00, game_random_other_index);
u32 game_random_other_index(u32 count, u32 previous) {
    if (count <= 1) {
        return 0;
    }
    u32 index;
    do {
        index = game_random_next() % count;
    } while (index == previous);
    return index;
}

}  // namespace title
