// Bolts that branch, jump about several times in a second, and reach for a target when there is one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Piece of a bolt.
struct BoltSegment {
    Vec3 begin;  // from the origin of the bolt
    Vec3 end;
    u8 unknown_24[8];
    s32 is_used;
};
static_assert(sizeof(BoltSegment) == 36);

struct BranchingBolt {
    s32 is_live;
    Vec3 origin;               // in the world
    BoltSegment segments[10];  // the first one begins the tree
    Vec3 sides[10];            // of the segments: level, across them
    f32 timer;                 // below 0 the bolt is renewed
    f32 size;                  // factor of the segment lengths
};
static_assert(sizeof(BranchingBolt) == 504);

struct BoltMeasures {
    f32 shortest_segment;  // at size 1
    f32 longest_segment;   // at size 1
    f32 strength;          // 0 to 1
};

/// Whether it is time to renew a bolt.
bool branching_bolt_is_due(BranchingBolt& bolt);

/// Makes a bolt anew. Every fourth one goes to the target, which is null without one, and all others go anywhere.
void branching_bolt_renew(BranchingBolt& bolt, const BoltMeasures& measures, const Vec3& origin, const Vec3* target);

/// Draws a bolt with the current material.
void branching_bolt_draw(const BranchingBolt& bolt, u32 colour);

}  // namespace title
