// Keeps the settings and the live shadows of all objects that cast one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Live shadow of one model under one light. Its picture shows the model as a camera at the light sees it, white on
/// black.
struct ShadowInstance {
    Ptr<LightNode> light;
    Ptr<SceneFrame> caster;      // model frame that casts the shadow
    u32 last_request;            // number of the shadow frame
    Ptr<TextureRecord> texture;  // that the caster is drawn into; null: none
    u32 unknown_16;
    Mat4 view;       // place of the picture's camera
    Vec2 half_size;  // of the picture at a distance of 1, or at any distance under a parallel light
    f32 begin, end;  // distances from the camera between which the caster lies
    u8 unknown_100[16];
    Ptr<ShadowParams> params;  // of the caster; null: none
    f32 distance;              // of the caster from the camera of the scene, at the last request
    u8 unknown_124[8];
    Ptr<void> buffer;  // heap block; owned; null: none
    u8 unknown_136[72];
    u32 unknown_208;
    u32 unknown_212;  // 1 in new shadows
    f32 sort_key;     // shadows with the smallest are chosen first
    f32 strength;     // 0 to 1
};
static_assert(sizeof(ShadowInstance) == 224 && offsetof(ShadowInstance, params) == 116);

/// Settings of the shadow that one model frame casts.
struct ShadowParams {
    enum Flag : u32 {
        has_square_picture = 0x1,  // the picture keeps its shape
        unknown_flag_2 = 0x2,
        is_marked = 0x4,  // set at first, and for all records at once
        at_any_distance = 0x10,
        has_no_picture = 0x20,  // where a light has one of its own
    };

    Ptr<SceneFrame> caster;  // model frame that casts the shadow
    f32 near_distance;       // from the camera; the shadow fades out from there
    f32 far_distance;        // and ends here
    u16 texture_size;        // texels along each side; 1: the light has a picture of its own, which shines
    f32 strength;            // of new shadows
    f32 intensity;
    f32 unknown_24;  // 1 in new records
    f32 unknown_28;  // 0 in new records
    b8 is_changed;   // the intensity was set
    u32 flags;
};
static_assert(sizeof(ShadowParams) == 40);

constexpr u32 live_shadow_limit = 62;
inline constexpr Array<Ptr<ShadowInstance>, live_shadow_limit> live_shadows{held<0x36EDB0>};

/// What the parts of a caster are drawn with. The last one is also for all further parts.
constexpr u32 shadow_material_count = 16;

constexpr u32 shadow_params_limit = 150;
inline constexpr Array<ShadowParams, shadow_params_limit> shadow_params{held<0x36F588>};
inline constexpr Ptr<u32> shadow_params_count{0x370CFC};

/// Makes all that shadows need, and gives it back with every shadow.
void shadow_record_set_up();
void shadow_record_clean_up();

/// Sets the colour of all shadows.
void shadow_record_set_colour(f32 red, f32 green, f32 blue);

/// Creates a shadow, with a texture of its own unless they are lent; null when there is no memory.
Ptr<ShadowInstance> shadow_instance_create(Ptr<ShadowParams> params, Ptr<LightNode> light, Ptr<SceneFrame> caster);

/// Releases a shadow's texture, or gives a lent one back.
void shadow_instance_release_texture(Ptr<ShadowInstance> shadow);

void shadow_instance_destroy(Ptr<ShadowInstance> shadow);
void shadow_instance_destroy_all();

/// Frees the heap buffer of every shadow of one caster.
void shadow_instance_free_buffers(Ptr<SceneFrame> caster);

// How single casters differ from others

/// Returns a caster's parameters; null when it has none.
Ptr<ShadowParams> shadow_params_find(Ptr<SceneFrame> caster);

/// Adds parameters, or changes only the distances of known ones; null when the table is full.
Ptr<ShadowParams> shadow_params_set(Ptr<SceneFrame> caster, f32 near_distance, f32 far_distance, u16 texture_size);
void shadow_params_set_intensity(Ptr<SceneFrame> caster, f32 intensity);

/// Sets the flags, but for is_marked.
void shadow_params_set_flags(Ptr<SceneFrame> caster, u8 flags);
void shadow_params_mark_all();
void shadow_params_remove(Ptr<SceneFrame> caster);

/// Red, green, blue, 0 to 1; scripts set it, the set-up makes it 0.5 each.
inline constexpr Ptr<Vec3> shadow_colour{0x31CF64};

inline constexpr Ptr<f32> shadow_factor{0x31CF74};  // of the strength of all shadows; 1 from the set-up on

/// Set while character shadows are in use; when it is called is not known.
inline constexpr Ptr<AnyCallback> shadow_level_callback{0x36F580};

/// Lends a texture when the shadow is chosen; null: each shadow has its own.
inline constexpr Ptr<Callback<Ptr<TextureRecord>(Ptr<ShadowInstance> shadow)>> take_shadow_texture{0x370D04};

/// Casts the shadow's texture on what receives it.
inline constexpr Ptr<Ptr<TexCoordLayer>> shadow_projection{0x370D08};

/// The level set-up loads it; without it, casters are not drawn.
inline constexpr Ptr<Ptr<ResourceRecord>> shadow_picture{0x370D10};

/// Ambient light for the drawing of casters.
inline constexpr Ptr<Ptr<LightNode>> shadow_light{held<0x370D14>};

/// Stands where the light is while a shadow's texture is drawn.
inline constexpr Ptr<Ptr<CameraNode>> shadow_camera{0x370D1C};

/// Takes a lent texture back; null: shadows release their own.
inline constexpr Ptr<Callback<void(Ptr<ShadowInstance> shadow)>> return_shadow_texture{0x370D20};

inline constexpr Ptr<u32> shadow_count{0x370D24};

/// False refuses the shadow; null: all are allowed.
inline constexpr Ptr<Callback<bool(Ptr<LightNode> light, Ptr<SceneFrame> caster)>> shadow_filter{0x370D28};

}  // namespace title
