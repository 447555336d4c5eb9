// Finds and frees the hero's controller, the record with which his states work.
#pragma once

#include "guest/guest.h"
#include "title/hero/carrying/follower_throw.h"
#include "title/hero/carrying/object_lift.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/hero/climbing/attachment.h"
#include "title/hero/climbing/hang_placement.h"
#include "title/hero/climbing/vertical_ride.h"
#include "title/hero/climbing/wall_contact.h"
#include "title/hero/climbing/wall_placement.h"
#include "title/hero/controller_setup.h"
#include "title/hero/touching/grip_push.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/touching/push_placement.h"
#include "title/hero/walking/airborne.h"
#include "title/hero/walking/dodge.h"
#include "title/hero/walking/edge_target.h"
#include "title/minigames/flight_session.h"
#include "title/obstacles/colliders.h"
#include "title/progress/progress_block.h"
#include "title/records.h"
#include "title/rooms/door_link.h"
#include "title/spells/spell_cast.h"
#include "title/system/hero_state.h"
#include "title/system/released.h"

namespace title {

/// The hero's private record: state word, scratch area of the states, offers and measured constants.
struct HeroController {
    /// Played on his skeleton while he casts; the second while he charges, the third after the light spell.
    AnimationRange cast_animations[3];
    GatherBuffer colliders;  // near the hero, gathered in each frame
    f32 push_step;           // way of one step when he pushes an object
    f32 pull_step;           // way of one step when he pulls an object
    u8 unknown_9048[8];
    f32 stop_frames[3];          // animation frame at which standing begins, by the gait (1 to 3) that ends
    HeroModel mount_models[2];   // onto a low and a high ledge
    Vec3 mount_offsets[2];       // how far these animations carry him
    Vec3 mount_hand_offsets[2];  // where his hand touches the ledge in these animations
    f32 mount_distances[2];      // at which he stands from the wall before them
    s32 hand_nodes[2];           // of his model; a ledge is looked for between them
    Vec3 grip_place;             // where he grips an object that he pushes; z adds to his distance from it
    u8 unknown_9152[12];
    HeroModel gap_jump_models[2];  // with which he crosses from an edge in each mode
    Vec3 gap_jump_offsets[2];      // how far these animations carry him
    Vec3 jump_offset;              // how far HeroModel::jumping_off carries him from where he stands
    Vec3 jump_rise;                // the same from its own first frame
    Vec3 jump_direction;           // unit vector of jump_rise
    Vec3 standing_node_place;      // of the node of standing_node_name while he stands
    Vec3 hand_grips[2];            // his hands when he hangs from a ledge, in his own space
    Vec3 drop_probe_offset;        // from a hanging hero to where he looks for ground
    f32 gap_jump_frames[4];     // first and last animation frame in which a jump across a gap moves him, for both jumps
    Vec3 wall_step_offsets[2];  // how far a step along a wall carries him with his back to it
    Vec3 peek_place;            // of the node of peek_node_name at the end of HeroModel::second_peeking
    u8 unknown_9332[12];
    HeroModel dodge_models[4];  // the four quick moves to one side
    Vec3 dodge_offsets[4];      // how far these animations carry him
    f32 stance_strides[3];      // distance in a frame of the animation; the first for walking while he aims
    f32 gait_strides[3];        // of gaits 3, 2 and 1: distance in a frame of the animation
    Vec3 climb_up_offset;       // how far climbing up from a ledge carries him
    Vec3 drop_offset;           // how far letting go of a ledge carries him
    u8 unknown_9456[60];
    CastPhase cast_phase;
    Spell spell;                            // that runs
    u8 cast_control;                        // index in the pad's controls of the button that holds the cast
    u8 aim_frame_count;                     // frames for which the button was held; 255 once the charge has begun
    b8 cast_is_launched;                    // the spell of an uncharged cast has left
    Ptr<EffectObject> cast_effect;          // effect of the running spell; null: none
    f32 charge_time;                        // seconds, no longer than a full charge takes
    f32 recover_time;                       // seconds left of the recovery
    f32 held_time;                          // seconds since the charge began, without a limit
    Ptr<SceneFrame> casting_part;           // part of his model; while it is hidden no focus target is chosen
    Ptr<PoseAnimation> cast_animation;      // the one of cast_animations that plays; null: none
    Ptr<MultiPartModel> release_models[3];  // that play the release of a charged spell, by release_variant; null: none
    f32 release_sound_frame;                // animation frame at which the release sound starts; -1: it does not
    /// Bit 0: letting go of the button does not end the aiming, and being held does not end the spell.
    u8 cast_flags;
    Ptr<NamedObject> charge_object;  // its frame is the second effect of a cast
    HeroState state;
    u8 unknown_9576[8];
    u8 state_data[9328];             // see scratch
    LedgeTarget ledge_target;        // its first byte asks for HeroState::start_mounting
    ObjectPushPlacement push_offer;  // its first byte offers HeroState::start_pushing
    EdgeTarget edge_target;          // for HeroState::start_crossing
    u8 unknown_19392[272];
    LedgeHang ledge_hang;          // for HeroState::start_hanging
    WallPlacement wall_placement;  // a byte of it offers HeroState::start_at_wall
    b8 wall_is_pressed;            // he goes to the wall without the action button
    u8 unknown_19857[15];
    DodgeOffer dodge;                  // for HeroState::start_dodging
    Spell release_class;               // which spell is released
    u8 release_variant;                // for HeroState::releasing_spell: 0 to 2; 2 after a charge
    Ptr<EffectObject> release_effect;  // for HeroState::releasing_spell: the effect that is launched
    u8 unknown_19960[4];
    Mat4 idle_support_matrix;                // of what he stands on while he idles
    Ptr<SceneFrame> idle_support;            // what he stands on while he idles
    VolumeEntryCandidate carry_offer;        // a byte of it offers HeroState::start_carrying
    TravelPose travel_offer;                 // its first byte offers HeroState::start_riding
    InteractionCandidate held_object_offer;  // its first byte offers HeroState::start_taking_object
    InteractionCandidate card_offer;         // its first byte offers HeroState::start_taking_card
    u32 used_item;                           // id of the item that HeroState::start_using_item uses up
    u8 unknown_20612[12];
    SlideCandidate slide_offer;           // its first byte offers HeroState::start_sliding_object
    SearchCandidate search_offer;         // its first byte offers HeroState::start_searching
    ContactAttachRequest attach_request;  // for HeroState::start_attached
    u8 unknown_20844[4];
    DoorOffer door_request;   // copy of the door offer for HeroState::start_door
    u8 unlock_spell_request;  // spell that started HeroState::start_unlocking
    u8 unlock_spell_control;  // index in the pad's controls of the button that started HeroState::start_unlocking
    AirborneRequest airborne_request;  // for HeroState::start_airborne
    u8 unknown_21096[8];
    FacingPlacement reward_offer;  // a byte of it offers HeroState::start_reward
    u8 unknown_21184[16];
    GripRequest grip_request;  // for HeroState::start_pushing
    u8 unknown_21276[4];
    LiftRequest lift_offer;  // for HeroState::start_lifting
    b8 has_lift_offer;       // asks for HeroState::start_lifting
    u8 unknown_21361[19];
    Vec3 course_turn_offset;  // from the last frame of HeroModel::riding, the turn onto a course, to its first
    Vec3 course_turn_start;   // from his root when he stands to his root at the start of that turn
    Vec3 standing_root;       // when he stands
    Vec3 course_turn_root;    // at the start of that turn
    FlightRecord flight;
    f32 course_step_height;    // covered by the animation of a step on a course
    Vec3 course_exit_offset;   // how far leaving a course at the top carries him
    Vec3 course_mount_offset;  // how far getting onto a course carries him
    Vec3 reward_node_place;    // of his hand when he touches an object to slide it; not set without that model
    Vec3 hanging_root;         // his root in the pose in which he hangs
    ThrownObject thrown;
    FollowerThrow follower_throw;
    Ptr<f32> second_vessel_fill;         // value of his property; 1: empty, 2: full
    Ptr<f32> first_vessel_fill;          // value of his property; 1: empty, 2: full
    Ptr<NamedObject> first_worn_object;  // named after the hero
    Ptr<ObjectSound> lift_sound;         // played when he receives an object
    Vec3 shock_offset;                   // how far the animation of a shock carries him
    Ptr<EffectObject> shock_effect;      // started on him by a shock
    Ptr<f32> charge_gate;                // property of the hero; below 0.5 a cast cannot charge
    Ptr<f32> cast_spell;                 // property of the hero that receives the number of a spell when it starts
    s32 swing_nodes[4];                  // nodes of the hero's model that swing while he runs in a curve
    f32 swing_angles[4];                 // radians
    Ptr<NamedObject> hand_object;        // named after the hero
    f32 gait_thresholds[2];              // how far the stick has to be pushed for gaits 2 and 3
    b8 notice_is_pending;                // he waits for his notice to end
    f32 notice_time;                     // seconds since the notice was shown
    u32 notice_serial;                   // value of speech_count when the notice was shown

    /// What the present state keeps while it lasts. Each state has a record of its own for it, in the header of its
    /// file: controller->scratch<HeroHangState>().phase.
    template <class State>
    State& scratch() {
        static_assert(sizeof(State) <= sizeof(state_data));
        return reinterpret_cast<State&>(state_data);
    }
};
static_assert(sizeof(HeroController) == 21792);

/// Releases the hero's animations, head turn and controller record when he leaves the level.
void hero_controller_destroy(Ptr<ActorRecord> hero);

/// Returns the controller of the current hero; 0 when there is no hero.
Ptr<HeroController> hero_controller_get();

inline constexpr Ptr<b8> hero_is_audible{0x356518};  // set in each frame; quiet states of the hero clear it

/// On which the hero stands or to which he is fixed; null: none.
inline constexpr Ptr<Ptr<SceneFrame>> hero_support{held<0x35657C>};

}  // namespace title
