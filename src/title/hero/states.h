// The table of the hero's states: how each begins, what it does in a frame, and where it wants the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/hero_state.h"

namespace title {

/// Where the camera goes while the hero is in a state.
enum class HeroCameraGoal : u8 {
    behind,         // follows him as usual
    in_front,       // looks at him as he hangs or rides
    beside,         // looks along the wall at his back
    behind_flight,  // keeps behind him in the air
};

struct HeroStateRow {
    HeroState state;
    /// Runs once when the state before it in HeroStates asks for this one; null when nothing does.
    void (*enter)(Ptr<ActorRecord> hero, Ptr<HeroController> controller);
    /// Runs in each frame; returns whether the hero's frame ends with it. Null: nothing.
    bool (*update)(Ptr<ActorRecord> hero, Ptr<HeroController> controller);
    HeroCameraGoal camera = HeroCameraGoal::behind;
    /// Where the state's record names what he is busy with: the state ends when a level releases that.
    std::size_t thing = no_thing;
    /// Where the controller names it until the state begins. Without it, the state does not.
    std::size_t requested_thing = no_thing;
    bool is_off_ground = false;  // he falls when the state ends for want of its thing
    /// Runs when the state has ended, also if others have ended it: nothing of it may go on. Null: nothing does.
    void (*leave)(HeroController& controller) = nullptr;

    static constexpr std::size_t no_thing = ~std::size_t{0};
};

/// Runs the routine of the hero's state, behind the one that starts it when it has just been asked for. Returns whether
/// the hero's frame ends with it.
bool hero_state_run(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Whether he is about to use what his bag has given already: it would be lost if he did something else.
bool hero_has_spent_item(const HeroController& controller);

/// Where the camera goes in a state.
HeroCameraGoal hero_state_camera_goal(HeroState state);

}  // namespace title
