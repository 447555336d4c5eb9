// Lets objects fade out of sight or back in.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Object that fades in or out.
struct FadeEntry {
    u16 is_used;
    u16 fades_out;  // 1: and is hidden in the end; 0: fades in
    Ptr<SceneFrame> frame;
    f32 progress;                  // 0 to 1
    f32 rate;                      // progress in a second
    Ptr<ModelMaterial> materials;  // private copies, one for each part of the model; null: it is none
};
static_assert(sizeof(FadeEntry) == 20);

inline constexpr Ptr<FadeEntry> object_fades{0x34EDD0};  // 100 entries
inline constexpr Ptr<s32> fade_list_users{0x34F5A0};

/// Frees the private material copies of a model and returns it to its shared materials.
inline constexpr Original<void(Ptr<SceneFrame> frame, Ptr<Ptr<ModelMaterial>> list)> fade_list_release_materials{
    0x000DEE80};

/// Empties the fade list on first use and counts the use.
inline constexpr Original<void()> fade_list_init{0x000EF4F0};

/// Drops a use and ends all fades with the last one.
inline constexpr Original<void()> fade_list_shutdown{0x000EF520};

/// Lets a frame fade from full view and hides it at the end.
inline constexpr Original<void(Ptr<SceneFrame> frame, f32 rate)> fade_list_fade_out{0x000EF570};

/// Shows a frame and lets it fade in to full view.
inline constexpr Original<void(Ptr<SceneFrame> frame, f32 rate)> fade_list_fade_in{0x000EF610};

/// Starts fading out every model of a frame tree.
inline constexpr Original<void(Ptr<SceneFrame> frame, f32 rate)> fade_list_fade_out_tree{0x000EF6B0};

/// Starts fading in every model of a frame tree.
inline constexpr Original<void(Ptr<SceneFrame> frame, f32 rate)> fade_list_fade_in_tree{0x000EF700};

/// Moves all fades on by one frame and ends those that are complete.
inline constexpr Original<void()> fade_list_update{0x000EF750};

}  // namespace title
