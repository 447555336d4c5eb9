// Charges the time of each frame to the section that is innermost when it passes.
#include "title/system/section_profiler.h"

#include <algorithm>
#include <string_view>

#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/title_timer.h"

namespace title {

// Splits time among nested sections with a stack of the open ones, where the innermost alone runs.
// Beginning or ending one settles the innermost with the timer's reading, changes the stack and
// charges the new innermost its start. section_profiler_start must come first, since without a
// timer begin, end and update do nothing.
constexpr Array<Ptr<ProfileSection>, 100> open_profile_sections{0x36CC38};  // the innermost last

/// Adds the time until now to the innermost section, or takes it off again: sections hold the time at which they began
/// as a debt.
static void charge_innermost(s32 sign) {
    if (const u32 count = *open_profile_section_count) {
        open_profile_sections[count - 1]->ticks += sign * static_cast<s32>(title_timer_read(*profile_timer));
    }
}

constexpr Ptr<s32> profile_pause_count{0x36CC30};  // while it is not 0, sections do not begin or end

static bool is_measuring() {
    return *profile_timer && *profile_pause_count == 0;
}

constexpr Ptr<ListHead> profile_sections{0x36CC24};  // the word behind it is cleared too

GUEST_FUNCTION(sub_0016A510, profile_section_create);
Ptr<ProfileSection> profile_section_create(Ptr<char> name) {
    const Ptr<ProfileSection> section = heap_new<ProfileSection>();
    if (section) {
        list_node_insert(*profile_sections, section->link, section);
        std::string_view(name.get()).copy(section->name, sizeof(section->name) - 1);
    }
    return section;
}

GUEST_FUNCTION(sub_0016A550, profile_section_destroy);
void profile_section_destroy(Ptr<ProfileSection> section) {
    if (!section) {
        return;
    }
    // Drops each open entry of the section and closes the gaps in order, so the stack keeps no
    // pointer to the freed block.
    const std::span open = open_profile_sections.first(*open_profile_section_count);
    *open_profile_section_count = static_cast<u32>(std::remove(open.begin(), open.end(), section) - open.begin());
    list_node_unlink(section->link);
    heap_free(section);
}

GUEST_FUNCTION(sub_0016A5C0, profile_section_begin);
void profile_section_begin(Ptr<ProfileSection> section) {
    if (section && is_measuring() && *open_profile_section_count < u32{open_profile_sections.size()}) {
        // Begun at 100, an outer section holds -100. An inner one from 130 to 150 takes it to 30,
        // then -120; ending at 170 leaves 50, and the inner one has 20.
        charge_innermost(1);
        open_profile_sections[(*open_profile_section_count)++] = section;
        charge_innermost(-1);
    }
}

GUEST_FUNCTION(sub_0016A620, profile_section_end);
void profile_section_end(Ptr<ProfileSection> section) {
    // The argument is only tested for null: the innermost section closes whichever is passed, so
    // begins and ends must pair up.
    if (section && is_measuring() && *open_profile_section_count) {
        charge_innermost(1);
        --*open_profile_section_count;
        charge_innermost(-1);
    }
}

template <class Action>
static void for_each_section(const Action& action) {
    for (const Ptr<ProfileSection> section : records<ProfileSection>(*profile_sections)) {
        action(*section);
    }
}

GUEST_FUNCTION(sub_0016A670, section_profiler_update);
void section_profiler_update() {
    constexpr Number time_unit{0x204C64, 0.001}, inertia{0x2067E8, 9}, smoothing{0x1FAC38, 0.1};
    if (!*profile_timer) {
        return;
    }
    // The running section still holds its start as a debt, which must be settled before its ticks
    // are read.
    if ((*profile_pause_count)++ == 0) {
        charge_innermost(1);
    }
    f64 sum = 0;
    for_each_section([&](ProfileSection& section) {
        section.time = section.ticks * time_unit;
        // Three quarters carry over, so a steady 10 ticks per update settle near 40. Shares divide
        // by an equally grown sum, which cancels this.
        section.ticks = static_cast<s32>(static_cast<u32>(section.ticks) * 3 >> 2);
        sum += section.time;
    });
    for_each_section([&](ProfileSection& section) {
        section.share = sum == 0 ? 0 : section.time * (1 / sum);
        // With 0.5 before and a share of 1, this gives (4.5 + 1) * 0.1 = 0.55.
        section.smooth_share = (section.smooth_share * inertia + section.share) * smoothing;
        section.peak_share = std::max(section.peak_share, section.share);
    });
    if (--*profile_pause_count == 0) {
        charge_innermost(-1);
    }
}

GUEST_FUNCTION(sub_0016A7A0, section_profiler_start);
void section_profiler_start() {
    *profile_timer = title_timer_create(1000);
    *open_profile_section_count = 0;
    *profile_pause_count = 0;
    profile_sections->first = nullptr;
    *profile_root = profile_section_create(Text{0x20F498, "frame"});
    // Begin needs the timer and a zero pause count, so both are set before it.
    profile_section_begin(*profile_root);
}

GUEST_FUNCTION(sub_0016A810, section_profiler_shutdown);
void section_profiler_shutdown() {
    profile_section_destroy(*profile_root);
    title_timer_destroy(*profile_timer);
    *profile_timer = nullptr;
}

}  // namespace title
