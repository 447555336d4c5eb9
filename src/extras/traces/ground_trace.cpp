// Writes steps and quakes into the log: RECOMP_FOOTSTEP_TRACE=1.
#include <cstdio>

#include "extras/checked_reads.h"
#include "extras/traces/trace_time.h"
#include "platform/switches.h"
#include "runtime/log_limit.h"
#include "title/camera/camera_shake.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/objects/named_objects.h"
#include "title/sound/footsteps.h"
#include "title/system/game_state.h"

namespace title {

// Two hooks write a line about a footstep or a camera shake, then pass the call with its arguments
// on to the unhooked function. They share one switch, which is read at the first call and holds
// for the rest of the run.
static bool is_traced() {
    static const bool is_on = platform::is_switched_on("RECOMP_FOOTSTEP_TRACE");
    return is_on;
}

GUEST_FUNCTION(sub_000DDA80, footstep_play);
void footstep_play(Ptr<NamedObject> walker) {
    constexpr u32 surface_count = 13;
    static runtime::LogLimit limit(4000);
    if (is_traced() && limit.passes()) {
        const u32 surface = *ground_surface;
        // Surface 12 is still looked up in footstep_surfaces; 0 and 13 are not, and print 0.
        const bool has_sounds = surface > 0 && surface < surface_count;
        std::fprintf(stderr, "[STEP] %8.2f s entity %08X '%s' surface %u table %08X\n", extras::trace_time(),
                     walker.address, extras::checked_name(walker).c_str(), surface,
                     has_sounds ? footstep_surfaces[surface].variant_count : 0);
    }
    // Outside the test, because the call must go on even when nothing is logged.
    footstep_play_unhooked(walker);
}

GUEST_FUNCTION(sub_000BA050, camera_shake_start);
void camera_shake_start(f32 duration, f32 strength) {
    // Logged before the call, so level and flag are those from before this shake.
    if (is_traced()) {
        std::fprintf(stderr, "[QUAKE] %8.2f s for %g strength %g level %u flag %u\n", extras::trace_time(), duration,
                     strength, u32{*current_level}, u32{*quake_is_on});
    }
    camera_shake_start_unhooked(duration, strength);
}

}  // namespace title
