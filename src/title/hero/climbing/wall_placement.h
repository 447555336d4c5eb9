// Checks that a place with the back to a wall is free and allowed.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Where the hero stands with his back to a wall.
struct WallPlacement {
    /// How he gets there.
    enum Mode : u8 { with_animation = 0, without_animation = 1 };

    Mode mode;
    u8 unknown_1[15];
    Mat4 placement;  // 30 units from the wall, facing away from it
    b8 is_found;
    Vec3 normal;  // horizontal, away from the wall
};
static_assert(sizeof(WallPlacement) == 96);

/// Adds to the open collision query all triangles of the gathered models that touch a box.
void hero_wall_placement_collect(const Mat4& box, const Vec3& half_extents, const GatherBuffer& colliders);

/// True when a place before a wall lies in the permitted box, touches that wall and nothing that faces another way.
bool hero_wall_placement_validate(Ptr<ActorRecord> hero, GatherBuffer& colliders, const Mat4& placement);

/// Looks for a wall ahead of (1) or behind (-1) the hero and gives the place where he stands with his back to it.
bool hero_wall_placement_probe(Ptr<ActorRecord> hero, Ptr<HeroController> controller, WallPlacement& result,
                               s8 direction, const Mat4& world);

inline constexpr Array<Ptr<SceneFrame>, 2> ignored_walls{held<0x33ED90>};  // at which the hero cannot stand; null: none

inline constexpr Text slippery_wall_name{0x20590C, "railing"};  // wall at which the hero cannot stand

}  // namespace title
