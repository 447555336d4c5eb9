// Walks the tree of a level's definition files. Each object is put together in a template, from which the creator of
// its class makes the live one; its parts follow it in the table.
#include "title/level_files/level_object_loader.h"

#include <cstdio>
#include <map>
#include <string>

#include "guest/machine_code.h"
#include "hle/runtime_library.h"
#include "title/effects/particles/emitter_objects.h"
#include "title/effects/scenery/falling_snow.h"
#include "title/files/archive_file.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/level_files/definition_grammars.h"
#include "title/level_files/level_effect.h"
#include "title/level_files/level_object_creators.h"
#include "title/level_files/object_type_file.h"
#include "title/level_files/placed_effects.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/objects/ground_shades.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/objects/pickup_object.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/property_value.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr s32 depth_limit = 64;  // of parts within parts

/// The definition file of each run, by the run's first place in the table.
std::map<u32, Ptr<ResourceRecord>> run_definitions;

// Everything that load_object needs for one object. load_parts fills one for each child, so the
// values pass down the tree by copy and a part cannot alter those of its siblings.
struct Load {
    Ptr<NamedObject> parent;
    Ptr<ResourceRecord> definition;
    Ptr<char> name;
    Ptr<TypeChild> part;  // what the parent's definition says of the object; null for the first one
    // With 0 or 1 the object looks up its own freeze property; 2 and more come down from the owner
    // and replace that look-up. Cutscenes ignore what comes down.
    s32 freeze_level;
    s32 depth;
};

// ---- Properties ----

bool is_overridden(Ptr<TypeChild> part, Ptr<char> property) {
    // Without a part there is nothing to override, as for the first object of a run.
    return part && std::ranges::any_of(items(part->overrides, part->override_count),
                                       [&](const TypeProperty& other) { return text_equals(property, other.name); });
}

/// Gives the object its own copies of the values that its type does not share.
void copy_defaults(NamedObject& object, Ptr<TypeChild> part) {
    const auto properties = items(object.definition->properties, object.definition->property_count);
    // Only values with the own_value flag get a place in the array, so its length is the number of
    // such properties, not that of all properties.
    const auto count =
        std::ranges::count_if(properties, [](const auto& each) { return each.flags & TypeProperty::own_value; });
    object.property_values = count ? heap_new<PropertyValue>(static_cast<u32>(count)) : nullptr;
    Ptr<PropertyValue> value = object.property_values;
    // Either no property has a value of its own, or there was no memory. set_overrides tests the
    // same pointer and then does nothing, too.
    if (!value) {
        return;
    }
    for (const TypeProperty& property : properties) {
        if (!(property.flags & TypeProperty::own_value)) {
            continue;
        }
        const auto& words = property.value.words;
        switch (property.type) {
            case TypeProperty::number:
                value->words[0] = words[0];
                break;
            case TypeProperty::text:
                // An overridden text is not put into the name pool, since set_overrides writes
                // that place right afterwards. Both functions must therefore be given the same
                // part.
                if (!is_overridden(part, property.name)) {
                    value->words[0] = name_string_pool_add(*level_names_pool, Ptr<char>{words[0]}).address;
                }
                break;
            case TypeProperty::four_numbers:
                *value = property.value;
                break;
            case TypeProperty::range:
                *value = {words[0], words[1], words[2], 0};
                break;
        }
        // The place moves on even if nothing was written, as for an overridden text. The array has
        // to stay in step with the own_value properties in the order of the definition: if these
        // are the first, third and fourth property, their places are 0, 1 and 2.
        ++value;
    }
}

// Must run after copy_defaults, which makes the array that the overrides go into and would
// otherwise write the defaults over them.
void set_overrides(Ptr<NamedObject> object, Ptr<TypeChild> part) {
    if (!part || !object->property_values) {
        return;
    }
    for (const TypeProperty& property : items(part->overrides, part->override_count)) {
        const auto& words = property.value.words;
        named_object_set_property(object, property.name, words[0], words[1], words[2], words[3]);
    }
}

// ---- Freezing ----

/// What a piece of the game's own code is for, as the function that it calls first tells.
bool calls(u32 place, AnyCallback function) {
    return guest::first_call(place) == function.address;
}

/// In cutscenes only some classes look at their freeze property: the image's tables tell which.
bool class_may_freeze(u8 class_number) {
    const auto compares_names = [](u32 place) {
        return calls(place, hle::crt_stricmp) || calls(place, text_compare);  // with unfrozen_object_name
    };
    const auto reads_property = [](u32 place) { return calls(place, named_object_get_property); };
    constexpr Ptr<const u32> low_cases{0x2840C}, high_cases{0x28448};
    constexpr Ptr<const u8> low_groups{0x28414}, high_groups{0x28450};
    constexpr u8 last_low = 48, first_high = 58;
    // The tables do not cover the classes 49 to 57, so these are answered directly: only 51 and 52
    // may freeze. The test also keeps the index into the high groups from going below 0.
    if (class_number > last_low && class_number < first_high) {
        return class_number == 51 || class_number == 52;
    }
    const bool is_low = class_number <= last_low;
    const Ptr<const u32> cases = is_low ? low_cases : high_cases;
    // Two steps: the byte table gives the group of the class, and the group picks a place in the
    // code. Class 60, for instance, uses high_groups[2], as that table starts at 58.
    const u32 place = cases[is_low ? low_groups[class_number] : high_groups[class_number - first_high]];
    // If one of the first two cases compares names, it marks the classes that may freeze, and the
    // class must lead to such a place.
    if (compares_names(cases[0]) || compares_names(cases[1])) {
        return compares_names(place);
    }
    // Otherwise exactly one of the two cases must read the property. If both or neither do, the
    // table tells nothing apart, and no class of this half may freeze.
    return reads_property(cases[0]) != reads_property(cases[1]) && reads_property(place);
}

/// Decides whether the object starts frozen, and returns how its parts freeze: 2 and more hold for them, too. An object
/// that does not tell freezes with its room, but for the first one, which lies in none.
s32 choose_freezing(Ptr<NamedObject> object, s32 level, bool is_first) {
    constexpr Text unfrozen_object_name{0x1FC1FC, "always on"};  // this object never loads frozen
    const bool is_root = text_equals(object->name, empty_text);
    const bool is_in_cutscene = *cutscene_level != 0 && !is_root;
    const bool reads_property =
        is_in_cutscene ? class_may_freeze(object->class_number) && !text_equals(object->name, unfrozen_object_name)
                       : level < 2;
    // A level that the owner handed down does not count in cutscenes; each object there starts
    // again from 0.
    if (is_in_cutscene) {
        level = 0;
    }
    if (reads_property) {
        const f32 with_room = Number{0x1FABE0, 3};
        // An absent property counts as 3, but as 0 for the first object.
        const f32 value = named_object_number(object, freeze_property, is_first ? 0 : with_room);
        if (value == with_room) {
            object->flags |= NamedObject::freezes_with_room | NamedObject::frozen;
            // The object is already marked as frozen, so the level goes back to 0 and loads_frozen
            // becomes false. Example: outside cutscenes, a property of 3 gives both flags and
            // level 0, while 1 gives only the frozen flag and level 1, and the parts then read
            // their own property.
            level = 0;
        } else {
            level = static_cast<s32>(value);
        }
    }
    *loads_frozen = level != 0;
    if (*loads_frozen) {
        object->flags |= NamedObject::frozen;
    }
    // With a single room nothing starts frozen. Only the flags and loads_frozen are taken back;
    // the level is still returned, and each part comes through here itself. The very first object
    // is exempt, as the table is still empty then.
    const bool is_only_room = *named_object_count != 0 && *room_count == 1;
    if (is_only_room) {
        object->flags &= ~(NamedObject::freezes_with_room | NamedObject::frozen);
        *loads_frozen = false;
    }
    return level;
}

// ---- Classes ----

/// The function that makes objects of a class. The image's tables lead to places in the game's own code that call it.
u32 creator_of(u8 class_number) {
    constexpr Ptr<const u32> low_cases{0x28518}, high_cases{0x28578};
    constexpr Ptr<const u8> low_creators{0x28544}, high_creators{0x28590};
    constexpr u8 last_low = 51, first_high = 58;
    // Comes before the tables, so that whatever they hold for this class is not used.
    if (class_number == ObjectClass::hidden_collectible) {
        return AnyCallback(turning_object_create).address;
    }
    // The classes 52 to 57 lie between the two tables and share one creator. Class 58 is the first
    // entry of the high table.
    if (class_number > last_low && class_number < first_high) {
        return AnyCallback(level_object_create_actor).address;
    }
    return guest::first_call(class_number <= last_low ? low_cases[low_creators[class_number]]
                                                      : high_cases[high_creators[class_number - first_high]]);
}

/// Makes the live object; null when the class makes none, or there is no memory. The template's holdings are then
/// released.
Ptr<NamedObject> create(Ptr<NamedObject> source, const Load& load) {
    // The creator is known only as an address, and the creators take different arguments. Each
    // must therefore be recognised and called with its own signature; a new one needs a branch
    // here, or its objects are left out with a message.
    const u32 creator = creator_of(source->class_number);
    const auto is = [&](AnyCallback function) { return function.address == creator; };
    // These two return no object. They get the template and the parent, and the release of the
    // template's holdings further down is skipped for them.
    if (is(level_object_discard) || is(level_object_add_coloured_point)) {
        Callback<void(Ptr<NamedObject>, Ptr<NamedObject>)>{creator}(source, load.parent);
        return nullptr;
    }
    Ptr<NamedObject> object;
    if (is(placed_effect_create)) {
        object = placed_effect_create(source, load.part);
    } else if (is(level_effect_create_panel)) {
        object = level_effect_create_panel(source, load.parent);
    } else if (is(object_sound_create)) {
        // Relies on choose_freezing having just run for this same object: loads_frozen is one
        // shared value, which the next object loaded sets anew.
        object = object_sound_create(source, *loads_frozen);
    } else if (is(emitter_object_create)) {
        object = emitter_object_create(source, load.parent ? load.parent->definition : nullptr);
    } else if (is(level_object_create_plain) || is(level_object_create_area) || is(level_object_create_light) ||
               is(level_object_create_effect) || is(level_object_create_actor) || is(level_effect_create_elements) ||
               is(pickup_object_create) || is(turning_object_create)) {
        object = Callback<Ptr<NamedObject>(Ptr<NamedObject>)>{creator}(source);
    } else {
        std::fprintf(stderr, "[OBJECTS] %s is left out: nothing makes objects of class %u\n", source->name.get(),
                     source->class_number);
    }
    if (!object) {
        named_object_release_holdings(source);
    }
    return object;
}

// ---- Places ----

void set_place(Ptr<NamedObject> object) {
    constexpr Text rotation_property{0x1FBE94, "turn"};       // three angles in degrees
    constexpr Text visibility_property{0x1FC1DC, "visible"};  // 0 hides the frame
    const Ptr<SceneFrame> frame = object->frame;
    if (!frame) {
        return;
    }
    // An absent property gives null, and the frame then stays where its creator put it. A place of
    // 0, 0, 0 is a value like any other.
    if (const auto position = named_object_get_property(object, position_property).as<Vec3>()) {
        scene_frame_place_at(frame, *position);
        scene_frame_skip_blend(frame);
    }
    if (const auto angles = named_object_get_property(object, rotation_property).as<Vec3>()) {
        const f32 scale = radians_per_degree;
        // Read after the position was set, so that the rotation is applied to the matrix of the
        // new place. An angle of 90 becomes about 1.571 radians.
        Mat4 world = scene_frame_world(frame);
        mat4_set_euler_angles(world, angles->x * scale, angles->y * scale, angles->z * scale);
        scene_frame_place(frame, world);
        scene_frame_skip_blend(frame);
    }
    // An absent property counts as 1, which leaves the frame as it is.
    if (named_object_number(object, visibility_property, 1) == 0) {
        scene_frame_set_visible(frame, false);
    }
}

/// The frame on which a part hangs: that of its owner, or one that the owner's definition names.
Ptr<SceneFrame> attach_frame(Ptr<NamedObject> owner, Ptr<NamedObject> part, const TypeChild& child) {
    if (*child.attach_point == '\0') {
        return owner->frame;
    }
    // The search starts at the frame of the level's first object, not at that of the owner, so a
    // part can hang on a frame elsewhere in the tree.
    if (const Ptr<SceneFrame> frame = scene_frame_find((*root_object)->frame, child.attach_point, own_parts_only)) {
        return frame;
    }
    // The named frame was not found. Falling snow then hangs on the view camera, and other parts
    // on their owner.
    const bool follows_camera = part->frame && part->frame->type == *falling_snow_node_type;
    return follows_camera ? Ptr<SceneFrame>{*view_camera} : owner->frame;
}

void attach(Ptr<NamedObject> part, Ptr<SceneFrame> frame) {
    part->attach_frame = frame;
    // A sound that starts frozen gives up its frame. The pointer is cleared as well, since the
    // object lives on and later steps test it, such as measure.
    if (part->class_number == ObjectClass::sound && part->flags & NamedObject::frozen) {
        if (part->frame) {
            scene_frame_destroy(part->frame);
            part->frame = nullptr;
        }
    } else if (part->frame && frame) {
        scene_frame_attach_as_local(frame, part->frame, SceneLink::is_visitor);
        // A light needs a second link from the same frame, besides the one that attaches it.
        if (part->frame->type == *light_node_type) {
            scene_frame_link_add(frame, part->frame, SceneLink::to_light);
        }
    }
    ground_shade_attach(part);
}

Ptr<NamedObject> load_object(const Load& load);

// Goes depth first: when load_object returns, the part is placed and has all its own parts, and
// only then is it attached to its owner.
void load_parts(Ptr<NamedObject> owner, const Load& load, s32 freeze_level) {
    // Names grow with the depth: a part is called by its owner's name, the separator and its own
    // name. An owner with an empty name adds nothing, so its parts do not begin with a separator.
    const std::string prefix = *load.name ? std::string(load.name.get()) + name_separator.get() : "";
    const ObjectTypeDef& definition = *owner->definition;
    for (TypeChild& child : items(definition.children, definition.child_count)) {
        const GuestText name(prefix + child.name.get());
        const Ptr<NamedObject> part =
            load_object({owner, child.definition, name, Ptr<TypeChild>::of(child), freeze_level, load.depth + 1});
        if (part) {
            // The node is part of the object and can be in only one list, so it is taken out of
            // its present one before it joins that of the first object.
            ListNode& node = part->node;
            list_node_unlink(node);
            list_node_insert((*root_object)->node.as_head(), node, part);
            attach(part, attach_frame(owner, part, child));
        }
    }
}

void measure(Ptr<NamedObject> object) {
    constexpr Number large_enough{0x1FBE6C, 10000};
    // Such an object may not have its models yet, so it gets a box that reaches 10000 to each side
    // of the origin. If its frames turn out to be loaded, the real measuring below replaces that;
    // if not, the placed flag stays off.
    if (object->flags & NamedObject::freezes_with_room) {
        const f32 unknown = large_enough;  // large enough for whatever the models turn out to be
        object->centre = {};
        object->half_extents = {unknown, unknown, unknown};
        if (!object->frame || !room_frame_tree_is_loaded(object->frame)) {
            return;  // named_object_place does it later
        }
    }
    named_object_measure(object);
    object->flags |= NamedObject::placed;
}

// ---- One object ----

/// What keeps an object from being loaded; null: nothing.
const char* objection(const Load& load) {
    if (!load.definition) {
        return "it has no definition file";
    }
    // The first object has depth 0, so parts down to depth 64 are loaded and those at 65 refused.
    // This ends the recursion when a definition lists itself among its children.
    if (load.depth > depth_limit) {
        return "its definition contains itself";
    }
    return *named_object_count >= u32{named_objects.size()} ? "there are too many objects" : nullptr;
}

/// Fills the template; false when the definition is of no use.
bool fill_template(Ptr<NamedObject> source, const Load& load) {
    // Nothing has been put into the template yet, so this failure has nothing to release, unlike
    // the one at the end.
    if (!resource_count_fetch(load.definition, true)) {
        return false;
    }
    source->name = name_string_pool_add(*level_names_pool, load.name);
    source->definition_resource = load.definition;
    source->definition = load.definition->data.as<ObjectTypeDef>();
    if (source->definition) {
        // The order matters: defaults, then overrides, then the look-ups of class and shown, so
        // that a part can override these two as well.
        copy_defaults(*source, load.part);
        set_overrides(source, load.part);
        // The pointer is tested, not the number, so class 0 is valid. The float goes through s32
        // first because a direct conversion to u8 is undefined for values that do not fit.
        if (const auto class_number = named_object_get_property(source, class_property).as<f32>()) {
            source->class_number = ObjectClass(static_cast<u8>(static_cast<s32>(*class_number)));
            source->shown = source->default_shown =
                static_cast<u8>(static_cast<s32>(named_object_number(source, shown_property, 0)));
            return true;
        }
    }
    named_object_release_holdings(source);
    return false;
}

Ptr<NamedObject> load_object(const Load& load) {
    // Counts every attempt, including objects that are then left out or whose class makes none.
    ++*loaded_object_count;
    const char* reason = objection(load);
    const GuestLocal<NamedObject> source;
    if (!reason && !fill_template(source, load)) {
        reason = "its definition file is missing or names no class";
    }
    if (reason) {
        std::fprintf(stderr, "[OBJECTS] %s (%s) is left out: %s\n", load.name.get(),
                     load.definition ? load.definition->name.get() : "", reason);
        return nullptr;
    }
    // Must come before create: it sets the flags of the template and loads_frozen, which creators
    // look at.
    s32 freeze_level = choose_freezing(source, load.freeze_level, !load.part);
    const Ptr<NamedObject> object = create(source, load);
    if (!object) {
        return nullptr;
    }
    // choose_freezing returned 0 for such an object. Raised to 2, the level makes its parts start
    // frozen without reading their own property, except in cutscenes.
    if (object->flags & NamedObject::freezes_with_room) {
        freeze_level = std::max(freeze_level, 2);
    }
    // The object enters the table before its parts are loaded. That keeps owners ahead of their
    // parts, which unloading relies on, and sets root_object before load_parts and attach_frame
    // use it.
    named_objects[(*named_object_count)++] = object;
    if (*named_object_count == 1) {
        *root_object = object;
    }
    set_place(object);
    load_parts(object, load, freeze_level);
    // Comes last, when the object has its place and its parts are attached.
    measure(object);
    return object;
}

/// Closes the gaps that the new objects have left.
void compact_table(u32 first) {
    u32 end = first;
    for (u32 i = first; i < *named_object_count; ++i) {
        if (const Ptr<NamedObject> object = named_objects[i]) {
            // Written for each object, even if it does not move. Example with first = 10: if 10
            // and 12 are in use and 11 is null, the object from 12 moves to 11 and the count
            // becomes 12. Place 12 keeps its old pointer, so readers must stop at the count.
            object->table_index = static_cast<u16>(end);
            named_objects[end++] = object;
        }
    }
    *named_object_count = end;
}

}  // namespace

GUEST_FUNCTION(sub_00028660, level_object_loader_run);
void level_object_loader_run(Ptr<char> name, Ptr<char> file) {
    // Objects of earlier runs lie below this place and are not touched. It is also the key under
    // which unloading finds the definition again.
    const u32 first = *named_object_count;
    Ptr<ResourceRecord> definition;
    {
        // The folder applies only within this block and is gone before the objects load.
        const FileFolder folder(definition_folder);
        definition = resource_acquire(file);
    }
    run_definitions[first] = definition;
    constexpr u32 definition_limit = 2500;
    level_object_store_create(definition_limit);
    // Later runs pass the first object as parent, which only some creators use; the new object is
    // not attached to it here. As no part is given, it counts as a first object when freezing is
    // chosen.
    level_object_loader_load(first ? *root_object : nullptr, definition, name, nullptr, 0);
    level_object_store_release();
    compact_table(first);
    // Not even the first object could be made.
    if (*named_object_count == 0) {
        archive_file_tell_missing();
    }
    // Only after loading are all rooms of the run known; those that are not active start hidden.
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        if (!room->is_active) {
            scene_frame_set_visible(room->frame, false);
        }
    }
}

GUEST_FUNCTION(sub_00027B30, level_object_loader_load);
Ptr<NamedObject> level_object_loader_load(Ptr<NamedObject> parent, Ptr<ResourceRecord> definition, Ptr<char> name,
                                          Ptr<TypeChild> part, s32 freeze_level) {
    return load_object({parent, definition, name, part, freeze_level, 0});
}

GUEST_FUNCTION(sub_00028770, level_object_loader_unload);
void level_object_loader_unload(Ptr<LevelSlot> slot) {
    const u32 first = slot->first_object;
    // Runs from the last object down to the first, so parts go before their owners. The test comes
    // before the decrement, which ends the loop properly even if first is 0: with first = 10 and
    // an end of 13 it visits 12, 11 and 10.
    for (u32 i = slot->end_object; i-- > first;) {
        if (const Ptr<NamedObject> object = named_objects[i]) {
            named_object_release(object);
        }
    }
    // The definition is given back after the objects, because they point into its data. The key
    // must be the count at which the run began. As the count then falls to that value, later runs
    // have to be unloaded before earlier ones.
    if (const auto run = run_definitions.extract(first); run && run.mapped()) {
        resource_release(run.mapped());
    }
    *named_object_count = first;
}

Ptr<SceneFrame> level_root_frame() {
    return *root_object ? (*root_object)->frame : nullptr;
}

bool named_object_exists(Ptr<NamedObject> object) {
    // The count is tested first, as places beyond it can still hold old pointers. Comparing the
    // pointer then tells the object from another one that has taken its place.
    return object->table_index < *named_object_count && named_objects[object->table_index] == object;
}

}  // namespace title
