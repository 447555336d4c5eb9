// Objects that keep their place get their light and shadow once, and then only when something has changed.
#include "title/objects/level_name_list.h"

#include <algorithm>
#include <span>

#include "title/effects/screen/live_picture.h"
#include "title/levels/module_list.h"
#include "title/objects/level_name_list_texts.h"
#include "title/objects/named_object_switches_texts.h"
#include "title/system/game_state.h"
#include "title/system/shared_values.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Decides whether an object's name counts as still, from constant tables of names. The current
// level picks at most one table through two lookups in the game's data, and the name is compared
// with its entries, in full or by their beginning. When that finds nothing, a table that holds for
// any level is searched. No state is kept here: each call reads the current level afresh, so the
// answer for the same name can change with the level.
struct StillObject {
    Ptr<char> name;
    u32 compared_length = 0;  // the name only begins so; 0: it is the whole name
};

// The last three entries match by their first 11, 10 and 6 characters, so one entry can cover a
// whole family of names; a smaller length widens the match. The others leave the length at 0 and
// need the full name.
constexpr StillObject level_6_objects[] = {
    {level_6_still_object_1_name},      {shared_name_208AE0},
    {level_20_lit_object_2_name},       {level_6_still_object_4_name},
    {level_6_still_object_5_name},      {level_6_still_object_6_name},
    {level_6_still_object_7_name},      {level_6_still_object_8_name},
    {level_6_still_object_9_name},      {level_6_still_object_10_name},
    {level_6_still_object_11_name},     {level_6_still_object_12_name},
    {level_6_still_object_13_name},     {level_6_still_object_14_name},
    {level_20_lit_object_4_name},       {level_6_still_object_16_name},
    {level_6_still_object_17_name},     {level_6_still_object_18_name},
    {level_6_still_object_19_name},     {level_6_still_object_20_name, 11},
    {level_6_still_object_21_name, 10}, {level_6_still_object_22_name, 6},
};

// A table of one entry still needs its own case in objects_of_level, since the levels that lead
// here would otherwise get an empty list.
constexpr StillObject second_objects[] = {
    {list_2_still_object_1_name},
};

// Name constants are shared between tables: the first entry here also stands in three others, and
// level_9_light_name in two others. Changing the text behind such a constant changes the match for
// each table that uses it, so give a table its own constant when only that table should differ.
constexpr StillObject level_9_objects[] = {
    {level_6_still_object_13_name}, {level_9_still_object_2_name},  {level_9_still_object_3_name},
    {level_9_still_object_4_name},  {level_9_still_object_5_name},  {level_9_still_object_6_name},
    {level_9_still_object_7_name},  {level_9_still_object_8_name},  {level_9_still_object_9_name},
    {level_9_still_object_10_name}, {level_9_still_object_11_name}, {level_9_still_object_12_name},
    {level_9_still_object_13_name}, {level_9_still_object_14_name}, {level_9_still_object_15_name},
    {level_9_still_object_16_name}, {level_9_still_object_17_name}, {level_9_still_object_18_name},
    {level_9_still_object_19_name}, {level_9_still_object_20_name}, {level_9_still_object_21_name},
    {level_9_still_object_22_name}, {level_9_still_object_23_name}, {level_9_still_object_24_name},
    {level_9_still_object_25_name}, {level_9_light_name},           {level_9_still_object_27_name},
    {level_9_still_object_28_name}, {level_9_still_object_29_name},
};

// Every entry is compared in full, as none gives a length. The order carries no meaning, because a
// search only asks whether some entry matches.
constexpr StillObject fourth_objects[] = {
    {level_6_still_object_14_name}, {level_6_still_object_13_name}, {list_4_still_object_3_name},
    {shared_name_208AE0},           {list_4_still_object_5_name},   {list_4_still_object_6_name},
    {list_4_still_object_7_name},   {list_4_still_object_8_name},   {list_4_still_object_9_name},
    {list_4_still_object_10_name},  {list_4_still_object_11_name},  {list_4_still_object_12_name},
    {list_4_still_object_13_name},  {list_4_still_object_14_name},  {list_4_still_object_15_name},
    {list_4_still_object_16_name},  {list_4_still_object_17_name},  {list_4_still_object_18_name},
    {list_4_still_object_19_name},  {list_4_still_object_20_name},  {list_4_still_object_21_name},
    {list_4_still_object_22_name},  {list_4_still_object_23_name},  {list_4_still_object_24_name},
    {list_4_still_object_25_name},  {level_9_light_name},           {list_4_still_object_27_name},
    {list_4_still_object_28_name},  {list_4_still_object_29_name},  {list_4_still_object_30_name},
    {list_4_still_object_31_name},  {list_4_still_object_32_name},  {list_4_still_object_33_name},
    {list_4_still_object_34_name},  {list_4_still_object_35_name},  {list_4_still_object_36_name},
    {list_4_still_object_37_name},  {list_4_still_object_38_name},  {list_4_still_object_39_name},
    {list_4_still_object_40_name},  {list_4_still_object_41_name},  {list_4_still_object_42_name},
};

// The longest table, with 84 entries. A name that is not listed is compared with each of them
// before the any-level table gets its turn, so a miss costs the most here.
constexpr StillObject fifth_objects[] = {
    {list_5_still_object_1_name},  {list_5_still_object_2_name},  {list_5_still_object_3_name},
    {list_5_still_object_4_name},  {list_5_still_object_5_name},  {list_5_still_object_6_name},
    {list_5_still_object_7_name},  {list_5_still_object_8_name},  {list_5_still_object_9_name},
    {list_5_still_object_10_name}, {list_5_still_object_11_name}, {list_5_still_object_12_name},
    {list_5_still_object_13_name}, {list_5_still_object_14_name}, {list_5_still_object_15_name},
    {list_5_still_object_16_name}, {list_5_still_object_17_name}, {list_5_still_object_18_name},
    {list_5_still_object_19_name}, {list_5_still_object_20_name}, {list_5_still_object_21_name},
    {list_5_still_object_22_name}, {list_5_still_object_23_name}, {list_5_still_object_24_name},
    {list_5_still_object_25_name}, {list_5_still_object_26_name}, {list_5_still_object_27_name},
    {list_5_still_object_28_name}, {list_5_still_object_29_name}, {list_5_still_object_30_name},
    {list_5_still_object_31_name}, {list_5_still_object_32_name}, {list_5_still_object_33_name},
    {list_5_still_object_34_name}, {list_5_still_object_35_name}, {list_5_still_object_36_name},
    {list_5_still_object_37_name}, {list_5_still_object_38_name}, {list_5_still_object_39_name},
    {list_5_still_object_40_name}, {list_5_still_object_41_name}, {list_5_still_object_42_name},
    {list_5_still_object_43_name}, {list_5_still_object_44_name}, {list_5_still_object_45_name},
    {list_5_still_object_46_name}, {list_5_still_object_47_name}, {list_5_still_object_48_name},
    {list_5_still_object_49_name}, {list_5_still_object_50_name}, {list_5_still_object_51_name},
    {list_5_still_object_52_name}, {list_5_still_object_53_name}, {list_5_still_object_54_name},
    {list_5_still_object_55_name}, {list_5_still_object_56_name}, {list_5_still_object_57_name},
    {list_5_still_object_58_name}, {list_5_still_object_59_name}, {list_5_still_object_60_name},
    {list_5_still_object_61_name}, {list_5_still_object_62_name}, {list_5_still_object_63_name},
    {list_5_still_object_64_name}, {list_5_still_object_65_name}, {list_5_still_object_66_name},
    {list_5_still_object_67_name}, {list_5_still_object_68_name}, {list_5_still_object_69_name},
    {list_5_still_object_70_name}, {list_5_still_object_71_name}, {list_5_still_object_72_name},
    {list_5_still_object_73_name}, {list_5_still_object_74_name}, {list_5_still_object_75_name},
    {list_5_still_object_76_name}, {list_5_still_object_77_name}, {list_5_still_object_78_name},
    {list_5_still_object_79_name}, {list_5_still_object_80_name}, {list_5_still_object_81_name},
    {list_5_still_object_82_name}, {list_5_still_object_83_name}, {list_5_still_object_84_name},
};

// The first entry is borrowed from fourth_objects, and the second to fourth also open
// level_29_objects. A name has to be repeated in each table where it should count, since tables do
// not refer to one another.
constexpr StillObject sixth_objects[] = {
    {list_4_still_object_12_name}, {list_6_still_object_2_name},  {list_6_still_object_3_name},
    {list_6_still_object_4_name},  {list_6_still_object_5_name},  {list_6_still_object_6_name},
    {list_6_still_object_7_name},  {list_6_still_object_8_name},  {list_6_still_object_9_name},
    {list_6_still_object_10_name}, {level_9_light_name},          {list_6_still_object_12_name},
    {list_6_still_object_13_name}, {list_6_still_object_14_name}, {list_6_still_object_15_name},
    {list_6_still_object_16_name},
};

// Mixes names of its own with names from the tables for level 6, level 9 and the fifth list, and
// with the five lit object names. Being lit does not keep an object out of this table; only the
// name decides.
constexpr StillObject level_20_objects[] = {
    {level_6_still_object_13_name},  {level_6_still_object_14_name},  {level_20_still_object_3_name},
    {level_20_still_object_4_name},  {level_20_still_object_5_name},  {shared_name_208AE0},
    {level_6_still_object_1_name},   {level_20_still_object_8_name},  {list_5_still_object_14_name},
    {level_20_still_object_10_name}, {level_20_lit_object_2_name},    {level_20_still_object_12_name},
    {level_20_still_object_13_name}, {level_20_still_object_14_name}, {level_20_lit_object_1_name},
    {level_20_still_object_16_name}, {level_20_lit_object_4_name},    {level_20_still_object_18_name},
    {level_20_still_object_19_name}, {level_20_still_object_20_name}, {level_20_still_object_21_name},
    {level_20_still_object_22_name}, {level_20_still_object_23_name}, {level_20_still_object_24_name},
    {level_9_still_object_10_name},  {level_20_still_object_26_name}, {level_20_still_object_27_name},
    {level_20_still_object_28_name}, {level_20_lit_object_5_name},    {level_20_still_object_30_name},
    {level_20_still_object_31_name}, {level_20_still_object_32_name}, {level_20_still_object_33_name},
    {level_20_still_object_34_name}, {level_20_still_object_35_name}, {level_20_still_object_36_name},
    {level_20_still_object_37_name}, {level_20_still_object_38_name}, {level_20_still_object_39_name},
    {level_20_still_object_40_name}, {level_20_lit_object_3_name},    {shared_text_1FAE08},
    {level_20_still_object_43_name}, {level_20_still_object_44_name}, {level_20_still_object_45_name},
    {level_20_still_object_46_name}, {level_20_still_object_47_name}, {level_20_still_object_48_name},
    {level_20_still_object_49_name}, {level_20_still_object_50_name}, {level_20_still_object_51_name},
    {level_20_still_object_52_name}, {level_20_still_object_53_name}, {level_20_still_object_54_name},
    {level_20_still_object_55_name}, {level_20_still_object_56_name}, {level_20_still_object_57_name},
    {level_20_still_object_58_name}, {level_20_still_object_59_name}, {level_20_still_object_60_name},
};

// Sixteen of the 24 entries are two sets of eight names, set 1 before set 0. Both sets are listed
// in full, so the answer is the same whichever of them an object belongs to.
constexpr StillObject level_29_objects[] = {
    {list_6_still_object_2_name},   {list_6_still_object_3_name},   {list_6_still_object_4_name},
    {level_29_still_object_4_name}, {level_29_still_object_5_name}, {level_29_still_object_6_name},
    {set_1_object_1_name},          {set_1_object_2_name},          {set_1_object_3_name},
    {set_1_object_4_name},          {set_1_object_5_name},          {set_1_object_6_name},
    {set_1_object_7_name},          {set_1_object_8_name},          {set_0_object_1_name},
    {set_0_object_2_name},          {set_0_object_3_name},          {set_0_object_4_name},
    {set_0_object_5_name},          {set_0_object_6_name},          {set_0_object_7_name},
    {set_0_object_8_name},          {shared_name_20A334},           {level_29_still_object_24_name},
};

// Searched whatever the level is, even when the level has no table. The first entry compares 18
// characters and the next six compare 24, so names that differ only after that point all match;
// the live picture's name must match in full.
constexpr StillObject any_level_objects[] = {
    {any_level_still_object_1_name, 18}, {any_level_still_object_2_name, 24}, {any_level_still_object_3_name, 24},
    {any_level_still_object_4_name, 24}, {any_level_still_object_5_name, 24}, {any_level_still_object_6_name, 24},
    {any_level_still_object_7_name, 24}, {live_picture_object_name},
};

/// The image names each list by its place in the game's own code.
std::span<const StillObject> objects_of_level() {
    // Both ends are included: level 6 reads index 0 and level 67 reads index 61, so
    // level_name_list_numbers must have at least 62 elements. Raising last_level needs a longer
    // number table as well.
    constexpr u32 first_level = 6, last_level = 67;
    // This test has to come before the subtraction below. The bounds are unsigned, so level 5
    // would give 5 - 6, which wraps round to a huge index and reads far outside the table.
    if (*current_level < first_level || *current_level > last_level) {
        return {};
    }
    // Two steps lead to a list: the level's number selects an entry, and the entry's value selects
    // the table. Level 9, for example, reads number 3 and then the entry with that number. Levels
    // with equal numbers thus share one table.
    switch (level_name_list_entries[level_name_list_numbers[*current_level - first_level]]) {
        // The case values must equal the values stored in level_name_list_entries exactly. They
        // are only compared here and never called or read through, so they serve purely as keys.
        case 0xF2714:
            return level_6_objects;
        case 0xF28FB:
            return second_objects;
        case 0xF2905:
            return level_9_objects;
        case 0xF2B77:
            return fourth_objects;
        case 0xF2F07:
            return fifth_objects;
        case 0xF3633:
            return sixth_objects;
        case 0xF3787:
            return level_20_objects;
        case 0xF3C9E:
            return level_29_objects;
        // An entry without a case of its own means that the level has no list. The empty span
        // makes the search find nothing, which leaves the any-level names. The spans returned
        // above stay valid after the return, because the tables are constants that live as long as
        // the program.
        default:
            return {};
    }
}

// Stops at the first entry that matches and gives false for an empty list, so callers need no
// check of their own for levels without a table.
bool is_listed(Ptr<char> name, std::span<const StillObject> objects) {
    return std::ranges::any_of(objects, [=](const StillObject& object) {
        // Both comparisons return 0 for a match. A length of 0 has to take the full comparison,
        // since comparing no characters could not tell one name from another. With a length of 6,
        // whatever follows the sixth character of the name is ignored.
        return object.compared_length ? text_compare_start(name, object.name, object.compared_length) == 0
                                      : text_compare(name, object.name) == 0;
    });
}

}  // namespace

GUEST_FUNCTION(sub_000F26F0, level_name_list_contains);
bool level_name_list_contains(Ptr<char> name) {
    // The level's own table goes first and the second search runs only if it has no match. The
    // order affects the time taken and not the answer.
    return is_listed(name, objects_of_level()) || is_listed(name, any_level_objects);
}

}  // namespace title
