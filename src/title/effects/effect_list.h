// Keeps all live visual effects in one list and moves each of them on once per frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"

namespace title {

/// Head of every visual effect: a SceneFrame with update callback.
struct EffectObject : SceneFrame {
    /// Classes may use the others.
    enum Flag : u32 {
        switched_off = 0x1,
    };

    u32 effect_flags;
    Callback<void(Ptr<EffectObject> effect)> update;  // called in every frame; null: none
    u8 unknown_232[8];
};
static_assert(sizeof(EffectObject) == 240);

inline constexpr Ptr<Ptr<EffectObject>> live_effects{0x34FFD0};  // 512 entries; without gaps, oldest first
inline constexpr Ptr<FrameDeltaTimer> effect_timer{0x351520};
inline constexpr Ptr<u32> effect_count{0x35152C};       // 0 to 512
inline constexpr Ptr<f32> effect_frame_time{0x351534};  // seconds since the last frame
inline constexpr Ptr<u32> effect_list_users{0x351538};
inline constexpr Ptr<u32> effect_a01_node_type{0x351540};
inline constexpr Ptr<u32> effect_a01_users{0x351544};

/// Enters an effect in the list of live effects, where it gets its update every frame, and hides those classes that
/// start hidden; a full list of 512 leaves it out.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_list_add{0x000F5B30};

/// Takes an effect out of the list and closes the gap; an effect that is not listed changes nothing.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_list_remove{0x000F5B90};

/// Creates an effect as a scene frame of a node type and record size, without flags and update, lists it and returns
/// it; every effect class starts from it.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> name, u32 node_type, u32 size)> effect_object_create{0x000F5BE0};

/// Second entry of effect_list_remove.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_list_remove_entry{0x000F5C20};

/// Switches an effect off (not 0), so that it draws nothing, or on again (0).
inline constexpr Original<void(Ptr<EffectObject> effect, u32 off)> effect_object_set_off{0x000F5C30};

/// Tells whether an effect is switched off.
inline constexpr Original<bool(Ptr<EffectObject> effect)> effect_object_is_off{0x000F5C60};

/// Works out the effect frame time and runs the update of every listed effect.
inline constexpr Original<void()> effect_list_update{0x000F5C70};

/// Works out the effect frame time and runs the updates of the listed lights only.
inline constexpr Original<void()> effect_list_update_lights{0x000F5CC0};

/// Answers 0; stands in handler words of effect classes that have nothing to report.
inline constexpr Original<u32()> effect_handler_return_zero{0x000F5D10};

/// Gives the two empty detail texts that the effect browser shows for an effect.
inline constexpr Original<void(Ptr<EffectObject> effect, u32 unused, Ptr<char>& first_text, Ptr<char>& second_text)>
    effect_object_describe{0x000F5D20};

/// First use: empties the effect list and the draw queue and resets the frame time; counts every use.
inline constexpr Original<void()> effect_list_init{0x000F5E50};

/// Drops a use of the effect list; the list keeps its contents.
inline constexpr Original<void()> effect_list_shutdown{0x000F5E90};

/// Destroy callback of effects that own nothing: only takes the effect out of the list.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_object_destroy{0x000F5EB0};

/// Registers the plain node type A01 on first use, after the effect list, and counts the use.
inline constexpr Original<void()> effect_a01_register{0x000F5EC0};

/// Drops a use of the plain node type A01; the last one frees it and drops the use of the effect list.
inline constexpr Original<void()> effect_a01_unregister{0x000F5F10};

}  // namespace title
