// Effects of some classes come in large numbers. Those that hang on the same frame share one container, which draws
// them all; they are no objects.
#include "title/level_files/placed_effects.h"

#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/effects/scenery/effect_launcher.h"
#include "title/effects/scenery/placed_lights.h"
#include "title/effects/scenery/small_flames.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/files/file_stream.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// Kinds of effects that share containers.
enum class Sharing { marked_points, sprites, flicker };

// node_type points to a word that is read at each comparison, not when the table is built.
struct SharedClass {
    Ptr<char> name;
    Ptr<u32> node_type;
    Sharing sharing;
};

constexpr Text sprite_class_2_name{0x1FC0D8, "sprites 2"};  // second variant of the torch flames
constexpr Text sprite_class_3_name{0x1FC0C8, "sprites 3"};  // third variant of the torch flames

// The three sprite classes differ in node type but have the same Sharing, by which is_container
// accepts any of them. Marked points and flicker have one node type each.
constexpr SharedClass shared_classes[] = {
    {marked_points_class_name, placed_lights_node_type, Sharing::marked_points},
    {sprite_class_name, orange_flames_node_type, Sharing::sprites},
    {sprite_class_2_name, blue_flames_node_type, Sharing::sprites},
    {sprite_class_3_name, green_flames_node_type, Sharing::sprites},
    {flicker_class_name, small_flames_node_type, Sharing::flicker},
};

/// Reads the numbers of one object for the functions that take them.
struct Values {
    Ptr<NamedObject> object;

    template <class Set>
    void number(Ptr<char> property, Set set) const {
        // A property that is missing calls nothing, so the effect keeps the setting it was created
        // with instead of getting 0.
        if (const auto value = named_object_get_property(object, property).as<f32>()) {
            set(*value);
        }
    }
    /// For functions that switch a flag of one element.
    template <class Effect, class Setter>
    void flag(Ptr<char> property, Setter setter, Ptr<Effect> effect, u32 element) const {
        // The conversion goes through a signed number because turning a negative float straight
        // into an unsigned one is undefined in C++. 1.0 gives 1, and fractions are cut off.
        number(property, [&](f32 value) { setter(effect, element, static_cast<u32>(static_cast<s32>(value))); });
    }
};

// Null means that the class has no containers and each object gets an effect of its own.
const SharedClass* find_shared_class(Ptr<char> name) {
    const auto found =
        std::ranges::find_if(shared_classes, [&](const SharedClass& shared) { return text_equals(name, shared.name); });
    return found == std::end(shared_classes) ? nullptr : found;
}

/// 48 texts of at most three characters, 4 bytes apart; in level 20 they turn a sprite into the second variant.
constexpr Array<const char, 192> second_sprite_suffixes{0x1FC0E8};

/// In one level, the names of sprites say which variant they are.
Ptr<char> choose_class(Ptr<NamedObject> source, Ptr<char> name) {
    // The suffix is what follows the first six characters of the object's name: for "sprite12" it
    // is "12". Entry 5 of the table begins at byte 5 * 4 = 20.
    constexpr u32 prefix_length = 6, suffix_count = 48, suffix_size = 4;
    constexpr Text third_sprite_suffix{0x1FC1A8, "0"};  // turns a sprite of level 20 into the third variant
    // All three conditions must hold, otherwise the class stays as it is. The comparison of the
    // prefix also makes sure that the name has six characters, so the suffix pointer cannot pass
    // its end.
    if (*current_level != Level::fire_lesson || !text_equals(name, sprite_class_name) ||
        text_compare_start(source->name, Text{0x1FC1AC, "sprite"}, prefix_length) != 0) {
        return name;
    }
    const Ptr<char> suffix = source->name + prefix_length;
    if (text_equals(suffix, third_sprite_suffix)) {
        return sprite_class_3_name;
    }
    for (u32 i = 0; i < suffix_count; ++i) {
        if (text_equals(suffix, second_sprite_suffixes + i * suffix_size)) {
            return sprite_class_2_name;
        }
    }
    return name;
}

// ---- Containers ----

Ptr<SceneFrame> find_attach_frame(Ptr<TypeChild> part) {
    // The caller has to make sure that there is a root object. With a single room everything hangs
    // on the root and attach points are not looked at. With more rooms, null comes back when there
    // is no part or its frame is not found, and the effect then becomes an object of its own.
    const Ptr<SceneFrame> root = (*root_object)->frame;
    if (*room_count == 1) {
        return root;
    }
    return part ? scene_frame_find(root, part->attach_point, own_parts_only) : nullptr;
}

/// Flames of one colour can also go into a container of another.
bool is_container(Ptr<SceneFrame> frame, Sharing sharing) {
    return std::ranges::any_of(shared_classes, [&](const SharedClass& shared) {
        return shared.sharing == sharing && frame->type == *shared.node_type;
    });
}

// Marked points are asked through the same function as sprites; flicker alone has its own.
bool holds_elements(Ptr<SceneFrame> container, Sharing sharing) {
    return sharing == Sharing::flicker ? small_flames_has_points(container.as<SmallFlames>())
                                       : torch_flames_has_elements(container.as<EffectObject>());
}

/// The container on a frame; a new one when there is none. Null when the class makes other effects.
Ptr<SceneFrame> find_container(Ptr<SceneFrame> frame, const SharedClass& shared, Ptr<char> object_name) {
    // Looks through the direct children only, for the exact node type, so an existing container of
    // another colour is not used. One without elements is passed over too.
    for (auto link = frame->links[SceneLink::to_child]; link; link = link->next) {
        if (link->frame->type == *shared.node_type && holds_elements(link->frame, shared.sharing)) {
            return link->frame;
        }
    }
    const Ptr<SceneFrame> container = effect_create_by_class_name(shared.name, object_name);
    if (!container) {
        return nullptr;
    }
    // The effect is attached before its kind is checked. One of another kind therefore stays on
    // the frame, but null is returned and no element is added to it. The kind check accepts any
    // colour of the same sharing.
    scene_frame_attach(frame, container, 0);
    return is_container(container, shared.sharing) ? container : nullptr;
}

constexpr Text flag_0_property{0x1FC080, "flag 0"};  // of a marked point; bit 2 of a sprite
constexpr Text flag_1_property{0x1FC070, "flag 1"};  // of a marked point; bit 3 of a sprite
constexpr Text flag_2_property{0x1FC068, "flag 2"};  // of a marked point

void add_marked_point(const Values& values, Ptr<PlacedLights> points, const Vec3& position) {
    constexpr Text point_rotation_property{0x1FC08C, "point turn"};  // three angles in degrees
    // Without the property the rotation stays identity, and the point gets its first axis, 1, 0,
    // 0, as direction.
    Mat4 turn = identity;
    if (const auto angles = named_object_get_property(values.object, point_rotation_property).as<Vec3>()) {
        // The angles come in degrees and the matrix function takes radians: 90 becomes about
        // 1.571.
        const f32 scale = radians_per_degree;
        mat4_set_euler_angles(turn, angles->x * scale, angles->y * scale, angles->z * scale);
    }
    const u32 point = placed_lights_add_point(points, position, turn.axis(0));
    // Flag 0 belongs to group b and flag 1 to group a. set_up_single pairs them in the same way,
    // and the two places must agree.
    values.flag(flag_0_property, placed_lights_show_in_group_b, points, point);
    values.flag(flag_1_property, placed_lights_show_in_group_a, points, point);
    values.flag(flag_2_property, placed_lights_set_property_flag, points, point);
    placed_lights_set_loader_flag(points, point, 1);
}

constexpr Text sprite_size_property{0x1FC054, "size"};

void add_sprite(const Values& values, Ptr<TorchFlames> sprites, const Vec3& position) {
    constexpr Text sprite_second_flag_property{0x1FC03C, "flag 8"};  // bit 0 of a sprite's second flag byte
    const u32 sprite = torch_flames_add_element(sprites, position);
    values.number(sprite_size_property, [&](f32 size) { torch_flames_set_size(sprites, sprite, size); });
    // Turning upside down has a property text of its own; flag_0_property decides for sprites
    // whether they show by day.
    values.flag(Text{0x1FC048, "flag 0"}, torch_flames_set_upside_down, sprites, sprite);
    values.flag(flag_0_property, torch_flames_set_shown_by_day, sprites, sprite);
    values.flag(flag_1_property, torch_flames_set_shown_by_night, sprites, sprite);
    values.flag(sprite_second_flag_property, torch_flames_set_unread_flag, sprites, sprite);
}

void add_to_container(const Values& values, const SharedClass& shared, Ptr<SceneFrame> frame) {
    const Ptr<SceneFrame> container = find_container(frame, shared, values.object->name);
    const auto position = named_object_get_property(values.object, point_position_property).as<Vec3>();
    // An element needs both a container and a position; an object without a position adds none.
    if (!container || !position) {
        return;
    }
    // The casts rest on find_container, which returns only frames whose node type belongs to this
    // sharing.
    switch (shared.sharing) {
        case Sharing::marked_points:
            return add_marked_point(values, container.as<PlacedLights>(), *position);
        case Sharing::sprites:
            return add_sprite(values, container.as<TorchFlames>(), *position);
        case Sharing::flicker:
            return small_flames_add_point(container.as<SmallFlames>(), *position);
    }
}

// ---- Effects of their own ----

void set_up_launcher(const Values& values, Ptr<EffectLauncher> launcher) {
    constexpr Text launcher_mode_property{0x1FC01C, "mode"};  // whole number in word 256 of the effect launcher
    // This is the copy made by create_single, not the source record, so the launcher refers to the
    // object that is handed back to the caller.
    launcher->object = values.object;
    values.number(sprite_size_property, [&](f32 size) { effect_launcher_set_size(launcher, size); });
    values.number(Text{0x1FC024, "value 2"}, [&](f32 rate) { launcher->rate = rate; });
    values.number(speed_property, [&](f32 speed) { effect_launcher_set_speed(launcher, speed); });
    values.number(launcher_mode_property,
                  [&](f32 mode) { effect_launcher_set_unread_argument(launcher, static_cast<s32>(mode)); });
    values.number(Text{0x1FC014, "value 5"}, [&](f32 value) { effect_launcher_set_acceleration(launcher, value); });
}

// Sets element 0, the one that a single effect is addressed by. The node type is checked before
// each cast, because the class name alone does not prove what was created; on a mismatch nothing
// is set. Flicker has no settings here.
void set_up_single(const Values& values, const SharedClass& shared) {
    const Ptr<SceneFrame> effect = values.object->frame;
    if (shared.sharing == Sharing::marked_points && effect->type == *placed_lights_node_type) {
        const auto points = effect.as<PlacedLights>();
        values.flag(flag_0_property, placed_lights_show_in_group_b, points, 0);
        values.flag(flag_1_property, placed_lights_show_in_group_a, points, 0);
        values.flag(flag_2_property, placed_lights_set_property_flag, points, 0);
    } else if (shared.sharing == Sharing::sprites && is_container(effect, shared.sharing)) {
        // Bit 0 of a sprite's flags, for effects of their own.
        constexpr Text single_sprite_flag_property{0x1FC008, "single flag"};
        const auto sprite = effect.as<TorchFlames>();
        // The rate is set without an element number and so holds for the whole effect. That is why
        // add_sprite, whose sprites share a container, does not read the speed.
        values.number(speed_property, [&](f32 rate) { torch_flames_set_phase_rate(sprite, rate); });
        values.number(sprite_size_property, [&](f32 size) { torch_flames_set_size(sprite, 0, size); });
        values.flag(single_sprite_flag_property, torch_flames_set_upside_down, sprite, 0);
        values.flag(flag_0_property, torch_flames_set_shown_by_day, sprite, 0);
        values.flag(flag_1_property, torch_flames_set_shown_by_night, sprite, 0);
    }
}

Ptr<NamedObject> create_single(Ptr<NamedObject> source, Ptr<char> class_name, const SharedClass* shared) {
    constexpr Text launcher_class_name{0x1FC02C, "launcher"};  // fires the effects of invisible launchers
    const Ptr<NamedObject> object = heap_new<NamedObject>();
    if (!object) {
        return nullptr;
    }
    *object = *source;
    // Apart from the kind and the frame, the copy keeps what the source record holds, including
    // the name under which the effect is created.
    object->kind = NamedObject::plain;
    object->frame = effect_create_by_class_name(class_name, object->name);
    if (!object->frame) {
        // An effect that could not be created still yields an object, with a null frame. Null is
        // returned only when there is no memory for the object.
        return object;
    }
    if (shared) {
        set_up_single({object}, *shared);
    } else if (text_equals(class_name, launcher_class_name) && object->frame->type == *effect_launcher_node_type) {
        set_up_launcher({object}, object->frame.as<EffectLauncher>());
    }
    return object;
}

}  // namespace

GUEST_FUNCTION(sub_00026A20, placed_effect_create);
// Null does not mean failure: it is also the result when the effect went into a shared container
// and no object was made. Otherwise the result is a new object, which is not the source.
Ptr<NamedObject> placed_effect_create(Ptr<NamedObject> source, Ptr<TypeChild> part) {
    const Ptr<char> class_value = named_object_text(source, placed_class_property);
    if (!class_value) {
        return nullptr;
    }
    // The variant must be chosen before the table is searched, since it decides which row, and so
    // which node type, is used.
    const Ptr<char> class_name = choose_class(source, class_value);
    const SharedClass* const shared = find_shared_class(class_name);
    // Marked points are always shared.
    const bool is_single = !shared || (shared->sharing != Sharing::marked_points &&
                                       named_object_number(source, own_effect_property, 0) > 0);
    // The test for the root object comes before find_attach_frame, which reads through it. When no
    // frame is found, even marked points end up in create_single.
    const Ptr<SceneFrame> frame = is_single || !*root_object ? nullptr : find_attach_frame(part);
    if (!frame) {
        return create_single(source, class_name, shared);
    }
    // shared cannot be null here: without a shared class is_single is true, the frame is null and
    // the function has already returned.
    add_to_container({source}, *shared, frame);
    return nullptr;
}

}  // namespace title
