// A fading model draws with copies of its materials, whose opacity changes.
#include "title/objects/fade_list.h"

#include <algorithm>

#include "title/effects/effect_list.h"
#include "title/models/frame_tree_walk.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/scene/frame_destruction.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

namespace title {

// Runs timed fades of scene frames from a fixed table of 100 entries. A fade claims an entry,
// gives the frame its own material copies and sets the first opacity; fade_list_update then
// advances the progress, and release hands the copies back at the end. fade_list_init has to come
// first, because it clears the table and installs forget as listener, which drops the entry of a
// frame that is destroyed.
static std::span<FadeEntry> all_entries() {
    return object_fades;
}

// Gives the address of the field, not its value, so that copying the materials can fill it in.
static Ptr<Ptr<ModelMaterial>> materials_of(FadeEntry& entry) {
    return Ptr<Ptr<ModelMaterial>>::of(entry.materials);
}

GUEST_FUNCTION(sub_000DEE80, fade_list_release_materials);
void fade_list_release_materials(Ptr<SceneFrame> frame, Ptr<Ptr<ModelMaterial>> list) {
    if (frame->type == *model_node_type && *list) {
        const auto instance = frame.as<ModelInstance>();
        // The model lets go of the copies before they are freed, so that it never refers to freed
        // memory.
        instance->override_count = 0;
        instance->overrides = nullptr;
        heap_free(*list);
    }
}

static void release(FadeEntry& entry) {
    fade_list_release_materials(entry.frame, materials_of(entry));
    entry.is_used = 0;
}

/// Ends the fade of a frame where it is.
static void forget(Ptr<SceneFrame> frame) {
    for (FadeEntry& entry : all_entries()) {
        if (entry.is_used && entry.frame == frame) {
            release(entry);
        }
    }
}

constexpr Ptr<s32> fade_list_users{0x34F5A0};

GUEST_FUNCTION(sub_000EF4F0, fade_list_init);
void fade_list_init() {
    // Only the first user clears the table; doing it again would lose track of running fades and
    // their copies.
    if (*fade_list_users == 0) {
        std::ranges::for_each(all_entries(), [](FadeEntry& entry) { entry.is_used = 0; });
        frame_destruction_listener = forget;
    }
    ++*fade_list_users;
}

GUEST_FUNCTION(sub_000EF520, fade_list_shutdown);
void fade_list_shutdown() {
    if (--*fade_list_users != 0) {
        return;
    }
    for (FadeEntry& entry : all_entries()) {
        if (entry.is_used) {
            release(entry);
        }
    }
    frame_destruction_listener = nullptr;
}

static void begin(Ptr<SceneFrame> frame, f32 rate, bool fades_out) {
    // A frame has at most one entry, so the copies of an earlier fade go back before new ones are
    // made. The new fade starts from its own beginning, not from the opacity reached so far.
    forget(frame);
    const auto entries = all_entries();
    // Searches backwards, so an empty table gives out entry 99 first.
    const auto free = std::ranges::find(entries.rbegin(), entries.rend(), 0, &FadeEntry::is_used);
    if (free != entries.rend()) {
        *free = {.is_used = 1, .fades_out = fades_out, .frame = frame, .rate = rate};
        frame_tree_walk_copy_materials(frame, materials_of(*free));
        frame_tree_walk_set_opacity(frame, materials_of(*free), fades_out ? 1 : 0);
    }
    // Without a free entry it changes at once.
    if (!fades_out || free == entries.rend()) {
        // A fade in must be visible from the start, at opacity 0. A fade out stays visible here
        // and is hidden by fade_list_update, unless the table was full.
        scene_frame_set_visible(frame, !fades_out);
    }
}

GUEST_FUNCTION(sub_000EF570, fade_list_fade_out);
void fade_list_fade_out(Ptr<SceneFrame> frame, f32 rate) {
    begin(frame, rate, true);
}

GUEST_FUNCTION(sub_000EF610, fade_list_fade_in);
void fade_list_fade_in(Ptr<SceneFrame> frame, f32 rate) {
    begin(frame, rate, false);
}

static void begin_tree(Ptr<SceneFrame> frame, f32 rate, bool fades_out) {
    if (!frame) {
        return;
    }
    if (frame->type == *model_node_type) {
        begin(frame, rate, fades_out);
    }
    scene_frame_for_each_child(frame, own_parts_only,
                               [&](Ptr<SceneFrame> child) { begin_tree(child, rate, fades_out); });
}

GUEST_FUNCTION(sub_000EF6B0, fade_list_fade_out_tree);
void fade_list_fade_out_tree(Ptr<SceneFrame> frame, f32 rate) {
    begin_tree(frame, rate, true);
}

GUEST_FUNCTION(sub_000EF700, fade_list_fade_in_tree);
void fade_list_fade_in_tree(Ptr<SceneFrame> frame, f32 rate) {
    begin_tree(frame, rate, false);
}

GUEST_FUNCTION(sub_000EF750, fade_list_update);
void fade_list_update() {
    for (FadeEntry& entry : all_entries()) {
        if (!entry.is_used) {
            continue;
        }
        // With a rate of 0.5 and a frame time of 0.02, progress grows by 0.01 per call.
        entry.progress += entry.rate * *effect_frame_time;
        if (entry.progress <= 1) {
            // At progress 0.25 a fade out has opacity 0.75 and a fade in 0.25.
            const f32 opacity = entry.fades_out ? 1 - entry.progress : entry.progress;
            frame_tree_walk_set_opacity(entry.frame, materials_of(entry), opacity);
            continue;
        }
        entry.progress = 1;
        if (entry.fades_out) {
            // Hidden before release brings back the shared materials, with which the frame would
            // otherwise reappear.
            scene_frame_set_visible(entry.frame, false);
        }
        release(entry);
    }
}

}  // namespace title
