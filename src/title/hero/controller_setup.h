// Creates the hero's private record for a level and measures how far his animations carry him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Animation of the hero with its first and last frame.
struct AnimationRange {
    Ptr<PoseAnimation> animation;
    u16 first_frame;
    u16 last_frame;
};
static_assert(sizeof(AnimationRange) == 8);

/// Measures his body, and loads the three animations in which he casts.
void hero_controller_create_animations(Ptr<ActorRecord> hero, Ptr<AnimationRange> entries);

/// Creates the hero's controller, loads his models, measures his animations and links him to the level's objects.
inline constexpr Original<void(Ptr<ActorRecord> hero)> hero_controller_create{0x0008A410};

/// A carry barrier: solid only while the hero carries an object; level 16.
inline constexpr Ptr<Ptr<EntityVolume>> first_carry_barrier{held<0x337F68>};

inline constexpr Ptr<Ptr<RoomInstance>> deadly_ground{held<0x337FA0>};  // on which the hero collapses

/// Where the hero neither jumps from edges, climbs nor hangs.
inline constexpr Ptr<Ptr<RoomRecord>> guarded_room{held<0x3389A8>};

/// In which the hero's body is turned while he moves; null: none.
inline constexpr Ptr<Ptr<RoomRecord>> turned_body_room{held<0x338A90>};

inline constexpr Ptr<Ptr<EntityVolume>> ferry_carry_barrier{held<0x338AE0>};  // the light lesson
inline constexpr Ptr<Vec3> upright_half_extents{0x33E090};              // half sizes of the hero's body when he stands
inline constexpr Ptr<Ptr<RoomRecord>> no_hanging_room{held<0x33E0A4>};  // where the hero cannot hang from ledges
inline constexpr Ptr<f32> particle_vent_damage{0x33E0C4};               // health that running particle vents take
inline constexpr Ptr<f32> safe_fall{0x33E0CC};                          // impact above which a landing takes health
inline constexpr Ptr<Ptr<EntityVolume>> second_carry_barrier{held<0x33E0D8>};  // the cutting lesson
inline constexpr Ptr<Ptr<ActorRecord>> held_hero{held<0x33E134>};  // the hero, whom the hold and resume commands act on

inline constexpr Text animation_folder{0x2048EC, "hero\\"};     // put before the names of his models and animations
inline constexpr Text run_stride_property{0x204A84, "stride"};  // gait 3
inline constexpr Text second_shock_effect_name{0x205CBC, "shock 2"};

inline constexpr Text charge_effect_name{0x205D38, "charge effect"};

}  // namespace title
