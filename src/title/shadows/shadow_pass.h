// Chooses the shadows of a frame, renders each into a texture and projects it onto the ground and nearby objects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

// The shadows of this frame
constexpr u32 chosen_shadow_limit = 100;
inline constexpr Ptr<u32> chosen_shadow_count{0x36EDA8};
inline constexpr Array<Ptr<ShadowInstance>, chosen_shadow_limit> chosen_shadows{held<0x370D30>};

/// Forgets the shadows that nobody asks for any more, and draws the pictures of the nearest others.
void shadow_pass_render_chosen();

/// Draws these shadows onto the scene.
void shadow_pass_draw();

// The steps of that

/// Draws a caster into its shadow's picture.
void shadow_pass_render_texture(Ptr<ShadowInstance> shadow);

/// Draws a shadow onto everything that it falls on, and onto one such model.
void shadow_pass_project(Ptr<ShadowInstance> shadow);
void shadow_pass_draw_receiver(Ptr<SceneFrame> receiver, Ptr<ShadowInstance> shadow);

inline constexpr Ptr<u32> shadow_limit{0x31CF78};  // the most shadows in a frame

/// Number of the frame, counted by the drawing of shadows.
inline constexpr Ptr<u32> shadow_frame{0x370EC0};

}  // namespace title
