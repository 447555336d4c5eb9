// Leads the hero over the ground in the states in which the player steers him: he slides along walls, climbs and
// descends steps, keeps to edges, and jumps, climbs or hangs where the ground ends.
#pragma once

#include "guest/guest.h"
#include "title/hero/walking/edge_probe.h"
#include "title/hero/walking/movement_step.h"
#include "title/records.h"
#include "title/rooms/room_table.h"

namespace title {

/// What such a state remembers of the ground.
struct HeroFooting {
    b8 is_restricted;  // he walks into something or keeps to an edge
    LedgeEdge edge;    // near his feet
    b8 edge_is_found;
    u8 unknown_65[3];
};
static_assert(sizeof(HeroFooting) == 68);

/// One frame of his way over the ground.
struct HeroStep {
    Ptr<ActorRecord> hero;
    Ptr<HeroController> controller;
    HeroFooting& footing;
    Mat4 start;                  // his place when the frame began
    Mat4 place;                  // where he gets
    CharacterMoveRecord move{};  // what he met on the way
    LedgeEdge edge{};            // of the ground, near his feet

    HeroStep(Ptr<ActorRecord> who, Ptr<HeroController> his_controller, HeroFooting& his_footing);

    /// Moves him with collision. He rises and falls no faster than this, in units a second.
    void go(const Vec3& way, f64 height_speed);

    /// Where the ground ends ahead of him he stays, or keeps to the edge.
    void stop_at_gap();

    /// Tells whether the ground under him is lost, so that an edge counts.
    bool has_lost_ground() const;

    /// Looks for an edge near his feet.
    void look_for_edge();

    /// Places him on the edge near his feet; false when there is none, or no space.
    bool step_onto_edge();

    /// Takes the step back, but not the turn.
    void take_back();

    /// Put his frame where he got to, or back to where it was.
    void place_hero() const;
    void put_hero_back() const;

    /// The ground under the middle of his body.
    bool find_ground(SegmentHit& hit) const;

    /// Whether the ground is so steep that he cannot stand there.
    static bool is_too_steep(const CollisionHit& ground);

    /// Lets him go on in another state where the ground ends: he is moved by the room, jumps to what lies beyond, or
    /// hangs from the edge. Each returns whether he does.
    bool is_moved_by_room() const;
    bool jumps_across() const;
    bool hangs_from_edge() const;

    /// Tells everybody on what he stands, if he stands.
    void publish_ground() const;

    /// How deep below his body ground still counts.
    static f32 ground_depth();

    /// The middle of his body, from his place.
    Vec3 body_centre() const;
};

/// A level direction turned about the vertical towards another one by at most an angle. Both are unit vectors.
Vec3 hero_turned_towards(const Vec3& direction, const Vec3& wanted, f64 limit);

/// Whether the hero is in a room that a level marks; no room is marked by null.
bool hero_is_in(Ptr<Ptr<RoomRecord>> marked_room);

}  // namespace title
