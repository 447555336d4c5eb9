// Walks the scene to mark, measure and draw shadow casters and to find what lies near a shadow.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes shadow_materials what casters are drawn with.
void shadow_caster_set_up_materials();

// All of these go through the whole tree below the frame, and leave out what is hidden.

/// Lets models cast a shadow, or not.
void shadow_caster_mark(Ptr<SceneFrame> frame, bool on);

/// Widens a box by all models, as seen from a place. Its corners stay as they are when no model is loaded.
void shadow_caster_measure(Ptr<SceneFrame> frame, Vec3& minimum, Vec3& maximum, const Mat4& view);

/// Draws the models that cast a shadow, all in the colour of the light.
void shadow_caster_draw(Ptr<SceneFrame> frame);

constexpr u32 receiver_limit = 256;

/// Adds the models near a segment to the array and returns their new number. The segment goes from `start` as far as
/// `extent` says.
u32 shadow_receiver_gather(Ptr<SceneFrame> frame, Ptr<Ptr<SceneFrame>> found, u32 count, const Vec3& start,
                           const Vec3& extent, f32 radius);

}  // namespace title
