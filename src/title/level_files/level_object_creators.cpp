// Each creator copies the loader's template into a new record and gives it a frame.
#include "title/level_files/level_object_creators.h"

#include <string>

#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_names.h"
#include "title/effects/glows/growing_glow.h"
#include "title/effects/placed_sparkles.h"
#include "title/effects/rings/coloured_shells.h"
#include "title/effects/rings/light_curtains.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/effects/sprites/particle_vent.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/named_model.h"
#include "title/level_files/object_type_file.h"
#include "title/models/multi_part_model.h"
#include "title/objects/billboards.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Turns the loader's template records into live objects of a level. A creator copies the template,
// then hangs a frame on the copy, be it a model, a light node, an effect or an empty frame, and
// returns null when there is no memory for the copy. Settings come from named properties; where
// one is missing, its setter is not called or a fallback number is used. Two handlers make no
// object and release what the template holds instead. Building the room table and loading models
// both depend on whether objects exist yet, so creation order matters.
constexpr Text plain_frame_name{0x1FC1D4, "frame"};

Ptr<SceneFrame> create_plain_frame(Ptr<char> name) {
    return scene_frame_create(name, *plain_node_type, sizeof(SceneFrame));
}

/// The model, or an empty frame for an object without one.
void give_frame(Ptr<NamedObject> object, Ptr<char> name) {
    // Must come first: it can leave the frame null, either for want of a model property or because
    // the model yields none, and both cases end in the empty frame.
    level_object_load_model(object);
    if (!object->frame) {
        object->frame = create_plain_frame(name);
    }
}

Ptr<f32> number_of(Ptr<NamedObject> object, Ptr<char> property) {
    return named_object_get_property(object, property).as<f32>();
}

/// Hands a number to a function when the object has the property.
template <class Set>
void with_number(Ptr<NamedObject> object, Ptr<char> property, Set set) {
    // Tests the address, not the number, so a property of 0 still reaches the setter. Without the
    // property the target keeps the value it has.
    if (const Ptr<f32> number = number_of(object, property)) {
        set(*number);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00027A30, level_object_create_plain);
Ptr<NamedObject> level_object_create_plain(Ptr<NamedObject> source) {
    const auto object = level_object_copy<NamedObject>(source, NamedObject::plain);
    if (object) {
        give_frame(object, plain_frame_name);
        if (object->class_number == ObjectClass::acting_plain) {
            behaviour_state_set(object.as<ActorRecord>(), Behaviour::plain_object);
        }
    }
    return object;
}

GUEST_FUNCTION(sub_00027AB0, level_object_create_actor);
Ptr<NamedObject> level_object_create_actor(Ptr<NamedObject> source) {
    const auto actor = level_object_copy<ActorRecord>(source, NamedObject::actor);
    if (actor) {
        give_frame(actor, plain_frame_name);
        behaviour_state_set(actor, Behaviour::actor);
    }
    return actor;
}

GUEST_FUNCTION(sub_00026460, level_object_create_area);
Ptr<NamedObject> level_object_create_area(Ptr<NamedObject> source) {
    const auto object = level_object_copy<NamedObject>(source, NamedObject::plain);
    if (object) {
        constexpr Text cover_property{0x1FBEE4, "cover"};  // area objects with it are made known to the world services
        give_frame(object, Text{0x1FBEF0, "area"});
        // This function does not count the new object, so 0 means that it is the first. The table
        // is built from its frame, hence give_frame before.
        if (*named_object_count == 0) {
            room_table_build(object->frame);
        }
        if (named_object_get_property(object, cover_property)) {
            billboard_add(object);
        }
    }
    return object;
}

// ---- Lights ----

static LightParams read_light(Ptr<NamedObject> source) {
    LightParams light{};
    const f32 kind = named_object_number(source, light_kind_property, 0);
    // The range is tested before the cast, which cuts off fractions: 2.9 becomes kind 2, while
    // -0.5 is refused and leaves the zeroed kind.
    if (kind >= 0 && kind < LightParams::fog + 1) {
        light.kind = LightParams::Kind(static_cast<u32>(kind));
    }
    // Scales 255 to 1 and 51 to 0.2; without the property the colour stays at its zeroed start.
    if (const auto colour = named_object_get_property(source, colour_property).as<Vec3>()) {
        light.colour = *colour * (1 / 255.0f);
    }
    // Goes through a signed number because a negative float has no defined conversion to an
    // unsigned one; -1 becomes 0xFFFFFFFF.
    light.fall_off = static_cast<u32>(static_cast<s32>(named_object_number(source, Text{0x1FBF38, "fall-off"}, 0)));
    light.strength = named_object_number(source, light_strength_property, 0);
    light.begin = named_object_number(source, Text{0x1FBF20, "word 7"}, 0);
    light.end = named_object_number(source, Text{0x1FBF14, "word 8"}, 0);
    return light;
}

GUEST_FUNCTION(sub_000264F0, level_object_create_light);
Ptr<NamedObject> level_object_create_light(Ptr<NamedObject> source) {
    const auto object = level_object_copy<NamedObject>(source, NamedObject::light);
    if (!object) {
        return nullptr;
    }
    const Ptr<LightNode> light = light_node_create(light_frame_name, read_light(source));
    object->frame = light;
    // A number of 5 sets bits 0 and 2, and -1 sets all 32. As it is a float, masks above 16777216
    // may lose low bits.
    with_number(object, Text{0x1FBEF8, "excluded"},
                [&](f32 mask) { light_node_set_exclusion_mask(light, static_cast<u32>(static_cast<s32>(mask))); });
    return object;
}

// ---- Effects ----

constexpr Text radius_property{0x1FBFC8, "radius"};  // of the particle vent and the light curtains

// Hands the vent its settings, then makes the object's volume a flat box and lends the vent the
// addresses of its half height and centre. They lead into the object's record, which must stay in
// place as long as the vent uses them.
static void set_up_disc(Ptr<NamedObject> object, Ptr<ParticleVent> effect) {
    constexpr Text disc_height_property{0x1FBFD8, "height"};  // half of it is the first value of the particle vent
    constexpr Text disc_count_property{0x1FBFBC, "count"};    // whole number for the particle vent
    particle_vent_set_owner(effect, object);
    with_number(object, disc_height_property, [&](f32 size) { particle_vent_set_particle_size(effect, size); });
    with_number(object, speed_property, [&](f32 speed) { particle_vent_set_rise_speed(effect, speed); });
    with_number(object, radius_property, [&](f32 radius) { particle_vent_set_radius(effect, radius); });
    with_number(object, disc_count_property,
                [&](f32 on) { particle_vent_set_cycling(effect, static_cast<u32>(static_cast<s32>(on))); });
    with_number(object, Text{0x1FBFB4, "value 5"}, [&](f32 time) { particle_vent_set_out_time(effect, time); });
    with_number(object, Text{0x1FBFAC, "value 6"}, [&](f32 time) { particle_vent_set_lit_time(effect, time); });
    // The effect keeps the height up to date.
    const f32 radius = named_object_number(object, radius_property, 1);
    VolumeDef& volume = object->volume;
    volume.shape = VolumeDef::box;
    volume.centre = {};
    volume.half_extents = {radius, 0, radius};
    effect->volume_half_height = Ptr<f32>::of(volume.half_extents.y);
    effect->volume_centre_y = Ptr<f32>::of(volume.centre.y);
}

// Starts with a cube that reaches 20 to each side of its centre, 40 across. The ball borrows
// addresses inside the object's record, so the same rule of lifetime holds as for the disc.
static void set_up_ball(Ptr<NamedObject> object, Ptr<ParticleBall> effect) {
    constexpr Number half{0x1FBF9C, 20};
    VolumeDef& volume = object->volume;
    volume.shape = VolumeDef::box;
    volume.centre = {};
    volume.half_extents = {half, half, half};
    effect->volume_half_width = Ptr<f32>::of(volume.half_extents.x);
    effect->volume_half_height = Ptr<f32>::of(volume.half_extents.y);
    effect->volume_half_depth = Ptr<f32>::of(volume.half_extents.z);
    effect->volume_centre_z = Ptr<f32>::of(volume.centre.z);
}

static void set_up_curtains(Ptr<NamedObject> object, Ptr<LightCurtains> effect) {
    constexpr Text curtain_height_property{0x1FBF88, "height"};  // second value of the light curtains
    with_number(object, radius_property, [&](f32 scale) { light_curtains_set_radius_scale(effect, scale); });
    with_number(object, curtain_height_property, [&](f32 scale) { light_curtains_set_height_scale(effect, scale); });
}

// Takes the first number of the colour property as a whole number, not three parts as a light
// does: 2.7 becomes 2.
static void set_up_shells(Ptr<NamedObject> object, Ptr<ColouredShells> effect) {
    with_number(object, colour_property,
                [&](f32 colour) { coloured_shells_set_colour(effect, static_cast<s32>(colour)); });
}

constexpr Text point_size_property{0x1FBF50, "size"};  // of a coloured point; also the value of the growing glow

static void set_up_glow(Ptr<NamedObject> object, Ptr<GrowingGlow> effect) {
    with_number(object, point_size_property, [&](f32 size) { growing_glow_set_size(effect, size); });
}

/// Gives an effect the values of its own class. Levels can replace a class by another: then it has none.
static void set_up_effect(Ptr<NamedObject> object, Ptr<char> class_name) {
    const Ptr<SceneFrame> effect = object->frame;
    // Both tests are needed: the name picks the meaning of the properties, and the node type shows
    // that the frame has the record which the cast below assumes.
    const auto is = [&](Ptr<char> name, Ptr<u32> node_type) {
        return text_equals(class_name, name) && effect->type == *node_type;
    };
    if (is(Text{0x1FBFE4, "disc"}, particle_vent_node_type)) {
        set_up_disc(object, effect.as<ParticleVent>());
    } else if (is(Text{0x1FBFA0, "swarm"}, particle_ball_node_type)) {
        set_up_ball(object, effect.as<ParticleBall>());
    } else if (is(Text{0x1FBF90, "curtains"}, light_curtains_node_type)) {
        set_up_curtains(object, effect.as<LightCurtains>());
    } else if (is(Text{0x1FBF78, "growing shells"}, coloured_shells_node_type) ||
               is(Text{0x1FBF60, "growing shells 2"}, coloured_shells_node_type)) {
        set_up_shells(object, effect.as<ColouredShells>());
    } else if (is(Text{0x1FBF58, "cloud"}, growing_glow_node_type)) {
        set_up_glow(object, effect.as<GrowingGlow>());
    }
}

// The model is loaded first and set aside, because the effect takes its place in object->frame.
// Without a class name, or when no effect comes of it, the model goes back and the object is still
// returned, perhaps with a null frame, as no empty one is made here. Otherwise the model is
// attached to the effect.
GUEST_FUNCTION(sub_00026680, level_object_create_effect);
Ptr<NamedObject> level_object_create_effect(Ptr<NamedObject> source) {
    constexpr Text effect_model_property{0x1FBFFC, "has model"};  // such an effect carries a model
    const auto object = level_object_copy<NamedObject>(source, NamedObject::plain);
    if (!object) {
        return nullptr;
    }
    if (named_object_get_property(object, effect_model_property)) {
        level_object_load_model(object);
    }
    const Ptr<SceneFrame> model = object->frame;
    const Ptr<char> class_name = named_object_text(object, Text{0x1FBFF0, "effect"});
    object->frame = class_name ? effect_create_by_name(class_name, object->name) : nullptr;
    if (!object->frame) {
        object->frame = model;  // the level must not show the effect
        return object;
    }
    set_up_effect(object, class_name);
    if (model) {
        scene_frame_attach_as_local(object->frame, model, 0);
    }
    return object;
}

// ---- What becomes no object ----

GUEST_FUNCTION(sub_00027730, level_object_discard);
void level_object_discard(Ptr<NamedObject> source, Ptr<NamedObject>) {
    named_object_release_holdings(source);
}

// If one of the three properties is missing, no sprite is added, but the template's holdings are
// released all the same.
GUEST_FUNCTION(sub_000278A0, level_object_add_coloured_point);
void level_object_add_coloured_point(Ptr<NamedObject> source, Ptr<NamedObject>) {
    const auto position = named_object_get_property(source, point_position_property).as<Vec3>();
    const auto size = named_object_get_property(source, point_size_property).as<Vec2>();
    const auto colour = named_object_get_property(source, colour_property).as<Vec4>();
    if (position && size && colour) {
        placed_sparkle_add(*position, *size, *colour);
    }
    // Has to come last, because position, size and colour point at property values of the
    // template.
    named_object_release_holdings(source);
}

// ---- Models ----

GUEST_FUNCTION(sub_00026240, level_object_load_model);
// Fills a descriptor, lets named_model_create work on it, and takes the parts, their count and the
// frame back out. Without a model property the object is left untouched.
void level_object_load_model(Ptr<NamedObject> object) {
    constexpr Text light_mask_property{0x1FBEB0, "light mask"};  // lights that do not reach the model
    const Ptr<char> name = named_object_text(object, model_property);
    if (!name) {
        return;
    }
    const bool freezes_with_room = object->flags & NamedObject::freezes_with_room;
    GuestLocal<NamedModelDescriptor> model;
    model->frame = object->frame;
    model->models = *named_object_count ? Ptr<MultiPartModelDef>::of(object->models) : nullptr;
    // True for an object that does not freeze with its room and whose shown is neither 1 nor 3:
    // with shown 0 it is true, with 1 false.
    model->drops_collision = !freezes_with_room && object->shown != 1 && object->shown != 3;
    model->starts_frozen = freezes_with_room || *loads_frozen;
    {
        // For the name crate, the folder is crate below the model folder, and the file is
        // crate.lob. The folder object has to live until the model is created.
        const std::string text = name.get();
        const GuestText folder_name(model_folder.get() + text + folder_separator.get());
        const FileFolder folder(folder_name);
        named_model_create(GuestText(text + object_model_extension.get()), model);
    }
    if (model->starts_frozen) {
        object->flags |= NamedObject::frozen;
    }
    object->model_parts = model->parts;
    object->model_part_count = static_cast<u8>(model->part_count);
    object->frame = model->frame;
    // A null from the model has by now replaced the frame the object had; give_frame fills that
    // gap. Bounds and mask need a real frame.
    if (!object->frame) {
        return;
    }
    scene_frame_update_bounds(object->frame);
    with_number(object, light_mask_property, [&](f32 mask) {
        constexpr Number least_mask{0x1FABAC, 0.5};  // below it no light reaches the model
        // A property of 0 sets all bits, 0.5 up to just under 1 gives 0, and 6.9 gives 6.
        named_object_set_light_mask(object->frame, mask < least_mask ? ~0u : static_cast<u32>(static_cast<s32>(mask)));
    });
}

}  // namespace title
