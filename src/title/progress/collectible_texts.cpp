// All texts are looked up once, at the start of a level, so that the pages of the collectibles screen need not search.
//
// The game runs its own code for this: what stands here is for other titles.
#include "title/progress/collectible_texts.h"

#include <cstring>

#include "guest/substitute.h"
#include "title/progress/collectible_text_keys.h"
#include "title/text/game_text.h"

namespace title {

namespace {

struct Entry {
    u32 index;
    Ptr<char> key;
};

constexpr Entry item_name_keys[] = {
    {1, item_1_name_key},   {2, item_2_name_key},   {5, item_5_name_key},   {8, item_8_name_key},
    {9, item_9_name_key},   {10, item_10_name_key}, {12, item_12_name_key}, {16, item_16_name_key},
    {18, item_18_name_key}, {19, item_19_name_key}, {20, item_20_name_key}, {21, item_21_name_key},
    {26, item_21_name_key}, {30, item_30_name_key}, {31, item_31_name_key}, {32, item_32_name_key},
    {33, item_33_name_key}, {34, item_34_name_key}, {38, item_38_name_key}, {39, item_39_name_key},
    {40, item_40_name_key}, {41, item_41_name_key}, {42, item_42_name_key}, {43, item_43_name_key},
};
constexpr Entry spell_description_keys[] = {
    {1, spell_1_description_key}, {2, spell_2_description_key},   {5, spell_5_description_key},
    {8, spell_8_description_key}, {10, spell_10_description_key}, {12, spell_12_description_key},
};
constexpr Entry item_description_keys[] = {
    {1, item_1_description_key}, {2, item_2_description_key},   {5, item_5_description_key},
    {8, item_8_description_key}, {10, item_10_description_key}, {12, item_12_description_key},
};
constexpr Entry grid_title_keys[] = {
    {101, item_40_name_key}, {102, item_39_name_key}, {103, item_38_name_key},
    {104, item_43_name_key}, {105, item_41_name_key}, {106, item_42_name_key},
};
constexpr Entry grid_description_keys[] = {
    {14, grid_description_1_key}, {15, grid_description_2_key}, {16, grid_description_3_key},
    {17, grid_description_4_key}, {18, grid_description_5_key}, {19, grid_description_6_key},
};
constexpr Entry grid_name_keys[] = {{0, item_33_name_key}, {1, item_34_name_key}};
constexpr Entry tracked_entry_keys[] = {
    {1, tracked_entry_1_key}, {2, tracked_entry_2_key}, {3, tracked_entry_3_key},
    {4, tracked_entry_4_key}, {5, tracked_entry_5_key}, {6, tracked_entry_6_key},
};

template <std::size_t count>
void load(Ptr<Ptr<char>> texts, const Entry (&entries)[count]) {
    for (const Entry& entry : entries) {
        texts[entry.index] = game_text_find(entry.key);
    }
}

/// The image has the keys of a whole table one behind the other, the last one first, each padded to four bytes.
void load_all(Ptr<Ptr<char>> texts, u32 count, Ptr<char> last_key, Ptr<char> first_key) {
    constexpr u32 padding = 4;
    Ptr<char> key = last_key;
    for (u32 i = count - 1; i > 0; --i) {
        texts[i] = game_text_find(key);
        key += (std::strlen(key.get()) / padding + 1) * padding;
    }
    texts[0] = game_text_find(first_key);
}

}  // namespace

GUEST_SUBSTITUTE(sub_00031C60, collectible_texts_load);
void collectible_texts_load() {
    constexpr u32 card_count = 101, marked_entry_count = 14, first_marked_name = 2;
    load(item_names, item_name_keys);
    load(item_descriptions, item_description_keys);
    load(spell_descriptions, spell_description_keys);

    load_all(card_names, card_count, card_name_keys, first_card_name_key);
    load_all(card_descriptions, card_count, card_description_keys, first_card_description_key);
    load_all(card_second_lines, card_count, card_second_line_keys, first_card_second_line_key);
    load(card_second_lines, grid_title_keys);

    load_all(entry_descriptions, marked_entry_count, entry_description_keys, first_entry_description_key);
    load(entry_descriptions, grid_description_keys);
    load_all(entry_names + first_marked_name, marked_entry_count, entry_name_keys, first_entry_name_key);
    load(entry_names, grid_name_keys);

    tracked_entry_texts[0] = tracked_entry_0_key;
    load(tracked_entry_texts, tracked_entry_keys);
}

}  // namespace title
