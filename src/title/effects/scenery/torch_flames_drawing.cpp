// Each sprite is drawn twice: with the picture that goes and with the one that comes.
#include "title/effects/scenery/torch_flames_drawing.h"

#include <algorithm>
#include <cmath>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/facing_matrix.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

// Queues a torch effect on its first draw call and draws its flames as sprites when called back
// with draw_now. The effect then goes either to draw_elements or to draw_single; both advance the
// phase kept in the effect and pass place, phase, size and flags to draw_sprite, which draws two
// neighbouring pictures over each other. torch_flames_shows filters every flame: is_off hides it,
// and where a level has is_level_by_day or is_level_by_night set, the flame needs the matching
// flag, or both flags if both are set. The animation thus moves on only through drawing.
bool torch_flames_shows(u16 flags) {
    return (flags & TorchFlames::shows_by_day || !*is_level_by_day) &&
           (flags & TorchFlames::shows_by_night || !*is_level_by_night) && !(flags & TorchFlames::is_off);
}

constexpr Ptr<const f32> flame_half_width{0x21AF60};   // at size 1
constexpr Ptr<const f32> flame_half_height{0x21AF64};  // at size 1

/// Texture coordinates: lower left, lower right, upper left, upper right.
constexpr Array<const Vec2, 4> flame_corners{0x21AF40};

static void draw_picture(EffectMaterial& picture, f64 alpha, f32 size, bool hangs_down) {
    const f32 width = static_cast<f32>(*flame_half_width * size);
    // The sprite starts at its place and extends by twice the half height, up or down. A negative
    // height also turns the picture over, since the texture coordinates stay the same.
    const f32 height = static_cast<f32>(*flame_half_height * size * (hangs_down ? -2 : 2));
    const u32 colour = effect_colour(1, 1, 1, std::min(alpha, 1.0));
    const auto corner = [&](f32 x, f32 y, u32 index) { return BatchVertex{{x, y, 0}, colour, flame_corners[index]}; };
    const BatchVertex lower_right = corner(width, 0, 1), upper_left = corner(-width, height, 2);
    const CurrentMaterial material(picture);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const BatchVertex& vertex :
         {corner(-width, 0, 0), lower_right, upper_left, upper_left, lower_right, corner(width, height, 3)}) {
        run.add(vertex);
    }
}

static constexpr Number size_unit{0x204C64, 0.001};  // sizes are in thousandths

static void draw_sprite(const TorchFlames& effect, const Vec3& place, f64 phase, f32 size, u16 flags) {
    constexpr s32 picture_count = 12;
    constexpr Number pictures_in_phase{0x1FAC64, 12};
    // Only the translation of the copy changes, so the shared facing matrix stays intact for other
    // sprites.
    Mat4 matrix = *facing_matrix;
    matrix.translation() = place;
    render_set_world(matrix);
    // Taking off whole turns matters for elements, whose phase may pass 1: 1.3 counts as 0.3,
    // which gives a progress of 3.6, so pictures 3 and 4 with alphas 0.8 and 1.2, the latter
    // capped at 1.
    const f64 progress = (phase - std::floor(phase)) * pictures_in_phase;
    const s32 last = static_cast<s32>(std::floor(progress)) % picture_count;
    const s32 next = static_cast<s32>(std::ceil(progress)) % picture_count;
    const Ptr<EffectMaterial> pictures = torch_flames_pictures(effect);
    const bool hangs_down = flags & TorchFlames::hangs_down;
    draw_picture(pictures[last], 2 * (1 - (progress - last)), size, hangs_down);
    draw_picture(pictures[next], 2 * (1 - (next - progress)), size, hangs_down);
}

constexpr Ptr<const f32> flame_phase_rate{0x21AF68};  // runs through the pictures in a second

static void advance(TorchFlames& effect, f32 rate) {
    if (!shell_query_is_play_suspended()) {
        const f64 phase = effect.phase + rate * *effect_frame_time * *flame_phase_rate * *flame_speed;
        effect.phase = static_cast<f32>(phase > 1 ? phase - std::floor(phase) : phase);
    }
}

static void draw_single(TorchFlames& effect, const Vec3& place) {
    // A flame that does not show returns before advance, so its phase stands still.
    if (!torch_flames_shows(effect.flame_flags)) {
        return;
    }
    advance(effect, effect.phase_rate);
    // At a fade_progress of 0.25 a hiding flame of size 2000 is drawn at 2 * 0.75 = 1.5; hiding
    // wins if both flags are set.
    const f32 share = effect.flame_flags & TorchFlames::hiding    ? 1 - effect.fade_progress
                      : effect.flame_flags & TorchFlames::showing ? effect.fade_progress
                                                                  : 1;
    draw_sprite(effect, place, effect.phase, static_cast<f32>(effect.size * size_unit * share), effect.flame_flags);
}

static void draw_elements(TorchFlames& effect) {
    // One step for the whole effect, taken even if no element shows; phase_rate counts for single
    // flames only.
    advance(effect, 1);
    const Ptr<ParentLink> parent = effect.parent_link();
    const Vec3 origin = parent ? scene_frame_world(parent->frame).translation() : Vec3{};
    for (u32 i = 0; i < effect.element_count; ++i) {
        const TorchFlame& element = effect.elements[i];
        if (torch_flames_shows(element.flags)) {
            // The index spreads the elements over the cycle: four of them start 0, 0.25, 0.5 and
            // 0.75 further on, so they do not flicker in step. Only the parent's translation is
            // added, not its rotation.
            draw_sprite(effect, element.position + origin, f64{effect.phase} + f64(i) / effect.element_count,
                        static_cast<f32>(element.size * size_unit), element.flags);
        }
    }
}

GUEST_FUNCTION(sub_000FA980, torch_flames_draw);
void torch_flames_draw(Ptr<TorchFlames> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    render_reset_draw_state();
    *flame_speed = 2;  // whatever a script has set
    if (effect->elements) {
        draw_elements(*effect);
    } else {
        draw_single(*effect, matrix.translation());
    }
}

}  // namespace title
