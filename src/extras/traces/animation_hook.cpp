// Lets doors open faster, and writes the animations that start into the log:
//
//   RECOMP_DOOR_SPEED=1.8   how many times faster than the game has it
//   RECOMP_ANIM_TRACE=1     each animation once
#include <cstdio>
#include <cstdlib>
#include <set>
#include <tuple>

#include "extras/checked_reads.h"
#include "extras/interrupted_fades.h"
#include "extras/traces/trace_time.h"
#include "platform/switches.h"
#include "title/hero/walking/door_passage.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/system/extras.h"

namespace title {

// Starts animations by way of one function, play, which traces the call if asked and then hands it
// to extras::play_without_leap. Calls from the game's own code arrive in play_for_original, which
// tells by the caller's address whether a door is being passed and if so multiplies the rate by
// door_speed. Direct calls to multi_part_model_play get no such factor here.
f32 door_speed() {
    static const f32 speed = [] {
        constexpr f32 usual = 1.8f;
        const char* const value = std::getenv("RECOMP_DOOR_SPEED");
        const f32 wanted = value && *value ? std::strtof(value, nullptr) : usual;
        // Text without a number reads as 0, so it, zero and negative values give the factor 1; an
        // unset or empty variable gives 1.8.
        return wanted > 0 ? wanted : 1;
    }();
    return speed;
}

namespace {

void trace_animation(u32 caller, Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                     f32 fade) {
    constexpr std::size_t most_known = 4096;
    static std::set<std::tuple<u32, PlayMode, u32, u32, f32>> known;
    // Model and fade are no part of the key, so another model that starts the same frames from the
    // same place adds no line. Once 4096 are known, new ones are no longer remembered and are
    // logged each time.
    const std::tuple call{caller, mode, first_frame, last_frame, rate};
    if (known.contains(call)) {
        return;
    }
    if (known.size() < most_known) {
        known.insert(call);
    }
    const Ptr<MultiPartModel> readable = extras::checked(model);
    std::fprintf(stderr, "[ANIM] %8.2f s from %08X set %08X '%s' data %08X anim %u frames %u-%u rate %g blend %g\n",
                 extras::trace_time(), caller, model.address,
                 readable ? extras::checked_text(Ptr<char>::of(readable->name[0]), 24).c_str() : "?",
                 readable ? readable->pose_animation.address : 0, static_cast<u32>(mode), first_frame, last_frame, rate,
                 fade);
}

void play(u32 caller, Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate, f32 fade) {
    static const bool is_traced = platform::is_switched_on("RECOMP_ANIM_TRACE");
    if (is_traced) {
        trace_animation(caller, model, mode, first_frame, last_frame, rate, fade);
    }
    extras::play_without_leap(model, mode, first_frame, last_frame, rate, fade);
}

/// Whether a call comes from the game's own code that takes the hero through a door.
bool is_door(u32 caller) {
    constexpr u32 last_of_step = 0xD925F, in_start = 0xD7332;
    return (caller >= hero_door_passage_step.address && caller <= last_of_step) || caller == in_start;
}

/// How the game's own code starts animations.
void play_for_original(Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate, f32 fade) {
    // On entry the top of the guest's stack holds the return address, which tells the place of the
    // call.
    const u32 caller = *guest::host<const u32>(g_esp);
    play(caller, model, mode, first_frame, last_frame, is_door(caller) ? rate * door_speed() : rate, fade);
}

}  // namespace

GUEST_BIND_THROUGH(sub_00142DB0, multi_part_model_play, play_for_original, Cdecl);
void multi_part_model_play(Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                           f32 fade) {
    play(0, model, mode, first_frame, last_frame, rate, fade);
}

}  // namespace title
