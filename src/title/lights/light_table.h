// Gives characters and objects lights of their own that follow the light sources around them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Character or object with three lights of its own.
struct LightTableEntry {
    enum Flag : u16 {
        owner_is_frame = 0x1,
        on_request_only = 0x2,
        is_requested = 0x4,
        is_settled = 0x8,
    };

    static constexpr u32 at_once = 0xFFFFFFFF;  // in place of a stamp

    Ptr<void> owner;                // NamedObject or, with bit 0 of flags, SceneFrame
    Ptr<LightPoolSlot> main_light;  // null: the entry is free
    Ptr<LightPoolSlot> counter_light;
    Ptr<LightPoolSlot> ambient_light;  // null: the pool had none left
    u16 use_count;
    u16 flags;
    u32 stamp;  // light_table_stamp when it was last lit, or at_once
    f32 lit_x;  // place of the owner when it was last lit
    f32 lit_z;
};
static_assert(sizeof(LightTableEntry) == 32);

/// Registers the resource type of the light files and empties the table.
void light_table_init();

/// Frees the lights of all entries and unregisters the resource type.
void light_table_shutdown();

// An owner is a NamedObject, or a SceneFrame where a function is told so.

/// Gives an owner three lights of its own, or counts one more use of them. Does nothing when the table is full.
void light_table_acquire(Ptr<void> owner, u32 shown, u32 owner_is_frame = false);

/// Drops a use of the lights of an owner, frees them with the last one and returns the uses left.
u32 light_table_release(Ptr<void> owner);

/// Has the lights of an owner worked out once more, and then left as they are.
void light_table_hold(Ptr<void> owner);

/// Has the lights of an owner follow the light sources around it all the time.
void light_table_follow(Ptr<void> owner);

/// Has the lights of all owners worked out again, because there are other light sources.
void light_table_request_all();

/// Sets the mask of lights that do not shine on the models of a frame tree.
void light_table_set_light_mask(Ptr<SceneFrame> frame, u32 excluded_lights);

/// Gives lights of their own to the hero, his companion and the fixed objects of the level.
void light_table_load_level();

inline constexpr Array<LightTableEntry, 200> light_table{0x34A230};
inline constexpr Ptr<u32> light_table_count{0x34BB30};     // entries in use
inline constexpr Ptr<s32> light_selection_mode{0x34BB34};  // 1 to 4; set to 4

}  // namespace title
