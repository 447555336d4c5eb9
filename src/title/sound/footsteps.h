// Plays step sounds that fit the ground.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Step sounds of one ground surface.
struct FootstepSurface {
    u32 variant_count;  // 0 to 6
    Ptr<ResourceRecord> sounds[6];
};
static_assert(sizeof(FootstepSurface) == 28);

/// Loads up to six step sounds for each ground surface.
void footstep_load_sounds();

/// Stops all steps and releases their sounds at level end.
void footstep_release_sounds();

/// Releases the voices of finished steps once per frame.
void footstep_release_finished();

/// Plays a random step sound of the hero's ground surface at the walker.
void footstep_play(Ptr<NamedObject> walker);
void footstep_play_unhooked(Ptr<NamedObject> walker);

inline constexpr Array<FootstepSurface, 13> footstep_surfaces{0x342E08};  // by ground surface
inline constexpr Array<Ptr<SoundVoice>, 5> footstep_voices{0x342F78};     // null: free
inline constexpr Ptr<u32> last_footstep_variant{0x342F8C};                // is not played twice in a row
inline constexpr Ptr<u32> ground_surface{0x356704};                       // below the hero, 1 to 12; 0: none

/// By ground surface; null: no step sounds.
inline constexpr Array<const Ptr<char>, 13> step_surface_names{0x21AD88};

}  // namespace title
