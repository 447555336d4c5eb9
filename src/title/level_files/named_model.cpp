// Builds the models of levels and objects for titles that lack the game's own way to do so.
#include "title/level_files/named_model.h"

#include <string>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/level_files/level_object_file.h"
#include "title/models/animation/material_variant_track.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/rooms/door_link.h"
#include "title/scene/node_type.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/heap.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

Ptr<SceneFrame> make_model(const LevelObjectDef& object, const NamedModelDescriptor& descriptor) {
    const auto loading = descriptor.starts_frozen ? ModelLoading::suspended : ModelLoading::now;
    const Ptr<ModelInstance> model = model_instance_create(object.name, object.model_name, loading);
    const Ptr<MultiPartModelDef> parts = descriptor.models;
    if (model && parts) {
        model_instance_set_pose(model, parts->pose);
    }
    return model;
}

Ptr<SceneFrame> make_frame(const LevelObjectDef& object, const NamedModelDescriptor& descriptor) {
    const Ptr<SceneFrame> frame = object.model_name
                                      ? make_model(object, descriptor)
                                      : scene_frame_create(object.name, *plain_node_type, sizeof(SceneFrame));
    if (frame) {
        scene_frame_place(frame, object.matrix);
        frame->set(SceneFrame::hidden, object.flags_157 & LevelObjectDef::not_drawn);
    }
    return frame;
}

Ptr<SceneFrame> find_frame(std::span<LevelObjectDef> objects, const std::string& name) {
    const GuestText text(name);
    const auto found =
        std::ranges::find_if(objects, [&](const LevelObjectDef& object) { return text_equals(object.name, text); });
    return found == objects.end() ? nullptr : found->frame;
}

/// Lets one room be seen and entered from another one, on whose side the normal is.
void open_portal(const LevelObjectPart& part, const Vec3& normal, Ptr<SceneFrame> from, Ptr<SceneFrame> to) {
    const GuestLocal<PortalOutline> outline({.point_count = part.point_count, .normal = normal, .points = part.points});
    const GuestLocal<Ptr<PortalOutline>> outlines(outline);
    const GuestText name(format_message(door_portal_format, {from->name, to->name}));
    if (const Ptr<PortalNode> portal = portal_node_create(1, outlines, name)) {
        scene_frame_place(portal, part.matrix);
        scene_frame_attach(from, portal, 0);
        scene_frame_link_add(from, portal, SceneLink::to_neighbour);
        scene_frame_link_add(portal, to, SceneLink::to_neighbour);
    }
}

/// The polygons are openings, named after the rooms on both sides. They face the first one.
void open_portals(const LevelObjectDefFile& file, std::span<LevelObjectDef> objects) {
    for (const LevelObjectPart& part : items(file.parts, file.part_count)) {
        const std::string name = part.name ? part.name.get() : "";
        const std::size_t separator = std::min(name.find(room_name_separator.get()), name.size());
        const Ptr<SceneFrame> a = find_frame(objects, name.substr(0, separator));
        const Ptr<SceneFrame> b = find_frame(objects, name.substr(std::min(separator + 1, name.size())));
        if (a && b) {
            a->set(SceneFrame::placement_root, true);
            b->set(SceneFrame::placement_root, true);
            open_portal(part, part.normal, a, b);
            open_portal(part, -part.normal, b, a);
        }
    }
}

/// Lets the model play what has files of its own beside it: the way that a frame moves, and the shapes that it takes.
void add_players(const LevelObjectDef& object, Ptr<MultiPartModelDef> models) {
    const std::string folder = models->folder.get();
    if (!object.frame || text_compare_start(object.name, models->folder, static_cast<u32>(folder.size())) != 0) {
        return;
    }
    const auto add = [&](MultiPartEntry::Kind kind) {
        const auto entry = multi_part_def_add_entry(models, object.name, nullptr, kind, ModelLoading::now);
        return entry ? entry->player : nullptr;
    };
    if (object.has_track) {
        scene_frame_set_hook(object.frame, add(MultiPartEntry::transform_track));
    }
    if (object.has_values && object.model_name) {
        model_instance_set_morph_weights(object.frame, add(MultiPartEntry::value_table));
    }
}

/// Frames can change their materials by a list in the file. The object keeps what plays it.
void add_material_variants(const LevelObjectDefFile& file, NamedModelDescriptor& descriptor) {
    if (file.variant_track_count == 0) {
        return;
    }
    descriptor.parts = heap_new<Ptr<TypedObject>>(file.variant_track_count);
    for (LevelObjectDef& object : items(file.objects, file.object_count)) {
        if (!object.variant_count || !object.frame || !object.model_name || !descriptor.parts) {
            continue;
        }
        if (const auto track = material_variant_track_create(object.variant_count, Ptr<u8>::of(object.variants[0]))) {
            model_instance_set_draw_handler(object.frame, track);
            descriptor.parts[descriptor.part_count++] = track;
        }
    }
}

void build(const LevelObjectDefFile& file, NamedModelDescriptor& descriptor) {
    constexpr Text plain_frame_name{0x1FC1D4, "frame"};
    const auto objects = items(file.objects, file.object_count);
    if (!descriptor.frame && objects.size() > 1) {
        descriptor.frame = scene_frame_create(plain_frame_name, *plain_node_type, sizeof(SceneFrame));
    }
    // The game also frees the collision trees of models that nobody bumps into here, to save memory. They stay, since
    // another object may need those of the same file.
    for (LevelObjectDef& object : objects) {
        object.frame = make_frame(object, descriptor).as<ModelInstance>();
    }
    for (const LevelObjectDef& object : objects) {
        const Ptr<SceneFrame> parent = object.parent >= 0 ? objects[object.parent].frame : descriptor.frame;
        if (!parent) {
            descriptor.frame = object.frame;  // the only one
        } else if (object.frame) {
            scene_frame_attach(parent, object.frame, 0);
        }
        if (descriptor.models) {
            add_players(object, descriptor.models);
        }
    }
    add_material_variants(file, descriptor);
    open_portals(file, objects);
}

/// All files that the object plays have names that begin with that of its own file.
void begin_models(const LevelObjectDefFile& file, const std::string& name, Ptr<MultiPartModelDef> models) {
    models->folder = name_string_pool_add(*level_names_pool, GuestText(name));
    if (file.has_skeleton) {
        multi_part_def_add_entry(models, GuestText(name + skeleton_ending.get()), nullptr, MultiPartEntry::skeleton,
                                 ModelLoading::now);
    }
}

}  // namespace

/// The model being built belongs to a level object, not to the level itself.
constexpr Ptr<b8> named_model_is_object{0x356CFC};

static void create(Ptr<char> file_name, Ptr<NamedModelDescriptor> descriptor) {
    *named_model_is_object = descriptor->models != nullptr;
    const Ptr<ResourceRecord> record = resource_acquire(file_name);
    if (!record) {
        return;
    }
    if (const ResourceUse<LevelObjectDefFile> file(record, true); file) {
        const std::string name = file_name.get();
        if (descriptor->models) {
            begin_models(*file.operator->(), name.substr(0, name.find(name_separator.get())), descriptor->models);
        }
        build(*file.operator->(), *descriptor);
    }
    resource_release(record);
}
GUEST_SUBSTITUTE(sub_0014A660, create);

}  // namespace title
