// Keeps the settings and the live shadows of all objects that cast one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stores the three floats at 0x31CF64 that the shadow code reads; a script command sets them.
inline constexpr Original<void(f32 x, f32 y, f32 z)> shadow_record_set_vector{0x00179900};

/// Creates the shadow of a caster under a light, with its own texture; params may be 0.
inline constexpr Original<Ptr<ShadowInstance>(Ptr<ShadowParams> params, Ptr<LightNode> light, Ptr<SceneFrame> caster),
                          Registers<EDI>>
    shadow_instance_create{0x00179930};

/// Sets up the shadow globals, materials, view frame and draw record at level set-up.
inline constexpr Original<void()> shadow_record_set_up{0x00179AF0};

/// Releases every shadow and what the set-up made.
inline constexpr Original<void()> shadow_record_clean_up{0x00179C40};

/// Frees the heap buffer of every shadow of one caster.
inline constexpr Original<void(Ptr<SceneFrame> caster)> shadow_instance_free_buffers{0x00179CE0};

/// Releases all live shadows and empties both shadow lists.
inline constexpr Original<void()> shadow_instance_destroy_all{0x00179D30};

/// Adds the shadow parameters of a caster, or changes only the two distances of known ones; returns the record, or 0
/// when the table is full.
inline constexpr Original<Ptr<ShadowParams>(Ptr<SceneFrame> caster, f32 near_distance, f32 far_distance,
                                            u16 texture_size)>
    shadow_params_set{0x00179DA0};

/// Removes a caster's shadow parameters and unlinks them from its shadows.
inline constexpr Original<void(Ptr<SceneFrame> caster)> shadow_params_remove{0x00179E80};

/// Sets flag 4 in every shadow parameter record; callers pass a frame that is not read.
inline constexpr Original<void()> shadow_params_mark_all{0x00179F10};

/// Sets the shadow intensity of a caster and marks it as changed.
inline constexpr Original<void(Ptr<SceneFrame> caster, f32 intensity)> shadow_params_set_intensity{0x00179F30};

/// Sets the flag bits 0x1, 0x2, 0x10 and 0x20 of a caster's shadow parameters from the given byte.
inline constexpr Original<void(Ptr<SceneFrame> caster, u8 flags)> shadow_params_set_flags{0x00179F70};

}  // namespace title
