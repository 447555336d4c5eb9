// Builds the models of levels and objects for titles that lack the game's own way to do so.
#include "title/models/named_model.h"

#include <string>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/objects/level_object_file.h"
#include "title/rooms/door_link.h"
#include "title/scene/node_type.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/name_string_pool.h"
#include "title/system/shared_values.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Each model of the file gets the one pose of descriptor.models, so they move together. Without
// such a definition the model keeps the pose it was created with.
Ptr<SceneFrame> make_model(const LevelObjectDef& object, const NamedModelDescriptor& descriptor) {
    const auto loading = descriptor.starts_frozen ? ModelLoading::suspended : ModelLoading::now;
    const Ptr<ModelInstance> model = model_instance_create(object.name, object.model_name, loading);
    const Ptr<MultiPartModelDef> parts = descriptor.models;
    if (model && parts) {
        model_instance_set_pose(model, parts->pose);
    }
    return model;
}

// An object without a model name still gets a plain frame, because other objects may name it as
// their parent and need its place.
Ptr<SceneFrame> make_frame(const LevelObjectDef& object, const NamedModelDescriptor& descriptor) {
    const Ptr<SceneFrame> frame = object.model_name
                                      ? make_model(object, descriptor)
                                      : scene_frame_create(object.name, *plain_node_type, sizeof(SceneFrame));
    if (frame) {
        scene_frame_place(frame, object.matrix, false);
        frame->set(SceneFrame::hidden, object.flags_157 & LevelObjectDef::not_drawn);
    }
    return frame;
}

// The first object with the name wins. The result is also null when the object exists but its
// frame could not be made, so callers need only one test.
Ptr<SceneFrame> find_frame(std::span<LevelObjectDef> objects, const std::string& name) {
    const GuestText text(name);
    const auto found =
        std::ranges::find_if(objects, [&](const LevelObjectDef& object) { return !text_compare(object.name, text); });
    return found == objects.end() ? nullptr : found->frame;
}

/// Lets one room be seen and entered from another one, on whose side the normal is.
void open_portal(const LevelObjectPart& part, const Vec3& normal, Ptr<SceneFrame> from, Ptr<SceneFrame> to) {
    // The outline takes the points of the part by pointer and differs between the two directions
    // only in its normal.
    const GuestLocal<PortalOutline> outline({.point_count = part.point_count, .normal = normal, .points = part.points});
    const GuestLocal<Ptr<PortalOutline>> outlines(outline);
    const GuestText name(format_message(door_portal_format, {from->name, to->name}));
    if (const Ptr<PortalNode> portal = portal_node_create(1, outlines, name)) {
        scene_frame_place(portal, part.matrix, false);
        // The portal hangs below the room it is seen from, and the links lead from that room to
        // the portal and on to the other room. This gives one direction only, so a two-way opening
        // needs a second call.
        scene_frame_attach(from, portal, 0);
        scene_frame_link_add(from, portal, SceneLink::to_neighbour);
        scene_frame_link_add(portal, to, SceneLink::to_neighbour);
    }
}

/// The polygons are openings, named after the rooms on both sides. They face the first one.
void open_portals(const LevelObjectDefFile& file, std::span<LevelObjectDef> objects) {
    for (const LevelObjectPart& part : items(file.parts, file.part_count)) {
        const std::string name = part.name ? part.name.get() : "";
        // Without a separator the position becomes the length of the name, so the first part is
        // the whole name and the second is empty. With a separator at index 4 of a name of 9
        // characters, the parts are characters 0 to 3 and 5 to 8.
        const std::size_t separator = std::min(name.find(room_name_separator.get()), name.size());
        const Ptr<SceneFrame> a = find_frame(objects, name.substr(0, separator));
        // The limit is needed because substr throws when its start lies beyond the end, as it
        // would here for a name without a separator.
        const Ptr<SceneFrame> b = find_frame(objects, name.substr(std::min(separator + 1, name.size())));
        // An opening needs both rooms. If either is not found, the part is passed over.
        if (a && b) {
            a->set(SceneFrame::placement_root, true);
            b->set(SceneFrame::placement_root, true);
            // The normal is turned round for the way back, so that each portal faces the room from
            // which one looks through it.
            open_portal(part, part.normal, a, b);
            open_portal(part, -part.normal, b, a);
        }
    }
}

// Works in two passes, because an object may name a parent that stands later in the list. All
// frames must exist before the first is attached.
void build(const LevelObjectDefFile& file, NamedModelDescriptor& descriptor) {
    const auto objects = items(file.objects, file.object_count);
    // Several objects need a common root. A single one needs none, since its own frame can serve
    // as the root, and a frame that the caller has supplied is kept.
    if (!descriptor.frame && objects.size() > 1) {
        descriptor.frame = scene_frame_create(shared_name_1FC1D4, *plain_node_type, sizeof(SceneFrame));
    }
    for (LevelObjectDef& object : objects) {
        // The frame is stored in the loaded file data, where both the second pass and find_frame
        // look it up. Plain frames are stored here too, in spite of the type.
        object.frame = make_frame(object, descriptor).as<ModelInstance>();
    }
    for (const LevelObjectDef& object : objects) {
        // A parent of 0 or more is an index into the same list. A negative one puts the object
        // directly below the root.
        const Ptr<SceneFrame> parent = object.parent >= 0 ? objects[object.parent].frame : descriptor.frame;
        if (!parent) {
            descriptor.frame = object.frame;  // the only one
        } else if (object.frame) {
            scene_frame_attach(parent, object.frame, 0);
        }
    }
    // Comes last, because the rooms are looked up through the frames stored above.
    open_portals(file, objects);
}

}  // namespace

/// Lets the object play what lies beside its file: all names begin with that of the file.
static void add_skeleton(const LevelObjectDefFile& file, const std::string& name, NamedModelDescriptor& descriptor) {
    // Needs both a definition to add to and a file that announces a skeleton. Otherwise the
    // descriptor stays as it is.
    if (const Ptr<MultiPartModelDef> models = descriptor.models; models && file.has_skeleton) {
        models->folder = name_string_pool_add(*level_names_pool, GuestText(name));
        multi_part_def_add_entry(models, GuestText(name + skeleton_ending.get()), nullptr, MultiPartEntry::skeleton,
                                 ModelLoading::now);
    }
}

// When the resource cannot be acquired, no frame is made and descriptor.frame keeps its value.
static void create(Ptr<char> file_name, Ptr<NamedModelDescriptor> descriptor) {
    *named_model_is_object = descriptor->models != nullptr;
    const Ptr<ResourceRecord> record = resource_acquire(file_name, false);
    if (!record) {
        return;
    }
    // The use of the file ends with this block, before the record is released below. The release
    // also happens when the file could not be used.
    if (const ResourceUse<LevelObjectDefFile> file(record, true); file) {
        const std::string name = file_name.get();
        // The skeleton is added before build, whose models take their pose from the same
        // definition. A file name without the separator is used whole.
        add_skeleton(*file.operator->(), name.substr(0, name.find(name_separator.get())), *descriptor);
        build(*file.operator->(), *descriptor);
    }
    resource_release(record);
}
GUEST_SUBSTITUTE(sub_0014A660, create);

}  // namespace title
