// Chooses the shadows of a frame, renders each into a texture and projects it onto the ground and nearby objects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> shadow_limit{0x31CF78};         // the most shadows in a frame
inline constexpr Ptr<u32> chosen_shadow_count{0x36EDA8};  // shadows in this frame

/// Worked out from a number of every live shadow while they are drawn; its use is not known.
inline constexpr Ptr<f32> shadow_scan_result{0x370CF8};

inline constexpr Ptr<u32> drawn_shadow_count{0x370D0C};              // in the last frame with shadows
inline constexpr Ptr<Ptr<ShadowInstance>> chosen_shadows{0x370D30};  // 100 entries; shadows in this frame

/// Number of the frame, counted by the drawing of shadows.
inline constexpr Ptr<u32> shadow_frame{0x370EC0};

/// Above every coordinate; shadows whose caster has no box reach it.
inline constexpr Ptr<const f32> highest_cost{0x203D4C};

/// Renders the caster of one shadow into the shadow's texture; the two further values are the caller's to define.
inline constexpr Original<void(Ptr<ShadowInstance> shadow, u32 value_a, u32 value_b)> shadow_pass_render_texture{
    0x0017A450};

/// Draws one receiver again with the projected shadow texture.
inline constexpr Original<void(Ptr<SceneFrame> receiver, Ptr<ShadowInstance> shadow)> shadow_pass_draw_receiver{
    0x0017A890};

/// Gathers the receivers near one shadow and draws the shadow onto each.
inline constexpr Original<void(Ptr<ShadowInstance> shadow)> shadow_pass_project{0x0017B040};

/// Asks for the shadow that a light makes of a model frame in this frame, unless the distance, a flag or the filter
/// refuses it.
inline constexpr Original<void(Ptr<LightNode> light, Ptr<SceneFrame> caster)> shadow_pass_request{0x0017B7A0};

/// Drops stale shadows, sorts the others, chooses those for this frame and renders their textures.
inline constexpr Original<void()> shadow_pass_render_chosen{0x0017B9C0};

/// Draw pass: projects the chosen shadows onto the scene and raises the shadow frame number.
inline constexpr Original<void()> shadow_pass_draw{0x0017BCF0};

}  // namespace title
