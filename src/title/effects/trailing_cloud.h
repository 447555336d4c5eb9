// A cloud of glowing sprites that leaves a trail where it flies: how several spells look.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

struct TrailingCloud {
    EffectGeometry trail;          // in the world
    Ptr<TrailParticle> particles;  // one for each sprite of the trail; owned
    f32 emission_timer;            // seconds since particles appeared
    EffectGeometry cloud;          // around the effect
    Ptr<f32> cloud_sizes;          // half widths of the sprites in cloud without any fade; owned
};
static_assert(sizeof(TrailingCloud) == 52);

/// The sprites of the cloud have to be scattered before it shows.
void trailing_cloud_create(TrailingCloud& cloud);
void trailing_cloud_destroy(TrailingCloud& cloud);

/// Scatters the sprites of the cloud anew, as large as the scale says.
void trailing_cloud_place(TrailingCloud& cloud, f64 scale);

/// Moves both on by a frame. Two particles of this colour appear in each period, until the effect stops.
void trailing_cloud_move(TrailingCloud& cloud, const PhasedEffect& effect, const Mat4& matrix, f64 period, u32 colour);
void trailing_cloud_draw(TrailingCloud& cloud, EffectMaterial& material, const Mat4& matrix);

}  // namespace title
