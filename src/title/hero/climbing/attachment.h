// Lets the hero hold on to an object that he has touched, and move with it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// What the hero goes to in HeroState::attached; third argument of hero_contact_attach_enter.
struct ContactAttachRequest {
    b8 is_busy;             // HeroState::start_attached leaves the request alone
    Ptr<SceneFrame> frame;  // what he goes to; null: none
    Vec3 point;             // x and z replace the frame's centre when either of them is not 0
    f32 delay;              // seconds before he reaches for something to hold
    u32 unknown_24;
};
static_assert(sizeof(ContactAttachRequest) == 28);

/// Scratch area of HeroState::attached, in which he catches hold of something. More may follow.
struct HeroAttachState {
    enum Phase : u8 {
        free = 0,
        catching_hold = 1,
        moving_along = 2,
    };

    Phase phase;
    Ptr<SceneFrame> frame;  // what he goes to
    f32 unknown_8;          // 0 at the start
    u8 unknown_12[4];
    Mat4 start;         // the hero's place when nothing was found to hold; once he holds on, as seen from the frame
    Mat4 target;        // the hero's place at what was found; without that as seen from the frame
    f32 delay;          // seconds before he reaches for something to hold
    Vec3 hanging_root;  // copy of the controller's
    u8 unknown_160[4];
    Vec3 first_hand_grip;   // copy of the controller's
    Vec3 second_hand_grip;  // copy of the controller's
    s32 hand_nodes[2];      // copies of the controller's
    u8 unknown_196[12];
    Mat4 hang_matrix;            // his place in the world at the ledge that was found
    Ptr<SceneFrame> hang_frame;  // what the ledge belongs to that he takes hold of
    Vec3 point;                  // of the request
    u8 unknown_288[208];
    u32 unknown_496;  // copy of the request's unknown_24
};
static_assert(offsetof(HeroAttachState, unknown_496) == 496);

/// Request and result of hero_node_pair_probe. Only where the nodes lie in it is known of the game's own.
struct NodePairProbe {
    s32 nodes[2];  // of the hero's model, between which a ledge is looked for
    Vec3 first_hand_grip;
    Vec3 second_hand_grip;
    Mat4 hang_matrix;       // his place in the world at the ledge that was found
    Ptr<SceneFrame> frame;  // what the ledge belongs to
};
static_assert(offsetof(NodePairProbe, nodes) == 0);

/// Starts HeroState::attached from the contact record and prepares its scratch area.
inline constexpr Original<void(Ptr<ActorRecord> hero, HeroAttachState& attach, ContactAttachRequest& request)>
    hero_contact_attach_enter{0x00097800};

/// Catches hold of a touched object and moves with it; 0 goes on, 1 catch animation over, 2 hang on a ledge.
inline constexpr Original<u8(Ptr<ActorRecord> hero, HeroAttachState& attach)> hero_contact_attach_step{0x00097B10};

/// Probes for a ledge between two nodes of the hero's model and fills the probe record; true when one was found.
inline constexpr Original<bool(Ptr<ActorRecord> hero, NodePairProbe& probe)> hero_node_pair_probe{0x000982F0};

}  // namespace title
