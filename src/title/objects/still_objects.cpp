// Objects that keep their place get their light and shadow once, and then only when something has changed.
#include "title/objects/still_objects.h"

#include <algorithm>
#include <span>

#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// An entry with one value, such as {0x20BEF4}, gets compared_length 0 and has to match the whole
// name. With {0x20BE10, 11} the first 11 characters decide and whatever follows them is ignored,
// so one entry can cover a row of names. The tables hold plain numbers, which is_listed turns into
// guest pointers when it compares.
struct StillObject {
    u32 name;                 // its address in the image
    u32 compared_length = 0;  // the name only begins so; 0: it is the whole name
};

// The order within a list does not matter, as is_listed looks for any match. The lists do not
// depend on each other: 0x208AE0 stands in this one, in fourth_objects and in level_20_objects,
// and has to be changed in each of them.
constexpr StillObject level_6_objects[] = {
    {0x20BEF4}, {0x208AE0}, {0x20BEE4}, {0x20BED8},     {0x20BECC},     {0x20BEC0},    {0x20BEB4}, {0x20AEE0},
    {0x20BEA8}, {0x20BE9C}, {0x20BE90}, {0x20BE84},     {0x20BE70},     {0x20BE64},    {0x20BE54}, {0x20BE4C},
    {0x20BE44}, {0x20BE2C}, {0x20BE1C}, {0x20BE10, 11}, {0x20BE04, 10}, {0x20BDFC, 6},
};

constexpr StillObject second_objects[] = {
    {0x20BDEC},
};

constexpr StillObject level_9_objects[] = {
    {0x20BE70}, {0x20BDDC}, {0x20BDC8}, {0x20BDB4}, {0x20BDAC}, {0x20BDA4}, {0x20BD90}, {0x20BD80},
    {0x20BD70}, {0x20BD64}, {0x20BD50}, {0x20BD3C}, {0x20BD2C}, {0x20AEC4}, {0x20AEB8}, {0x20BD20},
    {0x20BD0C}, {0x20BD00}, {0x20BCEC}, {0x20BCD8}, {0x20BCCC}, {0x20BCB8}, {0x20BCB0}, {0x20BCA0},
    {0x20BC90}, {0x20BC80}, {0x20BC74}, {0x20BC60}, {0x20BC4C},
};

constexpr StillObject fourth_objects[] = {
    {0x20BE64}, {0x20BE70}, {0x20BC40}, {0x208AE0}, {0x20BC2C}, {0x20BC1C}, {0x20BC0C}, {0x20BBF8}, {0x20BBE4},
    {0x20BBD0}, {0x20BBBC}, {0x20BBA8}, {0x20BB94}, {0x20BB74}, {0x20BB54}, {0x20BB38}, {0x20BB1C}, {0x20BB00},
    {0x20BAE4}, {0x20BACC}, {0x20BAB4}, {0x20BA9C}, {0x20BA80}, {0x20BA68}, {0x20BA50}, {0x20BC80}, {0x20BA38},
    {0x20BA20}, {0x20BA0C}, {0x20B9FC}, {0x20B9EC}, {0x20B9DC}, {0x20B9C4}, {0x20B9AC}, {0x20B998}, {0x20B984},
    {0x20B970}, {0x20B958}, {0x20B940}, {0x20B924}, {0x20B90C}, {0x20B8F8},
};

constexpr StillObject fifth_objects[] = {
    {0x20B8EC}, {0x20B8DC}, {0x20B8D4}, {0x20B8CC}, {0x20B8C4}, {0x20B8BC}, {0x20B8B4}, {0x20B8AC}, {0x20B8A4},
    {0x20B89C}, {0x20B894}, {0x20B88C}, {0x20B884}, {0x20B870}, {0x20B860}, {0x20B854}, {0x20B84C}, {0x20B844},
    {0x20B838}, {0x20B830}, {0x20B828}, {0x20B818}, {0x20B808}, {0x20B7F8}, {0x20B7E8}, {0x20B7D8}, {0x20B7C8},
    {0x20B7B8}, {0x20B7A8}, {0x20B798}, {0x20B788}, {0x20B778}, {0x20B768}, {0x20B758}, {0x20B748}, {0x20B738},
    {0x20B728}, {0x20B718}, {0x20B708}, {0x20B6F8}, {0x20B6E8}, {0x20B6E0}, {0x20B6D8}, {0x20B6D0}, {0x20B6C8},
    {0x20B6C0}, {0x20B6B8}, {0x20B6B0}, {0x20B6A0}, {0x20B688}, {0x20B670}, {0x20B664}, {0x20B658}, {0x20B64C},
    {0x20B640}, {0x20B634}, {0x20B628}, {0x20B61C}, {0x20B60C}, {0x20B5FC}, {0x20B5F0}, {0x20B5E8}, {0x20B5E0},
    {0x20B5D8}, {0x20B5D0}, {0x20B5C8}, {0x20B5C0}, {0x20B5AC}, {0x20B594}, {0x20B57C}, {0x20B568}, {0x20B558},
    {0x20B548}, {0x20B540}, {0x20B538}, {0x20B530}, {0x20B528}, {0x20B51C}, {0x20B510}, {0x20B504}, {0x20B4FC},
    {0x20B4F4}, {0x20B4E8}, {0x20B4DC},
};

constexpr StillObject sixth_objects[] = {
    {0x20BBA8}, {0x208C28}, {0x208C20}, {0x208C18}, {0x20B4D4}, {0x20B4CC}, {0x20B4BC}, {0x20B4AC},
    {0x20B498}, {0x20B48C}, {0x20BC80}, {0x20B480}, {0x20B474}, {0x20B464}, {0x20B458}, {0x20B448},
};

constexpr StillObject level_20_objects[] = {
    {0x20BE70}, {0x20BE64}, {0x20B434}, {0x20B420}, {0x20B40C}, {0x208AE0}, {0x20BEF4}, {0x20B3FC}, {0x20B870},
    {0x20B3E8}, {0x20BEE4}, {0x20B3D8}, {0x20B3C8}, {0x20B3B8}, {0x20B3A8}, {0x20B398}, {0x20BE54}, {0x20B38C},
    {0x20B380}, {0x20B374}, {0x20B364}, {0x20B354}, {0x20B344}, {0x20B334}, {0x20BD64}, {0x20B328}, {0x20B314},
    {0x20B304}, {0x20B2F4}, {0x20B2E8}, {0x20B2DC}, {0x20B2D0}, {0x20B2C0}, {0x20B2B0}, {0x20B29C}, {0x20B288},
    {0x20B27C}, {0x20B270}, {0x20B264}, {0x20B258}, {0x20B248}, {0x1FAE08}, {0x20AEB0}, {0x20AEA4}, {0x20AE9C},
    {0x20AE90}, {0x20AE88}, {0x20AE7C}, {0x20AE74}, {0x20B23C}, {0x20AE60}, {0x20AE68}, {0x20AE44}, {0x20AE38},
    {0x20AE30}, {0x20AE24}, {0x20AE58}, {0x20AE4C}, {0x20AE1C}, {0x20AE0C},
};

constexpr StillObject level_29_objects[] = {
    {0x208C28}, {0x208C20}, {0x208C18}, {0x20B228}, {0x20B21C}, {0x20B210}, {0x20B11C}, {0x20B114},
    {0x20B10C}, {0x20B104}, {0x20B0FC}, {0x20B0F4}, {0x20ADB4}, {0x20ADA4}, {0x20B0AC}, {0x20B0A0},
    {0x20B094}, {0x20B088}, {0x20B07C}, {0x20B070}, {0x20AD90}, {0x20AD7C}, {0x20A334}, {0x20ADC4},
};

// Searched in every level, also in those for which objects_of_level returns an empty list. Seven
// of the eight entries compare just the beginning of the name; the last one needs the whole name.
constexpr StillObject any_level_objects[] = {
    {0x20B1FC, 18}, {0x20B1E0, 24}, {0x20B1C4, 24}, {0x20B1A8, 24},
    {0x20B18C, 24}, {0x20B170, 24}, {0x20B154, 24}, {0x20A8B4},
};

/// The image names each list by its place in the game's own code.
constexpr struct {
    u32 place;
    // A view of one of the arrays above, which have to outlive it; as constants of the namespace
    // they do.
    std::span<const StillObject> objects;
} lists[] = {
    {0xF2714, level_6_objects}, {0xF28FB, second_objects}, {0xF2905, level_9_objects},  {0xF2B77, fourth_objects},
    {0xF2F07, fifth_objects},   {0xF3633, sixth_objects},  {0xF3787, level_20_objects}, {0xF3C9E, level_29_objects},
};

// Two steps lead from the level to its names: still_object_list_numbers gives the number of a
// place, and find_case looks for the list that belongs to it. Levels with the same number
// therefore share a list. A level outside the table, or a number without a list, gives an empty
// span and not an error.
std::span<const StillObject> objects_of_level() {
    constexpr u32 first_level = 6;
    // The subtraction is unsigned, so level 3 becomes 4294967293 and the one comparison below
    // rejects levels before 6 as well as those after the table. With 62 numbers, levels 6 to 67
    // pass.
    const u32 level = *current_level - first_level;
    if (level >= u32{still_object_list_numbers.size()}) {
        return {};
    }
    const auto* const list = find_case(lists, still_object_lists, still_object_list_numbers[level]);
    return list ? list->objects : std::span<const StillObject>{};
}

// Goes through the list from its start and stops at the first match; an empty list gives false.
bool is_listed(Ptr<char> name, std::span<const StillObject> objects) {
    return std::ranges::any_of(objects, [=](const StillObject& object) {
        const Ptr<char> still{object.name};
        return object.compared_length ? text_compare_start(name, still, object.compared_length) == 0
                                      : text_equals(name, still);
    });
}

}  // namespace

// The answer depends on the level as well as on the name: the same name can be still in one level
// and not in the next, so a result should not be kept across a change of level. The list for any
// level is searched when that of the level has no match.
GUEST_FUNCTION(sub_000F26F0, is_still_object);
bool is_still_object(Ptr<char> name) {
    return is_listed(name, objects_of_level()) || is_listed(name, any_level_objects);
}

}  // namespace title
