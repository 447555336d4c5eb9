// Keeps the settings and the live shadows of all objects that cast one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Live shadow of one model under one light.
struct ShadowInstance {
    Ptr<LightNode> light;
    Ptr<SceneFrame> caster;      // model frame that casts the shadow
    u32 last_request;            // number of the shadow frame
    Ptr<TextureRecord> texture;  // that the caster is drawn into; null: none
    u8 unknown_16[100];
    Ptr<ShadowParams> params;  // of the caster; null: none
    f32 size;                  // of the caster's box, at the last request
    u8 unknown_124[8];
    Ptr<void> buffer;  // heap block; owned; null: none
    u8 unknown_136[80];
    f32 sort_key;  // shadows with the smallest are chosen first
    u8 unknown_220[4];
};
static_assert(sizeof(ShadowInstance) == 224);

/// Settings of the shadow that one model frame casts.
struct ShadowParams {
    Ptr<SceneFrame> caster;  // model frame that casts the shadow
    f32 near_distance;
    f32 far_distance;  // from the camera; no shadow beyond it
    u16 texture_size;  // texels along each side
    u8 unknown_14[6];
    f32 intensity;
    u8 unknown_24[8];
    bool is_changed;  // the intensity was set
    /// Bit 0: another projection; bit 2: set at first and for all records at once; bit 4: casts at any distance; bits 1
    /// and 5: not known.
    u32 flags;
};
static_assert(sizeof(ShadowParams) == 40);

/// Red, green, blue, 0 to 1; scripts set it, the set-up makes it 0.5 each.
inline constexpr Ptr<Vec3> shadow_colour{0x31CF64};

inline constexpr Ptr<f32> shadow_factor{0x31CF74};                 // 1 from the set-up on; its use is not known
inline constexpr Ptr<Ptr<ShadowInstance>> live_shadows{0x36EDB0};  // 62 entries; shadow_count of them

/// What casters are drawn with; colours 1, alphas 1, source blend 1, depth comparison 6, else 0.
inline constexpr Ptr<ModelMaterial> shadow_material{0x36EF40};

/// 15 entries; copies of shadow_material for the further parts of a caster.
inline constexpr Ptr<ModelMaterial> shadow_part_materials{0x36EFA4};

/// Set while character shadows are in use; when it is called is not known.
inline constexpr Ptr<AnyCallback> shadow_level_callback{0x36F580};

inline constexpr Ptr<ShadowParams> shadow_params{0x36F588};  // 150 entries
inline constexpr Ptr<u32> shadow_params_count{0x370CFC};

/// Lends a texture when the shadow is chosen; null: each shadow has its own.
inline constexpr Ptr<Callback<Ptr<TextureRecord>(Ptr<ShadowInstance> shadow)>> take_shadow_texture{0x370D04};

/// Casts the shadow's texture on what receives it.
inline constexpr Ptr<Ptr<TexCoordLayer>> shadow_projection{0x370D08};

/// Texture that casters are drawn with; the level set-up loads it; null: casters are not drawn.
inline constexpr Ptr<Ptr<ResourceRecord>> shadow_picture{0x370D10};

/// Ambient light for the drawing of casters.
inline constexpr Ptr<Ptr<LightNode>> shadow_light{0x370D14};

/// Only cleared.
inline constexpr Ptr<u32> unused_shadow_word{0x370D18};

/// Stands where the light is while a shadow's texture is drawn.
inline constexpr Ptr<Ptr<CameraNode>> shadow_camera{0x370D1C};

/// Takes a lent texture back; null: shadows release their own.
inline constexpr Ptr<Callback<void(Ptr<ShadowInstance> shadow)>> return_shadow_texture{0x370D20};

inline constexpr Ptr<u32> shadow_count{0x370D24};

/// False refuses the shadow; null: all are allowed.
inline constexpr Ptr<Callback<bool(Ptr<LightNode> light, Ptr<SceneFrame> caster)>> shadow_filter{0x370D28};

/// Goes into new shadow parameters and from there into each shadow; what it sets is not known.
inline constexpr Ptr<const f32> default_shadow_setting{0x31CF7C};

inline constexpr Ptr<char> shadow_camera_name{0x20FDA4};
inline constexpr Ptr<char> shadow_light_name{0x20FDB8};

/// Sets the colour of all shadows.
inline constexpr Original<void(f32 red, f32 green, f32 blue)> shadow_record_set_colour{0x00179900};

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
