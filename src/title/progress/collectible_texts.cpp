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

// Turns text keys into text pointers and stores them in the global tables that the header
// declares. Scattered slots are filled from lists of Entry pairs, each naming a slot and its key,
// while unbroken runs of slots are filled by walking keys that lie one behind the other in the
// image. Several tables combine both ways: a run covers the cards or marked entries, and a short
// list fills the slots before or after it. The key lists, the counts and the array sizes in the
// header therefore have to agree.
struct Entry {
    u32 index;
    Ptr<char> key;
};

// Slots are item ids, and the highest, 43, is the last that the 44-slot item_names can hold. Ids
// left out here are not written. Items 21 and 26 use the same key and so get the same name.
constexpr Entry item_name_keys[] = {
    {1, Text{0x200498, "item_1"}},
    {2, item_2_name_key},
    {5, item_5_name_key},
    {8, item_8_name_key},
    {9, Text{0x200458, "item_9"}},
    {10, item_10_name_key},
    {12, Text{0x200438, "item_12"}},
    {16, Text{0x200428, "item_16"}},
    {18, Text{0x200418, "item_18"}},
    {19, Text{0x200408, "item_19"}},
    {20, Text{0x2003FC, "item_20"}},
    {21, Text{0x2003F4, "item_21"}},
    {26, Text{0x2003F4, "item_21"}},
    {30, Text{0x2003CC, "item_30"}},
    {31, Text{0x2003C0, "item_31"}},
    {32, Text{0x2003B4, "item_32"}},
    {33, Text{0x2003DC, "item_33"}},
    {34, Text{0x200398, "item_34"}},
    {38, Text{0x200388, "item_38"}},
    {39, Text{0x200380, "item_39"}},
    {40, Text{0x200374, "item_40"}},
    {41, Text{0x200368, "item_41"}},
    {42, Text{0x200360, "item_42"}},
    {43, Text{0x200354, "item_43"}},
};
// The slots match those of item_description_keys, but the keys lie elsewhere in the image and the
// results go to a separate table, so a spell and an item with the same id can have different
// descriptions.
constexpr Entry spell_description_keys[] = {
    {1, Text{0x200260, "about_1"}}, {2, Text{0x200244, "about_2"}},   {5, Text{0x200224, "about_5"}},
    {8, Text{0x200204, "about_8"}}, {10, Text{0x2001E4, "about_10"}}, {12, Text{0x2001C4, "about_12"}},
};
constexpr Entry item_description_keys[] = {
    {1, Text{0x200330, "about_1"}}, {2, Text{0x200310, "about_2"}},   {5, Text{0x2002EC, "about_5"}},
    {8, Text{0x2002C8, "about_8"}}, {10, Text{0x2002A4, "about_10"}}, {12, Text{0x200280, "about_12"}},
};
// These slots start right after the 101 cards, which take 0 to 100 in card_second_lines. The keys
// are those of item names, so slot 101 receives the name of item 40.
constexpr Entry grid_title_keys[] = {
    {101, Text{0x200374, "item_40"}}, {102, Text{0x200380, "item_39"}}, {103, Text{0x200388, "item_38"}},
    {104, Text{0x200354, "item_43"}}, {105, Text{0x200368, "item_41"}}, {106, Text{0x200360, "item_42"}},
};
// Continues entry_descriptions after the 14 marked entries in slots 0 to 13, and ends at 19, its
// last slot.
constexpr Entry grid_description_keys[] = {
    {14, Text{0x1FE3D8, "grid text 1"}}, {15, Text{0x1FE3C4, "grid text 2"}}, {16, Text{0x1FE3AC, "grid text 3"}},
    {17, Text{0x1FE37C, "grid text 4"}}, {18, Text{0x1FE394, "grid text 5"}}, {19, Text{0x1FE368, "grid text 6"}},
};
// Fills the two slots that the marked entries leave free at the front of entry_names.
constexpr Entry grid_name_keys[] = {{0, Text{0x2003DC, "item_33"}}, {1, Text{0x200398, "item_34"}}};
constexpr Entry tracked_entry_keys[] = {
    {1, Text{0x1FE34C, "tracked entry 1"}}, {2, Text{0x1FE32C, "tracked entry 2"}},
    {3, Text{0x1FE314, "tracked entry 3"}}, {4, Text{0x1FE2FC, "tracked entry 4"}},
    {5, Text{0x1FE2E4, "tracked entry 5"}}, {6, Text{0x1FE2D0, "tracked entry 6"}},
};

// The array reference lets the compiler deduce the number of entries, so a list can grow without a
// separate count. Only the slots named in the list are written, and nothing checks them against
// the size of the table.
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
    // Counts down because the keys are stored from the highest index to the lowest. Stopping at 1
    // leaves slot 0 for the separate key and keeps the unsigned index from wrapping. The count
    // must be at least 1, since count - 1 would wrap for 0.
    for (u32 i = count - 1; i > 0; --i) {
        texts[i] = game_text_find(key);
        // Steps over the key, its terminating zero and the padding. Adding 1 after the division
        // always leaves room for the zero: a length of 19 moves on by 20 bytes, and a length of 20
        // by 24. A wrong step would misplace every later key.
        key += (std::strlen(key.get()) / padding + 1) * padding;
    }
    // The key of index 0 is passed in by itself, so its place does not depend on where the walk
    // ended.
    texts[0] = game_text_find(first_key);
}

}  // namespace

/// Keys of card indices 100 to 1, back to back, each padded to four bytes; that of index 0 follows at 0x1FFAA4.
constexpr Ptr<char> card_description_keys{0x1FEEF0};

GUEST_SUBSTITUTE(sub_00031C60, collectible_texts_load);
void collectible_texts_load() {
    // The counts include index 0, so 101 cards mean 100 keys in the run plus one separate key, and
    // 14 marked entries mean 13 plus one.
    constexpr u32 card_count = 101, marked_entry_count = 14, first_marked_name = 2;
    // Keys of card indices 100 to 1, back to back, each padded to four bytes; that of index 0 follows at 0x2001BC.
    constexpr Text card_name_keys{
        0x1FFAB8,
        "card ___________101\0card ___________100\0card ____________99\0card ____________98\0card "
        "____________97\0card ____________96\0card ____________95\0card ____________94\0card ____________93\0card "
        "____________92\0card ____________91\0card ____________90\0card ____________89\0card ____________88\0card "
        "____________87\0card ____________86\0card ____________85\0card ____________84\0card ____________83\0card "
        "____________82\0card ____________81\0card ____________80\0card ____________79\0card ____________78\0card "
        "____________77\0card ____________76\0card ____________75\0card ____________74\0card ____________73\0card "
        "____________72\0card ____________71\0card ____________70\0card ____________69\0card ____________68\0card "
        "____________67\0card ____________66\0card ____________65\0card ____________64\0card ____________63\0card "
        "____________62\0card ____________61\0card ____________60\0card ____________59\0card ____________58\0card "
        "____________57\0card ____________56\0card ____________55\0card ____________54\0card ____________53\0card "
        "________52\0card ________51\0card ________50\0card ________49\0card ________48\0card ________47\0card "
        "________46\0card ________45\0card ________44\0card ________43\0card ________42\0card ________41\0card "
        "________40\0card ________39\0card ________38\0card ________37\0card ________36\0card ________35\0card "
        "________34\0card ________33\0card ________32\0card ________31\0card ________30\0card ________29\0card "
        "________28\0card ________27\0card ________26\0card ________25\0card ________24\0card ________23\0card "
        "________22\0card ________21\0card ________20\0card ________19\0card ________18\0card ________17\0card "
        "________16\0card ________15\0card ________14\0card ________13\0card ________12\0card ________11\0card "
        "________10\0card _________9\0card _________8\0card _________7\0card _________6\0card _________5\0card "
        "_________4\0card _________3\0card _________2"};
    constexpr Text first_card_name_key{0x2001BC, "card 1"};              // key of index 0
    constexpr Text first_card_description_key{0x1FFAA4, "card text 1"};  // key of index 0
    // Keys of card indices 100 to 1, back to back, each padded to four bytes; that of index 0 follows at 0x1FEEE4.
    constexpr Text card_second_line_keys{
        0x1FE5F4,
        "line _______________101\0line _______________100\0line ________________99\0line ________________98\0line "
        "________________97\0line ________________96\0line ________________95\0line ________________94\0line "
        "________________93\0line ________________92\0line ________________91\0line ________________90\0line "
        "________________89\0line ________________88\0line ________________87\0line ________________86\0line "
        "________________85\0line ________________84\0line ________________83\0line ________________82\0line "
        "________________81\0line ________________80\0line ________________79\0line ________________78\0line "
        "________________77\0line ________________76\0line ________________75\0line ________________74\0line "
        "________________73\0line ________________72\0line ________________71\0line ________________70\0line "
        "________________69\0line ________________68\0line ________________67\0line ________________66\0line "
        "________________65\0line ________________64\0line ________________63\0line ________________62\0line "
        "________________61\0line ________________60\0line ________________59\0line ________________58\0line "
        "________________57\0line ________________56\0line ________________55\0line ________________54\0line "
        "________________53\0line ________________52\0line ________________51\0line ________________50\0line "
        "________________49\0line ________________48\0line ________________47\0line ________________46\0line "
        "________________45\0line ________________44\0line ________________43\0line ________________42\0line "
        "________________41\0line ________________40\0line ________________39\0line ________________38\0line "
        "________________37\0line ________________36\0line ________________35\0line ________________34\0line "
        "________________33\0line ________________32\0line ________________31\0line ________________30\0line "
        "____________29\0line ____________28\0line ____________27\0line ____________26\0line ____________25\0line "
        "____________24\0line ____________23\0line ____________22\0line ____________21\0line ____________20\0line "
        "____________19\0line ____________18\0line ____________17\0line ____________16\0line ____________15\0line "
        "____________14\0line ____________13\0line ____________12\0line ____________11\0line ____________10\0line "
        "_____________9\0line _____________8\0line _____________7\0line _____________6\0line _____________5\0line "
        "_____________4\0line _____________3\0line _____________2"};
    constexpr Text first_card_second_line_key{0x1FEEE4, "line 1"};  // key of index 0
    // Keys of marked entries 13 to 1, back to back, each padded to four bytes; that of entry 0 follows at 0x1FE5E8.
    constexpr Text entry_description_keys{
        0x1FE510,
        "entry ___________13\0entry ___________12\0entry _______11\0entry _______10\0entry ________9\0entry "
        "________8\0entry ________7\0entry ________6\0entry ________5\0entry ________4\0entry ________3\0entry "
        "________2\0entry ________1"};
    // Keys of marked entries 13 to 1, back to back, each padded to four bytes; that of entry 0 follows at 0x1FE4FC.
    constexpr Text entry_name_keys{
        0x1FE3F0,
        "entry name __________13\0entry name __________12\0entry name ______11\0entry name ______10\0entry name "
        "_______9\0entry name _______8\0entry name _______7\0entry name _______6\0entry name _______5\0entry name "
        "_______4\0entry name _______3\0entry name _______2\0entry name _______1"};
    load(item_names, item_name_keys);
    load(item_descriptions, item_description_keys);
    load(spell_descriptions, spell_description_keys);

    // The run must hold exactly 100 keys in falling order. Here 49 keys take 20 bytes each and 51
    // take 16, together 1796 bytes, which is just the distance from the start of the run to the
    // key of index 0.
    load_all(card_names, card_count, card_name_keys, first_card_name_key);
    load_all(card_descriptions, card_count, card_description_keys, first_card_description_key);
    load_all(card_second_lines, card_count, card_second_line_keys, first_card_second_line_key);
    // Adds slots 101 to 106 behind the cards just loaded, which fills all 107. The two ranges do
    // not overlap, so neither call overwrites the other.
    load(card_second_lines, grid_title_keys);

    load_all(entry_descriptions, marked_entry_count, entry_description_keys, Text{0x1FE5E8, "entry 0"});
    load(entry_descriptions, grid_description_keys);
    // Shifts the whole run by two slots: marked entry 0 lands in slot 2 and entry 13 in slot 15,
    // the last of the 16. Readers have to add the same offset to a marked entry's number.
    load_all(entry_names + first_marked_name, marked_entry_count, entry_name_keys, Text{0x1FE4FC, "entry name 0"});
    load(entry_names, grid_name_keys);

    // Stores the key's own pointer instead of a game_text_find result. The list that follows
    // starts at 1 and leaves this slot as it is.
    tracked_entry_texts[0] = Text{0x1FE344, "track"};
    load(tracked_entry_texts, tracked_entry_keys);
}

}  // namespace title
