// Writes into the log what the crabs do: RECOMP_CRAB_TRACE=1.
#include <chrono>
#include <cstdio>
#include <map>

#include "app/input_clock.h"
#include "extras/checked_reads.h"
#include "extras/traces/trace_time.h"
#include "platform/switches.h"
#include "runtime/log_limit.h"
#include "title/actors/actor_record.h"
#include "title/creatures/crab.h"
#include "title/hero/controller.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {
namespace {

/// When a crab was logged last, and in which state.
struct LastLine {
    CreatureController::State state;
    f64 time;
};

// An actor without a frame counts as standing at the origin.
Vec3 place_of(Ptr<ActorRecord> actor) {
    return actor->frame ? actor->frame->world().translation() : Vec3{};
}

void trace_crab(Ptr<ActorRecord> crab) {
    constexpr f32 near = 2000;
    constexpr f64 interval = 1;  // seconds
    static std::map<Ptr<ActorRecord>, LastLine, decltype([](auto a, auto b) { return a.address < b.address; })> lines;
    static runtime::LogLimit limit(20'000);

    const Ptr<ActorRecord> hero = *hero_actor;
    const auto controller = crab ? extras::checked(crab->controller.as<CreatureController>()) : nullptr;
    if (!hero || !controller) {
        return;
    }
    const f64 now = extras::trace_time();
    const Vec3 place = place_of(crab);
    const f32 distance_to_hero = distance(place, place_of(hero));
    // A crab met for the first time is logged at once, whatever its distance. After that a change
    // of state always asks for a line, while the one-second rhythm holds only within 2000 of the
    // hero: a crab 2500 away is logged just when its state changes.
    const auto [last, is_new] = lines.try_emplace(crab, LastLine{controller->state, 0});
    const bool has_changed = is_new || last->second.state != controller->state;
    const bool is_due = distance_to_hero < near && now - last->second.time >= interval;
    // The limit is asked last, so that calls without anything to log don't use it up.
    if (!(has_changed || is_due) || !limit.passes()) {
        return;
    }
    // Also runs after a change of state, which starts the second anew: a change at 10.4 s puts off
    // the next regular line to 11.4 s.
    last->second = {controller->state, now};
    const auto hero_controller = extras::checked(hero->controller.as<HeroController>());
    std::fprintf(stderr,
                 "[CRAB] %9.2f s %-14s %s state %d | t74 %.2f tC0 %.2f | dist %.0f crab %.0f %.0f %.0f "
                 "corvel state 0x%X dt %.4f\n",
                 now, extras::checked_name(crab).c_str(), has_changed ? "->" : "  ", s32{controller->state},
                 controller->state_time, controller->sight_test_time, distance_to_hero, place.x, place.y, place.z,
                 hero_controller ? static_cast<u32>(hero_controller->state) : 0, f64{*frame_duration});
}

}  // namespace

GUEST_FUNCTION(sub_00067380, crab_update);
void crab_update(Ptr<ActorRecord> crab) {
    static const bool is_traced = platform::is_switched_on("RECOMP_CRAB_TRACE");
    // The crab's own update runs first, so the trace shows the state in which it leaves the crab.
    crab_update_unhooked(crab);
    if (is_traced) {
        trace_crab(crab);
    }
}

}  // namespace title
