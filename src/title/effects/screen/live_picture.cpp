// The second part of the picture's model gets a texture into which a room of the level is drawn.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/screen/live_picture.h"

#include <algorithm>
#include <utility>

#include "guest/substitute.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Paints a live view of one room onto a level object, by swapping the texture of one part of its
// model for a render target. live_picture_load_level finds the object, create makes the camera and
// lights, and render puts the target on and draws the room into it. take_off undoes the swap; the
// reset and the callback for a room switched off call it, unless live_picture_room_is_new holds
// them back. While the view is on, the module keeps the object's own texture, and must give it
// back or release it.
constexpr Ptr<Ptr<NamedObject>> live_picture_object{held<0x347820>};  // null: the level has none

// Null without an object or a frame. Callers do not test for that themselves: they pass the result
// to ResourceUse and look at what canvas_of returns.
static Ptr<ResourceRecord> model_file() {
    const Ptr<NamedObject> object = *live_picture_object;
    return object && object->frame ? object->frame.as<ModelInstance>()->file : nullptr;
}

/// What the picture shows; null without a model.
static Ptr<ModelMaterial> canvas_of(Ptr<ModelResource> model) {
    constexpr u32 canvas = 1;
    // Part 1 exists only from two parts on, so a model with a single part has no canvas.
    return model && model->part_count > canvas ? model->parts[canvas].materials : nullptr;
}

/// That of the object, kept while it shows the live view.
constexpr Ptr<Ptr<ResourceRecord>> live_picture_own_texture{0x34783C};

/// Gives the picture its own texture back.
static void take_off() {
    const ResourceUse<ModelResource> model(model_file());
    const Ptr<ModelMaterial> canvas = canvas_of(model);
    // If the model is not loaded there is nothing to restore, and both textures stay recorded for
    // a later call or for the shutdown.
    if (!canvas || !*live_picture_texture) {
        return;
    }
    // A canvas that no longer shows the live texture is left alone.
    if (canvas->block.textures[0] == *live_picture_texture) {
        canvas->textures[0] = *live_picture_own_texture;
        // put_on had set this pointer to the live texture. It must be cleared before that texture
        // is released below, or the material would go on pointing at it.
        canvas->block.textures[0] = nullptr;
    }
    texture_record_release(*live_picture_texture);
    *live_picture_texture = nullptr;
    *live_picture_own_texture = nullptr;
}

constexpr Ptr<Ptr<LightNode>> live_picture_light_2{held<0x34781C>};
constexpr Ptr<Ptr<LightNode>> live_picture_light_1{held<0x347828>};

GUEST_FUNCTION(sub_000E6500, live_picture_shutdown);
void live_picture_shutdown() {
    if (!level_is_in_hub()) {
        return;
    }
    // Still set when the live view was never taken off. put_on moved this record out of the
    // material, so it has to be released here.
    if (*live_picture_own_texture) {
        resource_release(*live_picture_own_texture);
        *live_picture_own_texture = nullptr;
    }
    if (*live_picture_texture) {
        texture_record_release(*live_picture_texture);
        *live_picture_texture = nullptr;
    }
    scene_frame_destroy(*live_picture_light_2);
    scene_frame_destroy(*live_picture_light_1);
    scene_frame_destroy(*live_picture_camera);
}

GUEST_FUNCTION(sub_000E6680, live_picture_load_level);
void live_picture_load_level() {
    // If the level has no such object, the pointer becomes null, and model_file then keeps the
    // rest from drawing.
    if (level_is_in_hub()) {
        *live_picture_object = named_object_find(live_picture_object_name);
    }
}

constexpr Ptr<u32> live_picture_room_is_new{0x347818};  // 1: the room was switched on since the last reset

GUEST_FUNCTION(sub_000E6590, live_picture_reset);
void live_picture_reset() {
    // The flag is read and cleared in one step, and only if the first two tests hold. After the
    // room was switched on, the first reset therefore just clears the flag, and a second one takes
    // the view off.
    if (level_is_in_hub() && room_find_by_name(watched_room_name) && std::exchange(*live_picture_room_is_new, 0) != 1) {
        take_off();
    }
}

GUEST_FUNCTION(sub_000E66E0, live_picture_add_callbacks);
void live_picture_add_callbacks() {
    if (level_is_in_hub()) {
        // Both callbacks ignore the last value, so 0 serves.
        room_callback_add(live_picture_room_on, live_picture_room_off, 0);
    }
}

static bool is_watched(Ptr<RoomRecord> room) {
    return level_is_in_hub() && text_equals(room->frame->name, watched_room_name);
}

GUEST_FUNCTION(sub_000E62E0, live_picture_room_on);
void live_picture_room_on(Ptr<RoomRecord> room, u32) {
    if (is_watched(room)) {
        *live_picture_room_is_new = 1;
    }
}

GUEST_FUNCTION(sub_000E6310, live_picture_room_off);
// Does not clear the flag. Switched on and off without a reset between, the room leaves the view
// in place; on, reset, off takes it away.
void live_picture_room_off(Ptr<RoomRecord> room, u32) {
    if (is_watched(room) && *live_picture_room_is_new != 1) {
        take_off();
    }
}

// ---- For images without the game's own code ----

/// The game's lights begin black. What colours them later, nobody knows; here they are white.
static void create() {
    if (!level_is_in_hub()) {
        return;
    }
    *live_picture_room_is_new = 0;
    *live_picture_own_texture = nullptr;
    *live_picture_texture = nullptr;
    *live_picture_camera = camera_node_create(Text{0x20A8AC, "view"});
    const auto create_light = [](Ptr<char> name, LightParams::Kind kind) {
        // The two strengths of 0.5 add up to 1. The lights belong to no room yet; draw_room links
        // them for the time of its own drawing.
        return light_node_create(name, {.kind = kind, .colour = {1, 1, 1}, .alpha = 1, .strength = 0.5f});
    };
    *live_picture_light_1 = create_light(Text{0x20A898, "picture light 1"}, LightParams::ambient);
    *live_picture_light_2 = create_light(Text{0x20A888, "picture light"}, LightParams::directional);
}
GUEST_SUBSTITUTE(sub_000E63B0, create);

// Called at each rendering, but works only while there is no live texture. If creating one fails,
// the canvas keeps its own, and the next rendering tries again.
static void put_on(Ptr<ModelMaterial> canvas) {
    // 256 by 256 pixels of 32 bits take 262,144 bytes.
    constexpr u32 side = 256, bits = 32;
    if (*live_picture_texture) {
        return;
    }
    *live_picture_texture = texture_record_create_blank(side, side, bits, true);
    if (*live_picture_texture) {
        texture_record_set_filter(*live_picture_texture, 1, 1);
        *live_picture_own_texture = std::exchange(canvas->textures[0], nullptr);
        // The block now points straight at the render target, while the emptied textures[0] names
        // no resource. take_off reverses both.
        canvas->block.textures[0] = *live_picture_texture;
    }
}

/// The picture has a light of its own, and does not show itself.
static void draw_room(Ptr<RoomRecord> room) {
    constexpr Vec4 black{0, 0, 0, 1};
    const Ptr<LightNode> lights[] = {*live_picture_light_1, *live_picture_light_2};
    // The object cannot be null here, since render has already reached the canvas through it.
    const Ptr<SceneFrame> picture = (*live_picture_object)->frame;
    // Remembered so that a picture which was hidden before is still hidden afterwards.
    const bool was_hidden = picture->is(SceneFrame::hidden);
    scene_frame_set_visible(picture, false);
    // Linked just for this pass, so that the two lights do not brighten the room when the player
    // sees it.
    for (const Ptr<LightNode> light : lights) {
        scene_frame_link_add(room->frame, light, SceneLink::to_light);
    }
    render_frame_begin(&black, *live_picture_texture);
    scene_traversal_draw(*live_picture_camera);
    render_frame_end();
    for (const Ptr<LightNode> light : lights) {
        scene_frame_unlink(room->frame, light);
    }
    scene_frame_set_visible(picture, !was_hidden);
}

/// Shows the room as somebody in its middle sees it.
static void render() {
    const Ptr<RoomRecord> room = level_is_in_hub() ? room_find_by_name(watched_room_name) : nullptr;
    const ResourceUse<ModelResource> model(model_file());
    const Ptr<ModelMaterial> canvas = canvas_of(model);
    // A room that is not active is not drawn, and the picture keeps what it last showed.
    if (!room || !room->is_active || !canvas || !*live_picture_camera) {
        return;
    }
    put_on(canvas);
    if (!*live_picture_texture) {
        return;
    }
    const Ptr<CameraNode> camera = *live_picture_camera;
    if (!camera->parent_link()) {
        scene_frame_attach(room->frame, camera, SceneLink::is_visitor);
    }
    Mat4 place = scene_frame_world(room->frame);
    // The centre is given relative to the room. For an unturned room at (100, 0, 0) with its
    // centre at (5, 2, 5), the camera stands at (105, 2, 5), looking along the room's own axes.
    place.translation() = transform(room->frame->centre.xyz(), place);
    scene_frame_place(camera, place);
    // Equal scales suit the square texture. A scale of 1 shows as much to each side as the
    // distance ahead, which is 90 degrees across.
    camera_node_set_scale(camera, 1, 1);
    draw_room(room);
}
GUEST_SUBSTITUTE(sub_000E6740, render);

constexpr Ptr<u32> live_picture_shows_panel{0x347850};

static void draw_panel() {
    constexpr f32 side = 256;
    // put_on sets the object's own texture together with the live one and take_off clears both, so
    // a value here means that the view is on.
    if (level_is_in_hub() && *live_picture_shows_panel && *live_picture_own_texture) {
        screen_picture_draw(*live_picture_texture, 0, 0, side, side);
    }
}
GUEST_SUBSTITUTE(sub_000E6C80, draw_panel);

}  // namespace title
