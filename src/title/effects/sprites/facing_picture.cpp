// A picture at a place in the world.
#include "title/effects/sprites/facing_picture.h"

#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/scene/scene_draw_list.h"

namespace title {

// Draws a textured square that is built in camera space, so it stays parallel to the screen
// however the camera turns. The start and stop commands merely switch is_shown; the texture and
// the half size come from the effect's user. A draw call without draw_now puts the effect on the
// draw list with its matrix, and the square is built in a call with draw_now set. Only the
// translation of the matrix is used, so turning or scaling the effect has no influence.
static void facing_picture_command(Ptr<FacingPicture> effect, EffectCommand command, f32 /*value*/) {
    if (command == EffectCommand::start) {
        effect->is_shown = true;
    } else if (command == EffectCommand::stop) {
        effect->is_shown = false;
    }
}
GUEST_FUNCTION(sub_00101DC0, facing_picture_command);

static Ptr<FacingPicture> facing_picture_create(Ptr<char> name) {
    const auto effect = effect_create<FacingPicture>(name, facing_picture_node_type);
    if (effect) {
        effect->get_state = phased_effect_get_state;
        effect->command = facing_picture_command;
    }
    return effect;
}
GUEST_FUNCTION(sub_00101DF0, facing_picture_create);

GUEST_FUNCTION(sub_00102160, facing_picture_set_half_size);
void facing_picture_set_half_size(Ptr<FacingPicture> effect, f32 half_size) {
    effect->half_size = half_size;
}

GUEST_FUNCTION(sub_00101E40, facing_picture_draw);
void facing_picture_draw(Ptr<FacingPicture> effect, const Mat4& matrix, bool draw_now) {
    // Comes before the tests below, so that visibility and texture are judged when the picture is
    // really drawn and not when it is queued.
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    if (!effect->is_shown || !effect->texture || effect_object_is_off(effect)) {
        return;
    }
    render_reset_draw_state();
    const Vec3 centre = CameraSpace::of(matrix.translation());
    const CameraSpace space;
    // Source and destination both count in full, so the picture is added to what is behind it and
    // its black parts stay invisible.
    material_block_apply({.colours = MaterialBlock::texture_by_colour,
                          .alphas = MaterialBlock::texture_by_colour,
                          .textures = {effect->texture},
                          .clamping = {MaterialBlock::clamped},
                          .source_blend = MaterialBlock::in_full,
                          .destination_blend = MaterialBlock::in_full,
                          .culling = MaterialBlock::cull_nothing});
    const u32 grey = effect_colour(0.8, 0.8, 0.8, 1);
    const auto corner = [&](int x, int y) -> BatchVertex {
        const f32 half = effect->half_size;
        // Texture rows run downwards while y runs upwards, hence the swapped v: the lower left
        // corner (-1, -1) gets (0, 1).
        return {centre + Vec3{x * half, y * half, 0}, grey, {x > 0 ? 1.0f : 0.0f, y > 0 ? 0.0f : 1.0f}};
    };
    const PrimitiveRun run(PrimitiveKind::triangles);
    // The corners go round the edge; in a crossing order the square would fold into itself.
    run.add_quad(corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));
}

}  // namespace title
