// Lets objects fade out of sight or back in.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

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

/// The list is there as long as somebody uses it.
void fade_list_init();
void fade_list_shutdown();

/// Let a frame fade out and hide it in the end, or show it and let it fade in. Only models change their look.
void fade_list_fade_out(Ptr<SceneFrame> frame, f32 rate);
void fade_list_fade_in(Ptr<SceneFrame> frame, f32 rate);

/// The same for every model of a frame tree; does nothing for null.
void fade_list_fade_out_tree(Ptr<SceneFrame> frame, f32 rate);
void fade_list_fade_in_tree(Ptr<SceneFrame> frame, f32 rate);

/// Moves all fades on by one frame and ends those that are complete.
void fade_list_update();

/// Frees the private material copies of a model and returns it to its shared materials.
void fade_list_release_materials(Ptr<SceneFrame> frame, Ptr<Ptr<ModelMaterial>> list);

inline constexpr Array<FadeEntry, 100> object_fades{held<0x34EDD0>};

}  // namespace title
