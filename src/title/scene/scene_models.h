// What the scene asks of those who build upon it: src/title/models and src/title/shadows answer.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the place of what a frame shows: that of the frame, or of a model's body, which its skeleton moves.
Mat4 model_body_place(Ptr<SceneFrame> frame, const Mat4& world);

/// Whether the sphere around a model touches the inside of all planes of one group. They are in the camera's space, and
/// lie one group behind the other.
bool model_renderer_is_visible(Ptr<ModelInstance> instance, const Mat4& world, u32 group_count, const u32* plane_counts,
                               const Vec4* planes);

/// Asks for the shadow that a light makes of a model frame in this frame. Too distant ones are refused, and those that
/// the game does not want.
void shadow_pass_request(Ptr<LightNode> light, Ptr<SceneFrame> caster);

}  // namespace title
