// Lets the hero grip a level object and push or pull it step by step.
#pragma once

#include "guest/guest.h"
#include "title/hero/animations.h"
#include "title/records.h"

namespace title {

/// Result of the test for a push or pull step.
struct GripProbe {
    Mat4 hero_target;
    Mat4 object_target;
    HeroModel start_model;
    HeroModel move_model;
    HeroModel arrival_model;
    Vec3 displacement;  // way of the whole step
    u8 unknown_152[8];
};
static_assert(sizeof(GripProbe) == 160);

/// Scratch area of the state in which the hero pushes or pulls an object. More may follow.
struct GripMoveState {
    enum Phase : u8 {
        taking_hold = 0,
        holding = 1,
        letting_go = 2,
        step_start = 3,
        stepping = 4,
        step_end = 5,
    };

    Phase phase;
    u8 unknown_1[15];
    Mat4 hold_target;  // the hero's place when he has taken hold
    Mat4 hold_start;   // the hero's place when he began to take hold
    Ptr<NamedObject> object;
    f32 push_step;  // way of one push
    f32 pull_step;  // way of one pull
    u8 unknown_156[4];
    Mat4 hero_start;         // at the beginning of the step; the third row leads forward
    Mat4 object_start;       // at the beginning of the step
    GripProbe step;          // the accepted one
    f32 play_rate;           // of the moving animation, grows up to the rate of its model slot
    Ptr<ObjectSound> sound;  // plays while the object moves; null: none
};
static_assert(offsetof(GripMoveState, sound) == 452);

/// Object that the hero pushes or pulls, and his place for it; third argument of hero_grip_push_enter.
struct GripRequest {
    Mat4 placement;  // of the hero at the object
    Ptr<NamedObject> object;
    f32 push_step;  // way of one push
    f32 pull_step;  // way of one pull
};
static_assert(sizeof(GripRequest) == 76);

/// Returns flags: 1 stick pulled back, 2 stick pushed away, 4 let-go button held.
u8 hero_grip_push_read_stick(Ptr<ActorRecord> hero);

/// Starts HeroState::pushing: grips the requested object, keeps both placements and sets the part mask of the grip.
void hero_grip_push_enter(Ptr<ActorRecord> hero, GripMoveState& grip, GripRequest& request);

/// True when the gripped object can move to the probe's target without a block and over even ground.
inline constexpr Original<bool(Ptr<ActorRecord> hero, GripMoveState& grip, const GripProbe& probe)>
    hero_grip_push_probe_test{0x0009AB90};

/// Builds the probe for a step forward; true when the step is possible.
bool hero_grip_push_probe_forward(Ptr<ActorRecord> hero, GripMoveState& grip, GripProbe& probe);

/// Builds the probe for a step back; true when the step is possible.
bool hero_grip_push_probe_backward(Ptr<ActorRecord> hero, GripMoveState& grip, GripProbe& probe);

/// Accepts the probe and plays the start animation of a step.
void hero_grip_push_step_start(Ptr<ActorRecord>, GripMoveState& grip, const GripProbe& probe);

/// Accepts the probe and goes straight on into the next moving step.
void hero_grip_push_step_continue(Ptr<ActorRecord>, GripMoveState& grip, const GripProbe& probe);

/// What he pushes sounds while it moves. It must not do so while he is held, nor once others have ended the state.
void hero_grip_push_sound(const GripMoveState& grip, bool plays);

/// Steps the push mode for one frame; true when the hero has let go.
bool hero_grip_push_update(Ptr<ActorRecord> hero, GripMoveState& grip);

}  // namespace title
