// The return point is the save point at which the hero appears.
#include "title/levels/return_point.h"

#include "title/system/case_table.h"
#include "title/system/player_progress.h"

namespace title {

// Keeps the hero's return point in the save point field of player_progress, which both accessors
// share, and looks up by level whether that point is kept.
static constexpr Array<const u32, 2> return_point_entries{0x246A4};
static constexpr Array<const u8, 26> return_point_cases{0x246AC};  // entry of return_point_entries, by level

GUEST_FUNCTION(sub_00024680, return_point_is_kept);
bool return_point_is_kept() {
    constexpr struct {
        u32 place;
        bool is_kept;
    } cases[] = {{0x2469D, true}, {0x246A0, false}};
    constexpr s32 first_level = 6;

    // Entries count from level 6, so level 8 uses entry 2. A lower level wraps to a huge index, as
    // 5 gives 0xFFFFFFFF, which is past the 26 entries.
    const u32 level = static_cast<u32>(static_cast<s16>(player_progress->level) - first_level);
    const auto* const found = find_case(cases, return_point_entries, return_point_cases, level);
    return found && found->is_kept;
}

GUEST_FUNCTION(sub_00024A50, return_point_set);
void return_point_set(u32 point) {
    player_progress->save_point = static_cast<s32>(point);
}

GUEST_FUNCTION(sub_00024A60, return_point_get);
u32 return_point_get() {
    return static_cast<u32>(player_progress->save_point);
}

}  // namespace title
