// Chooses the shadows of a frame, renders each into a texture and projects it onto the ground and nearby objects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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
