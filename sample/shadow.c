// The shadow of the figure, as the title's models get theirs.
#include "shadow.h"

#include "checks.h"

// Gives one caster a shadow from a sun of its own: shadow_prepare renders the caster's picture and
// shadow_draw, later in the same frame, lays it over the scene. The caster is borrowed, so
// shadow_destroy frees the sun, the picture and the shadow record, but not the figure.
static struct {
    ModelInstance* caster;
    SceneFrame* sun;
} shadow;

void shadow_create(ModelInstance* caster) {
    camera_node_register_type();
    shadow_record_set_up();
    shadow_record_set_colour(0, 0, 0);
    shadow_picture = resource_acquire("pictures\\stripes.bmp", 0);  // without one, casters are not drawn
    shadow_limit = 1;
    shadow.caster = caster;
    shadow_caster_mark(&caster->frame, 1);
    shadow_params_set(&caster->frame, 50, 100, 256);

    const LightParams light = {.kind = LIGHT_SUN, .colour = {1, 1, 1}, .alpha = 1, .strength = 1};
    shadow.sun = light_node_create("sun", &light);
    Mat4 place;
    mat4_set_identity(&place);
    // In radians: about 126 degrees round, then 46 degrees of tilt.
    mat4_rotate_y(&place, 2.2f);
    mat4_rotate_x(&place, 0.8f);
    scene_frame_place(shadow.sun, &place, 0);
}

void shadow_destroy(void) {
    scene_frame_destroy(shadow.sun);
    resource_release(shadow_picture);
    shadow_record_clean_up();
}

void shadow_prepare(void) {
    shadow_pass_request(shadow.sun, &shadow.caster->frame);
    shadow_pass_render_chosen();
}

void shadow_draw(void) {
    shadow_pass_draw();
}
